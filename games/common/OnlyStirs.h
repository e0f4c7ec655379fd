// Whether a finger is no further from where it landed than a hand stirs that only lies there.
#pragma once

#include "framework/touch/Tocco.h"
#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::Game {

inline bool OnlyStirs(const Tocco& finger) {
    constexpr float widest = 0.035f; // in parts of the screen's shorter side
    const Vec2 screen = drawing->ScreenSize();
    return Distance(finger.posizionePixel, finger.posizioneInizialePixel) <
           widest * std::min(screen.x, screen.y);
}

} // namespace Ostrevan::Brisolas::Game
