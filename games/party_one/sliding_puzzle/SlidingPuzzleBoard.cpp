/*
 * Lays the pieces out solved, gives each its slice of the picture, and mixes them by moves of the
 * empty piece. The controller must exist first, because creation hands it the empty piece and the
 * start reads its pictures. The shuffle is two routines side by side, one moving and one keeping
 * time, which share stopShuffle. After a slide PositionCheck compares the pieces with the stored
 * places and ends the game when all match.
 */
#include "games/party_one/sliding_puzzle/SlidingPuzzleBoard.h"

#include "games/party_one/sliding_puzzle/SlidingPuzzleGameController.h"

namespace Ostrevan::Brisolas::SlidingPuzzle {

DESCRIBE(SlidingPuzzleLayoutOrganizer, Component) {
    FIELDS(gameField, spacing, ShuffleDelay, ShuffleTime);
    // A field of 3 by 3 needs nine children, the empty one included.
    type.Refuses<[](const SlidingPuzzleLayoutOrganizer& board) {
        return board.gameField.x * board.gameField.y == float(board.object.ChildCount())
                   ? ""
                   : "its pieces don't fill the field";
    }>();
}
DESCRIBE(SlidingPuzzleShuffle, Component) { FIELDS(layoutOrganizer); }

// ---- The layout ----

void SlidingPuzzleLayoutOrganizer::OnCreated() {
    *Instance = this;
    *SlidingPuzzleButton::isMoving = false; // the last game may have been left during a slide
    // Must come before the next line, which takes the last piece from the list it fills.
    Organize();
    SlidingPuzzleGameController::Instance->GhostPiece = pieces.back()->object;
}

void SlidingPuzzleLayoutOrganizer::Organize() {
    pieces.clear();
    Allpositions.clear();
    const int columns = int(gameField.x);
    for (int slot = 0; slot < object.ChildCount(); ++slot) {
        SlidingPuzzleButton& piece = *pieces.emplace_back(object.Child(slot).Get<SlidingPuzzleButton>());
        piece.index = slot;
        // With three columns, slot 5 becomes (2, -1): column 2, and row 1 counted downwards.
        piece.PositionInGrid = {float(slot % columns), float(-(slot / columns))};
        // The place is stored and used in one go, so Allpositions[index] is exactly where the
        // piece starts.
        piece.object.SetLocalPosition(Allpositions.emplace_back(piece.PositionInGrid * spacing));
    }
}

void SlidingPuzzleLayoutOrganizer::AddImageToButton() {
    SlidingPuzzleGameController& game = **SlidingPuzzleGameController::Instance;
    if (game.Sprites.empty()) return; // the numbers alone make a puzzle
    game.ImageReference->picture = RastelFramework::RandomElemento(game.Sprites);
    const std::vector<PictureRef> slices =
        SlicedImage(*game.ImageReference->picture, int(gameField.x), int(gameField.y));
    for (const Ref<SlidingPuzzleButton>& piece : pieces) {
        if (!piece->spriteRender) continue;
        // The slices come in slot order, so the index picks the right one wherever the piece now
        // lies.
        piece->spriteRender->picture = slices.at(piece->index);
        piece->spriteRender->size = {4, 4};
    }
}

// The slices share the picture's atlas, in which y runs downwards. The picture has no empty edge.
std::vector<PictureRef> SlidingPuzzleLayoutOrganizer::SlicedImage(const Picture& image, int rows,
                                                                  int columns) {
    const Vec2 share(1 / float(columns), 1 / float(rows)),
        step = (image.upperRight - image.lowerLeft) * share;
    std::vector<PictureRef> slices;
    // Rows count from the picture's lower edge, so the highest comes first to begin at the top
    // left. With three rows, the first slice starts two thirds of the way up.
    for (int row = rows - 1; row >= 0; --row)
        for (int column = 0; column < columns; ++column) {
            Picture slice = image;
            slice.size = image.size * share;
            slice.drawn = {{}, slice.size};
            slice.lowerLeft = image.lowerLeft + step * Vec2(float(column), float(row));
            slice.upperRight = slice.lowerLeft + step;
            slices.push_back(std::make_shared<const Picture>(std::move(slice)));
        }
    return slices;
}

bool SlidingPuzzleLayoutOrganizer::IsHome(const SlidingPuzzleButton& piece) const {
    // Goes by the real place, not by PositionInGrid, which changes as soon as a slide begins.
    return Distance(piece.object.LocalPosition(), Allpositions[piece.index]) < 1e-5f;
}

void SlidingPuzzleLayoutOrganizer::PositionCheck() {
    if (std::ranges::all_of(pieces, [this](auto& piece) { return IsHome(*piece); }))
        SlidingPuzzleGameController::Instance->EndGame();
}

// ---- The shuffle ----

void SlidingPuzzleShuffle::Shuffle() {
    ShuffleDelay = layoutOrganizer->ShuffleDelay;
    ShuffleTime = layoutOrganizer->ShuffleTime;
    // Both routines rely on this flag, so it is lowered before they start.
    stopShuffle = false;
    Run(ShufflePieces());
    Run(StopShufflePieces());
}

Routine SlidingPuzzleShuffle::ShufflePieces() {
    static constexpr int CHOOSY_ATTEMPTS = 8, MOST_ATTEMPTS = 1000;
    while (!stopShuffle) {
        SlidingPuzzleButton* button = SendRaycast();
        // Without a neighbour it always casts again. A recently moved piece is refused only for
        // the first eight attempts: in a corner both neighbours may be recent, and one of them has
        // to move.
        for (int attempt = 0; !button || (attempt < CHOOSY_ATTEMPTS && CheckIfInLastButtons(*button));
             ++attempt) {
            if (attempt == MOST_ATTEMPTS) throw std::logic_error("No piece lies beside the gap");
            button = SendRaycast();
        }
        // Remembered so that the next rounds prefer other pieces to sliding this one straight
        // back.
        InsertIntoLastButtons(*button);
        button->InstantMove();
        co_await Seconds(ShuffleDelay);
    }
}

Routine SlidingPuzzleShuffle::StopShufflePieces() {
    co_await Seconds(ShuffleTime);
    // The other routine tests this after its wait and before its next move, so no piece is moved
    // once it is set.
    stopShuffle = true;
    co_await Seconds(0.3f);
    // Until now the barrier is up; SlidingPuzzleHand waits for it as well.
    SlidingPuzzleGameController::Instance->InvisibleBarrier->SetActive(false);
}

SlidingPuzzleButton* SlidingPuzzleShuffle::SendRaycast() const {
    static constexpr Vec2 directions[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    const RayHit hit = physics->Ray(object.Position().xy(), directions[TheWorld().random.Int(0, 4)]);
    return hit ? hit.collider->object.Get<SlidingPuzzleButton>() : nullptr;
}

void SlidingPuzzleShuffle::InsertIntoLastButtons(const SlidingPuzzleButton& piece) {
    // The oldest drops out at the front: A B C D becomes B C D E. The pointers are only compared,
    // never followed.
    std::shift_left(LastButtons.begin(), LastButtons.end(), 1);
    LastButtons.back() = &piece;
}

} // namespace Ostrevan::Brisolas::SlidingPuzzle
