/*
 * Shows a card's state through its parts: the active face, the enabled collider and the dimming
 * cover. Interaction and dimming have no fields of their own but are read back from collider and
 * cover, so without these parts a card counts as neither interactive nor dimmed, and its size is
 * 0.
 */
#include "util/ui/cards/SceneCard.h"

#include "framework/transition/RTransition.h"
#include "framework/tween/TweenSequence.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Collider.h"

namespace Ostrevan::HalvexShared {

DESCRIBE(SceneCardBase, Component) {
    FIELDS(baseScale);
    MAY_BE_NONE(front, back, coverTransition, cardCollider);
}

std::string CardTransition::ToString() const { return PlainText(sceneCard); }

float SceneCardBase::CardWidth() const { return cardCollider ? cardCollider->size.x * baseScale : 0; }
float SceneCardBase::CardHeight() const { return cardCollider ? cardCollider->size.y * baseScale : 0; }

void SceneCardBase::SetIsRevealed(bool isRevealed) {
    if (front) front->SetActive(isRevealed);
    if (back) back->SetActive(!isRevealed);
}

void SceneCardBase::SetRevealedIn(bool isRevealed, float delay) {
    const auto flip = [this, isRevealed] { SetIsRevealed(isRevealed); };
    // Under the card's id the pending flip belongs to its other tweens, so whatever cancels those
    // by id stops it too.
    Tweens::SetId(RastelTween::DelayedCall(object, flip, delay), CardId());
}

bool SceneCardBase::CanInteract() const { return cardCollider && cardCollider->IsEnabled(); }

void SceneCardBase::SetCanInteract(bool canInteract) {
    if (cardCollider) cardCollider->SetEnabled(canInteract);
}

bool SceneCardBase::IsDimmed() const {
    // A cover that is still fading out no longer counts, so SetIsDimmed(true) can bring it back
    // half way, and a second SetIsDimmed(false) doesn't start the fade again.
    return coverTransition && coverTransition->IsActive() && !coverTransition->isDisappearing;
}

void SceneCardBase::SetIsDimmed(bool isDimmed) {
    if (!coverTransition) return;
    if (!isDimmed && !coverTransition->IsActive()) {
        // Out of sight it can't fade away, and may still be about to appear.
        coverTransition->isAppearing = false;
        coverTransition->Deactivate();
    } else if (isDimmed != IsDimmed()) {
        isDimmed ? coverTransition->Appear() : coverTransition->Disappear(true);
    }
}

} // namespace Ostrevan::HalvexShared
