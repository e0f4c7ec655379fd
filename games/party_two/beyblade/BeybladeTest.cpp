/*
 * Plays short matches and checks the scoring, the fresh start after a fall, the starting places
 * and the forces on a top. Arena waits until the tops can be steered, turns off the pull to the
 * middle and puts the tops at rest at their starts. The tests then place tops with Put or
 * ThrowOut, let time run and read the results. Several of these times are fitted to the second
 * between two turns and to the 1.5 seconds of a fall.
 */
#include "frames/TestGame.h"
#include "games/party_two/beyblade/ControllerBeyBlade.h"

namespace Ostrevan::Brisolas::Beyblade {
namespace {

using enum Player;

// The countdown is over, and nothing draws the tops to the middle.
struct Arena : TestGame {
    ControllerBeyBlade& rules = At<ControllerBeyBlade>();

    explicit Arena(int count) : TestGame("Beyblade", count) {
        // Has to come before Put, which uses myBody, and Prepare sets that a frame after the
        // start.
        RunUntil([&] { return rules.canTap; });
        for (const Player player : rules.playersPlaying) {
            Top(player).potenzaAttrazioneCentro = 0;
            Put(player, Top(player).initialPosition);
        }
    }
    Beyblade& Top(Player player) { return *rules.playersBeyblade.at(player); }
    void Put(Player player, Vec3 place, Vec3 velocity = {}) {
        Top(player).object.SetPosition(place);
        Top(player).myBody->velocity = velocity;
    }
    // Three times as far from the middle as its start, which takes the top out of the trigger.
    void ThrowOut(Player player) { Put(player, Top(player).initialPosition * 3); }
    long long Score(Player player) const { return rules.GetPunteggioGiocatore(player); }
};

TEST(Beyblade, TheLastTopScoresForItsTeam) {
    struct Case {
        int count;
        std::vector<Player> falling;
        int red, blue;
        bool toldPartners = false; // that the last of them scores
    };
    // Among four, two falls leave two rivals and no point yet. In a team match, BLUE and BLUE2 out
    // leave two partners, who are told that it goes on; once RED falls too, RED2 is the last and
    // the point goes to RED.
    for (const Case& c : {Case{2, {RED}, 0, 1}, Case{4, {BLUE, GREEN}, 0, 0}, Case{3, {BLUE, GREEN}, 1, 0},
                          Case{TEAM_MATCH, {BLUE}, 0, 0}, Case{TEAM_MATCH, {BLUE, BLUE2}, 0, 0, true},
                          Case{TEAM_MATCH, {BLUE, BLUE2, RED}, 1, 0},
                          Case{2, {RED, BLUE}, 0, 1}}) { // both in one step: the second exit is ignored
        Arena arena(c.count);
        for (const Player player : c.falling) arena.ThrowOut(player);
        // Shorter than the second after which the next turn begins, so the checks see the turn
        // that was just played.
        arena.RunFor(0.5f);
        EXPECT_EQ(arena.Score(RED), c.red) << c.count;
        EXPECT_EQ(arena.Score(BLUE), c.blue) << c.count;
        EXPECT_EQ(arena.rules.texts->object.Child(0).IsActive(), c.toldPartners) << c.count;
    }
}

TEST(Beyblade, NothingOfAFallReachesIntoTheNextTurn) {
    Arena arena(3);
    arena.ThrowOut(GREEN); // gone before the turn ends
    arena.RunFor(2);
    EXPECT_FALSE(arena.Top(GREEN).object.IsActive());
    arena.ThrowOut(BLUE); // still falling when the next begins
    // The next turn begins after one second, while BLUE's fall would switch it off after 1.5. The
    // remaining two seconds bring to light a call that was not cancelled.
    arena.RunFor(3);
    EXPECT_EQ(arena.rules.playersAlive.size(), 3u);
    EXPECT_FALSE(arena.rules.flash->IsActive());
    for (const Player player : {RED, BLUE, GREEN}) {
        const Beyblade& top = arena.Top(player);
        EXPECT_TRUE(top.collisore->IsActive() && top.trail->emitting && !top.morto);
        EXPECT_EQ(top.object.LocalScale(), top.beybladeScale);
        EXPECT_FLOAT_EQ(top.trail->width, 0.8f * top.beybladeScale.x);
        // RED never fell, so its drag is the measure for the others.
        EXPECT_EQ(top.myBody->drag, arena.Top(RED).myBody->drag);
        EXPECT_LT(Distance(top.object.Position(), top.initialPosition), 0.01f);
    }
}

TEST(Beyblade, AmongThreeAllStartEquallyFarApart) {
    Arena arena(3);
    const auto home = [&](Player player) { return arena.Top(player).initialPosition; };
    // The starts form an equal-sided triangle around the middle: at distance 1 from it, the sides
    // are 1.73 long.
    for (const auto& [one, other] : {std::pair{RED, BLUE}, {BLUE, GREEN}, {GREEN, RED}})
        EXPECT_NEAR(Distance(home(one), home(other)), home(RED).Length() * std::sqrt(3.0f), 0.01f);
}

TEST(Beyblade, ATopFallsBesideTheTableAtAnySpeed) {
    for (const float speed : {0.3f, 8.0f}) {
        Arena arena(3);
        arena.Put(RED, {2.35f, 0, 0}, {speed, 0, 0});
        // Ends just before the falling top is switched off at 1.5 seconds.
        arena.RunFor(1.4f);
        EXPECT_NEAR(arena.Top(RED).object.Position().x, 2.9f, 0.3f) << speed; // the rim is at 2.4
    }
}

TEST(Beyblade, ThePullGrowsFasterThanTheDistance) {
    // The factor is 1.35 at distance 1 and 1.7 at distance 2, where it gives 2 * 1.7 = 3.4.
    for (const auto& [distance, pull] : {std::pair{1.0f, 1.35f}, {2.0f, 3.4f}}) {
        Arena arena(2);
        Beyblade& top = arena.Top(RED);
        top.potenzaAttrazioneCentro = 1;
        // Without drag, the speed after the first step is just the pull times the length of the
        // step.
        top.myBody->drag = 0;
        arena.Put(RED, {distance, 0, 0});
        arena.RunUntil([&] { return top.myBody->velocity.x != 0; }, 1);
        EXPECT_NEAR(top.myBody->velocity.x, -pull * TheWorld().clock.physicsStep, 1e-4f);
    }
}

TEST(Beyblade, WhoIsRammedFliesFurther) {
    Arena arena(2);
    arena.Put(BLUE, {0, 0, 0});
    arena.Put(RED, {-1.3f, 0, 0}, {4, 0, 0});
    arena.RunFor(0.25f);
    EXPECT_GT(arena.Top(BLUE).myBody->velocity.x, 1 + std::abs(arena.Top(RED).myBody->velocity.x));
}

TEST(Beyblade, TheComputerChasesRedUntilItFalls) {
    Arena arena(1);
    Beyblade& blue = arena.Top(BLUE);
    // At 1 the draw cannot hold blue back, so it aims at red in each step.
    blue.difficolta = 1;
    arena.RunFor(0.1f);
    EXPECT_GT(Dot(blue.direzioneCPU, arena.Top(RED).initialPosition.Normalized()), 0.99f);
    arena.ThrowOut(RED);
    arena.RunFor(0.2f);
    EXPECT_EQ(blue.direzioneCPU, Vec3());
}

TEST(Beyblade, AThumbThatStayedDownSteersFromTheStartOfTheNextTurn) {
    for (const bool staysDown : {true, false}) {
        Arena arena(2);
        const Beyblade& top = arena.Top(RED);
        input->Press(1, ScreenPoint(top.joystick->object, {0, 100}));
        arena.RunFor(0.1f);
        arena.ThrowOut(BLUE);
        arena.RunFor(0.5f);
        if (!staysDown) input->Release(1);
        arena.RunUntil([&] { return arena.rules.playersAlive.size() == 2; }, 1);
        arena.RunFor(0.1f);
        // Rinasci has stopped the top, so a speed along z, where the stick's y goes, comes from
        // steering in the new turn.
        EXPECT_EQ(top.myBody->velocity.z > 0.5f, staysDown);
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::Beyblade
