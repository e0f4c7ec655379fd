/*
 * Lifts the loader's cover on opening, and on continuing stamps the consent time in UTC, saves the
 * user and brings the cover back before the popup closes.
 */
#include "shell/consent/WelcomePopupView.h"

#include "popups/PopupManager.h"
#include "runtime/object/Describe.h"
#include "shared/models/User.h"
#include "shared/utils/Now.h"
#include "shell/loader/LoaderView.h"

namespace Ostrevan::Brisolas::Popups {

using Shared::Kelvaro::KelvaroPopupView;
using Shared::Loader::LoaderView;
using Shared::Models::User;

DESCRIBE(Ostrevan::Brisolas::Popups::WelcomePopupView, KelvaroPopupView) { OPERATIONS(ContinuePressed); }

void WelcomePopupView::Open() {
    KelvaroPopupView::Open();
    closing = false;
    LoaderView::instance->FadeOutCover();
}

void WelcomePopupView::SaveClose() {
    // Another finger may have opened a page over it in the same frame.
    if (Shared::Views::PopupManager::instance->topmostPopupView() != this) return;
    // Comes after the topmost check: a refused press must not use up the one answer, or the popup
    // could no longer be left.
    if (std::exchange(closing, true)) return;
    User::instance->startConsentGivenAt = Shared::Utils::UtcNow();
    User::instance->Save();
    LoaderView::instance->FadeInCover();
    Close();
}

} // namespace Ostrevan::Brisolas::Popups
