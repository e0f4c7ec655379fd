#include "frames/Palette.h"

#include "runtime/object/FieldKind.h"

// Content names a tone's face as the tone, and its darker lip with an "Edge" behind it. A seat's tone has the
// seat's name as well.
static const bool named = [] {
    using namespace Palette;
    const std::pair<const char*, Tone> tones[] = {
        {"Red", Red},       {"Blue", Blue},     {"Green", Green}, {"Yellow", Yellow},
        {"White", White},   {"Orange", Orange}, {"Teal", Teal},   {"Pink", Pink},
        {"Violet", Violet}, {"Cyan", Cyan},     {"RED", Red},     {"BLUE", Blue},
        {"GREEN", Green},   {"YELLOW", Yellow}, {"RED2", Red},    {"BLUE2", Blue}};
    for (const auto& [name, tone] : tones) {
        NamedColors()[name] = tone.face;
        NamedColors()[std::string(name) + "Edge"] = tone.edge;
    }
    const std::pair<const char*, Color> colors[] = {{"Ink", Ink},     {"Paper", Paper}, {"Indigo", Indigo},
                                                    {"Sky", Sky},     {"Sand", Sand},   {"Mint", Mint},
                                                    {"Lilac", Lilac}, {"Coral", Coral}};
    for (const auto& [name, color] : colors) NamedColors()[name] = color;
    return true;
}();
