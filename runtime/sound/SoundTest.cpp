/*
 * Checks sounds without a loudspeaker: worlds are stepped by hand, and in-memory devices render
 * what would be heard. HeardTest hands its device to sounds and keeps a bare pointer; Listen steps
 * the world and renders the same stretch of time, so peaks and jumps in the samples tell of
 * volume, silence and clicks. Tests that wait for another thread poll with real sleeps, since
 * world time alone gives that thread no time to finish.
 */
#include "runtime/base/PlatformLog.h"
#include "runtime/content/Templates.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/SoundSource.h"
#include "runtime/sound/Sounds.h"

#include <atomic>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <functional>
#include <gtest/gtest.h>
#include <numbers>
#include <sndfile.h>
#include <unistd.h>

namespace {

// The tests need no loudspeaker, so none is looked for.
const int NO_DRIVER = setenv("ALSOFT_DRIVERS", "null", 1);

// A second of whole waves, so that it goes round without a seam.
Samples Tone(double seconds = 1, int hertz = 441) {
    // One channel at half of full scale. At 441 Hz a wave takes 100 samples, so one second holds
    // 441 whole waves; other lengths need a whole count too if they are to loop cleanly.
    Samples samples;
    for (int i = 0; i < int(seconds * samples.rate); ++i) {
        const double phase = double(i) * hertz / samples.rate;
        samples.values.push_back(std::int16_t(std::lround(16384 * std::sin(2 * std::numbers::pi * phase))));
    }
    return samples;
}

SoundSource& MakeSource(const char* name = "source") {
    SoundSource& source = Object::Create(name).Add<SoundSource>();
    source.clip = std::make_shared<SoundClip>("tone", Tone());
    return source;
}

// What a game can see of its sounds, frame by frame.
std::string Play(bool isHeard) {
    World world;
    if (isHeard) sounds->HearThrough(SoundDevice::OpenInMemory());
    SoundSource& source = MakeSource();
    std::string seen;
    const auto run = [&](const char* what, float seconds) {
        world.RunFor(seconds, 0.1f);
        seen += what + std::string(source.IsPlaying() ? " plays at " : " is silent at ") +
                std::to_string(int(std::lround(source.Position() * 10))) + "\n";
    };
    source.Play();
    run("begun", 0.3f);
    world.clock.scale = 0; // sounds go on while the game is frozen
    run("frozen", 0.3f);
    // At half speed 0.4 s count as 0.2, so 0.6 becomes 0.8.
    source.pitch = 0.5f;
    run("slow", 0.4f);
    source.Pause();
    run("paused", 1);
    source.Resume();
    // Unlike Pause, this leaves IsPlaying true while the position stands still.
    sounds->isPaused = true;
    run("all paused", 1);
    sounds->isPaused = false;
    // 0.8 + 0.3 passes the end of the one-second clip, so the source falls silent at 0.
    source.pitch = 1;
    run("ended", 0.3f);
    source.loop = true;
    source.Play();
    run("looping", 1.2f);
    source.clip = std::make_shared<SoundClip>("other", Tone(0.5));
    run("other clip", 0.2f);
    source.clip = nullptr;
    run("no clip", 0.1f);
    source.Play();
    run("nothing", 0.1f);

    source.clip = std::make_shared<SoundClip>("tone", Tone());
    source.playOnEnable = true;
    // Play on an inactive object is refused; switching it on later plays by itself through
    // playOnEnable.
    source.object.SetActive(false);
    source.Play();
    run("switched off", 0.1f);
    source.object.SetActive(true);
    run("switched on", 0.1f);
    return seen;
}

TEST(SoundTest, FollowsTheWorldsClockHeardOrNot) {
    const std::string seen = Play(false);
    EXPECT_EQ(seen, "begun plays at 3\nfrozen plays at 6\nslow plays at 8\npaused is silent at 8\n"
                    "all paused plays at 8\nended is silent at 0\nlooping plays at 2\nother clip plays at 2\n"
                    "no clip is silent at 0\nnothing is silent at 0\nswitched off is silent at 0\n"
                    "switched on plays at 1\n");
    EXPECT_EQ(Play(true), seen);
}

class HeardTest : public testing::Test {
protected:
    struct Level {
        float left = 0, right = 0, step = 0; // the highest peaks, and the highest jump between two samples
    };

    void SetUp() override {
        auto opened = SoundDevice::OpenInMemory();
        ASSERT_TRUE(opened);
        device = opened.get();
        sounds->HearThrough(std::move(opened));
    }
    // Runs the world and listens to it.
    Level Listen(float seconds) {
        Level level;
        // 50 frames a second: each steps the world by 0.02 s and renders 44100 / 50 = 882 frames,
        // so both clocks keep pace.
        for (int frame = 0; frame < int(std::lround(seconds * 50)); ++frame) {
            world.Frame(0.02f);
            const std::vector<float> heard = device->Render(SoundDevice::RATE / 50);
            for (std::size_t i = 0; i < heard.size(); i += 2) {
                level.left = std::max(level.left, std::abs(heard[i]));
                level.right = std::max(level.right, std::abs(heard[i + 1]));
                level.step = std::max(level.step, std::abs(heard[i] - last));
                last = heard[i];
            }
        }
        return level;
    }

    World world;
    SoundDevice* device = nullptr;
    // The last left sample, kept between calls so that a jump at the seam of two frames or two
    // Listens counts too.
    float last = 0;
};

TEST_F(HeardTest, LoopsWithoutASeamAndFollowsItsVolume) {
    SoundSource& source = MakeSource();
    source.loop = true;
    source.Play();
    const Level full = Listen(3.5f);
    EXPECT_GT(full.left, 0.2f);
    EXPECT_NEAR(full.left, full.right, 0.01f);
    // A sine of peak A climbs at most A * 2 * pi * 441 / 44100 per sample, about 0.063 A. With a
    // fifth of slack, a peak of 0.3 may step 0.023.
    EXPECT_LT(full.step, full.left * 2 * std::numbers::pi * 441 / SoundDevice::RATE * 1.2f) << "a click";

    source.volume = 0.5f;
    // Lets the old volume die away first, since the highest peak of a stretch is what Listen
    // tells.
    Listen(0.1f);
    EXPECT_NEAR(Listen(0.1f).left, full.left / 2, 0.02f);
    sounds->volume = 0.5f;
    Listen(0.1f);
    EXPECT_NEAR(Listen(0.1f).left, full.left / 4, 0.02f);
    sounds->isPaused = true;
    Listen(0.1f);
    EXPECT_EQ(Listen(0.1f).left, 0);
    sounds->isPaused = false;
    EXPECT_GT(Listen(0.2f).left, 0);
    world.SetPaused(true); // in the background, where no frames come
    // Rendered directly, as Listen would run frames: the pause itself must silence the voices, and
    // 0.1 s is left for the fade.
    device->Render(SoundDevice::RATE / 10);
    EXPECT_EQ(device->Render(100), std::vector<float>(200));
    world.SetPaused(false);
    EXPECT_GT(Listen(0.2f).left, 0);
    source.object.Destroy();
    Listen(0.1f);
    EXPECT_EQ(Listen(0.1f).left, 0);
}

TEST_F(HeardTest, EndsAndGoesOnWithoutAClick) {
    SoundSource& source = MakeSource();
    // The order matters, as each turn starts from the state the last one left. The turns are short
    // enough that no clip reaches its end.
    const std::pair<const char*, std::function<void()>> turns[] = {
        {"begun", [&] { source.Play(); }},
        {"paused", [&] { source.Pause(); }},
        {"resumed", [&] { source.Resume(); }},
        {"begun again", [&] { source.Play(); }},
        {"another clip", [&] { source.clip = std::make_shared<SoundClip>("other", Tone()); }},
        {"quieter", [&] { source.volume = 0.2f; }},
        {"louder", [&] { source.volume = 1; }},
        {"all paused", [&] { sounds->isPaused = true; }},
        {"all resumed", [&] { sounds->isPaused = false; }},
        {"stopped", [&] { source.Stop(); }},
        {"looping", [&] { source.loop = true, source.Play(); }},
        {"switched off", [&] { source.object.SetActive(false); }},
    };
    const double steepest = 2 * std::numbers::pi * 441 / SoundDevice::RATE;
    for (const auto& [turn, take] : turns) {
        take();
        const Level level = Listen(0.08f); // so the next turn comes at the crest of a wave
        // The limit is 0.5 * 0.063 * 1.2 = 0.038, while a voice cut off at its crest would jump
        // several times as far.
        EXPECT_LT(level.step, 0.5 * steepest * 1.2) << turn;
    }
    EXPECT_EQ(Listen(0.1f).left, 0);
}

TEST_F(HeardTest, GivesBackTheVoicesOfShortLoops) {
    SoundSource& source = MakeSource();
    // 22 whole waves in 2205 samples, which go round without a seam.
    source.clip = std::make_shared<SoundClip>("buzz", Tone(0.05, 440));
    source.loop = true;
    for (int turn = 0; turn < 300; ++turn) { // more than a device has voices
        // Each Play silences the old voice, which can be taken again 0.1 s later by the device's
        // clock. At 0.04 s a turn only a few fade at once; a silenced loop doesn't end by itself,
        // so without that clock the voices would run out.
        source.Play();
        ASSERT_GT(Listen(0.04f).left, 0.2f) << turn;
    }
}

TEST_F(HeardTest, PlaysOnWhileASoundServerHangs) {
    SoundSource& source = MakeSource();
    source.loop = true;
    source.Play();
    std::promise<void> answer;
    auto next = SoundDevice::OpenInMemory();
    device = next.get();
    sounds->Hear([&] {
        answer.get_future().wait_for(std::chrono::seconds(10));
        return std::move(next);
    });
    EXPECT_EQ(Listen(1.3f).left, 0);
    // The position goes on without an output: 1.3 s in a one-second loop is 0.3.
    EXPECT_NEAR(source.Position(), 0.3, 1e-3);
    answer.set_value();
    float heard = 0;
    // Up to 500 rounds with 2 ms of real time between them, in which the opener can return its
    // device.
    for (int i = 0; i < 500 && heard < 0.2f; ++i, usleep(2000)) heard = Listen(0.02f).left;
    EXPECT_GT(heard, 0.2f);
    sounds->HearThrough({});
}

TEST_F(HeardTest, TellsWhenAnotherOutputTakesOver) {
    int changes = 0;
    sounds->onOutputChanged += [&] { ++changes; };
    sounds->Hear(SoundDevice::OpenInMemory);
    // The first output taken away must not have counted as a change, the one after it exactly
    // once.
    for (const int before : {0, 1}) {
        bool isPulledOut = false;
        for (int i = 0; i < 500 && !isPulledOut; ++i, usleep(2000)) {
            world.Frame(0.1f);
            // Called with nothing, HearThrough gives back the output in use, or null while none
            // has come. Taking it away acts as pulling the plug.
            isPulledOut = sounds->HearThrough({}) != nullptr;
        }
        EXPECT_TRUE(isPulledOut);
        EXPECT_EQ(changes, before);
    }
}

TEST_F(HeardTest, LooksNowAndThenWhileThereIsNoOutput) {
    SoundSource& source = MakeSource();
    source.loop = true;
    source.Play();
    auto next = SoundDevice::OpenInMemory();
    device = next.get();
    std::atomic<int> looks = 0;
    // The first two looks find nothing and the third gives the device. The counter is atomic, as
    // the looks may come from another thread.
    sounds->Hear([&] { return ++looks < 3 ? nullptr : std::move(next); });
    float heard = 0;
    for (int i = 0; i < 2000 && heard < 0.2f; ++i, usleep(500)) heard = Listen(0.1f).left;
    EXPECT_GT(heard, 0.2f);
    EXPECT_EQ(looks, 3);
    // Three looks spread over more than 20 s of the world's time, so there isn't one at each
    // frame.
    EXPECT_GT(world.clock.unscaledNow, 20);
    sounds->HearThrough({});
}

TEST(SoundDeviceTest, LeavesTheChoiceOfADriverToThoseWhoMakeIt) {
    const std::string folder = testing::TempDir() + "drivers" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    setenv("XDG_CONFIG_HOME", folder.c_str(), 1);
    // Asked while the folder is still empty, so a true here comes from other files, and then both
    // cases must answer true.
    const bool isChosenElsewhere = SoundDevice::IsDriverChosen(); // for the whole computer, say
    for (const auto& [text, isChosen] : {std::pair("[general]\n drivers = alsa,pulse\n", true),
                                         {"#drivers = alsa\ndrivers =\nfrequency = 48000\n", false}}) {
        // The unnamed stream closes at the end of the statement, so the text is in the file before
        // it is read. A commented line and an empty "drivers =" choose nothing.
        std::ofstream(folder + "/alsoft.conf") << text;
        EXPECT_EQ(SoundDevice::IsDriverChosen(), isChosen || isChosenElsewhere) << text;
    }
    unsetenv("XDG_CONFIG_HOME");
    std::filesystem::remove_all(folder);
}

TEST_F(HeardTest, HearsWhereASoundIs) {
    Object::Create("first").Add<::Listener>();
    ::Listener& ears = Object::Create("ears").Add<::Listener>();
    SoundSource& source = MakeSource();
    source.spatial = source.loop = true;
    source.object.SetPosition({2, 0, 0});
    source.Play();
    Listen(0.1f);
    const Level near = Listen(0.2f);
    EXPECT_GT(near.right, near.left * 1.5f);

    // The source at 2 is now 10 to the left. With near at 1 the volume falls from 1/2 to 1/10,
    // well below half.
    ears.object.SetPosition({12, 0, 0});
    Listen(0.1f);
    const Level far = Listen(0.2f);
    EXPECT_GT(far.left, far.right * 1.5f);
    EXPECT_LT(far.left, near.right / 2);

    // With the later listener off, the first one, still at the origin, hears again.
    ears.SetEnabled(false);
    Listen(0.1f);
    EXPECT_NEAR(Listen(0.2f).right, near.right, 0.02f);
}

TEST_F(HeardTest, ReadsSoundsAndMusicByName) {
    sounds->folder = testing::TempDir() + "sounds" + std::to_string(getpid());
    std::filesystem::create_directories(sounds->folder + "/Music");
    const auto save = [](const std::string& file, int format, const Samples& samples) {
        SF_INFO info{.samplerate = samples.rate, .channels = 2, .format = format};
        SNDFILE* out = sf_open(file.c_str(), SFM_WRITE, &info);
        ASSERT_TRUE(out) << sf_strerror(nullptr);
        // Two values make a frame, so Tone(1) becomes 0.5 s of stereo and Tone(20) 10 s, long
        // enough to be read on another thread.
        sf_writef_short(out, samples.values.data(), sf_count_t(samples.values.size() / 2));
        sf_close(out);
    };
    save(sounds->folder + "/tap.wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, Tone(1));
    save(sounds->folder + "/Music/Long.ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, Tone(20));
    std::ofstream(sounds->folder + "/broken.wav") << "no sound at all";

    for (const auto& [name, length] : {std::pair("tap", 0.5), std::pair("Music/Long", 10.0)}) {
        SoundSource& source = MakeSource(name);
        source.clip = sounds->Find(name);
        ASSERT_TRUE(source.clip) << name;
        EXPECT_EQ(source.clip, sounds->Find(name));
        EXPECT_NEAR(source.clip->Length(), length, 1e-3);
        source.loop = true;
        source.Play();
        float heard = 0; // music may be read a while
        for (int i = 0; i < 500 && heard < 0.2f; ++i, usleep(2000)) heard = Listen(0.02f).left;
        EXPECT_GT(heard, 0.2f) << name;
        source.Stop();
        Listen(0.1f);
    }

    EXPECT_FALSE(sounds->Find("missing"));
    // Longer than a file name may usually be: it must count as missing and not throw.
    EXPECT_FALSE(sounds->Find(std::string(300, 'a')));
    std::string logged;
    const LogListener before = ListenToPlatformLog([&](LogLevel, std::string_view text) { logged += text; });
    EXPECT_FALSE(sounds->Find("broken"));
    ListenToPlatformLog(before);
    EXPECT_NE(logged.find("broken.wav"), std::string::npos) << logged;

    templates->AddText("Bell", "object: Bell\nSoundSource: {clip: tap, playOnEnable: true}\n");
    EXPECT_TRUE(templates->Load("Bell")->Copy().Get<SoundSource>()->IsPlaying());
    // There is no sound "tip", and Check must report that as one problem.
    templates->AddText("Mute", "object: Mute\nSoundSource: {clip: tip}\n");
    EXPECT_EQ(templates->Check("Mute").size(), 1u);
    std::filesystem::remove_all(sounds->folder);
}

} // namespace
