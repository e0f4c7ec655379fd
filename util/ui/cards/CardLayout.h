// Says where the cards of a pile lie. Lengths are in the space of its object.
#pragma once

#include "util/ui/cards/SceneCard.h"

namespace Ostrevan::HalvexShared {

class CardLayout : public Component {
public:
    enum class LayoutKind {
        Stack,
        Horizontal,
        HorizontalInteractive,
        DiscardStack,
        StaggerStack,
        TableauColumn
    };
    using Transitions = std::span<CardTransition>;

    LayoutKind kind = LayoutKind::Stack;
    float cardScale = 1;
    int baseSortingOrder = 0, animatingSortingOrderBoost = 0;
    bool sort = true;                 // by CardId
    bool revealed = false;            // a tableau column leaves the faces as they are given
    bool allCardsInteractive = false; // not for an interactive row or a tableau column
    float cardOffset = 0.3f;          // of a plain row and of the discard fan
    float zOffset = 0.05f;

    // The interactive row
    float standoutOffset = 0.5f, layoutWidth = 5;
    float minCardVisibleRatio = 0.2f, maxCardVisibleRatio = 0.5f;
    // The stagger stack
    std::vector<Ref<Object>> staggerPositions;
    int staggerFirstCard = 0;
    // The tableau column
    float faceDownCardOffset = 0.12f, minFaceUpCardOffset = 0.2f, maxTopSequenceCardOffset = 0.27f;
    float maxColumnHeight = 5;

    void Arrange(Transitions transitions) const;

private:
    void ArrangeSimple(Transitions cards) const;
    void ArrangeInteractiveRow(Transitions cards) const;
    void ArrangeTableauColumn(Transitions cards) const;
};
ENUM_NAMES(CardLayout::LayoutKind, Stack, Horizontal, HorizontalInteractive, DiscardStack, StaggerStack,
           TableauColumn)

} // namespace Ostrevan::HalvexShared
