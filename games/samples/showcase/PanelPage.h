// Panels that come and go by themselves, each by another part of a Transizione and all with the chosen curve.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Samples {

class PanelPage : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override { Run(Play()); }

private:
    Routine Play();

    std::vector<Ref<Transizione>> panels_;
};

} // namespace Ostrevan::Samples
