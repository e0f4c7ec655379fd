/*
 * Plays the computer's turn: after a pause set by the difficulty it rolls its chances, settles on
 * a number of sides, and draws a random side of a random box that has that many. The attempts
 * start with the greediest, and the first that finds a box ends the turn. Boxes and sides pass the
 * same MayDraw test, so a box that is picked has a side to draw.
 */
#include "games/party_one/dots_boxes/DotsBoxesCPU.h"

namespace Ostrevan::Brisolas::DotsBoxes {

DESCRIBE(DotsBoxesCPU, Component) {
    FIELDS(_findThreeLinerPercentageOnEasy, _findThreeLinerPercentageOnNormal,
           _findThreeLinerPercentageOnHard, _avoidTwoLinerPercentageOnEasy, _avoidTwoLinerPercentageOnNormal,
           _avoidTwoLinerPercentageOnHard, _delayToStartTurnOnEasy, _delayToStartTurnOnNormal,
           _delayToStartTurnOnHard);
}

Routine DotsBoxesCPU::StartPlayRoutine() {
    const auto of = [this](float easy, float normal, float hard) {
        return OfDifficulty(_difficulty, easy, normal, hard, easy);
    };
    co_await Seconds(of(_delayToStartTurnOnEasy, _delayToStartTurnOnNormal, _delayToStartTurnOnHard));
    ExecuteTurnSequence(
        of(_findThreeLinerPercentageOnEasy, _findThreeLinerPercentageOnNormal,
           _findThreeLinerPercentageOnHard),
        of(_avoidTwoLinerPercentageOnEasy, _avoidTwoLinerPercentageOnNormal, _avoidTwoLinerPercentageOnHard));
}

void DotsBoxesCPU::ExecuteTurnSequence(float findThreeLinerPercentage, float avoidTwoLinerPercentage) {
    Random& random = TheWorld().random;
    const bool closes = random.Float(0, 1) <= findThreeLinerPercentage;
    // Avoiding is the chance to hold back, so the comparison is turned round: at 0.8 about one
    // roll in five gives a box away.
    const bool givesAway = random.Float(0, 1) > avoidTwoLinerPercentage;
    const bool addsASecond = random.Float(0, 1) <= 0.5f;
    if (closes && FindBoxWithNumberOfLinesCompleted(3)) return;
    if (givesAway && FindBoxWithNumberOfLinesCompleted(2)) return;
    if (addsASecond && FindBoxWithNumberOfLinesCompleted(1)) return;
    // With no harmless line left, any open box must do, even one with two sides, or no line would
    // be drawn and the turn would not pass on.
    if (!FindBoxWithNumberOfLinesCompleted(0) && !FindBoxWithNumberOfLinesCompleted(1)) FindValidRandomBox();
}

// A line that leaves this box safe must not give the one next door away.
static bool MayDraw(const BoardBox& box, const BoardLine& side) {
    return !side.IsCompleted() &&
           (box.NumberOfLinesCompleted() >= 2 ||
            std::ranges::count(side.BoxConnections(), 2, &BoardBox::NumberOfLinesCompleted) == 0);
}

bool DotsBoxesCPU::PlayBoxWithSides(int fewest, int most) {
    std::vector<BoardBox*> boxes = _boardBoxes;
    std::erase_if(boxes, [&](const BoardBox* box) {
        return box->NumberOfLinesCompleted() < fewest || box->NumberOfLinesCompleted() > most ||
               std::ranges::none_of(box->LineConnections(),
                                    [&](const Ref<BoardLine>& side) { return MayDraw(*box, *side); });
    });
    if (!boxes.empty()) SelectBoxToPlay(*RastelFramework::RandomElemento(boxes));
    return !boxes.empty();
}

// Needs a box with at least one side that MayDraw accepts, or the random pick has nothing to
// choose from.
void DotsBoxesCPU::SelectBoxToPlay(const BoardBox& box) {
    std::vector<Ref<BoardLine>> sides = box.LineConnections();
    std::erase_if(sides, [&](const Ref<BoardLine>& side) { return !MayDraw(box, *side); });
    RastelFramework::RandomElemento(sides)->LineIsTouched();
}

} // namespace Ostrevan::Brisolas::DotsBoxes
