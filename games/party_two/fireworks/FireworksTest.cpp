/*
 * Plays the fireworks game in a test world and checks its scoring, reloading, aim help, drifting
 * stars, pick-up and computer player. Most tests start from Night, which gives a quiet sky and a
 * loaded red rocket. They turn the wheel by hand, fire, and place stars on the course that the
 * rocket foretold. The test of the drifting stars uses the plain game instead, because Night moves
 * the stars away.
 */
#include "frames/TestGame.h"
#include "games/party_two/fireworks/ControllerFireworks.h"
#include "games/party_two/fireworks/FireworkPowerUp.h"
#include "games/party_two/fireworks/TargetFireworks.h"

namespace Ostrevan::Brisolas::Fireworks {
namespace {

// The countdown is over, the computer holds its fire, and the stars are put out of the way.
struct Night : TestGame {
    // The order of these members matters: the launcher is found through the rules, and the rocket
    // through the launcher.
    ControllerFireworks& rules = At<ControllerFireworks>();
    GirandolaRazzi& red = *rules.redWheel;
    Razzo& rocket = *red.rocket;
    std::vector<TargetFireworks*> stars = rules.object.AllInChildren<TargetFireworks>();

    explicit Night(int players = 2, Difficulty difficulty = Difficulty::Medium)
        : TestGame("Fireworks", players, {.difficulty = difficulty}) {
        rules.blueWheel->cpu = false;
        for (TargetFireworks* star : stars) {
            // Away from its old parent, so that no movement of that parent carries it back into
            // the sky.
            star->object.SetParent(&rules.object);
            star->object.SetPosition({20, 0, 0});
        }
        // Both are needed, as Premi ignores a press before the countdown ends or without a rocket.
        RunUntil([&] { return rules.canTap && red.isRazzoDisponibile; });
    }
    Razzo::Course Fire(float angle) {
        red.pinwheel->SetLocalEuler({0, 0, angle});
        // Foretold before the press, because HelpsAim is false once the rocket has left. No frame
        // passes between turning the wheel and firing, so the angle is exact.
        const Razzo::Course course = rocket.Foresee(0, red.HelpsAim());
        red.Premi();
        return course;
    }
    long long Score() const { return rules.GetPunteggioGiocatore(Player::RED); }
};

TEST(Fireworks, ARocketScoresWithEachLiveStarOnItsBentCourse) {
    Night night;
    const Razzo::Course course = night.Fire(-50);
    // The stars stand at points 5, 9 and 13 of the course. Blue has already hit the middle one, so
    // only the other two count.
    for (int i = 0; i < 3; ++i) night.stars[i]->object.SetPosition(course[5 + 4 * i]);
    night.stars[1]->TargetHit(Giocatore::BLU);
    night.RunUntil([&] { return night.rocket.isExploding; }, 3);
    EXPECT_EQ(night.Score(), 2);
    // It left at 50 degrees from straight ahead, so ending within 15 shows that its course bends.
    EXPECT_LT(std::abs(SignedAngle(night.rocket.object.Up().xy(), night.red.object.Up().xy())), 15);
    // A star that was hit must come back to life.
    night.RunUntil([&] { return night.stars[0]->targetCollider->IsEnabled(); }, 3);
}

TEST(Fireworks, ARocketThatBrushesAPointOfAStarScores) {
    for (const float aside : {0.36f, 0.42f}) {
        Night night;
        const Razzo::Course course = night.Fire(0);
        const Vec2 way = (course[9] - course[8]).Normalized();
        // The star stands beside the course with its tip turned towards it, so only the tip can be
        // touched: at 0.36 it is, at 0.42 the rocket passes by.
        night.stars[0]->object.SetPosition(course[8] - way.Perpendicular() * aside);
        night.stars[0]->object.SetRotation(Quat::UpAlong(way.Perpendicular()));
        night.RunUntil([&] { return night.rocket.isExploding; }, 3);
        EXPECT_EQ(night.Score(), aside < 0.4f) << aside;
    }
}

TEST(Fireworks, EveryShotEndsAtAWallAndIsReloaded) {
    Night night;
    // Eighteen directions right round the wheel, also those that point away from the sky.
    for (float angle = 0; angle < 360; angle += 20) {
        night.Fire(angle);
        ASSERT_TRUE(night.rocket.IsFlying()) << angle;
        night.RunUntil([&] { return night.red.isRazzoDisponibile; }, 3);
    }
}

TEST(Fireworks, AimHelpIsForWhoPlaysAloneAndReleasesInsideTheWindow) {
    struct Case {
        int players;
        Difficulty difficulty;
        float angle;
        bool helps;
    };
    // Each later case differs from the first in one thing, the angle, the difficulty or the number
    // of players, and that alone must take the help away.
    for (const Case& c : {Case{1, Difficulty::Easy, 70, true}, Case{1, Difficulty::Easy, 10, false},
                          Case{1, Difficulty::Hard, 70, false}, Case{2, Difficulty::Easy, 70, false}}) {
        Night night(c.players, c.difficulty);
        night.Fire(c.angle);
        night.RunUntil([&] { return night.rocket.isExploding; }, 3);
        // Only the help turns a rocket that left to the left past straight ahead.
        EXPECT_EQ(SignedAngle(night.red.object.Up().xy(), night.rocket.object.Up().xy()) < 0, c.helps);
        EXPECT_FALSE(night.rocket.cheatRocketFix);
    }
}

TEST(Fireworks, ARocketThatBlowsUpInItsSocketCannotBeFired) {
    for (const bool isStillLoading : {false, true}) {
        Night night;
        // In the second case the rocket blows up again while its successor is already visible but
        // not yet ready. The reload under way must be dropped, or it would soon make the destroyed
        // rocket ready to fire.
        if (isStillLoading) {
            night.rocket.Esplodi();
            night.RunFor(0.5f);
            ASSERT_TRUE(night.red.isCreatingRocket && night.rocket.object.IsActive());
        }
        night.rocket.Esplodi();
        for (int i = 0; i < 5; ++i) {
            night.red.Premi();
            EXPECT_FALSE(night.rocket.IsFlying());
            night.RunFor(0.1f);
        }
        // After the half second of useless presses the new rocket must be ready within another
        // 0.3.
        night.RunUntil([&] { return night.red.isRazzoDisponibile; }, 0.3f);
        EXPECT_TRUE(night.rocket.object.IsActive());
    }
}

TEST(Fireworks, TheStarsGlideAndNeverComeNearALoadedRocket) {
    TestGame game("Fireworks", 4);
    const ControllerFireworks& rules = game.At<ControllerFireworks>();
    const std::vector<TargetFireworks*> stars = rules.object.AllInChildren<TargetFireworks>();
    game.RunUntil([&] { return rules.canTap; });
    // Two minutes in steps of 0.1 seconds. Less than 0.4 a step means that the star stays below 4
    // units a second and does not jump.
    for (int step = 0; step < 1200; ++step) {
        const Vec2 before = stars[0]->object.Position().xy();
        game.RunFor(0.1f);
        ASSERT_LT(Distance(before, stars[0]->object.Position().xy()), 0.4f);
        for (const TargetFireworks* star : stars)
            for (const GirandolaRazzi* launcher : {rules.redWheel.Get(), rules.blueWheel.Get()})
                ASSERT_GT(Distance(star->object.Position().xy(), launcher->incavo->Position().xy()), 1);
    }
}

TEST(Fireworks, ThePickUpCanBeTakenOnceItHasGrown) {
    Night night;
    Object& thing = Object::Create("PickUp", &night.rules.object);
    FireworkPowerUp& pickUp = thing.Add<FireworkPowerUp>();
    pickUp.myCollider = &thing.Add<CircleCollider>();
    pickUp.Attiva();
    // Ignored, as it is still growing. The half second that follows outlasts the growth of 0.3.
    pickUp.Preso();
    night.RunFor(0.5f);
    EXPECT_TRUE(pickUp.isAttivo && thing.IsActive());
    pickUp.Preso();
    night.RunFor(0.2f);
    const auto isGone = [&] {
        return !pickUp.isAttivo && !thing.IsActive() && !pickUp.myCollider->IsEnabled();
    };
    EXPECT_TRUE(isGone());
    pickUp.Attiva();
    pickUp.Disattiva(); // it has not grown yet
    // Long enough for the cancelled growth to have ended. The collider has been off since the
    // pick-up was taken, so a late completion would show here.
    night.RunFor(0.5f);
    EXPECT_TRUE(isGone());
}

// A star stands in its sight, and it draws lots until it fires.
TEST(Fireworks, TheComputerFiresAsSoonAtAnyFrameRate) {
    std::vector<float> seconds;
    for (const float frame : {1.0f / 30, 1.0f / 120}) {
        Night night(1);
        GirandolaRazzi& blue = *night.rules.blueWheel;
        // A draw succeeds when 0.35 exceeds a random number plus 0.3, which is about one time in
        // twenty. With no waiting time there is one draw after another, so a dependence on the
        // frame rate would show.
        night.rules.difficoltaCalcolata = 0.35f;
        night.rules.difficoltaCalcolataInversa = 0;
        blue.cpu = true;
        float& waited = seconds.emplace_back();
        for (int shot = 0; shot < 30; ++shot) {
            night.RunUntil([&] { return blue.isRazzoDisponibile; });
            // The limit covers all thirty shots together and ends the loop if the computer never
            // fires.
            for (; !blue.rocket->IsFlying() && waited < 100; waited += frame) {
                // Placed anew each frame, because the line of sight moves.
                night.stars[0]->object.SetPosition(blue.botDetectionObject->PointToWorld({0, 0.3f, 0}));
                night.Frame(frame);
            }
            // Out of sight, so that no draws are made while the next rocket loads.
            night.stars[0]->object.SetPosition({20, 0, 0});
            blue.rocket->Esplodi();
        }
    }
    // The draws are random, so the totals only have to lie within a factor of two.
    EXPECT_LT(std::max(seconds[0], seconds[1]), 2 * std::min(seconds[0], seconds[1]));
}

} // namespace
} // namespace Ostrevan::Brisolas::Fireworks
