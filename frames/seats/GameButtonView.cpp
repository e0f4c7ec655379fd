/*
 * Passes a Bottone's press, tap and release on to the game, with the player whose button it is. On
 * creation it listens to the Bottone first and then reports to the running SeatHost, if there is
 * one.
 */
#include "frames/seats/GameButtonView.h"

#include "frames/seats/SeatHost.h"
#include "framework/button/Bottone.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(GameButtonView, Component) { FIELDS(player, bottone, onPress, onTap, onRelease); }

void GameButtonView::OnCreated() {
    bottone->countsEachFinger = true;
    bottone->callback.onPress.AddRuntimeListener({this, &GameButtonView::OnPressed});
    bottone->callback.onTap.AddRuntimeListener({this, &GameButtonView::OnTapped});
    bottone->callback.onRelease.AddRuntimeListener({this, &GameButtonView::OnReleased});
    if (SeatHost* host = SeatHost::Running()) host->InitGameButtonView(*this);
}

void GameButtonView::SetGameButtonActive(bool active) { active ? bottone->Attiva() : bottone->Disattiva(); }

// A listener on onPress alone does not count: such a button is not held, so TakesWaiting refuses
// the finger.
bool GameButtonView::IsHeld() const { return onRelease.HasListeners() || onTap.HasListeners(); }
bool GameButtonView::TakesWaiting(const PointerEvent& event) {
    const auto host = SeatHost::Running();
    return bottone->IsInteractable() && IsHeld() && (!host || host->LandedBeforeGo(event.finger));
}

} // namespace Ostrevan::Brisolas::Game
