/*
 * Runs the match as a chain of turns. SetTurn starts ChangeTurn, which opens the input; a press or
 * the computer's crossing goes through Strike to PlayHitAnimation, whose Blow counts the score,
 * moves on to the next seat and calls SetTurn again until no turns are left. The needle's angle
 * becomes a score by way of GetScoreAngle, GetRawScore and GetCurvedScore. Two flags gate a
 * strike, canPlay for people and isCpuPlaying for the computer, and a strike shuts the one it came
 * through, so a turn yields a single blow.
 */
#include "games/party_one/hammer_hit/ControllerHammerHit.h"

#include "frames/view/GameScaler.h"

namespace Ostrevan::Brisolas::HammerHit {

DESCRIBE(ControllerHammerHit, ControllerLivello) {
    FIELDS(pendulum, gameCamera, hammer, hammerTrail, hammerHitPos, hammerIdlePos, hammerHitEffect,
           scoreIndecatorObject, highestPosScoreIndecator, idlePosScoreIndecator, pillColorSprite,
           smallNumbersParent, lastBigNumber, bell, scoreHundredEffect, onlookers, turns,
           pendumulSwingSpeedEasy, pendumulSwingSpeedMedium, pendumulSwingSpeedHard, pendulumSwingCurve,
           scoreCurve, easyScoreProbabilityCurve, mediumlScoreProbabilityCurve, hardScoreProbabilityCurve);
    FIELDS(changeTurnAnimationLength, changeTurnAnimaitionCurve, cameraZoomInAnimationCurve,
           hammerAnimationLength, hammerFadeInAnimationLength, hammerAnimationCurve,
           scoreIndicatorAnimationLengthNoSlow, scoreIndicatorAnimationLengthSlow,
           scoreIndicatorAnimationCurve, scoreIndicatorSlowMotionCurve, passEffects,
           passEffectSoundPitchIncreaseRatio, timeForHundredHitEffect);
    FIELDS(hammerHitSound, pillMovementSoundNoSlow, pillMovementSoundSlow, bellRingSound, passEffectSound);
    NOT_EMPTY(playerButtons);
    OPERATIONS(Hit);
}

void ControllerHammerHit::OnStarted() {
    ControllerLivello::OnStarted();
    GameView& view = **GameView::instance;
    view.ShowPlayerStartSelection({this, &ControllerHammerHit::OnPlayerStartSelected});
    SetAllButtonActiveFalse();
    // Turns from per seat to per match, so it may run only once: 5 turns with 3 seats become 15,
    // and Strike takes one off for each blow.
    turns *= int(view.GetPlayersPlaying().size());

    smallNumberSprites = smallNumbersParent->AllInChildren<TextRenderer>();
    bigNumberSprites = lastBigNumber->AllInChildren<TextRenderer>();
    FadeSmallNumbers(0, 0, CurvaAnimazione::Lineare());
    const auto readSize = [this] { defaultCameraSize = gameCamera->halfHeight; };
    readSize();
    // Read again after a fitting, because Zoom multiplies this size by its share and would
    // otherwise return to the height of the old screen.
    gameCamera->object.Get<Shared::Views::GameScaler>()->onFitted.Add(readSize);
}

void ControllerHammerHit::OnPlayerStartSelected(Player player) {
    Inizializza();
    SetAllButtonActiveFalse(); // the end of the draw has given them back
    currentTurn = PlayerExtension::ToGiocatore(player);
    SetTurn();
}

void ControllerHammerHit::Inizializza() {
    ControllerLivello::Inizializza();
    pendulum->curva = pendulumSwingCurve;
    pendulum->velocita =
        OfDifficulty(impostazioneDifficolta, pendumulSwingSpeedEasy, pendumulSwingSpeedMedium,
                     pendumulSwingSpeedHard, pendumulSwingSpeedMedium);
    pendulum->SetEnabled(true);
}

// ---- A turn ----

void ControllerHammerHit::SetTurn() {
    hammerTrail->SetActive(false);
    // Strike has already counted the last blow, but this is reached only from the end of Blow, so
    // the match ends after the pill has flown.
    if (turns == 0) {
        GameFinished(0);
        return Character::ShowEnd(object);
    }
    pendulum->SetEnabled(true);
    Run(ChangeTurn());
    // This delay runs beside ChangeTurn, not after it. The turn's animations must take less than 3
    // seconds together, or the computer strikes while they still move the hammer.
    if (IsComputersTurn()) RastelTween::DelayedCall(object, {this, &ControllerHammerHit::StartCpuPlayer}, 3);
}

void ControllerHammerHit::SetAllButtonActiveFalse() {
    for (const Ref<Bottone>& button : playerButtons) button->Disattiva();
}

void ControllerHammerHit::SetButtonActive(Giocatore player) {
    SetAllButtonActiveFalse();
    playerButtons.at(int(player) - 1)->Attiva();
}

void ControllerHammerHit::Hit(int currentPlayer) {
    // A computer's turn leaves canPlay false, so nobody can strike in its place.
    if (canPlay && currentPlayer == int(currentTurn)) Strike();
}

void ControllerHammerHit::Strike() {
    canPlay = false;
    --turns;
    SetAllButtonActiveFalse();
    PlayHitAnimation(NEEDLES_SCORE);
}

void ControllerHammerHit::PlayHitAnimation(float forcedScore) {
    pendulum->SetEnabled(false);
    const float score = forcedScore == NEEDLES_SCORE ? GetCurvedScore() : forcedScore;
    // The best rises before the pill flies, while the game's points follow in SetScore once it has
    // landed.
    BestOfThisSide() = std::max(BestOfThisSide(), static_cast<long long>(score));
    Run(Blow(score));
}

// ---- Scores ----

long long& ControllerHammerHit::BestOfThisSide() {
    // Normalized, so that team mates share one best. It is a reference because PlayHitAnimation
    // writes through it.
    return OfSeat(PlayerMethods::Normalize(Seat()), redPlayerHighScore, bluePlayerHighScore,
                  greenPlayerHighScore, yellowPlayerHighScore);
}

void ControllerHammerHit::SetScore() {
    // Only the difference is added: a best of 70 followed by a blow of 85 adds 15, and a later 60
    // adds nothing.
    const long long gain = BestOfThisSide() - GetPunteggioGiocatore(currentTurn);
    if (gain > 0) AumentaPunteggioGiocatore(currentTurn, gain, false);
    onlookers->ShowResult(Seat(), gain > 0);
}

float ControllerHammerHit::GetScoreAngle() const {
    // Upright gives 90, a lean of 30 degrees to either side 60, and one of 95 gives -5, which
    // GetRawScore clamps to 0.
    return 90 - std::abs(DeltaAngle(0, pendulum->object.LocalEuler().z));
}

float ControllerHammerHit::GetRawScore() const { return 100 * Clamp01(GetScoreAngle() / 90); }

float ControllerHammerHit::GetCurvedScore() const {
    // Rounded down to whole points: 0.999 of the curve is still 99, and only a full 1 makes 100.
    return std::floor(100 * Clamp01(scoreCurve.At(GetRawScore() / 100)));
}

void ControllerHammerHit::OnFrame() {
    scoreAngle = GetScoreAngle();
    rawScore = GetRawScore();
    curvedScore = GetCurvedScore();
    // Must come before the two lines below, as it searches the way from the last frame's needle to
    // the present one.
    if (isCpuPlaying) CheckCpuHit();
    lastFrameScore = curvedScore;
    lastFrameNeedle = pendulum->object.LocalEuler().z;
}

// ---- The computer ----

void ControllerHammerHit::StartCpuPlayer() {
    const float draw = TheWorld().random.Float(0, 1);
    const float part =
        OfDifficulty(impostazioneDifficolta, easyScoreProbabilityCurve.At(draw),
                     mediumlScoreProbabilityCurve.At(draw), hardScoreProbabilityCurve.At(draw), 0.0f);
    targetCpuScore = std::clamp(100 * part, 1.0f, 100.0f);
    isCpuPlaying = true;
}

// The needle leaps from frame to frame. The blow is struck where it crosses the target on its way.
void ControllerHammerHit::CheckCpuHit() {
    constexpr float fine = 0.1f; // degrees, less than a point's
    const float way = DeltaAngle(lastFrameNeedle, pendulum->object.LocalEuler().z);
    // A way of 2.95 degrees is cut into 30 places. A needle that has not moved gives none, so the
    // division in the loop never meets a zero.
    const int places = int(std::ceil(std::abs(way) / fine));
    for (int i = 1; i <= places; ++i) {
        // GetCurvedScore reads the needle itself, so it is set to each place in turn. After a
        // crossing it stays there for Strike to read; without one it ends where the frame had
        // brought it.
        pendulum->object.SetLocalEuler({0, 0, lastFrameNeedle + way * float(i) / float(places)});
        curvedScore = GetCurvedScore();
        // With a target of 83, rising from 82 to 83 strikes, and so does falling from 84 to 82.
        // The strict sign on the right lets a target of 100 be met, as no score lies above it.
        if ((curvedScore >= targetCpuScore) != (lastFrameScore > targetCpuScore)) {
            isCpuPlaying = false;
            targetCpuScore = 0;
            return Strike();
        }
        lastFrameScore = curvedScore;
    }
}

} // namespace Ostrevan::Brisolas::HammerHit
