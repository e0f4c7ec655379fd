// The banners of all games, in the order of the catalogue. With many games most of them are out of sight;
// those are switched off but for their place in the list.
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
    void OnLateFrame() override { ShowWhatIsInSight(); }

private:
    void ShowWhatIsInSight();
};

} // namespace Ostrevan::Brisolas::Popups::GamesList
