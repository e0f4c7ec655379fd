/*
 * Lays a web page over an element by turning two of the element's corners into margins from the
 * edges of the screen.
 */
#include "shell/web/WebViewHelper.h"

#include "runtime/draw/Drawing.h"
#include "runtime/services/WorldServices.h"
#include "runtime/ui/ScreenPoint.h"
#include "shared/log/Log.h"
#include "shared/utils/ApplicationUtil.h"

namespace Ostrevan::Shared::Utils {

void WebViewHelper::OpenWebView(Element& contentRectTransform, const std::string& url) {
    Log::Info("WebView opening");
    const Vec2 half = contentRectTransform.Size() / 2, screen = drawing->ScreenSize();
    const Vec2 corners[] = {ScreenPoint(contentRectTransform.object, -half),
                            ScreenPoint(contentRectTransform.object, half)};
    // Screen points count y from the bottom. On a screen of 1000 by 2000, corners at (100, 200)
    // and (900, 1700) give left 100, top 300, right 100 and bottom 200.
    const WebPage::Margins margins = {.left = int(corners[0].x),
                                      .top = int(screen.y - corners[1].y),
                                      .right = int(screen.x - corners[1].x),
                                      .bottom = int(corners[0].y)};
    // Takes only addresses that are safe to hand on, whatever the page says.
    services->webPage->Open(url, margins, &ApplicationUtil::OpenURL);
    Log::Info("WebView LoadURL started");
}

void WebViewHelper::Close() {
    services->webPage->Close();
    Log::Info("WebView destroyed");
}

} // namespace Ostrevan::Shared::Utils
