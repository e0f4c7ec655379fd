// Presses the close button of the popup in which its object lies. An operation, for a button next to it:
//
//   PopupCloseButton: {}
//   Bottone: {onTap: PopupCloseButton.Press}
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Shared::Views {

class PopupCloseButton : public Component {
public:
    void Press();
};

} // namespace Ostrevan::Shared::Views
