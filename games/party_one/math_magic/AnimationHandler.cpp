/*
 * Drives the cycle of statements as a state machine: Entering, Standing, Open, Closed and back to
 * Entering. Routines wait for cards and effects to finish before each entry, while OnFrame counts
 * down and sends an unanswered statement away. Leaving ends by having the next statement made and
 * the entry started again. The shared state decides whether the countdown runs and whether an
 * answer counts.
 */
#include "games/party_one/math_magic/AnimationHandler.h"

#include "games/party_one/math_magic/MathButtonHandler.h"
#include "games/party_one/math_magic/MathHandler.h"
#include "games/party_one/math_magic/MathMagicController.h"

namespace Ostrevan::Brisolas::MathMagic {

DESCRIBE(AnimationHandler, Component) {
    FIELDS(mathMagicController, mathHandler, mathButtonHandler, timerText, taskUpText, taskDownText,
           correctAnswerEffect, wrongAnswerEffect, taskUpFadeOutDestination, taskUpFadeInDestination,
           taskUpOriginalPosition, taskDownFadeOutDestination, taskDownFadeInDestination,
           taskDownOriginalPosition, timerMaxValue, timerDelay, timerFadeDuration, delay, fadeOutAlphaValue,
           fadeOutDuration, fadeInDuration, easingCurve, correctAnswerSound, wrongAnswerSound, onEntering);
}

// ---- Entering ----

void AnimationHandler::ReturnToGameAreaAnimation() {
    state = State::Entering;
    MoveTasks(*taskUpFadeInDestination, *taskDownFadeInDestination, 0);
    Run(DelayStartRoutine());
}

Routine AnimationHandler::DelayStartRoutine() {
    // On a first entry there is normally no effect to wait for; later ones must not overlap the
    // effect of the last answer.
    co_await Until([&] { return !IsEffectPlaying(); });
    // Listeners run once the new text is set and before the cards glide in, so they can still
    // change what is shown.
    onEntering.Invoke();
    MoveTasks(*taskUpOriginalPosition, *taskDownOriginalPosition, fadeInDuration);
    Fade(*taskUpText, 1, fadeInDuration);
    Fade(*taskDownText, 1, fadeInDuration);
    co_await Seconds(delay);
    co_await ActivateButtonInteractionRoutine();
}

Routine AnimationHandler::ActivateButtonInteractionRoutine() {
    // Shows the full time already, but OnFrame leaves it alone until the state is Standing.
    ResetTimer(timerMaxValue);
    // The delay may be shorter than the glide, so the cards' positions decide, not the time.
    co_await Until([&] { return AreObjectsInPlace(); });
    state = State::Standing;
    // Lets the computer decide once on this statement; BotAnswer takes the permission back.
    mathMagicController->canTap = true;
    Fade(timerText->object, 1, fadeInDuration);
    co_await Seconds(0.1f);
    state = State::Open;
    mathButtonHandler->ActivateButtonInteraction();
}

bool AnimationHandler::AreObjectsInPlace() const {
    return AreTasksAt(*taskUpOriginalPosition, *taskDownOriginalPosition) && !IsEffectPlaying();
}

// ---- Standing ----

void AnimationHandler::OnFrame() {
    // Once the match is won, the pending routines stop, so no further statement enters through
    // them.
    if (mathMagicController->vinto()) return StopRoutines();
    if (!isTimerOn()) return;
    // With a timerDelay of 0, the frame that reaches 0 still shows it, and the next one sends the
    // statement away.
    if (countdownTimer > timerDelay)
        ResetTimer(std::max(countdownTimer - TheWorld().clock.delta, 0.0f));
    else
        FadeOutObjectsAnimation();
}

// Rounds to the nearest second: 2.6 shows 3 and 2.4 shows 2.
void AnimationHandler::UpdateTimer(float seconds) { timerText->text = std::to_string(std::lround(seconds)); }

void AnimationHandler::ResetTimer(float seconds) {
    countdownTimer = seconds;
    UpdateTimer(seconds);
}

// ---- Leaving ----

void AnimationHandler::CloseStatement() {
    state = State::Closed;
    mathButtonHandler->DisableButtonInteraction();
}

void AnimationHandler::FadeOutObjectsAnimation() {
    // Closing comes first, so that OnFrame does not start the exit again on the next frame. After
    // an answer the statement may be closed already, and closing it twice does no harm.
    CloseStatement();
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
    // Drawn only now, so the text does not change while the old cards are still leaving.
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

// Both cards must have arrived. The tolerance only absorbs rounding: a card resting farther off
// would hold up the routine that waits for it.
bool AnimationHandler::AreTasksAt(const Object& up, const Object& down) const {
    return Distance(taskUpText->Position(), up.Position()) < 1e-5f &&
           Distance(taskDownText->Position(), down.Position()) < 1e-5f;
}

} // namespace Ostrevan::Brisolas::MathMagic
