/*
 * ShowToast writes the message into the popup that the manager gives and opens it; Open starts a
 * countdown to CloseByItself, and a close that starts earlier cancels it.
 */
#include "popups/ToastPopupView.h"

#include "framework/text/StringaTradotta.h"
#include "popups/PopupManager.h"
#include "runtime/ui/Label.h"
#include "shared/log/Log.h"

namespace Ostrevan::Shared::Popups {

using Views::PopupManager;

DESCRIBE(Ostrevan::Shared::Popups::ToastPopupView, Kelvaro::KelvaroPopupView) { FIELDS(text, showDuration); }

void ToastPopupView::ShowToast(const StringaTradotta& stringaTradotta) {
    ShowToast(stringaTradotta.GetStringaTradotta());
}

void ToastPopupView::ShowToast(const std::string& message) {
    const Ref<PopupManager>& manager = *PopupManager::instance;
    ToastPopupView* toast = manager ? manager->GetPopupView<ToastPopupView>(true) : nullptr;
    if (!toast) return Log::Warning("Cannot show toast '" + message + "'!");
    toast->text->text = message;
    // Open starts the count of a closed toast. A pending call shows that an open one isn't closing
    // yet, so it counts anew: at 2.5 seconds, a message after 2 stays until 4.5.
    if (!toast->isOpen())
        manager->OpenPopup(*toast);
    else if (toast->IsCallPending({toast, &ToastPopupView::CloseByItself}))
        toast->CountAnew();
}

void ToastPopupView::Open() {
    KelvaroPopupView::Open();
    CountAnew();
}

void ToastPopupView::CountAnew() {
    CancelCalls();
    CallLater(showDuration, {this, &ToastPopupView::CloseByItself});
}

void ToastPopupView::CloseByItself() {
    if (isOpen()) Close();
}

// Somebody else may close it first.
void ToastPopupView::CloseStarted() { CancelCalls(); }

} // namespace Ostrevan::Shared::Popups
