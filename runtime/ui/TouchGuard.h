// Catches the fingers that were meant for the screen before: for a moment after each Renew() they land on it
// and not on what it lies over. Scripts wait until it is off.
//
//   guard->Renew();                    another screen can be seen now
#pragma once

#include "runtime/ui/Graphic.h"

class TouchGuard : public Graphic {
public:
    float seconds = 0.2f; // of unscaled time: sooner nobody means what they touch

    void Renew();
    bool Catches(Vec2 point, const Rect& area) override;
    void Draw(Painter&, const Affine&, const Rect&, Color) override {}

    void OnFrame() override { CountDown(); }

private:
    void CountDown();

    float left_ = 0;
    std::int64_t countedIn_ = 0; // frame
};
