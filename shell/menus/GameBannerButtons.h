// The banners of all games, in the order of the catalogue. With many games most of them are out of sight;
// those are switched off but for their place in the list. A tablet shows two columns of smaller ones.
#pragma once

#include "runtime/object/Component.h"

class Element;

namespace Ostrevan::Brisolas::Popups::GamesList {

class GameBannerButton;

class GameBannerButtons : public Component {
public:
    std::vector<Ref<GameBannerButton>> gameBannerButtons;
    Ref<Element> window; // through which the list is seen

    void Initialize(int playersCount);

    void OnCreated() override;
    void OnLateFrame() override;
    void OnDisabled() override; // nobody needs their pictures while the list is away

private:
    void FillTheWidth();
    void ShowWhatIsInSight();

    float width_ = 0;
};

} // namespace Ostrevan::Brisolas::Popups::GamesList
