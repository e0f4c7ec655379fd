/*
 * Tests the scene helpers together: delayed actions, counting children, sounds, canvas measures,
 * button colours and the object pool. Each test makes its own TestWorld first and builds objects
 * in it, then moves time on with Frame or RunFor where something is due later. Failures that the
 * helpers only log are checked by comparing the lines the world collected. Within a test the steps
 * depend on one another, most of all in the pool test, where the order of returns decides which
 * object comes next.
 */
#include "framework/button/Bottone.h"
#include "framework/sound/AudioManager.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/ui/Shape.h"
#include "shared/TestWorld.h"
#include "util/TestErrors.h"
#include "util/scene/CanvasExtensions.h"
#include "util/scene/Pool.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {

namespace {
using Shared::TestWorld;

SpriteRenderer& NewSprite(Object* parent = nullptr) {
    return Object::Create("Sprite", parent).Add<SpriteRenderer>();
}

// "later" is asked for first but waits a frame, as its delay of 0 comes without the flag; "now"
// runs inside its call. That gives "now later ".
TEST(Utils, DelayedActionsBelongToTheirHost) {
    TestWorld world;
    Component& host = NewSprite();
    std::string calls;
    Utils::DoAfterDelay(host, 0, [&] { calls += "later "; });
    Utils::DoAfterDelay(host, [&] { calls += "now "; }, 0, true);
    Utils::DoAfterDelay(host, 1, [&] { calls += "never "; });
    world.RunFor(0.5f);
    // At half a second "never" is still waiting. Switching the host off drops it, and switching on
    // again doesn't bring it back, though the run goes on to 1.5 seconds, past its due time.
    host.object.SetActive(false);
    host.object.SetActive(true);
    world.RunFor(1);
    EXPECT_EQ(calls, "now later ");
}

TEST(Utils, CountsAndShiftsChildren) {
    TestWorld world;
    auto& row = Object::Create("Row").Add<SortingGroup>();
    SpriteRenderer& first = NewSprite(&row.object);
    EXPECT_EQ(Utils::SetNumChildren<SpriteRenderer>(row, 3).size(), 3u);
    // The two clones are switched off, not destroyed, so the first sprite is the one left active.
    EXPECT_EQ(Utils::SetNumChildren<SpriteRenderer>(row.object, 1), std::vector{&first});
    Utils::AdjustSortingOrder(row, 5);
    // 5 from the row's group and 5 from its third child, which is switched off at this point: the
    // shift reaches inactive objects too.
    EXPECT_EQ(row.order + row.object.Child(2).Get<SpriteRenderer>()->order, 10);
    // The row has a SortingGroup itself but no ancestor with one, so its own doesn't count.
    EXPECT_TRUE(ObjectExtensions::HasAncestorOfType<SortingGroup>(first) &&
                !ObjectExtensions::HasAncestorOfType<SortingGroup>(row));
    ComponentExtensions::FaceDir(first, Vec2(-1, 0));
    // Left is at 180 degrees from the x axis; less the 90 of the up axis, that makes 90.
    EXPECT_NEAR(first.object.Euler().z, 90, 0.01f);

    // A destroyed child must not count, nor serve as the one to clone. The two switched-off clones
    // come back on and one more is made, which gives three after the frame.
    first.object.Destroy();
    Utils::SetNumChildren<SpriteRenderer>(row, 3);
    world.Frame();
    EXPECT_EQ(row.object.ChildCount(), 3);

    // Reading the lines also empties them, so the comparison below sees only what follows.
    world.Lines();
    // The row holds no Canvas, so MatchAmount has nothing to clone and stops; SetNumChildren then
    // finds 0 where 1 was asked for. Hence two errors from one call.
    Utils::SetNumChildren<Canvas>(row, 1);
    EXPECT_EQ(WithoutLineNumbers(world.Lines()),
              "Error:Enforce failed - collection is empty: , caller:MatchAmount|"
              "Error:Enforce failed: '0' should equal '1': , caller:SetNumChildren|");
}

TEST(Utils, PlaysOrSaysWhyNot) {
    TestWorld world;
    const SoundRef clip =
        std::make_shared<SoundClip>("beep", Samples{1, 44100, std::vector<std::int16_t>(4410)});
    world.Lines();
    EXPECT_FALSE(ComponentExtensions::PlayAudioReturningSource(NewSprite(), SoundRef()));
    EXPECT_EQ(world.Lines(), "Error:AudioClip null - no sound for you! - caller: PlayAudioReturningSource|");
    // The clip is there but no AudioManager yet, so this reaches the second check. The manager is
    // added only after it.
    EXPECT_FALSE(Utils::PlayAudio(clip));
    EXPECT_EQ(
        WithoutLineNumbers(world.Lines()),
        "Error:Enforce failed ('True'): No AudioManager instance - no sound for you!, caller:PlayAudio|");
    Object::Create("Audio").Add<AudioManager>();
    const Ref<SoundSource> source = AudioClipWithVolumeAndPitch(clip, 0.5f, 2).Play(0.75f, 0, 0.5f);
    // Volume 0.5 * 0.5 = 0.25 and pitch 2 * 0.75 = 1.5. A random pitch of 0 keeps the result
    // exact.
    EXPECT_EQ(Vec2(source->volume, source->pitch), Vec2(0.25f, 1.5f));
}

TEST(CanvasExtensions, MeasureInCanvasUnits) {
    using namespace CanvasExtensions;
    TestWorld world;
    auto& canvas = Object::Create("Canvas").Add<Canvas>();
    auto& box = Object::Create("Box", &canvas.object).Add<Element>();
    // With the pivot at the middle of the bottom edge, the box spans x from -100 to 100 and y from
    // 0 to 100 in its own units. The points below rest on that.
    box.pivot = {0.5f, 0};
    box.SetSize({200, 100});
    world.Frame();
    // The screen's far corner comes out as half the canvas size, so canvas positions count from
    // the centre.
    EXPECT_EQ(ScreenToCanvasPosition(canvas, drawing->ScreenSize()), canvas.Size() / 2);
    EXPECT_NEAR(Utils::GetScreenHeightInUIUnits(canvas), canvas.Size().y, 0.5f);
    EXPECT_NEAR(UiScalerExtensions::GetRealScaleFactor(CanvasScaler::Of(canvas)) * canvas.UnitsPerPixel(), 1,
                1e-4f);
    EXPECT_NEAR(TopYInAncestor(box, *canvas.object.Get<Element>()), box.object.LocalPosition().y + 100, 0.5f);
    // Ten units left of the box's left edge at -100: outside by the strict test, inside with the
    // leniency.
    const Vec2 beside = box.object.PointToWorld({-110, 50}).xy();
    EXPECT_TRUE(ContainsPoint(box, {WorldLeftX(box), WorldTopY(box)}));
    EXPECT_TRUE(!ContainsPoint(box, beside) && ContainsPointWithLeniency(box, beside, 0.1f));
    Rotate180(box);
    RotateClockwise(box, 30);
    // Points are given in the box's own units and turned into world ones, so the test follows the
    // rotation: 99 is just within the edge at 100 and 101 just beyond, however the box is turned.
    const auto holds = [&](Vec3 own) { return ContainsPoint(box, box.object.PointToWorld(own).xy()); };
    EXPECT_TRUE(holds({99, 99}) && !holds({101, 50}));
    // 0.5 * 255 = 127.5 rounds to the even 128, which is 80 in hex. The alpha of 0.3 is left out.
    EXPECT_EQ(ColorExtensions::ToHexString({1, 0.5f, 0, 0.3f}), "#FF8000");
}

TEST(ButtonExtensions, TintEveryKindOfButton) {
    TestWorld world;
    for (const std::string kind : {"Bottone", "RButton"}) {
        // Face is animated by colour and Edge by scale, so that the test can tell that SetColors
        // tints the first and leaves the second.
        templates->AddText(kind, "{" + kind + ": {elementi: [{oggettoAnimato: Face, colore: {}}, " +
                                     "{oggettoAnimato: Edge, scala: {}}]}, children: " +
                                     "[{object: Face, Element: {}, Shape: {}}, " +
                                     "{object: Edge, Element: {}, Shape: {}}]}");
        Object& hidden = Object::Create("Hidden");
        // The copy is made under a switched-off parent, so its colours are set before it is active
        // in the scene; they must still show once the parent is switched on.
        hidden.SetActive(false);
        Object& made = templates->Require(kind).Copy(&hidden);
        auto& button = *made.Get<Bottone>();
        // A reference, so each check below reads the colour of that moment.
        const Color& shown = made.Child(0).Get<Shape>()->color;
        const Color pink(1, 0.5f, 0.5f, 1);
        ButtonExtensions::SetColors(button, pink);
        hidden.SetActive(true);
        EXPECT_EQ(shown, pink) << kind;
        EXPECT_EQ(made.Child(1).Get<Shape>()->color, Color()) << kind;
        button.Disattiva(true);
        EXPECT_EQ(shown, Color(0.5f, 0.5f, 0.5f, 1)) << kind;
        button.Attiva(true);
        // Switching back on must return to the colour that was set, not to the template's.
        EXPECT_EQ(shown, pink) << kind;
    }
}

TEST(Pool, ReusesTheLastReturned) {
    TestWorld world;
    SpriteRenderer &owner = NewSprite(), &elsewhere = NewSprite();
    elsewhere.object.SetPosition({10, 0});
    Pool<SpriteRenderer> pool(owner, NewSprite(), true);
    int reused = 0;
    const auto count = [&](SpriteRenderer&) { ++reused; };
    // Nothing is free yet, so both are new and `count` isn't called. The second lies at local 1
    // under a parent at 10, hence 11.
    auto &a = pool.Instantiate(-1, count),
         &b = pool.Instantiate(Vec3(1, 0), -1, count, &elsewhere.object, true);
    EXPECT_EQ(b.object.Position(), Vec3(11, 0));
    pool.Destroy(b);
    // Here active means tracked and not among the free ones, which leaves `a`.
    EXPECT_EQ(ToList(pool.AllActive()), std::vector{Ref(a)});
    pool.Destroy(a);
    // `b` went back first and `a` last, so `a` comes out. It moves to local 2 under the parent at
    // 10, and is due back in one second.
    EXPECT_EQ(&pool.Instantiate2({2, 0}, 1, count, &elsewhere.object, true), &a);
    EXPECT_TRUE(a.IsActive() && a.object.Position() == Vec3(12, 0) && reused == 1);

    // `b` is destroyed while it waits in the pool. The next request takes it off the list, finds
    // it dead and makes a new object.
    b.object.Destroy();
    auto& c = pool.Instantiate(Vec3(), Quat());
    pool.DestroyAndReturnAfterDelay(c, 0.5f);
    // `c` is hidden at once but joins the free ones only after half a second, so the request in
    // between gets another object.
    EXPECT_TRUE(&c != &b && !c.IsActive() && &pool.Instantiate() != &c);
    world.RunFor(1.1f);
    // `c` came back at 0.5 seconds and `a` at 1, so `a` is on top again. That leaves `c` as the
    // one free object for TrulyDestroyAll, while `a` is out and survives.
    EXPECT_EQ(&pool.Instantiate(), &a);
    pool.TrulyDestroyAll();
    EXPECT_TRUE(a.IsAlive() && !c.IsAlive());

    Pool<SpriteRenderer> tracked(owner, a, false, true);
    for (int i = 0; i < 4; ++i) tracked.Instantiate();
    // Returning an object takes it off the active list during the walk. The walk goes over a copy
    // made at its first step, so none is skipped.
    for (const auto& each : tracked.AllActive()) tracked.Destroy(*each);
    EXPECT_EQ(CountOf(tracked.AllActive()), 0);
    Object* const shelf = &elsewhere.object;
    // The pointer must be taken as the parent for new objects and not as a tracking flag.
    EXPECT_EQ(Pool<SpriteRenderer>(owner, a, shelf).Instantiate().object.Parent(), shelf);

    // The pool is a temporary and gone after this statement. The delayed return finds its pool
    // missing and does nothing, so the object stays active past its 0.1 seconds.
    auto& orphan = Pool<SpriteRenderer>(owner, a).Instantiate(0.1f);
    world.RunFor(0.2f);
    EXPECT_TRUE(orphan.IsActive());
}
} // namespace

} // namespace Ostrevan::HalvexShared
