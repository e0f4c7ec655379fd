/*
 * Plays Memory through real taps on a running table and checks the deal, the score, the passing of
 * the turn and the computer's choice. Picnic starts a match and waits until a first card can be
 * chosen; the tests then tap cards and wait for the same state again, by which time the pair has
 * been settled. The last test asks a MemoryBot directly.
 */
#include "frames/TestGame.h"
#include "games/party_one/memory/MemoryController.h"

namespace Ostrevan::Brisolas::Memory {
namespace {

struct Picnic : TestGame {
    MemoryController& table = At<MemoryController>();

    explicit Picnic(int players, Difficulty difficulty = Difficulty::Medium)
        : TestGame("Memory", players, difficulty) {
        AwaitTurn();
    }
    // No chosen card and no tween on the table: canTap alone could also hold between the first and
    // the second card.
    void AwaitTurn() {
        RunUntil([&] {
            return table.canTap && table.chosenCards.empty() && !RastelTween::IsTweening(table.object);
        });
    }
    // The result of the search is not checked. The deal has to hold a partner for the first card
    // and at least one other picture.
    MemoryCard& OtherThanFirst(bool matches) const {
        return **std::find_if(table.cards.begin() + 1, table.cards.end(),
                              [&](const auto& card) { return card->Matches(*table.cards[0]) == matches; });
    }
    void Turn(const MemoryCard& card) { Tap(ScreenPoint(card.object)); }
};

TEST(Memory, TheDealFitsThePlayersAndHasEachPictureTwice) {
    struct Case {
        int players;
        Difficulty difficulty;
        std::size_t cards;
    };
    for (const Case& c : {Case{1, Difficulty::Easy, 16}, Case{1, Difficulty::Hard, 24},
                          Case{2, Difficulty::Easy, 20}, Case{TEAM_MATCH, Difficulty::Easy, 24}}) {
        Picnic picnic(c.players, c.difficulty);
        ASSERT_EQ(picnic.table.cards.size(), c.cards);
        // One match, not two, because a card does not match itself.
        for (const Ref<MemoryCard>& card : picnic.table.cards)
            EXPECT_EQ(std::ranges::count_if(picnic.table.cards,
                                            [&](const auto& other) { return other->Matches(*card); }),
                      1);
    }
}

TEST(Memory, APairScoresAndPlaysAgainWhileOthersPassTheTurn) {
    for (const bool matches : {true, false}) {
        Picnic picnic(3);
        // Read before the taps, as a miss passes the turn on.
        const Player mover = picnic.table.turn();
        const MemoryCard& second = picnic.OtherThanFirst(matches);
        picnic.Turn(*picnic.table.cards[0]);
        picnic.Turn(*picnic.table.cards[0]); // the same card is no second one
        picnic.Turn(second);
        picnic.AwaitTurn();
        // The bool stands for the points: 1 for a pair, 0 for a miss.
        EXPECT_EQ(picnic.table.GetPunteggioGiocatore(mover), matches);
        EXPECT_EQ(picnic.table.turn() == mover, matches);
        EXPECT_EQ(std::abs(second.object.Position().y) > 4, matches) << "a pair lies before its owner";
        EXPECT_TRUE(std::ranges::none_of(picnic.table.cards, &MemoryCard::animating));
    }
}

TEST(Memory, TwoFingersAtOnceTurnNoThirdCard) {
    Picnic picnic(2);
    picnic.Turn(*picnic.table.cards[0]);
    // Nothing runs between the two presses, so the table cannot rely on a frame to lock itself.
    for (const int i : {1, 2}) input->Press(i, ScreenPoint(picnic.table.cards[i]->object));
    picnic.RunFor(0.1f);
    // Three cards were touched, but only two may move.
    EXPECT_EQ(std::ranges::count_if(picnic.table.cards, &MemoryCard::animating), 2);
    picnic.AwaitTurn();
}

TEST(Memory, TheComputerTakesAKnownPairAndNeverWaitsForASecondCard) {
    Picnic picnic(2);
    MemoryBot bot({0, 1});
    bot.AddCard(*picnic.table.cards[0]);
    // The stranger is added between the two partners, so taking the first two known cards would
    // fail.
    bot.AddCard(picnic.OtherThanFirst(false));
    bot.AddCard(picnic.OtherThanFirst(true));
    const Cards choice = bot.GetBotCards();
    EXPECT_TRUE(choice.at(0)->Matches(*choice.at(1)));
    // With one card left no pair can be made, and the answer has to be empty instead of a single
    // card.
    picnic.table.cards.resize(1);
    EXPECT_TRUE(bot.GetBotCards().empty());
}

} // namespace
} // namespace Ostrevan::Brisolas::Memory
