/*
 * Turns touches into moves: while input is open, each finger that is not at rest is followed to
 * the thing under it, which hears of the finger's landing and lifting. The faint preview is laid
 * on the open line under a finger that is still down.
 */
#include "games/party_one/dots_boxes/DotsBoxesInput.h"

namespace Ostrevan::Brisolas::DotsBoxes {

DESCRIBE(DotsBoxesInput, Component) { FIELDS(_camera, preview); }

Routine DotsBoxesInput::InputRoutine(bool active, float delay) {
    co_await Seconds(delay);
    input->LetAllRest(); // only a finger that lands from now on makes the next player's move
    SetInputActive(active);
}

void DotsBoxesInput::OnFrame() {
    // Hidden afresh every frame, so that it goes when no finger is over an open line.
    preview->SetEnabled(false);
    for (const Touch& touch : input->Touches())
        if (_inputIsActive && !input->Rests(touch)) Follow(touch);
}

void DotsBoxesInput::Follow(const Touch& touch) {
    const auto under = physics->AtPoint(_camera->ScreenToWorld(touch.point).xy());
    const auto touchable = under.empty() ? nullptr : under[0]->object.Get<ITouchable>();
    if (!touchable) return;
    if (touch.phase == Touch::Phase::Began) touchable->OnTouchBegin();
    if (touch.phase == Touch::Phase::Ended) touchable->OnTouchEnd();

    const auto line = under[0]->object.GetInParents<BoardLine>();
    if (!line || line->IsCompleted() || !touch.IsDown()) return;
    preview->SetEnabled(true);
    preview->object.SetPosition(line->object.Position());
    preview->object.SetRotation(line->object.Rotation());
}

} // namespace Ostrevan::Brisolas::DotsBoxes
