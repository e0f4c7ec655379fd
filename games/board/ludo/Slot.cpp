/*
 * Keeps the pawns of a square in a list and derives their drawing order from it. At the start it
 * also settles which ring this square belongs to, by replacing `nextSlot`; the walks in Piece then
 * follow that one link.
 */
#include "games/board/ludo/Slot.h"

#include "games/board/ludo/LudoController.h"

namespace Ostrevan::NPlayers::Ludo {

DESCRIBE(Slot, Component) {
    FIELDS(sprite, isSafePlace, hasPadlock, blockedIn3P, blockedIn2P, greyIn2PG, pitch, isColored, player,
           isFinal);
    FIELDS(isBridge);
    MAY_BE_NONE(nextSlot, nextColoredSlot, nextSlot2P, nextSlot3P, padlock);
}

void Slot::OnStarted() {
    if (isColored) sprite->color = PlayerMethods::GetColor(player);
    if (padlock) padlock->SetActive(hasPadlock);
    const int players = GameView::instance->playersCount();
    // Four players keep the link from the template. An empty replacement is copied too, and then
    // ends the path here.
    if (players < 3) nextSlot = nextSlot2P;
    if (players == 3) nextSlot = nextSlot3P;
}

void Slot::AddPiece(Piece& piece) {
    currentPieces.emplace_back(&piece);
    UpdateSortingLayers();
}

void Slot::RemovePiece(Piece& piece) {
    std::erase(currentPieces, Ref<Piece>(&piece));
    UpdateSortingLayers();
}

int Slot::GetIndex(const Piece& piece) const {
    const auto found = std::ranges::find(currentPieces, &piece, &Ref<Piece>::Get);
    return found == currentPieces.end() ? -1 : int(found - currentPieces.begin());
}

void Slot::UpdateSortingLayers() {
    int index = 0;
    // All are renewed, since each count has its own layout: a third arrival moves the first two to
    // entry 3.
    for (const Ref<Piece>& piece : currentPieces)
        piece->spriteRenderer->order = piece->GetSortingLayer(int(currentPieces.size()), index++);
}

void Slot::Unlock() {
    padlock->SetActive(false);
    Object& burst = *LudoController::instance->padlockEffectTransform;
    // The rotation below reads the local position, so this must come first.
    burst.SetPosition(object.Position());
    // The burst is a child of the board, so this is the way to the board's centre.
    burst.SetLocalRotation(Quat::UpAlong(-burst.LocalPosition().xy()));
    LudoController::instance->padlockEffect->Play();
}

} // namespace Ostrevan::NPlayers::Ludo
