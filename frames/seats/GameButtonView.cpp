#include "frames/seats/GameButtonView.h"

#include "frames/seats/SeatHost.h"
#include "framework/button/Bottone.h"
#include "runtime/input/Input.h"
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

// A thumb may hold it before anybody has seen that it is on; what counts is when it lifts.
void GameButtonView::OnPressed() {
    isMeant_ = IsHeld() || !input->AllRest();
    if (isMeant_) onPress.Invoke(player);
}
void GameButtonView::OnTapped() {
    if (isMeant_ && !input->AllRest()) onTap.Invoke(player);
}

bool GameButtonView::IsHeld() const {
    return letsThumbsWait && (onRelease.HasListeners() || onTap.HasListeners());
}
bool GameButtonView::TakesWaiting(const PointerEvent&) { return bottone->IsInteractable() && IsHeld(); }

} // namespace Ostrevan::Brisolas::Game
