/*
 * Lays out the grid, shows the pieces on it and turns touches into events of the spaces. The
 * layout copies a template for each space and links the copies to their neighbours. A space
 * records owner and value and passes each change on to its piece, which handles marks, size,
 * colour and movement. The input component finds the space under a finger, and the space then
 * raises OnBoardSpaceTouched; what a move does is left to whoever listens.
 */
#include "games/board/collapse/CollapseBoard.h"

#include "runtime/input/Input.h"

namespace Ostrevan::NPlayers::Collapse {

// ---- The piece ----

DESCRIBE(CollapseBoardPiece, Component) {
    FIELDS(_pieceSprite, _pieceNumber1, _pieceNumber2, _pieceNumber3, _pieceNumber4, look,
           _expandAnimationDuration, _expandAnimationEase, shapes);
    NOT_EMPTY(sizes);
    // ConfigurePiece looks up a size by value, so there must be exactly four. The flight has to be
    // shorter than BURST_SECONDS: the default of 0.3 fits into 0.5.
    type.Refuses<[](const CollapseBoardPiece& piece) {
        if (piece.sizes.size() != BURSTING_NUMBER) return "it needs a size for each value";
        return piece._expandAnimationDuration >= BURST_SECONDS ? "it would land after its burst is over" : "";
    }>();
}

void CollapseBoardPiece::ConfigurePiece(Color pieceColor, int pieceNumber) {
    ConfigurePiece(pieceColor);
    ConfigurePiece(pieceNumber);
}

void CollapseBoardPiece::ConfigurePiece(Color pieceColor) { _pieceSprite->color = pieceColor; }

void CollapseBoardPiece::ConfigurePiece(int pieceNumber) {
    int number = 0;
    // Counts along with the marks, so just the one whose place equals the value stays on. Values
    // run from 1 to 4; with any other, sizes.at throws below.
    for (const Ref<Object>& mark : {_pieceNumber1, _pieceNumber2, _pieceNumber3, _pieceNumber4})
        mark->SetActive(++number == pieceNumber);
    size_ = sizes.at(std::size_t(pieceNumber - 1));
    Wobble();
}

void CollapseBoardPiece::TakeShapeOf(Player player) {
    _pieceSprite->picture = shapes.at(PlayerMethods::Normalize(player));
}

void CollapseBoardPiece::AnimatePieceToBoardSpace(Vec3 spacePosition, bool increaseSortingOrder) {
    // The flag lets the order rise once, however often the piece is moved. Retire takes that one
    // step back, so a piece that is used again starts from its old order.
    if (increaseSortingOrder && !std::exchange(isRaised_, true)) ++object.Get<SortingGroup>()->order;
    RastelTween::Ruota(&object, Vec3(), _expandAnimationDuration)->SetCurvaAnimazione(_expandAnimationEase);
    RastelTween::Muovi(&object, spacePosition, _expandAnimationDuration)
        ->SetCurvaAnimazione(_expandAnimationEase);
}

void CollapseBoardPiece::Wobble() {
    // A wobble may come while the last one still runs, so that one is cancelled first. The squash
    // is relative to the size for the value: at size 0.8 it starts 1.0 wide and 0.48 high. It acts
    // on the look, apart from the tweens that move the object.
    RastelTween::Cancella(look);
    look->SetLocalScale({size_ * 1.25f, size_ * 0.6f, 1});
    RastelTween::Scala(look, size_, 0.3f)->SetCurvaAnimazione(TipoCurvaAnimazione::BackOut);
}

void CollapseBoardPiece::Retire() {
    RastelTween::Cancella(Ref<Object>(&object));
    if (std::exchange(isRaised_, false)) --object.Get<SortingGroup>()->order;
    object.SetActive(false);
}

// ---- The space ----

DESCRIBE(CollapseBoardSpace, Component) {
    FIELDS(_boardHighlight, invitation, _boardHighlightRedColor, _boardHighlightBlueColor,
           _boardHighlightGreenColor, _boardHighlightYellowColor);
}

std::optional<Player> CollapseBoardSpace::GetPiecePlayerValid() const {
    // The recorded owner outlives the piece, so it counts just while a piece is there.
    return PieceIsEmpty() ? std::nullopt : std::optional(_piecePlayer);
}

void CollapseBoardSpace::ConnectPiece(Ref<CollapseBoardPiece> boardPiece, Player player, Color color,
                                      int number) {
    _pieceConnnected = boardPiece;
    SetPiecePlayer(player);
    SetPieceNumber(number);
    boardPiece->ConfigurePiece(color, number);
    // Reads the owner, so it has to come after SetPiecePlayer.
    UpdateHighlightColor();
}

void CollapseBoardSpace::UpgradePiece() {
    // Needs a piece on the space. A 3 becomes 4 and is ready to expand; a 4 stays 4, which keeps
    // the lookup of its size in range.
    SetPieceNumber(std::min(_pieceNumber + 1, BURSTING_NUMBER));
    _pieceConnnected->ConfigurePiece(_pieceNumber);
}

// The value stays as it is; owner, colour, shape and highlight change.
void CollapseBoardSpace::StealPiece(Player playerStealing, Color color) {
    SetPiecePlayer(playerStealing);
    _pieceConnnected->ConfigurePiece(color);
    _pieceConnnected->TakeShapeOf(playerStealing);
    UpdateHighlightColor();
}

void CollapseBoardSpace::DestroyPiece() {
    _boardHighlight->color = _boardHighlightBaseColor;
    // The link is cleared before the piece retires, so the space already counts as empty by then.
    if (_pieceConnnected) std::exchange(_pieceConnnected, {})->Retire();
}

void CollapseBoardSpace::WobblePiece() {
    if (_pieceConnnected) _pieceConnnected->Wobble();
}

void CollapseBoardSpace::HighlightSpaceOfPlayer(Player player) {
    _boardHighlight->object.SetActive(_piecePlayer == player);
}

void CollapseBoardSpace::InviteFirstPiece(Color color) {
    invitation->color = color;
    invitation->object.SetActive(PieceIsEmpty());
}

void CollapseBoardSpace::DisableHighlight() {
    _boardHighlight->object.SetActive(false);
    invitation->object.SetActive(false);
}

void CollapseBoardSpace::UpdateHighlightColor() {
    static constexpr Color none{0, 0, 0, 0};
    _boardHighlight->color =
        OfSeat(PlayerMethods::Normalize(_piecePlayer), _boardHighlightRedColor, _boardHighlightBlueColor,
               _boardHighlightGreenColor, _boardHighlightYellowColor, none);
}

// ---- The grid ----

DESCRIBE(CollapseBoardLayout, Component) {
    FIELDS(_boardSpaceTemplate, _boardNumberOfRows, _boardNumberOfColumns, _boardSpacingValue);
}

Spaces CollapseBoardLayout::ConstructBoardLayout() {
    Spaces spaces;
    for (int row = _boardNumberOfRows; row > 0; --row)
        for (int column = _boardNumberOfColumns; column > 0; --column) {
            // Both formulas centre the grid on its parent, with two spacings between neighbours.
            // With 5 columns and a spacing of 1, column 5 lies at x = -4 and column 1 at x = 4.
            // Names therefore count down from the top left.
            const int x = (_boardNumberOfColumns + 1 - 2 * column) * _boardSpacingValue;
            const int y = (2 * row - 1 - _boardNumberOfRows) * _boardSpacingValue;
            Object& space = _boardSpaceTemplate->object.Copy(&object, {float(x), float(y), 0});
            space.name = "BoardSpace_" + std::to_string(row) + std::to_string(column);
            space.SetActive(true);
            spaces.push_back(space.Get<CollapseBoardSpace>());
        }
    ConnectBoardSpaces(spaces);
    return spaces;
}

// Relies on the row by row order of ConstructBoardLayout. With 5 columns, space 7 gets 6, 8, 2 and
// 12, while space 5 starts a row and gets no left neighbour. In a grid of at least two rows and
// columns, corners have two neighbours, edges three and inner spaces four, which the CPU uses to
// tell them apart.
void CollapseBoardLayout::ConnectBoardSpaces(const Spaces& spaces) const {
    const auto columns = std::size_t(_boardNumberOfColumns);
    for (std::size_t i = 0; i < spaces.size(); ++i) {
        Spaces neighbours;
        if (i % columns != 0) neighbours.push_back(spaces[i - 1]);
        if ((i + 1) % columns != 0 && i + 1 < spaces.size()) neighbours.push_back(spaces[i + 1]);
        if (i >= columns) neighbours.push_back(spaces[i - columns]);
        if (i + columns < spaces.size()) neighbours.push_back(spaces[i + columns]);
        spaces[i]->SetSpacesConnnected(std::move(neighbours));
    }
}

// ---- The finger ----

DESCRIBE(CollapseInput, Component) { FIELDS(_camera); }

// Only a finger that lands from now on makes the coming move.
void CollapseInput::SetInputActive(bool active) {
    _inputIsActive = active;
    if (active) input->LetAllRest();
}

void CollapseInput::SetInputActive(bool active, float delay) {
    CallLater(delay, [this, active] { SetInputActive(active); });
}

void CollapseInput::OnFrame() {
    for (const Touch& touch : input->Touches()) {
        // Asked anew for each touch, because the handler of an earlier one may have switched the
        // input off within the same frame.
        if (!_inputIsActive || input->Rests(touch)) continue;
        if (touch.phase != Touch::Phase::Began && touch.phase != Touch::Phase::Ended) continue;
        ICollapseTouchable* const touched = TouchableAt(touch.point);
        if (!touched) continue;
        if (touch.phase == Touch::Phase::Began)
            touched->OnTouchBegin();
        else
            touched->OnTouchEnded();
    }
}

ICollapseTouchable* CollapseInput::TouchableAt(Vec2 pixel) const {
    // Colliders without a touchable are passed over, so they don't block a space that lies at the
    // same point.
    for (const Collider* collider : physics->AtPoint(_camera->ScreenToWorld(pixel).xy()))
        if (auto touchable = collider->object.Get<ICollapseTouchable>()) return touchable;
    return nullptr;
}

} // namespace Ostrevan::NPlayers::Collapse
