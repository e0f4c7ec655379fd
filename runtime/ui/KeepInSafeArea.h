// Keeps an element off the screen's notches and round corners: its margins count from there.
#pragma once

#include "runtime/ui/Element.h"

class KeepInSafeArea : public Component {
public:
    void OnCreated() override;
    void OnFrame() override { Fit(); }

private:
    void Fit();

    Border margin_; // as the content says
};
