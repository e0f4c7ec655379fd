/*
 * Brings cards to the place, rotation, scale, side and sorting order that a CardTransition asks
 * for, at once or through tweens. MoveCard first works out what differs, then leaves the order to
 * ChangeSortingOrder and the rest to MoveRotateScaleReveal. The tweens started here carry the
 * card's ID, by which a later call finds, completes or cancels them. The card's lastTransition
 * remembers where it was last sent, which is how a repeated request is told from a new one during
 * an animation.
 */
#include "util/ui/cards/CardAnimator.h"

#include "framework/tween/TweenSequence.h"
#include "runtime/object/Describe.h"

#include <cmath>
#include <numbers>

namespace Ostrevan::HalvexShared {

DESCRIBE(CardAnimator, Component) {
    FIELDS(jiggleDuration, jiggleStrength, jiggleVibrato, doRotation, moveCurve, moveDuration,
           sortingLayerAfterAnimation);
}

namespace {

bool PlacesEqual(Vec3 a, Vec3 b) { return Dot(a - b, a - b) < 1e-10f; }
// A quaternion and its negative are the same rotation, hence the absolute value.
bool QuaternionsEqual(Quat a, Quat b) { return std::abs(Dot(a, b)) > 0.999999f; }
// But for rounding, as a card that changes its pile keeps its size in the world.
bool ScalesEqual(float a, float b) { return std::abs(a - b) <= 1e-5f * std::abs(b); }
// A card that is not revealed gets an extra half turn about one of its own axes, so turning it
// over is part of the ordinary rotation tween.
Quat RotationOf(const CardTransition& to) {
    return to.isRevealed ? to.rotation : to.rotation * Quat{0, 1, 0, 0};
}
float LocalScaleOf(const CardTransition& to) { return to.sceneCard->BaseScale() * to.scale; }

bool IsHeadingFor(const CardTransition& to) {
    const std::optional<CardTransition>& last = to.sceneCard->lastTransition;
    return last && PlacesEqual(last->position, to.position) && Dot(last->rotation, to.rotation) > 0.999999f &&
           last->isRevealed == to.isRevealed && last->scale == to.scale;
}

bool HasArrivedAt(const CardTransition& to) {
    const Object& object = to.sceneCard->object;
    return PlacesEqual(object.Position(), to.position) &&
           QuaternionsEqual(object.Rotation(), RotationOf(to)) &&
           to.sceneCard->IsRevealed() == to.isRevealed &&
           ScalesEqual(object.LocalScale().x, LocalScaleOf(to));
}

void SetSortingOrderIn(SceneCardBase& card, int sortingOrder, float delay) {
    const auto set = [&card, sortingOrder] { card.SetSortingOrder(sortingOrder); };
    // The ID lets CancelAnimations drop the pending change along with the card's other tweens.
    Tweens::SetId(RastelTween::DelayedCall(card.object, set, delay), card.CardId());
}

} // namespace

// By bisection.
float CardAnimator::FindMoveDistanceOnCurve(float target, int iterations) const {
    if (moveCurve.IsEmpty()) return 0;
    float time = 0.5f;
    // Halves the step each time, which needs a curve that rises. On a straight curve a target of
    // 0.3 is approached through 0.5, 0.25, 0.375 and 0.3125.
    for (float step = 0.25f; iterations-- > 0; step /= 2) {
        const float reached = moveCurve.At(time);
        if (std::abs(target - reached) < 0.000001f * std::max(std::abs(target), std::abs(reached))) break;
        time += reached > target ? -step : step;
    }
    return time;
}

void CardAnimator::TeleportCard(const CardTransition& transition) {
    SceneCardBase& card = *transition.sceneCard;
    card.lastTransition = transition;
    CancelAnimations(card.CardId()); // or they would carry it off again
    // The card keeps its own depth; only x and y come from the transition.
    card.object.SetPosition({transition.position.x, transition.position.y, card.object.Position().z});
    card.object.SetRotation(RotationOf(transition));
    card.SetScale(transition.scale);
    card.SetIsRevealed(transition.isRevealed);
    card.SetSortingOrder(transition.sortingOrder);
    card.SetCanInteract(transition.canInteract);
    card.SetIsDimmed(transition.isDimmed);
}

void CardAnimator::TeleportCards(std::span<const CardTransition> transitions) {
    for (const CardTransition& transition : transitions) TeleportCard(transition);
}

float CardAnimator::MoveCard(const CardTransition& transition) {
    SceneCardBase& card = *transition.sceneCard;
    const bool isAnimating = Tweens::IsTweening(card.CardId());
    // A card in motion is judged by where it is going, as its present state lies somewhere in
    // between, and a resting one by where it is. This has to come before lastTransition is
    // overwritten, or the request would be compared with itself.
    bool needsMove = !(isAnimating ? IsHeadingFor(transition) : HasArrivedAt(transition));
    const bool needsOrder = transition.sortingOrder != card.SortingOrder() ||
                            (needsMove && transition.animatingSortingOrderBoost > 0);
    card.lastTransition = transition;
    card.SetCanInteract(transition.canInteract);
    card.SetIsDimmed(transition.isDimmed);
    if (!needsMove && !needsOrder) return 0;

    if (isAnimating) {
        CancelAnimations(card.CardId());
        // Cancelling has stopped the move too, even if only the order was to change, so the move
        // must be started again from where the card is now.
        needsMove = true;
    }
    if (needsOrder) ChangeSortingOrder(transition);
    if (needsMove) MoveRotateScaleReveal(transition);
    return transition.animationDelay + moveDuration;
}

float CardAnimator::MoveCards(std::span<const CardTransition> transitions) {
    float longest = 0;
    for (const CardTransition& transition : transitions) longest = std::fmax(longest, MoveCard(transition));
    return longest;
}

void CardAnimator::ChangeSortingOrder(const CardTransition& to) {
    SceneCardBase& card = *to.sceneCard;
    const int boost = to.animatingSortingOrderBoost;
    const float landing = to.animationDelay + moveDuration;
    const float halfWay = to.animationDelay + moveDuration * tOfHalfMoveByDistance;
    if (boost <= 0)
        return SetSortingOrderIn(card, to.sortingOrder + boost,
                                 sortingLayerAfterAnimation ? landing : halfWay);

    // With a boost of 100, a card going from order 3 to 10 is at 103 at once, at 110 from half
    // way, and at 10 on landing. With sortingLayerAfterAnimation the middle step is left out.
    card.SetSortingOrder(card.SortingOrder() + boost);
    // One sequence, so that the two steps keep their order in a long frame.
    TweenSequence steps(card.object);
    if (!sortingLayerAfterAnimation)
        steps.AppendInterval(halfWay).AppendCallback(
            [&card, order = to.sortingOrder + boost] { card.SetSortingOrder(order); });
    // Duration is halfWay if the middle step was added and 0 if not, so the last step falls on the
    // landing either way.
    steps.AppendInterval(landing - steps.Duration());
    steps.AppendCallback([&card, order = to.sortingOrder] { card.SetSortingOrder(order); });
    Tweens::SetId(steps, card.CardId());
}

void CardAnimator::MoveRotateScaleReveal(const CardTransition& to) {
    SceneCardBase& card = *to.sceneCard;
    Object& body = card.object;
    const auto start = [&](const TweenRef& tween) {
        tween->SetDelay(to.animationDelay)
            ->SetCurvaAnimazione(moveCurve.IsEmpty() ? TweenSequence::DefaultEase() : moveCurve);
        Tweens::SetId(tween, card.CardId());
    };
    if (!PlacesEqual(body.Position(), to.position))
        start(RastelTween::Muovi(body, to.position, moveDuration));
    if (!QuaternionsEqual(body.Rotation(), RotationOf(to)))
        start(RastelTween::Ruota(body, RotationOf(to), moveDuration));
    if (!ScalesEqual(body.LocalScale().x, LocalScaleOf(to)))
        start(RastelTween::Scala(body, LocalScaleOf(to), moveDuration));
    // The side changes at the same moment as the boosted order's middle step, part of the way
    // through the move and not at its end.
    if (card.IsRevealed() != to.isRevealed)
        card.SetRevealedIn(to.isRevealed, to.animationDelay + moveDuration * tOfHalfMoveByDistance);
}

void CardAnimator::JiggleCard(SceneCardBase& sceneCard) {
    // Completed and not killed, so that the rest position read below is the end of a running move
    // or shake and not a point on its way.
    Tweens::Complete(sceneCard.CardId());
    // One that was dropped elsewhere no longer heads for its place, and can be sent there again.
    if (auto& last = sceneCard.lastTransition; last && !HasArrivedAt(*last)) last.reset();
    Object& body = sceneCard.object;
    // The cosine starts the shake at full strength to one side. The factor 1 - part fades it to 0,
    // so the card ends exactly at rest.
    const auto shake = [&body, rest = body.LocalPosition(), strength = jiggleStrength,
                        swings = float(jiggleVibrato)](float part) {
        // At 20 frames a second a sine would be 0 in all of them.
        const float away = strength * (1 - part) * std::cos(part * swings * std::numbers::pi_v<float>);
        body.SetLocalPosition(rest + Vec3(away, 0, 0));
    };
    Tweens::SetId(RastelTween::Valore(body, 0.0f, 1.0f, jiggleDuration)->SetOnUpdate(shake),
                  sceneCard.CardId());
}

void CardAnimator::CancelAnimations(int cardId) { Tweens::Kill(cardId); }

} // namespace Ostrevan::HalvexShared
