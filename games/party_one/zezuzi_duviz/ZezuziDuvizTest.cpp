/*
 * Plays short matches with simulated fingers and hand-placed pieces, and checks who scores, whose
 * turn follows, which presses shoot and how the computer finds its kicks. Match starts the game
 * with a chosen beginner and holds the helpers. A test sets positions or presses, lets game time
 * run, then reads the controller and the discs. Disc 0 belongs to the bottom side and disc 5 to
 * the top side, but the player who owns a side can change from turn to turn.
 */
#include "frames/TestGame.h"
#include "games/party_one/zezuzi_duviz/SoccerBall.h"
#include "games/party_one/zezuzi_duviz/SoccerBot.h"
#include "games/party_one/zezuzi_duviz/SoccerController.h"
#include "games/party_one/zezuzi_duviz/SoccerGoal.h"
#include "games/party_one/zezuzi_duviz/SoccerPlayer.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

struct Match : TestGame {
    // Bound once the TestGame base is built, so game already exists. The ball is reached through
    // soccer and has to stay declared after it.
    SoccerController& soccer = *game.Get<SoccerController>();
    SoccerBall& ball = *soccer.ball;

    Match(int players, Player first, Difficulty difficulty = Difficulty::Medium)
        : TestGame("ZezuziDuviz", players, difficulty) {
        host.LetBegin(first);
        RunFor(1);
    }
    SoccerPlayer& Disc(int index) { return *soccer.players.at(std::size_t(index)); }
    void ClearPitch() {
        for (int i = 0; i < 10; ++i) Put(Disc(i).object, {5.0f + float(i), 0});
    }
    void Put(Object& piece, Vec2 place) { piece.SetPosition(place); }
    // Drags from a disc and lets go.
    void Shoot(int disc, Vec2 drag) {
        const Vec2 from = Disc(disc).position();
        // Converts anew at each call, because the zoom changes during a drag and the same place
        // then has another screen point.
        const auto point = [&](Vec2 place) { return soccer.mainCamera->WorldToScreen(place).xy(); };
        input->Press(1, point(from));
        Frame();
        input->Move(1, point(from + drag));
        Frame();
        input->Move(1, point(from + drag)); // the camera has zoomed out
        Frame();
        input->Release(1);
        Frame();
    }
    // One digit for each seat, joined without a gap, so "0322" reads as four scores. This works as
    // long as a score stays below ten, and three goals end a match.
    std::string Scores() {
        std::string text;
        for (const Player player : host.GetPlayersPlaying())
            text += std::to_string(soccer.GetPlayerScore(player));
        return text;
    }
};

// A press beside the middle already lies up to half a unit from the disc's position, and that
// distance must not count as a drag. The velocity has to be exactly zero, not just small.
TEST(ZezuziDuviz, AStillTapNeverShoots) {
    Match match(2, Player::RED);
    for (const float fromMiddle : {0.0f, 0.42f, 0.5f}) {
        match.Tap(
            match.soccer.mainCamera->WorldToScreen(match.Disc(0).position() + Vec2(fromMiddle, 0)).xy());
        EXPECT_TRUE(match.Disc(0).myBody->velocity == Vec2()) << fromMiddle;
    }
}

TEST(ZezuziDuviz, AThumbOnADiscGivesWayAndShootsNothing) {
    // Another id than the 1 that Shoot uses, so that both fingers can be down at once.
    constexpr int thumb = 7;
    Match match(2, Player::RED);
    const auto edge = [&](float fromMiddle) {
        return match.soccer.mainCamera->WorldToScreen(match.Disc(0).position() + Vec2(fromMiddle, 0)).xy();
    };
    input->Press(thumb, edge(0.4f));
    match.RunFor(2);
    input->Move(thumb, edge(0.5f)); // stirs
    match.RunFor(0.5f);
    EXPECT_FALSE(match.Disc(0).IsPulled());
    input->Release(thumb);
    match.RunFor(0.1f);
    EXPECT_TRUE(match.Disc(0).myBody->velocity == Vec2());

    // This time the thumb stays down to the end, and disc 1 must still obey the other finger while
    // disc 0 keeps still.
    input->Press(thumb, edge(0.2f));
    match.RunFor(0.5f);
    match.Shoot(1, {0, -1});
    EXPECT_GT(match.Disc(1).myBody->velocity.Length(), 0);
    EXPECT_TRUE(match.Disc(0).myBody->velocity == Vec2());
}

TEST(ZezuziDuviz, AHandThatComesDownWithTheFingerTakesNoDiscFromIt) {
    Match match(2, Player::RED);
    const auto at = [&](int disc, Vec2 way = {}) {
        return match.soccer.mainCamera->WorldToScreen(match.Disc(disc).position() + way).xy();
    };
    input->Press(1, at(0));
    match.RunFor(0.1f);
    // Finger 2 lands on another disc of the same side and is never lifted. The drag of finger 1
    // must go on and shoot disc 0 all the same.
    input->Press(2, at(1));
    match.RunFor(0.1f);
    input->Move(1, at(0, {0, -1}));
    match.RunFor(0.1f);
    input->Release(1);
    match.RunFor(0.1f);
    EXPECT_GT(match.Disc(0).myBody->velocity.Length(), 0);
}

TEST(ZezuziDuviz, GoalsCountForTheShooterAndOwnGoalsForTheOthers) {
    struct Case {
        int players;
        Player shooter;
        bool intoTopGoal;
        std::string scores; // in the order of the seats: RED, BLUE, GREEN, YELLOW, RED2, BLUE2
        Player next, ownerOfBottom, ownerOfTop;
    };
    using enum Player;
    // When BLUE sends the ball into the top goal in a match of four, that is an own goal: RED,
    // GREEN and YELLOW get a point each, hence "1011", and BLUE has the next turn. In a team match
    // the seats are RED, BLUE, RED2 and BLUE2, so "1010" is one point for both members of the red
    // team.
    const Case cases[] = {
        {2, RED, true, "10", BLUE, RED, BLUE},
        {2, RED, false, "01", RED, RED, BLUE},
        {2, BLUE, false, "01", RED, RED, BLUE},
        {3, GREEN, true, "100", GREEN, RED, BLUE},
        {4, YELLOW, true, "0001", GREEN, RED, GREEN},
        {4, BLUE, true, "1011", BLUE, YELLOW, BLUE},
        {4, GREEN, false, "0010", RED, RED, BLUE},
        {TEAM_MATCH, RED2, true, "1010", BLUE2, RED, BLUE},
        {TEAM_MATCH, BLUE2, true, "1010", BLUE2, RED, BLUE},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << c.players << " players, " << NameOf(c.shooter));
        Match match(c.players, c.shooter);
        // Read before the pitch is cleared, to check later that the disc is back where it began.
        const Vec2 home = match.Disc(0).position();
        match.ClearPitch();
        match.Put(match.Disc(0).object, {1, 1});
        match.Put(match.ball.object, {0, c.intoTopGoal ? 3.0f : -3.0f});
        // No disc is shot. The ball gets its speed directly, and the goal is credited by whose
        // turn it is.
        match.ball.myBody->velocity = {0, c.intoTopGoal ? 6.0f : -6.0f};
        match.RunFor(1);
        EXPECT_EQ(match.Scores(), c.scores);
        // The score is in after one second, but the new turn and the return of the pieces need
        // longer.
        match.RunFor(2);
        EXPECT_EQ(match.soccer.currentPlayer, c.next);
        EXPECT_EQ(match.Disc(0).player, c.ownerOfBottom);
        EXPECT_EQ(match.Disc(5).player, c.ownerOfTop);
        EXPECT_EQ(match.Disc(0).position(), home);
        EXPECT_LT(match.ball.position().Length(), 0.001f);
        EXPECT_TRUE(match.soccer.canTap());
        EXPECT_EQ(match.Lines(), "");
    }
}

TEST(ZezuziDuviz, TheFirstWithThreeGoalsWins) {
    // With four players each own goal of RED gives the three others a point. The third one brings
    // BLUE to 3 and ends the match before GREEN and YELLOW get theirs, so the result is "0322" and
    // not "0333", with a single victory.
    for (const auto& [players, scores] : {std::pair(2, "03"), {4, "0322"}}) {
        Match match(players, Player::RED);
        for (int goal = 1; goal <= 3; ++goal) {
            EXPECT_FALSE(match.host.hasEnded);
            match.Put(match.ball.object, {0, -4.3f}); // an own goal of RED, who then kicks off again
            match.RunFor(3);
        }
        EXPECT_TRUE(match.host.hasEnded);
        EXPECT_EQ(match.host.victories, 1);
        EXPECT_EQ(match.Scores(), scores);
    }
}

TEST(ZezuziDuviz, OnlyTheOneWhoseTurnItIsShoots) {
    Match match(4, Player::BLUE);
    const auto speed = [&](int disc) { return match.Disc(disc).myBody->velocity.Length(); };
    // Disc 0 is on the bottom side, and BLUE plays the top one, so this drag must do nothing.
    match.Shoot(0, {0, -1});
    EXPECT_EQ(speed(0), 0);
    match.Shoot(5, {0, 0.4f}); // not far enough
    EXPECT_EQ(speed(5), 0);
    EXPECT_TRUE(match.soccer.canTap());

    match.Put(match.ball.object, {0, -1}); // out of the way
    // Force divided by mass is the speed of a full shot. A drag of 2 units must not exceed it, and
    // the tolerance of 5 percent leaves room for what is lost in the frame after the release.
    const float fullSpeed = match.Disc(5).maxThrowForce / match.Disc(5).myBody->mass;
    match.Shoot(5, {2, 0}); // farther than counts
    EXPECT_NEAR(speed(5), fullSpeed, 0.05f * fullSpeed);
    EXPECT_FALSE(match.soccer.canTap());
    // Long enough for the disc to come to rest, which has to happen before the turn passes on.
    match.RunFor(8);
    EXPECT_EQ(match.soccer.currentPlayer, Player::YELLOW);
    EXPECT_EQ(match.Disc(0).player, Player::YELLOW);
    EXPECT_TRUE(match.soccer.canTap());
    for (int disc = 0; disc < 10; ++disc) EXPECT_EQ(speed(disc), 0);
}

// Also when there is hardly any room for them.
TEST(ZezuziDuviz, DiscsComeOutOfTheGoal) {
    for (const bool isFull : {false, true}) {
        Match match(2, Player::RED);
        // Both corners of the area become one point, so there is no free place to find in it.
        if (isFull) match.soccer.goalTop->areaTopRight = match.soccer.goalTop->areaBottomLeft;
        for (const int disc : {0, 7}) match.Put(match.Disc(disc).object, {disc == 0 ? -0.5f : 0.5f, 4.1f});
        // Called directly in place of a real shot, to run what follows a throw with the discs
        // already in the goal.
        match.soccer.HandleThrow();
        match.RunFor(2);
        EXPECT_EQ(match.soccer.currentPlayer, Player::BLUE);
        EXPECT_TRUE(match.soccer.goalTop->GetPlayersBehindEdge().empty());
        for (const int disc : {0, 7}) EXPECT_TRUE(match.Disc(disc).myCollider->IsEnabled());
        // Without room the discs may overlap, so only the roomy case checks that the circle around
        // disc 7 holds nothing but the disc itself.
        if (isFull) continue;
        EXPECT_EQ(physics->InCircle(match.Disc(7).position(), match.Disc(7).radius).size(), 1);
    }
}

TEST(ZezuziDuviz, TheComputerFindsTheWayToTheGoal) {
    struct Case {
        bool isDirect; // or over a wall
        Vec2 disc, defender;
    };
    // First the disc is straight above the ball in the middle and the defender far to the side, so
    // a direct kick exists. Then the disc is off to the left and the defender below the ball,
    // which leaves only kicks over a wall.
    for (const Case& c : {Case{true, {0, 2}, {1.8f, 2}}, Case{false, {-1.3f, 1.2f}, {0, -1.2f}}}) {
        SCOPED_TRACE(c.isDirect);
        Match match(1, Player::RED, Difficulty::Hard);
        match.ClearPitch();
        match.Put(match.Disc(5).object, c.disc);
        match.Put(match.Disc(0).object, c.defender);
        match.RunFor(0.1f);
        SoccerBot& bot = *match.soccer.bot;
        EXPECT_EQ(!bot.GetDirectKickList().empty(), c.isDirect);
        EXPECT_FALSE(bot.GetWallKickList().empty());
        // Disc 5 is the only one of its side left on the pitch, so its wall kicks must be the
        // whole list.
        EXPECT_EQ(bot.GetPlayerWallKicks(match.Disc(5)).size(), bot.GetWallKickList().size());
        match.soccer.currentPlayer = Player::BLUE;
        bot.Play();
        match.RunFor(4);
        EXPECT_EQ(match.soccer.GetPlayerScore(Player::BLUE), 1);
    }
}

TEST(ZezuziDuviz, LeavingInTheMiddleOfAShotLeavesNothingBehind) {
    Match match(2, Player::RED);
    match.Shoot(0, {0, -1});
    match.RunFor(0.1f);
    // The threshold belongs to the shared physics and is low only while a shot runs. If the
    // destroyed game left it so, whatever is played next would bounce differently.
    EXPECT_LT(physics->bounceThreshold, 0.01f);
    match.game.Destroy();
    match.RunFor(5);
    EXPECT_EQ(physics->bounceThreshold, 1);
    EXPECT_FALSE(*SoccerController::instance);
    // A second copy must start normally, which shows that no state of the first one lingers.
    Object& again = templates->Load("ZezuziDuviz")->Copy();
    match.RunFor(1);
    EXPECT_TRUE(again.Get<SoccerController>()->canTap());
    EXPECT_EQ(match.Lines(), "");
}

} // namespace Ostrevan::Brisolas::ZezuziDuviz
