/*
 * Drives a fresh world frame by frame and checks the order in which hooks, routines and delayed
 * calls run. Test components and routines append short marks to one shared text; a test acts, runs
 * frames, then takes the text and compares it. Taking also empties it, so an expectation covers
 * just what ran since the take before. Poses, references, physics timing and failures are checked
 * directly on the objects instead.
 */
#include "runtime/object/World.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/object/Describe.h"
#include "runtime/object/Event.h"
#include "runtime/object/Routine.h"

#include <gtest/gtest.h>

namespace {
std::string steps; // what ran, in order

struct Teller : Component {
    std::string letter = "?";
    bool disablesItself = false;
    Ref<Object> partner;
    std::vector<Ref<Teller>> friends;
    Event<int> onCount;
    int counted = 0;

    // Writes the letter, the step and a space, so "Bs " is the start of the component lettered B.
    void Tell(const char* step) { steps += letter + step + " "; }
    void Count(int n) { counted += n; }
    void OnCreated() override {
        Tell("c");
        // Switching off this early means OnEnabled does not follow: such a component leaves a "c"
        // but no "e", as q does below.
        if (disablesItself) SetEnabled(false);
    }
    void OnEnabled() override { Tell("e"); }
    void OnStarted() override { Tell("s"); }
    void OnFrame() override { Tell("f"); }
    void OnDisabled() override { Tell("d"); }
    void OnDestroyed() override { Tell("x"); }
};
DESCRIBE(Teller, Component) {
    FIELDS(letter, disablesItself, friends, onCount);
    MAY_BE_NONE(partner);
    OPERATIONS(Count);
}

struct EarlyTeller : Teller {};
// The world keeps its step lists sorted by this order, so B comes before a and b in a pass
// although it was added last.
DESCRIBE(EarlyTeller, Teller) { type.Order(-1); }

// Switches itself on again whenever it is switched off.
struct StubbornTeller : Teller {
    void OnDisabled() override {
        Teller::OnDisabled();
        SetEnabled(false);
        SetEnabled(true);
    }
};
DESCRIBE(StubbornTeller, Teller) {}

struct Drummer : Component {
    void OnPhysicsStep() override { steps += "step "; }
    void OnFrame() override { steps += "| "; }
    void OnLateFrame() override { steps += "late "; }
};
DESCRIBE(Drummer, Component) {}

struct PlainStepper : Component {
    int physicsSteps = 0;
    float lastDelta = 0;
    void OnPhysicsStep() override {
        ++physicsSteps;
        // Inside a physics step the clock's delta is the fixed step and not the length of the
        // frame; the test below expects 0.02.
        lastDelta = TheWorld().clock.delta;
    }
};
DESCRIBE(PlainStepper, Component) {}

// Pauses at three kinds of wait and leaves a numbered mark after each. The word is taken by value
// so that it lives in the coroutine itself; the teller is only referred to and must outlive the
// routine.
Routine Talk(Teller& teller, std::string word) {
    // Its destructor runs when the body ends and also when a waiting routine is thrown away, so
    // "a~" proves that locals were cleaned up. The word it refers to is a parameter, which is
    // destroyed after the locals.
    struct Farewell {
        std::string& word;
        ~Farewell() { steps += word + "~ "; }
    } farewell{word};
    steps += word + "1 ";
    co_await NextFrame();
    steps += word + "2 ";
    co_await Seconds(0.1f);
    steps += word + "3 ";
    co_await Until([&] { return teller.counted > 0; });
    steps += word + "4 ";
}

struct WorldTest : testing::Test {
    World world;
    WorldTest() { steps.clear(); }
    std::string Take() { return std::exchange(steps, ""); }
    // Below an active parent, Add already runs OnCreated and OnEnabled, before the letter is set
    // here. Those marks read "?c ?e ", which is why many tests call Take right after this.
    Teller& Tells(const char* letter, Object* parent = nullptr) {
        Teller& teller = Object::Create(letter, parent).Add<Teller>();
        teller.letter = letter;
        return teller;
    }
};
} // namespace

TEST_F(WorldTest, StepsRunInOrderThroughALife) {
    Object& model = Object::Create("a");
    // Off before anything is added, so no hook runs yet and the letters can be set in peace.
    model.SetActive(false);
    model.Add<Teller>().letter = "a";
    Object& child = Object::Create("b", &model);
    child.Add<Teller>().letter = "b";
    child.Add<EarlyTeller>().letter = "B";
    Object& sleeper = Object::Create("z", &model);
    sleeper.Add<Teller>().letter = "z";
    sleeper.SetActive(false);
    Teller& shy = Object::Create("q", &model).Add<Teller>();
    shy.letter = "q";
    shy.disablesItself = true;
    EXPECT_EQ(Take(), "");

    Object& copy = model.Copy();
    EXPECT_EQ(Take(), "");
    copy.SetActive(true);
    // All creations come before the first enabling, and B leads both passes. q is created but has
    // switched itself off, and z, inactive by itself, has no mark at all.
    EXPECT_EQ(Take(), "Bc ac bc qc Be ae be ");
    world.Frame(0.01f);
    EXPECT_EQ(Take(), "Bs as bs Bf af bf ");
    copy.Find("z")->SetActive(true);
    copy.Find("b")->SetActive(false);
    // Switching off twice must tell the components only once: "bd Bd " has no repeats.
    copy.Find("b")->SetActive(false);
    EXPECT_EQ(Take(), "zc ze bd Bd ");
    world.Frame(0.01f);
    // z was enabled between frames, so its start comes first in this frame, ahead of the frame
    // step of a.
    EXPECT_EQ(Take(), "zs af zf ");

    Ref<Object> ref = copy;
    Ref<Teller> teller = copy.Get<Teller>();
    copy.Destroy();
    copy.Destroy();
    // The reference is empty as soon as Destroy is called, though the object still takes part in
    // the coming frame.
    EXPECT_FALSE(ref);
    teller->letter = "A"; // still there to be written
    EXPECT_EQ(Take(), "");
    world.Frame(0.01f);
    // The doomed still get their frame step, then all disabling precedes all destroying. b and B
    // were off already and q was never on, so they get an "x" without a "d" here.
    EXPECT_EQ(Take(), "Af zf Ad zd Ax bx Bx zx qx ");
    teller->letter = "late";
    world.ForgetDestroyed();
    EXPECT_THROW(teller->letter = "too late", DeadReference);
    // The model still exists but is inactive, so the search finds nothing, and using the empty
    // result throws as well.
    EXPECT_THROW(world.Find<Teller>()->letter = "nobody's", DeadReference);
}

TEST_F(WorldTest, CodeMayGoOnWithWhatIsGone) {
    const struct {
        const char* name;
        void (*use)(Object& gone, Object& other);
    } cases[] = {
        {"switched", [](Object& gone, Object&) { gone.SetActive(false), gone.SetActive(true); }},
        {"component switched",
         [](Object& gone, Object&) {
             Teller& teller = *gone.Get<Teller>();
             teller.SetEnabled(false), teller.SetEnabled(true);
         }},
        {"moved", [](Object& gone, Object&) { gone.SetPosition({1, 2}), gone.SetSiblingIndex(3); }},
        {"put elsewhere", [](Object& gone, Object& other) { gone.SetParent(&other); }},
        {"its child rescued", [](Object& gone, Object& other) { gone.Child(0).SetParent(&other); }},
        {"destroyed again", [](Object& gone, Object&) { gone.Destroy(), gone.DestroyNow(); }},
        {"given a child", [](Object& gone, Object&) { Object::Create("late", &gone).Add<Teller>(); }},
        {"given a component", [](Object& gone, Object&) { gone.Add<Teller>(); }},
    };
    // Each case destroys an object, lets a frame carry that out, and then uses the plain
    // reference. The memory is kept until ForgetDestroyed, so this is allowed, but it must wake no
    // hook and leave nothing attached to the living.
    for (const auto& test : cases) {
        SCOPED_TRACE(test.name);
        Object &gone = Tells("g").object, &other = Object::Create("other");
        Object::Create("child", &gone).Add<Teller>();
        gone.Destroy();
        world.Frame(0.01f);
        Take();
        test.use(gone, other);
        world.Frame(0.01f);
        EXPECT_EQ(Take(), "");
        EXPECT_EQ(other.ChildCount(), 0);
        EXPECT_FALSE(gone.IsActive());
        world.ForgetDestroyed();
        // A frame after the memory is given back would stumble over a pointer left behind in the
        // world's lists.
        world.Frame(0.01f);
    }

    // Whoever joins the gone goes the same way; a component that is destroyed alone does not come back.
    Object& gone = Object::Create("gone");
    // The second one enables itself again from within OnDisabled, which must not save it from its
    // own destruction. Its object lives on.
    Teller &late = Tells("l"), &alone = Object::Create("a").Add<StubbornTeller>();
    alone.letter = "a";
    gone.Destroy();
    alone.Destroy();
    world.Frame(0.01f);
    // Joining a destroyed parent dooms the living child: it gets one more frame step, then "ld lx
    // ".
    late.object.SetParent(&gone);
    alone.SetEnabled(true);
    EXPECT_FALSE(alone.IsActive());
    alone.Run(Talk(alone, "r"));
    alone.CallLater(0, [] { steps += "called "; });
    // Drops whatever Run wrote at once. The next frame must then bring neither "r2 " nor "called
    // ".
    Take();
    world.Frame(0.01f);
    EXPECT_EQ(Take(), "lf ld lx ");
    world.ForgetDestroyed();
    world.Frame(0.01f);
    EXPECT_EQ(Take(), "");
}

// References to objects inside the copied tree are turned to their counterparts in the copy, also
// within a list; those that lead outside keep their target. So the copied friends are the new i
// and the same o.
TEST_F(WorldTest, ACopyPointsIntoItself) {
    Teller& outside = Tells("o");
    Teller& top = Tells("t");
    Teller& inner = Tells("i", &top.object);
    top.partner = inner.object;
    top.friends = {inner, outside};
    Object& copy = top.object.Copy();
    EXPECT_EQ(copy.Get<Teller>()->partner.Get(), copy.Find("i"));
    EXPECT_EQ(copy.Get<Teller>()->friends[0].Get(), copy.Find("i")->Get<Teller>());
    EXPECT_EQ(copy.Get<Teller>()->friends[1].Get(), &outside);
}

// The walk goes by position. Removing a child at or before that position moves it back, so nobody
// is skipped, while reordering does not. Each to the back: a leaves bcda, the second place holds
// c, giving bdac, and then a comes up twice, hence "acaa".
TEST_F(WorldTest, ChildrenMayChangeWhileTheyAreWalked) {
    const struct {
        const char* name;
        void (*change)(Object& child, Object& parent);
        const char *visited, *left;
    } cases[] = {
        {"nothing", [](Object&, Object&) {}, "abcd", "abcd"},
        {"each to the front", [](Object& child, Object&) { child.SetSiblingIndex(0); }, "abcd", "dcba"},
        {"each to the back", [](Object& child, Object&) { child.SetSiblingIndex(9); }, "acaa", "bdca"},
        {"each taken away", [](Object& child, Object&) { child.SetParent(nullptr); }, "abcd", ""},
        {"the first taken away",
         [](Object& child, Object& parent) {
             if (child.name == "b") parent.Child(0).SetParent(nullptr);
         },
         "abcd", "bcd"},
        {"the next taken away",
         [](Object& child, Object& parent) {
             if (child.name == "b") parent.Child(2).SetParent(nullptr);
         },
         "abd", "abd"},
        {"each replaced by one behind",
         [](Object& child, Object& parent) {
             // Children added during the walk are visited too, so without this return each x would
             // make another and the walk would not end.
             if (child.name == "x") return;
             child.SetParent(nullptr);
             Object::Create("x", &parent);
         },
         "abcdxxxx", "xxxx"},
    };
    for (const auto& test : cases) {
        Object& parent = Object::Create("parent");
        for (const char* name : {"a", "b", "c", "d"}) Object::Create(name, &parent);
        std::string visited, left;
        for (Object& child : parent.Children()) {
            visited += child.name;
            test.change(child, parent);
        }
        for (const Object& child : parent.Children()) left += child.name;
        EXPECT_EQ(visited + "/" + left, std::string(test.visited) + "/" + test.left) << test.name;
    }
}

TEST_F(WorldTest, PosesFollowTheTreeAndSurviveScaleZero) {
    Object& parent = Object::Create("parent");
    Object& child = Object::Create("child", &parent);
    parent.SetPosition({1, 2, 0});
    parent.SetLocalEuler({0, 0, 90});
    parent.SetLocalScale({2, 2, 1});
    child.SetLocalPosition({1, 0, 0});
    // Scale first, then turn, then shift: (1, 0) becomes (2, 0), turned by 90 degrees (0, 2), and
    // with the parent's place (1, 4).
    EXPECT_EQ(child.Position(), Vec3(1, 4, 0));
    child.SetPosition({1, 2, 0});
    EXPECT_EQ(child.LocalPosition(), Vec3());
    child.SetParent(nullptr);
    EXPECT_EQ(child.Position(), Vec3(1, 2, 0));
    // Leaving the parent keeps the pose in the world by default, so the parent's scale of 2
    // becomes the child's own.
    EXPECT_EQ(child.WorldScale(), Vec3(2, 2, 1));
    child.SetParent(&parent, Keep::LocalPose);
    // Keeping the local pose instead multiplies the scales: 2 by 2 is 4.
    EXPECT_EQ(child.WorldScale(), Vec3(4, 4, 1));
    parent.SetLocalScale({0, -1, 1});
    child.SetPosition({5, 5, 5});
    // One sum is enough for three values, since a NaN in any of them makes the sum NaN.
    EXPECT_FALSE(std::isnan(child.LocalPosition().x + child.Position().x + child.WorldScale().y));
    EXPECT_THROW(parent.SetParent(&child), std::logic_error);
}

TEST_F(WorldTest, PhysicsStepsFollowGameTime) {
    PlainStepper& stepper = Object::Create("s").Add<PlainStepper>();
    world.RunFor(1);
    // One second holds 50 steps of 0.02; rounding in the sum of frame times may shift one step
    // over the edge.
    EXPECT_NEAR(stepper.physicsSteps, 50, 1);
    EXPECT_EQ(stepper.lastDelta, 0.02f);
    world.clock.scale = 0;
    const int before = stepper.physicsSteps;
    world.RunFor(1);
    EXPECT_EQ(stepper.physicsSteps, before);
    // With a scale of 0 the game stands still but unscaled time runs on: one second from each
    // RunFor.
    EXPECT_NEAR(world.clock.unscaledNow, 2, 1e-4);
    world.clock.scale = 1;
    world.Frame(30);
    // 30 seconds would be 1500 steps. The world limits how many it makes up for in a frame, so a
    // long stall does not cause a longer one.
    EXPECT_LE(stepper.physicsSteps, before + 6);
}

TEST_F(WorldTest, AFailingStepIsLoggedAndStopsNobodyElse) {
    struct Quiet {
        LogListener before;
        ~Quiet() { ListenToPlatformLog(before); }
    };
    std::string lines;
    // Keeps the listener that was set before and puts it back at the end of the test. Declared
    // after lines, so it goes first and no listener is left writing to a dead string.
    const Quiet quiet{ListenToPlatformLog([&](LogLevel, std::string_view text) { lines += text; })};
    Teller& teller = Tells("a");
    // Added before the handler that listens, since only then does a heard value of 3 show that the
    // call went on after the throw.
    teller.onCount.Add([](int) { throw std::runtime_error("broken"); });
    int heard = 0;
    teller.onCount.Add([&](int n) { heard = n; });
    const FailureWatch watch;
    teller.onCount.Invoke(3);
    EXPECT_EQ(heard, 3);
    EXPECT_TRUE(watch.HasFailed());
    EXPECT_NE(lines.find("broken"), std::string::npos);
}

// As when a count in a template has a digit too many.
TEST_F(WorldTest, TooManyObjectsAreAFailureOfWhoMakesThem) {
    Object& model = Object::Create("model");
    const auto multiply = [&] {
        // A copy placed inside the model is part of the next copy, so the tree doubles each round:
        // 20 rounds would make 2^20 objects, more than a million.
        for (int i = 0; i < 1'000'000; ++i) model.Copy(&model);
    };
    EXPECT_THROW(multiply(), std::length_error);
    model.Destroy();
    // Destruction happens in a frame; only after it is there room for new objects again.
    world.Frame(0.1f);
    EXPECT_NO_THROW(Object::Create("next"));
}

// ---- Routines ----

static Routine Outer(Teller& teller) {
    co_await Talk(teller, "in");
    steps += "out ";
}
static Routine WaitsForAnother(Teller& teller) {
    const RoutineHandle other = teller.Run(Talk(teller, "in"));
    co_await other;
    steps += "out ";
}
static Routine Fails() {
    co_await NextFrame();
    throw std::runtime_error("broken");
}
static Routine AfterFailure(bool& done) {
    co_await Fails();
    done = true;
}

TEST_F(WorldTest, RoutinesWaitAndGoOn) {
    for (Routine (*outer)(Teller&) : {Outer, WaitsForAnother}) {
        Teller& teller = Tells("");
        teller.SetEnabled(false); // does not matter to them
        Take();
        const RoutineHandle handle = teller.Run(outer(teller));
        // Run goes to the first wait at once, without a frame.
        EXPECT_EQ(Take(), "in1 ");
        world.Frame(0.05f);
        EXPECT_EQ(Take(), "in2 ");
        world.Frame(0.05f);
        EXPECT_EQ(Take(), "");
        world.Frame(0.05f);
        // The wait of 0.1 s begins in the frame at 0.05, so it is over at 0.15, in the third
        // frame.
        EXPECT_EQ(Take(), "in3 ");
        teller.Count(1);
        world.Frame(0.05f);
        // The outer routine goes on in the very frame in which the inner one ends, after its
        // locals are gone.
        EXPECT_EQ(Take(), "in4 in~ out ");
        EXPECT_FALSE(handle.IsRunning());
    }
}

static Routine WaitsForAll() {
    co_await NextPhysicsStep();
    steps += "STEP ";
    co_await NextFrame();
    steps += "FRAME ";
    co_await EndOfFrame();
    steps += "END ";
    co_await Seconds(0);
    steps += "SECONDS ";
    co_await RealSeconds(0.04f);
    steps += "REAL ";
}

TEST_F(WorldTest, EachWaitHasItsPlaceInTheFrame) {
    Drummer& drummer = Object::Create("drummer").Add<Drummer>();
    drummer.Run(WaitsForAll());
    for (int i = 0; i < 5; ++i) {
        if (i == 3) {
            world.clock.scale = 0;
            // Sleep counts in unscaled time but not for RealSeconds: the wait of 0.04 begun in the
            // third frame still takes two frames of 0.02. With a scale of 0 those two have no
            // physics step.
            world.Sleep(1);
        }
        world.Frame(0.02f);
    }
    // A wait asked for during a frame is met in the next at the earliest, unless its place is
    // still to come: FRAME has to wait after STEP, but END follows in the same frame.
    EXPECT_EQ(Take(), "step STEP | late "
                      "step | FRAME late END "
                      "step | SECONDS late "
                      "| late | REAL late ");
}

TEST_F(WorldTest, RoutinesEndWithTheirObjectAndClearUp) {
    Teller& teller = Tells("");
    Take();
    teller.Run(Talk(teller, "a"));
    teller.object.SetActive(false);
    teller.object.SetActive(true);
    // OnDisabled runs before the routine is taken down, and switching on again does not bring the
    // routine back.
    EXPECT_EQ(Take(), "a1 d a~ e ");
    world.RunFor(0.5f);
    Take();
    teller.Run(Talk(teller, "b"));
    teller.StopRoutines();
    EXPECT_EQ(Take(), "b1 b~ ");

    // A routine that stops all routines of its owner runs on to its next wait and ends there, so
    // "finished " is written and "never " is not.
    const auto stopsItself = [](Teller& self) -> Routine {
        self.StopRoutines();
        steps += "finished ";
        co_await NextFrame();
        steps += "never ";
    };
    teller.SetEnabled(false);
    Take();
    teller.Run(stopsItself(teller));
    world.RunFor(0.1f);
    EXPECT_EQ(Take(), "finished ");

    bool done = false;
    // Swallows the message of the expected failure; the former listener is set again below.
    const LogListener before = ListenToPlatformLog([](LogLevel, std::string_view) {});
    teller.Run(AfterFailure(done));
    world.RunFor(0.1f);
    ListenToPlatformLog(before);
    // A failure in an awaited routine ends that one alone; the one waiting goes on as if it had
    // finished.
    EXPECT_TRUE(done);

    // Stepped without the world: each Step runs to the next wait, and Waiting tells what that is.
    Routine byHand = Talk(teller, "h");
    EXPECT_TRUE(byHand.Step());
    EXPECT_EQ(byHand.Waiting().kind, Wait::Kind::Frame);
    EXPECT_TRUE(byHand.Step());
    EXPECT_EQ(byHand.Waiting().seconds, 0.1f);
}

static Routine WaitsForItsOwnEnd(Teller& teller) {
    co_await Until([&] {
        // Ends the routine while its own condition is being asked. The answer true must then no
        // longer resume it.
        teller.object.SetActive(false);
        return true;
    });
    steps += "never ";
}

TEST_F(WorldTest, AConditionMaySwitchOffWhoWaitsForIt) {
    Teller &bystander = Tells("b"), &teller = Tells("t");
    // Has a second routine waiting in the world while the other one is taken away.
    bystander.Run(Talk(bystander, "b"));
    world.Frame(0.01f);
    teller.Run(WaitsForItsOwnEnd(teller));
    Take();
    world.Frame(0.01f);
    EXPECT_EQ(Take(), "bf tf td ");
}

TEST_F(WorldTest, DelayedCallsOutliveRoutines) {
    Teller& teller = Tells("");
    Take();
    teller.SetEnabled(false);
    const Callback<void()> call = [] { steps += "called "; };
    teller.CallLater(0.1f, call);
    // Stops routines only; calls asked for with CallLater stay pending, even while the component
    // is off.
    teller.StopRoutines();
    EXPECT_TRUE(teller.IsCallPending(call));
    world.RunFor(0.2f);
    EXPECT_EQ(Take(), "d called ");
    teller.CallLater(0.1f, call);
    teller.CancelCalls(call);
    world.RunFor(0.2f);
    EXPECT_EQ(Take(), "");
    // One that asks for itself again comes once a frame.
    static Callback<void()> again;
    // Being static, it can be named in the lambda without a capture; a copy captured here would
    // still be the empty callback.
    again = [&teller] {
        steps += "again ";
        teller.CallLater(0, again);
    };
    again();
    world.RunFor(0.1f, 0.05f);
    // One from the direct call and one from each of the two frames: a delay of 0 asked for within
    // a call waits for the next frame.
    EXPECT_EQ(Take(), "again again again ");
}
