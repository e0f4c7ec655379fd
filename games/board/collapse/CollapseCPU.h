// The computer, which is BLUE: a list of rules, the longer the harder.
#pragma once

#include "games/board/collapse/CollapseBoard.h"

namespace Ostrevan::NPlayers::Collapse {

// One move that the computer could make: raising the piece on this space.
struct CollapsePlayDataCPU {
    Space boardSpace;
    int pieceNumber = 0;
    bool pieceIsConnectedToRedPiece = false, pieceIsConnectedToRedPiece3 = false;
    int numberOfPiece3Connected = 0; // how long a chain its burst would set off

    explicit CollapsePlayDataCPU(Space space);
    bool PieceIsConnectedToRed() const;
    bool PieceIsConnectedToRedThree() const;
    static int GetTotalNumberOf3PiecesConnected(Space spaceTarget, Spaces& spacesComputed);
};

class CollapseCPU : public Component {
public:
    void ConfigureCPU(const Spaces& boardSpaces, Difficulty difficulty);
    Space SortFirstBoardSpaceToPlay() const;
    // None when BLUE has no piece.
    Space SelectBoardSpaceToPlay();

    // These choose among the plays of this turn, of which there must be one.
    const CollapsePlayDataCPU& SelectPlayOnEasy() const;
    const CollapsePlayDataCPU& SelectPlayOnMedium() const;
    const CollapsePlayDataCPU& SelectPlayOnHard() const;

private:
    using Play = CollapsePlayDataCPU;

    Spaces SpacesOf(Player player) const;
    Spaces _redSpaces() const { return SpacesOf(Player::RED); }
    Spaces _blueSpaces() const { return SpacesOf(Player::BLUE); }
    // Among equals the first in board order; none when the rule fits no play.
    Maybe<const Play> Highest(int Play::* key, bool (*rule)(const Play&)) const;

    Spaces _boardSpaces;
    std::vector<Play> _playsAvailable;
    Difficulty _difficulty = Difficulty::Easy;
};

} // namespace Ostrevan::NPlayers::Collapse
