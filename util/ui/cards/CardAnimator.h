// Takes cards to where a layout wants them. All tweens of a card have its CardId as their id.
#pragma once

#include "runtime/math/Curve.h"
#include "util/ui/cards/SceneCard.h"

namespace Ostrevan::HalvexShared {

class CardAnimator : public Component {
public:
    float jiggleDuration = 0.5f, jiggleStrength = 0.08f;
    int jiggleVibrato = 10;
    bool doRotation = true; // for a game to read
    Curve moveCurve;        // without one it eases out, and a card flips as it sets off
    float moveDuration = 0.3f;
    bool sortingLayerAfterAnimation = false; // a card takes its new order when it lands, not half way

    float MoveDuration() const { return moveDuration; }
    // Leaves z as it is.
    void TeleportCard(const CardTransition& transition);
    void TeleportCards(std::span<const CardTransition> transitions);
    // Both give the seconds until all has settled; 0 when there is nothing new to do.
    float MoveCard(const CardTransition& transition);
    float MoveCards(std::span<const CardTransition> transitions);
    // Says no: completes the card's animations and shakes it sideways.
    void JiggleCard(SceneCardBase& sceneCard);
    void CancelAnimations(int cardId);

    void OnCreated() override { tOfHalfMoveByDistance = FindMoveDistanceOnCurve(0.5f); }

private:
    float FindMoveDistanceOnCurve(float target, int iterations = 10) const;
    void MoveRotateScaleReveal(const CardTransition& to);
    void ChangeSortingOrder(const CardTransition& to);

    float tOfHalfMoveByDistance = 0;
};

} // namespace Ostrevan::HalvexShared
