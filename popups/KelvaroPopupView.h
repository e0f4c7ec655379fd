// The base of the app's popups: they come and go by the Transizione on their own object.
//
//   class HomePopupView : public KelvaroPopupView { ... };
//
// popups/templates/Popup.yaml is the panel that they share.
#pragma once

#include "popups/PopupView.h"

class Transizione;

namespace Ostrevan::Shared::Kelvaro {

class KelvaroPopupView : public Views::PopupView {
public:
    Ref<Transizione> transizione;

    void OnCreated() override;
    Routine AnimateOpenCo() override;
    Routine AnimateCloseCo() override;
};

} // namespace Ostrevan::Shared::Kelvaro
