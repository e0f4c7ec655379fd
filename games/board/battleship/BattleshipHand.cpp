/*
 * Plays a seat through the same taps and drags that a finger would make. Play waits for its turn
 * and a steady beat, then either works through the placement panel in Hide or taps the cell that
 * Choose rates highest. The game's own input rules therefore apply to it as well.
 */
#include "games/board/battleship/ControllerBattleship.h"

namespace Ostrevan::NPlayers::Battleship {

// A child who drags some ships about and lets the dice do the rest, shoots into open water, and follows up
// every hit. It knows of a cell only what a shot at it has shown.
class BattleshipHand : public Hand {
    void Play() override {
        ControllerBattleship& game = *TheWorld().Find<ControllerBattleship>();
        const bool isMyTurn = game.CurrentPlayer() == player;
        const bool mayShoot = isMyTurn && game.canTap() && !game.PlaceMode();
        // Asked on every call, before the early return, so that the reaction also hears of the
        // times when shooting is not possible.
        const bool hasSeenIt = mayShoot_.See(mayShoot);
        if (!isMyTurn || IsPressing() || !Every(0.8f)) return;
        if (game.PlaceMode())
            Hide(game);
        else if (mayShoot && hasSeenIt)
            Tap(AimAt(ScreenPoint(Choose(game.CurrentBoard()).object)));
    }

    void Hide(ControllerBattleship& game) {
        const auto& panel = game._placementUI->GetPlayerContainer(player);
        // A message may be skipped even while canTap is false; the pieces below have to wait for
        // it.
        for (const Ref<Bottone>& skip :
             {panel._1stPlayerMessageSkipButton, panel._2ndPlayerMessageSkipButton})
            if (skip->IsActive() && Tap(&skip->object)) return;
        if (!game.canTap()) return;

        const auto& pieces = game.CurrentPieces();
        const auto& cells = game.CurrentBoard().AllCells();
        // Each piece gets two moves, an even one to drag it and an odd one that turns it half of
        // the time. Move 6 drags piece 3, and move 7 may tap it.
        if (moves_ < 2 * std::ssize(pieces)) {
            const Object& piece = pieces[moves_ / 2]->object;
            if (moves_++ % 2 == 0)
                Drag(ScreenPoint(piece), ScreenPoint(cells[random.Int(0, int(cells.size()))]->object), 0.5f);
            else if (random.Chance(0.5f))
                Tap(&piece);
        } else {
            Tap(&(panel._okButton->IsActive() ? panel._okButton : panel._randomButton)->object);
        }
    }

    const BattleshipCell& Choose(const BattleshipBoard& board) {
        // HasBeenHit is tested before the contents, so an unshot cell gives nothing away. Ships
        // with no cells left no longer attract shots.
        const auto burns = [&](Vec2Int place) {
            const auto cell = board.CellAt(place);
            return cell && cell->HasBeenHit() && !cell->IsEmpty() &&
                   board.FindShipWithCell(cell)->CellsLeft() > 0;
        };
        Maybe<const BattleshipCell> best = nullptr;
        float bestPromise = -1;
        for (const BattleshipCell* cell : board.AllCells()) {
            if (cell->HasBeenHit()) continue;
            // With four neighbours, a cell beside no burning one reaches at most 8: up to 4 by
            // chance and 1 for each open neighbour. One burning neighbour adds 10 and so wins over
            // that; two in a line add 100 and win over single ones.
            float promise = random.Float(0, 4);
            for (const Vec2Int step : STEPS) {
                const Vec2Int beside = cell->Position() + step;
                if (burns(beside)) promise += burns(beside + step) ? 100 : 10;
                if (board.CellAt(beside) && !board.CellAt(beside)->HasBeenHit()) promise += 1;
            }
            // Any promise beats the starting value of -1, so a board with at least one unshot cell
            // yields a choice.
            if (promise > bestPromise) best = cell, bestPromise = promise;
        }
        return *best;
    }

    Reaction<bool> mayShoot_;
    int moves_ = 0;
};
static const Hands::Of<BattleshipHand> battleshipHand("Battleship");

} // namespace Ostrevan::NPlayers::Battleship
