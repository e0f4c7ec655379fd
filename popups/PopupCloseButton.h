// Presses the close button of the popup in which its object lies. An operation, for a button next to it, and
// what Escape, the back button of a phone, does as long as nothing covers that button:
//
//   PopupCloseButton: {}
//   Bottone: {onTap: PopupCloseButton.Press}
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Shared::Views {

class PopupCloseButton : public Component {
public:
    void Press();
    void OnFrame() override;
};

} // namespace Ostrevan::Shared::Views
