// Swells its object once and lets it sink back.
#pragma once

#include "framework/tween/RastelTween.h"

class Punch : public Component {
public:
    bool onStart = false, onEnable = false;
    float scalaDaRaggiungere = 1.2f, tempo = 0.2f;
    Curve curvaAnimazione = {{{0, 0, 0, 4}, {1, 0, -4, 0}}};

    // In place of one that still runs.
    void Play();
    void OnEnabled() override;
    void OnStarted() override;

private:
    // As it was at the start, or at the first punch if that came earlier.
    Vec3 ScalaIniziale();

    std::optional<Vec3> scalaIniziale_;
    TweenRef tween_;
};
