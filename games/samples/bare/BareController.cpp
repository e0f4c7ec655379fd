#include "games/samples/bare/BareController.h"

#include "runtime/object/Describe.h"
#include "runtime/object/Routine.h"

namespace Ostrevan::Samples {

DESCRIBE(BareController, LevelController) {
    FIELDS(computerPace);
    OPERATIONS(Press);
}

void BareController::Press(Player player) {
    if (canTap()) IncreasePlayerScore(player);
}

void BareController::Initialize() {
    LevelController::Initialize();
    if (isVsComputer) Run(PlayComputer());
}

Routine BareController::PlayComputer() {
    while (!gameWon()) {
        co_await Seconds(Lerp(computerPace.x, computerPace.y, difficultyCalculated()));
        Press(Player::BLUE);
    }
}

} // namespace Ostrevan::Samples
