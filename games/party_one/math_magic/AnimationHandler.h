// The life of a statement: it enters, stands while the countdown runs, is answered or not, and leaves.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::MathMagic {

class MathButtonHandler;
class MathHandler;
class MathMagicController;

class AnimationHandler : public Component {
public:
    enum class State {
        Entering,
        Standing, // the countdown runs
        Open,     // the buttons are lit, too: people and the computer may answer
        Closed,   // answered or out of time; soon it leaves
    };

    // ---- What the content sets ----
    Ref<MathMagicController> mathMagicController;
    Ref<MathHandler> mathHandler;
    Ref<MathButtonHandler> mathButtonHandler;
    Ref<TextRenderer> timerText;
    float timerMaxValue = 0, timerDelay = 0; // the countdown runs from the one down to the other
    float timerFadeDuration = 0;
    float delay = 0; // from the start of the entry until the countdown is set
    float fadeOutAlphaValue = 0, fadeOutDuration = 0, fadeInDuration = 0;
    TipoCurvaAnimazione easingCurve = TipoCurvaAnimazione::Lineare;
    Ref<Object> taskUpText, taskDownText;
    // Where each leaves to, enters from, and rests.
    Ref<Object> taskUpFadeOutDestination, taskUpFadeInDestination, taskUpOriginalPosition;
    Ref<Object> taskDownFadeOutDestination, taskDownFadeInDestination, taskDownOriginalPosition;
    Ref<Particles> correctAnswerEffect, wrongAnswerEffect;
    SoundRef correctAnswerSound, wrongAnswerSound;
    Event<> onEntering;

    State state = State::Entering;
    float countdownTimer = 0;

    bool isTimerOn() const { return state == State::Standing || state == State::Open; }
    bool canAnswer() const { return state == State::Open; }
    void ReturnToGameAreaAnimation();
    bool AreObjectsInPlace() const;
    // Nobody can answer this statement any more, however long it stays.
    void CloseStatement();
    void FadeOutObjectsAnimation();
    bool AreObjectOffScreen() const;

    void UpdateTimer(float seconds);
    void ResetTimer(float seconds);
    void PlayCorrectEffect(const Object& seat);
    void PlayWrongEffect(const Object& seat);

    void OnFrame() override;

private:
    Routine DelayStartRoutine();
    Routine ActivateButtonInteractionRoutine();
    Routine RestartingObjectsRoutine();
    void MoveTasks(const Object& up, const Object& down, float seconds);
    void Fade(Object& faded, float alpha, float seconds);
    bool AreTasksAt(const Object& up, const Object& down) const;
    bool IsEffectPlaying() const;
};

} // namespace Ostrevan::Brisolas::MathMagic
