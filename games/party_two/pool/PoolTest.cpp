/*
 * Runs the pool game in a simulated host and checks who goes on after a shot, what aiming shows,
 * how the computer chooses and how a match ends. PoolGame sets up a match past the break with a
 * chosen shooter. The tests then work on two levels: some call the controller directly to shoot,
 * sink or report a hit, others send touches through the input as a player would. Time moves only
 * when a test runs frames, so a check made too early sees a move that is still open. Tests of the
 * break set numberOfMoves back to 0 themselves.
 */
#include "frames/TestGame.h"
#include "games/party_two/pool/BilliardPocket.h"
#include "games/party_two/pool/ControllerPool.h"
#include "runtime/input/TestStroke.h"

using namespace Ostrevan;
using namespace Ostrevan::Brisolas::Pool;
using Ostrevan::Brisolas::Game::TestGame;
using enum BilliardType;

namespace {
// A game after the break, with a certain player to shoot.
struct PoolGame : TestGame {
    // The base class is constructed before the members, so the game is already in the world when
    // this looks for its controller.
    ControllerPool& pool = *TheWorld().Find<ControllerPool>();

    PoolGame(int players, Player first) : TestGame("Pool", players) {
        host.ShowPlayerStartSelection([](Player) {}); // in place of the one that draws somebody
        RunFor(0.6f);
        pool.OnPlayerStartSelected(first);
        // IsBreak() goes by this count alone, and with 0 the tests would play under the milder
        // rules of the break.
        pool.numberOfMoves = 1;
    }

    std::vector<Billiard*> Balls(BilliardType type) {
        std::vector<Billiard*> balls;
        for (const Ref<Billiard>& ball : pool.AllOf(type)) balls.push_back(ball.Get());
        return balls;
    }
    // Takes the first ball of the type that is not in a pocket yet and hands it to the controller
    // as a pocket would, so nothing has to roll. The return leaves with the void call; the failure
    // at the end is reached only when no such ball remains.
    void Sink(BilliardType type) {
        for (Billiard* ball : Balls(type))
            if (!ball->isScored) return pool.BilliardInPocket(*ball, *game.Find("Table/Pockets/#0"));
        ADD_FAILURE() << "no such ball is left";
    }
    // Puts away all but some balls, so that these have the table for themselves.
    void Clear(std::initializer_list<Billiard*> kept) {
        // The others are only switched off. Their isScored is not touched, so Balls() still
        // returns them, and whatever goes by that flag must be told separately, as the test of the
        // computer's aim does.
        for (const Ref<Billiard>& ball : pool.billiards())
            if (std::ranges::find(kept, ball.Get()) == kept.end()) ball->object.SetActive(false);
    }
};
} // namespace

TEST(Pool, LaysOutTheBallsOfThosePlaying) {
    struct Case {
        int players;
        std::vector<int> colors;
    };
    // The counts are indexed by colour: red, blue, green, yellow. Two against two has the same
    // balls as a match of two, because partners share a colour.
    for (const Case& c : {Case{1, {4, 4, 0, 0}}, Case{2, {4, 4, 0, 0}}, Case{3, {3, 3, 3, 0}},
                          Case{4, {3, 3, 3, 3}}, Case{TEAM_MATCH, {4, 4, 0, 0}}}) {
        SCOPED_TRACE(c.players);
        PoolGame game(c.players, Player::RED);
        const auto& balls = game.pool.billiards();
        EXPECT_EQ(balls.at(0)->type, WHITE);
        EXPECT_EQ(balls.at(1)->type, BLACK);
        for (const BilliardType color : BILLIARDS_OF_PLAYERS) {
            EXPECT_EQ(int(game.Balls(color).size()), c.colors[int(color)]);
            // The score that opens the black ball must equal the balls a colour has: with fewer
            // balls nobody could ever reach it. Colours that are not on the table have no such
            // score to compare.
            if (c.colors[int(color)] > 0) {
                EXPECT_EQ(game.pool.scoreToComplete(), c.colors[int(color)]);
            }
        }
        // With b below a, each pair is measured once and no ball against itself, where the
        // distance of 0 would fail.
        for (std::size_t a = 0; a < balls.size(); ++a)
            for (std::size_t b = 0; b < a; ++b)
                EXPECT_GT(Distance(balls[a]->position(), balls[b]->position()), 2);
    }
}

TEST(Pool, FoulsAndOwnBallsDecideWhoGoesOn) {
    struct Outcome {
        bool isFoul, keepsTurn;
    };
    struct Case {
        const char* what;
        BilliardType firstHit;
        std::vector<BilliardType> sunk;
        Outcome atBreak, later;
        int red, blue;
    };
    constexpr Outcome passes{false, false}, goesOn{false, true}, foul{true, false};
    // Each row holds for the break and for a later shot, with one pair of scores for both: a foul
    // costs the turn but takes no points. For "own and foreign", RED goes on at the break; later
    // the same balls are a foul and the turn passes, yet both colours keep 1 point. A cue ball in
    // a pocket is a foul in either column.
    const Case cases[] = {{"nothing falls", RED, {}, passes, passes, 0, 0},
                          {"an own ball", RED, {RED}, goesOn, goesOn, 1, 0},
                          {"two own balls", RED, {RED, RED}, goesOn, goesOn, 2, 0},
                          {"own and foreign", RED, {RED, BLUE}, goesOn, foul, 1, 1},
                          {"foreign and own", RED, {BLUE, RED}, goesOn, foul, 1, 1},
                          {"only a foreign one", RED, {BLUE}, passes, foul, 0, 1},
                          {"hits a foreign one first", BLUE, {RED}, goesOn, foul, 1, 0},
                          {"hits the black one too early", BLACK, {RED}, goesOn, foul, 1, 0},
                          {"hits nobody's ball first", WHITE, {RED}, goesOn, goesOn, 1, 0},
                          {"the cue ball follows", RED, {RED, WHITE}, foul, foul, 1, 0},
                          {"all at once", BLUE, {BLUE, RED, WHITE}, foul, foul, 1, 1}};
    for (const int players : {2, TEAM_MATCH})
        for (const int movesBefore : {0, 1})
            for (const Case& c : cases) {
                SCOPED_TRACE(testing::Message() << c.what << " after " << movesBefore << " moves");
                // RED2 shoots for the red side, so the red balls are own balls here as well and
                // the table needs no second set of rows.
                const Player shooter = players == 2 ? Player::RED : Player::RED2;
                const Outcome expected = movesBefore == 0 ? c.atBreak : c.later;
                PoolGame game(players, shooter);
                ControllerPool& pool = game.pool;
                // Must come before the hit and the falls, since they are judged by whether this is
                // the break.
                pool.numberOfMoves = movesBefore;
                // No velocity is given in this test, so the cue ball leaves this spot only by
                // falling, and has to be back on it at the end.
                const Vec3 spot = pool.billiardWhite().position();
                // Stands in for a shot, in the order of a real one: the move starts, the first
                // contact is reported, then balls fall. The controller then finds all balls at
                // rest and closes the move on its own.
                pool.PlayerMoveStarted();
                pool.OnFirstBilliardHit(game.Balls(c.firstHit)[0]);
                for (const BilliardType type : c.sunk) game.Sink(type);
                game.RunFor(0.9f);
                EXPECT_EQ(pool.numberOfMoves, movesBefore); // a moment and the fall are waited for
                game.RunFor(0.4f);
                EXPECT_EQ(pool.numberOfMoves, movesBefore + 1);
                EXPECT_EQ(pool.currentPlayerTurn == shooter, expected.keepsTurn);
                // A foul shows one text and a fair shot none, so the count is compared with the
                // flag as 1 or 0.
                EXPECT_EQ(int(game.At("FloatingTexts").AllInChildren<TextRenderer>().size()),
                          expected.isFoul);
                EXPECT_EQ(pool.GetPlayerScore(shooter), c.red);
                EXPECT_EQ(pool.GetPlayerScore(Player::BLUE), c.blue);
                EXPECT_TRUE(pool.billiardWhite().position() == spot);
                EXPECT_FLOAT_EQ(pool.billiardWhite().scale().x, 1.3f);
            }
}

TEST(Pool, ABallIsPrintedRightlyBeforeItsFirstFrame) {
    PoolGame game(2, Player::RED);
    Object& ball = game.At("Models/Red").Copy();
    // No frame runs between this and the check, so the marks have to be right as soon as the ball
    // is active. Running one first would hide a ball that shows all its marks at the start.
    ball.SetActive(true);
    EXPECT_EQ(ball.Find("Marks")->AllInChildren<SpriteRenderer>().size(), 1u); // the others are behind
}

TEST(Pool, OfTwoBallsWithinAStepTheOneThatWasMetFirstCounts) {
    for (const bool isForeignFirst : {false, true})
        for (const float way : {5.0f, 5.2f, 5.4f, 5.6f, 5.8f, 6.0f}) { // wherever steps fall
            PoolGame game(2, Player::RED);
            Billiard &white = game.pool.billiardWhite(), &red = *game.Balls(RED)[0],
                     &blue = *game.Balls(BLUE)[0];
            game.Clear({&white, &red, &blue});
            white.SetPosition({0, 0});
            // The two balls lie 1.05 to either side of the cue ball's way, one of them 0.3 farther
            // up. With way 5 and the foreign ball first, blue is at 5 and red at 5.3. Both
            // contacts may then fall into one physics step, and only their order within it tells
            // which counts.
            red.SetPosition({-1.05f, way + (isForeignFirst ? 0.3f : 0)});
            blue.SetPosition({1.05f, way + (isForeignFirst ? 0 : 0.3f)});
            game.pool.ShootBilliardWhite({0, 7});
            game.RunFor(0.3f);
            EXPECT_EQ(game.pool.hitWrongBilliardFirst, isForeignFirst) << way;
        }
}

TEST(Pool, OfTheBallsThatLieAgainstTheCueBallTheOneThatAShotPushesMostIsHit) {
    // Starting at 15 in steps of 20 keeps clear of 45, where both balls are pushed equally, and of
    // 180 and 270, where a shot just grazes past one of them.
    for (int degrees = 15; degrees < 360; degrees += 20) {
        PoolGame game(2, Player::RED);
        Billiard &white = game.pool.billiardWhite(), &red = *game.Balls(RED)[0], &blue = *game.Balls(BLUE)[0];
        game.Clear({&white, &red, &blue});
        const float touching = white.collider().Bounds().size.x;
        white.SetPosition({0, 0});
        red.SetPosition({touching, 0});
        blue.SetPosition({0, touching});
        // Lets the balls lie in contact for a moment, so that the shot begins with touches that
        // already exist and not with new ones.
        game.RunFor(0.1f);
        game.pool.ShootBilliardWhite(Rotated({1, 0}, float(degrees)));
        game.RunFor(0.1f);
        // Red lies at 0 degrees and blue at 90, and the ball nearer to the direction of the shot
        // counts. At 35 degrees that is red, at 55 blue. At 275 the shot still leans a little
        // towards red, at 175 a little towards blue. From 195 to 255 it leads away from both, and
        // touching them is no hit.
        const Billiard* expected = degrees < 45 || degrees > 270 ? &red : degrees < 180 ? &blue : nullptr;
        EXPECT_EQ(game.pool.billiardWhiteControl()._firstBilliardHit.Get(), expected) << degrees;
        // A shot that leads away from both has no first hit, and so must not be noted as a wrong
        // one either.
        EXPECT_EQ(game.pool.hitWrongBilliardFirst, expected == &blue) << degrees;
    }
}

TEST(Pool, TheSightCrossesOutABallThatLiesAgainstTheCueBallOnlyWhereAShotPushesIt) {
    PoolGame game(2, Player::RED);
    Billiard &white = game.pool.billiardWhite(), &blue = *game.Balls(BLUE)[0];
    game.Clear({&white, &blue});
    white.SetPosition({0, 0});
    blue.SetPosition({0, white.collider().Bounds().size.x});
    game.RunFor(0.1f);
    const Vec2 ball = ScreenPoint(white.object);
    input->Press(1, ball);
    for (int degrees = 0; degrees < 360; degrees += 20) { // from straight at it
        // The finger goes opposite to the shot: at 0 degrees it is 100 pixels below the cue ball,
        // and the shot goes up into the blue ball.
        input->Move(1, ball - Rotated({0, 100}, float(degrees)));
        game.RunFor(0.05f);
        EXPECT_TRUE(game.pool.isDragging);
        // At 80 degrees the shot still pushes the blue ball a little, at 100 it leaves it behind.
        // The steps of 20 never land on 90 or 270, where it would only graze.
        EXPECT_EQ(game.pool.divieto->IsActiveSelf(), degrees < 90 || degrees > 270) << degrees;
    }
    game.pool.numberOfMoves = 0;
    // The same pull as at 0 degrees, which was crossed out a moment ago, so that the break is the
    // only difference.
    input->Move(1, ball - Vec2(0, 100));
    game.RunFor(0.05f);
    EXPECT_FALSE(game.pool.divieto->IsActiveSelf()) << "the break may hit any ball";
}

TEST(Pool, TheSightOfTheComputerAppearsWhereItWillHitSomething) {
    PoolGame game(1, Player::BLUE);
    const Object& sight = *game.pool.mirino;
    game.RunUntil([&] { return sight.IsActive(); });
    // Checked in the first frame that shows the ring. A ring that is switched on before it is
    // placed would look right a frame later.
    EXPECT_NE(sight.Position(), Vec3()) << "its pull begins at nothing";
}

TEST(Pool, TheCueBallMayComeBackOntoAnother) {
    PoolGame game(2, Player::RED);
    ControllerPool& pool = game.pool;
    Billiard &white = pool.billiardWhite(), &red = *game.Balls(RED)[0];
    game.Clear({&white, &red});
    // Goes by the cue ball's spot, so it has to be done before the next line moves the cue ball
    // away. The red ball then lies 0.5 from where the cue ball returns, much closer than two balls
    // can lie.
    red.SetPosition(white.position() + Vec3(0, 0.5f));
    white.SetPosition({0, 0});
    pool.PlayerMoveStarted();
    game.Sink(WHITE);
    game.RunFor(1.5f);
    EXPECT_EQ(pool.currentPlayerTurn, Player::BLUE);
    EXPECT_GT(Distance(white.position(), red.position()), 1.95f);
    // That BLUE begins with a ball against a red one is nobody's foul.
    pool.PlayerMoveStarted();
    pool.ShootBilliardWhite({0, -1});
    // With an own ball sunk BLUE keeps the turn unless a foul was noted. If the contact with the
    // red ball counted as a first hit, the turn would go to RED and the last check would fail.
    game.Sink(BLUE);
    game.RunFor(5);
    // 1 from the set-up, then RED's foul and BLUE's shot.
    EXPECT_EQ(pool.numberOfMoves, 3);
    EXPECT_EQ(pool.currentPlayerTurn, Player::BLUE);
}

TEST(Pool, TheBlackBallEndsTheGame) {
    struct Case {
        int players;
        Player shooter;
        int score; // of the shooter before
        std::vector<int> scores;
    };
    // The scores are those after the black ball, by colour. Who has completed a colour gets one
    // more point: RED goes from 4 to 5. Who sinks it too early drops to 0 and each opponent gets
    // 1: GREEN with 2 of 3 leaves red and blue with 1 each. In two against two the score belongs
    // to the side, so RED2's mistake gives blue 1.
    for (const Case& c :
         {Case{2, Player::RED, 4, {5, 0, 0, 0}}, Case{2, Player::RED, 3, {0, 1, 0, 0}},
          Case{3, Player::GREEN, 2, {1, 1, 0, 0}}, Case{4, Player::YELLOW, 3, {0, 0, 0, 4}},
          Case{4, Player::BLUE, 0, {1, 0, 1, 1}}, Case{TEAM_MATCH, Player::BLUE2, 4, {0, 5, 0, 0}},
          Case{TEAM_MATCH, Player::RED2, 1, {0, 1, 0, 0}}}) {
        SCOPED_TRACE(NameOf(c.shooter));
        PoolGame game(c.players, c.shooter);
        // The score alone decides whether the black ball is allowed, so no coloured balls have to
        // fall first.
        game.host.UpdateScore(c.shooter, c.score);
        game.Sink(BLACK);
        EXPECT_TRUE(game.host.hasEnded);
        for (const BilliardType color : BILLIARDS_OF_PLAYERS)
            EXPECT_EQ(game.pool.GetPlayerScore(OwnerOf(color)), c.scores[int(color)]);
        game.RunFor(2);
        EXPECT_EQ(game.pool.numberOfMoves, 1); // nobody goes on
    }
}

TEST(Pool, TheTableTurnsToWhoBegins) {
    PoolGame game(3, Player::GREEN);
    // Read before a frame has passed, while the table still lies as it was laid out. Half a turn
    // about the middle takes each position to its negative, which is what the check below expects.
    const Vec3 black = game.pool.billiardBlack().position();
    EXPECT_FALSE(game.pool.isInputReady); // a quick shot would come from a table in motion
    game.RunFor(0.5f);
    EXPECT_TRUE(game.pool.isInputReady);
    EXPECT_LT(Distance(game.pool.billiardBlack().position(), -black), 0.01f);
    // The spot for the cue ball has to turn with the table, or after a foul the ball would come
    // back at the wrong end.
    EXPECT_TRUE(game.pool.billiardWhiteInitialPosition == game.pool.billiardWhite().position());
    EXPECT_GT(game.pool.billiardWhiteInitialPosition.y, 5);
}

TEST(Pool, AShotIsPulledBackFromTheCueBall) {
    PoolGame game(2, Player::RED);
    const Camera& camera = *Camera::Main();
    const Vec3 ball = game.pool.billiardWhite().position();
    // Converted anew at each call, because the camera widens during a pull and the same pixel
    // would then mean another place on the table. So the finger stays 3 below the ball however
    // wide the view is.
    const auto pull = [&](int finger, Vec3 way) {
        input->Move(finger, camera.WorldToScreen(ball + way).xy());
    };
    // One finger wants to leave, the other brushes the screen at the far seat.
    for (const Vec2 point : {ScreenPoint(game.At("InGame/Exit")), camera.WorldToScreen({0, 19}).xy()}) {
        input->Press(1, point);
        game.Frame();
        pull(1, {0, -3});
        game.RunFor(0.1f);
        EXPECT_FALSE(game.pool.isDragging);
        input->Release(1);
        game.Frame();
    }

    input->Press(1, camera.WorldToScreen(ball).xy());
    game.Frame();
    input->Press(2, camera.WorldToScreen(ball + Vec3(5, 5)).xy()); // somebody leans on the table
    for (int i = 0; i < 60; ++i) {
        pull(1, {0, -3});
        // The second finger changes its place in each frame, so that it keeps sending movements
        // while the first one aims.
        pull(2, {5, float(i % 3)});
        game.Frame();
    }
    // At rest the half height is 22, as the end of this test shows. Were the second finger's place
    // taken for the pull, the view would have another width.
    EXPECT_NEAR(camera.halfHeight, 22 + 1.5f, 0.4f);
    input->Release(2);
    game.Frame();
    EXPECT_TRUE(game.pool.isDragging);
    input->CancelAll(); // a call comes
    game.RunFor(0.1f);
    EXPECT_FALSE(game.pool.isDragging);
    // Unlike a release, a cancelled touch shoots nothing: the ball stays still and the same player
    // may aim again.
    EXPECT_TRUE(game.pool.isInputReady);
    EXPECT_TRUE(game.pool.billiardWhite().body().velocity == Vec2());

    input->Press(1, camera.WorldToScreen(ball).xy());
    for (int i = 0; i < 60; ++i) {
        game.Frame();
        pull(1, {0, -3});
    }
    input->Press(2, camera.WorldToScreen(ball + Vec3(5, 5)).xy());
    game.Frame();
    input->Cancel(2); // a palm, which is none of the shot's business
    input->Release(1);
    game.Frame();
    const Vec2 speed = game.pool.billiardWhite().body().velocity;
    EXPECT_NEAR(speed.x, 0, 0.1f);
    // A pull of 3 downwards shoots upwards with 3 times the speed for a unit of pull.
    EXPECT_NEAR(speed.y, 3 * game.pool.potenzaLancio, 0.5f);
    game.RunFor(0.6f);
    EXPECT_FLOAT_EQ(camera.halfHeight, 22);

    // A pull of 300 is cut to the longest that counts before it becomes a speed.
    game.pool.ShootBilliardWhite({300, 0});
    EXPECT_FLOAT_EQ(game.pool.billiardWhite().body().velocity.x,
                    game.pool.potenzaMassima * game.pool.potenzaLancio);
}

TEST(Pool, AHandThatLiesOnTheTableNeverTakesTheCue) {
    constexpr int finger = 1, early = 2, palm = 3;
    PoolGame game(2, Player::RED);
    const auto at = [&](Vec3 way) {
        return Camera::Main()->WorldToScreen(game.pool.billiardWhite().position() + way).xy();
    };
    // Moves a hand from where it is and then lets time pass, so that the controller has frames in
    // which it could take the movement for a pull.
    const auto stir = [&](int hand, float pixels) {
        input->Move(hand, *input->PointOf(hand) + Vec2(pixels, 0));
        game.RunFor(0.1f);
    };
    input->Press(palm, at({4, 6}));
    game.RunFor(0.1f);
    stir(palm, 24);
    EXPECT_FALSE(game.pool.isDragging);
    input->Press(finger, at({}));
    game.Frame();
    stir(finger, -200); // meets no ball
    EXPECT_TRUE(game.pool.isDragging);
    input->Release(finger);
    game.RunFor(0.5f);
    // Comes down right on the cue ball, but while the balls still roll and nobody may aim. Once
    // the input opens, this touch must not turn into a pull.
    input->Press(early, at({}));
    game.RunUntil([&] { return game.pool.isInputReady; });
    // Stops the test here if the turn did not pass, since the loop below would then prove nothing.
    ASSERT_EQ(game.pool.currentPlayerTurn, Player::BLUE);

    for (const int hand : {palm, early}) { // both have come in RED's turn
        stir(hand, 200);
        EXPECT_FALSE(game.pool.isDragging) << hand;
        input->Release(hand);
        game.Frame();
    }
    // Letting go of both hands has shot nothing, so BLUE's turn is still open.
    EXPECT_TRUE(game.pool.isInputReady);
}

TEST(Pool, AMouseMayPullFarOutOfAWindow) {
    PoolGame game(2, Player::RED);
    const Vec2 ball = ScreenPoint(game.pool.billiardWhite().object);
    input->Press(1, ball);
    for (const Vec2 way : {Vec2(0, -1), Vec2(-1, 0)}) {
        for (int i = 0; i < 120; ++i) {
            // Alternates between 5000 and 5001 pixels, so that the mouse moves in every frame.
            input->Move(1, ball + way * (5000.0f + float(i % 2)));
            game.Frame();
        }
        // A wider view makes the same pixels a longer pull, and a longer pull widens the view.
        // Unless that is bounded, 120 frames would carry the camera far out.
        EXPECT_LT(Camera::Main()->halfHeight, 2 * 22); // the table stays in sight
        const std::vector<Vec3>& line = game.At<LineRenderer>("Pull").points;
        // The drawn pull must still point to the mouse, to within about 8 degrees, though it is
        // cut short.
        EXPECT_GT(Dot((line[1] - line[0]).xy().Normalized(), way), 0.99f);
    }
}

TEST(Pool, ShowsAShotToWhoHasNotPlayedOneYet) {
    PoolGame game(2, Player::RED);
    const Object& hint = *game.game.Find("Hint");
    // The turns are RED, BLUE and RED again, as no ball falls. Each player sees the hint once, and
    // the third turn belongs to someone who has already shot.
    for (const bool isNew : {true, true, false}) {
        EXPECT_EQ(hint.IsActive(), isNew) << NameOf(game.pool.currentPlayerTurn);
        const Vec2 ball = ScreenPoint(game.pool.billiardWhite().object);
        input->Press(1, ball);
        game.Frame();
        input->Move(1, ball - Vec2(35, 0)); // sideways, so that it meets no ball
        game.RunFor(0.1f);
        EXPECT_FALSE(hint.IsActive()); // they know
        input->Release(1);
        game.RunFor(3);
    }
}

TEST(Pool, PocketsTakeWhatMovesIn) {
    for (const float limit : {0.0f, 50.0f})
        for (const Vec2 way : {Vec2(-1, 0), Vec2(-1, 1), Vec2(1, -1)})
            for (const float speed : {3.5f, 45.0f}) {
                SCOPED_TRACE(testing::Message()
                             << way.x << " " << way.y << " at " << speed << ", limit " << limit);
                PoolGame game(2, Player::BLUE); // the turned table has its pockets in the same places
                game.RunFor(0.5f);
                Billiard& red = *game.Balls(RED)[0];
                game.Clear({&red, &game.pool.billiardWhite()});
                game.pool.velocitaMassimaPerEntrareInBuca = limit;
                red.SetPosition(way.y == 0 ? Vec3(-5, 0) : Vec3(way.x * 5.4f, way.y * 12.6f));
                red.body().velocity = way.Normalized() * speed;
                game.RunFor(2);
                // Both speeds lie above a limit of 0 and below one of 50, so the limit alone
                // decides, for a slow ball as for a fast one.
                EXPECT_EQ(red.isScored, limit == 0);
            }
}

TEST(Pool, TheComputerAimsAtTheNearestBallItSees) {
    PoolGame game(1, Player::RED);
    ControllerPool& pool = game.pool;
    Billiard &near = *game.Balls(BLUE)[0], &far = *game.Balls(BLUE)[1], &red = *game.Balls(RED)[0];
    game.Clear({&pool.billiardWhite(), &near, &far, &red});
    // Clear() has only switched the other blue balls off. Marking them as scored keeps them from
    // being chosen as targets.
    for (Billiard* ball : game.Balls(BLUE)) ball->isScored = ball != &near && ball != &far;
    pool.billiardWhite().SetPosition({0, -5});
    near.SetPosition({0, 3});
    far.SetPosition({5, 6});
    red.SetPosition({3, 0});
    // From the cue ball at (0, -5) it is 8 to the near ball and about 12 to the far one, and the
    // red ball at (3, 0) lies beside the way. Moved to (0, 0), it blocks the near ball, so the far
    // one is taken.
    EXPECT_TRUE(pool.FindBilliardTargetForCPU() == near.position());
    red.SetPosition({0, 0});
    EXPECT_TRUE(pool.FindBilliardTargetForCPU() == far.position());
    far.SetPosition({0, 8});
    EXPECT_TRUE(pool.FindBilliardTargetForCPU() == near.position()); // sees neither
    // Both places are 1 away from the cue ball, and a tie gives -1 as well.
    EXPECT_EQ(pool.GetBlueBilliardsCloserToWhiteBilliard({1, -5}, {-1, -5}), -1);
    game.host.UpdateScore(Player::BLUE, 4);
    // With 4 points blue is complete, and the black ball becomes the target.
    EXPECT_TRUE(pool.FindBilliardTargetForCPU() == pool.billiardBlack().position());
}

TEST(Pool, LeavingInMidShotGivesAFreshGame) {
    PoolGame game(1, Player::BLUE);
    game.RunFor(1.1f); // the computer has just shot
    game.Sink(RED);
    game.Sink(WHITE);
    // Leaves while the computer's shot and two falls are under way. Whatever they had still
    // planned must neither reach the next game nor log anything in the seconds that follow.
    game.game.Destroy();
    game.Lines();
    templates->Load("Pool")->Copy();
    game.RunFor(0.5f);
    const ControllerPool& next = *TheWorld().Find<ControllerPool>();
    // Only the address is compared, because the old controller went with its game and must not be
    // read any more.
    EXPECT_NE(&next, &game.pool);
    EXPECT_EQ(next.GetPlayerScore(Player::RED), 0);
    // The cue ball, the black ball and 4 each of red and blue.
    EXPECT_EQ(next.billiards().size(), 10u);
    game.RunFor(5);
    EXPECT_EQ(game.Lines(), "");
}

TEST(Pool, AQuickPullIsAsStrongAtEveryFrameRate) {
    for (const float rate : {20.0f, 30.0f, 60.0f, 120.0f})
        for (const float part : {0.1f, 0.9f}) {
            PoolGame game(2, Player::RED);
            game.RunFor(0.5f);
            const Vec2 white = ScreenPoint(game.pool.billiardWhite().object);
            // The pull takes 0.06 seconds, which is 1.2 frames at 20 a second and 7.2 at 120. The
            // speed has to be about 39 in all cases, so it cannot depend on anything that needs
            // several frames to settle.
            Stroke(game, white, white - Vec2(0, 200), 0.06f, rate, part);
            EXPECT_NEAR(game.pool.billiardWhite().body().velocity.Length(), 39, 2) << rate << ' ' << part;
        }
}

TEST(Pool, HandsFinishItForEveryCount) {
    for (const int players : {1, 2, 3, 4, TEAM_MATCH}) {
        SCOPED_TRACE(players);
        // Uses the plain TestGame, so that the choice of who starts and the break run as in a real
        // match.
        TestGame game("Pool", players);
        game.LetHandsPlay("Pool", 600);
        EXPECT_TRUE(game.host.hasEnded);
    }
}
