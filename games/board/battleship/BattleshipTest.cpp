/*
 * Plays games through simulated fingers and checks boards, pieces, panels and scores. Sea starts a
 * match, runs it until a touch is accepted, and turns cells and pieces into screen points for its
 * helpers. Tests then drag, tap or shoot, let time run so that animations and the computer can
 * act, and compare the outcome. Some set cells, rules or ships directly on the controller, to
 * reach a position that play would reach only by chance.
 */
#include "frames/TestGame.h"
#include "games/board/battleship/ControllerBattleship.h"
#include "runtime/input/TestStroke.h"

using namespace Ostrevan;
using namespace Ostrevan::NPlayers::Battleship;
using enum Player;

namespace {
// The pieces of the fleet, by their length.
enum { FOUR, THREE, OTHER_THREE, TWO, OTHER_TWO };

// A game at the moment when RED may first touch the board.
struct Sea : TestGame {
    ControllerBattleship& sea = At<ControllerBattleship>();

    explicit Sea(int players, const TestMatch& match = {}) : TestGame("Battleship", players, match) {
        RunFor(0.7f);
        // With two players a message covers the start and stays until its button is pressed, so no
        // turn would come without this click.
        if (players == 2) Click(*Panel(RED)._1stPlayerMessageSkipButton);
        AwaitTurn();
    }

    void AwaitTurn() {
        RunUntil([&] { return sea.canTap(); });
    }
    Placement::BattleshipPlayerContainer& Panel(Player side) {
        return sea._placementUI->GetPlayerContainer(side);
    }
    // Board and Piece follow the controller's current side, so the same call can give another
    // board after a turn passes. During placement it is the side's own board; in play it is the
    // one being shot at.
    BattleshipBoard& Board() { return sea.CurrentBoard(); }
    BattleshipPlacementShip& Piece(int index) { return *sea.CurrentPieces().at(index); }
    Vec2 Pixel(Vec2Int cell) { return ScreenPoint(Board().CellAt(cell)->object); }

    void Click(const Component& thing) {
        Tap(ScreenPoint(thing.object));
        RunFor(0.05f);
    }
    // Holds finger 1 on the piece, rests at each point long enough for the piece to follow, and
    // lets go at the last one.
    void Drag(int piece, std::initializer_list<Vec2> way) {
        input->Press(1, ScreenPoint(Piece(piece).object));
        RunFor(0.05f);
        for (const Vec2 point : way) {
            input->Move(1, point);
            RunFor(0.2f);
        }
        input->Release(1);
        RunFor(0.05f);
    }
    // Each ship in a row of its own, from the left edge.
    void LayOutInRows() {
        // Dropping on column 0 would leave part of a longer piece outside, but the board pushes it
        // back in, so each ends with its first cell at the edge.
        for (int row = 0; row < 5; ++row) Drag(row, {Pixel({0, row})});
    }
    void BeginPlayAgainstComputer() {
        LayOutInRows();
        RunFor(0.4f);
        Click(*Panel(RED)._okButton);
        RunUntil([&] { return !sea.PlaceMode(); });
        AwaitTurn();
    }
    void Shoot(const BattleshipCell& cell) {
        AwaitTurn();
        Click(cell);
        RunUntil([&] { return cell.HasBeenHit(); }, 3);
    }
    // Sets the flag on the cells directly, without a shot: no turn is taken and no score is asked
    // for.
    void MarkHit(std::initializer_list<Vec2Int> cells) {
        for (const Vec2Int cell : cells) Board().CellAt(cell)->SetHasBeenHit(true);
    }
    // Leaves so little room that a random deal often fails: the ships must fill 2 rows of 7.
    void Narrow(BattleshipBoard& board) {
        // What stays open is columns 0 to 6 of rows 0 and 1. That is 14 cells, exactly the fleet's
        // 4 + 3 + 3 + 2 + 2, so one badly laid ship leaves another without room.
        for (BattleshipCell* cell : board.AllCells())
            if (cell->Position().y > 1 || cell->Position().x > 6) cell->SetIsEmpty(false);
    }
};
} // namespace

// The board here is 8 by 6, so {7, 5} is its last cell. A negative size runs downwards: {1, -3}
// from {0, 2} covers rows 2 to 0 and fits, while from {0, 1} it would leave the board. Under the
// gap rule a ship may touch another by a corner, as at {5, 3}, but not by a side, as at {5, 2}.
TEST(Battleship, ShipsStayInsideAndApart) {
    Sea game(1);
    game.sea.PlaceShip(game.Piece(THREE).ReferenceShip(), {4, 2}, 180); // covers 2 to 4
    const struct {
        Vec2Int size, anchor;
        bool fits, fitsWithGap;
    } cases[] = {
        {{1, 1}, {7, 5}, true, true},    {{2, 1}, {7, 5}, false, false}, {{1, -3}, {0, 2}, true, true},
        {{1, -3}, {0, 1}, false, false}, {{1, 3}, {2, 0}, false, false}, {{2, 1}, {2, 3}, true, false},
        {{2, 1}, {5, 2}, true, false},   {{2, 1}, {5, 3}, true, true},   {{1, 1}, {-1, 0}, false, false},
    };
    for (const auto& c : cases)
        for (const bool gap : {false, true}) {
            game.sea._gapBetweenShips = gap;
            EXPECT_EQ(game.Board().ValidateShip(c.size, c.anchor.x, c.anchor.y), gap ? c.fitsWithGap : c.fits)
                << "case " << &c - cases << ", gap " << gap;
        }
}

// The pivot is the second cell of the pieces of three and four, and the first of those of two. In
// the fourth case the long piece is pushed back to 4 to 7 in row 5, with its pivot at {5, 5}.
// Upright it would start at {5, 4} and leave the board, so it moves down to {5, 2}. The pivot is
// then {5, 3}, and the later turns go about that.
TEST(Battleship, PiecesTurnAboutTheirPivotAndArePushedBackOntoTheBoard) {
    const struct {
        int piece;
        Vec2Int drop;
        Vec2Int origins[4]; // after the drop and after each tap
    } cases[] = {
        {THREE, {3, 3}, {{2, 3}, {3, 2}, {4, 3}, {3, 4}}}, {FOUR, {3, 3}, {{2, 3}, {3, 2}, {4, 3}, {3, 4}}},
        {TWO, {3, 3}, {{3, 3}, {3, 3}, {3, 3}, {3, 3}}},   {FOUR, {7, 5}, {{4, 5}, {5, 2}, {6, 3}, {5, 4}}},
        {FOUR, {0, 0}, {{0, 0}, {1, 0}, {3, 1}, {2, 3}}},  {TWO, {0, 0}, {{0, 0}, {0, 0}, {1, 0}, {1, 1}}},
    };
    for (const auto& c : cases) {
        Sea game(1);
        game.Drag(c.piece, {game.Pixel(c.drop)});
        for (int turn = 0; turn < 4; ++turn) {
            SCOPED_TRACE(testing::Message() << "case " << &c - cases << ", turn " << turn);
            ASSERT_EQ(game.Board().PlacedShips().size(), 1u);
            EXPECT_EQ(game.Piece(c.piece).Position(), c.origins[turn]);
            EXPECT_EQ(game.Board().PlacedShips()[0]->Rotation(), 90 * turn);
            game.Click(game.Piece(c.piece));
        }
        // Four quarter turns bring the piece back to 0, not to 360.
        EXPECT_EQ(game.Piece(c.piece).Rotation(), 0);
    }
}

TEST(Battleship, ADropBesideTheBoardReturnsToTheTrayUnlessTheFingerWasOverIt) {
    Sea game(1);
    const Vec2 tray = ScreenPoint(game.Piece(TWO).object), beside = tray + Vec2(0, 200);
    game.Drag(TWO, {beside});
    EXPECT_LT(Distance(ScreenPoint(game.Piece(TWO).object), tray), 1);
    // The second drag crosses the board before it ends at the same point beside it. That makes it
    // a placement, pushed to row 5, the last one.
    game.Drag(TWO, {game.Pixel({3, 3}), beside});
    ASSERT_TRUE(game.Piece(TWO).IsPlaced());
    EXPECT_EQ(game.Piece(TWO).Position().y, 5);
}

TEST(Battleship, AQuickFingerPutsAPieceWhereASlowOneDoes) {
    for (const float rate : {20.0f, 30.0f, 60.0f, 120.0f})
        for (const float part : {0.1f, 0.9f}) {
            Sea game(1);
            Stroke(game, ScreenPoint(game.Piece(FOUR).object), game.Pixel({7, 5}), 0.06f, rate, part);
            // The slow drop on the same cell in the turning test also ends at {4, 5}.
            EXPECT_EQ(game.Piece(FOUR).Position(), (Vec2Int{4, 5})) << rate << ' ' << part;
        }
}

TEST(Battleship, AnOverlappingPiecePlacesItselfOnceThereIsRoom) {
    Sea game(1);
    game.Drag(FOUR, {game.Pixel({3, 3})});
    // The long piece covers 2 to 5 in row 3 and this one would cover 1 to 3, so it waits unplaced
    // and remains the current one.
    game.Drag(THREE, {game.Pixel({2, 3})});
    EXPECT_FALSE(game.Piece(THREE).IsPlaced());
    EXPECT_EQ(game.sea.CurrentPlacementShipIndex(), 1);
    // {5, 3} belongs to the long piece alone, so the tap cannot reach the other. Turned, it stands
    // in column 3 and still meets the waiting piece at {3, 3}.
    game.Click(*game.Board().CellAt({5, 3})); // turns the long one, which still crosses it
    EXPECT_EQ(game.Board().PlacedShips().size(), 1u);
    // With the long piece upright in column 7 the row is free, and the waiting piece is placed
    // without being touched.
    game.Drag(FOUR, {game.Pixel({7, 2})});
    EXPECT_EQ(game.Board().PlacedShips().size(), 2u);
}

TEST(Battleship, ASecondFingerDoesNotStealAPiece) {
    Sea game(1);
    input->Press(1, ScreenPoint(game.Piece(TWO).object));
    game.RunFor(0.05f);
    input->Move(1, game.Pixel({1, 1}));
    // The second finger comes down on another cell while the first still holds the piece, and is
    // never lifted. The piece must land under the first.
    input->Press(2, game.Pixel({6, 4}));
    game.RunFor(0.3f);
    input->Release(1);
    game.RunFor(0.1f);
    EXPECT_EQ(game.Piece(TWO).Position(), (Vec2Int{1, 1}));
}

TEST(Battleship, APieceGoesBackWhenItsFingerIsTakenAway) {
    Sea game(1);
    game.Drag(TWO, {game.Pixel({3, 3})});
    // A cancelled touch is neither a drop nor a tap: a dragged piece returns to where it was, and
    // one merely pressed does not turn.
    for (const int piece : {TWO, THREE}) // on the board, in the tray
        for (const bool isDragged : {false, true}) {
            const Vec2 place = ScreenPoint(game.Piece(piece).object);
            input->Press(1, place);
            game.RunFor(0.05f);
            if (isDragged) input->Move(1, game.Pixel({6, 1}));
            game.RunFor(0.2f);
            input->Cancel(1);
            game.RunFor(0.3f);
            EXPECT_LT(Distance(ScreenPoint(game.Piece(piece).object), place), 1) << piece << isDragged;
            EXPECT_EQ(game.Piece(piece).Rotation(), 0) << piece << isDragged;
            EXPECT_EQ(game.Piece(piece).IsPlaced(), piece == TWO) << piece << isDragged;
        }
}

// Two pieces are held while the dice deal the fleet, and let go at different moments of the deal.
// Whatever the moment, each piece must end on the screen over the very cell that it reports as its
// position.
TEST(Battleship, AShipInAHandIsSeenWhereTheDiceLayIt) {
    for (const float lifted : {0.1f, 0.3f, 0.5f, 0.7f, 0.9f}) {
        Sea game(1);
        for (const int piece : {FOUR, TWO}) input->Press(10 + piece, ScreenPoint(game.Piece(piece).object));
        game.RunFor(0.1f);
        game.Click(*game.Panel(RED)._randomButton);
        game.RunFor(lifted);
        for (const int piece : {FOUR, TWO}) input->Release(10 + piece);
        game.RunFor(2);
        for (const BattleshipPlacementShip* piece : game.sea.CurrentPieces()) {
            ASSERT_TRUE(piece->IsPlaced());
            EXPECT_EQ(piece->GetCellAtPosition()->Position(), piece->Position()) << lifted;
        }
    }
}

TEST(Battleship, TapDiceAndClearFillAndEmptyTheBoard) {
    Sea game(1);
    auto& panel = game.Panel(RED);
    input->Press(1, game.Pixel({7, 0}) - Vec2(0, 200)); // reaches for a ship, and misses it
    // The finger came down below the board, so although it passes over five cells of column 7,
    // nothing may be placed.
    for (int row = 0; row < 5; ++row) {
        game.Frame();
        input->Move(1, game.Pixel({7, row}));
    }
    input->Release(1);
    game.RunFor(0.1f);
    EXPECT_TRUE(game.Board().PlacedShips().empty());
    // A tap on an empty cell puts the first waiting piece there. The one of four, tapped at column
    // 7, is pushed back to cover 4 to 7.
    game.Click(*game.Board().CellAt({7, 0}));
    game.RunFor(0.5f);
    EXPECT_EQ(game.Piece(FOUR).Position(), (Vec2Int{4, 0}));
    // With four pieces still to place, confirming must not pass the turn.
    game.sea.PlacementOkButtonClicked();
    EXPECT_EQ(game.sea.CurrentPlayer(), RED);

    // The dice fill in the rest and leave the piece that was placed by hand where it is.
    game.Click(*panel._randomButton);
    game.RunFor(1.5f);
    EXPECT_EQ(game.Piece(FOUR).Position(), (Vec2Int{4, 0}));
    EXPECT_TRUE(panel._okButton->IsActive());
    EXPECT_FALSE(panel._shipsContainer->IsActive());

    game.Click(*panel._clearButton);
    EXPECT_TRUE(std::ranges::all_of(game.Board().AllCells(), &BattleshipCell::IsEmpty));
    EXPECT_EQ(game.sea.CurrentPlacementShipIndex(), 0);
    EXPECT_FALSE(panel._okButton->IsActive());
    EXPECT_TRUE(panel._shipsContainer->IsActive());
}

TEST(Battleship, TheComputerConfirmsOnlyAWholeFleetAndItsButtonsAreNotThere) {
    for (std::uint64_t seed = 1; seed <= 5; ++seed) {
        Sea game(1, {.seed = seed});
        // The computer's board must be narrowed before RED confirms, since its ships are laid
        // after that. Several seeds are tried because whether a deal fails depends on chance.
        game.Narrow(game.sea.BoardOf(BLUE));
        game.LayOutInRows();
        game.sea.PlacementOkButtonClicked();
        game.RunFor(1);
        for (const Ref<Bottone>& button : {game.Panel(BLUE)._randomButton, game.Panel(BLUE)._clearButton})
            EXPECT_FALSE(button->IsActive());
        game.RunFor(1.5f);
        // A second request in the middle of the first must not leave ships doubled or missing; the
        // count of five below checks that.
        if (seed == 1) game.sea.PlaceRemainingShipsAtRandom(true, 0.1f, false); // while it is laying them out
        game.RunUntil([&] { return !game.sea.PlaceMode(); }, 5);
        EXPECT_EQ(game.sea.BoardOf(BLUE).PlacedShips().size(), 5u);
    }
}

TEST(Battleship, WhenTimeRunsOutTheFleetIsCompletedAndConfirmed) {
    for (std::uint64_t seed = 1; seed <= 3; ++seed) {
        Sea game(2, {.seed = seed});
        game.Narrow(game.Board());
        game.sea._placementUI->StartTimer(RED, 1);
        input->Press(1, ScreenPoint(game.Piece(TWO).object));
        game.RunFor(0.1f);
        input->Move(1, game.Pixel({1, 1})); // and it stays down
        // About 0.9 of the second is left, which rounds up to 1.
        EXPECT_EQ(game.Panel(RED)._timerText->text, "01s");
        // This message comes only after confirmation, so its appearance shows that the fleet was
        // completed and confirmed, with a piece still under the finger.
        game.RunUntil([&] { return game.Panel(RED)._2ndPlayerMessage->IsActive(); }, 6);
        EXPECT_EQ(game.Board().PlacedShips().size(), 5u);
    }
}

TEST(Battleship, HitsScoreAndKeepTheTurnAndTheLastShipEndsIt) {
    Sea game(1);
    game.BeginPlayAgainstComputer();
    game.Click(*game.sea.BoardOf(RED).CellAt({0, 0}));
    EXPECT_TRUE(game.sea.canTap()) << "one's own board is deaf";

    int points = 0;
    for (const BattleshipShip* ship : game.sea.BoardOf(BLUE).PlacedShips())
        for (const BattleshipCell* cell : ship->Cells()) {
            EXPECT_FALSE(game.sea.gameWon());
            game.Shoot(*cell);
            // A hit gives one point and the one that sinks a ship three more. Cells are shot in
            // order, so the last in the list is the sinking one.
            points += cell == ship->Cells().back() ? 4 : 1;
            EXPECT_EQ(game.sea.GetPlayerScore(RED), points);
        }
    game.RunUntil([&] { return game.host.hasEnded; }, 5);
    EXPECT_EQ(game.host.places.at(0).first, RED);
}

TEST(Battleship, OnTheSharedBoardAMissPassesTheTurnAndTheSinkerScores) {
    Sea game(3);
    // The last ship placed has two cells, so the second hit sinks it. RED hits, keeps the turn and
    // then misses; BLUE takes the other cell and gets 1 + 3, while RED keeps its 1.
    const auto& ship = game.Board().PlacedShips().back()->Cells();
    game.Shoot(*ship[0]);
    game.Shoot(*game.Board().GetRandomEmptyCell());
    game.Shoot(*ship[1]);
    EXPECT_EQ(game.sea.GetPlayerScore(RED), 1);
    EXPECT_EQ(game.sea.GetPlayerScore(BLUE), 4);
    EXPECT_EQ(game.sea._gameUI->_uiShipsContainer->_shipCounts.back()->text, "x2");
    EXPECT_EQ(game.sea._gameUI->_topShipsContainer->_shipCounts.back()->text, "x2");
    EXPECT_NE(ship[0]->_emblems[0]->picture, ship[1]->_emblems[0]->picture);
}

TEST(Battleship, AnIconShowsItsCountFromTwoOnAndFadesAtNone) {
    Sea game(3);
    const UIGameplayPlayerContainer& row = *game.sea._gameUI->_uiShipsContainer;
    UIShip& icon = row.object.Add<UIShip>();
    icon._image = row._ships[0];
    icon._countText = row._shipCounts[0];
    // A disabled colour without alpha lets the check below tell the two states apart by alpha
    // alone.
    icon._disabledColor = Color().WithAlpha(0);
    icon.SetCount(3);
    for (const int left : {2, 1, 0}) {
        icon.SubtractShip();
        EXPECT_EQ(icon._countText->text, "x" + std::to_string(left));
        EXPECT_EQ(icon._countText->IsEnabled(), left == 2);
        EXPECT_EQ(icon._image->color.a, left > 0 ? 1 : 0);
    }
}

// The ship covers 2 to 4 in row 2. One hit does not show which way it lies, so the cell above
// stays open. Two hits show that it lies along the row, which closes the cells beside them but not
// the ends. Once all three are hit, the ends close too. Without the gap rule ships may touch, so
// nothing can be ruled out.
TEST(Battleship, TheComputerKnowsWaterOnlyUnderTheGapRule) {
    Sea game(1);
    game.sea.PlaceShip(game.Piece(THREE).ReferenceShip(), {2, 2}, 0);
    const auto open = [&](int x, int y) { return game.Board().ValidateBotHitPosition(x, y); };
    game.sea._gapBetweenShips = true;
    game.MarkHit({{2, 2}});
    EXPECT_TRUE(open(2, 3));
    EXPECT_EQ(game.Board().GetRandomShipCell(), game.Board().CellAt({3, 2}));
    game.MarkHit({{3, 2}});
    EXPECT_FALSE(open(2, 3));
    EXPECT_TRUE(open(1, 2) && open(4, 2) && open(4, 3));
    game.MarkHit({{4, 2}});
    EXPECT_FALSE(open(1, 2));
    game.sea._gapBetweenShips = false;
    EXPECT_TRUE(open(1, 2) && open(2, 3));
}

// Numbers are places in the ship's list of cells, not columns: turned by 180 from {3, 2}, cell 0
// is at column 3 and cell 3 at column 0. A next of -1 stands for null.
TEST(Battleship, TheComputerFollowsAShipToItsFarEndBeforeItTurnsBack) {
    const struct {
        std::vector<int> hits;
        int next;
    } cases[] = {{{}, -1}, {{0}, 1}, {{1, 2}, 3}, {{2, 3}, 1}, {{3}, 2}, {{0, 3}, 1}, {{0, 1, 2, 3}, -1}};
    for (const auto& [hits, next] : cases) {
        Sea game(1);
        const BattleshipShip& ship = game.sea.PlaceShip(game.Piece(FOUR).ReferenceShip(), {3, 2}, 180);
        for (const int hit : hits) ship.Cells()[std::size_t(hit)]->SetHasBeenHit(true);
        EXPECT_EQ(ship.GetCellAdjacentToHit(), next < 0 ? nullptr : ship.Cells()[std::size_t(next)])
            << testing::PrintToString(hits);
    }
}

TEST(Battleship, TheComputerKeepsItsDirectionUntilAMissTurnsItBack) {
    Sea game(1);
    // Such a long thinking time keeps the computer from shooting by itself, so the test can make
    // its shots for it.
    game.sea._botPlayTime = {100, 100};
    game.BeginPlayAgainstComputer();
    game.Shoot(*game.Board().GetRandomEmptyCell());
    game.RunFor(1.5f);
    ASSERT_EQ(game.sea.CurrentPlayer(), BLUE);
    game.sea.PlaceShip(game.Piece(FOUR).ReferenceShip(), {4, 3}, 0);
    const auto wantsAfter = [&](Vec2Int shot) {
        BattleshipCell& cell = *game.Board().CellAt(shot);
        game.sea.OnTouchCell(cell);
        game.RunUntil([&] { return cell.HasBeenHit(); });
        return game.sea.GetCellAdjacentToLastHit(true, true)->Position();
    };
    // The ship lies along row 3, so a way up or down leads to water. If the first wish is {5, 4},
    // the way is {0, 1}: after the hit at {6, 3} the wish is {6, 4}, and after the miss there it
    // is {6, 2}.
    const Vec2Int first{5, 3}, second{6, 3}, way = wantsAfter(first) - first;
    EXPECT_EQ(way.x, 0) << "to water, which lies above and below";
    EXPECT_EQ(wantsAfter(second), second + way);
    EXPECT_EQ(wantsAfter(second + way), second - way);
}

TEST(Battleship, AtFullStrengthTheComputerCanMissOnlyItsFirstShot) {
    Sea game(1, {.difficulty = Difficulty::Easy});
    game.sea.difficultyInvervalEasy = {1, 1};
    // The match has already started, so the changed interval counts only once the difficulty is
    // calculated again.
    game.sea.CalculateDifficulty();
    game.BeginPlayAgainstComputer();
    int misses = 0;
    while (!game.sea.gameWon()) {
        // RED misses on purpose, and each miss hands the turn over. If the computer's first shot
        // misses too, RED needs a second miss; after that the computer must hit until it wins, so
        // a third is a failure.
        ASSERT_LE(++misses, 2);
        game.Shoot(*game.Board().GetRandomEmptyCell());
        game.RunUntil([&] { return game.sea.canTap() || game.sea.gameWon(); }, 60);
    }
    // 14 cells hit, and three more points for each of the five ships sunk, make 29.
    EXPECT_EQ(game.sea.GetPlayerScore(BLUE), 14 + 5 * 3);
}
