// Shows the seconds that are left, and gets urgent over the last few. The game keeps the time.
//
//   - {include: SecondsLeft, Element: {anchor: left, margin: 34}}
//
//   secondsLeft->Show(timeLeft);
#pragma once

#include "runtime/math/Color.h"
#include "runtime/object/Component.h"

class Graphic;
class Label;

namespace Ostrevan::Brisolas::Game {

class SecondsLeft : public Component {
public:
    int urgentFrom = 5;
    Color calm, urgent;

    // ---- What it is made of ----
    Ref<Object> face;
    Ref<Label> number;
    Ref<Graphic> ring;

    // Rounds up, so that 0 shows only when the time is over. Cheap enough for every frame.
    void Show(float seconds);

    void OnFrame() override;

private:
    int shown_ = -1;
    float beat_ = 0;
};

} // namespace Ostrevan::Brisolas::Game
