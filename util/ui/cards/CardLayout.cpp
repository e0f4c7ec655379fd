/*
 * Works out where each card of one pile goes and writes the result into the caller's transitions;
 * it moves no card itself. Arrange settles the order, gives all cards rotation, scale and sorting
 * order, then hands over to one of three routines by kind. The interactive row reads canInteract
 * and isStandout from the transitions, the tableau column canInteract and isRevealed, so the
 * caller has to set these first.
 */
#include "util/ui/cards/CardLayout.h"

#include "runtime/object/Describe.h"
#include "util/checks/Enforce.h"

namespace Ostrevan::HalvexShared {

DESCRIBE(CardLayout, Component) {
    FIELDS(kind, cardScale, baseSortingOrder, animatingSortingOrderBoost, sort, revealed, allCardsInteractive,
           cardOffset, zOffset);
    FIELDS(standoutOffset, layoutWidth, minCardVisibleRatio, maxCardVisibleRatio, staggerPositions,
           staggerFirstCard);
    FIELDS(faceDownCardOffset, minFaceUpCardOffset, maxTopSequenceCardOffset, maxColumnHeight);
}

void CardLayout::Arrange(Transitions transitions) const {
    if (transitions.empty()) return;
    // Reorders the caller's own list, so an index into the pile no longer fits it afterwards.
    // Cards with equal ids keep their order.
    if (sort)
        std::ranges::stable_sort(transitions, {},
                                 [](const CardTransition& card) { return card.sceneCard->CardId(); });
    for (int order = baseSortingOrder; CardTransition & card : transitions) {
        card.rotation = object.Rotation();
        card.scale = cardScale;
        card.sortingOrder = order++;
    }
    if (kind == LayoutKind::HorizontalInteractive)
        ArrangeInteractiveRow(transitions);
    else if (kind == LayoutKind::TableauColumn)
        ArrangeTableauColumn(transitions);
    else
        ArrangeSimple(transitions);
}

void CardLayout::ArrangeSimple(Transitions cards) const {
    const int count = int(cards.size()), anchors = int(staggerPositions.size());
    for (int i = 0; i < count; ++i) {
        CardTransition& card = cards[i];
        Vec3 local;
        if (kind == LayoutKind::Horizontal) local.x = cardOffset * (float(i) - float(count - 1) / 2);
        // Only the last three cards fan out: five cards get the factors 0, 0, 0, 1, 2, and two
        // cards 0, 1.
        if (kind == LayoutKind::DiscardStack)
            local.y = cardOffset * float(std::max(0, i - std::max(0, count - 3)));
        card.position = object.PointToWorld(local);
        if (kind == LayoutKind::StaggerStack && anchors > 0) {
            // Taking the remainder twice keeps the index in range for a negative staggerFirstCard:
            // -1 with three anchors gives 2.
            const Object& anchor = *staggerPositions[((staggerFirstCard + i) % anchors + anchors) % anchors];
            card.position = anchor.Position();
            card.rotation = anchor.Rotation();
        }
        card.isRevealed = revealed;
        card.canInteract = allCardsInteractive;
        card.isDimmed = false;
        card.animatingSortingOrderBoost = animatingSortingOrderBoost;
    }
}

void CardLayout::ArrangeInteractiveRow(Transitions cards) const {
    const float width = cards.front().sceneCard->CardWidth() * cardScale;
    const float least = width * minCardVisibleRatio, most = width * maxCardVisibleRatio;
    float used = least * float(cards.size());
    // How much each card of a group shows; the playable ones are served first.
    const auto share = [&](bool canInteract) {
        const float count = float(std::ranges::count(cards, canInteract, &CardTransition::canInteract));
        const float free = layoutWidth - used;
        if (free < 0.00001f || count == 0) return least;
        const float visible = std::min(most, least + free / count);
        used += (visible - least) * count;
        return visible;
    };
    // The order matters: the first call adds to used what the second then finds taken. Ten cards
    // of width 1, four of them playable, in a layoutWidth of 3: used starts at 2, the playable
    // ones show 0.2 + 1 / 4 = 0.45, and the others stay at 0.2.
    const float ofPlayable = share(true), ofOthers = share(false);
    const auto visible = [&](const CardTransition& card) { return card.canInteract ? ofPlayable : ofOthers; };

    const float whole = used - visible(cards.back()) + width;
    // The last card shows in full, hence the extra width in whole. Where that makes the row too
    // wide, it is centred by used alone, and the last card hangs over on the right.
    Vec3 next((width - (whole > layoutWidth ? used : whole)) / 2, 0, 0);
    for (CardTransition& card : cards) {
        next.y = card.isStandout ? standoutOffset : 0;
        card.position = object.PointToWorld(next);
        card.isRevealed = revealed;
        card.animatingSortingOrderBoost = animatingSortingOrderBoost;
        next += Vec3(visible(card), 0, -zOffset);
    }
}

void CardLayout::ArrangeTableauColumn(Transitions cards) const {
    float room = maxColumnHeight - cards.front().sceneCard->CardHeight() * cardScale;
    Vec3 next;
    const auto lay = [&](CardTransition& card, float step) {
        card.position = object.PointToWorld(next);
        next += Vec3(0, -step, -zOffset);
    };
    // Takes only the covered cards at the start of the column; one that follows an open card is
    // spaced like the open ones.
    for (; !cards.empty() && !cards.front().isRevealed; cards = cards.subspan(1)) {
        cards.front().animatingSortingOrderBoost = animatingSortingOrderBoost;
        lay(cards.front(), faceDownCardOffset);
        room -= faceDownCardOffset;
    }
    if (cards.empty()) return;
    if (cards.size() == 1) return lay(cards.front(), 0);

    const float gaps = float(cards.size() - 1), even = room / gaps;
    const float step =
        even < minFaceUpCardOffset ? minFaceUpCardOffset : std::min(even, maxTopSequenceCardOffset);
    // In a column that is too long, the cards that can't be played move closer.
    float tightStep = step;
    if (even < step) {
        // Thirty open cards of height 1, 25 of them idle: room is 4 and step 0.2, so the overflow
        // is 1.8, and 1.8 / 24 = 0.075 brings tightStep to 0.125. The division needs at least two
        // idle cards.
        const float overflow = step * gaps - room;
        const auto idle = std::ranges::count(cards, false, &CardTransition::canInteract);
        if (Enforce::GreaterThan(overflow, 0) && Enforce::GreaterThan(idle, 1))
            tightStep -= std::min(minFaceUpCardOffset / 2, overflow / float(idle - 1));
    }
    for (CardTransition& card : cards) lay(card, card.canInteract ? step : tightStep);
}

} // namespace Ostrevan::HalvexShared
