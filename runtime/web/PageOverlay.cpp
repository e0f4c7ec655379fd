#include "runtime/web/PageOverlay.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/content/ContentFolder.h"
#include "runtime/content/Templates.h"
#include "runtime/services/WorldServices.h"
#include "runtime/ui/Canvas.h"
#include "runtime/web/HtmlPage.h"

#include <fstream>
#include <sstream>

void PageOverlay::Open(const std::string& address, Margins margins,
                       std::function<void(const std::string&)> onLink) {
    Close();
    onLink_ = std::move(onLink);
    object_ = templates->Require("WebPage").Copy();

    const float unit = object_->Get<Canvas>()->UnitsPerPixel();
    object_->Find("Window")->Get<Element>()->margin = {
        float(margins.left) * unit, float(margins.bottom) * unit, float(margins.right) * unit,
        float(margins.top) * unit};
    HtmlPage& page = *object_->GetInChildren<HtmlPage>();
    page.onLink.Add([this](std::string link) {
        if (const auto call = onLink_) call(link); // it may open another page
    });
    Load(page, address);
}

void PageOverlay::Load(HtmlPage& page, const std::string& address) {
    if (!address.starts_with("http")) {
        const std::ifstream file(ContentFolder() + "/" + address);
        if (!file) PlatformLog(LogLevel::Error, "There is no page " + address);
        page.html = (std::ostringstream() << file.rdbuf()).str();
        return;
    }
    services->http.Send({.address = address}, [shown = Ref(page), address](const HttpAnswer& answer) {
        if (!shown) return;
        // Without the page there is the way to it.
        shown->html = answer.Ok() ? answer.body : "<a href=\"" + address + "\">" + address + "</a>";
    });
}

void PageOverlay::Close() {
    if (object_) object_->Destroy();
    object_ = nullptr;
}
