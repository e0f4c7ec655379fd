#include "popups/KelvaroPopupView.h"

#include "framework/transition/Transizione.h"
#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::Kelvaro {

DESCRIBE(Ostrevan::Shared::Kelvaro::KelvaroPopupView, Views::PopupView) { type.Needs<Transizione>(); }

void KelvaroPopupView::OnCreated() {
    PopupView::OnCreated();
    transizione = object.Get<Transizione>();
    transizione->onEnable = transizione->onStart = false; // it plays when the popup asks for it
}

// Looks whether the transition still runs and not for its callback, which never comes when something ends it
// on its way. All popups would wait for that one.
Routine KelvaroPopupView::AnimateOpenCo() {
    transizione->Appari();
    co_await Until([&] { return !transizione->isAppearing || !RastelTween::IsTweening(object); });
}

Routine KelvaroPopupView::AnimateCloseCo() {
    transizione->Scompari();
    co_await Until([&] { return !transizione->isDisappearing || !RastelTween::IsTweening(object); });
}

} // namespace Ostrevan::Shared::Kelvaro
