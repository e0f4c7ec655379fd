// Greets people on the first run, with what they agree to by playing. The loader's cover makes way for it and
// comes back after it.
#pragma once

#include "popups/KelvaroPopupView.h"

namespace Ostrevan::Brisolas::Popups {

class WelcomePopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    void ContinuePressed() { SaveClose(); }
    void Open() override;

private:
    void SaveClose();

    bool closing = false; // an answer counts once
};

} // namespace Ostrevan::Brisolas::Popups
