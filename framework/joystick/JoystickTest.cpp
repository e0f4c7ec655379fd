/*
 * Plays fingers against a joystick loaded from its template and checks where the knob is seen,
 * which direction is reported and how often the events fire. Each test calls Make first, which
 * fills the fixture's pointer and hooks the counters to the events. After a finger presses or
 * moves, the world has to run for a while, because the knob eases to its target instead of jumping
 * there.
 */
#include "framework/joystick/JoystickMobile.h"
#include "framework/transition/Transizione.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/ScreenPoint.h"

#include <gtest/gtest.h>

namespace {
struct Joysticks : testing::Test {
    World world;
    JoystickMobile* joystick = nullptr;
    int presses = 0, drags = 0, releases = 0;

    // The settings are appended as lines below the include, so they need two spaces of indent and
    // a line end. Errors in the content fail the test but do not stop it.
    void Make(const std::string& settings) {
        drawing->SetScreenSize(1080, 1920); // a unit is a pixel
        templates->AddText("Test", "object: Test\nCanvas: {}\nchildren:\n- include: Joystick\n" + settings);
        for (const ContentError& error : templates->Check("Test")) ADD_FAILURE() << error.Message();
        joystick = templates->Load("Test")->Copy().Child(0).Get<JoystickMobile>();
        joystick->eventoOnPress->Add([this] { ++presses; });
        joystick->eventoOnBeginDrag->Add([this](Vec2) { ++drags; });
        joystick->eventoOnRelease->Add([this] { ++releases; });
        Run();
    }
    void Run(float seconds = 0.5f) { world.RunFor(seconds); }
    Vec2 Center() { return ScreenPoint(joystick->object); }
    // Where the knob is seen, from the middle.
    Vec2 Knob() { return ScreenPoint(joystick->manopola->object) - Center(); }
};
} // namespace

// For a player on any side of the table the knob goes where the thumb goes.
TEST_F(Joysticks, TheKnobFollowsTheThumb) {
    for (const int turn : {0, 90, 180, 270}) {
        Make("  turn: " + std::to_string(turn) + "\n  Element: {anchor: topRight, margin: 60}\n");
        // All three lie within the knob's reach of 110, at 60, 60 and 50 from the middle.
        for (const Vec2 way : {Vec2(0, 60), Vec2(-60, 0), Vec2(30, 40)}) {
            SCOPED_TRACE(std::to_string(turn) + ": " + std::to_string(way.x) + ", " + std::to_string(way.y));
            input->Press(1, Center());
            Run(0.1f);
            input->Move(1, Center() + way);
            Run();
            EXPECT_LT(Distance(Knob(), way), 0.5f);
            // Takes out the dead zone of 0.05 as Aggiorna does: 60 of 110 gives (0.545 - 0.05) /
            // 0.95, about 0.52.
            const float share = (way.Length() / 110 - 0.05f) / 0.95f;
            EXPECT_LT(Distance(joystick->direzione, way.Normalized() * joystick->curvaSensibilita.At(share)),
                      0.01f);
            // At 600 or 500 from the middle the thumb is far past the rim, so the knob stops at
            // 110 and the direction has full length.
            input->Move(1, Center() + way * 10);
            Run();
            EXPECT_LT(Distance(Knob(), way.Normalized() * 110), 0.5f);
            EXPECT_LT(Distance(joystick->direzione, way.Normalized()), 0.01f);
            input->Release(1);
            world.Frame(0.01f);
            EXPECT_EQ(joystick->direzione, Vec2());
            Run(1);
            EXPECT_LT(Knob().Length(), 0.5f);
        }
        // Pointed by code, it shows the same direction, and stands what is none.
        joystick->SetDirezione({NAN, 1});
        // The knob's next offset is worked out from its present one, so a NaN let through here
        // would never leave it again.
        Run();
        joystick->SetDirezione({0, 3});
        Run(1);
        EXPECT_LT(Distance(Knob(), {0, 110}), 0.5f);
        // Otherwise this joystick would still stand in the world when the next turn makes its own.
        joystick->object.Root().DestroyNow();
    }
}

// Also where it reports in the steps of the physics.
TEST_F(Joysticks, ItIsAsQuickAtAnyFrameRate) {
    Make("  JoystickMobile: {onFixedUpdate: true}\n");
    for (const float frame : {1 / 30.0f, 1 / 120.0f}) {
        input->Press(1, Center());
        world.RunFor(0.5f, frame);
        input->Move(1, Center() + Vec2(100, 0));
        world.RunFor(0.1f, frame);
        // The thumb jumped 100 to the right; a tenth of a second must bring the knob past 95, at
        // 30 frames a second as at 120.
        EXPECT_GT(Knob().x, 95) << frame;
        input->Release(1);
        Run(1);
    }
}

TEST_F(Joysticks, OneThumbHoldsIt) {
    Make("");
    input->Press(1, Center() + Vec2(3, 0)); // within the dead zone
    Run();
    EXPECT_TRUE(joystick->isPremuto && joystick->isInDeadzone);
    EXPECT_EQ(joystick->direzione, Vec2());
    EXPECT_EQ(drags, 0);
    // The second finger lands on the other side, so x would turn negative if it took over.
    input->Press(2, Center() + Vec2(-100, 0));
    input->Move(1, Center() + Vec2(100, 0));
    Run();
    input->Release(2);
    Run();
    EXPECT_GT(joystick->direzione.x, 0.9f);
    EXPECT_EQ(presses, 1);
    EXPECT_EQ(drags, 1);
    EXPECT_EQ(releases, 0);

    // Scaled time stands still, the knob does not.
    world.clock.scale = 0;
    // tempoPressione adds up the scaled delta, while SeguiDito moves the knob by the unscaled one.
    const float pressed = joystick->tempoPressione;
    input->Move(1, Center() + Vec2(0, 100));
    Run();
    EXPECT_EQ(joystick->tempoPressione, pressed);
    EXPECT_GT(Knob().y, 90);
    world.clock.scale = 1;

    // Switched off, it forgets the thumb without a word.
    joystick->SetEnabled(false);
    EXPECT_FALSE(joystick->isPremuto);
    joystick->SetEnabled(true);
    input->Release(1);
    Run();
    EXPECT_EQ(releases, 0);
    // One that stays holds it again once it is on, however it went off.
    const auto setObject = [&](bool isOn) { joystick->object.SetActive(isOn); };
    const auto setInteraction = [&](bool isOn) {
        isOn ? joystick->AttivaInterazione() : joystick->DisattivaInterazione();
    };
    // Switching the object off goes through OnDisabled, the other way through
    // DisattivaInterazione; both call LasciaTocco, and finger 1 stays down meanwhile.
    for (const Callback<void(bool)>& set : {Callback<void(bool)>(setObject), {setInteraction}}) {
        input->Press(1, Center());
        input->Move(1, Center() + Vec2(100, 0));
        Run();
        set(false);
        Run();
        EXPECT_FALSE(joystick->isPremuto);
        set(true);
        Run();
        EXPECT_GT(joystick->direzione.x, 0.9f);
        input->Release(1);
        Run();
        EXPECT_FALSE(joystick->isPremuto);
    }
    // The presses in the loop above were counted too, so the count is set to a known value.
    presses = 1;
    joystick->SetJoystickActive(false);
    input->Press(1, Center());
    Run();
    EXPECT_EQ(presses, 1);
}

TEST_F(Joysticks, ADynamicOneComesToTheThumb) {
    Make("  JoystickMobile: {tipoJoystick: Dinamico}\n");
    Object& field = *joystick->graficaJoystick;
    EXPECT_FALSE(field.IsActive());
    joystick->SetJoystickActive(true);
    EXPECT_FALSE(field.IsActive());
    const Vec2 point = Center() + Vec2(150, -120);
    input->Press(1, point);
    Run();
    EXPECT_TRUE(field.IsActive());
    EXPECT_LT(Distance(ScreenPoint(field), point), 0.5f);
    // The field is centred on the thumb with its knob in the middle, so the press alone points
    // nowhere.
    EXPECT_EQ(joystick->direzione, Vec2());
    input->Release(1);
    Run();
    EXPECT_FALSE(field.IsActive());
    joystick->Appari();
    joystick->CancellaTocco();
    EXPECT_FALSE(field.IsActive());

    // Also when it is switched off in the hand, whichever way it vanishes.
    field.Add<Transizione>();
    input->Press(1, point);
    Run();
    EXPECT_TRUE(field.IsActive());
    joystick->object.SetActive(false);
    input->Release(1);
    Run();
    joystick->object.SetActive(true);
    EXPECT_FALSE(field.IsActive());
}

// Two seats that share their events are heard as one.
TEST_F(Joysticks, EventsCanBeShared) {
    Make("");
    JoystickMobile& other = Object::Create("Other").Add<JoystickMobile>();
    const JoystickMobile& original = *joystick;
    // Copies the pointer, so both hold the one event that Make added a listener to.
    other.eventoOnPress = original.eventoOnPress;
    other.eventoOnPress->Invoke();
    EXPECT_EQ(presses, 1);
    other.SetEnabled(false);
    // FieldCodec gives the copy a new event object, so the count stays at 1.
    const JoystickMobile& copy = *original.object.Root().Copy().Child(0).Get<JoystickMobile>();
    copy.eventoOnPress->Invoke(); // has its own
    EXPECT_EQ(presses, 1);
}
