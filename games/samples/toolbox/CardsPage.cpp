// A little shedding game on the card kit. A card is a number: nine of each of four colours.
#include "games/common/Game.h"
#include "util/ui/cards/CardPile.h"
#include "util/ui/cards/CardSoundFx.h"

namespace Ostrevan::Samples {

using namespace HalvexShared;

class NumberCard : public SceneCard<int>, public PointerHandler {
public:
    Ref<ShapeRenderer> face;
    std::vector<Ref<TextRenderer>> numbers;

    void Initialize(const int& card, Ref<Object>) override {
        const Palette::Tone tones[] = {Palette::Orange, Palette::Teal, Palette::Pink, Palette::Violet};
        cardId = Card = card;
        // Colour and number share one value from 0 to 35: card 20 has tone 20 / 9 = 2, pink, and
        // shows 20 % 9 + 1 = 3.
        face->color = tones[card / 9].face;
        for (const Ref<TextRenderer>& number : numbers) number->text = std::to_string(card % 9 + 1);
    }
    void SetSortingOrder(int order) override {
        SceneCard::SetSortingOrder(order);
        object.Get<SortingGroup>()->order = order;
    }
    // Defined below CardsPage, whose Tap it calls.
    void OnPointerClick(PointerEvent&) override;
};
class NumberDeck : public PooledCardPile<int> {};
class NumberHand : public UserHand<int> {};

class CardsPage : public Component {
public:
    Ref<NumberCard> model;
    Ref<NumberDeck> deck, discard;
    Ref<NumberHand> hand;

    void OnStarted() override {
        pool_.emplace(*this, model);
        deck->Initialize(*pool_, {}, Animator());
        discard->Initialize(*pool_, {}, Animator());
        hand->Initialize(Animator());
        hand->IsHandInteractive = hand->DimNonInteractiveCardsWhenHandInteractive = true;
        // Colour or number has to match: on card 20, card 24 fits by colour and 11 by number,
        // while 12 does not. It reads the last discard, so that pile must not be empty when the
        // hand asks.
        hand->ShouldCardBeInteractiveFunc = [this](SceneCard<int>& card) {
            const int top = discard->sceneCards.back()->Card;
            return card.Card / 9 == top / 9 || card.Card % 9 == top % 9;
        };
        // Draw expects a card on the deck, and the hand's rule one on the discard pile, hence this
        // order before dealing.
        TopUp();
        discard->PlaceSceneCard(Draw());
        SceneCardList<int> dealt(7);
        std::ranges::generate(dealt, [this] { return Draw(); });
        hand->PlaceSceneCards(dealt, 0.3f);
        Sounds().PlayCardMoveSfx(7);
    }

    // A tapped card that is not in the hand counts as a wish to draw, which is granted until the
    // hand holds 12.
    void Tap(NumberCard& card) {
        if (hand->HasSceneCard(card.Card)) {
            discard->PlaceSceneCard(hand->TakeSceneCard(card.Card));
            hand->Rearrange();
            Sounds().PlayCardMoveToTargetSfx(1);
        } else if (hand->SceneCards.size() < 12) {
            hand->PlaceSceneCard(Draw());
            Sounds().PlayCardMoveSfx(1);
        } else {
            Animator().JiggleCard(card);
            Sounds().PlayJiggleSfx();
        }
    }

private:
    CardAnimator& Animator() { return *object.Get<CardAnimator>(); }
    CardSoundFx& Sounds() { return *object.Get<CardSoundFx>(); }

    SceneCardRef<int> Draw() {
        // The top card is still on the deck while TopUp looks for a number, so that number cannot
        // be picked again. It is then taken by number, as the new card has joined the pile.
        const SceneCardRef<int> top = deck->sceneCards.back();
        TopUp();
        return deck->TakeSceneCard(top->Card);
    }
    // The deck never ends: any card that is not on the table comes next.
    void TopUp() {
        const auto table = object.AllInChildren<NumberCard>();
        // Rolls until a number from 0 to 35 is found on no card below this object, so one must be
        // free.
        int next;
        do next = TheWorld().random.Int(0, 36);
        while (std::ranges::count(table, next, &NumberCard::Card) > 0);
        deck->PlaceSceneCard(deck->TakeSceneCard(next));
    }

    // Empty until OnStarted, since it is built from model.
    std::optional<Pool<SceneCard<int>>> pool_;
};

void NumberCard::OnPointerClick(PointerEvent&) { object.GetInParents<CardsPage>()->Tap(*this); }

DESCRIBE(NumberCard, SceneCardBase) {
    FIELDS(face);
    NOT_EMPTY(numbers);
}
DESCRIBE(NumberDeck, PooledCardPileBase) {}
DESCRIBE(NumberHand, CardPileBase) {}
DESCRIBE(CardsPage, Component) { FIELDS(model, deck, discard, hand); }

} // namespace Ostrevan::Samples
