/*
 * Checks the recipe reader and the rendering on short recipes written to a temporary file. Some
 * tests compare notes, lengths and error texts with values worked out by hand; others render
 * through Play and Finish with the real voices and measure the samples. Each recipe overwrites the
 * one before it.
 */
#include "tools/sounds/Samples.h"

#include <cmath>
#include <cstdio>
#include <fstream>
#include <gtest/gtest.h>
#include <stdexcept>
#include <unistd.h>

namespace {

// Relative, so the tests must run from the directory that holds tools/.
const char* const VOICES_FILE = "tools/sounds/voices.orc";

// The process id in the name keeps test processes that run side by side out of each other's file.
struct Sounds : testing::Test {
    const std::string file = testing::TempDir() + "recipe_" + std::to_string(getpid()) + ".yaml";

    ~Sounds() override { std::remove(file.c_str()); }
    const std::string& FileWith(const std::string& text) {
        // The temporary stream closes at the end of this statement, so the text is in the file
        // before the name is returned.
        std::ofstream(file) << text;
        return file;
    }
};

TEST_F(Sounds, NotesFallWhereTheyAreWritten) {
    const Sound sound =
        ReadSounds(FileWith("a:\n"
                            "  - {sine: A4 - . A5+C#5 A4>440.5, every: 0.2, at: 1, volume: 0.5}\n"
                            "  - {bell: Bb3, volume: 0.25, accents: 0.5}\n"))["a"];
    // Steps of 0.2 s, counted from 1 s: the dash holds A4 for 0.4 s, the dot rests, the chord
    // gives two notes at 1.6 s, and the glide starts at 1.8 s. The accent of 0.5 halves the bell's
    // 0.25 to 0.125.
    const struct {
        double start, length, from, to, volume;
    } expected[] = {
        {1, 0.4, 440, 440, 0.5},     {1.6, 0.2, 880, 880, 0.5},         {1.6, 0.2, 554.365, 554.365, 0.5},
        {1.8, 0.2, 440, 440.5, 0.5}, {0, 1.2, 233.082, 233.082, 0.125},
    };
    ASSERT_EQ(sound.notes.size(), std::size(expected));
    for (std::size_t i = 0; i < std::size(expected); ++i) {
        const Note& note = sound.notes[i];
        EXPECT_NEAR(note.start, expected[i].start, 1e-9) << i;
        EXPECT_NEAR(note.length, expected[i].length, 1e-9) << i;
        EXPECT_NEAR(note.from, expected[i].from, 1e-3) << i;
        EXPECT_NEAR(note.to, expected[i].to, 1e-3) << i;
        EXPECT_NEAR(note.volume, expected[i].volume, 1e-9) << i;
    }
    EXPECT_EQ(sound.volume, 0.5);
}

TEST_F(Sounds, MistakesAreNamedWithTheirLine) {
    const struct {
        const char *text, *message;
    } cases[] = {
        {"a: {sine: A4}\nb: {sien: A4}", ":2: error: \"sien\" is unknown"},
        {"a: {sine: H4}", ":1: error: \"H4\" is no pitch"},
        {"a:\n  - {sine: A4,\n     every: fast}", ":3: error: should be a number"},
        {"a: {volume: 1}", ":1: error: the layer has no voice"},
        {"a: {sine: . .}", ":1: error: the layer has no notes"},
        {"a: {sine: A4", ":1: error: "},
    };
    for (const auto& [text, message] : cases) {
        try {
            ReadSounds(FileWith(text));
            ADD_FAILURE() << "no error: " << message;
        } catch (const std::runtime_error& error) {
            // The message names the file as well, so the expected text is only searched for within
            // it.
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
        }
    }
}

// Every voice, short and long: heard at once, in tune, never too loud, and silent at its ends.
TEST_F(Sounds, VoicesAreCleanAndInTune) {
    for (const std::string voice : {"sine", "triangle", "square", "noise", "voice", "pad", "mallet", "bell",
                                    "pluck", "bass", "pop", "drum"}) {
        for (const double length : {0.05, 1.0}) {
            Note note;
            note.voice = voice, note.length = length, note.from = note.to = 440;
            const std::vector<float> samples = Finish(Play({note}, VOICES_FILE), 1);
            // For a length of 1 this asks for more than 22050 samples, which is as far as
            // `strength` reads.
            ASSERT_GT(samples.size(), SAMPLE_RATE * length * 0.5) << voice;
            EXPECT_LE(samples.size(), SAMPLE_RATE * length * 1.1) << voice;
            float peak = 0;
            for (const float sample : samples) peak = std::max(peak, std::abs(sample));
            EXPECT_GT(peak, 0.1) << voice << length;
            EXPECT_LT(peak, 0.851) << voice << length;
            EXPECT_LT(std::abs(samples.front()), peak * 0.03) << voice << length;
            EXPECT_LT(std::abs(samples.back()), peak * 0.01) << voice << length;

            // Noise has no pitch, and the short note is over before `strength` begins to listen at
            // 0.1 s.
            if (length < 1 || voice == "noise") continue;
            // Correlates the stretch from 0.1 to 0.5 s with one frequency; cosine and sine
            // together make the phase irrelevant. 440 beats both 437 and 443 only if the tone lies
            // within about 1.5 Hz of it.
            const auto strength = [&](double pitch) {
                double a = 0, b = 0;
                for (std::size_t i = SAMPLE_RATE / 10; i < SAMPLE_RATE / 2; ++i) {
                    const double window = std::sin(M_PI * double(i - SAMPLE_RATE / 10) / (SAMPLE_RATE * 0.4));
                    a += samples[i] * window * std::cos(2 * M_PI * pitch * double(i) / SAMPLE_RATE);
                    b += samples[i] * window * std::sin(2 * M_PI * pitch * double(i) / SAMPLE_RATE);
                }
                return std::hypot(a, b);
            };
            EXPECT_GT(strength(440), strength(437)) << voice;
            EXPECT_GT(strength(440), strength(443)) << voice;
        }
    }
}

TEST_F(Sounds, SilenceAtTheEndIsKept) {
    const Sound beat = ReadSounds(FileWith("beat: {drum: D3 . . ., every: 0.25, length: 0.1}\n")).at("beat");
    // Four steps of 0.25 s make 1 s. The drum is over sooner, so Finish has to pad with zeros up
    // to 44100 samples.
    EXPECT_EQ(Finish(Play(beat.notes, VOICES_FILE), 1, beat.length).size(), std::size_t(SAMPLE_RATE));
}

TEST_F(Sounds, PhonesPlayNothingDeep) {
    const auto isHeard = [this](const std::string& recipe) {
        const Sound sound = ReadSounds(FileWith("a: " + recipe)).at("a");
        return IsHeardOnPhone(Finish(Play(sound.notes, VOICES_FILE), sound.volume));
    };
    // Finish aims a volume of 0.2 at about -32 LUFS and one of 0.05 at -44. The limit of -38 lies
    // between them, and the filter hardly weakens 1200 Hz.
    EXPECT_FALSE(isHeard("{sine: 150}"));
    EXPECT_TRUE(isHeard("[{sine: 150}, {sine: 1200, volume: 0.3}]"));
    EXPECT_TRUE(isHeard("{sine: 1200, volume: 0.2}"));
    EXPECT_FALSE(isHeard("{sine: 1200, volume: 0.05}"));
}

TEST_F(Sounds, MusicGoesRound) {
    const Music music = ReadMusic(FileWith("name: Music/Test\n"
                                           "tempo: 120\n"
                                           "order: A B A\n"
                                           "sections:\n"
                                           "  A: [{bass: A3 . . ., every: 1}, {drum: A2 ., every: 1}]\n"
                                           "  B: {bell: . . . A5}\n"));
    EXPECT_EQ(music.name, "Music/Test");
    EXPECT_EQ(music.length, 5); // 4 and 2 and 4 beats
    // Each A has one bass note and, as its two drum beats repeat, two drum notes: 3 + 1 + 3. At
    // 0.5 s per beat, B starts at 2 s, and its bell waits three half beats: 2 + 3 * 0.25 = 2.75.
    ASSERT_EQ(music.notes.size(), 7u);
    EXPECT_EQ(music.notes[3].start, 2.75);

    // A note at the very end is heard again at the beginning.
    std::vector<float> samples(SAMPLE_RATE * 2 * 3);
    // An even index, so the left channel, 10 samples behind the loop's end at 176400.
    samples[SAMPLE_RATE * 2 * 2 + 10] = 1;
    const std::vector<float> loop = FinishLoop(samples, 2);
    ASSERT_EQ(loop.size(), std::size_t(SAMPLE_RATE * 2 * 2));
    EXPECT_GT(loop[10], 0);
}

} // namespace
