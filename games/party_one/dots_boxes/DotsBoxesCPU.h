// The computer chooses a box by how many sides it has, and any free side of it that gives no box next door
// away.
#pragma once

#include "games/party_one/dots_boxes/Board.h"

namespace Ostrevan::Brisolas::DotsBoxes {

class DotsBoxesCPU : public Component {
public:
    // Its chances to close a box, and to leave one with two sides alone; seconds of thought.
    float _findThreeLinerPercentageOnEasy = 0, _findThreeLinerPercentageOnNormal = 0,
          _findThreeLinerPercentageOnHard = 0;
    float _avoidTwoLinerPercentageOnEasy = 0, _avoidTwoLinerPercentageOnNormal = 0,
          _avoidTwoLinerPercentageOnHard = 0;
    float _delayToStartTurnOnEasy = 0, _delayToStartTurnOnNormal = 0, _delayToStartTurnOnHard = 0;

    void SetBoardBoxes(std::vector<BoardBox*> boxes) { _boardBoxes = std::move(boxes); }
    void SetDifficulty(Difficolta difficulty) { _difficulty = difficulty; }
    void StartTurnCPU() { Run(StartPlayRoutine()); }
    Routine StartPlayRoutine();
    void ExecuteTurnSequence(float findThreeLinerPercentage, float avoidTwoLinerPercentage);
    // Plays one, if there is any.
    bool FindBoxWithNumberOfLinesCompleted(int numberOfLines) {
        return PlayBoxWithSides(numberOfLines, numberOfLines);
    }
    void FindValidRandomBox() { PlayBoxWithSides(0, 3); }
    void SelectBoxToPlay(const BoardBox& box);

private:
    bool PlayBoxWithSides(int fewest, int most);

    std::vector<BoardBox*> _boardBoxes;
    Difficolta _difficulty = Difficolta::Easy;
};

} // namespace Ostrevan::Brisolas::DotsBoxes
