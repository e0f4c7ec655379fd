/*
 * Checks the Ludo rules on real boards: the routes, captures, sixes, the end of a match and the
 * computer's ranking. Table brings a match to RED's turn; tests then place pieces with Put and
 * feed chosen dice to PlayRoll through Play, which leaves chance out of the outcome. Some start
 * the routines themselves, to look at states that are gone by the time a turn ends.
 */
#include "frames/TestGame.h"
#include "games/board/ludo/LudoController.h"

namespace Ostrevan::NPlayers::Ludo {

// A match in which it is RED's turn. Slots go by their path below the village.
struct Table : TestGame {
    LudoController& ludo = At<LudoController>();

    explicit Table(int players, Difficulty difficulty = Difficulty::Medium)
        : TestGame("Ludo", players, difficulty) {
        RunUntil([&] { return ludo.inited; });
        // The match has already begun with some seat, and if that was the computer's, its delayed
        // TakeTurn is still pending. It has to go, or it would roll in the middle of the test.
        ludo.CancelCalls();
        ludo.StartGame(Player::RED);
    }
    Slot* SlotAt(const std::string& path) { return path.empty() ? nullptr : &At<Slot>("Village/" + path); }
    Piece& Put(Player seat, std::size_t index, const std::string& path) {
        Piece& piece = *ludo.GetPieces(seat).at(index);
        // Without this the old slot would go on listing the piece, and it could be captured in a
        // place it has left.
        if (piece.currentSlot) piece.currentSlot->RemovePiece(piece);
        piece.isLocked = false;
        piece.currentSlot = SlotAt(path);
        piece.currentSlot->AddPiece(piece);
        piece.object.SetPosition(piece.currentSlot->object.Position());
        return piece;
    }
    // Rolls this value, taps the piece if it may move, and waits for all that follows.
    void Play(int die, Piece& piece) {
        // PlayRoll is entered without TakeTurn, so taps are closed here, or the tap on the piece
        // could also roll the die. Pass a piece that this die can move, or a die that moves none;
        // otherwise the first wait has nothing to end it.
        ludo.SetCanTap(false);
        const RoutineHandle turn = ludo.Run(ludo.PlayRoll({die, nullptr}));
        RunUntil([&] { return piece.canInteract || !turn.IsRunning(); });
        if (piece.canInteract) Tap(ScreenPoint(piece.object));
        RunUntil([&] { return !turn.IsRunning(); });
    }
};

TEST(Ludo, EachCountHasAClosedRingOfVisibleSlotsAndAWayHomeForEverySeat) {
    for (const auto& [players, length] : {std::pair(2, 30), {3, 32}, {4, 34}}) {
        Table game(players);
        for (const Player seat : game.host.GetPlayersPlaying()) {
            const Piece& piece = *game.ludo.GetPieces(seat)[0];
            Slot* start = game.ludo.GetStartSlot(seat).Get();
            EXPECT_TRUE(start->isSafePlace); // entering never captures
            for (int steps = 1; steps <= length; ++steps) {
                const Slot* slot = piece.GetSlotAfterMove(start, steps);
                ASSERT_TRUE(slot && slot->IsActive());
                // Back at the start after exactly the full length and no sooner, so the ring has
                // no short cut.
                EXPECT_EQ(slot == start, steps == length);
            }
            game.ludo.AllowPlayerToWin(seat);
            // With four players the ring has 34 slots: 33 steps lead from the start to the last
            // one before it, and the four of the open lane make 37, which is 34 + 3.
            const Slot* goal = piece.GetSlotAfterMove(start, length + 3);
            EXPECT_TRUE(goal && goal->isFinal && goal->player == seat);
        }
    }
}

TEST(Ludo, OnlyARollThatMovesNothingIsShownAsStuck) {
    for (const int die : {5, 6}) {
        Table game(2);
        const RoutineHandle roll = game.ludo.Run(game.ludo.RotateDice(die));
        // The flag falls again before the routine ends, so the wait has to stop as soon as it is
        // up. All pieces are still locked, hence a five moves nothing and a six does.
        game.RunUntil([&] { return game.ludo.isStuck || !roll.IsRunning(); });
        EXPECT_EQ(game.ludo.isStuck, die == 5);
        game.RunUntil([&] { return !roll.IsRunning(); });
        EXPECT_FALSE(game.ludo.isStuck);
    }
}

TEST(Ludo, PawnsOfOppositeSeatsStandSideBySideOnASlot) {
    for (const int players : {1, 2}) {
        Table game(players);
        const Piece &red = game.Put(Player::RED, 0, "Ring/1"), &blue = game.Put(Player::BLUE, 0, "Ring/1");
        int frames = 0;
        game.RunUntil([&] { return ++frames > 60; });
        // Put gives both pieces the same object position, so only their visuals can stand apart;
        // the sixty frames give those time to get there.
        EXPECT_GT(Distance(red.visual->Position(), blue.visual->Position()), 0.3f);
    }
}

// From Ring/33 a three counts 34, 1, 2 while RED's padlock is closed, and 34, Lane/1, Lane/2 once
// it is open. Home needs the exact count: from Lane/1 a three reaches Lane/4, and a four leads
// nowhere.
TEST(Ludo, WhereADieLeads) {
    const struct {
        const char* from;
        int die;
        const char* to;
        bool isOpen;
    } walks[] = {
        {"Ring/33", 3, "Ring/2", false},       {"Ring/33", 3, "RED/Lane/2", true},
        {"Ring/16", 3, "Ring/19", true}, // past BLUE's bridge
        {"RED/Lane/1", 3, "RED/Lane/4", true}, {"RED/Lane/1", 4, "", true},
    };
    Table game(4);
    // BLUE's lane is open on purpose, to show that RED still walks past it.
    game.ludo.blueCanWin = true;
    EXPECT_EQ(game.ludo.redPieces[0]->GetSlotAfterMove(5), nullptr);
    EXPECT_EQ(game.ludo.redPieces[0]->GetSlotAfterMove(6), game.SlotAt("Ring/1"));
    for (const auto& walk : walks) {
        game.ludo.redCanWin = walk.isOpen;
        EXPECT_EQ(game.Put(Player::RED, 0, walk.from).GetSlotAfterMove(walk.die), game.SlotAt(walk.to))
            << walk.from;
    }
}

TEST(Ludo, ACaptureSendsAllBackOpensThePadlockAndGivesAnotherRoll) {
    Table game(4);
    Piece& red = game.Put(Player::RED, 0, "Ring/2");
    game.Put(Player::BLUE, 0, "Ring/5");
    game.Put(Player::BLUE, 1, "Ring/5");
    const Piece& safe = game.Put(Player::BLUE, 2, "Ring/8");
    // From Ring/2 to Ring/5, where two BLUE pieces stand; both must go back, not just one.
    game.Play(3, red);
    for (const Ref<Piece>& blue : {game.ludo.bluePieces[0], game.ludo.bluePieces[1]}) {
        EXPECT_TRUE(blue->isLocked && !blue->currentSlot);
        EXPECT_LT(Distance(blue->object.Position().xy(), blue->origin), 0.001f);
    }
    EXPECT_EQ(red.currentSlot->currentPieces.size(), 1u);
    EXPECT_FALSE(game.ludo.redLocked->padlock->IsActive());
    EXPECT_TRUE(game.ludo.CanWin(Player::RED) && game.ludo.canTap());
    EXPECT_EQ(game.ludo.currentPlayer, Player::RED);

    // On to Ring/8, a safe slot: the two share it, and with neither a capture nor a six the turn
    // passes.
    game.Play(3, red);
    EXPECT_EQ(safe.currentSlot, red.currentSlot);
    EXPECT_EQ(game.ludo.currentPlayer, Player::YELLOW);
    game.Play(5, *game.ludo.yellowPieces[0]); // moves nothing
    EXPECT_EQ(game.ludo.currentPlayer, Player::BLUE);
}

TEST(Ludo, TheThirdSixMovesNothingEvenAfterACaptureBetween) {
    Table game(2);
    Piece& red = *game.ludo.redPieces[0];
    game.Put(Player::BLUE, 0, "Ring/3");
    // The first six brings the piece out, the two captures on Ring/3 and so keeps the turn, and
    // the next six makes two in the count.
    for (const int die : {6, 2, 6}) game.Play(die, red);
    const Ref<Slot> before = red.currentSlot;
    EXPECT_EQ(game.ludo.currentPlayer, Player::RED);
    game.ludo.SetCanTap(false);
    // Play would return only when the turn is over, too late to see the text and the hidden
    // button.
    game.ludo.Run(game.ludo.PlayRoll({6, nullptr}));
    game.RunUntil([&] { return game.ludo.bottomTextObject->IsActive(); }, 3);
    EXPECT_FALSE(game.ludo.closeButton->IsActive());
    game.RunUntil([&] { return game.ludo.currentPlayer == Player::BLUE; }, 3);
    EXPECT_EQ(red.currentSlot, before);
    EXPECT_FALSE(game.ludo.bottomTextObject->IsActive());
    EXPECT_TRUE(game.ludo.closeButton->IsActive());
}

TEST(Ludo, AWinningSixEndsTheGame) {
    Table game(3);
    game.ludo.AllowPlayerToWin(Player::RED);
    game.Play(6, game.Put(Player::RED, 0, "Ring/32"));
    // A six would normally open the board for another roll; the end of the match has to come
    // before that.
    EXPECT_FALSE(game.ludo.canTap());
    game.RunUntil([&] { return game.host.hasEnded; }, 5);
    EXPECT_EQ(game.host.places,
              (Scores::Table<int>{{Player::RED, 1}, {Player::BLUE, 2}, {Player::GREEN, 2}}));
}

TEST(Ludo, EveryCrowdHasAPlaceForEachPiece) {
    Table game(4);
    for (const Player seat : game.host.GetPlayersPlaying())
        for (std::size_t i = 0; i < game.ludo.GetPieces(seat).size(); ++i) {
            // The crowd on this one slot grows with each Put and is checked whole every time, so
            // each size from a single piece up to the full board is covered.
            const auto& crowd = game.Put(seat, i, "Ring/1").currentSlot->currentPieces;
            for (const Ref<Piece>& other : crowd)
                EXPECT_EQ(other->GetTargetTransform().SiblingIndex(), other->currentSlot->GetIndex(*other));
        }
}

TEST(Ludo, TheComputerRanksItsOptionsAndPicksByItsCurve) {
    Table game(1, Difficulty::Easy);
    LudoController& ludo = game.ludo;
    // At 1 the list holds nothing but a six, at 0 only dice without a piece, so both results are
    // certain whatever the curve draws.
    ludo.chanceOf6WithAllLocked = 1;
    EXPECT_EQ(ludo.GetBotMove().die, 6);
    ludo.chanceOf6WithAllLocked = 0;
    EXPECT_FALSE(ludo.GetBotMove().piece);

    ludo.AllowPlayerToWin(Player::BLUE);
    game.Put(Player::BLUE, 0, "BLUE/Lane/2");
    game.Put(Player::BLUE, 1, "Ring/2");
    game.Put(Player::RED, 0, "Ring/5");
    std::string ranking; // die and piece of each option
    for (const auto& option : ludo.GetBotOptionsList())
        ranking += std::to_string(option.die) + char('a' + option.piece->object.SiblingIndex()) + " ";
    // 2a reaches the goal, 3b captures on Ring/5, 6b runs on a six, 6c brings a piece out and 4b
    // lands on a safe slot. The other four are worth the same and keep the order in which they
    // were listed.
    EXPECT_EQ(ranking, "2a 3b 6b 6c 4b 1a 1b 2b 5b ");
    // Nine options: quality 1 takes index 0 (2a), 0.5 index 4 (4b), and 0 the last, index 8 (5b).
    for (const auto& [quality, die] : {std::pair(1.0f, 2), {0.5f, 4}, {0.0f, 5}}) {
        ludo.botEasyCurve = Curve::Constant(quality);
        EXPECT_EQ(ludo.GetBotMove().die, die);
    }
}

} // namespace Ostrevan::NPlayers::Ludo
