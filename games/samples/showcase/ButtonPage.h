// Writes down what buttons tell, the newest last, and switches one of them on and off.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Samples {

class ButtonPage : public Component {
public:
    Ref<Label> events;
    Ref<Bottone> switched;

    void Tell(std::string event);
    void Switch(bool on);

private:
    struct Told {
        std::string event;
        int times = 1;
    };
    std::vector<Told> told_;
};

} // namespace Ostrevan::Samples
