// Turns, shots, points and the end.
#include "games/board/battleship/ControllerBattleship.h"
#include "games/common/SeatAngle.h"
#include "runtime/drive/Journal.h"

namespace Ostrevan::NPlayers::Battleship {

// ---- A turn ----

void ControllerBattleship::NextPlayer(float delay) {
    // A positive delay only books a second call. Until that runs, _currentPlayer is still the one
    // who has just shot.
    if (delay > 0) {
        RastelTween::DelayedCall(object, [this] { NextPlayer(); }, delay);
        return;
    }
    // The cannon is looked up through _currentPlayer, so it has to be hidden before the turn moves
    // on. Otherwise the next player's cannon would be hidden and this one would stay.
    if (BattleshipCanon* cannon = GetPlayerCannon(_currentPlayer)) cannon->Hide();
    _currentPlayer = PlayerAfterCurrent();
    ChangePlayer();
}

void ControllerBattleship::ChangePlayer() {
    if (_placeMode) return BeginPlacingTurn();
    gameView()->ChangeTurn(_currentPlayer);
    SetCanTap(false);
    // Both calls are booked now and their delays both count from here, so the delays alone decide
    // which comes first. Taps stay closed until StartTurn reaches AwaitShot.
    RastelTween::DelayedCall(object, {this, &ControllerBattleship::ShowTurn}, _delayToChangeBackground);
    RastelTween::DelayedCall(object, {this, &ControllerBattleship::StartTurn}, _delayToStartTurn);
}

void ControllerBattleship::ShowTurn() {
    SetBackgroundColor(PlayerMethods::GetBackgroundColor(_currentPlayer));
    Character::ShowTurn(_gameUI->object, _currentPlayer);
    if (!_is1v1) return _gameUI->ShowShooter(_currentPlayer);
    _gameUI->ChangePlayer(_currentPlayer);
    // In a duel the shots go to the opponent's board, so the index is that of the player after the
    // current one. Otherwise the method has returned above and leaves the index alone.
    _currentBoardIndex = GetPlayerIndex(PlayerAfterCurrent());
}

void ControllerBattleship::StartTurn() {
    if (_is1v1)
        for (BattleshipBoard& board : _boards)
            board.SetInteractable(board.Owner() == PlayerAfterCurrent() && !IsBotsTurn());
    AwaitShot();
    if (BattleshipCanon* cannon = GetPlayerCannon(_currentPlayer)) cannon->Show();
}

// Reached at the start of a turn and again after a hit that does not end the game, so a player
// goes on shooting until a miss.
void ControllerBattleship::AwaitShot() { IsBotsTurn() ? BotPlay() : SetCanTap(true); }

BattleshipCanon* ControllerBattleship::GetPlayerCannon(Player player) const {
    for (const Ref<BattleshipCanon>& cannon : Cannons())
        if (cannon->GetPlayer() == player) return cannon.Get();
    return nullptr;
}

void ControllerBattleship::HideCannons() {
    for (const Ref<BattleshipCanon>& cannon : Cannons()) cannon->Hide();
}

// ---- A shot ----

void ControllerBattleship::OnTouchCell(BattleshipCell& cell) {
    if (_placeMode) return PlaceNextPieceOn(cell);
    // Tested before taps are closed, so that whoever taps an old cell can still choose another.
    if (cell.HasBeenHit()) return;
    SetCanTap(false);
    Character::Each(_gameUI->object, [&](Character& captain) { captain.target = cell.object; });
    const Ref<BattleshipCanon> cannon = GetPlayerCannon(_currentPlayer);
    // The steps are chained: aim, then shoot, then Land. The cannon is copied into the callback
    // because the local ends with this method. The cell is held by reference and must outlive the
    // flight.
    cannon->LookAt(cell.object.Position(), [this, cannon, &cell] {
        cannon->Shoot(cell.object.Position(), [this, &cell] { Land(cell); });
        PlayAudio(_audio.Shoot);
    });
}

void ControllerBattleship::Land(BattleshipCell& cell) {
    if (VFXManager::IsCreato())
        VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, cell.object.Position(), Color(),
                                                    0.1f, 50);
    cell.SetHasBeenHit(true);
    cell.SetEmblem(_currentPlayer);
    cell.ShowHitMark(PlayerMethods::GetColor(_currentPlayer));
    cell.IsEmpty() ? Miss(cell) : Hit(cell);
}

void ControllerBattleship::Miss(BattleshipCell& cell) {
    ShakeCamera(_missShakeIntensity);
    PlayAudio(_audio.Miss);
    // Turns the bot's search round: (1, 0) becomes (-1, 0), and no direction stays none. It comes
    // before NextPlayer, which changes _currentPlayer at once if the delay is zero.
    if (IsBotsTurn()) _botDirection = Vec2Int() - _botDirection;
    NextPlayer(_delayToPassTurn);
    _missParticle->At(cell.object.Position()).Play();
    cell.SetGraphicsEnabled(false);
}

void ControllerBattleship::Hit(BattleshipCell& cell) {
    ShakeCamera(_hitShakeIntensity);
    PlayAudio(_audio.Hit);
    if (IsBotsTurn() || !_is1v1) _lastCellHit = &cell;
    cell.SetColor(_hitCellColor);
    cell.SetFireEnabled(true);
    _hitParticle->At(cell.object.Position()).Play();
    IncreasePlayerScore(_currentPlayer, _hitScore, false);

    // Land calls this only for a cell that is not empty, and such a cell is taken to belong to a
    // ship.
    BattleshipShip& ship = *FindShipWithCell(&cell);
    const bool sinks = ship.IsDestroyed();
    if (sinks) Sink(ship);
    // One text stands for both increases. If a hit gave 1 point and a ship 3, the shot that sinks
    // it would show +4.
    _floatingTexts->Show("+" + std::to_string(_hitScore + (sinks ? _shipScore : 0)), _currentPlayer,
                         cell.object.Position());

    // The end is checked first, because gameWon() then decides whether the same player may shoot
    // again.
    CheckEndGame();
    if (!gameWon()) RastelTween::DelayedCall(object, {this, &ControllerBattleship::AwaitShot}, 0.2f);
}

void ControllerBattleship::Sink(BattleshipShip& ship) {
    IncreasePlayerScore(_currentPlayer, _shipScore, false);
    PlayAudio(_audio.ShipDestroyed);
    journal->Note("sunk");
    Character::ShowWinner(_gameUI->object, _currentPlayer); // until the turn passes
    if (_is1v1) {
        const Player victim = PlayerAfterCurrent();
        ship.SetColor(_uiShipDestroyedColors.at(GetPlayerIndex(_currentPlayer)));
        _gameUI->SetShipColor(victim, ship.ID(), _uiShipDestroyedColors.at(GetPlayerIndex(victim)));
        _gameUI->PlaySinkEffect(victim, ship.ID());
    } else {
        ship.SetColor(PlayerMethods::GetColor(_currentPlayer));
        _gameUI->PlaySinkEffect(ship.ID());
        _gameUI->UpdateShipCounts();
    }
    // The line of hits ends with the ship, so the next search starts without a direction.
    if (IsBotsTurn() || !_is1v1) _botDirection = {};
}

// ---- The end ----

void ControllerBattleship::CheckEndGame() {
    // all_of is also true for an empty list, so a board without placed ships counts as finished.
    if (!std::ranges::all_of(CurrentBoard().PlacedShips(), &BattleshipShip::IsDestroyed)) return;
    GameFinished(_gameEndDelay);
    gameView()->ShowCloseButton(true);
    Run(EndGameRoutine());
}

Routine ControllerBattleship::EndGameRoutine() {
    _gameUI->HidePanels();
    HideCannons();
    Character::ShowWinner(_gameUI->object, GetPlayerWithHighestScore());
    // A hit does not pass the turn, so _currentPlayer is still the one who fired the last shot. In
    // a duel that player's own board is shown, as it may still hide ships.
    BattleshipBoard& board = _is1v1 ? BoardOf(_currentPlayer) : CurrentBoard();
    _winParticle->object.SetEuler({0, 0, SeatAngle(_currentPlayer)});
    _winParticle->At(board.GetCenter()).Play();
    if (_audio.Win) PlayAudio(_audio.Win);
    co_await Seconds(_endGameTimeToShowShips);
    // The loser sees where the ships lay.
    if (_is1v1) board.RevealAllShipsAnimated(_endGameShipOpacity);
}

} // namespace Ostrevan::NPlayers::Battleship
