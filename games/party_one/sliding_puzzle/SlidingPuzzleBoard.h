// A square board: its children are the pieces, row by row, and the last of them is the empty one.
#pragma once

#include "games/party_one/sliding_puzzle/SlidingPuzzleButton.h"

namespace Ostrevan::Brisolas::SlidingPuzzle {

class SlidingPuzzleLayoutOrganizer : public Component {
public:
    static inline PerWorld<Ref<SlidingPuzzleLayoutOrganizer>> Instance;

    Vec2 gameField{3, 3}, spacing{1, 1};
    float ShuffleDelay = 0.01f, ShuffleTime = 2;

    std::vector<Ref<SlidingPuzzleButton>> pieces;
    std::vector<Vec3> Allpositions; // local, by slot

    // Lays the pieces out solved.
    void Organize();
    void AddImageToButton();
    // From the top left, row by row.
    static std::vector<PictureRef> SlicedImage(const Picture& image, int rows, int columns);
    bool IsHome(const SlidingPuzzleButton& piece) const;
    // Ends the game if all are home.
    void PositionCheck();

    void OnCreated() override;
    void OnStarted() override { AddImageToButton(); }
};

// On the empty piece. It makes real moves only, so every shuffle can be undone.
class SlidingPuzzleShuffle : public Component {
public:
    Ref<SlidingPuzzleLayoutOrganizer> layoutOrganizer;
    float ShuffleDelay = 1, ShuffleTime = 0;
    bool stopShuffle = false;

    void Shuffle();
    Routine ShufflePieces();
    Routine StopShufflePieces();
    // The neighbour in a random direction; none at the board's edge.
    SlidingPuzzleButton* SendRaycast() const;
    void InsertIntoLastButtons(const SlidingPuzzleButton& piece);
    bool CheckIfInLastButtons(const SlidingPuzzleButton& piece) const {
        return std::ranges::count(LastButtons, &piece) > 0;
    }

    void OnStarted() override { Shuffle(); }

private:
    std::array<const SlidingPuzzleButton*, 4> LastButtons = {}; // the oldest first
};

} // namespace Ostrevan::Brisolas::SlidingPuzzle
