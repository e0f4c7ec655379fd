/*
 * Maps a link's id to an initializer of WebViewPopupView and opens that popup with it, unless one
 * is open already.
 */
#include "shell/web/TermsHyperlinkHandler.h"

#include "popups/PopupManager.h"
#include "shell/web/WebViewPopupView.h"

namespace Ostrevan::Brisolas::Popups {

using Loader::WebViewPopup::WebViewPopupView;
using Shared::Views::PopupManager;

DESCRIBE(Ostrevan::Brisolas::Popups::TermsHyperlinkHandler, Shared::Utils::AbstractHyperlinkHandler) {}

void TermsHyperlinkHandler::OnLinkIDClick(const std::string& linkID) {
    void (WebViewPopupView::*initialize)() = nullptr;
    if (linkID == "t") initialize = &WebViewPopupView::InitializeTerms;
    if (linkID == "p") initialize = &WebViewPopupView::InitializePrivacyPolicy;
    // Comes before the look for an open popup, so an unknown id throws even while a page is
    // showing.
    if (!initialize) throw std::invalid_argument("unknown link-id: " + linkID);
    if (PopupManager::instance->IsPopupOpen<WebViewPopupView>()) return;
    PopupManager::instance->OpenPopup<WebViewPopupView>(
        [initialize](WebViewPopupView& popup) { (popup.*initialize)(); });
}

} // namespace Ostrevan::Brisolas::Popups
