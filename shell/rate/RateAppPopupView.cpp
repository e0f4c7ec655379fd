/*
 * Asks for a rating and acts on the star that is touched. StarPressed accepts one answer per
 * opening and runs AnswerCo, which fills or empties the row, waits, and then decides. One to three
 * stars are saved as a dislike, four only close the popup, and five lead to Thank. Reset, called
 * by Open, restores three full stars and allows an answer again.
 */
#include "shell/rate/RateAppPopupView.h"

#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"
#include "shared/models/RateApp.h"

namespace Ostrevan::Shared::Popups {

DESCRIBE(Ostrevan::Shared::Popups::RateAppPopupView, RatePopup) {
    FIELDS(stars, starAppearAnimationCurve, starAppearDuration, starDisappearDuration, starDelay, closeDelay);
    OPERATIONS(StarPressed, YesPressed, DislikePressed, LaterPressed);
}

void RateAppPopupView::Open() {
    Reset();
    RatePopup::Open();
}

// ---- Stars ----

void RateAppPopupView::Reset() {
    pressed = false;
    for (int number = 1; number <= 5; ++number) {
        Object& star = GetFullStar(number);
        const float shown = number <= 3 ? 1 : 0;
        // Tweens left from the last answer would otherwise go on changing the scale and alpha set
        // below.
        RastelTween::Cancella(star);
        star.SetLocalScale(shown);
        ElementoGrafico(star).SetAlpha(shown);
    }
}

Object& RateAppPopupView::GetFullStar(int number) const {
    // Stars count from 1 and slots from 0: star 4 is "Star4_Full" in stars.at(3).
    const std::string name = "Star" + std::to_string(number) + "_Full";
    Object* star = stars.at(std::size_t(number - 1))->Find(name);
    if (!star) throw std::logic_error("There is no " + name);
    return *star;
}

void RateAppPopupView::ShowStar(int number) {
    Object& star = GetFullStar(number);
    RastelTween::Scala(star, 1, starAppearDuration)
        ->SetCurvaAnimazione(starAppearAnimationCurve)
        ->SetIgnoreTimeScale(true);
    RastelTween::Alpha(star, 1, starAppearDuration)
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut())
        ->SetIgnoreTimeScale(true);
}

void RateAppPopupView::HideStar(int number) {
    Object& star = GetFullStar(number);
    for (const TweenRef& tween : {RastelTween::Scala(star, 0, starDisappearDuration),
                                  RastelTween::Alpha(star, 0, starDisappearDuration)})
        tween->SetCurvaAnimazione(CurvaAnimazione::BackOut())->SetIgnoreTimeScale(true);
}

void RateAppPopupView::PulseStar(int number) {
    RastelTween::Scala(GetFullStar(number), 1.5f, starAppearDuration)
        ->SetCurvaAnimazione(CurvaAnimazione::Pulse())
        ->SetIgnoreTimeScale(true);
}

// ---- Answers ----

void RateAppPopupView::StarPressed(int number) {
    // Checked before pressed is set, so a wrong number does not use up the answer.
    if (number < 1 || number > 5)
        throw std::invalid_argument("Invalid star number: " + std::to_string(number));
    if (!std::exchange(pressed, true)) Run(AnswerCo(number));
}

// Fills or empties the row up to the chosen star.
Routine RateAppPopupView::AnswerCo(int number) {
    // For 2, star 3 empties and star 2 pulses. For 3, star 3 just pulses. For 5, star 4 fills at
    // once and star 5 follows after starDelay.
    for (int star = 3; star > number; --star) {
        HideStar(star);
        co_await RealSeconds(starDelay);
    }
    if (number <= 3) PulseStar(number);
    for (int star = 4; star <= number; ++star) {
        if (star > 4) co_await RealSeconds(starDelay);
        ShowStar(star);
    }
    co_await RealSeconds(closeDelay);

    if (!isOpen()) co_return; // closed meanwhile, which is no answer
    if (number <= 3)
        DislikePressed();
    else if (number == 4)
        Close();
    else
        YesPressed();
}

void RateAppPopupView::YesPressed() { Thank(); }

void RateAppPopupView::DislikePressed() {
    Models::RateApp::instance->disliked = true;
    // Saved before the popup closes, also when the answer came from one to three stars.
    Models::RateApp::instance->Save();
    Close();
}

} // namespace Ostrevan::Shared::Popups
