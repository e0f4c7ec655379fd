// Shows a game's tutorial slide: a template with an Animator, which goes round and round in step with a
// slider that can scrub it: its state takes its time from the parameter MotionTime.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"

class Animator;
class Slider;

namespace Ostrevan::Brisolas::Popups {

class TutorialPopupContent : public Component {
public:
    Ref<Slider> _tutorialSlider;
    Ref<Object> _tutorialContentContainer;

    // In the place of the slide before.
    void CreateTutorialContent(const std::string& templateName);
    void OnSliderClicked() { _controllingWithSlider = true; }
    void OnSliderReleased() { _controllingWithSlider = false; }

    void OnFrame() override;
    void OnDisabled() override;

private:
    void DestroyTutorialContent();
    Routine LoadAnimatorCo();

    Ref<Object> _tutorialContent;
    Ref<Animator> _tutorialAnimator;
    bool _controllingWithSlider = false;
    float _animationDuration = 0, _animationTimer = 0, _animationMotionStep = 0;
};

} // namespace Ostrevan::Brisolas::Popups
