// The board as a graph: boxes know their four sides, lines their boxes and the lines around those.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::DotsBoxes {

class BoardBox;
class BoardLine;

struct ITouchable {
    virtual ~ITouchable() = default;
    virtual void OnTouchBegin() = 0;
    virtual void OnTouchEnd() = 0;
};

class BoardComponent : public Component {
public:
    Ref<SpriteRenderer> _componentSprite;
    Ref<Transizione> _spriteAnimation; // brings the sprite in
    int _rowID = 0, _columnID = 0;

    int RowID() const { return _rowID; }
    int ColumnID() const { return _columnID; }
    void SetBoardID(int rowID, int columnID) { std::tie(_rowID, _columnID) = std::pair(rowID, columnID); }
    // A line is drawn, a box is claimed.
    bool IsCompleted() const { return _isCompleted; }
    const std::vector<Ref<BoardLine>>& LineConnections() const { return _lineConnections; }
    const std::vector<Ref<BoardBox>>& BoxConnections() const { return _boxConnections; }
    // A box and a line are linked both ways by one call, two lines one way.
    virtual void AddLineConnection(BoardLine* line);
    virtual void AddBoxConnection(BoardBox* box);

protected:
    void Appear(Color color);

    bool _isCompleted = false;
    std::vector<Ref<BoardLine>> _lineConnections;
    std::vector<Ref<BoardBox>> _boxConnections;
};

class BoardBox : public BoardComponent {
public:
    Ref<SpriteRenderer> figure; // of its owner
    Event<BoardBox*> OnBoxCompleted;

    int NumberOfLinesCompleted() const { return _numberOfLinesCompleted; }
    void OnLineCompleted(BoardLine* boardLine);
    void SetIsCompleted(Color boxColor) { Appear(boxColor); }
    void ShowOwner(Player owner);

    void OnStarted() override;

private:
    int _numberOfLinesCompleted = 0;
};

class BoardLineTrigger : public Component, public ITouchable {
public:
    Event<> OnTouchTrigger;

    void OnTouchBegin() override {}
    void OnTouchEnd() override { OnTouchTrigger.Invoke(); }
};

class BoardLine : public BoardComponent {
public:
    Ref<BoardLineTrigger> _lineTrigger;
    Event<BoardLine*> OnLineTouched; // somebody wants it drawn
    Event<BoardLine*> OnLineCompleted;

    void OnTouchTrigger() { LineIsTouched(); }
    void LineIsTouched();
    void LineIsCompleted(Color lineColor);
    // Without animation or event.
    void LineIsStatic(Color lineColor);

    void OnStarted() override;

private:
    bool _inputIsActive = false;
};

// Links the pieces below it by their rows and columns. The row line of a box's own place is its upper side,
// the column line its left one.
class BoardBuilder : public Component {
public:
    Ref<Object> rowLines, columnLines;

    void OnCreated() override;
};

} // namespace Ostrevan::Brisolas::DotsBoxes
