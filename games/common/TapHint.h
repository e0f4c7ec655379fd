// A hand that taps on the button it lies on, for players who wait or keep pressing it. After some taps of
// their own it is gone for good:
//
//   Seats/*/Button: {active: true, children: [{include: TapHint}]}
#pragma once

#include "runtime/object/Component.h"

class Bottone;
class Graphic;

namespace Ostrevan::Brisolas::Game {

class TapHint : public Component {
public:
    float patience = 1; // seconds without a tap until it comes
    int enough = 3;     // taps
    Ref<Graphic> hand;

    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<Bottone> button_;
    float time_ = 0; // since the last tap
    int taps_ = 0;
    bool wasPressed_ = false;
};

} // namespace Ostrevan::Brisolas::Game
