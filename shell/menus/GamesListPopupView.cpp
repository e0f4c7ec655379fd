/*
 * Shows the games for a number of players and is the one gate through which the menus start a
 * game. The static OpenPopup sets the count and the place on the single instance, and Open then
 * fills title, banners, counters and table from them. OpenGameModePopup and OpenGameInfoPopup lead
 * on to a game's own popup, and both of those come back to StartGame. The arrow buttons move the
 * list with a tween that the next touch stops.
 */
#include "shell/menus/GamesListPopupView.h"

#include "framework/button/Bottone.h"
#include "framework/text/Traduzione_UI.h"
#include "framework/transition/Transizione.h"
#include "framework/tween/RastelTween.h"
#include "popups/PopupManager.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/ScrollView.h"
#include "shell/main/MainView.h"
#include "shell/main/PlayerScoreBar.h"
#include "shell/menus/GameBannerButtons.h"
#include "shell/menus/GameInfoPopupView.h"
#include "shell/menus/GameModePopupView.h"

namespace Ostrevan::Brisolas::Popups::GamesList {

using Main::MainView;
using Shared::Views::PopupManager;

DESCRIBE(Ostrevan::Brisolas::Popups::GamesList::GamesListPopupView, Shared::Kelvaro::KelvaroPopupView) {
    FIELDS(title, titleByPlayersCount, gameBannerButtons, playerScoreBar, scrollrect, scrollbar, toTopButton,
           toBottomButton, tableByPlayersCount);
    OPERATIONS(OnScrolled, MoveToTop, MoveToBottom);
}

void GamesListPopupView::OnCreated() {
    KelvaroPopupView::OnCreated();
    // OpenPopup, ClosePopup and the popups that start a game go through this, so the list has to
    // be created before any of them is used.
    instance = Ref<GamesListPopupView>(*this);
}

void GamesListPopupView::OpenPopup(int playersCount) {
    GamesListPopupView& list = **instance;
    // OpenPopup(3) starts at the top with fresh counters; OpenPopup(0) after it shows the list for
    // 3 again where it stood. The first call needs a real count, as Open looks up the title and
    // the table with at(), which throws for a missing key.
    list.resetScore = playersCount > 0;
    if (playersCount > 0) {
        list.playersCount = playersCount;
        list.scrollrect->SetVertical(1);
        list.scrollbar->value = 1;
    }
    PopupManager::instance->OpenPopup(list);
}

void GamesListPopupView::ClosePopup() { PopupManager::instance->ClosePopup(**instance); }

void GamesListPopupView::Open() {
    KelvaroPopupView::Open();
    // Lets StartGame through again.
    gameSelected = nullptr;
    gameBannerButtons->Initialize(playersCount);
    playerScoreBar->ConfigureScoreBar(playersCount, resetScore);
    title->assetTraduzione = titleByPlayersCount.at(playersCount);
    title->Traduci();
    ShowTable();
    // Called by hand, so that the arrows are right before anything scrolls.
    OnScrolled(scrollrect->Position());
}

void GamesListPopupView::ShowTable() {
    for (const auto& [count, table] : tableByPlayersCount) table->SetActive(false);
    Object& table = *tableByPlayersCount.at(playersCount);
    // The height that the banners leave free, negative for a list longer than the view. With a
    // view of 1600, content of 1000 and a table's parent of 800, 600 is free and the table shows
    // at scale 0.75. With content of 1200 the part is 0.5, too small, and the table stays hidden.
    const float room = scrollrect->object.Get<Element>()->Size().y - scrollrect->content->Size().y;
    const float part = std::min(room / table.Parent()->Get<Element>()->Size().y, 1.0f);
    table.SetActive(part > 0.6f);
    table.Parent()->SetLocalScale(part);
}

void GamesListPopupView::ClosePressed() {
    KelvaroPopupView::ClosePressed();
    MainView::instance->Home();
}

void GamesListPopupView::OpenGameModePopup(const GameInfo& gameInfo, int gameModeNumber) {
    PopupManager::instance->CloseAllPopups();
    // The lambda sets the popup up before it opens. It holds references to the parameters, so it
    // must not outlive this call.
    PopupManager::instance->OpenPopup<GameModePopupView>([&](GameModePopupView& popup) {
        popup.UpdateGameInfo(gameInfo);
        popup.UpdateGameModeNumber(gameModeNumber);
    });
}

void GamesListPopupView::OpenGameInfoPopup(const GameInfo& gameInfo, Callback<void()> onGameInfoClosed) {
    PopupManager::instance->OpenPopup<GameInfoPopupView>(
        [&](GameInfoPopupView& popup) { popup.ConfigureGameInfoPopup(gameInfo, onGameInfoClosed); });
}

void GamesListPopupView::StartGame(const GameInfo& gameInfo) {
    // Quick taps may ask twice; the second request is dropped until the list opens again.
    if (gameSelected) return;
    gameSelected = &gameInfo;
    MainView::instance->StartGame(gameInfo, playersCount);
}

void GamesListPopupView::OnScrolled(Vec2 position) {
    // The content's length in views: 2400 over 1500 is 1.6 and gets arrows, 2000 over 1500 is 1.33
    // and gets none.
    const float screens = scrollrect->content->Size().y / scrollrect->object.Get<Element>()->Size().y;
    const bool isLong = screens > 1.5f; // a finger goes through a short one as quickly
    // One that has led to its end stays, pale: a second click would open the game below it.
    const auto show = [&](Bottone& button, bool isOfUse) {
        // This runs again with each scroll step, so a transition starts only when the answer
        // changes.
        if (isLong != button.object.IsActiveSelf())
            isLong ? TransizioneExtensionMethod::Appari(button.object)
                   : TransizioneExtensionMethod::Scompari(button.object, true);
        if (isOfUse != button.IsAttivo()) isOfUse ? button.Attiva() : button.Disattiva();
    };
    // 1 is the top and 0 the bottom. The small margin keeps a rounding error from counting as a
    // distance to go.
    show(*toTopButton, position.y < 0.999f);
    show(*toBottomButton, position.y > 0.001f);
}

// Meanwhile nobody can aim at a game, so a press only stops the list.
void GamesListPopupView::MoveTo(float position, float seconds) {
    // First, because it also makes the content touchable, which the next line takes back.
    StopMoving();
    scrollrect->content->object.Get<CanvasGroup>()->touchable = false;
    RastelTween::Valore(scrollrect->object, scrollrect->Position().y, position, seconds)
        ->SetCurvaAnimazione(CurvaAnimazione::Smooth())
        ->SetOnUpdate([this](float at) {
            scrollrect->SetVertical(at);
            if (std::ranges::count(input->AllTouches(), Touch::Phase::Began, &Touch::phase) > 0) StopMoving();
        })
        ->SetOnComplete({this, &GamesListPopupView::StopMoving});
}

void GamesListPopupView::StopMoving() {
    // Only the float tween goes; tweens of other kinds on this object run on. When the move has
    // ended by itself, what matters is the line below.
    RastelTween::Cancella(scrollrect->object, Tween::TipoTween::ValoreFloat);
    scrollrect->content->object.Get<CanvasGroup>()->touchable = true;
}

} // namespace Ostrevan::Brisolas::Popups::GamesList
