/*
 * Runs the motion components in a small world and compares what they did to their object with
 * expected numbers. The fixture builds each scene from content text: a target, a far point and the
 * thing that carries the components. One test goes through a table of settings; the others follow
 * events over cycles, a delayed chain and capped speeds. Time passes only through Frame and
 * RunFor, so the results depend on the number and length of the frames.
 */
#include "framework/motion/Limiti.h"
#include "framework/motion/Rotazione.h"
#include "framework/motion/Scala.h"
#include "framework/motion/SeguiCatena.h"
#include "runtime/content/Templates.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Body.h"
#include "runtime/physics3d/Body3D.h"

#include <gtest/gtest.h>

namespace {
// Gives content an operation to call, so that the events of a cycle can be counted.
struct Counter : Component {
    int count = 0;
    void Count() { ++count; }
};
DESCRIBE(Counter, Component) { OPERATIONS(Count); }

struct Motion : testing::Test {
    World world;

    // The text goes in after two spaces, so each further line in it needs two of its own to stay a
    // key of Thing, as in the rows that set a scale.
    Object& Make(const std::string& components) {
        templates->AddText("Test",
                           "object: Test\nchildren:\n- object: Target\n- {object: Far, at: [9, 1, 0]}\n"
                           "- object: Thing\n  at: [1, 1, 0]\n  " +
                               components + "\n");
        // ADD_FAILURE does not leave the function, so a faulty text is reported and still loaded.
        for (const ContentError& error : templates->Check("Test")) ADD_FAILURE() << error.Message();
        return *templates->Load("Test")->Copy().Find("Thing");
    }
};
} // namespace

// The thing stands at (1, 1); its target stands at (0, 0), and goes to (4, 2) and turns by 90 degrees after
// the first frame.
TEST_F(Motion, ComponentsMoveTheirObject) {
    // Each row gives the total time and how the thing stands after it. Muovi runs five cycles a
    // second, so 0.1 s is half a cycle and the full 2 is added to x. Scala with an interval of
    // 0.495 s and one cycle a second changes first at 0.50 s, takes that time in one go and so
    // reaches 3 at mid-cycle.
    const struct {
        const char* components;
        float seconds;
        Vec3 position, euler, scale;
    } cases[] = {
        {"Muovi: {vettoreMovimento: [2, 0, 0]}", 0.1f, {3, 1, 0}, {}, {1, 1, 1}},
        {"Muovi: {vettoreMovimento: [2, 0, 0], pausaTraAnimazioni: 0.495}", 0.6f, {3, 1, 0}, {}, {1, 1, 1}},
        {"Muovi: {vettoreMovimento: [2, 0, 0], offsetAnimazione: 0.5}", 0.1f, {1, 1, 0}, {}, {1, 1, 1}},
        {"Muovi: {tipoMovimento: TraPunti, posizioneIniziale: Target, posizioneFinale: Far}",
         0.1f,
         {9, 1, 0},
         {},
         {1, 1, 1}},
        {"Scala: {tipoScala: Relativa, scalaFinale: [2, 2, 2]}\n  scale: 3", 0.1f, {1, 1, 0}, {}, {6, 6, 6}},
        {"Scala: {dontRunEveryFrame: true, velocita: 1}", 0.49f, {1, 1, 0}, {}, {1, 1, 1}},
        {"Scala: {dontRunEveryFrame: true, frequenzaAggiornamento: 0.495, velocita: 1, scalaFinale: [3, 3, "
         "3]}",
         0.55f,
         {1, 1, 0},
         {},
         {3, 3, 3}},
        {"Rotazione: {rotazione: [0, 0, 1]}", 0.5f, {1, 1, 0}, {0, 0, 50}, {1, 1, 1}},
        {"Rotazione: {tipoRotazione: Curva}", 0.5f, {1, 1, 0}, {0, 0, 180}, {1, 1, 1}},
        {"Pendolo: {curva: Onda, angolo: 20}", 0.25f, {1, 1, 0}, {0, 0, 20}, {1, 1, 1}},
        {"Pendolo: {curva: Onda, angolo: 130, asseRotazione: X}", 0.25f, {1, 1, 0}, {130, 0, 0}, {1, 1, 1}},
        {"SquashStretch: {curva: [[0, 1], [1, 1]], modificatore: 4}", 0.1f, {1, 1, 0}, {}, {0.5f, 4, 0.5f}},
        {"SquashStretch: {isPlaying: false, stretch: -2, modificatore: 4, asse: X}",
         0.1f,
         {1, 1, 0},
         {},
         {0.25f, 2, 2}},
        {"SquashStretch: {isPlaying: false, stretch: 1, modificatore: 0.5}", 0.1f, {1, 1, 0}, {}, {1, 1, 1}},
        {"SquashStretch: {isPlaying: false, stretch: 1}\n  scale: 0", 0.1f, {1, 1, 0}, {}, {}},
        {"Punch: {onStart: true, curvaAnimazione: [[0, 1], [1, 1]]}\n  scale: [2, 2]",
         0.5f,
         {1, 1, 0},
         {},
         {2.4f, 2.4f, 1.2f}},
        {"Punch: {onStart: true}\n  scale: 0", 0.5f, {1, 1, 0}, {}, {}},
        {"Segui: {target: Target}", 0.1f, {5, 3, 0}, {}, {1, 1, 1}},
        {"Segui: {target: Target, bloccaAssi: {y: true}, copiaRotazione: true}",
         0.1f,
         {5, 1, 0},
         {0, 0, 90},
         {1, 1, 1}},
        {"SeguiCatena: {target: Target, distanzaMinima: 2, velocitaFollow: 100}",
         0.02f,
         {2.0494f, 1.5581f, 0},
         {},
         {1, 1, 1}},
        {"SeguiCatenaFisso: {target: Target, frameDiDistacco: -1}", 0.1f, {1, 1, 0}, {}, {1, 1, 1}},
        {"CopiaAttributi: {target: Target, offsetPosizione: [0, 1, 0]}",
         0.1f,
         {4, 3, 0},
         {0, 0, 90},
         {1, 1, 1}},
        {"LookAt: {target: Target, asseLocalUp: Y, invertiAsse: true, y: true}",
         0.1f,
         {1, 1, 0},
         {0, 0, 270},
         {1, 1, 1}},
        {"LimitaPosizione: {limitaMassimaX: true, limiteMassimoX: 0.5, limitaMinimaY: true, limiteMinimoY: "
         "2}",
         0.1f,
         {0.5f, 2, 0},
         {},
         {1, 1, 1}},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.components);
        Object& thing = Make(row.components);
        Object& target = *thing.Parent()->Find("Target");
        // The first frame lets components start with the target still at (0, 0), so Segui records
        // a distance of (1, 1) and later stands at (5, 3).
        world.Frame(0.01f);
        target.SetPosition({4, 2, 0});
        target.SetEuler({0, 0, 90});
        // One frame is already spent, so it comes off the time.
        world.RunFor(row.seconds - 0.01f, 0.01f);
        EXPECT_LT(Distance(thing.Position(), row.position), 2e-3f);
        // Rotations are compared as a whole, since different Euler angles can describe the same
        // one.
        EXPECT_LT(Angle(thing.Rotation(), Quat::FromEuler(row.euler)), 0.1f);
        EXPECT_LT(Distance(thing.LocalScale(), row.scale), 2e-3f);
        thing.Root().DestroyNow();
    }
}

TEST_F(Motion, EventsComeOnceACycle) {
    Object& thing =
        Make("Counter: {}\n  Scala:\n    velocita: 4.8\n    scalaFinale: [2, 2, 2]\n    eventiAnimazione:\n"
             "    - {percentualeProgresso: 0, evento: Counter.Count}\n"
             "    - {percentualeProgresso: 0.5, evento: Counter.Count}\n"
             "    - {percentualeProgresso: 1, evento: Counter.Count}");
    int& count = thing.Get<Counter>()->count;
    Scala& scala = *thing.Get<Scala>();
    // New points may move the others in memory.
    scala.eventiAnimazione[0].evento.Add([&] { scala.AggiungiEvento(); });
    world.RunFor(0.63f, 0.01f); // three cycles of 21 frames
    // Three points in each of three cycles make 9; the points added on the way do not call Count.
    EXPECT_EQ(count, 9);
    count = 0;
    ScalaExtensionMethod::ScalaOneShot(thing);
    world.RunFor(1, 0.01f);
    // A single shot passes its three points once, although a second would be long enough for four
    // cycles.
    EXPECT_EQ(count, 3);
    EXPECT_FALSE(thing.Get<Scala>()->isPlaying);
    EXPECT_EQ(thing.LocalScale(), Vec3(1, 1, 1));
}

TEST_F(Motion, ChainsGoTheSameWayLater) {
    Object& thing = Make("SeguiCatenaFisso: {target: Target}");
    Object& target = *thing.Parent()->Find("Target");
    const auto walk = [&](int steps) {
        for (int i = 0; i < steps; ++i) {
            target.SetPosition(target.Position() + Vec3(1, 0, 0));
            world.Frame(0.02f);
        }
    };
    // Thirty steps fill indices 0 to 29, and index 30 is needed, so the thing has not moved yet.
    walk(30);
    EXPECT_EQ(thing.Position(), Vec3(1, 1, 0));
    // With the target at x = 40, the place 30 steps back is 10.
    walk(10);
    EXPECT_EQ(thing.Position(), Vec3(10, 0, 0));
    thing.Get<SeguiCatenaFisso>()->SvuotaLista();
    walk(30);
    EXPECT_EQ(thing.Position(), Vec3(10, 0, 0));
    // After the clearing, 30 new places were again one too few; with the 31st the target is at 71
    // and the thing goes to 41.
    walk(1);
    EXPECT_EQ(thing.Position(), Vec3(41, 0, 0));
}

TEST_F(Motion, SpeedIsCapped) {
    const struct {
        const char* settings;
        Vec2 before, after;
    } cases[] = {{"velocitaMassima: 5", {6, 8}, {3, 4}},
                 {"velocitaMassima: 5, escludiY: true", {10, -20}, {2.236f, -20}},
                 {"velocitaMassima: 5, escludiY: true", {4, -20}, {4, -20}}};
    for (const auto& row : cases) {
        Object& thing =
            Make("Body: {gravityScale: 0, drag: 0}\n  LimitaVelocita: {" + std::string(row.settings) + "}");
        // Without gravity or drag only the cap changes the velocity: (6, 8) has a length of 10 and
        // is halved.
        thing.Get<Body>()->velocity = row.before;
        world.Frame(0.02f);
        EXPECT_LT(Distance(thing.Get<Body>()->velocity, row.after), 0.01f);
        thing.Root().DestroyNow();
    }
    Body3D& solid =
        *Make("Body3D: {gravityScale: 0, velocity: [6, 0, 8]}\n  LimitaVelocita: {velocitaMassima: 5}")
             .Get<Body3D>();
    world.Frame(0.02f);
    EXPECT_EQ(solid.velocity, Vec3(3, 0, 4));
    RastelFramework::Blocca(solid);
    EXPECT_EQ(solid.velocity, Vec3());
}
