/*
 * Looks ahead along the linked slots for the rules, and moves the pawn itself in coroutines that
 * run over many frames. Move and ReturnSpawn keep `currentSlot` and that slot's list of pieces in
 * step, while OnFrame only eases `visual` towards the place that the crowd on the slot leaves for
 * it. So the object carries the hop, and its child carries the shuffling within a crowd.
 */
#include "games/board/ludo/Piece.h"

#include "games/board/ludo/LudoController.h"

namespace Ostrevan::NPlayers::Ludo {

DESCRIBE(Piece, Component) {
    FIELDS(visual, spriteRenderer, interactEffect, winParticle, isLocked, player, radius, moveDuration,
           moveCurve, jumpCurve, transitionSpeed);
    NOT_EMPTY(piecePositions);
}

void Piece::OnStarted() {
    if (GameView::instance->IsPlayerPlaying(player))
        origin = object.Position().xy();
    else
        object.SetActive(false);
    winParticle->startColor = spriteRenderer->color;
}

void Piece::OnFrame() {
    interactEffect->SetActive(canInteract);
    const Object& place = GetTargetTransform();
    // The part of the remaining way to go in this frame. At speed 10, a frame of 0.02 s covers a
    // fifth of it; from 0.1 s on the clamp makes it 1, so a slow frame can't overshoot.
    const float part = Clamp01(transitionSpeed * TheWorld().clock.delta);
    visual->SetLocalPosition(Lerp(visual->LocalPosition().xy(), place.LocalPosition().xy(), part));
    const Vec2 scale = Lerp(visual->LocalScale().xy(), place.LocalScale().xy(), part);
    visual->SetLocalScale({scale.x, scale.y, 1});
}

// ---- Rules ----

Slot* Piece::GetSlotAfterMove(int dice) const {
    if (!isLocked) return GetSlotAfterMove(currentSlot.Get(), dice);
    return dice == 6 ? LudoController::instance->GetStartSlot(player).Get() : nullptr;
}

Slot* Piece::GetSlotAfterMove(Slot* previewSlot, int dice) const {
    // Each step spends one point. If the links end with points left, the result is null: two slots
    // before a goal, a 2 reaches it and a 3 can't be played.
    for (; previewSlot && dice > 0; --dice) {
        // Asked anew at each slot, so a pawn can turn into its lane in the middle of a throw. A
        // bridge must have its `nextColoredSlot`, as it is read without a check.
        const bool turnsHome = previewSlot->isBridge && previewSlot->nextColoredSlot->player == player &&
                               LudoController::instance->CanWin(player);
        previewSlot = (turnsHome ? previewSlot->nextColoredSlot : previewSlot->nextSlot).Get();
    }
    return previewSlot;
}

std::vector<Ref<Piece>> Piece::GetKilledPiece(int dice) const {
    std::vector<Ref<Piece>> killed;
    const Slot* target = isLocked ? nullptr : GetSlotAfterMove(dice);
    if (!target || target->isSafePlace || target->currentPieces.empty()) return killed;
    // The first to arrive speaks for the whole crowd.
    if (target->currentPieces.front()->player == player) return killed;
    for (const Ref<Piece>& piece : target->currentPieces)
        if (piece->player != player) killed.push_back(piece);
    return killed;
}

// ---- Moves ----

Routine Piece::Move(int dice) {
    spriteRenderer->order += MOVING_LAYER_OFFSET;
    Ref<Slot> slot = currentSlot;
    if (!slot) {
        Log::Error("Slot is coming null, but it shouldn't. Before for-loop");
        co_return;
    }
    for (int hop = 0; hop < dice; ++hop) {
        std::erase(slot->currentPieces, Ref<Piece>(this));
        slot = GetSlotAfterMove(currentSlot.Get(), 1);
        if (!slot) {
            Log::Error("Slot is coming null, but it shouldn't. Before slot.AddPiece");
            co_return;
        }
        // Joins the new slot before the hop, so that the crowd there makes room during the flight.
        // Nothing may wait between the erase above and the next line: a frame in between would
        // find the pawn missing from its slot, which PieceLook takes for being sent back.
        slot->AddPiece(*this); // gives it the order of its new place
        currentSlot = slot;
        spriteRenderer->order += MOVING_LAYER_OFFSET;
        co_await HopTo(slot->object.Position().xy());

        if (!currentSlot)
            Log::Error("currentSlot became null during animation! slot=" + (slot ? slot->object.name : ""));
        if (!slot) {
            Log::Error("Slot is coming null, but it shouldn't. Before AudioManager.Play");
            co_return;
        }
        AudioManagerExtensionMethod::Play(LudoController::instance->moveSound,
                                          {.pitch = slot->isColored ? slot->pitch : 1});
        spriteRenderer->order -= MOVING_LAYER_OFFSET;
    }
    if (!slot->isFinal) co_return;
    winParticle->Play();
    LudoController::instance->EndGame(player);
}

Routine Piece::HopTo(Vec2 place) {
    constexpr Vec2 up(-1, 0); // the camera is turned so that this is the top of the screen
    const Vec2 from = object.Position().xy();
    co_await OverTime(moveDuration, [&](float part) {
        object.SetPosition(Lerp(from, place, Clamp01(moveCurve.At(part))) + up * jumpCurve.At(part));
    });
    // Lands exactly on the place, whatever values the curves end with.
    object.SetPosition(place);
}

Routine Piece::ReturnSpawn() {
    // Leaves the list now but keeps `currentSlot` until the flight is over. PieceLook knows the
    // way back to the yard by this very mismatch.
    if (currentSlot) currentSlot->RemovePiece(*this);
    spriteRenderer->order += MOVING_LAYER_OFFSET;
    const Vec2 from = object.Position().xy();
    co_await OverTime(1, [&](float part) { object.SetPosition(Lerp(from, origin, part)); });
    spriteRenderer->order -= MOVING_LAYER_OFFSET;
    currentSlot = nullptr;
    isLocked = true;
}

// ---- Crowds ----

Object& Piece::GetTargetTransform() const {
    if (!currentSlot) return piecePositions.at(1)->Child(0);
    const Object& crowd = *piecePositions.at(currentSlot->currentPieces.size());
    const int index = currentSlot->GetIndex(*this);
    // The index is -1 on the way back to the yard; entry 0 then gives the place.
    return index >= 0 && index < crowd.ChildCount() ? crowd.Child(index) : piecePositions.at(0)->Child(0);
}

int Piece::GetSortingLayer(int numberOfPieces, int index) const {
    return piecePositions.at(std::size_t(numberOfPieces))->Child(index).Get<SpriteRenderer>()->order;
}

} // namespace Ostrevan::NPlayers::Ludo
