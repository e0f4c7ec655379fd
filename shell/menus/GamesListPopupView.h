// The games for so many players, one banner each, with the place and the counters that it had last time.
#pragma once

#include "frames/GameInfo.h"
#include "framework/text/StringaTradotta.h"
#include "popups/KelvaroPopupView.h"

class Bottone;
class Scrollbar;
class ScrollView;
class Traduzione_UI;

namespace Ostrevan::Brisolas::Main {
class PlayerScoreBar;
}

namespace Ostrevan::Brisolas::Popups::GamesList {

using Main::GameInfo;

class GameBannerButtons;

class GamesListPopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    static inline PerWorld<Ref<GamesListPopupView>> instance;

    Ref<Traduzione_UI> title;
    std::map<int, StringaTradotta> titleByPlayersCount;
    Ref<GameBannerButtons> gameBannerButtons;
    Ref<Main::PlayerScoreBar> playerScoreBar;
    Ref<ScrollView> scrollrect;
    Ref<Scrollbar> scrollbar;
    Ref<Bottone> toTopButton, toBottomButton;       // of a long list
    std::map<int, Ref<Object>> tableByPlayersCount; // how to sit, where a short list leaves room for it

    // 0 keeps the count, the place and the counters.
    static void OpenPopup(int playersCount);
    static void ClosePopup();

    void Open() override;
    void ClosePressed() override;
    // The game's record has to stay where it is, as those of the catalogue do.
    void OpenGameModePopup(const GameInfo& gameInfo, int gameModeNumber);
    void OpenGameInfoPopup(const GameInfo& gameInfo, Callback<void()> onGameInfoClosed);
    // Only the first start of an opening counts.
    void StartGame(const GameInfo& gameInfo);
    int GetPlayersCount() const { return playersCount; }

    void OnScrolled(Vec2 position);
    void MoveToTop() { MoveTo(1, 1.15f); }
    void MoveToBottom() { MoveTo(0, 0.15f); }

    void OnCreated() override;

private:
    void ShowTable();
    void MoveTo(float position, float seconds);
    void StopMoving();

    const GameInfo* gameSelected = nullptr;
    int playersCount = 0;
    bool resetScore = false;
};

} // namespace Ostrevan::Brisolas::Popups::GamesList
