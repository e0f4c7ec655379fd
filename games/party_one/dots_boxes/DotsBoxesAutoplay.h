// After a claimed box, closes one by one all boxes that then have three sides.
#pragma once

#include "games/party_one/dots_boxes/Board.h"

namespace Ostrevan::Brisolas::DotsBoxes {

class DotsBoxesAutoplay : public Component {
public:
    float _delayBetweenPlays = 0.25f;
    Event<> OnAutoplayStarted, OnAutoplayCompleted;

    void AddLineToAutoplay(BoardLine& line);
    void StartAutoplay();
    void StopAutoplay();
    void SetCurrentLineColor(Color lineColor) { _currentLineColor = lineColor; }

private:
    Routine Chain();

    std::vector<Ref<BoardLine>> _lineQueueForAutoplay;
    bool _autoplayIsExecuting = false;
    Color _currentLineColor;
};

} // namespace Ostrevan::Brisolas::DotsBoxes
