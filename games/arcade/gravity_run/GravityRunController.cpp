/*
 * Runs the rounds: it collects deaths, decides between win and draw, and plays the pause, fade and
 * countdown that lead to the next start. The runners enter alivePlayers on OnRoundStart and leave
 * it through HandlePlayerDeath; the last death but one starts a timer, and HandleWinOrDraw judges
 * by who is left when it fires. NewRoundRoutine then raises the remaining events in order.
 * OnRoundStart comes from Initialize for the first round and from the countdown for later ones.
 */
#include "games/arcade/gravity_run/GravityRunController.h"

#include "games/arcade/gravity_run/GravityRunBot.h"
#include "games/arcade/gravity_run/GravityRunTrackSpawner.h"
#include "runtime/drive/Journal.h"

namespace Ostrevan::Brisolas::GravityRun {

DESCRIBE(GravityRunController, LevelController) {
    FIELDS(settings, gravityRunBot, blackPanel, ignorePlayerDeath, groundMask, drawInterval);
    NOT_EMPTY(playersXOffset, playersEntity, buttons, drawSigns);
}

void GravityRunController::OnStarted() {
    LevelController::OnStarted();
    playerInFront = gameView()->GetNextStartingPlayer();
    GravityRunObstaclesSimulator::instance->GenerateTrack();
    // Runners read their offset in GoToStart with a lookup that throws for an unknown seat, so
    // this has to run before their OnStarted.
    AssignOffsets();
}

void GravityRunController::AssignOffsets() {
    playersXOffsetDictionary.clear();
    for (int i = 0; i < std::max(2, gameView()->playersCount()); ++i) {
        playersXOffsetDictionary[playerInFront] = playersXOffset.at(std::size_t(i));
        playerInFront = gameView()->GetNextPlayerInTurnCycle(playerInFront);
    }
    // One step more than the loop moves the lead on. With RED in front of BLUE, the two passes end
    // at RED again, and this makes BLUE lead the next round.
    playerInFront = gameView()->GetNextPlayerInTurnCycle(playerInFront);
}

void GravityRunController::Initialize() {
    LevelController::Initialize();
    // The bot takes its place before SetButtons looks runners up by seat. Dropping the unused
    // seats also comes first, so that they are gone when the round starts.
    if (isVsComputer) RunnerOf(Player::BLUE) = gravityRunBot;
    std::erase_if(playersEntity, [](auto runner) { return !gameView()->IsPlayerPlaying(runner->myPlayer); });
    SetButtons();
    OnRoundStart->Invoke();
}

Ref<GravityRunEntity>& GravityRunController::RunnerOf(Player player) {
    for (Ref<GravityRunEntity>& runner : playersEntity)
        if (runner->myPlayer == player) return runner;
    throw std::out_of_range("A seat has no runner");
}

void GravityRunController::SetButtons() {
    for (const Ref<GameButtonView>& button : buttons) {
        const Player seat = button->player;
        // This check must precede RunnerOf, which throws for a seat whose runner Initialize has
        // removed.
        if (!gameView()->IsPlayerPlaying(seat)) continue;
        const Ref<GravityRunPlayer> human = RunnerOf(seat)->object.Get<GravityRunPlayer>();
        // Against the computer, BLUE's runner has no enabled GravityRunPlayer, so its button gets
        // no jump.
        if (human && human->IsEnabled())
            button->onTap.Add([human](Player player) { human->OnJumpTry(player); });
    }
}

void GravityRunController::HandleButtonsState(bool active) {
    for (const Ref<GameButtonView>& button : buttons)
        if (gameView()->IsPlayerPlaying(button->player)) button->SetGameButtonActive(active);
}

// ---- The end of a round ----

void GravityRunController::HandlePlayerDeath(Player player) {
    // The erase does the test as well: it yields 0 for a seat already out, so a second report
    // changes nothing.
    if (!canTap() || ignorePlayerDeath || !alivePlayers.erase(player)) return;
    journal->Note("out", {{"player", NameOf(player)}});
    // If the last runner also dies before the timer fires, the set is empty by then and the round
    // is a draw.
    if (alivePlayers.size() == 1) CallLater(drawInterval, {this, &GravityRunController::HandleWinOrDraw});
}

void GravityRunController::HandleWinOrDraw() {
    CancelCalls({this, &GravityRunController::HandleWinOrDraw});
    if (alivePlayers.empty()) {
        StartNewRoundAfterDraw();
    } else if (alivePlayers.size() == 1) {
        const Player winner = *alivePlayers.begin();
        gameOver = IncreasePlayerScore(winner, 1, false);
        StartNewRoundAfterWin(winner, gameOver);
    }
    // The new offsets are not used until OnRoundReset sends the runners to their start, well after
    // the waits in the routine.
    AssignOffsets();
}

void GravityRunController::StartNewRoundAfterWin(Player winner, bool finishGame) {
    Run(NewRoundRoutine(winner, finishGame));
}

void GravityRunController::StartNewRoundAfterDraw() { Run(NewRoundRoutine(std::nullopt, false)); }

void GravityRunController::ShowDraw() {
    for (const auto& [side, sign] : drawSigns)
        if (!gameView()->IsPlayerBot(side)) TransizioneExtensionMethod::Appari(sign);
}

Routine GravityRunController::NewRoundRoutine(std::optional<Player> winner, bool finishGame) {
    // From here HandlePlayerDeath ignores reports, so a late death cannot score the same round
    // again.
    SetCanTap(false);
    HandleButtonsState(false);
    OnRoundEnd->Invoke();
    winner ? OnRoundWin->Invoke(*winner) : ShowDraw();
    // Runners brake for this same duration, so the winner has stopped when the sound plays.
    co_await Seconds(settings->movementBrakeDuration);
    if (winner) AudioManager::Instance()->Play(settings->winParticleSound);
    co_await Seconds(settings->roundResetDelay);
    if (finishGame) {
        GameFinished();
        co_return;
    }
    // The panel goes from clear to black, then to half black after the reset, and is cleared just
    // before the countdown. The jump back to the start is thus hidden.
    co_await FadePanel(0, 1, settings->roundFadeOutDuration);
    OnRoundReset->Invoke();
    co_await Seconds(fadeInStartDelay);
    co_await FadePanel(1, countdownOverlayAlpha, settings->roundFadeInDuration);
    co_await Seconds(settings->roundStartDelay);
    RastelFramework::SetAlpha(*blackPanel, 0);
    StartGameAfterCountdown();
}

Routine GravityRunController::FadePanel(float from, float to, float seconds) {
    co_await OverTime(seconds,
                      [&](float part) { RastelFramework::SetAlpha(*blackPanel, Lerp(from, to, part)); });
}

void GravityRunController::StartGameAfterCountdown() {
    gameView()->ShowCountdown(gameRotation, [self = Ref(this)] {
        // The controller may be gone by the time the countdown ends.
        if (!self) return;
        // Taps are allowed before the event, so that a death right after the start already counts.
        self->SetCanTap(true);
        OnRoundStart->Invoke();
    });
}

} // namespace Ostrevan::Brisolas::GravityRun
