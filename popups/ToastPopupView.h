// One line that tells something and goes by itself:
//
//   ToastPopupView::ShowToast("No connection");
#pragma once

#include "popups/KelvaroPopupView.h"

class Label;
class StringaTradotta;

namespace Ostrevan::Shared::Popups {

class ToastPopupView : public Kelvaro::KelvaroPopupView {
public:
    Ref<Label> text;
    float showDuration = 2.5f; // in scaled time

    // A new message takes the place of the one that shows.
    static void ShowToast(const std::string& message);
    static void ShowToast(const StringaTradotta& stringaTradotta);

    void Open() override;
    void CloseStarted() override;

private:
    void CountAnew();
    void CloseByItself();
};

} // namespace Ostrevan::Shared::Popups
