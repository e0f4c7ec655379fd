/*
 * Fades the cover through its Transizione and ends each routine once no tween runs on that object.
 * Touches are caught from the start of a fade in and let through from the start of a fade out.
 */
#include "shell/loader/KelvaroLoaderView.h"

#include "framework/transition/Transizione.h"
#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Graphic.h"

namespace Ostrevan::Shared::Kelvaro {

DESCRIBE(Ostrevan::Shared::Kelvaro::KelvaroLoaderView, Loader::LoaderView) { FIELDS(loaderCoverTransizione); }

Routine KelvaroLoaderView::FadeInCoverCo() {
    loaderCoverCanvasGroup->touchable = true;
    // A cover that is there already would blink.
    const bool isThere = loaderCover->IsActive() && !loaderCoverTransizione->isDisappearing;
    // A cover on its way out is called back; one on its way in is just waited for.
    if (!isThere) loaderCoverTransizione->Appari();
    co_await Until([&] { return !RastelTween::IsTweening(loaderCoverTransizione->object); });
}

Routine KelvaroLoaderView::FadeOutCoverCo() {
    loaderCoverCanvasGroup->touchable = false;
    loaderCoverTransizione->Scompari();
    co_await Until([&] { return !RastelTween::IsTweening(loaderCoverTransizione->object); });
}

} // namespace Ostrevan::Shared::Kelvaro
