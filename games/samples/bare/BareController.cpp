/*
 * Gives a point for each press while canTap() holds. Against the computer a routine presses for
 * BLUE through the same Press until the game is won.
 */
#include "games/samples/bare/BareController.h"

namespace Ostrevan::Brisolas::Bare {

DESCRIBE(BareController, LevelController) {
    FIELDS(computerPace, pointSound);
    OPERATIONS(Press);
}

void BareController::Press(Player player) {
    if (!canTap()) return;
    AudioManagerExtensionMethod::Play(pointSound);
    IncreasePlayerScore(player);
}

void BareController::Initialize() {
    LevelController::Initialize();
    if (isVsComputer) Run(PlayComputer());
}

Routine BareController::PlayComputer() {
    while (!gameWon()) {
        // Worked out before each wait: 0.8 seconds for the weakest by default, 0.3 for the
        // strongest.
        co_await Seconds(Lerp(computerPace.x, computerPace.y, difficultyCalculated()));
        Press(Player::BLUE);
    }
}

} // namespace Ostrevan::Brisolas::Bare
