// The app's palette. docs/art.md says what they are for.
#pragma once

#include "runtime/math/Color.h"

#include <cmath>

namespace Palette {

// What stands out is drawn with a face and, below it, a darker lip.
struct Tone {
    Color face, edge;
};

// Seats, and nothing but seats.
inline constexpr Tone Red{Color::Hex(0xFF5A5F), Color::Hex(0xD93E45)};
inline constexpr Tone Blue{Color::Hex(0x3D8BFF), Color::Hex(0x2569D6)};
inline constexpr Tone Green{Color::Hex(0x2ECC71), Color::Hex(0x1FA357)};
inline constexpr Tone Yellow{Color::Hex(0xFFC53A), Color::Hex(0xE69F14)};

// Buttons of the menus.
inline constexpr Tone White{Color::Hex(0xFFFFFF), Color::Hex(0xD9DFEC)};
inline constexpr Tone Orange{Color::Hex(0xFF8A5C), Color::Hex(0xE0673A)};
inline constexpr Tone Teal{Color::Hex(0x23C9B7), Color::Hex(0x169C8D)};
inline constexpr Tone Pink{Color::Hex(0xFF6FA5), Color::Hex(0xDB4A83)};
inline constexpr Tone Violet{Color::Hex(0x8E5BFF), Color::Hex(0x6C3BDB)};
inline constexpr Tone Cyan{Color::Hex(0x4CC3F0), Color::Hex(0x2A9CCB)};

// Medals from the first place to the fourth: the coin's rim, and the disc sunk into it.
inline constexpr Tone Medals[] = {{Color::Hex(0xFFCB45), Color::Hex(0xF2B232)},
                                  {Color::Hex(0xE4EAF3), Color::Hex(0xC9D2E0)},
                                  {Color::Hex(0xEDA06A), Color::Hex(0xD98853)},
                                  {Color::Hex(0xC9B8FF), Color::Hex(0xB5A0F2)}};

// Words and features.
inline constexpr Color Ink = Color::Hex(0x24304A);
inline constexpr Color Paper = Color::Hex(0xFFF7EA);

// Grounds. Indigo is the menus' own, the light ones are for games.
inline constexpr Color Indigo = Color::Hex(0x5B6CFF);
inline constexpr Color Sky = Color::Hex(0x7FD1F5);
inline constexpr Color Sand = Color::Hex(0xF4D9A8);
inline constexpr Color Mint = Color::Hex(0xBDEBD0);
inline constexpr Color Lilac = Color::Hex(0xC9B8FF);
inline constexpr Color Coral = Color::Hex(0xFFB199);

// What can be read on a ground: ink on light ones, white on deep ones.
inline Color WordsOn(Color ground) {
    const auto linear = [](float part) {
        return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
    };
    const float light = 0.2126f * linear(ground.r) + 0.7152f * linear(ground.g) + 0.0722f * linear(ground.b);
    return light > 0.24f ? Ink : Color();
}

} // namespace Palette
