/*
 * Moves pieces into the gap, at once for the shuffle or sliding after a tap. A tap is judged by
 * grid cells: off the gap's row and column the picture shakes, next to the gap two pieces swap,
 * and farther along the line all between move up. The cells change immediately while the objects
 * follow in routines. isMoving turns further taps away meanwhile, and the end of a slide triggers
 * the check for a solved board.
 */
#include "games/party_one/sliding_puzzle/SlidingPuzzleBoard.h"
#include "games/party_one/sliding_puzzle/SlidingPuzzleGameController.h"

namespace Ostrevan::Brisolas::SlidingPuzzle {

DESCRIBE(SlidingPuzzleButton, Component) { MAY_BE_NONE(spriteRender); }

// Must run before anything moves, since the moves overwrite the places it saves.
void SlidingPuzzleButton::Remember() {
    LastPosition = object.LocalPosition().xy();
    LastPositionInGrid = PositionInGrid;
    GhostPiece = SlidingPuzzleGameController::Instance->GhostPiece->Get<SlidingPuzzleButton>();
}

void SlidingPuzzleButton::InstantMove() {
    Remember();
    object.SetLocalPosition(GhostPiece->object.LocalPosition());
    // The piece already stands in the gap, so its old place has to come from LastPosition.
    GhostPiece->object.SetLocalPosition(LastPosition);
    std::swap(PositionInGrid, GhostPiece->PositionInGrid);
}

void SlidingPuzzleButton::OnPointerDown(PointerEvent&) {
    if (*isMoving) return;
    SlidingPuzzleGameController& game = **SlidingPuzzleGameController::Instance;
    Remember();
    // From (0, 0), a gap at (2, -1) is out of line and one at (2, 0) is two cells off, which moves
    // several pieces.
    const Vec2 way = GhostPiece->PositionInGrid - PositionInGrid;
    if (way.x != 0 && way.y != 0) {
        // Its picture alone: the piece may be pushed meanwhile, and must not jump back afterwards.
        if (!vibrating) Run(ShakeObject(object.Child(0), 0.3f, 0.01f));
        return game.Play(game.InvalidMove);
    }
    if (way.Length() == 1) {
        Run(MoveToPosition(object, GhostPiece->object.LocalPosition().xy()));
        Run(MoveToPosition(GhostPiece->object, LastPosition));
        std::swap(PositionInGrid, GhostPiece->PositionInGrid);
    } else {
        MoveMultiplePieces();
    }
    game.Play(game.Slide);
    // One tap counts once, however many pieces slide.
    game.AddPunto();
}

// From the empty cell backwards, each piece takes the place that the one before it has left.
void SlidingPuzzleButton::MoveMultiplePieces() {
    Remember();
    const Vec2 from = object.Position().xy(), way = GhostPiece->object.Position().xy() - from;
    // The loop below relies on the hits running from the tapped piece towards the gap.
    const auto line = physics->RayAll(from, way.Normalized(), way.Length());
    Vec2 free = GhostPiece->object.LocalPosition().xy(), freeInGrid = GhostPiece->PositionInGrid;
    for (int i = line.size() - 1; i >= 0; --i) {
        SlidingPuzzleButton& piece = *line[i].collider->object.Get<SlidingPuzzleButton>();
        // Tap column 0 with the gap at column 2: the piece in 1 goes to 2 and frees 1, then the
        // tapped one goes to 1. The cells are handed on in the same way.
        Run(MoveToPosition(piece.object, std::exchange(free, piece.object.LocalPosition().xy())));
        std::swap(piece.PositionInGrid, freeInGrid);
    }
    // The empty piece doesn't slide but jumps to the tapped piece's old place.
    GhostPiece->PositionInGrid = LastPositionInGrid;
    GhostPiece->object.SetLocalPosition(LastPosition);
}

Routine SlidingPuzzleButton::MoveToPosition(Ref<Object> piece, Vec2 position) {
    *isMoving = true;
    // The flag is already up, so a second tap in the same frame is refused.
    co_await EndOfFrame();
    const float speed = SlidingPuzzleGameController::Instance->moveSpeed;
    while (Distance(piece->LocalPosition().xy(), position) > 0.001f) {
        piece->SetLocalPosition(
            MoveTowards(piece->LocalPosition().xy(), position, speed * TheWorld().clock.delta));
        co_await NextFrame();
    }
    // The loop stops up to 0.001 short, while IsHome allows less than 0.00001. Without this exact
    // placing the board might never count as solved.
    piece->SetLocalPosition(position);
    *isMoving = false;
    SlidingPuzzleLayoutOrganizer::Instance->PositionCheck();
}

Routine SlidingPuzzleButton::ShakeObject(Ref<Object> piece, float duration, float magnitude) {
    // Taken at rest: vibrating keeps a second shake from starting and mistaking a shifted place
    // for home.
    const Vec3 home = piece->LocalPosition();
    Random& random = TheWorld().random;
    vibrating = true;
    co_await OverTime(duration, [&](float) {
        piece->SetLocalPosition(home + Vec3{random.Float(-1, 1), random.Float(-1, 1), 0} * magnitude);
    });
    piece->SetLocalPosition(home);
    vibrating = false;
}

} // namespace Ostrevan::Brisolas::SlidingPuzzle
