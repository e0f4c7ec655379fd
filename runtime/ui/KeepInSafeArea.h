// Keeps an element off the screen's notches and round corners.
#pragma once

#include "runtime/ui/Element.h"

class KeepInSafeArea : public Component {
public:
    // The part of the screen on which everything can be seen and touched, in pixels.
    static Rect Pixels();

    void OnCreated() override { Fit(); }
    void OnFrame() override { Fit(); }

private:
    void Fit();
};
