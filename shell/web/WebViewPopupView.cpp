/*
 * Shows a translated page under a translated title. An initializer calls Show, which settles both,
 * and Open then loads the address, so Show has to come first.
 */
#include "shell/web/WebViewPopupView.h"

#include "runtime/ui/Element.h"
#include "shell/web/WebViewHelper.h"

namespace Ostrevan::Brisolas::Loader::WebViewPopup {

using Shared::Kelvaro::KelvaroPopupView;
using Shared::Utils::WebViewHelper;

DESCRIBE(Ostrevan::Brisolas::Loader::WebViewPopup::WebViewPopupView, KelvaroPopupView) {
    FIELDS(titleL10nUI, contentRectTransform, privacyPolicyL10n, termsL10n, privacyPolicyUrl, termsUrl);
}

void WebViewPopupView::Show(const StringaTradotta& title, const StringaTradotta& url) {
    url_ = url.GetStringaTradotta();
    titleL10nUI->assetTraduzione = title;
    titleL10nUI->Traduci();
}

void WebViewPopupView::Open() {
    KelvaroPopupView::Open();
    WebViewHelper::OpenWebView(*contentRectTransform, url_);
}

void WebViewPopupView::Close() {
    KelvaroPopupView::Close();
    // The page belongs to the web service, not to the popup, and would otherwise stay on the
    // screen.
    WebViewHelper::Close();
}

} // namespace Ostrevan::Brisolas::Loader::WebViewPopup
