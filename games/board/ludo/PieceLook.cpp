/*
 * Reads the state of the Piece and of LudoController in each late frame and turns it into a mood,
 * a marker, turns and swellings. Its own memory is small: two timers that run only while their
 * condition holds, and the last slot, whose change tells that the pawn has hopped.
 */
#include "games/board/ludo/PieceLook.h"

#include "games/board/ludo/LudoController.h"

namespace Ostrevan::NPlayers::Ludo {

DESCRIBE(PieceLook, Component) {
    FIELDS(piece, character, tumbler, landing, dust, rattleSound);
    MAY_BE_NONE(wish);
}

// The computer's pawns face the one who plays against it.
void PieceLook::OnStarted() {
    if (GameView::instance->IsPlayerBot(piece->player)) piece->visual->SetLocalEuler({0, 0, 0});
}

void PieceLook::OnLateFrame() {
    // The face follows the sprite's order, so the lift that Move gives to the sprite raises the
    // face as well.
    character->object.Get<SortingGroup>()->order = piece->spriteRenderer->order;
    character->mood = Mood();
    sentBackFor_ = IsSentBack() ? sentBackFor_ + TheWorld().clock.delta : 0;
    stuckFor_ = IsStuck() ? stuckFor_ + TheWorld().clock.delta : 0;
    // Five shakes a second, 16 degrees to each side. Once the timer is back at 0 the sine is 0
    // too, and the head is upright.
    const float headShake = 16 * std::sin(10 * PI * stuckFor_);
    tumbler->SetLocalEuler({0, 0, 720 * LudoController::Easing(sentBackFor_) + headShake});
    // The flight in ReturnSpawn lasts one second, so this swells to 1.7 at half of it and is back
    // at 1 on arrival.
    tumbler->SetLocalScale(1 + 0.7f * std::sin(PI * sentBackFor_));
    ShowLanding();
    const LudoController& game = **LudoController::instance;
    if (wish)
        wish->SetActive(game.canTap() && game.currentPlayer == piece->player &&
                        game.AreAllLocked(piece->player));
    // ShowHop needs the slot that was left, so `lastSlot_` may change only afterwards.
    if (piece->currentSlot != lastSlot_) ShowHop();
    lastSlot_ = piece->currentSlot;
}

bool PieceLook::IsSentBack() const { return piece->currentSlot && piece->currentSlot->GetIndex(*piece) < 0; }

bool PieceLook::IsStuck() const {
    const LudoController& game = **LudoController::instance;
    return game.isStuck && game.currentPlayer == piece->player;
}

// Whoever chooses a piece now could land on this one.
bool PieceLook::IsThreatened() const {
    const LudoController& game = **LudoController::instance;
    if (game.currentPlayer == piece->player || !piece->currentSlot || piece->currentSlot->isSafePlace)
        return false;
    return std::ranges::any_of(game.GetPieces(game.currentPlayer), [&](const Ref<Piece>& other) {
        return other->canInteract && other->GetSlotAfterMove(game.rolled) == piece->currentSlot.Get();
    });
}

Face::Mood PieceLook::Mood() const {
    const LudoController& game = **LudoController::instance;
    // The order of these checks is their priority. The end of the game reads `currentPlayer` as
    // the winner, so the turn must not pass on after it.
    if (game.gameOver) return game.currentPlayer == piece->player ? Face::Mood::Cheer : Face::Mood::Pout;
    if (IsSentBack() || IsStuck()) return Face::Mood::Pout;
    if (IsThreatened()) return Face::Mood::Strain;
    return piece->canInteract ? Face::Mood::Eager : Face::Mood::Calm;
}

void PieceLook::ShowLanding() {
    const Slot* target =
        piece->canInteract ? piece->GetSlotAfterMove(LudoController::instance->rolled) : nullptr;
    landing->SetActive(target != nullptr);
    if (target) landing->SetPosition(target->object.Position());
}

void PieceLook::ShowHop() {
    character->Heave();
    dust->Emit(4);
    // Only a hop off a bridge can have passed the gate of a home lane; a return to the yard
    // doesn't count.
    if (!lastSlot_ || !lastSlot_->isBridge || IsSentBack() || piece->isLocked) return;
    const Slot& gate = *lastSlot_->nextColoredSlot;
    if (gate.player != piece->player || !gate.padlock->IsActive()) return;
    RastelTween::Punch(*gate.padlock, 1.8f, 1, 0.5f);
    AudioManagerExtensionMethod::Play(rattleSound);
}

} // namespace Ostrevan::NPlayers::Ludo
