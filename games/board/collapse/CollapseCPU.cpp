/*
 * Chooses the moves of the blue player against red. For the first piece it draws a random inner
 * space away from red's. Later it rates each space with a blue piece as a CollapsePlayDataCPU, and
 * the difficulty decides which rules pick among them. Ratings are taken when a play is built, so
 * SelectBoardSpaceToPlay builds the list afresh on each call.
 */
#include "games/board/collapse/CollapseCPU.h"

namespace Ostrevan::NPlayers::Collapse {

static bool IsRed(const Space& space) { return space->GetPiecePlayerValid() == Player::RED; }

CollapsePlayDataCPU::CollapsePlayDataCPU(Space space) : boardSpace(space), pieceNumber(space->PieceNumber()) {
    pieceIsConnectedToRedPiece = PieceIsConnectedToRed();
    pieceIsConnectedToRedPiece3 = PieceIsConnectedToRedThree();
    Spaces visited;
    numberOfPiece3Connected = GetTotalNumberOf3PiecesConnected(space, visited);
}

bool CollapsePlayDataCPU::PieceIsConnectedToRed() const {
    return std::ranges::any_of(boardSpace->SpacesConnnected(), IsRed);
}

bool CollapsePlayDataCPU::PieceIsConnectedToRedThree() const {
    return std::ranges::any_of(boardSpace->SpacesConnnected(),
                               [](const Space& space) { return IsRed(space) && space->PieceNumber() == 3; });
}

// Counts the 3s of either side that hang together with the target, without the target itself. Each
// space is noted before its neighbours are visited, so loops end: in a two by two block of 3s, any
// corner gives 3.
int CollapsePlayDataCPU::GetTotalNumberOf3PiecesConnected(Space spaceTarget, Spaces& spacesComputed) {
    spacesComputed.push_back(spaceTarget);
    int total = 0;
    for (const Space& neighbour : spaceTarget->SpacesConnnected())
        if (neighbour->ShownNumber() == 3 && std::ranges::count(spacesComputed, neighbour) == 0)
            total += 1 + GetTotalNumberOf3PiecesConnected(neighbour, spacesComputed);
    return total;
}

DESCRIBE(CollapseCPU, Component) {}

void CollapseCPU::ConfigureCPU(const Spaces& boardSpaces, Difficulty difficulty) {
    _boardSpaces = boardSpaces;
    _difficulty = difficulty;
}

Spaces CollapseCPU::SpacesOf(Player player) const {
    Spaces spaces = _boardSpaces;
    std::erase_if(spaces, [&](const Space& space) { return space->GetPiecePlayerValid() != player; });
    return spaces;
}

Space CollapseCPU::SortFirstBoardSpaceToPlay() const {
    Spaces candidates = _boardSpaces;
    if (const Spaces red = _redSpaces(); !red.empty()) {
        // With a red piece in the middle of a 5 by 5 grid, it and its four neighbours drop out,
        // and of the nine inner spaces the four diagonal ones remain.
        std::erase(candidates, red.front());
        for (const Space& neighbour : red.front()->SpacesConnnected()) std::erase(candidates, neighbour);
    }
    std::erase_if(candidates, [](const Space& space) { return space->SpacesConnnected().size() != 4; });
    return RastelFramework::RandomElemento(candidates);
}

Space CollapseCPU::SelectBoardSpaceToPlay() {
    _playsAvailable.clear();
    for (const Space& space : _blueSpaces()) _playsAvailable.emplace_back(space);
    // The selections below count on at least one play; without a blue piece the answer is an empty
    // Space.
    if (_playsAvailable.empty()) return {};
    switch (_difficulty) {
    case Difficulty::Easy:
        return SelectPlayOnEasy().boardSpace;
    case Difficulty::Medium:
        return SelectPlayOnMedium().boardSpace;
    default:
        return SelectPlayOnHard().boardSpace;
    }
}

// ---- The rules ----

static bool Strikes(const CollapsePlayDataCPU& play) {
    // A 3 is one step short of BURSTING_NUMBER, and so is the red piece next to it.
    return play.pieceNumber == 3 && play.pieceIsConnectedToRedPiece3;
}
static bool GrowsSafely(const CollapsePlayDataCPU& play) {
    return play.pieceNumber != 3 && !play.pieceIsConnectedToRedPiece3;
}
static bool Threatens(const CollapsePlayDataCPU& play) {
    return GrowsSafely(play) && play.pieceIsConnectedToRedPiece;
}

// Null if no play fits the rule. On a tie the earlier space on the board wins, and a key of 0 can
// win too. The result points into _playsAvailable, so it lasts until that list is rebuilt.
Maybe<const CollapsePlayDataCPU> CollapseCPU::Highest(int Play::* key, bool (*rule)(const Play&)) const {
    const Play* best = nullptr;
    for (const Play& play : _playsAvailable)
        if (rule(play) && (!best || play.*key > best->*key)) best = &play;
    return best;
}

const CollapsePlayDataCPU& CollapseCPU::SelectPlayOnEasy() const {
    // This rule accepts each play, so with a filled list there is a result to dereference.
    return *Highest(&Play::pieceNumber, [](const Play&) { return true; });
}

const CollapsePlayDataCPU& CollapseCPU::SelectPlayOnMedium() const {
    if (const Play* play = Highest(&Play::numberOfPiece3Connected, Strikes)) return *play;
    if (const Play* play = Highest(&Play::pieceNumber, GrowsSafely)) return *play;
    // Reached when, for example, each blue piece is a 3 without a red 3 beside it.
    return _playsAvailable.at(std::size_t(TheWorld().random.Int(0, int(_playsAvailable.size()))));
}

const CollapsePlayDataCPU& CollapseCPU::SelectPlayOnHard() const {
    if (const Play* play = Highest(&Play::numberOfPiece3Connected, Strikes)) return *play;
    // The one step that Medium lacks. Given a 2 far from red and a 1 beside a red 1, Hard raises
    // the 1 and Medium the 2.
    if (const Play* play = Highest(&Play::pieceNumber, Threatens)) return *play;
    return SelectPlayOnMedium();
}

} // namespace Ostrevan::NPlayers::Collapse
