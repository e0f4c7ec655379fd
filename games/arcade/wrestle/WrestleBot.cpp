/*
 * Plays a wrestler without a human, by sending the button events that the rest of the game listens
 * to. The routine runs from the players' release to the end of the round. Physics steps keep
 * noting whether something is near the head, and the routine reads that at each press to decide
 * whether to hold on.
 */
#include "games/arcade/wrestle/WrestleBot.h"

#include "games/arcade/wrestle/WrestleController.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(WrestleBot, WrestlerEntity) { FIELDS(collisionMask); }

void WrestleBot::OnCreated() {
    WrestlerEntity::OnCreated();
    SetEnabled(GameView::instance->IsPlayerBot(myPlayer));
    chanceToStretchLegInDanger = SetStretchChance(WrestleController::instance->difficultySetting);
}

float WrestleBot::SetStretchChance(Difficulty difficulty) {
    return OfDifficulty(difficulty, Settings().chanceToStretchLegInDangerEMH);
}

void WrestleBot::OnPhysicsStep() {
    WrestlerEntity::OnPhysicsStep();
    isHeadInDanger =
        !physics->InCircle(myHead->object.Position().xy(), Settings().headRaycastRadius, collisionMask)
             .empty();
}

void WrestleBot::OnPlayersRelease() {
    WrestlerEntity::OnPlayersRelease();
    Run(BotRoutine());
}

// The routine may be stopped between a press and its release, so the button is let go here;
// otherwise buttonPressed would stay true.
void WrestleBot::OnRoundEnd() {
    WrestlerEntity::OnRoundEnd();
    StopRoutines();
    Release();
}

// Presses after a random delay and normally releases after another. When it holds on, the release
// is skipped, so the button stays down at least until the next press. The chance is rolled only
// while the head is in danger.
Routine WrestleBot::BotRoutine() {
    while (true) {
        co_await Seconds(RastelFramework::Random(Settings().delayRangeToJump));
        Press();
        const bool holdsOn = isHeadInDanger && TheWorld().random.Chance(chanceToStretchLegInDanger);
        if (!holdsOn) {
            co_await Seconds(RastelFramework::Random(Settings().delayRangeToBendLeg));
            Release();
        }
        // Gives up at least one frame per turn, however short the delays are.
        co_await NextFrame();
    }
}

void WrestleBot::Press() {
    WrestleController::OnButtonPress->Invoke(myPlayer);
    Settings().legSoundOnButtonPress.Play();
    buttonPressed = true;
    // A press in mid-air also clears a jump that was still being tried.
    myLeg->tryJumping = myLeg->isGrounded;
}

void WrestleBot::Release() {
    WrestleController::OnButtonRelease->Invoke(myPlayer);
    buttonPressed = false;
}

} // namespace Ostrevan::Brisolas::Wrestle
