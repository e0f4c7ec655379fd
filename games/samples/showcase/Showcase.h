// What the framework can do, to look at and to touch: easing curves, panels that come and go, buttons, a
// joystick, and motion without code. Each page is a template of its own.
//
//   build/brisolas --game Showcase
#pragma once

#include "framework/tween/ParametriAnimazione.h"
#include "games/common/Game.h"

namespace Ostrevan::Samples {

class Showcase : public Component {
public:
    std::vector<Ref<Object>> pages, tabs;
    Ref<Object> tabMark;
    // The page of the curves chooses it, that of the panels shows it too.
    ParametriAnimazione motion;

    void Open(int page);
    void Leave();

private:
    int page_ = 0;
};

} // namespace Ostrevan::Samples
