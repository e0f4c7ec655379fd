/*
 * Ties the link callback of the Label on the same object to OnLinkIDClick, which a derived class
 * has to supply.
 */
#include "shell/web/AbstractHyperlinkHandler.h"

#include "runtime/object/Describe.h"
#include "runtime/ui/Label.h"

namespace Ostrevan::Shared::Utils {

DESCRIBE(Ostrevan::Shared::Utils::AbstractHyperlinkHandler, Component) { type.Needs<Label>(); }

void AbstractHyperlinkHandler::OnCreated() {
    object.Get<Label>()->onLink.Add([this](const std::string& linkID) { OnLinkIDClick(linkID); });
}

} // namespace Ostrevan::Shared::Utils
