/*
 * Tries the shared parts of the games in small worlds built from text. A test changes the clock,
 * the screen, the camera, the scores or a position, lets frames pass where the part needs them to
 * react, and compares what is then shown. Several go through a number of screens in one world, so
 * anything left over from the screen before would show up.
 */
#include "frames/TestGame.h"
#include "frames/seats/GameNavigation.h"
#include "games/common/BestUnder.h"
#include "games/common/FieldFit.h"
#include "games/common/FloatingTexts.h"
#include "games/common/SeatAngle.h"
#include "games/common/SecondsLeft.h"
#include "games/common/ShownWhole.h"
#include "games/common/SlowMotion.h"
#include "games/common/VisibleRect.h"
#include "games/common/WalkerLook.h"
#include "runtime/draw/Drawing.h"
#include "runtime/ui/Label.h"

namespace Ostrevan::Brisolas::Game {
namespace {
using Shared::NPlayers::Player;

// SlowMotion sits at the top, where test.game.Get looks for it. The order of Target's radii
// matters: the last test names rings by index, and the two of radius 1 make its tie.
constexpr const char* YARD = R"(
SlowMotion: {scale: 0.25}
children:
- include: GameCamera
- include: FloatingTexts
- include: WalkerLook
- {include: Face, Face: {mood: Cheer, mouths: [frames/mouth_smile]}}
- {include: InGame, children: [{include: SecondsLeft}]}
- {object: Target, CircleCollider: [{radius: 3}, {radius: 1}, {radius: 2}, {radius: 1}]}
)";

TEST(Common, SlowMotionRestoresTheClock) {
    TestGame test(YARD, 2);
    Clock& clock = test.clock;
    SlowMotion& slow = *test.game.Get<SlowMotion>();
    // At a scale of 0.25 the step becomes 0.0025; if the second Begin counted as well, it would be
    // 0.000625.
    clock.physicsStep = 0.01f;
    slow.Begin();
    slow.Begin(); // not twice as slow
    EXPECT_EQ(std::pair(clock.scale, clock.physicsStep), std::pair(0.25f, 0.0025f));
    slow.End();
    EXPECT_EQ(std::pair(clock.scale, clock.physicsStep), std::pair(1.0f, 0.01f));
    slow.Begin();
    // The clock outlives the game, so an effect destroyed halfway has to put it back.
    test.game.DestroyNow();
    EXPECT_EQ(std::pair(clock.scale, clock.physicsStep), std::pair(1.0f, 0.01f));
}

TEST(Common, TextsFaceTheirSeatHoweverTheCameraIsTurned) {
    TestGame test(YARD, 2);
    Camera& camera = *Camera::Main();
    FloatingTexts& texts = *test.game.GetInChildren<FloatingTexts>();
    texts.Show("+1", Player::BLUE, {1, 0, 0});
    test.RunFor(0.5f);
    // With the camera unturned, BLUE's text moves down in the world.
    EXPECT_LT(texts.object.Child(0).Position().y, -0.3f);

    // Off the centre, so that the check of VisibleRect tells the camera's place from the origin.
    camera.object.SetPosition({2, 0, -10});
    TurnToSeat(camera.object, Player::BLUE, 0.5f);
    // Longer than the turn of 0.5 seconds, and long enough for the first text to be gone. The next
    // Show uses child 1.
    test.RunFor(0.6f);
    EXPECT_FALSE(texts.object.Child(0).IsActive());
    EXPECT_NEAR(VisibleRect(camera).Center().x, 2, 1e-3f);
    EXPECT_NEAR(VisibleRect(camera).size.y, 2 * camera.halfHeight, 1e-3f);
    texts.Show("+1", Player::BLUE, {1, 0, 0});
    test.RunFor(0.5f);
    // The direction in the world has flipped along with the camera: below -0.3 before, above 0.3
    // now.
    EXPECT_GT(texts.object.Child(1).Position().y, 0.3f);
}

TEST(Common, AllWhoHaveTheMostPointsCheerAtTheEnd) {
    using enum Player;
    using enum Face::Mood;
    std::string figures = "children:\n";
    // A figure is made for each possible player; those without a seat in the match switch
    // themselves off and are left out when moods are collected.
    for (const Player player : ALL_PLAYERS)
        figures += "- {include: Character, Character: {player: " + std::string(NameOf(player)) + "}}\n";
    // A player without an entry has scored nothing, as RED in the first match. In the team match
    // only RED and BLUE get points, yet their partners must show the same mood.
    const struct {
        int players;
        std::map<Player, double> scores;
        std::vector<Face::Mood> moods; // of those who play
    } matches[] = {
        {1, {{BLUE, 3}}, {Pout, Cheer}},
        {3, {{RED, 2}, {BLUE, 5}, {GREEN, 5}}, {Pout, Cheer, Cheer}},
        {TEAM_MATCH, {{RED, 4}, {BLUE, 1}}, {Cheer, Pout, Cheer, Pout}},
    };
    for (const auto& [players, scores, moods] : matches) {
        TestGame test(figures, players);
        for (const auto& [player, score] : scores) test.host.UpdateScore(player, score);
        Character::ShowEnd(test.game);
        std::vector<Face::Mood> shown;
        Character::Each(test.game, [&](const Character& character) {
            if (character.object.IsActive()) shown.push_back(character.mood);
        });
        EXPECT_EQ(shown, moods) << players;
    }
}

TEST(Common, AFieldFitsBetweenTheJoysticksAndTakesTheShapeOfTheRoom) {
    TestGame test("children:\n- {include: GameCamera, FieldFit: {margin: [80, 840]}}", 2);
    FieldFit& fit = *test.game.GetInChildren<FieldFit>();
    // On the phone a unit is 0.01, so 10 + 80 * 0.01 = 10.8 and 15 + 840 * 0.01 = 23.4: both
    // directions fit exactly and the shape stays. On the second screen 13.7437 * 10.9141 is 150,
    // the area of 10 by 15.
    const struct {
        int width, height;
        Vec2 seen, reshaped;
    } screens[] = {
        {1080, 2340, {10.8f, 23.4f}, {10, 15}},             // a phone, for which it is laid out
        {1200, 1600, {20, 26.6667f}, {13.7437f, 10.9141f}}, // as large
        {1600, 1200, {35.5556f, 26.6667f}, {23.7689f, 10.351f}},
    };
    for (const auto& [width, height, seen, reshaped] : screens) {
        // Each screen begins with the same field, whatever shape the one before left.
        fit.size = {10, 15};
        drawing->SetScreenSize(width, height);
        test.Frame(1.0f / 60);
        EXPECT_LT(Distance(VisibleRect(*Camera::Main()).size, seen), 0.001f) << width;
        EXPECT_LT(Distance(fit.TakeShape() * Vec2(10, 15), reshaped), 0.001f) << width;
        // The camera must follow the new shape at once, as no frame runs in between: the view is
        // the field plus the side margin.
        EXPECT_NEAR(VisibleRect(*Camera::Main()).size.x, reshaped.x + 80 * fit.Unit(), 0.001f);
    }
}

TEST(Common, ABannerCoversNothingOfTheGame) {
    TestGame test("children:\n- {include: GameCamera, turn: 90, AboveBanner: {}}\n- include: InGame", 1);
    const Camera& camera = *Camera::Main();
    GameNavigation& navigation = **GameNavigation::instance;
    constexpr float height = 170;
    for (const Vec2 screen : {Vec2(1080, 1920), {1080, 2340}, {1200, 1600}, {1600, 1200}}) {
        drawing->SetScreenSize(int(screen.x), int(screen.y));
        test.RunFor(0.1f);
        // Taken without a banner, to be compared once the banner has gone again.
        const Rect before = VisibleRect(camera);
        navigation.OnBannerHeight(height);
        test.RunFor(0.1f);
        for (const Vec2 corner : {Vec2(-4.8f, -2.7f), {4.8f, 2.7f}}) { // lies on its side, as the camera does
            // Pixels count from the bottom here, so a y of at least 170 is above the banner.
            const Vec2 pixel = camera.WorldToScreen(corner).xy();
            EXPECT_GE(pixel.y, height - 0.01f) << screen.x;
            EXPECT_LE(pixel.y, screen.y + 0.01f) << screen.x;
            // Clamping leaves an x on the screen as it is, so this holds only within its sides,
            // give or take 0.01.
            EXPECT_NEAR(pixel.x, std::clamp(pixel.x, 0.0f, screen.x), 0.01f) << screen.x;
        }
        navigation.OnBannerHeight(0);
        test.RunFor(0.1f);
        EXPECT_LT(Distance(VisibleRect(camera).min, before.min), 0.001f) << screen.x;
    }
}

TEST(Common, SceneryIsWholeAndUnderNoControlOnEveryScreen) {
    // AcrossTheEdge reaches from 2.3 to 3.3 in x, so the side of the narrow view cuts it, while
    // the wider screen holds it whole.
    TestGame test(R"(
children:
- include: GameCamera
- {include: InGame, set: {Seats/*/Button: {active: true}}}
- object: Things
  ShownWhole: {}
  children:
  - {object: Free, ShapeRenderer: {size: [1, 1]}}
  - {object: AcrossTheEdge, at: [2.8, 0], ShapeRenderer: {size: [1, 1]}}
  - {object: UnderTheButton, at: [1.75, -3.85], ShapeRenderer: {size: [0.2, 0.2]}}
)",
                  2);
    // Lets some frames pass first, so that ShownWhole can react to the new screen or camera. Each
    // name ends in a space, the last one too.
    const auto shown = [&] {
        test.RunFor(0.1f);
        std::string names;
        for (const Object& thing : test.game.Find("Things")->Children())
            if (thing.IsActive()) names += thing.name + ' ';
        return names;
    };
    drawing->SetScreenSize(1080, 1920);
    EXPECT_EQ(shown(), "Free ");
    drawing->SetScreenSize(1200, 1600); // has more room at the sides
    EXPECT_EQ(shown(), "Free AcrossTheEdge UnderTheButton ");
    // A close-up cuts other things.
    Object& camera = Camera::Main()->object;
    const Vec3 home = camera.Position();
    // The screen turns narrow again, yet nothing may be hidden until the camera is back home.
    camera.SetPosition(home + Vec3(5, 0, 0));
    drawing->SetScreenSize(1080, 1920);
    EXPECT_EQ(shown(), "Free AcrossTheEdge UnderTheButton ");
    camera.SetPosition(home);
    EXPECT_EQ(shown(), "Free ");
}

TEST(Common, TheBestRingCountsAndSecondsRoundUp) {
    TestGame test(YARD, 2);
    std::vector<Ref<CircleCollider>> rings;
    for (CircleCollider* ring : test.game.Find("Target")->AllInChildren<CircleCollider>())
        rings.emplace_back(ring);
    const auto shape = [](const CircleCollider& ring) { return &ring; };
    // The smaller the ring, the higher its score, as with a target.
    const auto score = [](const CircleCollider& ring) { return -ring.radius; };
    // All four rings hold this point; 1 and 3 share the best score, and the earlier wins. At 1.5
    // only the radii 3 and 2 are left, at 3.5 none.
    EXPECT_EQ(BestUnder(rings, {0.5f, 0}, shape, score), rings[1].Get());
    EXPECT_EQ(BestUnder(rings, {1.5f, 0}, shape, score), rings[2].Get());
    EXPECT_EQ(BestUnder(rings, {3.5f, 0}, shape, score), nullptr);

    SecondsLeft& left = *test.game.GetInChildren<SecondsLeft>();
    // Rounding up shows 0 only when the time is over, and time overrun stays at 0 too.
    for (const auto& [seconds, text] : {std::pair(120.0f, "120"), {0.01f, "1"}, {-2.0f, "0"}}) {
        left.Show(seconds);
        EXPECT_EQ(left.number->text, text);
    }
}

TEST(Common, AWalkerFacesItsWayButNotATeleport) {
    TestGame test(YARD, 2);
    WalkerLook& walker = *test.game.GetInChildren<WalkerLook>();
    // Half a second of small steps to the right, 3 units a second, gives the heading time to turn.
    for (int i = 0; i < 30; ++i) {
        walker.object.SetPosition({0.05f * float(i), 0, 0});
        test.Frame(1.0f / 60);
    }
    // A jump of 9 units within one frame is no walking, so the heading must still point right.
    walker.object.SetPosition({0, -9, 0});
    test.Frame(1.0f / 60);
    EXPECT_GT(walker.heading->Up().x, 0.99f);
}
} // namespace
} // namespace Ostrevan::Brisolas::Game
