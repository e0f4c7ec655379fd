// A pawn: where a die takes it, whom it captures there, and its hops. PieceLook gives it a face.
#pragma once

#include "games/board/ludo/Slot.h"

namespace Ostrevan::NPlayers::Ludo {

class Piece : public Component {
public:
    static constexpr int MOVING_LAYER_OFFSET = 100; // lifts it over the others while it moves

    bool isLocked = true;  // in its yard
    Ref<Slot> currentSlot; // none in the yard
    Player player = Player::RED;
    float radius = 0.5f;       // within which a press takes it
    bool canInteract = false;  // the die just rolled can move it
    Vec2 origin;               // its place in the yard
    float moveDuration = 0.2f; // of one hop
    Curve moveCurve, jumpCurve;
    float transitionSpeed = 10; // at which `visual` follows its place in a crowd
    Ref<Object> visual;
    Ref<SpriteRenderer> spriteRenderer;
    // Entry k lays out k pieces on one slot: each child is a place, with its scale and its sprite's order.
    std::vector<Ref<Object>> piecePositions;
    Ref<Object> interactEffect;
    Ref<Particles> winParticle;

    // ---- Rules ----
    // None where the die can't be played.
    Slot* GetSlotAfterMove(int dice) const;
    Slot* GetSlotAfterMove(Slot* previewSlot, int dice) const;
    void SetInteractable(int dice) { canInteract = GetSlotAfterMove(dice) != nullptr; }
    std::vector<Ref<Piece>> GetKilledPiece(int dice) const;

    // ---- Moves ----
    Routine Move(int dice);
    Routine ReturnSpawn();

    // ---- Crowds ----
    Object& GetTargetTransform() const;
    int GetSortingLayer(int numberOfPieces, int index) const;

    void OnStarted() override;
    void OnFrame() override;

private:
    Routine HopTo(Vec2 place);
};

} // namespace Ostrevan::NPlayers::Ludo
