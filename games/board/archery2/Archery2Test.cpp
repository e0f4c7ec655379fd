/*
 * Plays the archery game in simulated time and checks its scores, touches, turns, camera and wind
 * dial. Range sets up a match with a chosen first player. From there a test either works through
 * the input with Draw and LetGo, or calls ShootAt, which puts the aim point in place and leaves
 * the steering out. Waits are in game seconds, so they have to fit the controller's delays and its
 * time limit.
 */
#include "frames/TestGame.h"
#include "games/board/archery2/ControllerArchery2.h"
#include "runtime/input/Input.h"

namespace Ostrevan::NPlayers::Archery2 {

namespace {
// A match in which a certain player has the first arrow on the bow.
struct Range : TestGame {
    ControllerArchery2& rules = At<ControllerArchery2>();

    explicit Range(int players = 2, Player first = Player::RED, Difficulty difficulty = Difficulty::Medium)
        : TestGame("Archery2", players, difficulty) {
        RunFor(0.1f);
        host.ShowPlayerStartSelection([](Player) {}); // in place of the one that draws somebody
        RunFor(1.5f);
        rules.Init(first);
        // OpenShot shows the dial as its last step, so once it is there the first shot is open, be
        // it a person's or the computer's.
        RunUntil([&] { return rules._windDisplay->object.IsActive(); });
        RunFor(0.1f);
    }

    void Drag(Vec2 from, Vec2 by) {
        input->Press(1, from);
        // The press gets time of its own, so that the move arrives as a drag from this place.
        RunFor(0.05f);
        input->Move(1, from + by);
        RunFor(0.05f);
    }
    void Draw(Vec2 by = {0, 30}) { Drag(ScreenPoint(rules._touchAreaGraphic->object), by); }
    void LetGo() {
        input->Release(1);
        RunFor(0.05f);
    }
    // Lands an arrow on a point of the target's plane, whatever the wind.
    void ShootAt(Vec2 point) {
        RunUntil([&] { return rules.canTap(); });
        rules.PullArrow();
        // An arrow lands at aim plus wind, so the wind is taken off beforehand: for x = 0.1 and a
        // wind of 0.3 the aim goes to -0.2.
        const_cast<std::optional<Vec3>&>(rules.AimPosition()) =
            rules.GetTargetPoint(point) - rules.WindDirection();
        // Longer than the default aim delay of 0.5 s; a release before it would undo the draw
        // instead of shooting.
        RunFor(0.6f);
        rules.ReleaseArrow();
    }
};
} // namespace

TEST(Archery2, ScoresWhereTheWindCarriesTheArrow) {
    struct Case {
        Vec2 point;
        int score;
        const char* text;
        bool sticks, isInGround;
    };
    // At x = 2.15 the arrow hits the board outside the rings, so it sticks and still counts as a
    // miss. The last two leave the board out: one flies past, the other ends in the ground.
    for (const Case& c : {Case{{0.1f, 0}, 10, "+10", true, false}, Case{{0, -0.7f}, 7, "+7", true, false},
                          Case{{-1.9f, 0}, 1, "+1", true, false}, Case{{2.15f, 0}, 0, "Miss", true, false},
                          Case{{3, 2}, 0, "Miss", false, false}, Case{{0, -5}, 0, "Miss", false, true}}) {
        SCOPED_TRACE(testing::Message() << c.point.x << ", " << c.point.y);
        Range range;
        // Fetched before the shot, so that this same arrow can be asked about after the next one
        // is on the bow.
        const Ref<Archery2Arrow> arrow = TheWorld().Find<Archery2Arrow>();
        range.ShootAt(c.point);
        range.RunUntil([&] { return range.rules._scoreText->object.IsActive(); });
        EXPECT_EQ(range.rules.GetPlayerScore(Player::RED), c.score);
        EXPECT_EQ(range.rules._scoreText->text, c.text);
        EXPECT_EQ(arrow->Colliding(), c.isInGround);
        range.RunUntil([&] { return range.rules.canTap(); });
        // By the next shot an arrow that did not stick is gone, and its Ref tells so.
        EXPECT_EQ(bool(arrow), c.sticks);
    }
}

TEST(Archery2, AnEarlyReleaseKeepsTheArrowAndALongHoldShootsIt) {
    Range range;
    range.Drag(range.rules._camera->ViewportToScreen({0.5f, 0.8f}).xy(), {0, 50});
    EXPECT_FALSE(range.rules.AimPosition()) << "outside the pad";
    range.LetGo();

    range.Draw();
    range.LetGo();
    // The aim outlives the undone draw; value() would throw if it had been cleared.
    const Vec3 aim = range.rules.AimPosition().value();
    range.RunFor(1);
    EXPECT_TRUE(range.rules.canTap());

    range.Draw();
    // The second draw takes up the old aim and picks no new random offset, so drawing again and
    // again cannot fish for a better start.
    EXPECT_LT(Distance(range.rules.AimPosition().value(), aim), 0.05f);
    range.RunFor(1);
    // Held for over a second, a release would shoot here; a cancelled touch must only undo the
    // draw.
    input->CancelAll(); // a call comes
    range.RunFor(0.1f);
    EXPECT_TRUE(range.rules.canTap());

    range.Draw();
    range.RunFor(0.4f);
    const Vec2 pad = ScreenPoint(range.rules._touchAreaGraphic->object);
    input->Press(2, pad); // somebody else's, which puts nothing off
    range.Frame();
    input->Move(2, pad + Vec2(60, 0));
    // Since the drag this makes about 3.8 s, still inside the default 2 s before the circle and 2
    // s after it. The next 0.4 s go past that limit.
    range.RunFor(3.3f);
    EXPECT_TRUE(range.rules.Aim().IsCircleActive());
    EXPECT_TRUE(range.rules.canTap());
    range.RunFor(0.4f);
    EXPECT_FALSE(range.rules.canTap());
    // Finger 1 is still down while the next shot opens, and lifting it then must neither shoot nor
    // disturb anything.
    range.RunUntil([&] { return range.rules.canTap(); });
    range.LetGo();
    EXPECT_TRUE(range.rules.canTap()) << "that finger has had its shot";
}

TEST(Archery2, NoHandThatRestsDrawsTheBow) {
    constexpr int left = 3, early = 4;
    Range range(3, Player::BLUE); // GREEN, the next one, sits at the same edge
    const Vec2 pad = ScreenPoint(range.rules._touchAreaGraphic->object);
    input->Press(left, pad);
    for (int shot = 0; shot < 3; ++shot) range.ShootAt({0, 0});
    // BringBow cancels old touches before it gives the bow its new player, so from here on the
    // finger called left no longer counts.
    range.RunUntil([&] { return range.rules._bow->CurrentPlayer() == Player::GREEN; });
    input->Press(early, pad); // while the bow comes
    range.RunUntil([&] { return range.rules.canTap(); });
    for (const int finger : {left, early}) {
        input->Move(finger, pad + Vec2(60, 0));
        range.RunFor(0.1f);
        EXPECT_EQ(bool(range.rules.CurrentTouch()), finger == early) << "left is from the turn before";
    }
    input->Release(early);
    range.RunFor(0.1f);
    // Away from the middle of the pad, on a score or at the screen's edge, 20 pixels still pass
    // for a resting hand; 60 are a drag.
    for (const Vec2 place : {ScreenPoint(range.At("InGame/Seats/GREEN/Score")), Vec2(5, pad.y)}) {
        range.Drag(place, {20, 0});
        EXPECT_FALSE(range.rules.CurrentTouch()) << place.x << ", " << place.y;
        input->Move(1, place + Vec2(60, 0)); // so it did not only rest there
        range.RunFor(0.05f);
        EXPECT_TRUE(range.rules.CurrentTouch()) << place.x << ", " << place.y;
        range.LetGo();
    }
    range.Draw();
    EXPECT_TRUE(range.rules.CurrentTouch());
}

TEST(Archery2, TheSightFollowsTheDragAlikeForEverySeatAndFrameRate) {
    const auto steer = [](Player seat, int rate) {
        Range range(2, seat);
        range.Draw({60, 0});
        const Vec3 from = range.rules.AimPosition().value();
        // One second in all, cut into as many frames as the rate says.
        for (int i = 0; i < rate; ++i) TheWorld().Frame(1.0f / float(rate));
        const Vec3 to = range.rules.AimPosition().value(), moved = to - from;
        // Measured along the camera's own right, because the view is turned for each seat.
        const Vec3 right = range.rules._camera->object.Right();

        // The finger crosses to the other side of the pad, and the aim has to turn back in the
        // very next frame. That holds only while the touch area runs before the controller.
        input->Move(1, ScreenPoint(range.rules._touchAreaGraphic->object) - Vec2(60, 0));
        range.Frame();
        EXPECT_LT(Dot(range.rules.AimPosition().value() - to, right), 0) << "a frame late";

        range.RunFor(0.1f);
        input->Move(1, range.rules._camera->ViewportToScreen({1, 0.5f}).xy());
        range.RunFor(2.5f);
        const Vec3 centre = range.rules.GetTargetPoint(0, 0);
        // The limit grows with the distance: at 15 it is _aimMaxRadius, at 30 twice that. So the
        // aim's reach looks equally wide from the bow.
        EXPECT_NEAR(Distance(range.rules.AimPosition().value(), centre),
                    range.rules._aimMaxRadius * centre.z / 15, 0.01f);
        return Dot(moved, right);
    };
    const float usual = steer(Player::RED, 60);
    EXPECT_GT(usual, 0.2f);
    EXPECT_NEAR(steer(Player::BLUE, 60), usual, 0.001f);
    // Steps of different length do not add up to quite the same path, hence the 4 %.
    for (const int rate : {30, 120}) EXPECT_NEAR(steer(Player::RED, rate), usual, usual * 0.04f) << rate;
}

TEST(Archery2, AllShootARoundInTheSameWindsAtTheSameDistance) {
    Range range(3, Player::BLUE);
    const Player order[] = {Player::BLUE, Player::GREEN, Player::RED};
    Vec3 winds[3];
    // Three rounds of three players with three arrows each. Shot 13, for example, is in round 1
    // and belongs to order[4 % 3], GREEN.
    for (int shot = 0; shot < 27; ++shot) {
        SCOPED_TRACE(shot);
        range.ShootAt({0, 0});
        EXPECT_EQ(range.rules.CurrentPlayer(), order[shot / 3 % 3]);
        EXPECT_FLOAT_EQ(range.rules.GetTargetPoint(0, 0).z, range.rules._targetDistancePerRound.at(shot / 9));
        const Vec3 before = std::exchange(winds[shot % 3], range.rules.WindDirection());
        // Each wind is compared with the one three shots earlier. Shot 4 repeats that of shot 1,
        // as the round is the same; shot 9 opens a new round and must differ from shot 6.
        EXPECT_EQ(before == winds[shot % 3], shot % 9 >= 3);
    }
    range.RunUntil([&] { return range.host.hasEnded; }, 4);
    // Nine arrows of ten points.
    for (const Player player : order) EXPECT_EQ(range.rules.GetPlayerScore(player), 90);
}

TEST(Archery2, TheRingsFillTheScreenAboveTheBowWhileAimingAtEveryDistance) {
    Range range;
    const auto seen = [&](float x) {
        return range.rules._camera->WorldToViewport(range.rules.GetTargetPoint(x, 0)).x;
    };
    for (const float distance : range.rules._targetDistancePerRound) {
        SCOPED_TRACE(distance);
        // Put there directly, so that each distance is tried without playing through the rounds.
        range.rules.Target().object.SetLocalPosition({0, -1.5f, distance});
        range.Draw();
        range.RunFor(0.8f);
        // The rings reach about 2 to either side, so they should take up some 90 % of the width.
        EXPECT_NEAR(seen(-2), 0.05f, 0.04f);
        EXPECT_NEAR(seen(2), 0.95f, 0.04f);
        const Vec3 bow = range.rules._camera->WorldToViewport(range.rules._bow->object.Position());
        EXPECT_NEAR(bow.x, 0.7f, 0.05f);
        EXPECT_NEAR(bow.y, 0.2f, 0.05f);
        range.LetGo();
        range.RunUntil([&] { return range.rules.canTap(); });
        range.RunFor(0.1f);
        EXPECT_GT(seen(-2), 0.2f) << "the view has opened again";
    }
}

TEST(Archery2, TheDialShowsTheWindsStrength) {
    struct Case {
        float speed;
        int marks;
        const char* text;
    };
    Range range;
    Archery2WindDisplay& dial = *range.rules._windDisplay;
    // The speed is a share of the strongest wind and the dial writes it on a scale up to 10. 0.04
    // rounds to 0.0 and counts as calm, so no mark stays.
    for (const Case& c : {Case{0.9f, 3, "9"}, Case{0.04f, 0, "0"}, Case{0.2f, 1, "2"}, Case{0.5f, 2, "5"}}) {
        range.RunFor(0.6f);
        dial.SetWind({0, -1}, c.speed);
        // Outlasts the turn of 0.5 s and the fade of 0.2 s, after which the unused marks are
        // switched off.
        range.RunFor(0.6f);
        EXPECT_EQ(std::ranges::count_if(dial._arrowGraphics, [](auto& mark) { return mark->IsActive(); }),
                  c.marks);
        EXPECT_EQ(dial._text->text, c.text);
        EXPECT_NEAR(dial._arrow->Right().y, -1, 0.01f);
    }
    // Both ends are 0 now, so the dial's share must not come from dividing 0 by 0.
    range.rules._windSpeedMinMax = {}; // a range where no wind blows
    range.rules.Init(Player::RED);
    range.RunFor(2);
    EXPECT_EQ(dial._text->text, "0");
}

TEST(Archery2, AFlawlessComputerAllowsForTheWindAlsoBeyondHard) {
    Range range(1, Player::BLUE, Difficulty::ExtraHard);
    EXPECT_EQ(&range.rules.CurrentDifficultySettings(), &range.rules._difficultySettings.back());
    // Without variance the goal is the exact middle, so a lost point could only come from the
    // steering or the wind.
    range.rules._bot->_variance = 0;
    // Taps open only for a person, so this waits until the computer has shot its whole series.
    range.RunUntil([&] { return range.rules.canTap(); }, 18); // three time limits would take longer
    EXPECT_EQ(range.rules.GetPlayerScore(Player::BLUE), 30);
}

} // namespace Ostrevan::NPlayers::Archery2
