/*
 * Draws queued lines one at a time, with a pause before each, and lets one closed box run on into
 * its neighbours. The first line added starts the loop; lines added while it runs just join the
 * queue, and the end of the queue is reported through OnAutoplayCompleted.
 */
#include "games/party_one/dots_boxes/DotsBoxesAutoplay.h"

namespace Ostrevan::Brisolas::DotsBoxes {

DESCRIBE(DotsBoxesAutoplay, Component) { FIELDS(_delayBetweenPlays); }

void DotsBoxesAutoplay::AddLineToAutoplay(BoardLine& line) {
    _lineQueueForAutoplay.emplace_back(line);
    StartAutoplay();
}

void DotsBoxesAutoplay::StartAutoplay() {
    if (std::exchange(_autoplayIsExecuting, true)) return;
    OnAutoplayStarted.Invoke();
    Run(Chain());
}

void DotsBoxesAutoplay::StopAutoplay() {
    _autoplayIsExecuting = false;
    OnAutoplayCompleted.Invoke();
}

Routine DotsBoxesAutoplay::Chain() {
    std::vector<Ref<BoardLine>>& queue = _lineQueueForAutoplay;
    while (!queue.empty()) {
        co_await Seconds(_delayBetweenPlays);
        // A copy, since completing the line can close a box, whose listener adds to the queue and
        // may move its storage.
        const Ref<BoardLine> line = queue.front();
        line->LineIsCompleted(_currentLineColor);
        for (const Ref<BoardLine>& next : line->LineConnections()) {
            const bool closesABox =
                !next->IsCompleted() &&
                std::ranges::count(next->BoxConnections(), 3, &BoardBox::NumberOfLinesCompleted) > 0;
            if (closesABox && std::ranges::count(queue, next) == 0) queue.push_back(next);
        }
        queue.erase(queue.begin());
    }
    StopAutoplay();
}

} // namespace Ostrevan::Brisolas::DotsBoxes
