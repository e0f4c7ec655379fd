// Pitches as ratios to c4, and patterns and melodies made of them.
#pragma once

#include <array>

namespace Ostrevan::HalvexShared {

// Compile-time constants that SoundAscender inherits and uses by their bare names. Doubling a
// value goes up one octave: d4 is 1.1224555 and d5 is 2.244911. The tables are built from the
// named notes, so changing a constant retunes each table that uses it.
struct Notes {
    static constexpr float c2 = 0.25f, d2 = 0.28061387f, e2 = 0.31497657f, f2 = 0.3337051f, g2 = 0.37456912f,
                           a2 = 0.42043716f, b2 = 0.47192198f;
    static constexpr float c3 = 0.5f, d3 = 0.56122774f, e3 = 0.62995315f, f3 = 0.6674102f, g3 = 0.74913824f,
                           a3 = 0.8408743f, b3 = 0.94384396f;
    static constexpr float c4 = 1, d4 = 1.1224555f, e4 = 1.2599063f, f4 = 1.3348204f, g4 = 1.4982765f,
                           a4 = 1.6817486f, b4 = 1.8876879f;
    static constexpr float c5 = 2, d5 = 2.244911f, e5 = 2.5198126f, f5 = 2.6696408f, g5 = 2.996553f,
                           a5 = 3.3634973f, b5 = 3.7753758f;
    static constexpr float c6 = 4, d6 = 4.489822f, e6 = 5.039625f, f6 = 5.3392816f, g6 = 5.993106f,
                           a6 = 6.7269945f, b6 = 7.5507517f;
    static constexpr float c7 = 8, d7 = 8.979644f, e7 = 10.07925f, f7 = 10.678563f, g7 = 11.986212f,
                           a7 = 13.453989f, b7 = 15.101503f;
    static constexpr float c8 = 16;
    static constexpr float cs3 = 0.5297315f, ds3 = 0.5946035f, fs3 = 0.7071068f, gs3 = 0.7937005f,
                           as3 = 0.8908987f;
    // GetChromaticPitch raises cs4 to a power, so its twelfth power has to stay about 2. Sharps
    // and naturals are tuned slightly apart: cs4 squared is 1.122462, d4 is 1.1224555.
    static constexpr float cs4 = 1.059463f, ds4 = 1.189207f, fs4 = 1.414214f, gs4 = 1.587401f,
                           as4 = 1.781797f;
    static constexpr float cs5 = 2.118926f, ds5 = 2.378414f, fs5 = 2.828427f;
    static constexpr float db3 = cs3, eb3 = ds3, gb3 = fs3, ab3 = gs3, bb3 = as3;
    static constexpr float db4 = cs4, eb4 = ds4, gb4 = fs4, ab4 = gs4, bb4 = as4;
    static constexpr float db5 = cs5, eb5 = ds5, gb5 = fs5;

    // Runs of four notes, each starting one scale step above the last. GetPentatonicPitch repeats
    // a table an octave up, so a table must end where its first run would return doubled: after
    // five runs, entry 20 is b3 doubled, b4.
    static constexpr std::array pentatonic{b3, d4, e4, g4, d4, e4, g4, a4, e4, g4,
                                           a4, b4, g4, a4, b4, d5, a4, b4, d5, e5};
    // Without a4 the scale has four steps, hence four runs before the octave repeats.
    static constexpr std::array pentatonic2{b3, d4, e4, g4, d4, e4, g4, b4, e4, g4, b4, d5, g4, b4, d5, e5};
    static constexpr std::array pentatonic3{c4, d4, e4, g4, d4, e4, g4, a4, e4, g4,
                                            a4, c5, g4, a4, c5, d5, a4, c5, d5, e5};
    // The scale of pentatonic3 begun one run later and closed by that table's first run an octave
    // up.
    static constexpr std::array pentatonic4{d4, e4, g4, a4, e4, g4, a4, c5, g4, a4,
                                            c5, d5, a4, c5, d5, e5, c5, d5, e5, g5};
    // Seven naturals give seven runs, each of three neighbours and a skip, as in c4, d4, e4, g4.
    static constexpr std::array nonPentatonic{c4, d4, e4, g4, d4, e4, f4, a4, e4, f4, g4, b4, f4, g4,
                                              a4, c5, g4, a4, b4, d5, a4, b4, c5, e5, b4, c5, d5, f5};

    // Each chord is broken twice, its upper three notes repeated.
    static constexpr std::array<float, 240> velmorPreludeInC = [] {
        const float chords[15][5] = {{c4, e4, g4, c5, e5},  {c4, d4, a4, d5, f5},  {b3, d4, g4, d5, f5},
                                     {c4, e4, g4, c5, e5},  {c4, e4, a4, e5, a5},  {c4, d4, fs4, a4, d5},
                                     {b3, d4, g4, d5, g5},  {b3, c4, e4, g4, c5},  {a3, c4, e4, g4, c5},
                                     {d3, a3, d4, fs4, c5}, {g3, b3, d4, g4, b4},  {g3, as3, e4, g4, cs5},
                                     {f3, a3, d4, a4, d5},  {f3, gs3, d4, f4, b4}, {e3, g3, c4, g4, c5}};
        const int figure[8] = {0, 1, 2, 3, 4, 2, 3, 4};
        std::array<float, 240> melody{};
        // A chord fills 16 entries, so i = 37 falls in chord 2 at figure place 5, which picks note
        // 2, g4.
        for (int i = 0; i < 240; ++i) melody[i] = chords[i / 16][figure[i % 8]];
        return melody;
    }();
    // Each group of three or four is repeated to twelve notes.
    static constexpr std::array<float, 192> moonlightSonata = [] {
        const float groups[16][4] = {{cs4, gs4, cs5},     {c4, g4, c5},       {b3, gs4, b4}, {as3, fs4, as4},
                                     {cs4, gs4, cs5},     {c4, g4, c5},       {b3, fs4, b4}, {gs3, e4, gs4},
                                     {cs4, fs4, a4, cs5}, {ds4, fs4, a4, c5}, {e4, gs4, b4}, {e4, a4, c5},
                                     {e4, gs4, b4},       {e4, a4, c5},       {fs4, a4, c5}, {fs4, gs4, b4}};
        std::array<float, 192> melody{};
        // A group of three leaves its fourth place zero, and that selects the cycle length. Twelve
        // divides by 3 and by 4, so each group begins on its first note: i = 97 is group 8, place
        // 1, fs4.
        for (int i = 0; i < 192; ++i) melody[i] = groups[i / 12][i % (groups[i / 12][3] > 0 ? 4 : 3)];
        return melody;
    }();
};

} // namespace Ostrevan::HalvexShared
