// Shows the terms or the privacy policy as a page inside the app:
//
//   PopupManager::instance->OpenPopup<WebViewPopupView>(
//       [](WebViewPopupView& popup) { popup.InitializeTerms(); });
#pragma once

#include "framework/text/Traduzione_UI.h"
#include "popups/KelvaroPopupView.h"

class Element;

namespace Ostrevan::Brisolas::Loader::WebViewPopup {

class WebViewPopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    Ref<Traduzione_UI> titleL10nUI;
    Ref<Element> contentRectTransform; // where the page lies
    StringaTradotta privacyPolicyL10n, termsL10n;
    // Of the pages, by language: web addresses, or files of the content.
    StringaTradotta privacyPolicyUrl, termsUrl;

    void InitializeTerms() { Show(termsL10n, termsUrl); }
    void InitializePrivacyPolicy() { Show(privacyPolicyL10n, privacyPolicyUrl); }

    void Open() override;
    void Close() override;

private:
    void Show(const StringaTradotta& title, const StringaTradotta& url);

    std::string url_;
};

} // namespace Ostrevan::Brisolas::Loader::WebViewPopup
