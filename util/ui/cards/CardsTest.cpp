/*
 * Tests layouts, piles, animation, dimming and sounds of cards in a simulated world whose clock
 * the tests move on themselves. The fixture gives each test an animator and an empty pile, and
 * Make adds cards numbered from 0. As a move takes 0.4 seconds on a linear curve, the expected
 * times and half-way states can be worked out by hand.
 */
#include "framework/sound/AudioManager.h"
#include "framework/transition/RTransition.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Collider.h"
#include "shared/TestWorld.h"
#include "util/ui/cards/CardPile.h"
#include "util/ui/cards/CardSoundFx.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {

struct PlainCard : SceneCard<int> {
    // Value and id are the same number, so sorting by id sorts by value.
    void Initialize(const int& card, Ref<Object>) override { cardId = Card = card; }
};
struct PlainPile : CardPile<int> {};
struct DeepPile : PooledCardPile<int> {};
DESCRIBE(PlainCard, SceneCardBase) {}
DESCRIBE(PlainPile, CardPileBase) {}
DESCRIBE(DeepPile, PooledCardPileBase) {}

namespace {
using Kind = CardLayout::LayoutKind;

struct Cards : testing::Test {
    Cards() {
        animator.moveDuration = 0.4f;
        animator.moveCurve = Curve::Linear(0, 0, 1, 1);
        // Has to follow the new curve, since the half-way time is worked out from it here.
        animator.OnCreated();
        pile.Initialize(animator);
    }
    SceneCardList<int> Make(int count) {
        SceneCardList<int> cards;
        for (int i = 0; i < count; ++i) {
            auto& card = Object::Create("Card").Add<PlainCard>();
            // Faces and collider are what the card's state is read from: without a front it
            // couldn't show that it is revealed, and without a collider it would have no size.
            card.front = Object::Create("Front", &card.object);
            card.cardCollider = card.object.Add<BoxCollider>();
            card.baseScale = 1;
            card.Initialize(i, {});
            cards.push_back(card);
        }
        return cards;
    }

    // Declared first because members are set up in this order, and the two below already create
    // objects.
    Shared::TestWorld world;
    CardAnimator& animator = Object::Create("Table").Add<CardAnimator>();
    PlainPile& pile = Object::Create("Pile").Add<PlainPile>();
};

TEST_F(Cards, Layouts) {
    // For the column of seven, three covered cards take 0.36 and leave 3.64 for three gaps. That
    // is more than 0.27 each, so the open cards lie at -0.36, -0.63, -0.9 and -1.17.
    const struct {
        Kind kind;
        int count, faceDown, idle;
        // May be shorter than count; only the positions given are compared.
        std::vector<float> first; // x in a row, else y
    } cases[] = {{Kind::HorizontalInteractive, 5, 0, 0, {-1, -0.5f, 0, 0.5f, 1}},
                 {Kind::Horizontal, 3, 0, 0, {-0.3f, 0, 0.3f}},
                 {Kind::DiscardStack, 5, 0, 0, {0, 0, 0, 0.3f, 0.6f}},
                 {Kind::DiscardStack, 2, 0, 0, {0, 0.3f}},
                 {Kind::StaggerStack, 4, 0, 0, {1, 2, 0, 1}},
                 {Kind::TableauColumn, 7, 3, 3, {0, -0.12f, -0.24f, -0.36f, -0.63f, -0.9f, -1.17f}},
                 {Kind::TableauColumn, 30, 0, 25, {0, -0.125f, -0.25f}},
                 {Kind::TableauColumn, 0, 0, 0, {}},
                 {Kind::HorizontalInteractive, 0, 0, 0, {}}};
    for (int i = 0; i < 3; ++i) {
        pile.layout->staggerPositions.push_back(Object::Create("Anchor"));
        pile.layout->staggerPositions[i]->SetPosition({0, float(i)});
    }
    // Starts at the second anchor, so four cards lie at 1, 2, 0 and 1 again.
    pile.layout->staggerFirstCard = 1;
    for (const auto& [kind, count, faceDown, idle, first] : cases) {
        std::vector<CardTransition> cards;
        // Inserting at the front hands the cards over in reverse, so the layout has to sort them.
        for (const auto& card : Make(count))
            cards.insert(
                cards.begin(),
                {.sceneCard = card, .isRevealed = card->Card >= faceDown, .canInteract = card->Card >= idle});
        pile.layout->kind = kind;
        pile.layout->Arrange(cards);
        const bool isRow = kind == Kind::Horizontal || kind == Kind::HorizontalInteractive;
        for (std::size_t i = 0; i < first.size(); ++i)
            EXPECT_NEAR(isRow ? cards[i].position.x : cards[i].position.y, first[i], 1e-5)
                << NameOf(kind) << i;
    }
    EXPECT_EQ(world.Lines(), "");
}

TEST_F(Cards, AreDealtCoveredOnesFirst) {
    // Six cards make five gaps of 0.1; with the move of 0.4 and the delay of 1 both sides give
    // 1.9.
    EXPECT_FLOAT_EQ(pile.PlaceSceneCards(Make(6), 1), pile.PlaceSceneCardsAnimationDuration(6, 1));
    std::string dealt;
    // The columns are served in the order 1, 2, 2, 0, 1, 2 while the cards come off the top as 5,
    // 4, 3, 2, 1, 0.
    for (const auto& column : pile.TakeSceneCards({1, 2, 3}, 1)) dealt += ListExtensions::AsString2(column);
    EXPECT_EQ(dealt, "[2][5, 1][4, 3, 0]");
    // The deal used up all six, so there is none left to find.
    EXPECT_FALSE(pile.TakeSceneCard(2));
}

TEST_F(Cards, RiseFlipAndSettleOnTheirWay) {
    const auto card = Make(1)[0];
    card->SetSortingOrder(10);
    const CardTransition to{.sceneCard = card,
                            .position = {2, 0, 0},
                            .scale = 1,
                            .sortingOrder = 3,
                            .animatingSortingOrderBoost = 5};
    EXPECT_FLOAT_EQ(animator.MoveCard(to), 0.4f);
    std::string seen;
    // Looks at 0, 0.27 and 0.54 seconds. The card sets off with its old order plus the boost, 10 +
    // 5; past half way it is face down at 3 + 5; once landed it has the plain 3.
    for (int i = 0; i < 3; ++i, world.RunFor(0.27f))
        seen += std::to_string(card->SortingOrder()) + (card->IsRevealed() ? "up " : "down ");
    EXPECT_EQ(seen, "15up 8down 3down ");
    EXPECT_NEAR(card->object.Right().x, -1, 1e-5);
    // A second move to the same place has nothing to do and takes no time.
    EXPECT_EQ(animator.MoveCard(to), 0);

    // Whatever the length of a frame, the shake has to show in the first one and leave the card
    // exactly where it was.
    for (const float frame : {0.08f, 0.05f}) {
        animator.JiggleCard(*card);
        world.Frame(frame);
        EXPECT_NE(card->object.Position().x, 2) << frame;
        world.RunFor(1);
        EXPECT_EQ(card->object.Position().x, 2) << frame;
    }

    // Dropped where it can't stay, it says no and goes home.
    card->object.SetPosition({5, 5, 0});
    animator.JiggleCard(*card);
    EXPECT_FLOAT_EQ(animator.MoveCard(to), 0.4f);
    world.RunFor(0.5f);
    EXPECT_EQ(card->object.Position(), Vec3(2, 0, 0));
    // Put elsewhere, where it still turns over, it goes home, too.
    animator.TeleportCard({.sceneCard = card, .position = {5, 5, 0}, .scale = 1, .sortingOrder = 3});
    // The waiting flip is a tween under the card's id as well, and must not pass for a move that
    // is already under way.
    card->SetRevealedIn(true, 1);
    EXPECT_FLOAT_EQ(animator.MoveCard(to), 0.4f);
}

TEST_F(Cards, LieStillWhereTheyAlreadyAre) {
    // This scale has no exact binary value, so a change of parent can leave tiny differences,
    // which must not count as a new move.
    pile.layout->cardScale = 0.017f;
    pile.layout->animatingSortingOrderBoost = 5;
    world.RunFor(pile.PlaceSceneCards(Make(3), 0) + 0.1f);
    const auto cards = pile.TakeAllCards();
    for (const auto& card : cards) card->object.SetParent(&animator.object);
    EXPECT_EQ(pile.PlaceSceneCards(cards, 0), 0);
    // The boost must not stick to a card that doesn't move.
    EXPECT_EQ(cards[0]->SortingOrder(), 0);
}

TEST_F(Cards, BrightenAlsoWhileTheirTableIsOff) {
    const auto card = Make(1)[0];
    card->coverTransition = Object::Create("Cover", &card->object).Add<RTransition>();
    for (const bool isDimmed : {false, true}) {
        card->SetIsDimmed(true);
        card->object.SetActive(false);
        // While the card is off, only the last of these calls may count once it is back on.
        for (const bool now : {true, false, isDimmed}) card->SetIsDimmed(now);
        card->object.SetActive(true);
        EXPECT_EQ(card->IsDimmed(), isDimmed);
    }
    // Also when it goes off while they do.
    card->coverTransition->exitAnimation.OPACITY = true;
    card->SetIsDimmed(false);
    // Long enough for the fade to have begun; switching off then must not bring the dimming back.
    world.RunFor(0.1f);
    card->object.SetActive(false);
    card->object.SetActive(true);
    EXPECT_FALSE(card->IsDimmed());
}

TEST_F(Cards, ADeepPileKeepsItsTopOnly) {
    Pool<SceneCard<int>> pool(animator, Make(1)[0]);
    auto& deck = Object::Create("Deck").Add<DeepPile>();
    deck.Initialize(pool, {}, animator);
    // The deck is still empty, so all four are made by the pool.
    const auto cards = deck.TakeSceneCards({1, 2, 3, 4});
    // The extra 0.1 lets the trimming run, which is due just when the last card has settled.
    world.RunFor(deck.PlaceSceneCards(cards, 0) + 0.1f);
    EXPECT_EQ(ListExtensions::AsString2(deck.sceneCards), "[2, 3, 4]");
    EXPECT_FALSE(cards[0]->IsActive());
    // The card put away for value 1 comes back as 9, the same object with a new value.
    EXPECT_TRUE(deck.TakeSceneCard(9) == cards[0] && cards[0]->Card == 9);
}

TEST_F(Cards, SoundInAVolleyOfTwelveAtMost) {
    auto& player = Object::Create("Audio").Add<AudioManager>();
    auto& fx = pile.object.Add<CardSoundFx>();
    // The clip outlasts the two seconds below, so every sound that was started is still playing
    // when they are counted.
    fx.cardMoveSfx.sound = {
        std::make_shared<SoundClip>("long", Samples{1, 100, std::vector<std::int16_t>(900)})};
    fx.PlayCardMoveSfx(20);
    world.RunFor(2);
    EXPECT_EQ(std::ranges::count_if(player.canali, [](auto channel) { return channel->IsPlaying(); }), 12);
    EXPECT_TRUE(player.canali[0]->volume == 1 && player.canali[11]->volume == 0.8f);
}

} // namespace
} // namespace Ostrevan::HalvexShared
