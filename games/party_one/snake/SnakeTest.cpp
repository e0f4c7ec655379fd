/*
 * Plays matches through the real controller and checks scores, survivors, new rounds, growth,
 * wrapping and steering. A test brings about a death either by putting a head onto another object,
 * which needs some frames for the contact to be noticed, or by calling the controller's collision
 * handler, which skips the physics. RunFor and RunUntil let the game go on between a deed and its
 * check. The waiting times in the tests rest on the steady beat that Match sets up, so a change
 * there shifts the expected segment counts.
 */
#include "games/party_one/snake/Snake.h"
#include "frames/TestGame.h"

namespace Ostrevan::Brisolas::Snake {

// A match that has just begun, with one beat a second. Left alone, the snakes keep to their lanes.
struct Match : TestGame {
    // Members are built after the base class and in this order, so rules must stay ahead of the
    // snakes that are read from it.
    ControllerSnake& rules = At<ControllerSnake>();
    Snake &red = *rules.serpentRed, &blue = *rules.serpentBlue, &green = *rules.serpentGreen;

    explicit Match(int players = 2, TestMatch match = {}) : TestGame("Snake", players, match) {
        // The curve is 1 at both ends, so the beat does not quicken as a round goes on.
        rules.curveTickMedium = Curve({{0, 1}, {1, 1}});
        RunUntil([&] { return rules.canTap; });
    }
    // Only moves the head. Run the match on for a moment before looking at the outcome.
    void Crash(Snake& snake, const Object& into) { snake.object.SetPosition(into.Position()); }
    long long Score(const Snake& snake) const { return rules.GetPunteggioGiocatore(snake.giocatore); }
    // Call it before the new round begins: it notes the present start time and waits for a later
    // one.
    void AwaitNewRound() {
        const double start = rules.gameStartTime;
        RunUntil([&] { return rules.gameStartTime > start; }, 3);
    }
};

TEST(Snake, WhoScoresAndWhoDies) {
    using enum Player;
    // Here points is the score expected of red, and left the number of snakes still alive. Blue is
    // expected to have none in any row, and the runner dies in every one. In the last row BLUE2
    // hits RED2 and the point shows in red's score.
    const struct {
        const char* what;
        int players;
        float after;
        Player runner, other;
        bool intoHead;
        int points;
        std::size_t left;
    } cases[] = {
        {"another's body", 2, 1.9f, BLUE, RED, false, 1, 1},
        {"its own body", 2, 1.9f, RED, RED, false, 0, 1},
        {"too early", 2, 0.05f, BLUE, RED, false, 0, 1},
        {"two heads", 2, 1.9f, BLUE, RED, true, 0, 0},
        {"the partner's body", TEAM_MATCH, 1.9f, RED2, RED, false, 0, 3},
        {"a rival's partner's body", TEAM_MATCH, 1.9f, BLUE2, RED2, false, 1, 3},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.what);
        Match match(test.players);
        match.RunFor(test.after);
        Snake &runner = *match.rules.playersSnakes[test.runner],
              &other = *match.rules.playersSnakes[test.other];
        match.Crash(runner, test.intoHead ? other.object : *other.listaPezziAggiunti.back());
        match.RunFor(0.06f);
        EXPECT_EQ(match.Score(match.red), test.points);
        EXPECT_EQ(match.Score(match.blue), 0);
        EXPECT_FALSE(match.rules.IsAlive(runner));
        EXPECT_EQ(match.rules.snakesAlive.size(), test.left);
        // With one snake left the round is decided and the survivor stands still; with three left
        // they all keep moving.
        for (const Ref<Snake>& snake : match.rules.snakesAlive)
            EXPECT_EQ(snake->canUpdateMovement, test.left > 1);
    }
}

TEST(Snake, EveryHeadStartsWholeOnTheScreenWhereItsHoleWas) {
    for (const int players : {1, 2, 3, 4, TEAM_MATCH}) {
        Match match(players);
        for (const Ref<Snake>& snake : match.rules.snakesPlaying) {
            SCOPED_TRACE(std::to_string(players) + " players, " + std::string(NameOf(snake->Seat())));
            const Vec3 head = snake->object.Position();
            EXPECT_LT(Distance(head, snake->object.Parent()->Find("Marker")->Position()), 0.2f);
            // Looks a little to the left and right of the head's centre, so a head cut off by the
            // side of the screen fails too.
            for (const float side : {-0.7f, 0.7f}) {
                const float seen = Camera::Main()->WorldToViewport(head + Vec3(side, 0, 0)).x;
                EXPECT_TRUE(seen > 0 && seen < 1);
            }
        }
    }
}

TEST(Snake, OppositeSeatsStartAlike) {
    using enum Player;
    Match match(TEAM_MATCH);
    for (const auto& [seat, opposite] : {std::pair(RED, BLUE), {YELLOW, GREEN}, {RED2, BLUE2}}) {
        const Vec3 start = match.rules.StartOf(*match.rules.playersSnakes[seat]);
        const Vec3 across = match.rules.StartOf(*match.rules.playersSnakes[opposite]);
        // Opposite starts mirror each other through the origin, so they add up to nothing: (3, -4)
        // and (-3, 4) would pass.
        EXPECT_LT((start + across).Length(), 0.001f) << NameOf(seat);
    }
}

// Blue dies by contact, green by a direct call, and red after it is already the last one left.
// These overlapping endings must still lead to a single new round.
TEST(Snake, SeveralDeathsBeginOneNewRoundWithWholeSnakes) {
    Match match(3);
    for (int round = 1; round <= 2; ++round) { // the second with segments that have been used
        match.RunFor(2.9f);
        ASSERT_EQ(match.rules.snakesAlive.size(), 3u);
        // A faded segment that comes back into use must be opaque again and able to be hit.
        for (const Ref<Object>& piece : match.blue.listaPezziAggiunti) {
            EXPECT_EQ(SpriteOf(*piece).color.a, 1);
            EXPECT_TRUE(piece->Get<Collider>()->IsActive());
        }
        match.Crash(match.blue, *match.red.listaPezziAggiunti.back());
        match.rules.SnakeHitSnakeBody(match.green, match.green);
        match.RunUntil([&] { return match.rules.snakesAlive.size() == 1; }, 0.1f);
        match.rules.SnakeHitSnakeBody(match.red, match.red);
        match.AwaitNewRound();
        const double start = match.rules.gameStartTime;
        // Only blue's crash into red's body earns a point, one in each round; green and red run
        // into themselves.
        EXPECT_EQ(match.Score(match.red), round);
        EXPECT_EQ(match.rules.runningAnimations, 0);
        EXPECT_EQ(match.blue.listaPezziAggiunti.size(), 1u);
        EXPECT_NEAR(match.red.object.Position().x, 0, 0.001f);
        EXPECT_NEAR(Distance(match.red.object.Position(), match.red.snakeBody->object.Position()), 2.5f,
                    0.1f);
        // If a second ending were still pending, the start time would change again in this short
        // while.
        match.RunFor(0.06f);
        EXPECT_EQ(match.rules.gameStartTime, start);
    }
}

TEST(Snake, TheLastPointFadesTheLoserFromTheTailAndBeginsNoRound) {
    Match match;
    // One point now wins the match, so the next death ends it instead of leading to another round.
    match.rules.punteggioPerVincere = 1;
    match.RunFor(2.5f);
    match.rules.SnakeHitSnakeBody(match.blue, match.red);
    match.RunFor(0.15f);
    // So soon after the death the last segment has gone while the first is still whole, which
    // shows the direction of the fade.
    EXPECT_EQ(SpriteOf(*match.blue.listaPezziAggiunti.back()).color.a, 0);
    EXPECT_EQ(match.blue.primoPezzo->color.a, 1);
    match.RunFor(2);
    EXPECT_TRUE(match.host.hasEnded);
    EXPECT_FALSE(match.red.canUpdateMovement);
    EXPECT_EQ(match.rules.snakesAlive.size(), 1u);
}

TEST(Snake, AnEmptyPoolSkipsTheGrowth) {
    Match match;
    match.red.poolCorpo->canExpand = false;
    match.red.poolCorpo->oggettiPool.resize(1);
    match.RunFor(3.1f);
    // Red starts with one segment and gets the single one its pool can give: 1 + 1 = 2. Blue grows
    // on each of three beats: 1 + 3 = 4.
    EXPECT_EQ(match.red.listaPezziAggiunti.size(), 2u);
    EXPECT_EQ(match.blue.listaPezziAggiunti.size(), 4u);
}

TEST(Snake, ACornerWrapsBothAxesInOneStep) {
    Match match;
    const Rect area = match.rules.WrapArea();
    // Past the edge in x and exactly on it in y, so both axes are due to wrap together.
    match.red.object.SetPosition(area.Max() + Vec2(0.1f, 0));
    match.RunUntil([&] { return match.red.object.Position().x < 0; }, 0.1f);
    EXPECT_LT(Distance(match.red.object.Position().xy(), area.min), 0.001f);
}

TEST(Snake, TheSurvivorFadesInAndItsThumbSteersInTheNextRoundToo) {
    Match match;
    // The thumb is put down to the left of the joystick's centre and never lifted, so it is still
    // held when the next round begins.
    input->Press(0, ScreenPoint(match.red.gameJoystick->object, {-110, 0}));
    match.RunFor(0.5f);
    match.rules.SnakeHitSnakeBody(match.blue, match.blue);
    match.AwaitNewRound();
    EXPECT_EQ(match.red.testa->color.a, 0);
    // The new round starts facing up in spite of the thumb; the turn to the left comes after it.
    EXPECT_GT(match.red.object.Up().y, 0.99f);
    match.RunFor(0.6f);
    EXPECT_LT(match.red.object.Up().x, -0.8f);
}

TEST(Snake, TheHardComputerGoesAgainstRedsHeading) {
    Match match(1, {.difficulty = Difficulty::Hard});
    match.red.object.SetRotation(Quat::UpAlong({1, 0}));
    // With no time to wait between changes of direction, the computer decides at once.
    match.blue.sogliaSecondiCambioDirezione = 0;
    match.RunFor(0.04f);
    EXPECT_LT(Distance(match.blue.wantedDirezione, {-1, 0}), 0.001f);
    EXPECT_GT(match.blue.direzione.x, -0.5f) << "it eases there";

    match.rules.impostazioneDifficolta = Difficolta::ExtraHard;
    match.red.object.SetRotation(Quat::UpAlong({0, 1}));
    match.RunFor(1);
    // Under the Hard rule blue would now turn down, against red's new heading. It keeps going left
    // instead.
    EXPECT_LT(Distance(match.blue.direzione, {-1, 0}), 0.05f) << "no other level has a rule";
}

} // namespace Ostrevan::Brisolas::Snake
