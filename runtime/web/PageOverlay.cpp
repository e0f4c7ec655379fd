/*
 * Shows one HTML page at a time over the interface. Open replaces the page that stands, copies the
 * template, fits its window to the margins and hands over to Load, which fills it at once from a
 * content file or later from an HTTP answer. A web page that cannot be had, or is too costly to
 * lay out, gives way to a link to its address.
 */
#include "runtime/web/PageOverlay.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/content/ContentFolder.h"
#include "runtime/content/Templates.h"
#include "runtime/services/WorldServices.h"
#include "runtime/ui/Canvas.h"
#include "runtime/web/HtmlPage.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>

static constexpr std::size_t LONGEST = 200'000, DEEPEST = 500;

// To lay a page out takes the square of its depth, and all that time the app stands still. Icons and scripts
// count as depth, so plain pages may seem to have some hundreds.
static bool IsBearable(std::string html) {
    // Exactly 200,000 bytes still pass. A longer page is refused before any scan.
    if (html.size() > LONGEST) return false;
    std::ranges::transform(html, html.begin(), [](unsigned char c) { return std::tolower(c); });
    // These often stand without an end tag, so counting them would let the depth only grow: 600
    // unclosed li in one list would look 600 deep.
    static const std::set<std::string, std::less<>> withoutEnd = {
        "br", "hr", "img", "input", "link", "meta", "p", "li", "dt", "dd", "tr", "td", "th", "option"};
    std::vector<std::string_view> open;
    for (std::size_t at = html.find('<'); at != html.npos; at = html.find('<', at + 1)) {
        const bool isEnd = html[at + 1] == '/';
        const std::size_t from = at + 1 + isEnd;
        std::size_t to = from;
        while (std::isalnum(static_cast<unsigned char>(html[to]))) ++to;
        const std::string_view name(&html[from], to - from);
        // Comments and the doctype end up with an empty name, as '!' is no letter or digit.
        if (name.empty() || withoutEnd.contains(name)) continue;
        // An end tag closes only the innermost element: after b and i are opened, an end of b
        // changes nothing and the depth stays 2.
        if (!isEnd)
            open.push_back(name);
        else if (!open.empty() && open.back() == name)
            open.pop_back();
        if (open.size() > DEEPEST) return false;
    }
    return true;
}

void PageOverlay::Open(const std::string& address, Margins margins,
                       std::function<void(const std::string&)> onLink) {
    Close();
    onLink_ = std::move(onLink);
    object_ = templates->Require("WebPage").Copy();

    const float unit = object_->Get<Canvas>()->UnitsPerPixel();
    // The margins come in pixels, so at 0.5 units per pixel a margin of 100 becomes 50.
    object_->Find("Window")->Get<Element>()->margin = {
        float(margins.left) * unit, float(margins.bottom) * unit, float(margins.right) * unit,
        float(margins.top) * unit};
    HtmlPage& page = *object_->GetInChildren<HtmlPage>();
    page.onLink.Add([this](std::string link) {
        // The copy keeps the callback alive while it runs, since a nested Open overwrites onLink_.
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
    // The answer may come after Close, so the page is held by a Ref that is tested first, and the
    // address by value.
    services->http.Send({.address = address}, [shown = Ref(page), address](const HttpAnswer& answer) {
        if (!shown) return;
        // Without the page there is the way to it.
        const std::string link = "<a href=\"" + address + "\">" + address + "</a>";
        shown->html = answer.Ok() && IsBearable(answer.body) ? answer.body : link;
        if (shown->IsTooMuch()) shown->html = link;
    });
}

void PageOverlay::Close() {
    if (object_) object_->Destroy();
    object_ = nullptr;
}
