// Piles of cards, bottom first. Each has a CardLayout on its object, and asks it anew whenever it changes.
// What places cards gives the seconds until the last one has settled.
//
//   class Hand : public UserHand<int> {};               DESCRIBE(Hand, CardPileBase) {}
//   hand->PlaceSceneCards(deck->PopCards(5), 0);
#pragma once

#include "util/checks/LibraryError.h"
#include "util/collections/ListExtensions.h"
#include "util/scene/Pool.h"
#include "util/ui/cards/CardAnimator.h"
#include "util/ui/cards/CardLayout.h"

namespace Ostrevan::HalvexShared {

template <class T> using SceneCardRef = Ref<SceneCard<T>>;
template <class T> using SceneCardList = std::vector<SceneCardRef<T>>;

// Lets code take and place cards without knowing whether the pile holds them all or makes them on
// demand.
template <class T> struct ICardPlacement {
    virtual SceneCardRef<T> TakeSceneCard(const T& card) = 0;
    virtual SceneCardList<T> TakeSceneCards(const std::vector<T>& cards) = 0;
    virtual float PlaceSceneCard(SceneCardRef<T> placedCard) = 0;
    virtual float PlaceSceneCards(const SceneCardList<T>& placedCards, float delay) = 0;

protected:
    // Protected and not virtual, so nobody can delete a pile through this interface.
    ~ICardPlacement() = default;
};

// What content sets of any pile.
class CardPileBase : public Component {
public:
    float dealStaggerSeconds = 0.1f;
    Ref<CardAnimator> animator;
    Ref<CardLayout> layout;

    // Every arrangement goes through this reference, so no card can be placed before the pile has
    // been created.
    void OnCreated() override { layout = object.Get<CardLayout>(); }

protected:
    using Transitions = std::vector<CardTransition>;

    // Keeps the order of the cards; UserHand relies on that when it matches the two lists by
    // index.
    static Transitions TransitionsOf(const auto& cards) {
        Transitions transitions;
        for (const auto& card : cards) transitions.push_back(CardTransition::FromSceneCard(card));
        return transitions;
    }
    // Doesn't strike the cards from the list of another pile, so they have to be taken from there
    // first.
    template <class List> void Append(List& cards, const List& placedCards) {
        for (const auto& card : placedCards) card->object.SetParent(&object);
        cards.insert(cards.end(), placedCards.begin(), placedCards.end());
    }
    // Those of the delayed cards set off one after another.
    void Stagger(Transitions& transitions, float delay, const auto& delayedCards) const {
        // Compares the card objects, not their values, and counts in the order of the transitions.
        // With a delay of 1 and 0.1 between cards they get 1, 1.1, 1.2; the rest keep the delay
        // they have.
        for (CardTransition& each : transitions)
            if (std::ranges::any_of(delayedCards,
                                    [&](const auto& card) { return card.Get() == each.sceneCard.Get(); }))
                each.animationDelay = std::exchange(delay, delay + dealStaggerSeconds);
    }
    // -1 where it is not among them.
    static int IndexOf(const auto& cards, const auto& card) {
        // Among equal cards the lowest in the pile is found.
        const auto found = std::ranges::find_if(cards, [&](const auto& each) { return each->Card == card; });
        return found == cards.end() ? -1 : int(found - cards.begin());
    }
    // The column that each card of a tableau goes to: the covered ones row by row, then the top ones.
    static std::vector<int> DealingOrder(std::vector<int> counts, int numDecks);
};

// Keeps all its cards in the scene. Placing appends and taking removes, and both then go through
// the virtual ArrangeSceneCards, which is the place to change how a pile lays itself out.
// TakeAllCards, PopCards and TeleportSceneCards don't pass through it.
template <class T> class CardPile : public CardPileBase, public ICardPlacement<T> {
public:
    using CardRef = SceneCardRef<T>;
    using Cards = SceneCardList<T>;

    Cards SceneCards;

    virtual void Initialize(Ref<CardAnimator> cardAnimator) { animator = cardAnimator; }
    bool HasSceneCard(const T& card) const { return IndexOf(SceneCards, card) >= 0; }

    // These two leave the rest where it lies.
    virtual Cards TakeAllCards() { return std::exchange(SceneCards, {}); }
    virtual Cards PopCards(int count) {
        // The + 1 allows a count equal to the size, which empties the pile. The cards are copied
        // out before the erase, which would destroy these entries, and stay bottom first.
        const auto first = SceneCards.end() - CheckedIndex(count, std::ssize(SceneCards) + 1);
        const Cards popped(first, SceneCards.end());
        SceneCards.erase(first, SceneCards.end());
        return popped;
    }
    // A card that is not there gives none, or is left out.
    CardRef TakeSceneCard(const T& card) override { return Rearranged(RemoveSceneCard(card)); }
    virtual CardRef TakeSceneCardAt(int index) { return Rearranged(RemoveSceneCardAt(index)); }
    Cards TakeSceneCards(const std::vector<T>& cards) override {
        Cards taken;
        // All are removed before the pile is arranged once. The result follows the order of the
        // request, not that of the pile.
        for (const T& card : cards)
            if (const CardRef found = RemoveSceneCard(card)) taken.push_back(found);
        return Rearranged(taken);
    }
    // Deals the columns of a tableau from the top, as far as the cards go.
    virtual std::vector<Cards> TakeSceneCards(const std::vector<int>& targetPileCounts, int numDecks) {
        std::vector<Cards> columns(targetPileCounts.size());
        // The top cards of the columns come last in this order, so they are the first to be
        // missing when the pile runs out.
        for (const int column : DealingOrder(targetPileCounts, numDecks))
            if (!SceneCards.empty()) columns[column].push_back(ListExtensions::RemoveLast(SceneCards));
        return Rearranged(columns);
    }

    float PlaceSceneCard(CardRef placedCard) override { return PlaceSceneCard(placedCard, 0); }
    virtual float PlaceSceneCard(CardRef placedCard, float delay) {
        return PlaceSceneCards({placedCard}, delay);
    }
    float PlaceSceneCards(const Cards& placedCards, float delay) override {
        // The new cards must be in the list before it is arranged. Only they wait for the delay;
        // those already there make room at once.
        Append(SceneCards, placedCards);
        return ArrangeSceneCards(delay, placedCards);
    }
    virtual void TeleportSceneCards(const Cards& placedCards) {
        Append(SceneCards, placedCards);
        // Takes in the whole pile, as the older cards may have to shift for the new ones.
        Transitions transitions = TransitionsOf(SceneCards);
        layout->Arrange(transitions);
        animator->TeleportCards(transitions);
    }
    // Reckons the time without looking at any card: three cards with a delay of 0.2, 0.1 between
    // them and a move of 0.3 take 0.7 seconds. With no cards, the max keeps the stagger from going
    // negative.
    virtual float PlaceSceneCardsAnimationDuration(int nCards, float delay) const {
        return dealStaggerSeconds * float(std::max(nCards - 1, 0)) + animator->MoveDuration() + delay;
    }
    virtual float ArrangeSceneCards(float initialDelay, const Cards& delayedCards) {
        Transitions transitions = TransitionsOf(SceneCards);
        layout->Arrange(transitions);
        // Comes after the layout, so the cards set off in the order that its sorting gave them.
        Stagger(transitions, initialDelay, delayedCards);
        return animator->MoveCards(transitions);
    }

protected:
    CardRef RemoveSceneCard(const T& card) { return RemoveSceneCardAt(IndexOf(SceneCards, card)); }
    // Also takes the -1 of IndexOf, and gives none for it.
    CardRef RemoveSceneCardAt(int index) {
        return index >= 0 && index < std::ssize(SceneCards) ? ListExtensions::RemoveAt(SceneCards, index)
                                                            : nullptr;
    }

private:
    // The card has left SceneCards by the time this runs, since the argument is evaluated first;
    // so the rest close the gap. The empty list means that nobody waits.
    template <class Taken> Taken Rearranged(Taken taken) {
        ArrangeSceneCards(0, {});
        return taken;
    }
};

// Raises the cards that can be played, and may dim the others.
template <class T> class UserHand : public CardPile<T> {
public:
    Callback<bool(SceneCard<T>&)> ShouldCardBeInteractiveFunc; // without one, all
    bool IsHandInteractive = false, DimNonInteractiveCardsWhenHandInteractive = false;

    // The settings above are read only while the hand is arranged, so call this after changing one
    // of them.
    float Rearrange() { return ArrangeSceneCards(0, {}); }
    float ArrangeSceneCards(float initialDelay, const SceneCardList<T>& delayedCards) override {
        auto transitions = this->TransitionsOf(this->SceneCards);
        // Matches transitions and cards by index, so it has to run before the layout sorts the
        // transitions. The interactive row also needs canInteract and isStandout by then.
        for (std::size_t i = 0; i < transitions.size(); ++i) {
            const bool isPlayable = IsHandInteractive && (!ShouldCardBeInteractiveFunc ||
                                                          ShouldCardBeInteractiveFunc(*this->SceneCards[i]));
            transitions[i].canInteract = transitions[i].isStandout = isPlayable;
            transitions[i].isDimmed = !isPlayable && DimNonInteractiveCardsWhenHandInteractive;
        }
        // Before the layout here, so the cards set off in the order of SceneCards even if the
        // layout sorts them.
        this->Stagger(transitions, initialDelay, delayedCards);
        this->layout->Arrange(transitions);
        return this->animator->MoveCards(transitions);
    }
};

class PooledCardPileBase : public CardPileBase {
public:
    // How many cards stay once several have been placed together. Placing a single card removes
    // one at most.
    int keepActiveCount = 3;
    Ref<Object> cardSettings; // handed to every new card
};

// A deep pile of which only the top few cards are in the scene. It makes any other that it is asked for.
template <class T> class PooledCardPile : public PooledCardPileBase, public ICardPlacement<T> {
public:
    using CardRef = SceneCardRef<T>;
    using Cards = SceneCardList<T>;

    Ref<Pool<SceneCard<T>>> cardPool;
    Cards sceneCards;

    virtual void Initialize(Pool<SceneCard<T>>& pool, Ref<Object> settings, Ref<CardAnimator> cardAnimator) {
        cardPool = pool;
        cardSettings = settings;
        animator = cardAnimator;
    }
    virtual void DestroyExistingCards() { KeepTop(0); }

    CardRef TakeSceneCard(const T& card) override {
        if (const int index = IndexOf(sceneCards, card); index >= 0)
            return ListExtensions::RemoveAt(sceneCards, index);
        // The pool may hand out a card that was used before, so its value is set anew. It doesn't
        // join sceneCards, as it is about to leave the pile.
        SceneCard<T>& made = cardPool->Instantiate();
        made.Initialize(card, cardSettings);
        // Laid out as if it were the pile's only card, so that it sets off from the pile.
        Transitions transitions{CardTransition::FromSceneCard(made)};
        Arrange(transitions);
        animator->TeleportCards(transitions);
        return made;
    }
    // Leaves none out, unlike CardPile: whatever isn't in the scene is made, and a value asked for
    // twice gives two cards.
    Cards TakeSceneCards(const std::vector<T>& cardIds) override {
        Cards taken;
        for (const T& card : cardIds) taken.push_back(TakeSceneCard(card));
        return taken;
    }

    float PlaceSceneCard(CardRef placedCard) override { return PlaceSceneCard(placedCard, 0); }
    float PlaceSceneCard(CardRef placedCard, float delay) {
        Append(sceneCards, {placedCard});
        Transitions transitions = TransitionsOf(sceneCards);
        // Has to come before Arrange, whose sorting may move the new card away from the back.
        transitions.back().animationDelay = delay;
        Arrange(transitions);
        // The size is read when the card has landed. With five cards and three to keep, max(3, 4)
        // leaves four, so just the lowest goes.
        return MoveThen(transitions,
                        [this] { KeepTop(std::max(keepActiveCount, int(sceneCards.size()) - 1)); });
    }
    float PlaceSceneCards(const Cards& placedCards, float delay) override {
        Append(sceneCards, placedCards);
        Transitions transitions = TransitionsOf(sceneCards);
        Arrange(transitions);
        Stagger(transitions, delay, sceneCards);
        return MoveThen(transitions, [this] { KeepTop(keepActiveCount); });
    }
    virtual void Arrange(std::span<CardTransition> transitions) { layout->Arrange(transitions); }

private:
    float MoveThen(const Transitions& transitions, Callback<void()> afterwards) {
        // The lower cards are put away only after this time, so they stay in view while the new
        // ones are on their way.
        const float seconds = animator->MoveCards(transitions);
        ComponentExtensions::DoAfterDelay(*this, seconds, afterwards);
        return seconds;
    }
    void KeepTop(int count) {
        // Takes from the bottom. A negative count is treated as 0, or the loop would go on with an
        // empty list.
        while (std::ssize(sceneCards) > std::max(count, 0)) {
            const CardRef card = ListExtensions::RemoveFirst(sceneCards);
            // Without a card or a pool there is nothing to give back, and the entry is just
            // dropped.
            if (!card || !cardPool) continue;
            animator->CancelAnimations(card->CardId()); // it comes back under another id
            cardPool->Destroy(*card);
        }
    }
};

} // namespace Ostrevan::HalvexShared
