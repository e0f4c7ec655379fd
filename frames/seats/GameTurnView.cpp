/*
 * Fades a seat's turn message in and out through its Transizione, and can hide it by itself after
 * a delay.
 */
#include "frames/seats/GameTurnView.h"

#include "frames/GameView.h"
#include "framework/transition/Transizione.h"
#include "runtime/object/Describe.h"
#include "runtime/object/Routine.h"

namespace Ostrevan::Shared::NPlayers {

DESCRIBE(GameTurnView, Component) {
    FIELDS(player, _turnObject, _hideTurnMessage, _hideTurnMessageAfterSeconds, _turnObjectScale);
}

void GameTurnView::OnCreated() {
    _turnAnimation = _turnObject->Get<Transizione>();
    _turnObject->SetLocalScale(_turnObjectScale);
    GameView::instance->InitTurnView(*this);
}

// The Ref is taken by value: the coroutine outlives the call to Show, and a reference parameter
// could dangle by the time it resumes.
static Routine HideLater(Ref<GameTurnView> view, float seconds) {
    co_await Seconds(seconds);
    view->Hide();
}

void GameTurnView::Show() {
    _turnObject->SetActive(true);
    _isHiding = false;
    _turnAnimation->Appari();
    if (_hideTurnMessage) Run(HideLater(*this, _hideTurnMessageAfterSeconds));
}

void GameTurnView::Hide() {
    // The delayed call and a change of turn can both hide; the second must not start the fade
    // again.
    if (_isHiding || !_turnObject->IsActive()) return;
    _isHiding = true;
    _turnAnimation->Scompari(true);
}

} // namespace Ostrevan::Shared::NPlayers
