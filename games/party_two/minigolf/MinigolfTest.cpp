/*
 * Plays whole matches of the real game through simulated touches and checks scores, order of
 * players and the state of the ball. Match starts a game, picks who begins and returns once the
 * ball can be taken, so each test opens with a shot ready. Shoot and Miss act as a player would,
 * and AwaitStop and AwaitAim then run the frames until the turn is over or the next may begin.
 * Scores packs the points into one string for comparing. Some tests also reach into the controller
 * to set up cases that are hard to play.
 */
#include "frames/TestGame.h"
#include "games/party_two/minigolf/ControllerMinigolf.h"
#include "games/party_two/minigolf/VentoMinigolf.h"

#include <set>

namespace Ostrevan::Brisolas::Minigolf {

struct Match : TestGame {
    // Both references point into the running game, so they are good only as long as this Match.
    ControllerMinigolf& golf = *game.Get<ControllerMinigolf>();
    Body& ball = *golf.pallinaRigid;

    Match(int players, Player first, const TestMatch& match = {}) : TestGame("Minigolf", players, match) {
        host.LetBegin(first);
        AwaitAim();
    }
    void AwaitAim() {
        // The end of the match counts too, since after the last shot the ball is not offered
        // again.
        RunUntil([&] { return golf.touchablePallina->IsEnabled() || host.hasEnded; });
    }
    void AwaitStop() {
        // BloccaPalla clears `hasTurn` when the ball is stopped, which may be before the next
        // player can aim.
        RunUntil([&] { return !golf.currentPlayer->hasTurn; });
    }
    // Takes an offset from the ball in world units, so tests need not know where the tee is or how
    // large the screen is.
    Vec2 Point(Vec2 fromBall) { return Camera::Main()->WorldToScreen(ball.Position() + fromBall).xy(); }
    void Pull(Vec2 drag) {
        input->Press(1, Point({}));
        // A frame of its own lets the game take hold of the ball before the finger moves.
        Frame();
        input->Move(1, Point(drag));
        Frame();
    }
    void Shoot(Vec2 drag) {
        Pull(drag);
        input->Release(1);
        Frame();
    }
    // From rail to rail.
    void Miss() {
        Shoot({1.4f, 0});
        AwaitStop();
    }
    std::string Scores() {
        std::string text;
        // One digit for each seat, in this order: "0100" is a single point for BLUE. In a team
        // match the partners' points appear under RED and BLUE.
        for (const Player seat : {Player::RED, Player::BLUE, Player::GREEN, Player::YELLOW})
            text += std::to_string(golf.GetPunteggioGiocatore(seat));
        return text;
    }
};

TEST(Minigolf, EveryCourseIsPlayedOnceInTheSameOrderOfPlayers) {
    using enum Player;
    // The first name in each order is also the one who begins; the rest must follow in the same
    // order on every course.
    const std::pair<int, std::vector<Player>> cases[] = {{2, {RED, BLUE}},
                                                         {3, {GREEN, BLUE, RED}},
                                                         {4, {YELLOW, BLUE, RED, GREEN}},
                                                         {TEAM_MATCH, {RED2, BLUE2, RED, BLUE}},
                                                         {TEAM_MATCH, {BLUE, RED2, BLUE2, RED}}};
    for (const auto& [players, order] : cases) {
        Match match(players, order[0]);
        std::set<std::string> played;
        while (!match.host.hasEnded) {
            const auto& course = match.golf.listaPiste.at(std::size_t(match.golf.pistaCorrente));
            // Inserting fails if the name is already there, so a course that comes twice stops the
            // test.
            ASSERT_TRUE(played.insert(course->object.name).second);
            for (const Player shooter : order) {
                ASSERT_EQ(match.golf.currentPlayer->GetPlayer(), shooter) << players;
                // The ball has to lie on the shooter's own half, the upper one for seats at the
                // top.
                EXPECT_EQ(match.ball.Position().y > 0, PlayerMethods::SitsAtTheTop(shooter));
                match.Miss();
                match.AwaitAim();
            }
        }
        EXPECT_EQ(played.size(), 9u);
        // All have as many points, whoever has missed last.
        Character::Each(match.game, [](const Character& golfer) {
            EXPECT_TRUE(golfer.mood == Face::Mood::Cheer || !golfer.object.IsActive());
        });
    }
}

TEST(Minigolf, AMissScoresForTheOthers) {
    // A miss by GREEN among three gives RED and BLUE a point each, "1100". In a team match BLUE2's
    // miss gives only one, to RED.
    const std::tuple<int, Player, const char*> cases[] = {{2, Player::RED, "0100"},
                                                          {3, Player::GREEN, "1100"},
                                                          {4, Player::BLUE, "1011"},
                                                          {TEAM_MATCH, Player::BLUE2, "1000"},
                                                          {TEAM_MATCH, Player::RED, "0100"}};
    for (const auto& [players, shooter, scores] : cases) {
        Match match(players, shooter);
        match.Miss();
        // Makes sure the miss came from too many bounces and not from the ball coming to rest.
        EXPECT_GE(match.golf.rimbalzi, match.golf.rimbalziPrimaDiFermarsi);
        EXPECT_EQ(match.Scores(), scores) << players;
    }
}

TEST(Minigolf, TheDragCountsBetweenItsLimits) {
    // The game is set to limits of 0.7 and 1.4: 0.1 is raised, 1.0 is kept and 2.0 is cut.
    for (const auto& [drag, counts] : {std::pair{0.1f, 0.7f}, {1.0f, 1.0f}, {2.0f, 1.4f}}) {
        Match match(2, Player::RED);
        match.Shoot({drag, 0});
        // Negative because the ball flies against the pull: a drag to the right sends it left.
        EXPECT_NEAR(match.ball.velocity.x, -counts * match.golf.modificatorePotenza, 0.01f);
    }
}

TEST(Minigolf, AHoleWhileBrakingCountsOnceAndOnlyAMissEndsTheGameEarly) {
    Match match(2, Player::RED);
    // One point is now enough to win, yet the hole below must not end the match.
    match.golf.punteggioPerVincere = 1;
    match.Shoot({0, -1.4f});
    match.RunUntil([&] { return match.ball.Position().y > 2; });
    // Reports the bounces by hand, so braking begins while the ball is already well on its way to
    // the hole.
    for (int i = 0; i < match.golf.rimbalziPrimaDiFermarsi; ++i) match.golf.Collisione();
    match.AwaitAim();
    // Had the braking tween still completed, BLUE would have a point as well.
    EXPECT_EQ(match.Scores(), "1000");
    EXPECT_EQ(match.ball.drag, 0);
    EXPECT_FALSE(match.host.hasEnded);
    // BLUE's miss gives RED another point, and this time the match ends, still on the first
    // course.
    match.Miss();
    match.RunFor(3);
    EXPECT_TRUE(match.host.hasEnded);
    EXPECT_EQ(match.golf.currentRound, 0);
}

TEST(Minigolf, AShotWithoutDirectionGivesTheAimBack) {
    Match match(2, Player::RED);
    // Pressing and releasing on the centre gives a zero drag. Two seconds later nobody has scored,
    // and the same player can still shoot.
    match.Shoot({});
    match.RunFor(2);
    EXPECT_EQ(match.Scores(), "0000");
    match.Shoot({0, -1});
    match.AwaitStop();
    EXPECT_EQ(match.Scores(), "1000");
}

TEST(Minigolf, ABallAtRestIsAMiss) {
    Match match(2, Player::RED);
    match.Shoot({0, -1});
    // Halts the ball without a bounce, so only the resting time in OnPhysicsStep can end the turn.
    match.ball.Stop();
    match.AwaitStop();
    EXPECT_EQ(match.Scores(), "0100");
}

TEST(Minigolf, NeitherAnotherFingerNorACallShoots) {
    Match match(2, Player::RED);
    match.Pull({0, -1});
    input->Press(2, match.Point({1, 1}));
    match.RunFor(0.1f);
    // The first finger pulls straight down, so the line's end stays at x = 0 unless the second
    // finger, at x = 1, has taken it over.
    EXPECT_NEAR(match.golf.lineaTraiettoria->points.back().x, 0, 0.01f);
    input->Release(2);
    match.RunFor(0.1f);
    EXPECT_TRUE(match.golf.pallinaPresa);
    // Arrives as a cancelled touch, which must return the ball to the player instead of striking
    // it.
    input->CancelAll(); // as for a call
    match.RunFor(0.1f);
    EXPECT_TRUE(match.golf.touchablePallina->IsEnabled());
    EXPECT_TRUE(match.ball.velocity == Vec2());
}

// On the sixth place of the list the computer shoots a moment later, and the wind has three directions.
TEST(Minigolf, ThePerfectShotHolesEveryCourse) {
    struct Case {
        Difficulty difficulty;
        int place;
        float windAngle, framesASecond;
    };
    for (const Case& each : {Case{Difficulty::Easy, 0, 0, 30}, Case{Difficulty::Medium, 5, 25, 60},
                             Case{Difficulty::Hard, 0, -25, 120}}) {
        // The number of courses is known only once a game runs, so `courses` starts at 1 and is
        // corrected in the first pass.
        for (std::size_t index = 0, courses = 1; index < courses; ++index) {
            Match match(1, Player::RED, {.difficulty = each.difficulty});
            ControllerMinigolf& golf = match.golf;
            courses = golf.listaPiste.size();
            // RED's miss gives BLUE, the computer, its first point and passes the turn to it.
            match.Miss();
            golf.ImpostaDifficolta(1);
            const Ref<PistaMinigolf> course = golf.listaPiste[index];
            // The course in play has to leave first, or its obstacles would stand among those of
            // the next.
            if (index > 0) golf.listaPiste[0]->Esci();
            course->Entra();
            golf.pistaCorrente = each.place;
            // Puts the course under test at the wanted place in the list, overwriting the one that
            // was there.
            golf.listaPiste[std::size_t(each.place)] = course;
            match.At("Courses/Breeze/Obstacles/Wind/Air").SetLocalEuler({0, 0, each.windAngle});
            while (match.Scores() == "0100" && match.clock.now < 30) match.Frame(1 / each.framesASecond);
            // The second point must come from the computer's hole. Had it missed, RED would have
            // scored and the text would be "1100".
            EXPECT_EQ(match.Scores(), "0200") << course->object.name << " at " << each.framesASecond;
        }
    }
}

} // namespace Ostrevan::Brisolas::Minigolf
