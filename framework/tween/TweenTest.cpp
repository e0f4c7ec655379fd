/*
 * Runs tweens in a small test world and compares what they did to objects, values and callbacks
 * with worked-out results. Each test starts tweens on `thing` or on objects of its own, lets
 * frames pass with Quarter or world.Frame, then looks at the object or at `told`, where callbacks
 * leave their words in the order they ran. A tween reaches its target in one update and tells its
 * completion in the next, so many tests wait one frame longer than the tween lasts. DelayedCall is
 * the exception and completes in the frame of its call.
 */
#include "framework/graphics/Drawn.h"
#include "framework/tween/RastelTween.h"
#include "runtime/base/CountAllocations.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/SoundSource.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

using TipoTween = Tween::TipoTween;

namespace {
struct TweenTest : testing::Test {
    // Members are made in the order they are declared, so the world exists before `thing` is
    // created.
    Ostrevan::Shared::TestWorld world;
    Object& thing = Object::Create("thing");
    std::string told; // by callbacks, in order

    TweenTest() {
        // The engine is created first and then sees one frame of no length, so that no test time
        // has passed when a test begins.
        RastelTween::Instance().Crea();
        world.Frame(0);
    }
    // A frame of a quarter second; the runtime allows a game no longer ones than 0.1 s, so time is scaled.
    void Quarter(int times = 1) {
        // 25 times 0.01 s gives 0.25 s of scaled time a frame, while unscaled time moves on by
        // 0.01 s only. The scale goes back to 1 afterwards, so a test that calls world.Frame
        // itself gets the seconds it asks for.
        world.clock.scale = 25;
        for (int i = 0; i < times; ++i) world.Frame(0.01f);
        world.clock.scale = 1;
    }
    // Only the pointer to the word is kept, so the text must outlive the callback, as string
    // literals do. The word is added to `told` at each call, so repeated calls show up as repeated
    // words.
    Callback<void()> Tells(const char* word) {
        return [this, word] { told += word; };
    }
};
} // namespace

TEST_F(TweenTest, EachKindGoesFromItsStartToItsTarget) {
    // An object at (1, 2, 5) with scale (2, 2, 2), below a parent that stands at (10, 0, 0).
    struct Case {
        const char* name;
        std::function<TweenRef(Object&)> make;
        std::function<Vec3(Object&)> look;
        // The local values expected after 0.5 s and after 1 s.
        Vec3 half, end;
    };
    const auto place = [](Object& o) { return o.LocalPosition(); };
    const auto scale = [](Object& o) { return o.LocalScale(); };
    const auto angles = [](Object& o) { return o.LocalEuler(); };
    // World points. Half way the curve is at x = (10 + 3*10 + 3*18 + 18) / 8 = 14 and y = (3*8 +
    // 3*8) / 8 = 6, which below the parent at x = 10 is the local (4, 6, 0).
    const CurvaBezier path(Vec3(10, 0, 0), Vec3(10, 8, 0), Vec3(18, 8, 0), Vec3(18, 0, 0));
    // Muovi takes a world target unless SetLocalCoordinate is set: (13, 4, 5) ends at the local
    // (3, 4, 5). SetFrom replaces the start, and SetAdditivo adds the target to it: MuoviY by 4
    // from 2 ends at 6. Salta is 3 higher at half time and comes back. The first Punch goes to 3
    // and on to 1, not back to 2; the second multiplies, 2 * (1, 2, 1) = (2, 4, 2), and returns. A
    // curve without keys gives the same values as no curve at all.
    const Case cases[] = {
        {"Muovi",
         [](Object& o) { return RastelTween::Muovi(o, {13, 4, 5}, 1); },
         place,
         {2, 3, 5},
         {3, 4, 5}},
        {"local",
         [](Object& o) { return RastelTween::Muovi(o, {3, 4, 5}, 1)->SetLocalCoordinate(); },
         place,
         {2, 3, 5},
         {3, 4, 5}},
        {"additive",
         [](Object& o) { return RastelTween::Muovi(o, {2, 0, 0}, 1)->SetAdditivo(); },
         place,
         {2, 2, 5},
         {3, 2, 5}},
        {"MuoviY", [](Object& o) { return RastelTween::MuoviY(o, 3, 1); }, place, {1, 2.5f, 5}, {1, 3, 5}},
        {"MuoviY from",
         [](Object& o) { return RastelTween::MuoviY(o, 3, 1)->SetFrom(0); },
         place,
         {1, 1.5f, 5},
         {1, 3, 5}},
        {"MuoviY additive",
         [](Object& o) { return RastelTween::MuoviY(o, 4, 1)->SetAdditivo(); },
         place,
         {1, 4, 5},
         {1, 6, 5}},
        {"path", [&](Object& o) { return RastelTween::Muovi(o, path, 1); }, place, {4, 6, 0}, {8, 0, 0}},
        {"Salta", [](Object& o) { return RastelTween::Salta(o, {0, 3, 0}, 1); }, place, {1, 5, 5}, {1, 2, 5}},
        {"Salta additive",
         [](Object& o) { return RastelTween::Salta(o, {0, 3, 0}, 1)->SetAdditivo(); },
         place,
         {1, 5, 5},
         {1, 2, 5}},
        {"Scala", [](Object& o) { return RastelTween::Scala(o, 4, 1); }, scale, {3, 3, 3}, {4, 4, 4}},
        {"ScalaX", [](Object& o) { return RastelTween::ScalaX(o, 1, 1); }, scale, {1.5f, 2, 2}, {1, 2, 2}},
        {"BackOut",
         [](Object& o) {
             // The curve is nearly home at half time: (3.9625 - 2) / (4 - 2) = 0.98125 of the way,
             // where an even pace would give 0.5.
             return RastelTween::Scala(o, 4, 1)->SetCurvaAnimazione(TipoCurvaAnimazione::BackOut);
         },
         scale,
         {3.9625f, 3.9625f, 3.9625f},
         {4, 4, 4}},
        {"Punch to", [](Object& o) { return RastelTween::Punch(o, 3, 1, 1); }, scale, {3, 3, 3}, {1, 1, 1}},
        {"Punch by",
         [](Object& o) { return RastelTween::Punch(o, {1, 2, 1}, 1); },
         scale,
         {2, 4, 2},
         {2, 2, 2}},
        {"RuotaZ", [](Object& o) { return RastelTween::RuotaZ(o, 90, 1); }, angles, {0, 0, 45}, {0, 0, 90}},
        {"curve without keys",
         [](Object& o) { return RastelTween::Scala(o, 4, 1)->SetCurvaAnimazione(Curve()); },
         scale,
         {3, 3, 3},
         {4, 4, 4}},
        {"Punch without keys",
         [](Object& o) { return RastelTween::Punch(o, {1, 2, 1}, 1, Curve()); },
         scale,
         {2, 4, 2},
         {2, 2, 2}},
        {"no time", [](Object& o) { return RastelTween::Scala(o, 4, 0); }, scale, {4, 4, 4}, {4, 4, 4}},
    };
    Object& parent = Object::Create("parent");
    parent.SetPosition({10, 0, 0});
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // A new object for each case, so that no case starts from what another left behind.
        Object& object = Object::Create("object", &parent);
        object.SetLocalPosition({1, 2, 5});
        object.SetLocalScale(2);
        const TweenRef tween = c.make(object);
        Quarter(2);
        EXPECT_LT(Distance(c.look(object), c.half), 1e-3f) << c.look(object).x << " " << c.look(object).y;
        Quarter(2);
        EXPECT_LT(Distance(c.look(object), c.end), 1e-4f) << c.look(object).x << " " << c.look(object).y;
        // After 1 s the value is at its target, but the tween is still listed; the fifth quarter
        // completes and removes it.
        Quarter();
        EXPECT_FALSE(RastelTween::IsTweening(tween));
    }
}

TEST_F(TweenTest, ValuesReachTheirCallbacks) {
    float number = 0;
    Vec3 point;
    Vec2 flat;
    Color color;
    // The callback's parameter has the type of the tweened value. All four run for 1 s, so after
    // two quarters each holds the middle of its range, such as 15 between 10 and 20.
    RastelTween::Valore(thing, 10, 20, 1)->SetOnUpdate([&](float v) { number = v; });
    RastelTween::Valore(thing, Vec3(1, 1, 1), Vec3(3, 3, 3), 1)->SetOnUpdate([&](Vec3 v) { point = v; });
    RastelTween::Valore(thing, Vec2(1, 1), Vec2(3, 5), 1)->SetOnUpdate([&](Vec2 v) { flat = v; });
    RastelTween::Colore(thing, Color(0, 0, 0), Color(1, 0.5f, 0), 1)->SetOnUpdate([&](Color v) {
        color = v;
    });
    Quarter(2);
    EXPECT_EQ(number, 15);
    EXPECT_EQ(point, Vec3(2, 2, 2));
    EXPECT_EQ(flat, Vec2(2, 3));
    EXPECT_EQ(color, Color(0.5f, 0.25f, 0));
}

TEST_F(TweenTest, CallbacksComeInOrderAndTheEndOneUpdateLater) {
    const TweenRef tween = RastelTween::Scala(thing, 2, 0.5f)
                               ->SetDelay(0.25f)
                               ->SetOnStart(Tells("start "))
                               ->SetOnUpdate(Tells("update "))
                               ->SetOnComplete(Tells("complete "))
                               ->SetOnCancel(Tells("cancel "));
    // The delay uses up this whole frame, so not even the start is told.
    Quarter(); // the delay
    EXPECT_EQ(told, "");
    Quarter(2);
    EXPECT_EQ(told, "start update update ");
    // The scale is already at its target although completion has not been told.
    EXPECT_EQ(thing.LocalScale(), Vec3(2, 2, 2));
    // Paused between reaching the target and completing: the completion must wait as well, and
    // comes only after Riprendi.
    tween->Pausa();
    Quarter(2);
    tween->Riprendi();
    EXPECT_EQ(std::exchange(told, ""), "start update update ");
    Quarter(2);
    EXPECT_EQ(std::exchange(told, ""), "complete ");
    // Cancelling a finished tween tells nothing, not even the cancel callback set above.
    tween->Cancella();
    EXPECT_EQ(told, "");

    // The call itself comes before the start callback, and all three words come within one frame.
    // The second call waits 0.25 s; the first quarter only uses up that delay, so its word comes a
    // frame later.
    RastelTween::DelayedCall(thing, Tells("call "), 0)
        ->SetOnStart(Tells("start "))
        ->SetOnComplete(Tells("end "));
    RastelTween::DelayedCall(thing, Tells("later "), 0.25f);
    Quarter();
    EXPECT_EQ(std::exchange(told, ""), "call start end ");
    Quarter();
    EXPECT_EQ(told, "later ");
}

TEST_F(TweenTest, OnlyDestructionEndsThemWithTheirObject) {
    Object& other = Object::Create("other");
    RastelTween::MuoviX(thing, 4, 1);
    // An inactive object is still moved: half of the way to x = 4 is 2.
    thing.SetActive(false);
    Quarter(2);
    EXPECT_EQ(thing.Position(), Vec3(2, 0, 0));
    thing.Destroy();
    // The call is due in the next frame, but its object is destroyed first. So the cancel callback
    // runs in place of the call, and IsTweening is false even before that frame.
    RastelTween::DelayedCall(other, Tells("never "), 0)->SetOnCancel(Tells("cancel "));
    other.Destroy();
    EXPECT_FALSE(RastelTween::IsTweening(other));
    Quarter();
    EXPECT_EQ(told, "cancel ");
    EXPECT_EQ(RastelTween::Instance().tweenAttivi, 0);

    // Also while the physics stand still.
    Object& last = Object::Create("last");
    // With the time scale at 0 there are no physics steps, so this tween gets no update of its
    // own. Its cancel callback must come all the same once the object is destroyed.
    RastelTween::MuoviX(last, 4, 1)->SetRunOnFixedUpdate()->SetOnCancel(Tells("physics "));
    world.clock.scale = 0;
    world.Frame(0.01f);
    EXPECT_TRUE(RastelTween::IsTweening(last));
    last.Destroy();
    world.Frame(0.01f);
    EXPECT_EQ(told, "cancel physics ");
}

TEST_F(TweenTest, ListMayChangeWhileItIsWalked) {
    // Filled in after the callbacks below are set up, which works because those capture the
    // variables by reference and run only in Quarter.
    TweenRef second, third;
    const auto make = [&](const char* name) {
        return RastelTween::Valore(thing, 0, 1, 10)->SetOnUpdate(Tells(name));
    };
    make("1")->SetOnStart([&] {
        RastelTween::Cancella(second);
        make("new");
    });
    second = make("2");
    third = make("3")->SetOnStart([&] { RastelTween::Cancella(third); });
    make("4");
    // 1 cancels 2 before its turn and adds a tween, which is still updated in this frame, after 4.
    // 3 cancels itself in its start callback and so never reaches its update. That leaves "1", "4"
    // and "new".
    Quarter();
    EXPECT_EQ(std::exchange(told, ""), "14new");
    Quarter();
    EXPECT_EQ(std::exchange(told, ""), "14new");
    // The call was added last, so the others have had their update when it cancels them all,
    // itself included, from inside its own callback.
    RastelTween::DelayedCall(thing, [&] { RastelTween::Cancella(thing); }, 0);
    Quarter();
    EXPECT_EQ(told, "14new");
    EXPECT_FALSE(RastelTween::IsTweening(thing));
}

TEST_F(TweenTest, AFailingCallbackStopsNobodyElse) {
    // Thrown in turn from a start callback, an update callback and a delayed call; the tween
    // concerned still completes, and those behind it still run.
    const auto fails = [] { throw std::runtime_error("broken"); };
    RastelTween::Valore(thing, 0, 1, 0.25f)->SetOnStart(fails)->SetOnComplete(Tells("a"));
    RastelTween::Valore(thing, 0, 1, 0.25f)
        ->SetOnUpdate([](float) { throw std::runtime_error("odd"); })
        ->SetOnComplete(Tells("b"));
    RastelTween::DelayedCall(thing, fails, 0)->SetOnComplete(Tells("c"));
    RastelTween::Valore(thing, 0, 1, 0.25f)->SetOnUpdate(fails)->SetOnComplete(Tells("d"));
    RastelTween::MuoviX(thing, 4, 0.25f);
    Quarter();
    EXPECT_EQ(thing.Position(), Vec3(4, 0, 0));
    Quarter();
    // "c" comes first because a delayed call completes in its own frame; the others reach their
    // end in the first quarter and complete in the second, in the order they were made.
    EXPECT_EQ(told, "cabd");
    const std::string lines = world.Lines();
    EXPECT_TRUE(lines.find("broken") != lines.npos && lines.find("odd") != lines.npos) << lines;
}

TEST_F(TweenTest, RemovalsDifferInWhomTheyTellAndSpare) {
    struct Case {
        const char* name;
        std::function<void(const TweenRef&)> remove;
        // The words of the cancel callbacks in the order they come. "21" and "421" show that
        // removing several goes from the newest to the oldest.
        const char* told;
        // How many of the four tweens remain. Removal by object, with or without a kind, takes the
        // third one despite SetNonCancellabile and tells nobody; RimuoviTweenUguali and
        // CancellaTutti spare it and do tell.
        int left;
    };
    // Beside the first tween, which is handed over, stand one of its kind, one that is not to be cancelled
    // and one of another kind.
    const Case cases[] = {
        {"tween", [](const TweenRef& t) { t->Cancella(); }, "1", 3},
        {"quietly", [](const TweenRef& t) { t->Cancella(false); }, "", 3},
        {"alike", [](const TweenRef& t) { t->RimuoviTweenUguali(); }, "21", 2},
        {"object", [&](const TweenRef&) { RastelTween::Cancella(thing); }, "", 0},
        {"kind", [&](const TweenRef&) { RastelTween::Cancella(thing, TipoTween::Scala); }, "", 1},
        {"but one", [&](const TweenRef& t) { RastelTween::CancellaTranne(thing, t, TipoTween::Scala); }, "",
         2},
        {"all", [](const TweenRef&) { RastelTween::CancellaTutti(); }, "421", 1},
        {"all of a kind", [](const TweenRef&) { RastelTween::CancellaTutti(TipoTween::Scala); }, "21", 2},
        {"kept", [&](const TweenRef&) { RastelTween::CancellaTweenCompletati(); }, "", 4},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const TweenRef first = RastelTween::Scala(thing, 2, 1)->SetOnCancel(Tells("1"));
        RastelTween::Scala(thing, 2, 1)->SetOnCancel(Tells("2"));
        RastelTween::Scala(thing, 2, 1)->SetOnCancel(Tells("3"))->SetNonCancellabile();
        RastelTween::MuoviX(thing, 2, 1)->SetOnCancel(Tells("4"));
        c.remove(first);
        EXPECT_EQ(std::exchange(told, ""), c.told);
        EXPECT_EQ(RastelTween::Instance().tweenAttivi, c.left);
        // Takes even the third tween and tells nothing, so the next case starts with an empty list
        // and an empty `told`.
        RastelTween::Cancella(thing);
    }

    // Set this way, even with `false`, the tween stays listed after it has completed, until
    // CancellaTweenCompletati takes it out. The case "kept" above shows that running tweens are
    // left alone by that call.
    const TweenRef kept = RastelTween::Scala(thing, 2, 0)->SetNonEliminareOnComplete(false);
    Quarter(3);
    EXPECT_TRUE(RastelTween::IsTweening(kept));
    RastelTween::CancellaTweenCompletati();
    EXPECT_FALSE(RastelTween::IsTweening(kept));
}

TEST_F(TweenTest, SimilarOnesGiveWay) {
    // A new Punch ends the earlier one on the same object without telling its cancel callback, so
    // "no " must never appear.
    const TweenRef old = RastelTween::Punch(thing, 3, 1, 1)->SetOnCancel(Tells("no "));
    Quarter();
    const TweenRef next = RastelTween::Punch(thing, 2, 1, 1);
    // Withdraws itself because a Punch is running on the object, before its first update is told.
    const TweenRef withdrawn = RastelTween::Valore(thing, 0, 1, 1)
                                   ->SetIgnoraSeIsTweening(TipoTween::Punch)
                                   ->SetOnUpdate(Tells("no "));
    Quarter();
    EXPECT_FALSE(RastelTween::IsTweening(old));
    EXPECT_TRUE(RastelTween::IsTweening(next));
    EXPECT_FALSE(RastelTween::IsTweening(withdrawn));
    EXPECT_EQ(told, "");

    // Of several in one frame the last one, before the others have moved anything.
    RastelTween::Cancella(thing);
    // The three punches need a known scale to start from, since the check below compares it
    // exactly.
    thing.SetLocalScale(1);
    for (const char* name : {"first ", "second ", "third "})
        RastelTween::Punch(thing, {2, 2, 2}, 0.5f)->SetOnComplete(Tells(name));
    // Two quarters for the 0.5 s and one more for the completion.
    Quarter(3);
    EXPECT_EQ(told, "third ");
    EXPECT_EQ(thing.LocalScale(), Vec3(1, 1, 1));

    // One that starts late also ends those that began after it.
    const TweenRef late = RastelTween::Scala(thing, 2, 1)->SetCancellaTweenSimili()->SetIniziaInPausa();
    const TweenRef running = RastelTween::Scala(thing, 3, 1);
    Quarter();
    late->Riprendi();
    Quarter();
    EXPECT_TRUE(RastelTween::IsTweening(late));
    EXPECT_FALSE(RastelTween::IsTweening(running));
}

TEST_F(TweenTest, ThreeClocks) {
    // Scaled time stands still; unscaled time and physics steps are their own.
    const TweenRef game = RastelTween::Valore(thing, 0, 1, 1),
                   plain = RastelTween::Valore(thing, 0, 1, 1)->SetIgnoreTimeScale(),
                   physics = RastelTween::Valore(thing, 0, 1, 1)->SetRunOnFixedUpdate();
    world.Frame(0.05f); // with the rest from before it makes three steps of 0.02 s
    world.clock.scale = 0;
    world.Frame(0.5f);
    // The scaled clock gives 0.05 of 1 s and then nothing, the unscaled one 0.05 + 0.5, and
    // physics 3 * 0.02.
    EXPECT_FLOAT_EQ(game->GetPercentualeProgresso(), 0.05f);
    EXPECT_FLOAT_EQ(plain->GetPercentualeProgresso(), 0.55f);
    EXPECT_FLOAT_EQ(physics->GetPercentualeProgresso(), 0.06f);
}

TEST_F(TweenTest, ShakesComeHome) {
    thing.SetPosition({1, 2, 3});
    RastelTween::Shake(thing, 0.5f, 2);
    float farthest = 0;
    // The shake lasts 0.5 s and these frames outlast it, so the last position read is the one
    // after its end.
    for (int i = 0; i < 60; ++i) {
        world.Frame();
        farthest = std::max(farthest, Distance(thing.Position(), {1, 2, 3}));
    }
    EXPECT_GT(farthest, 1);
    // 2 is the strength, with a little room for rounding.
    EXPECT_LE(farthest, 2.001f);
    EXPECT_EQ(thing.Position(), Vec3(1, 2, 3));
    EXPECT_FALSE(RastelTween::IsTweening(thing));
    // Even a shake this short is made as a single tween.
    RastelTween::Shake(thing, 0.04f, 2);
    EXPECT_EQ(RastelTween::Instance().TweenSuOggetto(thing).size(), 1u);
}

TEST_F(TweenTest, ColourFindsWhatDrawsTheObject) {
    auto& sprite = thing.Add<SpriteRenderer>();
    auto& group = thing.Add<CanvasGroup>();
    auto& below = Object::Create("below", &thing).Add<SpriteRenderer>();
    auto& source = thing.Add<SoundSource>();
    RastelTween::Alpha(thing, 0, 1);
    RastelTween::Alpha(group, 0.5f, 1);
    RastelTween::Audio(source, 0, 1);
    // The object's fade changes its sprite from 1 to 0.5. The group has its own tween to 0.5 and
    // so stands at 0.75, and the sprite on the child is untouched.
    Quarter(2);
    EXPECT_EQ(sprite.color, Color(1, 1, 1, 0.5f));
    EXPECT_EQ(group.alpha, 0.75f);
    EXPECT_EQ(below.color.a, 1);
    EXPECT_EQ(source.volume, 0.5f);

    // Only a group at the top: it fades with all that it holds.
    Object& folder = Object::Create("folder");
    auto& folderGroup = folder.Add<CanvasGroup>();
    below.object.SetParent(&folder);
    // A sprite on an inactive child fades with the group too.
    below.object.SetActive(false);
    RastelTween::Alpha(folder, 0, 1);
    Quarter(2);
    EXPECT_EQ(folderGroup.alpha, 0.5f);
    EXPECT_EQ(below.color.a, 0.5f);

    // Drops earlier tweens of the object, so that only the new one sets the sprite's colour.
    RastelTween::Cancella(thing);
    RastelTween::Colore(sprite, Color(0, 0, 0), 1)->SetFrom(Color(1, 0, 0));
    Quarter(2);
    EXPECT_EQ(sprite.color, Color(0.5f, 0, 0));

    // A sprite stands for all that draws its object.
    auto& trail = below.object.Add<LineRenderer>();
    // With no duration the value is set in the next frame. Only the sprite takes it; the line
    // renderer beside it keeps its alpha of 1.
    RastelTween::Alpha(folder, 0.2f, 0);
    Quarter();
    EXPECT_EQ(below.color.a, 0.2f);
    EXPECT_EQ(trail.color.a, 1);

    // What is told is the given colour, whatever those below have.
    Color heard;
    RastelTween::Colore(folder, Color(1, 0, 0), Color(0, 0, 0), 1)
        ->SetAgisceSuiChildren()
        ->SetOnUpdate([&](Color color) { heard = color; });
    Quarter(2);
    EXPECT_EQ(heard, Color(0.5f, 0, 0));
}

TEST_F(TweenTest, AlphaLeavesEachOfAMaterialsColoursItsTone) {
    auto& line = thing.Add<LineRenderer>();
    line.materials = {std::make_shared<Material>()};
    line.materials[0]->SetColor("_Color", Color(1, 0, 0));
    line.materials[0]->SetColor("_TintColor", Color(0, 0, 1));
    // Half way from 0.5 to 0 the alpha is 0.25. It goes into both colours, while their red and
    // blue stay as they were.
    RastelTween::Alpha(thing, 0, 1)->SetFrom(0.5f);
    Quarter(2);
    EXPECT_EQ(line.materials[0]->ColorOf("_Color"), Color(1, 0, 0, 0.25f));
    EXPECT_EQ(line.materials[0]->ColorOf("_TintColor"), Color(0, 0, 1, 0.25f));
}

TEST_F(TweenTest, FinishedOnesAreUsedAgainOnceNobodyHoldsThem) {
    TweenRef held = RastelTween::Scala(thing, 2, 0)->SetOnComplete([&] { told += "once"; });
    held->SetOnUpdate([held] {}); // holds itself until its end
    Quarter(2);
    // `held` has finished but is still referred to here, so a new tween must not take its place
    // and its progress stays readable.
    const TweenRef other = RastelTween::Scala(thing, 3, 1);
    EXPECT_NE(other, held);
    EXPECT_EQ(held->GetPercentualeProgresso(), 1);
    const Tween* address = held.Get();
    // The last reference. The one inside its own update callback was dropped when it ended;
    // otherwise the tween could never be used again.
    held = nullptr;
    const TweenRef again = RastelTween::Scala(thing, 3, 1);
    EXPECT_EQ(again.Get(), address);
    // Long enough for the reused tween to finish. It must not run the completion callback of its
    // earlier life, so "once" is told only once.
    Quarter(6);
    EXPECT_EQ(told, "once");
}

TEST_F(TweenTest, ARunningGameAllocatesNothing) {
    thing.Add<SpriteRenderer>();
    // Made outside the loop, so that building the curve is not part of what is counted.
    const Curve own = Curve::Linear(0, 0, 1, 1);
    const auto play = [&] {
        for (int i = 0; i < 60; ++i) {
            RastelTween::Scala(thing, 2, 0.2f)->SetCurvaAnimazione(own)->SetOnComplete([this] {
                told = "x";
            });
            RastelTween::Punch(thing, {2, 2, 2}, 0.2f);
            RastelTween::Colore(thing, Color(1, 0, 0), 0.1f);
            RastelTween::DelayedCall(thing, [this] { RastelTween::Shake(thing, 0.1f, 1); }, 0.1f);
            // At i = 0, 20 and 40 all tweens of the object are dropped in mid-run, so cancelling
            // is covered as well as finishing.
            if (i % 20 == 0) RastelTween::Cancella(thing);
            world.Frame();
        }
    };
    // Two rounds let storage grow to what the game needs; only the third is counted.
    play();
    play();
    const long before = allocations;
    play();
    EXPECT_EQ(allocations, before);
}

TEST_F(TweenTest, EngineMayGoAnyTime) {
    const TweenRef tween = RastelTween::Scala(thing, 2, 1);
    // Destroys the engine from inside a callback that the engine is running, with one tween before
    // the call in the list and one after it.
    RastelTween::DelayedCall(thing, [] { RastelTween::Instance().object.DestroyNow(); }, 0);
    RastelTween::Scala(thing, 2, 1);
    Quarter();
    EXPECT_FALSE(RastelTween::IsTweening(tween));
    // The reference outlives the engine, and cancelling through it must still work.
    tween->Cancella();
    RastelTween::Instance().object.Destroy();
    const TweenRef next = RastelTween::Scala(thing, 2, 1); // makes another engine
    // `next` is half way through its 1 s, so it must belong to the new engine and not to the one
    // being destroyed.
    Quarter(2);
    EXPECT_TRUE(RastelTween::IsTweening(next));
}

TEST_F(TweenTest, CallThatRenewsItselfLetsTheFrameEnd) {
    int calls = 0;
    std::function<void()> renew = [&] {
        // Each call asks for another one without delay, and such a call may run in the same frame.
        // The limit of 1000 lets the test end even if the engine never broke off.
        if (++calls < 1000) RastelTween::DelayedCall(thing, [&] { renew(); }, 0);
    };
    renew();
    world.Frame();
    const int inFirstFrame = calls;
    // The engine must break off the chain well before 1000 calls, and the next frame must carry on
    // with it.
    EXPECT_LT(inFirstFrame, 100);
    world.Frame();
    EXPECT_GT(calls, inFirstFrame);
    // The waiting call refers to `renew` and `calls`, which end with this test, so it must not
    // stay behind.
    RastelTween::Cancella(thing);
}
