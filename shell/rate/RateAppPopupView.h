// Asks for a rating with five stars to touch, of which three are filled at first.
#pragma once

#include "framework/tween/CurvaAnimazione.h"
#include "shell/rate/RatePopup.h"

namespace Ostrevan::Shared::Popups {

class RateAppPopupView : public RatePopup {
public:
    std::vector<Ref<Object>> stars; // the slots; that of star 2 holds "Star2_Full"
    Curve starAppearAnimationCurve = CurvaAnimazione::BackOut();
    float starAppearDuration = 0.3f, starDisappearDuration = 0.2f;
    float starDelay = 0.15f; // between two stars
    float closeDelay = 1;    // before the answer counts

    // The first one counts until the popup opens again.
    void StarPressed(int number);
    void YesPressed();
    void DislikePressed();
    void LaterPressed() { ClosePressed(); }

    void Reset();
    void ShowStar(int number);
    void HideStar(int number);
    void PulseStar(int number);
    Object& GetFullStar(int number) const;

    void Open() override;

private:
    Routine AnswerCo(int number);

    bool pressed = false;
};

} // namespace Ostrevan::Shared::Popups
