/*
 * OnFrame compares the list's vertical position with that of the frame before and lets Slide tween
 * the bar's x offset; stato_ tells which slide is under way or done, and OnStarted has to come
 * first to read the shown place.
 */
#include "popups/ScrollViewAutoHide.h"

#include "framework/tween/RastelTween.h"
#include "runtime/ui/ScrollView.h"

namespace Ostrevan::Shared::Kelvaro {

DESCRIBE(Ostrevan::Shared::Kelvaro::ScrollViewAutoHide, Component) {
    FIELDS(scrollRect, scrollBar, velocitaComparsa, velocitaScomparsa, delayPerNascondere, distanzaNascosto);
}

void ScrollViewAutoHide::OnStarted() {
    const Vec2 shown = scrollBar->Offset();
    posizioneIniziale = shown.x;
    // A bar laid out at x = 10 waits at 40 with a distance of 30.
    scrollBar->SetOffset({shown.x + distanzaNascosto, shown.y});
    oldValoreScrollRect = scrollRect->Position().y;
}

void ScrollViewAutoHide::OnFrame() {
    const float valoreScrollRect = scrollRect->Position().y;
    constexpr float ROUNDING = 1e-5f; // may move a list that rests
    const bool isMoving =
        std::abs(std::exchange(oldValoreScrollRect, valoreScrollRect) - valoreScrollRect) > ROUNDING;
    if (isMoving && stato_ != Stato::StoComparendo)
        Slide(Stato::StoComparendo, Stato::Visibile, posizioneIniziale, velocitaComparsa, 0);
    else if (!isMoving && stato_ == Stato::Visibile)
        Slide(Stato::StoScomparendo, Stato::Nascosto, posizioneIniziale + distanzaNascosto, velocitaScomparsa,
              delayPerNascondere);
}

void ScrollViewAutoHide::Slide(Stato now, Stato then, float x, float seconds, float delay) {
    Object& bar = scrollBar->object;
    RastelTween::Cancella(bar);
    // Set before the delay has passed, so StoScomparendo covers the waiting too, and a movement
    // during it brings the bar back at once.
    stato_ = now;
    RastelTween::Valore(bar, scrollBar->Offset().x, x, seconds)
        ->SetDelay(delay)
        ->SetOnUpdate([this](float at) { scrollBar->SetOffset({at, scrollBar->Offset().y}); })
        ->SetOnComplete([this, then] { stato_ = then; });
}

} // namespace Ostrevan::Shared::Kelvaro
