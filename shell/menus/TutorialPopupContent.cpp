/*
 * Builds a tutorial slide from a template and drives its Animator by hand. CreateTutorialContent
 * replaces the slide, and LoadAnimatorCo finds the Animator and its length at the end of the
 * frame. From then on OnFrame moves either the slider by the clock or the clock by the slider.
 * Disabling the component destroys the slide.
 */
#include "shell/menus/TutorialPopupContent.h"

#include "frames/tutorial/Slide.h"
#include "runtime/animate/Animator.h"
#include "runtime/object/World.h"
#include "runtime/ui/Slider.h"
#include "shared/log/Log.h"

namespace Ostrevan::Brisolas::Popups {

DESCRIBE(Ostrevan::Brisolas::Popups::TutorialPopupContent, Component) {
    FIELDS(_tutorialSlider, _tutorialContentContainer);
    OPERATIONS(OnSliderClicked, OnSliderReleased);
}

void TutorialPopupContent::CreateTutorialContent(const std::string& templateName) {
    DestroyTutorialContent();
    _tutorialContent = Tutorials::Slide::Open(templateName, _tutorialContentContainer.Get());
    if (!_tutorialContent) return Shared::Log::Error("There is no tutorial '" + templateName + "'");
    Run(LoadAnimatorCo());
}

void TutorialPopupContent::DestroyTutorialContent() {
    if (_tutorialContent) _tutorialContent->Destroy();
    _tutorialContent = nullptr;
    _tutorialAnimator = nullptr;
}

void TutorialPopupContent::OnDisabled() {
    DestroyTutorialContent();
    _controllingWithSlider = false; // a slider that goes under a finger hears of no release
}

Routine TutorialPopupContent::LoadAnimatorCo() {
    co_await EndOfFrame();
    // The slide may have gone during the wait. Without an Animator, OnFrame does nothing.
    if (_tutorialContent) _tutorialAnimator = _tutorialContent->GetInChildren<Animator>();
    if (!_tutorialAnimator) co_return;
    _animationDuration = _tutorialAnimator->Current().length;
    _animationTimer = _animationMotionStep = 0;
}

void TutorialPopupContent::OnFrame() {
    if (!_tutorialAnimator) return;
    if (_controllingWithSlider) {
        _animationMotionStep = _tutorialSlider->Part();
        // The timer follows the finger, so that play goes on from there after the release.
        _animationTimer = _animationDuration * _animationMotionStep;
    } else {
        _animationTimer += TheWorld().clock.delta;
        // 1 second into a clip of 4 gives 0.25. A clip without length stays at 0 instead of
        // dividing by zero.
        _animationMotionStep = _animationDuration > 0 ? Clamp01(_animationTimer / _animationDuration) : 0;
        _tutorialSlider->SetValueSilently(
            Lerp(_tutorialSlider->min, _tutorialSlider->max, _animationMotionStep));
    }
    _tutorialAnimator->SetNumber("MotionTime", _animationMotionStep);
    // The end has been shown, so the next frame begins again. A slider held at its end stays
    // there, as its part is read anew each frame.
    if (_animationMotionStep == 1) _animationTimer = _animationMotionStep = 0;
}

} // namespace Ostrevan::Brisolas::Popups
