/*
 * Checks the sound players in small worlds that are stepped by hand, and reads what would be heard
 * from the sources themselves: their clip, volume, pitch and whether they play. The tables get a
 * fresh world for each row, while the last test moves one object through a single world.
 * Collisions come from moving bodies, and the movement that SuonoVariaConVelocita follows is made
 * by placing an object frame by frame.
 */
#include "framework/sound/AudioManager.h"
#include "framework/sound/MusicManager.h"
#include "framework/sound/SuonoCollisione.h"
#include "framework/sound/SuonoVelocita.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Contact.h"
#include "runtime/physics/Physics.h"
#include "runtime/sound/Sounds.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

static SoundRef Clip(const char* name) {
    auto clip = std::make_shared<SoundClip>(name, Samples{1, 1000, std::vector<std::int16_t>(60000)});
    // MusicManager finds its pieces here by name; "three", which no test adds, is the unknown one.
    sounds->Add(clip);
    return clip;
}

TEST(AudioManagerTest, ChoosesItsChannel) {
    struct Case {
        const char* name;
        int busy; // so many channels play, from the first on
        int channel;
        bool waits, onEmpty;
        bool limited;
        int expected; // -1: refused
    };
    // With four channels and a limit of four, 40 is brought down to the last channel, 3, and -1 up
    // to 0. When all four play, the limit refuses the sound; without the limit, channel 1 is cut
    // although an empty one was asked for.
    const Case cases[] = {
        {"first idle one", 2, 0, false, true, true, 2},
        {"the one that is wanted", 2, 1, false, false, true, 1},
        {"beyond the last", 0, 40, false, false, true, 3},
        {"below the first", 0, -1, false, false, true, 0},
        {"waits for a busy one though others are idle", 2, 1, true, true, true, -1},
        {"full", 4, 1, false, true, true, -1},
        {"full, but unlimited", 4, 1, false, true, false, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Ostrevan::Shared::TestWorld world;
        Object& object = Object::Create("Player");
        // Switched off while the counts are set, so that the player starts with four channels and
        // not with its default of sixteen.
        object.SetActive(false);
        auto& player = object.Add<AudioManager>();
        player.numeroCanali = player.maxSuoniContemporanei = 4;
        player.limitaSuoniContemporanei = c.limited;
        object.SetActive(true);
        const SoundRef old = Clip("old"), fresh = Clip("fresh");
        // By default a sound takes the first idle channel, so two old ones fill 0 and 1 and leave
        // 2.
        for (int i = 0; i < c.busy; ++i) player.Play(old);

        const Ref<SoundSource> source = player.Play(fresh, 1, 0.1f, 0.5f, c.channel, c.waits, c.onEmpty);
        int found = -1;
        for (int i = 0; i < 4; ++i)
            if (player.canali[std::size_t(i)]->clip == fresh) found = i;
        EXPECT_EQ(found, c.expected);
        EXPECT_EQ(bool(source), c.expected >= 0);
        if (source) {
            EXPECT_NEAR(source->pitch, 1, 0.1f);
            EXPECT_EQ(source->volume, 0.5f);
        }
    }
}

TEST(MusicManagerTest, LastOrderWins) {
    // Orders, each with the seconds until the next; then what is heard.
    struct Order {
        std::function<void(MusicManager&)> give;
        float seconds;
    };
    struct Case {
        const char* name;
        std::vector<Order> orders;
        const char* clip;
        float volume;
        bool isPlaying;
    };
    const auto play = [](const char* name, float fade) {
        return [=](MusicManager& music) { music.Play(name, fade); };
    };
    const auto stop = [](MusicManager& music) { music.Stop(2); };
    // A fade of 1 second is at 0.5 after half a second. A Stop of 2 seconds that is cut after 1
    // has the volume near 0.5, and Play without a fade must bring it to 1 and keep it there.
    const Case cases[] = {
        {"half way up", {{play("one", 1), 0.5f}}, "one", 0.5f, true},
        {"all the way up", {{play("one", 1), 2}}, "one", 1, true},
        {"stopped", {{play("one", 0), 1}, {stop, 3}}, "", 0, false},
        {"another piece while the first fades out",
         {{play("one", 0), 1}, {stop, 1}, {play("two", 0), 3}},
         "two",
         1,
         true},
        {"resumed at once while it fades out",
         {{play("one", 0), 1},
          {[](MusicManager& m) { m.Pausa(1); }, 0.5f},
          {[](MusicManager& m) { m.Riprendi(); }, 2}},
         "one",
         1,
         true},
        {"quieter at once while it gets louder",
         {{play("one", 0), 1},
          {[](MusicManager& m) { m.ImpostaVolumeMassimo(0.8f, 1); }, 0.5f},
          {[](MusicManager& m) { m.ImpostaVolumeMassimo(0.3f); }, 2}},
         "one",
         0.3f,
         true},
        {"resumed in the frame of its pause",
         {{play("one", 0), 1},
          {[](MusicManager& m) {
               // The pause is stopped while it waits for its fade, before it gets to pause the
               // source; the fade back up then replaces the one down.
               m.Pausa(1);
               m.Riprendi(1);
           },
           2}},
         "one",
         1,
         true},
        {"changed",
         {{play("one", 0), 1}, {[](MusicManager& m) { m.CambiaTraccia("two", 1, 1); }, 3}},
         "two",
         1,
         true},
        {"stopped after an order from a callback",
         {{[](MusicManager& m) {
               // Without a fade this Stop ends inside the call, and its callback orders a piece,
               // which waits for the next frame. So the flag must be up right after. The second
               // Stop cuts that order in time, and the piece does not reach the source.
               m.Stop(0, false, [&m] { m.Play("one"); });
               EXPECT_TRUE(m.isAzioneInCorso);
               m.Stop(0);
           },
           1}},
         "",
         0,
         false},
        {"unknown", {{play("one", 0), 1}, {play("three", 0), 1}}, "one", 1, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Ostrevan::Shared::TestWorld world;
        Clip("one");
        Clip("two");
        world.clock.scale = 0; // music does not care
        MusicManager& music = MusicManager::Instance();
        for (const Order& order : c.orders) {
            order.give(music);
            world.RunFor(order.seconds);
        }
        EXPECT_EQ(music.audioSource->clip ? music.audioSource->clip->name : "", c.clip);
        EXPECT_NEAR(music.audioSource->volume, c.volume, 0.05f);
        EXPECT_EQ(music.isPlaying, c.isPlaying);
        EXPECT_EQ(music.audioSource->IsPlaying(), c.isPlaying);
        // Made a string, as comparing two char pointers would compare addresses. The other rows
        // must log nothing.
        EXPECT_EQ(world.Lines(), std::string(c.name) == "unknown"
                                     ? "Warning:MUSIC MANAGER: Traccia non trovata: three|"
                                     : "");
    }
}

TEST(SuonoCollisioneTest, HarderBlowsAreLouder) {
    struct Case {
        float speed;
        const char *tag, *layer;
        float volume; // 0: silent
    };
    // The least and greatest volume are left at 0 and 1, so the volume is speed / 100: 50 gives
    // 0.5 and 10 gives 0.1. 0.04 lies under the threshold of 0.05, and the last two fail by tag or
    // by layer alone.
    for (const Case& c :
         {Case{50, "wall", "Wall", 0.5f}, Case{10, "wall", "Wall", 0.1f}, Case{0.04f, "wall", "Wall", 0},
          Case{50, "ball", "Wall", 0}, Case{50, "wall", "Default", 0}}) {
        SCOPED_TRACE(std::to_string(c.speed) + c.tag + c.layer);
        Ostrevan::Shared::TestWorld world;
        physics->gravity = {};
        auto& player = Object::Create("Player").Add<AudioManager>();
        Object& wall = Object::Create("Wall");
        wall.tag = c.tag;
        wall.SetLayer(LayerNamed(c.layer));
        wall.Add<BoxCollider>();
        Object& ball = Object::Create("Ball");
        ball.SetPosition({-1.001f, 0, 0});
        ball.Add<CircleCollider>().radius = 0.5f;
        ball.Add<Body>().velocity = {c.speed, 0};
        auto& noise = ball.Add<SuonoCollisione>();
        noise.suoni = {Clip("thud")};
        noise.usaTag = noise.usaLayer = true;
        noise.tagConsentite.tag = {"floor", "wall"};
        noise.layerConsentiti = LayerMask::Of({"Wall"});
        world.RunFor(0.1f);
        EXPECT_EQ(player.IsChannelPlaying(0), c.volume > 0);
        if (c.volume > 0) {
            EXPECT_NEAR(player.canali[0]->volume, c.volume, 0.01f);
        }
    }
}

TEST(SuonoCollisioneTest, EachSideGoesByItsOwnThreshold) {
    const struct {
        float first, second;
        int sounds;
    } cases[] = {{1, 99, 1}, {99, 1, 1}, {1, 1, 2}};
    for (const auto& row : cases) {
        Ostrevan::Shared::TestWorld world;
        auto& player = Object::Create("Player").Add<AudioManager>();
        const SoundRef clack = Clip("clack");
        for (const float side : {-1.0f, 1.0f}) {
            Object& ball = Object::Create("Ball");
            ball.SetPosition({0, 0, 0.6f * side});
            ball.Add<SphereCollider>();
            // Each comes at 5 from its own side, so they meet at 10: above a threshold of 1, below
            // one of 99, and 10 / 100 gives the volume of 0.1.
            ball.Add<Body3D>().velocity = {0, 0, -5 * side};
            auto& noise = ball.Add<SuonoCollisione>();
            noise.suoni = {clack};
            noise.sogliaRumore = side < 0 ? row.first : row.second;
        }
        world.RunFor(0.1f);
        EXPECT_EQ(player.IsChannelPlaying(0) + player.IsChannelPlaying(1), row.sounds);
        EXPECT_NEAR(player.canali[0]->volume, 0.1f, 0.01f);
    }
}

TEST(SuonoVelocitaTest, FollowsTheMovement) {
    Ostrevan::Shared::TestWorld world;
    Object& object = Object::Create("Ball");
    auto& source = object.Add<SoundSource>();
    source.clip = Clip("roll");
    auto& sound = object.Add<SuonoVariaConVelocita>();
    sound.pitch = true;
    const auto move = [&](float way) {
        for (int i = 0; i < 120; ++i) {
            object.SetPosition(object.Position() + Vec3(way, 0, 0));
            world.Frame();
        }
    };
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.volume, 0);
    // 2 units a frame give the greatest: 1 is half of that, so volume 0.5 and a pitch halfway from
    // 0.8 to 1.2; 5 is cut to the whole.
    for (const auto [way, volume, pitch] : {Vec3(1, 0.5f, 1), Vec3(5, 1, 1.2f), Vec3(0, 0, 0.8f)}) {
        move(way);
        EXPECT_NEAR(source.volume, volume, 0.01f);
        EXPECT_NEAR(source.pitch, pitch, 0.01f);
    }
    // As loud at every frame rate, also when the physics move it in fewer frames than there are; in slow
    // motion it is slower.
    for (const auto [rate, scale] :
         {Vec2(20, 1), Vec2(30, 1), Vec2(60, 1), Vec2(120, 1), Vec2(240, 1), Vec2(60, 0.5f)}) {
        SCOPED_TRACE(rate);
        world.clock.scale = scale;
        const Vec3 start = object.Position();
        for (float i = 1; i < 2 * rate; ++i) {
            // It jumps 1.2 units for each 0.02 seconds of game time, which is 60 a second or 1 a
            // 60th, half of the 2 that give full volume. The 0.01 keeps rounding from holding back
            // a step that is just due.
            object.SetPosition(start + Vec3(1.2f, 0, 0) * std::floor(i * scale / rate / 0.02f + 0.01f));
            world.Frame(1 / rate);
        }
        EXPECT_NEAR(source.volume, 0.5f * scale, 0.06f);
    }
    world.clock.scale = 1;
    move(1); // where it is put while it is hidden makes no sound
    object.SetActive(false);
    object.SetPosition({});
    object.SetActive(true);
    world.RunFor(0.04f);
    // The jump to the origin, taken as movement, would push the volume up; it must have begun to
    // fall instead.
    EXPECT_LT(source.volume, 0.5f);
    sound.deltaPosizionePerVariazioneMassima = 0; // any movement is enough
    for (const float way : {0.0f, 0.1f, 0.0f}) {
        move(way);
        EXPECT_NEAR(source.volume, way > 0 ? 1 : 0, 0.01f);
    }
}
