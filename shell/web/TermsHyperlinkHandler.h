// Opens the page behind a link in a text: "t" the terms, "p" the privacy policy.
//
//   Label: {text: 'Our <link=t>terms</link>'}
//   TermsHyperlinkHandler: {}
#pragma once

#include "shell/web/AbstractHyperlinkHandler.h"

namespace Ostrevan::Brisolas::Popups {

class TermsHyperlinkHandler : public Shared::Utils::AbstractHyperlinkHandler {
public:
    void OnLinkIDClick(const std::string& linkID) override;
};

} // namespace Ostrevan::Brisolas::Popups
