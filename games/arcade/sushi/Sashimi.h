// One piece on the plate. Some are rice balls, which are worth more.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Sushi {

class Sashimi : public Component {
public:
    float percentualeOnigiri = 0.2f;
    Ref<SpriteRenderer> spriteRenderer;
    PictureRef spriteOnigiri;
    std::vector<PictureRef> spritePesce; // plain pieces take one of these
    Ref<Object> alone;                   // shines around a rice ball

    bool isOnigiri = false;

    // Its picture shrinks away; the piece lies at the mouth until the next set comes.
    void Mangia();

    void OnEnabled() override;
};

} // namespace Ostrevan::Brisolas::Sushi
