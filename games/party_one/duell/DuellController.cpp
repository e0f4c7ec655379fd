/*
 * Judges who strikes first at an item and what comes of it. BeginTurn clears the record of the
 * last turn and brings a new item; the first press claims the turn, and the blade's events then
 * bring the score or the signs of failure. When the first blade's hit is completed, a pause leads
 * to the next BeginTurn, unless the match is won. The buttons keep their own time: a press
 * switches them off, and they come back when that saber has reset, which can be later than the
 * next item.
 */
#include "games/party_one/duell/DuellController.h"

namespace Ostrevan::Brisolas::Duell {

DESCRIBE(DuellController, ControllerLivello) {
    type.Order(10); // after the buttons, which it greys at once
    FIELDS(_saberRed, _saberRed2, _saberYellow, _saberGreen, _saberBlue, _saberBlue2, _saberBlueCPU,
           _gameInput, _effectsController, _itemsController, _cameraController, _delayOnTurnCompleted);
}

// ---- Setting up ----

std::array<std::pair<Player, SaberController*>, 6> DuellController::Sabers() const {
    return {{{Player::RED, _saberRed.Get()},
             {Player::RED2, _saberRed2.Get()},
             {Player::BLUE, _saberBlue.Get()},
             {Player::BLUE2, _saberBlue2.Get()},
             {Player::YELLOW, _saberYellow.Get()},
             {Player::GREEN, _saberGreen.Get()}}};
}

void DuellController::OnCreated() {
    // Off until Inizializza, so that no button reaches a saber before the match has begun.
    _gameInput->SetInputActive(false);
    RegisterGameEvents();
    ConfigureSaberIsPlaying();
}

void DuellController::RegisterGameEvents() {
    for (const auto& [player, saber] : Sabers()) {
        _gameInput->ConfigureButtonPressForPlayer(player, {saber, &SaberController::ExecuteInteraction});
        saber->OnSaberPressed.Add({this, &DuellController::OnSaberPressed});
        saber->OnSaberHitCompleted.Add({this, &DuellController::OnSaberHitCompleted});
        saber->OnSaberResetCompleted.Add({this, &DuellController::OnSaberResetCompleted});
        saber->Blade().OnCutTriggered.Add({this, &DuellController::OnSaberCutTriggered});
        saber->Blade().OnHitTriggered.Add({this, &DuellController::OnSaberHitTriggered});
    }
    _itemsController->OnCreatedNewItem.Add({this, &DuellController::OnCreatedNewItem});
}

void DuellController::ConfigureSaberIsPlaying() {
    for (const auto& [player, saber] : Sabers()) saber->object.SetActive(gameView()->IsPlayerPlaying(player));
}

void DuellController::Inizializza() {
    ControllerLivello::Inizializza();
    _gameInput->SetInputActive(true);
    // After the buttons are switched on, as it takes the blue one away again for the computer.
    ConfigureCPU();
    _itemsController->SetIdleDurationByDifficulty(impostazioneDifficolta);
    BeginTurn();
}

void DuellController::ConfigureCPU() {
    if (!CPU) return;
    _saberBlueCPU->Configure(*_saberBlue);
    _saberBlueCPU->SetDifficulty(impostazioneDifficolta, difficoltaCalcolata);
    _saberBlueCPU->SetActive(true);
    _gameInput->SetInputActiveForPlayer(Player::BLUE, false);
}

// ---- A turn ----

void DuellController::BeginTurn() {
    using enum SaberType;
    _saberFirstToPlay = None;
    // Four entries serve six sabers, because partners share a type and so a single strike a turn.
    for (const SaberType type : {SaberRed, SaberBlue, SaberYellow, SaberGreen})
        _saberPlayedThisTurn[type] = false;
    _itemsController->DestroyCurrentItem();
    _itemsController->CreateNewItem();
}

void DuellController::OnCreatedNewItem() {
    _saberBlueCPU->SetItemRecognition(_itemsController->CurrentItemIsCuttable());
}

void DuellController::OnSaberPressed(SaberController& saber, SaberType saberType) {
    // The exchange marks the side as played while it asks whether it had been, so a second press
    // in the same turn, or the partner's, does nothing. After the win no press counts.
    if (_victoryAchieved || std::exchange(_saberPlayedThisTurn[saberType], true)) return;
    const bool isFirst = _saberFirstToPlay == SaberType::None;
    const bool isFruit = _itemsController->CurrentItemIsCuttable();
    if (isFirst) {
        _saberFirstToPlay = saberType;
        // Otherwise the time could run out and replace the item under the blade.
        _itemsController->StopTimer();
        if (isFruit) saber.Blade().PlaySuccessAnimation();
    }
    // A later blade would spoil a fruit for everybody: this one if it arrives in the same frame as the
    // first, the next one if it is still under way by then.
    saber.Blade().isSharp = isFirst;
    _effectsController->PlaySaberSwoosh();
    isFruit ? saber.ExecuteCutAnimation() : saber.ExecuteFailAnimation();
    // Greys the partner's button too, until OnSaberResetCompleted.
    _gameInput->SetInputActiveForPlayer(SaberTypeMethods::ToPlayer(saberType), false);
}

void DuellController::OnSaberCutTriggered(SaberType saberType) {
    // Just the blade that claimed the turn can score.
    if (saberType != _saberFirstToPlay) return;
    _effectsController->SetFruitSplashColor(_itemsController->GetCurrentItemAsFruit()->GetFruitType());
    _effectsController->PlaySaberCutEffect(saberType);
    IncreaseScoreForSaber(saberType);
}

void DuellController::IncreaseScoreForSaber(SaberType saberType) {
    // If this point wins the match, OnVictoryAchieved raises the flag that stops further presses
    // and turns.
    AumentaPunteggioGiocatore(SaberTypeMethods::ToPlayer(saberType), 1, true,
                              {this, &DuellController::OnVictoryAchieved}, _delayOnTurnCompleted);
    if (CPU) _saberBlueCPU->SetDifficulty(impostazioneDifficolta, difficoltaCalcolata);
}

void DuellController::OnSaberHitTriggered(SaberType saberType) {
    _effectsController->PlaySaberFailEffect(saberType);
    _cameraController->ShakeCamera();
}

void DuellController::OnSaberHitCompleted(SaberType saberType) {
    // A later blade's hit is passed over, so a turn is followed by one reset and not by two.
    if (saberType == _saberFirstToPlay) ResetTurn();
}

void DuellController::OnSaberResetCompleted(SaberType saberType) {
    const Player player = SaberTypeMethods::ToPlayer(saberType);
    // A bot's button stays off, or a person could strike for the computer.
    if (!gameView()->IsPlayerBot(player)) _gameInput->SetInputActiveForPlayer(player, true);
}

void DuellController::ResetTurn() {
    if (!_victoryAchieved) Run(ResetRoutine());
}

Routine DuellController::ResetRoutine() {
    co_await Seconds(_delayOnTurnCompleted);
    BeginTurn();
}

} // namespace Ostrevan::Brisolas::Duell
