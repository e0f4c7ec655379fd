// Shows a game's tutorial slide: a template with an Animazione, which runs round and round. A slider follows
// it and can scrub it.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"

class Animazione;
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

private:
    Routine LoadAnimatorCo();

    Ref<Object> _tutorialContent;
    Ref<Animazione> _tutorialAnimator;
    bool _controllingWithSlider = false;
    float _animationDuration = 0, _animationTimer = 0, _animationMotionStep = 0;
};

} // namespace Ostrevan::Brisolas::Popups
