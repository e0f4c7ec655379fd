/*
 * Runs a match as a loop of rounds. StartNewRound clears the flags, sets the poses and announces
 * the round; ReleasePlayers starts the fight once the countdown is over. A hit head leads through
 * HandleRoundEnd to a point, and then either to the end of the match or, after a delay, back to
 * StartNewRound.
 */
#include "games/arcade/wrestle/WrestleController.h"

#include "games/arcade/wrestle/WrestleArenaManager.h"
#include "games/arcade/wrestle/WrestlerHead.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Pointers.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(WrestleController, LevelController) {
    FIELDS(settings, slowMotion);
    NOT_EMPTY(playerLayer, buttons);
}

// The event belongs to the world and not to one head, so OnDisabled has to take this listener off
// again.
void WrestleController::OnEnabled() { WrestlerHead::OnHeadHit->Add({this, &WrestleController::OnHeadHit}); }

void WrestleController::OnDisabled() {
    WrestlerHead::OnHeadHit->Remove({this, &WrestleController::OnHeadHit});
    HandleSlowMotion(false);
}

void WrestleController::OnStarted() {
    LevelController::OnStarted();
    for (const Ref<GameButtonView>& button : buttons) {
        button->onPress.Add([this, button](Player) { OnPlayerButtonPressed(*button); });
        button->onRelease.Add([this, button](Player) { OnPlayerButtonReleased(*button); });
    }
    physics->subSteps = settings->physicsSubSteps;
    WrestleArenaManager::instance->SetCurrentPlayersTemplate(gameView()->playingTeamMatch());
    StartNewRound();
}

void WrestleController::StartNewRound() {
    isPlayersReleased = isRoundEnded = false;
    HandleSlowMotion(false);
    // The table has to be full before a rotator starts, since its OnStarted looks up both poses of
    // its kind.
    SetBodyRotations(gameView()->playingTeamMatch() ? settings->bodyRotationsForFour
                                                    : settings->bodyRotationsForTwo);
    OnNewRoundStarted->Invoke();
    // The first round has the frame's own countdown, which ends in Initialize.
    if (inited) gameView()->ShowCountdown(gameRotation, {this, &WrestleController::ReleasePlayers});
}

void WrestleController::Initialize() {
    LevelController::Initialize();
    ReleasePlayers();
}

void WrestleController::ReleasePlayers() {
    // A thumb that has stayed on its button since the last round presses it anew.
    for (const Touch& touch : input->AllTouches()) pointers->LetWait(touch.finger);
    OnPlayersRelease->Invoke();
    isPlayersReleased = true;
}

void WrestleController::OnHeadHit(Player player) {
    // Further heads hit in the same fall change nothing. A hit on RED2 counts as one on RED, so
    // the point goes to BLUE.
    if (!isRoundEnded) HandleRoundEnd(PlayerMethods::Invert(PlayerMethods::Normalize(player)));
}

void WrestleController::HandleRoundEnd(Player winner) {
    isRoundEnded = true;
    OnRoundEnd->Invoke();
    // The deciding point ends here, at full speed and with no further round.
    if (IncreasePlayerScore(winner)) return;
    DeactivateButtons();
    HandleSlowMotion(true);
    // The timer runs on the slowed clock, so slow motion must have begun: a delay of 1 at scale
    // 0.5 is set as 0.5 and lasts one real second.
    CallLater(settings->newRoundDelay * TheWorld().clock.scale, {this, &WrestleController::StartNewRound});
}

void WrestleController::HandleSlowMotion(bool state) {
    slowMotion->scale = settings->slowMotionTimeScale;
    state ? slowMotion->Begin() : slowMotion->End();
}

void WrestleController::SetBodyRotations(const std::vector<RotationInfo>& list) {
    // A later entry for the same kind and button state replaces the earlier one.
    for (const RotationInfo& info : list) bodyRotations[{info.type, info.isPressed}] = info;
    OnBodyRotationsUpdate->Invoke();
}

void WrestleController::ActivateButtons() {
    for (const Ref<GameButtonView>& button : buttons) button->bottone->Attiva();
}

void WrestleController::DeactivateButtons() {
    for (const Ref<GameButtonView>& button : buttons) button->bottone->Disattiva();
}

void WrestleController::DeactivateButton(Player player) {
    const auto found = std::ranges::find(buttons, player, [](const auto& button) { return button->player; });
    if (found == buttons.end()) throw std::invalid_argument("No button for " + std::string(NameOf(player)));
    (*found)->bottone->Disattiva();
}

} // namespace Ostrevan::Brisolas::Wrestle
