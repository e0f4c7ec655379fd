// What is seen and heard between two blows: the view turns to the next seat, the hammer falls, the pill
// flies.
#include "games/common/SeatAngle.h"
#include "games/party_one/hammer_hit/ControllerHammerHit.h"

namespace Ostrevan::Brisolas::HammerHit {

// The score from which the flight is slow and the view closes in, and the pause in seconds after a
// blow that does not ring the bell.
static constexpr float SLOW_FROM = 80, REST = 0.5f;

static void PlayOn(int channel, const SoundRef& sound) {
    AudioManagerExtensionMethod::Play(sound, {.randomPitch = 0.08f, .channel = channel});
}

// ---- The change of turn ----

Routine ControllerHammerHit::ChangeTurn() {
    const float length = changeTurnAnimationLength;
    const auto fadeHammer = [this](float from, float to, float seconds) {
        RastelTween::Valore(hammer->object, from, to, seconds)->SetOnUpdate([this](float alpha) {
            hammer->SetAlfa(alpha);
        });
    };
    ResetHammerPosition();
    // The hammer is back at once, but the pill glides down for the whole length of the turn.
    ResetScoreIdicatorPosition();
    FadeSmallNumbers(0, length, changeTurnAnimaitionCurve);
    ChangeBackGroundColor(PlayerMethods::GetBackgroundColor(Seat()), length);
    RastelTween::Colore(*pillColorSprite, PlayerMethods::GetColor(Seat()), length);
    fadeHammer(1, 0, length);
    // turns still includes the blow to come, so the striker's tickets count it as well.
    onlookers->ShowTurn(Seat(), turns);
    const TweenRef turn = RastelTween::RuotaZ(gameCamera->object, -SeatAngle(Seat()), length)
                              ->SetCurvaAnimazione(changeTurnAnimaitionCurve);
    // Waits for the tween itself, so the hammer appears only once the view has stopped turning.
    co_await Until([&] { return !RastelTween::IsTweening(turn); });

    fadeHammer(0, 1, 0.2f);
    // Leaves the hammer 0.1 beside its idle place, and Blow sets out from there. The next change
    // of turn puts it back.
    RastelTween::MuoviX(hammer->object, hammerIdlePos->Position().x - 0.1f, hammerFadeInAnimationLength)
        ->SetCurvaAnimazione(CurvaAnimazione::Logaritmica());
    // Off since SetTurn, so that it does not follow the hammer's leap back to the idle place.
    hammerTrail->SetActive(true);
    co_await Seconds(hammerFadeInAnimationLength);

    // Opened last, so no press counts while the view is turning. In a computer's turn it stays
    // shut and the buttons stay off, as StartCpuPlayer brings the blow.
    canPlay = !IsComputersTurn();
    if (canPlay) SetButtonActive(currentTurn);
    controller->Turno(currentTurn);
}

void ControllerHammerHit::ResetHammerPosition() {
    hammer->object.SetPosition(hammerIdlePos->Position());
    hammer->object.SetRotation(hammerIdlePos->Rotation());
}

void ControllerHammerHit::ResetScoreIdicatorPosition() {
    RastelTween::Muovi(scoreIndecatorObject, idlePosScoreIndecator->Position(), changeTurnAnimationLength)
        ->SetCurvaAnimazione(changeTurnAnimaitionCurve);
}

void ControllerHammerHit::ChangeBackGroundColor(Color color, float duration) {
    ColorGround(object, *gameCamera, color, duration);
}

// ---- The blow ----

Routine ControllerHammerHit::Blow(float score) {
    RastelTween::Muovi(hammer->object, hammerHitPos->Position(), hammerAnimationLength)
        ->SetCurvaAnimazione(hammerAnimationCurve);
    // Place and rotation take the same time, so the hammer lands with both when the sound plays.
    RastelTween::Ruota(hammer->object, hammerHitPos->Rotation(), hammerAnimationLength)
        ->SetCurvaAnimazione(hammerAnimationCurve);
    onlookers->ShowBlow(Seat());
    co_await Seconds(hammerAnimationLength);
    PlayOn(1, hammerHitSound);
    hammerHitEffect->Play();

    const bool isSlow = score >= SLOW_FROM, ringsTheBell = score >= 100;
    const float length = isSlow ? scoreIndicatorAnimationLengthSlow : scoreIndicatorAnimationLengthNoSlow;
    const Curve& curve = isSlow ? scoreIndicatorSlowMotionCurve : scoreIndicatorAnimationCurve;
    // A score of 50 lifts the pill half way between its idle and its highest place. The clamp
    // keeps a forced score from sending it past either end.
    const float y = Lerp(idlePosScoreIndecator->Position().y, highestPosScoreIndecator->Position().y,
                         Clamp01(score / 100));
    PlayOn(2, isSlow ? pillMovementSoundSlow : pillMovementSoundNoSlow);
    // Counts along the pill's own curve but in nine tenths of its time, so the number stands still
    // before ShowResult makes it jump.
    StartPassEffect(score, 0.9f * length, curve);
    RastelTween::MuoviY(scoreIndecatorObject, y, length)->SetCurvaAnimazione(curve);
    if (isSlow) ZoomInCameraEffect(length, y);
    co_await Seconds(length);

    if (ringsTheBell) RingTheBell();
    // Only after the flight: ShowResult sends the flag to where the pill is now.
    SetScore();
    co_await Seconds(ringsTheBell ? timeForHundredHitEffect : REST);
    scoreHundredEffect->SetActive(false);
    // Not waited for, so the view draws back while the next turn begins. The small numbers are
    // left to ChangeTurn, which fades them out.
    if (isSlow) ZoomOutCameraEffect(0.5f, changeTurnAnimaitionCurve);
    // Moved on only now, since Seat and SetScore go by currentTurn throughout the blow.
    currentTurn = PlayerExtension::ToGiocatore(GameView::instance->GetNextPlayerInTurnCycle(Seat()));
    SetTurn();
}

void ControllerHammerHit::RingTheBell() {
    bell->OneShot(0.5f, 0.15f);
    scoreHundredEffect->SetActive(true);
    PlayOn(3, bellRingSound);
}

void ControllerHammerHit::StartPassEffect(float score, float animationLength, const Curve& animationCurve) {
    RastelTween::Valore(object, 0.0f, score, animationLength)
        ->SetCurvaAnimazione(animationCurve)
        ->SetOnUpdate([this](float now) {
            onlookers->ShowPoints(int(now));
            const int mark = int(now) / 10;
            if (mark > 0 && std::exchange(passEffectActiveEffectIndex, mark) != mark) PlayPassEffect();
        });
}

void ControllerHammerHit::PlayPassEffect() {
    const int mark = passEffectActiveEffectIndex;
    // Marks beyond the last effect pass in silence. Mark 1 stands for 10 points and has the effect
    // at index 0, and the pitch rises by the same ratio with each mark.
    if (mark > std::ssize(passEffects)) return;
    AudioManagerExtensionMethod::Play(
        passEffectSound, {.pitch = 1 + passEffectSoundPitchIncreaseRatio * float(mark), .channel = 8});
    passEffects.at(mark - 1)->Play();
}

// ---- The close-up ----

void ControllerHammerHit::ZoomInCameraEffect(float duration, float targetScorePosY) {
    // Half the usual height shows everything twice as large, centred on where the pill will stop.
    Zoom(0.5f, targetScorePosY, duration, cameraZoomInAnimationCurve);
    FadeSmallNumbers(1, duration, cameraZoomInAnimationCurve);
}

void ControllerHammerHit::ZoomOutCameraEffect(float duration, const Curve& curve) {
    Zoom(1, 0, duration, curve);
}

// By shares, since a phone may be folded on the way.
void ControllerHammerHit::Zoom(float share, float y, float duration, const Curve& curve) {
    // Starts from the share the view has now, so a zoom can set out from any state. With a default
    // size of 5, a share of 0.5 gives 2.5; should the size become 6 on the way, the next frame
    // reckons with 6.
    RastelTween::Valore(object, gameCamera->halfHeight / defaultCameraSize, share, duration)
        ->SetCurvaAnimazione(curve)
        ->SetOnUpdate([this](float now) { gameCamera->halfHeight = defaultCameraSize * now; });
    RastelTween::MuoviY(gameCamera->object, y, duration)->SetCurvaAnimazione(curve);
}

void ControllerHammerHit::FadeSmallNumbers(float alpha, float duration, const Curve& curve) {
    for (TextRenderer* number : smallNumberSprites)
        RastelTween::Alpha(*number, alpha, duration)->SetCurvaAnimazione(curve);
    // The big numbers take the opposite alpha, so one set appears as the other goes.
    for (TextRenderer* number : bigNumberSprites)
        RastelTween::Alpha(*number, 1 - alpha, duration)->SetCurvaAnimazione(curve);
}

} // namespace Ostrevan::Brisolas::HammerHit
