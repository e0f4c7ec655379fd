/*
 * Tests the tone synthesizer and SoundAscender. The synthesizer is first driven by hand, block by
 * block, where single samples can be predicted, then through a device in memory while its tones
 * change. The SoundAscender tests compare pitches, steps and the channels that AudioManager plays
 * on. Where log lines are expected or forbidden, the test world's record of them is compared.
 */
#include "framework/sound/AudioManager.h"
#include "runtime/base/Text.h"
#include "runtime/sound/Sounds.h"
#include "shared/TestWorld.h"
#include "util/audio/AudioGenerators.h"
#include "util/audio/SoundAscender.h"

#include <cmath>
#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {
namespace {

float Peak(const std::vector<float>& samples) {
    return std::max(std::ranges::max(samples), -std::ranges::min(samples));
}

TEST(AudioGenerators, RampClipAndAreUsedAgain) {
    Shared::TestWorld world;
    auto& synth = Object::Create("Synth").Add<AudioGenerators>();
    // The 9s would show up in the results if the synth added to the source's samples instead of
    // replacing them.
    std::vector<float> block(200, 9); // 100 frames
    Oscillator& tone = synth.GetOscillator(440, 0.5f, 1);
    synth.OnSamples(block, 2);
    // In the first frame the level is 0.01 and the angle one increment past 0; the sine of 0.228
    // is still below the clip of 0.5.
    EXPECT_NEAR(block[0], 0.01 * std::sin(2 * M_PI * 440 / 12000), 1e-7);
    EXPECT_EQ(block[0], block[1]);
    synth.OnSamples(block, 2);
    EXPECT_EQ(Peak(block), 0.5f);

    tone.Stop();
    // Stop only begins the fade; the 100 frames of the next block complete it.
    EXPECT_FALSE(tone.IsStopped());
    synth.OnSamples(block, 2);
    EXPECT_TRUE(tone.IsStopped());
    // This wakes the tone with its old settings, so it sounds along in the blocks below.
    EXPECT_EQ(&synth.GetOscillator(), &tone);

    DualOscillator& dual = synth.GetOscillatorWithLowerHarmonic(440, 0.4f, 1);
    EXPECT_TRUE(dual.osc2->freq == 220 && dual.osc2->gain == 0.5f && dual.osc2->clip == 0.2f);
    // One that is no number leaves the others alone, and sounds again with a new frequency.
    Oscillator& odd = synth.GetOscillator(NAN, 1, 1);
    synth.OnSamples(block, 2);
    EXPECT_GT(Peak(block), 0.1f);
    dual.Stop();
    odd.freq = 440;
    for (int i = 0; i < 2; ++i) synth.OnSamples(block, 2);
    // The first tone reaches 0.5 at most and the pair has faded out in the first of the two
    // blocks, so more than 0.9 needs the retuned one.
    EXPECT_GT(Peak(block), 0.9f);

    synth.SetEnabled(false);
    block.assign(200, 9);
    synth.OnSamples(block, 2);
    EXPECT_EQ(block[7], 9);
}

TEST(AudioGenerators, SoundWhileTheMainThreadChangesThem) {
    // Picks OpenAL Soft's null output, and has to be set before the library looks for its drivers.
    setenv("ALSOFT_DRIVERS", "null", 1);
    Shared::TestWorld world;
    auto opened = SoundDevice::OpenInMemory();
    // Taken before the pointer is moved away, as the test goes on rendering through it.
    SoundDevice& device = *opened;
    sounds->HearThrough(std::move(opened));
    Object& object = Object::Create("Synth");
    auto& synth = object.Add<AudioGenerators>();
    object.Get<SoundSource>()->Play();
    // Each call renders a further block, so waiting on it also moves the fades along.
    const auto isHeard = [&] { return Peak(device.Render(256)) > 0.05f; };

    Oscillator& tone = synth.GetOscillator(200, 1, 0.5f);
    EXPECT_TRUE(world.WaitFor(isHeard));
    int round = 0;
    // Runs 101 rounds: the tone climbs from 200 to 300 Hz, and in each round a pair is handed out
    // and stopped before the next block is asked for.
    world.WaitFor([&] {
        tone.freq = 200 + round;
        synth.GetOscillatorWithLowerHarmonic(300, 0.1f, 0.1f).Stop();
        device.Render(256);
        return ++round > 100;
    });
    tone.Stop();
    EXPECT_TRUE(world.WaitFor([&] { return !isHeard() && tone.IsStopped(); }));

    // Switched off, it lets the source's own clip pass.
    synth.SetEnabled(false);
    // 10 ms at 16000 of 32768, about half of full scale and far above the 0.05 that isHeard asks
    // for.
    object.Get<SoundSource>()->clip =
        std::make_shared<SoundClip>("hum", Samples{1, 44100, std::vector<std::int16_t>(441, 16000)});
    EXPECT_TRUE(world.WaitFor(isHeard));
    object.DestroyNow();
    device.Render(1024);
    EXPECT_FALSE(isHeard());
    EXPECT_EQ(world.Lines(), "");
}

TEST(SoundAscender, Pitches) {
    Shared::TestWorld world;
    using S = SoundAscender;
    // Most expected values are the class's own pitch constants. Step 80 is f5 raised by ten
    // octaves, a factor of 1024, whereas 81 and -1 give plain 2048 and 1.
    const std::pair<float, float> cases[] = {{S::GetPitch(11), 2.996553f},
                                             {S::GetPitch(4, true), S::e5},
                                             {S::GetPitch(9, false, 1), S::e4},
                                             {S::GetPitch(9, false, 0), S::e5},
                                             {S::GetPitch(80), S::f5 * 1024},
                                             {S::GetPitch(81), 2048},
                                             {S::GetPitch(-1), 1},
                                             {S::GetPitchWithReversal(21), S::c7},
                                             {S::GetPitchWithReversal(41), S::d4},
                                             {S::GetPentatonicPitch(20, 0), S::b4},
                                             {S::GetPentatonicPitch(3, 7), S::g4},
                                             {S::GetVelmorPitch(240 + 21), S::a4},
                                             {S::moonlightSonata[8 * 12 + 7], S::cs5}};
    for (const auto& [pitch, expected] : cases) EXPECT_FLOAT_EQ(pitch, expected);
    // Each log line ends with a bar, so this counts lines.
    EXPECT_EQ(Shared::Count(world.Lines(), "|"), 3);
}

TEST(SoundAscender, ClimbsWhilePlaysFollowQuickly) {
    Shared::TestWorld world;
    SoundAscender ascender(1500, false, true);
    // Lets `after` seconds pass first, so the number is the pause before the play; the result is
    // the step as a digit.
    const auto play = [&](float after, float multiplier = 1) {
        world.RunFor(after);
        return std::to_string(ascender.Play([](float) {}, 0, multiplier, true));
    };
    play(0.1f);
    EXPECT_EQ(world.Lines(), "Error:SoundAscender.Play - No AudioManager instance - no sound for you!|");
    auto& player = Object::Create("Audio").Add<AudioManager>();
    std::string notes;
    for (const float after : {0.2f, 0.2f, 0.2f, 2.0f, 0.2f}) notes += play(after);
    // The play without an AudioManager did not count, so the steps start at 0. Pauses of 0.2 s
    // climb to 2, the pause of 2 s starts over, and so does the multiplier of 1.5 although only
    // 0.2 s have passed.
    EXPECT_EQ(notes + play(0.2f, 1.5f), "012010");

    const SoundRef clip =
        std::make_shared<SoundClip>("blip", Samples{1, 100, std::vector<std::int16_t>(100)});
    SoundAscender::PlayUsingShepardScale(clip, 12);
    // Step 12 sounds as two copies an octave apart, the lower one nearly inaudible.
    EXPECT_TRUE(player.canali[0]->pitch == 0.5f && player.canali[0]->volume == 0.03f);
    EXPECT_TRUE(player.canali[1]->pitch == 1 && player.canali[1]->volume == 1);
}

TEST(SoundAscender, BlendsRecordingsOfOtherOctaves) {
    Shared::TestWorld world;
    auto& player = Object::Create("Audio").Add<AudioManager>();
    const auto recording = [](const char* name) {
        return AudioClipWithVolume(
            std::make_shared<SoundClip>(name, Samples{1, 100, std::vector<std::int16_t>(900)}), 0.5f);
    };
    const AudioClipWithVolume middle = recording("middle"), low = recording("low"), high = recording("high");
    std::string played;
    for (const AudioClipWithVolume* up : std::initializer_list<const AudioClipWithVolume*>{nullptr, &high}) {
        SoundAscender::PlayUsingShepardScale(middle, 4, false, &low, up, 1, 0, 1);
        // Stopping each channel once it is noted keeps the first round out of the second. The
        // clips last 9 s, so they are still playing here.
        for (const Ref<SoundSource>& channel : player.canali) {
            if (!channel->IsPlaying()) continue;
            played += Format("{0} {1:0.00} {2:0.00}, ", channel->clip->name, channel->pitch, channel->volume);
            channel->Stop();
        }
    }
    // The volumes of a round add up to the recordings' 0.5. With `high` at hand, the 0.17 of
    // `middle` at 1.50 is split into 0.06 for `high` at half that pitch and 0.11 for `middle`.
    EXPECT_EQ(played, "low 1.50 0.33, middle 1.50 0.17, "
                      "high 0.75 0.06, middle 0.75 0.33, middle 1.50 0.11, ");
}

} // namespace
} // namespace Ostrevan::HalvexShared
