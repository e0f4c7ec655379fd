// A child who nearly always sees a box to close, and tries a few lines for one that gives none away. Half the
// time it forgets the box on a line's other side.
#include "games/party_one/dots_boxes/DotsBoxesController.h"

namespace Ostrevan::Brisolas::DotsBoxes {

class DotsBoxesHand : public Hand {
    static constexpr float SEES_A_BOX = 0.9f, LOOKS_NEXT_DOOR = 0.5f;
    static constexpr int TRIES = 4;

    void Play() override {
        if (!game_) game_ = TheWorld().Find<DotsBoxesController>();
        const bool isOwnTurn =
            game_ && game_->_currentPlayerTurn == player && game_->_gameInput->_inputIsActive;
        thinking_ = isOwnTurn ? thinking_ + TheWorld().clock.unscaledDelta : 0;
        if (thinking_ < 1.1f) return;
        thinking_ = 0;
        if (const BoardLine* line = Choose()) Tap(AimAt(ScreenPoint(line->object)));
    }

    const BoardLine* Choose() {
        std::vector<BoardLine*> free = game_->_lines;
        std::erase_if(free, [](const BoardLine* line) { return line->IsCompleted(); });
        if (random.Chance(SEES_A_BOX))
            for (const BoardLine* line : free)
                if (std::ranges::count(line->BoxConnections(), 3, &BoardBox::NumberOfLinesCompleted) > 0)
                    return line;
        const BoardLine* line = nullptr;
        for (int i = 0; i < TRIES && !free.empty() && (!line || LooksUnsafe(*line)); ++i)
            line = free[random.Int(0, int(free.size()))];
        return line;
    }

    bool LooksUnsafe(const BoardLine& line) {
        const auto& boxes = line.BoxConnections();
        return boxes.at(0)->NumberOfLinesCompleted() == 2 ||
               (random.Chance(LOOKS_NEXT_DOOR) && boxes.back()->NumberOfLinesCompleted() == 2);
    }

    Ref<DotsBoxesController> game_;
    float thinking_ = 0;
};
static const Hands::Of<DotsBoxesHand> dotsBoxesHand("DotsBoxes");

} // namespace Ostrevan::Brisolas::DotsBoxes
