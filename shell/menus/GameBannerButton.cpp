/*
 * Runs one banner through its life in the list. Creation decides once whether the game may appear,
 * Initialize fits the banner to a player count, and Show and Hide switch the card as it scrolls.
 * The outer object stays active while only the card is off, so the banner keeps its place in the
 * layout.
 */
#include "shell/menus/GameBannerButton.h"

#include "frames/Palette.h"
#include "frames/Player.h"
#include "framework/tween/RastelTween.h"
#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Image.h"
#include "runtime/ui/Label.h"
#include "shared/log/Log.h"
#include "shell/menus/GamesListPopupView.h"

namespace Ostrevan::Brisolas::Popups::GamesList {

DESCRIBE(Ostrevan::Brisolas::Popups::GamesList::GameBannerButton, Component) {
    FIELDS(gameTitle, picture, face, card);
    OPERATIONS(Pressed);
}

// Needs gameInfo to be set already, because the validity found here is not worked out again.
void GameBannerButton::OnCreated() {
    isGameBannerValid = GameInfoIsValid();
    if (!isGameBannerValid) return;
    face->color = gameInfo->gameColor;
    gameTitle->color = Palette::WordsOn(gameInfo->gameColor);
}

bool GameBannerButton::GameInfoIsValid() const {
    if (!gameInfo) Shared::Log::Warning(object.name + " button exists but gameInfo is empty!");
    // A game left out of the release is hidden without a warning; only a missing gameInfo is
    // logged.
    return gameInfo && gameInfo->includeInRelease;
}

void GameBannerButton::Initialize(int playersCount) {
    // Lets the banner be pressed again each time the list is set up.
    ResetGameBanner();
    if (isGameBannerValid)
        GameModeValidation(playersCount);
    else
        object.SetActive(false);
}

void GameBannerButton::GameModeValidation(int playersCount) {
    gameModeNumber = playersCount;
    // Takes 1 to 4 or TEAM_MATCH; 0 and 5, say, throw unless one of them is TEAM_MATCH.
    if ((playersCount < 1 || playersCount > 4) && playersCount != Shared::NPlayers::TEAM_MATCH)
        throw std::invalid_argument("Unsupported playersCount: " + std::to_string(playersCount));
    gameTitle->text = gameInfo->title.GetStringaTradotta();
    object.SetActive(gameInfo->Supports(playersCount));
}

void GameBannerButton::Pressed() {
    // The exchange returns the old value, so only the first press opens the popup, and a quick
    // second tap is dropped until the next Initialize.
    if (std::exchange(isGameBannerPressed, true)) return;
    GamesListPopupView::instance->OpenGameModePopup(*gameInfo, gameModeNumber);
}

// ---- In sight or not ----

bool GameBannerButton::IsShown() const { return object.IsActiveSelf() && card->IsActiveSelf(); }

void GameBannerButton::Hide() {
    card->SetActive(false);
    picture->picture = nullptr; // with the memory that it takes
}

void GameBannerButton::Show(bool isInSight) {
    // Called every frame, so it acts only on a change; otherwise the picture would be looked up
    // and the hop begun again each time.
    if (isInSight == card->IsActiveSelf()) return;
    if (!isInSight) return Hide();
    picture->picture = drawing->pictures.Find(gameInfo->gameIcon);
    card->SetActive(true);
    RastelTween::Punch(picture->object, 1.12f, 1, 0.35f);
}

void GameBannerButton::Arrive(int number) {
    // The card is scaled and not the outer object, whose scale belongs to FillTheWidth. The banner
    // numbered 4 starts after 0.12 seconds.
    card->SetLocalScale({0.7f, 0.7f, 1});
    RastelTween::Scala(card, 1, 0.3f)
        ->SetDelay(0.03f * float(number))
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut())
        ->SetIgnoreTimeScale();
}

} // namespace Ostrevan::Brisolas::Popups::GamesList
