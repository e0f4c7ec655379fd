// One piece. Tapped, it slides towards the empty cell with all that lie between, or shakes if it can't.
#pragma once

#include "games/common/Game.h"
#include "runtime/ui/PointerHandler.h"

namespace Ostrevan::Brisolas::SlidingPuzzle {

class SlidingPuzzleButton : public Component, public PointerHandler {
public:
    static inline PerWorld<bool> isMoving; // any piece

    Ref<SpriteRenderer> spriteRender; // none for the empty piece
    int index = 0;                    // its slot in the picture
    Vec2 PositionInGrid;              // the column, and minus the row
    bool vibrating = false;

    // Changes places with the empty piece, for the shuffle.
    void InstantMove();
    void MoveMultiplePieces();
    Routine MoveToPosition(Ref<Object> piece, Vec2 position);
    Routine ShakeObject(Ref<Object> piece, float duration, float magnitude);

    void OnPointerDown(PointerEvent& event) override;

private:
    void Remember();

    Ref<SlidingPuzzleButton> GhostPiece;
    Vec2 LastPosition, LastPositionInGrid; // before the move
};

} // namespace Ostrevan::Brisolas::SlidingPuzzle
