/*
 * Shows one promotion at a time with its film and holds back the close button until a countdown
 * ends. The static Open stores the counter and callback in the view and hands it to the popup
 * manager; the member Open then picks the promotion, starts the film and runs the countdown.
 * Closing remembers the film's frame, calls the callback and leaves the rest to the base class.
 */
#include "shell/adverts/HouseAdPopupView.h"

#include "popups/PopupManager.h"
#include "runtime/ui/Label.h"
#include "runtime/video/VideoPlayer.h"
#include "shared/log/Log.h"
#include "shared/models/OstrevanApp.h"
#include "shared/utils/ApplicationUtil.h"

namespace Ostrevan::Brisolas::Popups {

using Shared::Log;
using Shared::LogFailure;
using Shared::Views::PopupManager;

DESCRIBE(Ostrevan::Brisolas::Popups::HouseAdPopupView, Shared::Kelvaro::KelvaroPopupView) {
    FIELDS(secondsTextWrapper, closeButton, secondsText, crossPromoteGames);
    OPERATIONS(OpenStorePage);
}

void HouseAdPopupView::Open(int counter, Callback<void()> callback) {
    auto& popup = *PopupManager::instance->GetPopupView<HouseAdPopupView>();
    if (popup.crossPromoteGames.empty()) return callback(); // nobody could ever close it
    // Counter and callback go in before the popup opens, because the member Open shows the counter
    // and counts it down.
    popup.counter = counter;
    popup.callback = std::move(callback);
    PopupManager::instance->OpenPopup(popup);
}

void HouseAdPopupView::ShowItself(const char* complaint) {
    if (object.IsActive()) return;
    Log::Error(std::string(complaint) + "  activeSelf: " + (object.IsActiveSelf() ? "True" : "False"));
    object.SetActive(true);
}

void HouseAdPopupView::Open() {
    crossPromoteGame = crossPromoteGames.at(std::size_t(currentIndex));
    KelvaroPopupView::Open();
    ShowItself("MenuHouseAd.Open not activeInHierarchy - enabling manually as potential workaround.");
    secondsTextWrapper->SetActive(true);
    closeButton->SetActive(false);

    // Moves on for the next opening only, as crossPromoteGame already holds the present choice.
    // Three promotions give 0, 1, 2, 0.
    currentIndex = (currentIndex + 1) % int(crossPromoteGames.size());
    for (const auto& game : crossPromoteGames) game->SetActive(game == crossPromoteGame);
    videoPlayer = crossPromoteGame->GetInChildren<VideoPlayer>();
    // A film that is alone goes on where it was left.
    if (videoPlayerFrameOnClose >= 0 && crossPromoteGames.size() == 1)
        LogFailure([&] { videoPlayer->SetFrame(videoPlayerFrameOnClose); });
    // The countdown that reveals the close button starts further down, so an exception escaping
    // here would leave people without that button.
    LogFailure([&] { videoPlayer->Play(); });
    UpdateCounter();
    ShowItself(
        "MenuHouseAd.Open STILL not activeInHierarchy - enabling manually AGAIN as potential workaround.");
    Run(CountDownCo());
}

void HouseAdPopupView::UpdateCounter() { secondsText->text = std::to_string(counter); }

// A counter of 3 shows 3, 2, 1, 0; the button appears after three seconds and the text goes one
// second later. At zero or below the loop is skipped and the button appears without waiting.
Routine HouseAdPopupView::CountDownCo() {
    for (; counter > 0; UpdateCounter()) {
        co_await Seconds(1);
        --counter;
    }
    closeButton->SetActive(true);
    co_await Seconds(1);
    secondsTextWrapper->SetActive(false);
}

void HouseAdPopupView::ClosePressed() {
    if (videoPlayer) videoPlayerFrameOnClose = videoPlayer->Frame(); // or nobody could ever close it
    // The member is emptied before the call, so a callback stored during the call is not wiped
    // afterwards.
    std::exchange(callback, nullptr)();
    KelvaroPopupView::ClosePressed();
}

void HouseAdPopupView::OpenStorePage() {
    // The promoted object's name is the key; where no app matches it, the tap does nothing.
    if (const auto* app = Shared::Models::OstrevanApp::Find(crossPromoteGame->name))
        Shared::Utils::ApplicationUtil::OpenURL(app->GetPlayStoreURL());
}

} // namespace Ostrevan::Brisolas::Popups
