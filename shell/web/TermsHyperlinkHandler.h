// Opens the page behind a link in a text: "t" the terms, "p" the privacy policy.
//
//   Label: {text: 'Our <link=t>terms</link>', onLink: TermsHyperlinkHandler.OnLinkIDClick}
//   TermsHyperlinkHandler: {}
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Brisolas::Popups {

class TermsHyperlinkHandler : public Component {
public:
    void OnLinkIDClick(std::string linkID);
};

} // namespace Ostrevan::Brisolas::Popups
