/*
 * Links boxes and lines into a graph and sends completion through it by events. A touch only
 * raises OnLineTouched; whoever listens may then call LineIsCompleted, which tells the boxes
 * beside the line. A box counts these calls and raises OnBoxCompleted at the fourth. Boxes
 * subscribe in OnStarted, so their sides must be linked by then.
 */
#include "games/party_one/dots_boxes/Board.h"

#include "frames/seats/SeatLook.h"
#include "games/common/SeatAngle.h"

namespace Ostrevan::Brisolas::DotsBoxes {

DESCRIBE(BoardComponent, Component) { FIELDS(_componentSprite, _spriteAnimation, _rowID, _columnID); }
DESCRIBE(BoardBox, BoardComponent) { FIELDS(figure); }
DESCRIBE(BoardLineTrigger, Component) {}
DESCRIBE(BoardLine, BoardComponent) { FIELDS(_lineTrigger); }
DESCRIBE(BoardBuilder, Component) { FIELDS(rowLines, columnLines); }

// ---- Links ----

void BoardComponent::AddLineConnection(BoardLine* line) {
    // The test for duplicates also ends the mutual calls: each piece stores its link before it
    // calls the other, whose call back then stops here.
    if (!line || std::ranges::count(_lineConnections, Ref<BoardLine>(line)) > 0) return;
    _lineConnections.emplace_back(line);
    // On a line this cast gives null, which AddBoxConnection ignores, so links between lines stay
    // one way.
    line->AddBoxConnection(dynamic_cast<BoardBox*>(this));
}

void BoardComponent::AddBoxConnection(BoardBox* box) {
    if (!box || std::ranges::count(_boxConnections, Ref<BoardBox>(box)) > 0) return;
    _boxConnections.emplace_back(box);
    box->AddLineConnection(dynamic_cast<BoardLine*>(this));
}

void BoardBuilder::OnCreated() {
    const std::vector<BoardLine*> across = rowLines->AllInChildren<BoardLine>(),
                                  upright = columnLines->AllInChildren<BoardLine>();
    const auto at = [](const std::vector<BoardLine*>& lines, int row, int column) {
        const auto found = std::ranges::find_if(
            lines, [&](auto* line) { return line->RowID() == row && line->ColumnID() == column; });
        if (found == lines.end()) throw std::logic_error("A box lacks a side");
        return *found;
    };
    for (BoardBox* box : object.AllInChildren<BoardBox>()) {
        const int row = box->RowID(), column = box->ColumnID();
        // The box at row 2, column 3 takes the row lines (2, 3) and (3, 3) and the column lines
        // (2, 3) and (2, 4).
        const std::array sides = {at(across, row, column), at(across, row + 1, column),
                                  at(upright, row, column), at(upright, row, column + 1)};
        for (BoardLine* side : sides) {
            box->AddLineConnection(side);
            // A line between two boxes gathers three neighbours from each.
            for (BoardLine* other : sides)
                if (other != side) side->AddLineConnection(other);
        }
    }
}

void BoardComponent::Appear(Color color) {
    _isCompleted = true;
    _componentSprite->color = color;
    _spriteAnimation->Appari();
}

// ---- Boxes ----

void BoardBox::OnStarted() {
    for (const Ref<BoardLine>& side : _lineConnections)
        side->OnLineCompleted.Add({this, &BoardBox::OnLineCompleted});
}

void BoardBox::OnLineCompleted(BoardLine*) {
    if (_isCompleted || ++_numberOfLinesCompleted < 4) return;
    // Marked before the event goes out, so listeners already find the box completed, though its
    // colour comes only with SetIsCompleted.
    _isCompleted = true;
    OnBoxCompleted.Invoke(this);
}

void BoardBox::ShowOwner(Player owner) {
    figure->picture = SeatLook::Of(owner).Picture("mini");
    object.SetLocalEuler({0, 0, ReadingAngle(owner)});
}

// ---- Lines ----

void BoardLine::OnStarted() {
    _inputIsActive = true;
    _lineTrigger->OnTouchTrigger.Add({this, &BoardLine::OnTouchTrigger});
}

void BoardLine::LineIsTouched() {
    if (_inputIsActive) OnLineTouched.Invoke(this);
}

void BoardLine::LineIsCompleted(Color lineColor) {
    // Stops a second call, which would make the boxes count the same line twice.
    if (_isCompleted) return;
    _inputIsActive = false;
    Appear(lineColor);
    OnLineCompleted.Invoke(this);
}

void BoardLine::LineIsStatic(Color lineColor) {
    // No event goes out, so the boxes' counts stay as they are, and a line completed earlier can
    // be recoloured without being counted again.
    _isCompleted = true;
    _inputIsActive = false;
    _componentSprite->color = lineColor;
}

} // namespace Ostrevan::Brisolas::DotsBoxes
