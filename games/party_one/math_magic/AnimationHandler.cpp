#include "games/party_one/math_magic/AnimationHandler.h"

#include "games/party_one/math_magic/MathButtonHandler.h"
#include "games/party_one/math_magic/MathHandler.h"
#include "games/party_one/math_magic/MathMagicController.h"
#include "games/party_one/math_magic/PlayerAnswerHandler.h"

namespace Ostrevan::Brisolas::MathMagic {

DESCRIBE(AnimationHandler, Component) {
    REQUIRED(mathMagicController, mathHandler, playerAnswerHandler, mathButtonHandler, timerText, taskUpText,
             taskDownText, correctAnswerEffect, wrongAnswerEffect);
    REQUIRED(taskUpFadeOutDestination, taskUpFadeInDestination, taskUpOriginalPosition,
             taskDownFadeOutDestination, taskDownFadeInDestination, taskDownOriginalPosition);
    FIELDS(timerMaxValue, timerDelay, timerFadeDuration, delay, fadeOutAlphaValue, fadeOutDuration,
           fadeInDuration, easingCurve, correctAnswerSound, wrongAnswerSound, onEntering);
    // The computer would start the countdown with what the last statement has left of it.
    type.WarnsOf<[](const AnimationHandler& handler) {
        return handler.delay >= handler.fadeInDuration ? "delay should be shorter than fadeInDuration" : "";
    }>();
}

// ---- Entering ----

void AnimationHandler::ReturnToGameAreaAnimation() {
    isClosed_ = false;
    MoveTasks(*taskUpFadeInDestination, *taskDownFadeInDestination, 0);
    entry_ = Run(DelayStartRoutine());
}

Routine AnimationHandler::DelayStartRoutine() {
    co_await Until([&] { return !IsEffectPlaying(); });
    onEntering.Invoke();
    MoveTasks(*taskUpOriginalPosition, *taskDownOriginalPosition, fadeInDuration);
    Fade(*taskUpText, 1, fadeInDuration);
    Fade(*taskDownText, 1, fadeInDuration);
    co_await Seconds(delay);
    co_await ActivateButtonInteractionRoutine();
}

Routine AnimationHandler::ActivateButtonInteractionRoutine() {
    ResetTimer(timerMaxValue);
    co_await Until([&] { return AreObjectsInPlace(); });
    Fade(timerText->object, 1, fadeInDuration);
    co_await Seconds(0.1f);
    mathButtonHandler->ActivateButtonInteraction();
}

// ---- Standing ----

bool AnimationHandler::AreObjectsInPlace() {
    if (isClosed_ || !AreTasksAt(*taskUpOriginalPosition, *taskDownOriginalPosition) || IsEffectPlaying())
        return false;
    SetCanAnswer(true);
    mathMagicController->canTap = true;
    isTimerOn = true;
    return true;
}

void AnimationHandler::OnFrame() {
    if (!mathMagicController->inizializzato) return;
    if (mathMagicController->vinto()) {
        StopRoutines();
        isTimerOn = false;
    }
    if (!isTimerOn) return;
    if (countdownTimer > timerDelay)
        ResetTimer(std::max(countdownTimer - TheWorld().clock.delta, 0.0f));
    else
        FadeOutObjectsAnimation();
}

void AnimationHandler::UpdateTimer(float seconds) { timerText->text = std::to_string(std::lround(seconds)); }

void AnimationHandler::ResetTimer(float seconds) {
    countdownTimer = seconds;
    UpdateTimer(seconds);
}

// ---- Leaving ----

void AnimationHandler::CloseStatement() {
    isClosed_ = true;
    isTimerOn = false;
    entry_.Stop(); // the computer may have answered before the buttons came on
    SetCanAnswer(false);
}

void AnimationHandler::FadeOutObjectsAnimation() {
    CloseStatement();
    mathButtonHandler->DisableButtonInteraction();
    MoveTasks(*taskUpFadeOutDestination, *taskDownFadeOutDestination, fadeOutDuration);
    Fade(*taskUpText, fadeOutAlphaValue, fadeOutDuration);
    Fade(*taskDownText, fadeOutAlphaValue, fadeOutDuration);
    Fade(timerText->object, 0, timerFadeDuration);
    Run(RestartingObjectsRoutine());
}

bool AnimationHandler::AreObjectOffScreen() const {
    return AreTasksAt(*taskUpFadeOutDestination, *taskDownFadeOutDestination) && !IsEffectPlaying();
}

Routine AnimationHandler::RestartingObjectsRoutine() {
    co_await Until([&] { return AreObjectOffScreen(); });
    mathHandler->DefineNextOperation();
    RastelTween::DelayedCall(object, {this, &AnimationHandler::ReturnToGameAreaAnimation}, 0);
}

// ---- Effects ----

static void PlayAt(const Object& seat, Particles& effect, const SoundRef& sound) {
    effect.At(seat.Position().xy()).Play();
    AudioManagerExtensionMethod::Play(sound);
}

void AnimationHandler::PlayCorrectEffect(const Object& seat) {
    PlayAt(seat, *correctAnswerEffect, correctAnswerSound);
}

void AnimationHandler::PlayWrongEffect(const Object& seat) {
    PlayAt(seat, *wrongAnswerEffect, wrongAnswerSound);
}

bool AnimationHandler::IsEffectPlaying() const {
    return correctAnswerEffect->IsPlaying() || wrongAnswerEffect->IsPlaying();
}

// ---- Both sides at once ----

void AnimationHandler::MoveTasks(const Object& up, const Object& down, float seconds) {
    RastelTween::Muovi(taskUpText, up.Position(), seconds)->SetCurvaAnimazione(easingCurve);
    RastelTween::Muovi(taskDownText, down.Position(), seconds)->SetCurvaAnimazione(easingCurve);
}

void AnimationHandler::Fade(Object& faded, float alpha, float seconds) {
    RastelTween::Alpha(ElementoGrafico(faded), alpha, seconds)->SetCurvaAnimazione(easingCurve);
}

bool AnimationHandler::AreTasksAt(const Object& up, const Object& down) const {
    return Distance(taskUpText->Position(), up.Position()) < 1e-5f &&
           Distance(taskDownText->Position(), down.Position()) < 1e-5f;
}

void AnimationHandler::SetCanAnswer(bool canAnswer) {
    for (const Ref<PlayerAnswerHandler>& seat : playerAnswerHandler)
        if (seat) seat->canAnswer = canAnswer;
}

} // namespace Ostrevan::Brisolas::MathMagic
