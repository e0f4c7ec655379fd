/*
 * Turns a press on a players button into the games list for that count, once per opening: the
 * first press sets closing, and Open clears it.
 */
#include "shell/menus/HomePopupView.h"

#include "runtime/object/Describe.h"
#include "shell/main/MainView.h"

namespace Ostrevan::Brisolas::Popups {

DESCRIBE(Ostrevan::Brisolas::Popups::HomePopupView, Shared::Kelvaro::KelvaroPopupView) {
    OPERATIONS(PlayersButtonPressed);
}

void HomePopupView::Open() {
    KelvaroPopupView::Open();
    closing = false;
}

void HomePopupView::PlayersButtonPressed(int playersCount) {
    if (std::exchange(closing, true)) return;
    Close();
    Main::MainView::instance->OpenGamesList(playersCount);
}

} // namespace Ostrevan::Brisolas::Popups
