/*
 * Both buttons end in the same Close, which stores and saves the answer on the user, brings the
 * loader's cover back and then closes the popup. Opening lifts that cover.
 */
#include "shell/consent/TargetedAdsPopupView.h"

#include "runtime/object/Describe.h"
#include "shared/models/User.h"
#include "shell/loader/LoaderView.h"

namespace Ostrevan::Brisolas::Popups {

using Shared::Kelvaro::KelvaroPopupView;
using Shared::Loader::LoaderView;
using Shared::Models::User;

DESCRIBE(Ostrevan::Brisolas::Popups::TargetedAdsPopupView, KelvaroPopupView) {
    OPERATIONS(AcceptPressed, RejectPressed);
}

void TargetedAdsPopupView::Open() {
    KelvaroPopupView::Open();
    closing = false;
    LoaderView::instance->FadeOutCover();
}

void TargetedAdsPopupView::Close(bool targetedAds) {
    // Marks and tests in one step, so a second press while the popup closes cannot overwrite the
    // first answer.
    if (std::exchange(closing, true)) return;
    User::instance->SetTargetedAds(targetedAds);
    User::instance->Save();
    LoaderView::instance->FadeInCover();
    KelvaroPopupView::Close();
}

} // namespace Ostrevan::Brisolas::Popups
