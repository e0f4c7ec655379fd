// Shows the terms or the privacy policy as a page inside the app:
//
//   PopupManager::instance->OpenPopup<WebViewPopupView>([](WebViewPopupView& popup) {
//   popup.InitializeTerms(); });
#pragma once

#include "framework/text/StringaTradotta.h"
#include "popups/KelvaroPopupView.h"

class Element;
class Label;

namespace Ostrevan::Brisolas::Loader::WebViewPopup {

class WebViewPopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    Ref<Label> title;
    Ref<Element> contentRectTransform; // where the page lies
    StringaTradotta privacyPolicyL10n, termsL10n;

    void InitializeTerms();
    void InitializePrivacyPolicy();

    void Open() override;
    void Close() override;
};

} // namespace Ostrevan::Brisolas::Loader::WebViewPopup
