/*
 * Plays games by tapping the screen and compares what is seen with the engine's board, the scores
 * and the log. ChessGame starts a match and waits until it can be played, Play taps one move after
 * another, and Shown writes the visible pieces as text. The tests go from single kinds of move to
 * the end of a match, the computer's search, leaving in the middle, and whole games played by the
 * hands.
 */
#include "frames/TestGame.h"
#include "games/board/chess/ChessEngine.h"
#include "games/board/chess/ControllerChess2.h"

using namespace Ostrevan;
using namespace Ostrevan::Vazaziri::Chess2;
using Ostrevan::Brisolas::Game::TestGame;

namespace {

class ChessGame : public TestGame {
public:
    ControllerChess2& chess = *game.Get<ControllerChess2>();

    explicit ChessGame(int players, Player first = Player::RED) : TestGame("Chess", players) {
        Object::Create("Sounds").Add<AudioManager>();
        templates->Load("VFX")->Copy();
        host.LetBegin(first);
        // Long enough for the countdown, so that a test can tap at once.
        RunFor(1.5f);
        // Takes out what the start has logged, so that later checks see only the lines of the
        // play.
        Lines();
    }

    void TapSquare(std::string_view name) {
        // "e2" becomes {4, 1}: 'e' - 'a' is 4 and '2' - '1' is 1.
        const Chess2Square& square = *chess.GetSquare({name[0] - 'a', name[1] - '1'});
        Tap(chess.telecamera->WorldToScreen(square.piecePosition).xy());
    }
    // "e2e4 e7e5". The screen must show what the engine thinks, after each of them.
    void Play(const std::string& moves) {
        std::istringstream words(moves);
        for (std::string move; words >> move;) {
            SCOPED_TRACE(move);
            TapSquare(move.substr(0, 2));
            TapSquare(move.substr(2));
            // Gives the piece time to arrive, since Shown expects each one close to its square.
            RunFor(0.5f);
            // The engine's text goes on after the pieces, so only as much of it as Shown has is
            // compared. A failure ends Play but not the test that called it.
            ASSERT_EQ(Shown(), chess.chessEngine->board->ToString().substr(0, Shown().size()));
        }
    }
    // The pieces on the screen, written like the engine writes its own.
    std::string Shown() {
        std::string text;
        for (int y = 7; y >= 0; --y) {
            // Counts the empty squares in a row. After e2e4 the fourth rank reads "4P3": four
            // free, the pawn, three free.
            int free = 0;
            for (int x = 0; x < 8; ++x) {
                const Ref<Chess2Piece> piece = chess.GetSquare({x, y})->piece;
                if (!piece) {
                    ++free;
                    continue;
                }
                // The squares say which piece they hold. This checks that the piece is also seen
                // there, at most a fifth of a square off.
                EXPECT_LT((piece->object.Position() - chess.GetSquare({x, y})->piecePosition).Length(), 0.2f);
                if (free) text += std::to_string(std::exchange(free, 0));
                // The letters stand in the order of TipoPezzo, so Cavallo, which is 2, gives N for
                // the red side and n for the blue.
                text += (piece->player == Player::RED ? "PRNBQK" : "prnbqk")[int(piece->tipoPezzo)];
            }
            if (free) text += std::to_string(free);
            if (y) text += '/';
        }
        return text;
    }
};

} // namespace

// The scores are the pieces left. The pawn that becomes a queen takes on b5, a6, b7 and a8, which
// leaves blue 16 - 4 = 12. In the pinned case both tries of the knight are refused, so it is still
// White's turn when a2a3 comes.
TEST(Chess, ShowsEveryKindOfMove) {
    const struct {
        const char *name, *moves, *shown;
        int red, blue; // pieces left
        bool isInCheck;
    } cases[] = {
        {"castling", "e2e4 e7e5 g1f3 g8f6 f1c4 f8c5 e1g1 e8g8",
         "rnbq1rk1/pppp1ppp/5n2/2b1p3/2B1P3/5N2/PPPP1PPP/RNBQ1RK1", 16, 16, false},
        {"en passant", "e2e4 a7a6 e4e5 d7d5 e5d6", "rnbqkbnr/1pp1pppp/p2P4/8/8/8/PPPP1PPP/RNBQKBNR", 16, 15,
         false},
        {"a capture that gives check", "e2e4 f7f5 d1h5 g7g6 h5g6",
         "rnbqkbnr/ppppp2p/6Q1/5p2/4P3/8/PPPP1PPP/RNB1KBNR", 16, 15, true},
        {"a pawn that becomes a queen", "a2a4 b7b5 a4b5 a7a6 b5a6 c8b7 a6b7 h7h6 b7a8 h6h5",
         "Qn1qkbnr/2ppppp1/8/7p/8/8/1PPPPPPP/RNBQKBNR", 16, 12, false},
        {"a pinned piece that stays", "d2d4 e7e6 b1c3 f8b4 c3e4 c3b5 a2a3",
         "rnbqk1nr/pppp1ppp/4p3/8/1b1P4/P1N5/1PP1PPPP/R1BQKBNR", 16, 16, false},
    };
    for (const auto& it : cases) {
        SCOPED_TRACE(it.name);
        ChessGame game(2);
        game.Play(it.moves);
        EXPECT_EQ(game.Shown(), it.shown);
        EXPECT_EQ(game.host.scores().Get(Player::RED), it.red);
        EXPECT_EQ(game.host.scores().Get(Player::BLUE), it.blue);
        EXPECT_EQ(game.chess.isInCheck, it.isInCheck);
        EXPECT_EQ(game.Lines(), "");
    }
}

TEST(Chess, WhoeverBeginsEachQueenStandsOnHerColourAndPiecesMoveWhereTheyAreSeen) {
    const struct {
        Player first;
        const char *moves, *shown;
    } cases[] = {
        {Player::RED, "d2d4 e7e5 d4e5", "rnbqkbnr/pppp1ppp/8/4P3/8/8/PPP1PPPP/RNBQKBNR"},
        {Player::BLUE, "a7a5 b2b4 a5b4 a2a3 b4a3 c1b2 a3b2 h2h3 b2a1",
         "rnbqkbnr/1ppppppp/8/8/8/7P/2PPPPP1/qN1QKBNR"},
    };
    // When BLUE begins, its queen still has file 3 and rank 7 in Shown, which would be a dark
    // square. The check below wants her on a light one, so the place on the screen must differ
    // from the coordinate.
    for (const auto& [first, moves, shown] : cases) {
        ChessGame game(2, first);
        for (const Player owner : {Player::RED, Player::BLUE})
            for (const Chess2Piece* piece : game.chess.GetPiecesOfPlayer(owner)) {
                if (piece->tipoPezzo != Chess2Piece::TipoPezzo::Regina) continue;
                const Vec3 place = piece->object.Position();
                // Goes by the place on the screen. The lower left corner is 0 + 0 and dark, so an
                // odd sum is light: 3 + 0 for d1, but 3 + 7 = 10 is dark.
                const bool isLight = (int(place.x) + int(place.y)) % 2 != 0;
                EXPECT_EQ(isLight, owner == first);
            }
        game.Play(moves);
        EXPECT_EQ(game.Shown(), shown);
    }
}

TEST(Chess, ThePiecesStandReadyButWaitForTheCountdown) {
    // A bare TestGame, because ChessGame would already have run past the countdown.
    TestGame game("Chess", 1);
    const auto& chess = game.At<ControllerChess2>();
    game.RunFor(0.4f);
    EXPECT_EQ(game.At("Pieces").AllInChildren<Chess2Piece>().size(), 32u);
    EXPECT_FALSE(chess.canTap());
    game.RunFor(0.2f);
    EXPECT_TRUE(chess.canTap());
}

TEST(Chess, ATapCountsWhereItLandedAndAFingerThatIsTakenAwayHasNotTapped) {
    const struct {
        Vec3 lands; // beside the middle of the pawn's square
        float rolls;
        bool isTakenAway, selects;
    } cases[] = {{{}, 0, true, false},
                 {{}, 0, false, true},
                 {{0.45f, 0, 0}, 0.4f, false, true}, // onto the next square
                 {{}, 1, false, false}};
    // The finger lands on or beside the middle of e2. In the third case it ends 0.45 + 0.4 = 0.85
    // from there, past the edge at 0.5, and still selects the pawn it landed on. Rolling a whole
    // square is no tap any more.
    for (const auto& it : cases) {
        ChessGame game(2);
        const Vec3 place = game.chess.GetSquare({4, 1})->piecePosition + it.lands;
        const auto onScreen = [&](Vec3 at) { return game.chess.telecamera->WorldToScreen(at).xy(); };
        input->Press(1, onScreen(place));
        game.RunFor(0.05f);
        input->Move(1, onScreen(place + Vec3(it.rolls, 0, 0)));
        game.RunFor(0.05f);
        it.isTakenAway ? input->Cancel(1) : input->Release(1);
        game.RunFor(0.05f);
        EXPECT_EQ(game.chess.selectedPiece == game.chess.GetSquare({4, 1})->piece, it.selects);
    }
}

TEST(Chess, PartnersTakeTurns) {
    // Starting with RED2 shows that the turn goes on from whoever begins. After four moves it has
    // come round to the same seat.
    ChessGame game(Ostrevan::Shared::NPlayers::TEAM_MATCH, Player::RED2);
    const struct {
        Player seat;
        const char* move;
    } turns[] = {
        {Player::RED2, "e2e4"}, {Player::BLUE2, "e7e5"}, {Player::RED, "d2d4"}, {Player::BLUE, "d7d5"}};
    for (const auto& [seat, move] : turns) {
        EXPECT_EQ(game.chess.fullPlayer, seat);
        game.Play(move);
    }
    EXPECT_EQ(game.chess.fullPlayer, Player::RED2);
}

// Whoever has no move left loses, in check or not.
TEST(Chess, NoMoveLeftLoses) {
    const struct {
        const char *name, *moves;
        Player winner;
    } cases[] = {
        {"mate", "f2f3 e7e5 g2g4 d8h4", Player::BLUE},
        {"stalemate",
         "e2e3 a7a5 d1h5 a8a6 h5a5 h7h5 h2h4 a6h6 a5c7 f7f6 c7d7 e8f7 d7b7 d8d3 b7b8 d3h7 b8c8 f7g6 c8e6",
         Player::RED},
    };
    for (const auto& it : cases) {
        SCOPED_TRACE(it.name);
        ChessGame game(2);
        game.Play(it.moves);
        // Time for the popup to appear. The match itself ends only when Next is tapped, which is
        // why hasEnded is checked before and after.
        game.RunFor(1.5f);
        EXPECT_FALSE(game.chess.canTap());
        EXPECT_FALSE(game.host.hasEnded);
        game.Tap("GameOver/Panel/Box/Next");
        ASSERT_TRUE(game.host.hasEnded);
        EXPECT_EQ(game.host.places.at(0).first, it.winner);
    }
}

TEST(Chess, TheComputerAnswersAlikeAndInTimeEachTime) {
    std::uint64_t hashes[2];
    // The same moves are played in two fresh games, and the hashes of their final states must
    // agree. That needs waitsForSearch, which ChessEngine sets when there is no window.
    for (std::uint64_t& hash : hashes) {
        ChessGame game(1);
        for (const char* move : {"a2a3", "b2b3", "c2c3"}) {
            game.Play(move);
            // The engine counts White as positive and Black as negative, so this holds until the
            // computer has moved.
            const auto isThinking = [&] { return game.chess.chessEngine->board->sideToMove < 0; };
            const double begin = game.clock.now;
            while (isThinking() && game.clock.now < begin + 5) game.Frame(0.01f);
            // The pawn had landed a little before; then came a breath of a second and 0.2 s for the search.
            EXPECT_NEAR(game.clock.now - begin, 1, 0.05);
            // Lets the computer's piece arrive before the next tap.
            game.RunFor(1);
        }
        EXPECT_TRUE(game.chess.canTap());
        EXPECT_EQ(game.Lines(), "");
        hash = game.StateHash();
    }
    EXPECT_EQ(hashes[0], hashes[1]);
}

TEST(Chess, FramesGoOnWhileTheComputerSearches) {
    ChessGame game(1);
    ChessEngine& engine = *game.chess.chessEngine;
    engine.waitsForSearch = false; // as in a window
    for (const char* move : {"a2a3", "b2b3"}) {
        game.Play(move);
        // The limit on the clock keeps a search that never answers from hanging the test.
        while (engine.board->sideToMove < 0 && game.clock.now < 100) {
            game.Frame(0.002f); // hardly faster than life, as the search has only so long
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        game.RunFor(1);
        EXPECT_TRUE(game.chess.canTap());
    }
    EXPECT_EQ(game.Lines(), "");
}

// The position changes behind the computer's back, so that its move is none.
TEST(Chess, ARefusedMoveOfTheComputerPassesTheTurnOn) {
    ChessGame game(1);
    game.Play("e2e4");
    // The answer comes about a second after Play, the last 0.2 s of it being the wait for the
    // search. After 0.9 s the search has begun but its move has not been made.
    game.RunFor(0.9f);
    game.chess.chessEngine->SetSideToMove(Player::RED);
    game.RunFor(0.3f);
    EXPECT_EQ(Ostrevan::Shared::Count(game.Lines(), "Error:CPU wanted to perform an invalid move!"), 1);
    // White can move again although Black never did, as the expected position shows: all the blue
    // pieces are still at home.
    game.Play("d2d4");
    EXPECT_EQ(game.Shown(), "rnbqkbnr/pppppppp/8/8/3PP3/8/PPP2PPP/RNBQKBNR");
}

TEST(Chess, TheEngineActsNeitherOutOfTurnNorAfterItsEnd) {
    ChessGame game(1);
    ChessEngine& engine = *game.chess.chessEngine;
    // White is to move at the start, so the routine has to give up before it begins a search.
    game.chess.Run(engine.MakeCPUMove(0));
    game.RunFor(1);
    EXPECT_EQ(Ostrevan::Shared::Count(game.Lines(), "Error:Not the CPUs move!"), 1);
    EXPECT_EQ(game.Shown(), "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR");

    // Sent from another thread, the action has to wait for the main one. join() makes sure that it
    // is waiting before the engine goes, and the next frame must then drop it.
    std::thread([&] { engine.DispatchEvent([] { ADD_FAILURE(); }); }).join();
    game.chess.chessEngine.reset();
    game.Frame();
    EXPECT_EQ(Ostrevan::Shared::Count(game.Lines(), "Not dispatching event"), 1);
}

TEST(Chess, CanBeLeftAtAnyMomentAndBegunAgain) {
    int leftInSearch = 0;
    // The moments are spread from before the computer's turn to after it, with several close
    // together around the search.
    for (const float moment : {0.1f, 0.9f, 1.3f, 1.4f, 1.45f, 1.5f, 1.6f, 2.0f}) {
        SCOPED_TRACE(moment);
        ChessGame game(1);
        game.TapSquare("e2");
        game.TapSquare("e4");
        game.RunFor(moment);
        game.game.Destroy();
        // A new game starts straight after the old one is destroyed, so anything left over from
        // the first would show in its log, its taps or its score.
        Object& next = templates->Load("Chess")->Copy();
        game.RunFor(1);
        const std::string lines = game.Lines();
        leftInSearch += Ostrevan::Shared::Count(lines, "disposed - don't perform the move!");
        for (const char* level : {"Warning:", "Error:", "Exception:"})
            EXPECT_EQ(Ostrevan::Shared::Count(lines, level), 0) << lines;
        EXPECT_TRUE(next.Get<ControllerChess2>()->canTap());
        EXPECT_EQ(game.host.scores().Get(Player::RED), 16);
    }
    // Without this the test could pass although no moment had fallen into a search.
    EXPECT_GT(leftInSearch, 0);
}

TEST(Chess, HandsFinishIt) {
    for (const int players : {1, 2, Ostrevan::Shared::NPlayers::TEAM_MATCH}) {
        SCOPED_TRACE(players);
        TestGame game("Chess", players, Difficulty::Easy);
        game.LetHandsPlay("Chess", 600, 1 / 30.0f);
        EXPECT_TRUE(game.host.hasEnded);
        // RED is expected to win each time: between people ChessHand lets RED search for its moves
        // while the other side just takes the most it can get.
        EXPECT_EQ(game.host.places.at(0).first, Player::RED);
    }
}
