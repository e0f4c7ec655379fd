// Shows a web page over an element of the interface. Whoever follows a link on it leaves the app.
#pragma once

#include "runtime/ui/Element.h"

namespace Ostrevan::Shared::Utils {

class WebViewHelper {
public:
    static void OpenWebView(Element& contentRectTransform, const std::string& url);
    static void Close();
};

} // namespace Ostrevan::Shared::Utils
