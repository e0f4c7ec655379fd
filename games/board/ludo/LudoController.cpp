/*
 * Runs a match as a chain of turns. BeginTurn sets the seat and either opens the board to taps or
 * schedules the computer's TakeTurn; that closes taps again and starts one routine, which rolls,
 * waits for a piece, moves it, sends captured ones back, and ends in another roll for the same
 * seat or in ChangeTurn. What the steps share is currentPlayer, rolled and sequenceOf6, so only
 * one such routine may run at a time, and the tap flag sees to that for human seats. EndGame
 * raises gameOver, at which the chain stops.
 */
#include "games/board/ludo/LudoController.h"

#include "runtime/drive/Journal.h"
#include "runtime/input/Input.h"

namespace Ostrevan::NPlayers::Ludo {

DESCRIBE(LudoController, LevelController) {
    FIELDS(redStart, blueStart, greenStart, yellowStart, redLocked, blueLocked, greenLocked, yellowLocked,
           redDice, blueDice, greenDice, yellowDice, redDiceEffect, blueDiceEffect, greenDiceEffect,
           yellowDiceEffect, redRing, blueRing, greenRing, yellowRing, mainCamera, dice, killEffectTransform,
           killEffect, padlockEffectTransform, padlockEffect, bottomTextObject, topTextObject, closeButton,
           objectsToHideIn2P, objectsToHideIn3P, objectsToHideIn4P);
    FIELDS(moveSound, diceSound, diceSixSound, unlockPieceSound, unlockPadlockSound, winSound, killSound);
    FIELDS(delayAfterGameEnd, delayAfterThirdSix, delayBotTurn, changeColorSpeed, moveToTableDuration);
    FIELDS(moveToTableCurve, diceRollDuration, delayBetweenDiceAndMove, diceRadius, chanceOf6WithAllLocked);
    FIELDS(botEasyCurve, botMediumCurve, botHardCurve, stuckSound);
    FIELDS(redPlayersLocked, bluePlayersLocked, greenPlayersLocked, yellowPlayersLocked);
    FIELDS(delayToShowButtonAtStart, delayToShowButtonAtTurnChange);
    FIELDS(blueSlotColor2PG, redSlotColor2PG);
    MAY_BE_NONE(currentDicePlace, topButton, bottomButton, currentButton);
    // PressedPiece dereferences the nearest piece of a seat without a check, and the computer
    // draws a random one, so no seat may come without pieces.
    NOT_EMPTY(redPieces, bluePieces, greenPieces, yellowPieces);
    OPERATIONS(TakeTurn, ButtonTakeTurn);
}

// Where fingers have come down in this frame.
static auto NewPresses(const Camera& camera) {
    // Only the frame of first contact counts: a finger that stays down after rolling the die does
    // not go on to pick a piece. The view is lazy and holds the camera by reference, so use it up
    // on the spot.
    return input->Touches() |
           std::views::filter([](const Touch& touch) { return touch.phase == Touch::Phase::Began; }) |
           std::views::transform(
               [&camera](const Touch& touch) { return camera.ScreenToWorld(touch.point).xy(); });
}

void LudoController::OnCreated() { instance = this; }

void LudoController::OnStarted() {
    LevelController::OnStarted();
    gameView()->ShowPlayerStartSelection({this, &LudoController::StartGame});
    gameView()->PlaceUIExitAtTop();
    gameView()->PlaceUIScoreAtBottom();
    gameView()->ShowBannerAd();
    HideMessages();
    if (gameView()->playingAgainstBot()) // nobody sits at the top
        for (const Ref<Object>& sign : {topTextObject, blueLocked->padlock}) sign->SetLocalEuler({0, 0, 180});
    const int players = gameView()->playersCount();
    // Any count below three takes the 2P list.
    if (players <= 4)
        for (const Ref<Object>& part : players == 4   ? objectsToHideIn4P
                                       : players == 3 ? objectsToHideIn3P
                                                      : objectsToHideIn2P)
            part->SetActive(false);
    dice->object.SetPosition(dice->object.Position() + Vec3(0, 100, 0)); // out of view until the first turn
}

void LudoController::OnFrame() {
    // Before StartGame currentPlayer is just its default, so the ground keeps its colour until a
    // real seat is known.
    if (inited) EaseGround(*mainCamera, PlayerMethods::GetBackgroundColor(currentPlayer), changeColorSpeed);
    if (!canTap()) return;
    for (const Vec2 press : NewPresses(*mainCamera))
        if (Distance(press, dice->object.Position().xy()) < diceRadius) return TakeTurn();
}

// ---- Seats ----

bool LudoController::CanWin(Player player) const {
    return OfSeat(player, redCanWin, blueCanWin, greenCanWin, yellowCanWin, false);
}

const LudoController::Pieces& LudoController::GetPieces(Player player) const {
    return OfSeat(player, redPieces, bluePieces, greenPieces, yellowPieces);
}

Ref<Slot> LudoController::GetStartSlot(Player player) const {
    return OfSeat(player, redStart, blueStart, greenStart, yellowStart);
}

Ref<Object> LudoController::GetDicePosition(Player player) const {
    return OfSeat(player, redDice, blueDice, greenDice, yellowDice);
}

bool LudoController::AreAllLocked(Player player) const {
    return std::ranges::all_of(GetPieces(player), [](const Ref<Piece>& piece) { return piece->isLocked; });
}

void LudoController::AllowPlayerToWin(Player player) {
    const Ref<Slot> locked = OfSeat(player, redLocked, blueLocked, greenLocked, yellowLocked, Ref<Slot>());
    // Capture calls this every time, so the flag makes a seat's second and later captures pass
    // without sound or another Unlock. A seat that has no padlock slot is left as it is.
    if (!locked || CanWin(player)) return;
    AudioManagerExtensionMethod::Play(unlockPadlockSound);
    OfSeat(player, redCanWin, blueCanWin, greenCanWin, yellowCanWin) = true;
    locked->Unlock();
}

// ---- Turns ----

void LudoController::StartGame(Player startingPlayer) {
    inited = true;
    BeginTurn(startingPlayer, 1);
}

void LudoController::ChangeTurn() {
    if (gameOver) return;
    // Takes down the third-six text, which ShowThirdSix leaves standing when it ends.
    HideMessages();
    BeginTurn(gameView()->GetNextPlayerInTurnCycle(currentPlayer), delayBotTurn);
}

// The seat has to be set first, since IsBot, PlaceDice and both Activate calls read it. The count
// of sixes is cleared here and not in RollAgain, so it runs on through all the extra rolls of a
// turn. Placing the die also undoes the shift that OnStarted gave it.
void LudoController::BeginTurn(Player player, float botDelay) {
    currentPlayer = player;
    sequenceOf6 = 0;
    SetCanTap(!IsBot());
    gameView()->ChangeTurn(player);
    dice->Show(1);
    PlaceDice();
    RastelTween::Punch(dice->object, 1.25f, 1, 0.25f);
    ActivateDiceEffect();
    ActivateRing();
    if (IsBot()) CallLater(botDelay, {this, &LudoController::TakeTurn});
}

void LudoController::TakeTurn() {
    // Taps stay closed during a computer's turn, so its scheduled call has to get past this test
    // by IsBot. For a human seat the flag, cleared on the next line, keeps a second press from
    // starting a second roll.
    if (!canTap() && !IsBot()) return;
    SetCanTap(false);
    Run(TurnRoutine());
}

void LudoController::ButtonTakeTurn() {
    // TakeTurn lets any call through on a computer's turn, so the button has to refuse that case
    // itself.
    if (!canTap() || IsBot()) return;
    if (currentButton) TransizioneExtensionMethod::Scompari(currentButton->object, true);
    TakeTurn();
}

Routine LudoController::TurnRoutine() {
    Random& random = TheWorld().random;
    int die = random.Int(1, 7);
    // The upper bound 7 is excluded. With all pieces locked the chance comes on top of the fair
    // sixth: at 0.4 a six falls with 1/6 + 5/6 * 0.4 = 0.5. The computer's die comes from
    // GetBotMove instead, where the chance stands alone.
    if (AreAllLocked(currentPlayer) && random.Chance(chanceOf6WithAllLocked)) die = 6;
    return PlayRoll(IsBot() ? GetBotMove() : BotOption{die, nullptr});
}

Routine LudoController::PlayRoll(BotOption option) {
    rolled = option.die;
    DeactivateDiceEffect();
    DeactivateRings();
    co_await RotateDice(rolled);
    // The count rises only when the first test holds, so other values leave it alone. Rolls of 6,
    // 2 with a capture, 6 and 6 count 1, 1, 2, 3, and the last one ends the turn before any piece
    // can be picked.
    if (rolled == 6 && ++sequenceOf6 > 2) {
        co_await ShowThirdSix();
        co_return ChangeTurn();
    }

    const Pieces& pieces = GetPieces(currentPlayer);
    for (const Ref<Piece>& each : pieces) each->SetInteractable(rolled);
    // This comes before the test for another roll, so even a six passes the turn when no piece can
    // use it. A computer's option without a piece has to end here too, because the piece is
    // dereferenced further down.
    if (std::ranges::none_of(pieces, [](const Ref<Piece>& each) { return each->canInteract; }))
        co_return ChangeTurn();

    Ref<Piece> piece = option.piece;
    if (IsBot())
        co_await Seconds(0.5f);
    else
        while (!(piece = PressedPiece())) co_await NextFrame();
    // The choice is made; with the flags down, nothing offers these pieces again while the chosen
    // one travels.
    for (const Ref<Piece>& each : pieces) each->canInteract = false;

    // Must be read before the move: the call counts from where the piece stands now, and
    // afterwards would look another roll ahead.
    const Pieces killed = piece->GetKilledPiece(rolled);
    if (piece->isLocked)
        co_await UnlockPieceRoutine(piece, GetStartSlot(currentPlayer));
    else
        co_await piece->Move(rolled);
    // A move onto the goal may have ended the match. RollAgain does not look at gameOver, so
    // without this a winning six would open the board again.
    if (gameOver) co_return;

    if (!killed.empty()) co_await Capture(piece, killed);
    // A six that also captures still gives a single extra roll.
    if (!killed.empty() || rolled == 6)
        RollAgain();
    else
        ChangeTurn();
}

Routine LudoController::RotateDice(int diceValue) {
    AudioManagerExtensionMethod::Play(diceSound);
    PlaceDice();
    RastelTween::Punch(dice->object, 1.15f, 1, diceRollDuration); // as if thrown towards the eye
    co_await dice->Roll(diceValue, diceRollDuration);
    const auto canMove = [&](const Ref<Piece>& piece) { return piece->GetSlotAfterMove(diceValue); };
    // Judged once the die has landed, and held only through the pause below, so watchers have to
    // look during that pause.
    isStuck = std::ranges::none_of(GetPieces(currentPlayer), canMove);
    if (isStuck) {
        journal->Note("stuck");
        AudioManagerExtensionMethod::Play(stuckSound);
    }
    if (diceValue == 6) {
        AudioManagerExtensionMethod::Play(diceSixSound);
        RastelTween::Punch(dice->object, 1.3f, 1, 0.25f);
    }
    co_await Seconds(delayBetweenDiceAndMove);
    isStuck = false;
}

Routine LudoController::ShowThirdSix() {
    journal->Note("third_six");
    (PlayerMethods::SitsAtTheTop(currentPlayer) ? topTextObject : bottomTextObject)->SetActive(true);
    closeButton->SetActive(false);
    co_await Seconds(delayAfterThirdSix);
    closeButton->SetActive(true);
}

Piece* LudoController::PressedPiece() const {
    for (const Vec2 press : NewPresses(*mainCamera)) {
        const auto distance = [&](const Ref<Piece>& piece) {
            return Distance(press, piece->object.Position().xy());
        };
        // Only the nearest piece is asked. If it may not move, the press takes nothing, even with
        // a movable piece a little farther off but within its radius.
        const Ref<Piece>& nearest = *std::ranges::min_element(GetPieces(currentPlayer), {}, distance);
        if (nearest->canInteract && distance(nearest) < nearest->radius) return nearest.Get();
    }
    return nullptr;
}

// The references come by value because a routine outlives the call that starts it; the copies live
// in its frame across each wait. The slot lists the piece from the start, but isLocked falls only
// on arrival.
Routine LudoController::UnlockPieceRoutine(Ref<Piece> closestPiece, Ref<Slot> startSlot) {
    Piece& piece = *closestPiece;
    piece.currentSlot = startSlot;
    startSlot->AddPiece(piece);
    piece.spriteRenderer->order += Piece::MOVING_LAYER_OFFSET;
    AudioManagerExtensionMethod::Play(unlockPieceSound);
    const Vec2 from = piece.object.Position().xy(), to = startSlot->object.Position().xy();
    co_await OverTime(moveToTableDuration, [&](float part) {
        piece.object.SetPosition(Lerp(from, to, Clamp01(moveToTableCurve.At(part))));
    });
    // The curve need not end at exactly 1, so the last step puts the piece right on the slot.
    piece.object.SetPosition(to);
    piece.isLocked = false;
    piece.spriteRenderer->order -= Piece::MOVING_LAYER_OFFSET;
}

Routine LudoController::Capture(Ref<Piece> hunter, Pieces killed) {
    journal->Note("capture");
    killEffectTransform->SetPosition(hunter->object.Position());
    killEffect->Play();
    AudioManagerExtensionMethod::Play(killSound);
    AllowPlayerToWin(currentPlayer);
    // All captured pieces set off together and the last one started is waited for. The list must
    // not be empty, or there would be no routine to wait on; PlayRoll checks that first.
    RoutineHandle last;
    for (const Ref<Piece>& piece : killed) last = Run(piece->ReturnSpawn());
    co_await last;
    if (IsBot()) co_await Seconds(0.1f);
}

void LudoController::RollAgain() {
    ActivateDiceEffect();
    SetCanTap(!IsBot());
    if (IsBot()) Run(TurnRoutine());
}

void LudoController::EndGame(Player winner) {
    SetCanTap(false);
    gameOver = true;
    // The losers all get 0, so they tie behind the winner instead of being ranked among
    // themselves.
    for (const Player seat : {Player::RED, Player::BLUE, Player::GREEN, Player::YELLOW})
        scores().Set(seat, seat == winner ? 1 : 0);
    journal->Note("home");
    AudioManagerExtensionMethod::Play(winSound);
    GameFinished(delayAfterGameEnd);
}

// ---- What shows whose turn it is ----

void LudoController::PlaceDice() {
    dice->object.SetPosition(GetDicePosition(currentPlayer)->Position() - Vec3(0, 0, 5));
}

void LudoController::HideMessages() {
    bottomTextObject->SetActive(false);
    topTextObject->SetActive(false);
}

void LudoController::ActivateDiceEffect() {
    // Clears the light of the seat before, so that at most one is on.
    DeactivateDiceEffect();
    if (const Ref<Object> effect = OfSeat(currentPlayer, redDiceEffect, blueDiceEffect, greenDiceEffect,
                                          yellowDiceEffect, Ref<Object>()))
        effect->SetActive(true);
}

void LudoController::DeactivateDiceEffect() {
    for (const Ref<Object>& effect : {redDiceEffect, blueDiceEffect, greenDiceEffect, yellowDiceEffect})
        effect->SetActive(false);
}

void LudoController::ActivateRing() {
    DeactivateRings();
    if (const Ref<Object> ring =
            OfSeat(currentPlayer, redRing, blueRing, greenRing, yellowRing, Ref<Object>()))
        ring->SetActive(true);
}

void LudoController::DeactivateRings() {
    for (const Ref<Object>& ring : {redRing, blueRing, greenRing, yellowRing}) ring->SetActive(false);
}

} // namespace Ostrevan::NPlayers::Ludo
