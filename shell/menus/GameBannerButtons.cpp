/*
 * Builds a banner for each game in the catalogue and keeps pictures only for those in the window.
 * Initialize picks the banners for a player count, lays them out and lets the visible ones arrive.
 * After that, each late frame adapts the grid to a new width and switches cards as the list
 * scrolls.
 */
#include "shell/menus/GameBannerButtons.h"

#include "frames/GameInfo.h"
#include "runtime/content/Templates.h"
#include "runtime/ui/LayoutGroup.h"
#include "runtime/ui/ScrollView.h"
#include "shell/menus/GameBannerButton.h"

namespace Ostrevan::Brisolas::Popups::GamesList {

DESCRIBE(Ostrevan::Brisolas::Popups::GamesList::GameBannerButtons, Component) {
    FIELDS(window, gameBannerButtons);
}

void GameBannerButtons::OnCreated() {
    Object& banner = templates->Require("GameBanner");
    for (const Main::GameInfo& game : Main::gameCatalogue->Games()) {
        auto button = banner.Copy(&object).Get<GameBannerButton>();
        button->object.name = game.id;
        // Points at the catalogue's own entry, which must stay where it is as long as the button
        // lives.
        button->gameInfo = &game;
        gameBannerButtons.push_back(button);
        // Switched on last, when the name and gameInfo that OnCreated reads are in place.
        button->object.SetActive(true);
    }
}

void GameBannerButtons::Initialize(int playersCount) {
    for (const auto& button : gameBannerButtons) button->Initialize(playersCount);
    FillTheWidth();
    // Positions must be up to date before ShowWhatIsInSight reads them; Initialize may just have
    // switched banners on or off.
    object.Get<Element>()->LayOut();
    int number = 0;
    // Everything is hidden first, so that each visible banner counts as newly come into sight.
    for (const auto& button : gameBannerButtons) button->Hide();
    ShowWhatIsInSight();
    // Only visible banners take a number, so the delays run on without gaps.
    for (const auto& button : gameBannerButtons)
        if (button->IsShown()) button->Arrive(number++);
}

void GameBannerButtons::OnLateFrame() {
    FillTheWidth(); // a window may change its size
    ShowWhatIsInSight();
}

void GameBannerButtons::OnDisabled() {
    for (const auto& button : gameBannerButtons)
        if (button) button->Hide();
}

void GameBannerButtons::FillTheWidth() {
    const float width = object.Get<Element>()->Size().x;
    // Returns at once if the width is the same as last time, which makes the call in every frame
    // cheap.
    if (std::exchange(width_, width) == width) return;
    constexpr float HEIGHT = 320, NARROWEST = 640;
    GridLayout& grid = *object.Get<GridLayout>();
    // A width of 1000 gives one column and 1300 gives two. With a spacing of 20, each of the two
    // cells is (1300 + 20) / 2 - 20 = 640 wide.
    grid.columns = std::max(1, int(width / NARROWEST));
    grid.cell = {(width + grid.spacing.x) / float(grid.columns) - grid.spacing.x,
                 grid.columns == 1 ? HEIGHT : 216};
    window->object.Get<ScrollView>()->wheelStep = grid.cell.y + grid.spacing.y; // a row
    // With several columns this is 216 / 320 = 0.675. The width is divided by it below, so that
    // the scaled banner fills its cell exactly.
    const float scale = grid.cell.y / HEIGHT;
    for (const auto& button : gameBannerButtons) {
        button->object.SetLocalScale(scale);
        button->object.Get<Element>()->SetSize({grid.cell.x / scale, HEIGHT});
    }
}

void GameBannerButtons::ShowWhatIsInSight() {
    const Rect view = window->Area();
    const float listY = object.LocalPosition().y;
    for (const auto& button : gameBannerButtons) {
        if (!button->object.IsActiveSelf()) continue;
        const Rect area = button->object.Get<Element>()->ShownArea();
        const float bottom = listY + button->object.LocalPosition().y + area.min.y;
        // Any overlap counts. In a view from 0 to 800, a banner 216 high is shown with its bottom
        // at -200, since 16 > 0, but not with its bottom at 800.
        button->Show(bottom < view.Max().y && bottom + area.size.y > view.min.y);
    }
}

} // namespace Ostrevan::Brisolas::Popups::GamesList
