/*
 * Plays entries and exits on a small panel in a test world and compares how it looks, what it
 * reports and whether it is still active. Load builds a fresh panel from content text, a test
 * gives orders such as Appari and Scompari, world.RunFor lets time pass, and Looks turns the
 * result into one string. Callbacks made by Tells append to the shared string told, which Load
 * empties, so orders have to come after Load. Further tests cover a layout that moves elements
 * meanwhile, delayed sound, and RTransition with its English names.
 */
#include "framework/sound/AudioManager.h"
#include "framework/transition/RTransition.h"
#include "framework/tween/RastelTween.h"
#include "runtime/base/Text.h"
#include "runtime/content/Templates.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/Sounds.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/LayoutGroup.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

namespace {
// A panel below a parent that stands elsewhere and is turned by a quarter.
struct TransitionTest : testing::Test {
    Ostrevan::Shared::TestWorld world;
    Object& parent = Object::Create("Seat");
    Object* panel = nullptr;
    Transizione* transition = nullptr;
    std::string told;

    TransitionTest() {
        parent.SetLocalPosition({10, 0, 0});
        parent.SetLocalEuler({0, 0, 90});
    }
    void Load(const std::string& fields, const std::string& type = "Transizione") {
        if (panel) panel->DestroyNow();
        templates->AddText("Panel", R"(
object: Panel
at: [1, 2]
turn: 30
scale: 2
CanvasGroup: {alpha: 0.8}
)" + type + ":\n  " + fields);
        for (const ContentError& error : templates->Check("Panel")) ADD_FAILURE() << error.Message();
        panel = &templates->Load("Panel")->Copy(&parent);
        transition = panel->Get<Transizione>();
        // One frame lets first-frame work run before the orders; told is emptied after it, so that
        // a test counts its own callbacks alone.
        world.Frame();
        told.clear();
    }
    Callback<void()> Tells(const char* word) {
        return [this, word] { told += word; };
    }
    // Its scale, angle, place and opacity, as the parent sees them.
    std::string Looks() {
        return Format("{0:0.0} {1:0} {2:0.0},{3:0.0} {4:0.0}", panel->LocalScale().x, panel->LocalEuler().z,
                      panel->LocalPosition().x, panel->LocalPosition().y, panel->Get<CanvasGroup>()->alpha);
    }
};
} // namespace

TEST_F(TransitionTest, EachPartLeavesAndComesHome) {
    // Each part in the exit alone, in the entry alone, and in both; home is "2.0 30 1.0,2.0 0.8".
    struct Case {
        const char* fields;
        const char* entering; // right after Appari
        const char* gone;
    };
    const char* home = "2.0 30 1.0,2.0 0.8";
    // The parent's quarter turn tells world from local ways: a world step of (5, 0) is (0, -5) to
    // the parent, so the place goes from 1,2 to 1,-3, while the same step with coordinateLocali
    // ends at 6,2. A value left out is zero, so scala: {} starts at scale 0.
    const Case cases[] = {
        {"animazioneUscita: {scala: {scala: [1, 1, 1]}}", home, "1.0 30 1.0,2.0 0.8"},
        {"animazioneUscita: {rotazione: {rotazione: [0, 0, 70]}}", home, "2.0 70 1.0,2.0 0.8"},
        {"animazioneUscita: {movimento: {vettoreMovimento: [5, 0]}}", home, "2.0 30 1.0,-3.0 0.8"},
        {"animazioneUscita: {movimento: {vettoreMovimento: [5, 0], coordinateLocali: true}}", home,
         "2.0 30 6.0,2.0 0.8"},
        {"animazioneUscita: {opacita: {}}", home, "2.0 30 1.0,2.0 0.0"},
        {"animazioneEntrata: {scala: {}, opacita: {opacita: 0.2}}", "0.0 30 1.0,2.0 0.2", home},
        {"animazioneEntrata: {scala: {curva: []}}", "0.0 30 1.0,2.0 0.8", home},
        {"animazioneEntrata: {movimento: {vettoreMovimento: [5, 0]}}", "2.0 30 1.0,-3.0 0.8", home},
        {"animazioneEntrata: {movimento: {vettoreMovimento: [0, 3], coordinateLocali: true}}",
         "2.0 30 1.0,5.0 0.8", home}};
    world.clock.scale = 0; // all of it on unscaled time
    for (const Case& c : cases) {
        SCOPED_TRACE(c.fields);
        Load(c.fields);
        // The second round starts from the look that the exit left behind, so Appari must also put
        // right what the entry itself doesn't animate.
        for (int round = 0; round < 2; ++round) {
            transition->Appari();
            EXPECT_EQ(Looks(), c.entering);
            world.RunFor(0.3f);
            EXPECT_EQ(Looks(), home);
            transition->Scompari(false);
            world.RunFor(0.3f);
            EXPECT_EQ(Looks(), c.gone);
        }
    }
}

// Whoever shows or copies it next would take any other look for its home.
TEST_F(TransitionTest, AWayThatIsCutShortEndsAtHome) {
    const char* home = "2.0 30 1.0,2.0 0.8";
    // The third case has statico off: there Appari notes the place before it jumps away, and the
    // cut has to lead back to it.
    for (const char* fields :
         {"animazioneEntrata: {scala: {}, rotazione: {}, movimento: {vettoreMovimento: [5, 0]}, opacita: {}}",
          "animazioneUscita: {scala: {}, rotazione: {}, movimento: {vettoreMovimento: [5, 0]}, opacita: {}}",
          "statico: false\n  animazioneEntrata: {movimento: {vettoreMovimento: [5, 0]}}"}) {
        SCOPED_TRACE(fields);
        Load(fields);
        transition->Appari();
        // The first pass cuts the entry, the second the exit that the first pass began.
        for (int i = 0; i < 2; ++i) {
            world.RunFor(0.1f);
            panel->SetActive(false);
            EXPECT_EQ(Looks(), home);
            panel->SetActive(true);
            transition->Scompari(false);
        }
        // Who is leaving for good doesn't come back with what is above it.
        transition->Appari();
        // Without arguments it follows disattivaAllUscita, which is on here. Switching the parent
        // off cuts this exit, and the panel must then switch itself off, or the parent's return
        // would show it again.
        transition->Scompari();
        for (const bool isOn : {false, true}) parent.SetActive(isOn);
        EXPECT_FALSE(panel->IsActiveSelf());
    }
}

TEST_F(TransitionTest, AMoveOfTheGamesOwnTakesOver) {
    for (const std::string local : {"false", "true"}) {
        Load("animazioneEntrata: {movimento: {vettoreMovimento: [5, 0], coordinateLocali: " + local + "}}");
        transition->Appari();
        world.RunFor(0.1f);
        // If the entry's own move went on, it would bring the panel to 1,2 after this one had
        // reached 7,7 in 0.05 seconds. The wait below leaves time for that to show.
        RastelTween::Muovi(panel, {7, 7}, 0.05f)->SetLocalCoordinate()->SetCancellaTweenSimili();
        world.RunFor(0.3f);
        EXPECT_EQ(Looks(), "2.0 30 7.0,7.0 0.8") << local;
    }
}

TEST_F(TransitionTest, RowsSlideToTheirPlacesWhileTheLayoutMovesThem) {
    templates->AddText("Row", R"(
object: Row
Element: {size: [100, 100]}
Transizione: {onEnable: true, animazioneEntrata: {movimento: {vettoreMovimento: [300, 0], coordinateLocali: true}}}
)");
    Object& column = Object::Create("Canvas").Add<Canvas>().object;
    column.Add<ColumnLayout>().spacing = 10;
    for (int i = 0; i < 4; ++i) {
        templates->Load("Row")->Copy(&column);
        world.RunFor(0.1f);
    }
    // The last row has had 0.1 seconds of its way from 300 and must still be off its place;
    // without this check, rows that never slid would pass too.
    EXPECT_GT(column.Child(3).Get<Element>()->Offset().x, 10);
    world.RunFor(0.3f);
    for (const Object& row : column.Children())
        EXPECT_LT(Distance(row.Get<Element>()->Offset(), {}), 0.01f) << row.SiblingIndex();
}

TEST_F(TransitionTest, OneEndIsToldForEachWay) {
    struct Case {
        const char* name;
        std::function<void()> orders;
        const char* told;
        bool staysActive;
    };
    const auto in = [this](const char* word) { transition->Appari(Tells(word)); };
    const auto out = [this](const char* word) { transition->Scompari(Tells(word)); };
    // An order that is ignored or interrupted loses its callback: in("a"), in("b") tells "a", but
    // in("a"), out("b") tells "b". Where the exit's own callback starts an entry, that entry must
    // keep the panel from being switched off afterwards.
    const Case cases[] = {
        {"in", [&] { in("a"); }, "a", true},
        {"out", [&] { out("a"); }, "a", false},
        {"the second order is ignored", [&] { in("a"), in("b"); }, "a", true},
        {"out interrupts in", [&] { in("a"), out("b"); }, "b", false},
        {"in interrupts out", [&] { out("a"), in("b"); }, "b", true},
        {"out of sight nothing happens", [&] { panel->SetActive(false), out("a"); }, "", false},
        {"switched off on the way", [&] { in("a"), panel->SetActive(false); }, "", false},
        {"in again from its own end", [&] { transition->Scompari([&] { in("b"); }); }, "b", true},
        {"a lambda without captures", [&] { transition->Scompari([] {}); }, "", false},
        {"the same for any object", [&] { TransizioneExtensionMethod::Scompari(parent, [] {}); }, "", false},
        {"any object", [&] { TransizioneExtensionMethod::Scompari(parent, false, Tells("a")); }, "a", false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The cases for any object switch the parent off, and IsActive of a panel below it would
        // then be false from the start.
        parent.SetActive(true);
        Load("animazioneEntrata: {scala: {}}\n  animazioneUscita: {scala: {}}");
        c.orders();
        world.RunFor(0.6f);
        EXPECT_EQ(told, c.told);
        EXPECT_EQ(panel->IsActive(), c.staysActive);
    }
}

TEST_F(TransitionTest, SoundWaitsAndIsLostWithThePanel) {
    sounds->Add(std::make_shared<SoundClip>("hello", Samples{1, 1000, std::vector<std::int16_t>(5000)}));
    auto& player = Object::Create("Player").Add<AudioManager>();
    for (const bool closes : {false, true}) {
        // The sound is due at 0.2 seconds: the check at 0.1 must find silence, the one at 0.3 must
        // find it playing unless the component was switched off before.
        Load("animazioneEntrata: {suono: {suono: [hello], delay: 0.2}}");
        transition->Appari();
        if (closes) transition->SetEnabled(false);
        world.RunFor(0.1f);
        EXPECT_FALSE(player.IsChannelPlaying(0));
        world.RunFor(0.2f);
        EXPECT_EQ(player.IsChannelPlaying(0), !closes);
        player.canali[0]->Stop();
    }
}

TEST_F(TransitionTest, EnglishFaceMovesTheSameEngine) {
    sounds->Add(std::make_shared<SoundClip>("hello", Samples{1, 1000, std::vector<std::int16_t>(5000)}));
    auto& player = Object::Create("Player").Add<AudioManager>();
    Load(R"(disappearDelay: 1
  entryAnimation: {scale: {duration: 0.4}, opacity: {opacity: 0.2}, sound: {sound: [hello]}}
  exitAnimation:
    rotation: {rotation: [0, 0, 70]}
    movement: {movementType: Vector, movementVector: [5, 0], localCoordinates: true})",
         "RTransition");
    RTransition& english = *panel->Get<RTransition>();
    EXPECT_EQ(english.entryAnimation.TotalAnimationTime(), 0.4f);
    english.entryAnimation.animationFinishedEvent.AddRuntimeListener(Tells("in"));
    // The scale and opacity given here replace the panel's own 2 and 0.8 as home. The world place
    // follows from the parent: (1, 2) turned by 90 degrees is (-2, 1), and adding (10, 0) makes it
    // (8, 1).
    english.EnsureCorrectInit(1, {1, 1, 1});
    EXPECT_EQ(english.InitialValuesToString(),
              "scale:(1.00, 1.00, 1.00), rot:(0.00, 0.00, 30.00), "
              "pos:(8.00, 1.00, 0.00), localPos:(1.00, 2.00, 0.00), opacity:1");

    // An entry takes back the exit that is still to come.
    english.DisappearWithDelay(true);
    english.Appear();
    EXPECT_EQ(Looks(), "0.0 30 1.0,2.0 0.2");
    EXPECT_TRUE(player.IsChannelPlaying(0));
    // Two seconds outlast the delay of 1, so an exit that had not been taken back would show as a
    // turn of 70.
    world.RunFor(2);
    EXPECT_EQ(Looks(), "1.0 30 1.0,2.0 1.0");
    EXPECT_EQ(told, "in");

    // The delay is scaled time.
    english.DisappearWithDelay(true);
    world.clock.scale = 0;
    world.RunFor(2);
    EXPECT_TRUE(panel->IsActive());
    world.clock.scale = 1;
    world.RunFor(1.5f);
    EXPECT_EQ(Looks(), "1.0 70 6.0,2.0 1.0");
    EXPECT_FALSE(panel->IsActive());
}
