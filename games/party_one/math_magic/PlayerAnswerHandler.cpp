/*
 * Passes one seat's answer on to be judged. At the start it destroys its object if nobody plays
 * the seat; otherwise it switches the seat's button off and, for red and blue, waits to move onto
 * that button. An answer counts while the animation handler allows it, and closes the statement
 * before the math handler judges it.
 */
#include "games/party_one/math_magic/PlayerAnswerHandler.h"

#include "frames/seats/GameButtonView.h"
#include "frames/seats/SeatHost.h"
#include "games/party_one/math_magic/AnimationHandler.h"
#include "games/party_one/math_magic/MathHandler.h"
#include "games/party_one/math_magic/MathMagicController.h"

namespace Ostrevan::Brisolas::MathMagic {

DESCRIBE(PlayerAnswerHandler, Component) {
    FIELDS(mathMagicController, mathHandler, animationHandler, player);
    OPERATIONS(SelectAnswer);
}

void PlayerAnswerHandler::OnStarted() {
    const Player seat = GiocatoreMethods::ToPlayer(player);
    if (!GameView::instance->IsPlayerPlaying(seat)) return object.Destroy();
    GameView::instance->SetButtonActive(seat, false); // until the first statement can be read
    if (seat == Player::RED || seat == Player::BLUE) Run(FollowButton());
}

// Only these two may be left-handed, which moves their button.
Routine PlayerAnswerHandler::FollowButton() {
    const GameButtonView* button = nullptr;
    // The wait comes before each look, so even a button that is ready is found after 0.2 seconds
    // at the earliest.
    while (!button || !button->object.IsActive()) {
        co_await Seconds(0.2f);
        button = SeatHost::Running()->ButtonViewOf(GiocatoreMethods::ToPlayer(player));
    }
    object.SetPosition(button->object.Position());
}

void PlayerAnswerHandler::SelectAnswer() {
    if (!animationHandler->canAnswer()) return;
    animationHandler->CloseStatement();
    mathHandler->ConfirmIfCorrectAnswer(player, object);
    if (mathMagicController->CPU) mathMagicController->CalculateNewBotReaction();
}

} // namespace Ostrevan::Brisolas::MathMagic
