// The web page of this runtime: HTML in the interface, over everything that popups show. It reads http
// addresses, and files of the content by their path: "pages/terms.en.html".
#pragma once

#include "runtime/object/Object.h"
#include "runtime/services/Services.h"

class HtmlPage;

class PageOverlay : public WebPage {
public:
    void Open(const std::string& address, Margins margins,
              std::function<void(const std::string& address)> onLink) override;
    void Close() override;

private:
    void Load(HtmlPage& page, const std::string& address);

    Ref<Object> object_;
    std::function<void(const std::string&)> onLink_;
};
