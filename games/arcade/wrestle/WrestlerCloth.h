// A piece of clothing: in the seat's colour, or worn only in some arenas, or both.
#pragma once

#include "games/arcade/wrestle/WrestleSettings.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestlerCloth : public Component {
public:
    bool usesPlayerColor = false;
    bool isUsingClothTag = false;
    std::vector<WrestleClothTag> clothTag;
    std::vector<Ref<SpriteRenderer>> mySpriteRenderers; // none: all on and below its object

    std::vector<int> clothIDs() const;
    std::vector<Ref<SpriteRenderer>> GetSpriteRenderersIncludingChildren() const;
    void EnableSpriteRenderer();
    void TryToPaintCloth(Color color);

    void OnCreated() override;
};

} // namespace Ostrevan::Brisolas::Wrestle
