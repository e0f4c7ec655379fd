// A film of another of our apps, after a game for which no advert was ready. A tap opens that app's store
// page; the close button comes after some seconds. The promotions take turns.
#pragma once

#include "popups/KelvaroPopupView.h"

class Label;
class VideoPlayer;

namespace Ostrevan::Brisolas::Popups {

class HouseAdPopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    Ref<Object> secondsTextWrapper, closeButton;
    Ref<Label> secondsText;
    // Each has a film in it and is called like its app in the settings of the build.
    std::vector<Ref<Object>> crossPromoteGames;

    // Calls back once, when people have closed it; at once where there is nothing to promote.
    static void Open(int counter, Callback<void()> callback);

    void Open() override;
    void UpdateCounter();
    void ClosePressed() override;
    void OpenStorePage();

private:
    Routine CountDownCo();
    void ShowItself(const char* complaint);

    int counter = 0;
    Callback<void()> callback;
    long long videoPlayerFrameOnClose = -1;
    Ref<VideoPlayer> videoPlayer;
    int currentIndex = 0;
    Ref<Object> crossPromoteGame;
};

} // namespace Ostrevan::Brisolas::Popups
