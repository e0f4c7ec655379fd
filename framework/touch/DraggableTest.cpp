/*
 * Drives Draggable through real input in a small world and checks where bodies end up, how fast
 * they move, their damping and the events raised. The Dragging fixture builds the scene and counts
 * begin and end events; its Drag and Release put presses, moves and releases into separate frames,
 * so that each is seen before the next. The expected speeds are worked out from single physics
 * steps, so frame lengths and the order of calls matter.
 */
#include "framework/touch/Draggable.h"
#include "framework/touch/Touchable.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/physics/Body.h"
#include "runtime/physics3d/Body3D.h"

#include <gtest/gtest.h>

namespace {
// A box of size 2 at the origin, over a table that reaches to x = 3 and a wall above y = 3.
struct Dragging {
    World world;
    Draggable* draggable;
    Body* body;
    int begun = 0, ended = 0;

    explicit Dragging(const std::string& settings = "", const std::string& camera = "") {
        drawing->SetScreenSize(1000, 1000);
        templates->AddText("Test", R"(
object: Test
children:
- {object: Camera, at: [0, 0, -10], Camera: {)" +
                                       camera + R"(}}
- {object: Table, at: [0, 0, 1], layer: Ground, BoxCollider: {size: [6, 9], isTrigger: true}}
- {object: Wall, at: [0, 4, 1], layer: Wall, BoxCollider: {size: [6, 2], isTrigger: true}}
- object: Box
  BoxCollider: {size: [2, 2]}
  Body: {gravityScale: 0, drag: 0.5}
  Touchable:
    layerMask: [Default]
    eventiTocco: {onPress: Draggable.OnPress, onKeep: Draggable.OnKeep, onRelease: Draggable.OnRelease}
  Draggable: {)" + settings + "}\n");
        for (const ContentError& error : templates->Check("Test")) ADD_FAILURE() << error.Message();
        draggable = templates->Load("Test")->Copy().Find("Box")->Get<Draggable>();
        body = draggable->object.Get<Body>();
        draggable->eventoOnBeginDrag.Add([this](ToccoRef) { ++begun; });
        draggable->eventoOnEndDrag.Add([this](ToccoRef) { ++ended; });
        // Lets the components start before the first finger comes: OnStarted finds the body and
        // reads the damping to restore.
        Step();
    }
    // As long as one physics step, which the speeds expected below rely on.
    void Step() { world.Frame(0.02f); }
    void Drag(int finger, Vec2 from, Vec2 to) {
        input->Press(finger, Camera::Main()->WorldToScreen(from).xy());
        // The press needs a frame of its own, or the grab would not happen at the starting point.
        Step();
        input->Move(finger, Camera::Main()->WorldToScreen(to).xy());
        Step();
    }
    void Release(int finger) {
        input->Release(finger);
        Step();
    }
};
} // namespace

// The box is grabbed at (0.5, 0). Pulled by its middle, the middle reaches (2, 2) and the grabbed
// point ends at (2.5, 2). Where the ray finds no table, the table is too far or the wall blocks,
// the target stays at the grab and the box rests. An impulse of 1 in each step of 0.02 equals the
// default force of 50. The finger at (2, 4) is over the table as well, so only the wall can stop
// it.
TEST(Draggable, PullsTheGrabbedPointToItsTarget) {
    const std::string onTable = "modalita: TriggerCollider, layerMaskCollider: [Ground], ";
    const struct {
        std::string settings, camera;
        Vec2 finger, grabbedPointEnds;
        bool turns;
    } cases[] = {
        {"", "", {2, 2}, {2, 2}, true},
        {"", "perspective: true", {2, 2}, {2, 2}, true},
        {"tipoForza2D: Impulse, potenza: 1", "", {2, 2}, {2, 2}, true},
        {"centerOfMass: true", "", {2, 2}, {2.5f, 2}, false},
        {"centerOfMass: true, usaOffset: true", "", {2, 2}, {2, 2}, false},
        {onTable, "", {2, 2}, {2, 2}, true},
        {onTable, "", {4, 2}, {0.5f, 0}, false},
        {onTable + "distanzaRaycast: 5", "", {2, 2}, {0.5f, 0}, false},
        {onTable + "bloccaRaycastSuCertiLayerMask: true, layerMaskBloccaRaycast: [Wall]",
         "",
         {2, 4},
         {0.5f, 0},
         false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.settings + c.camera);
        Dragging test(c.settings, c.camera);
        test.Drag(1, {0.5f, 0}, c.finger);
        test.world.RunFor(4, 0.02f);
        EXPECT_LT(Distance(test.body->object.PointToWorld({0.5f, 0}).xy(), c.grabbedPointEnds), 0.02f);
        EXPECT_EQ(std::abs(test.body->Angle()) > 5, c.turns); // pulled by its middle, it still turns a little
    }
}

TEST(Draggable, LimitsTheSpringsLengthAndForce) {
    for (const auto& [settings, force] :
         {std::pair("", 100.0f),
          {"limitaDistanzaMassimaVincolo: true, opzioniDistanzaMassima: {distanzaMassimaVincolo: 1}",
           50.0f}}) {
        Dragging test(settings);
        test.Drag(1, {0, 0}, {4, 0});
        // The speed expected is that of a single step of pulling: the grab itself had no stretch,
        // and the move takes effect in this frame.
        test.Step();
        // A stretch of 4 times 50 is cut to 100, and a stretch limited to 1 gives 50. With mass 1
        // and the held damping of 5, the speeds are 2 / 1.1 = 1.82 and 1 / 1.1 = 0.91.
        EXPECT_NEAR(test.body->velocity.x, force * 0.02f / (1 + 5 * 0.02f), 0.01f);
    }
}

TEST(Draggable, PullsAlikeUntilTheFingerIsSeenAgain) {
    Dragging test("potenza: 20, opzioniCorpoPreso: {drag: 0}");
    test.Drag(1, {0, 0}, {4, 0});
    test.world.Frame(0.1f); // five physics steps
    // The anchor stays as OnKeep last set it, so the force is 4 * 20 = 80 in all five steps and
    // the speed reaches 8. An anchor renewed at each step would make the pull fade as the box
    // comes nearer.
    EXPECT_NEAR(test.body->velocity.x, 4 * 20 * 0.1f, 0.01f);
}

TEST(Draggable, TheLastFingerThrows) {
    // With potenza 0 the springs add nothing, which leaves damping and the throw as the only
    // changes to the speed.
    Dragging test("modificatorePotenzaThrow: 2, potenza: 0");
    test.Drag(1, {-0.5f, 0}, {-0.5f, 0});
    test.Drag(2, {0.5f, 0}, {0.5f, 0});
    test.Release(1);
    // One finger still holds: the second grab raised no begin event, and the first release neither
    // ended the drag nor restored the damping.
    EXPECT_EQ(std::tuple(test.begun, test.ended, test.body->drag), std::tuple(1, 0, 5.0f));
    test.body->velocity = {1.1f, 0}; // 1 after a step's damping
    test.Release(2);
    EXPECT_EQ(std::tuple(test.begun, test.ended, test.body->drag), std::tuple(1, 1, 0.5f));
    // The step damps 1.1 / (1 + 5 * 0.02) to 1, and the throw doubles it.
    EXPECT_NEAR(test.body->velocity.x, 2, 0.01f);
}

TEST(Draggable, ACancelledFingerLetsGoWithoutAThrow) {
    Dragging test;
    test.Drag(1, {0, 0}, {4, 0});
    test.body->object.Get<Touchable>()->CancellaTuttiTocchi();
    test.Step();
    EXPECT_EQ(std::tuple(test.draggable->numeroVincoli(), test.ended, test.body->drag),
              std::tuple(0, 0, 0.5f));
    // Exactly zero, because a physics step drops finished touches before it pulls; the target at x
    // = 4 never gets to act.
    EXPECT_EQ(test.body->velocity, Vec2());
}

TEST(Draggable, IgnoresFingersThatMayNotGrab) {
    Dragging test("vincoliMassimiSuOggetto: 1, ignoraKinematic: true");
    test.Drag(1, {0, 0}, {0, 0});
    test.Drag(2, {0.5f, 0}, {3, 0});
    // The second finger was turned away by the maximum of 1, so its release must leave the first
    // one's drag alone.
    test.Release(2);
    EXPECT_EQ(std::tuple(test.draggable->numeroVincoli(), test.ended), std::tuple(1, 0));
    test.Release(1);
    test.body->kind = BodyKind::Kinematic;
    test.Drag(1, {0, 0}, {3, 0});
    // Still the one from the first drag: a kinematic body refuses the press.
    EXPECT_EQ(test.begun, 1);
}

TEST(Draggable, Pulls3DBodiesInTheCamerasPlaneOrOverASurface) {
    for (const auto& [settings, depth] : {std::pair<std::string, float>("", -1),
                                          {"tipoForza: VelocityChange, potenza: 1", -1},
                                          {"modalita: TriggerCollider, layerMaskCollider: [Ground]", 2}}) {
        SCOPED_TRACE(settings);
        Dragging test;
        // The 2D box would lie under the same finger; the fixture's camera stays in use.
        test.body->object.DestroyNow();
        templates->AddText("Solid", R"(
object: Solid
children:
- {object: Table, at: [0, 0, 2.5], layer: Ground, BoxCollider3D: {size: [9, 9, 1], isTrigger: true}}
- object: Box
  BoxCollider3D: {size: [2, 2, 2]}
  Body3D: {gravityScale: 0, drag: 0.5}
  Touchable:
    layerMask: [Default]
    eventiTocco: {onPress: Draggable.OnPress, onKeep: Draggable.OnKeep, onRelease: Draggable.OnRelease}
  Draggable: {)" + settings + "}\n");
        const Body3D& body = *templates->Load("Solid")->Copy().GetInChildren<Body3D>();
        test.Step();
        test.Drag(1, {0.5f, 0}, {2, 2});
        test.world.RunFor(6, 0.02f);
        // The finger grabs the front face, at z = -1. In the camera's plane that depth is kept;
        // over the table the point goes to its front face, 2.5 - 0.5 = 2.
        EXPECT_LT(Distance(body.object.PointToWorld({0.5f, 0, -1}), Vec3(2, 2, depth)), 0.02f);
        EXPECT_EQ(body.drag, 5);
        test.Release(1);
        EXPECT_EQ(body.drag, 0.5f);
    }
}
