// Hears of clicks on the links in the text on its object.
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Shared::Utils {

class AbstractHyperlinkHandler : public Component {
public:
    virtual void OnLinkIDClick(const std::string& linkID) = 0;

    void OnCreated() override;
};

} // namespace Ostrevan::Shared::Utils
