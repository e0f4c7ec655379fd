/*
 * Draws whole cycles from small decks and from one with numbers marked by hand, and compares them
 * with the promised order.
 */
#include "framework/values/RandomizerNonRipete.h"
#include "runtime/object/World.h"

#include <gtest/gtest.h>

#include <set>

TEST(RandomizerNonRipete, DrawsEachNumberOnceACycleAndNoneTwiceInARow) {
    World world;
    for (const int count : {1, 2, 3, 7}) {
        RandomizerNonRipete deck(5, 5 + count);
        for (int cycle = 0; cycle < 20; ++cycle) {
            // False throughout the first cycle; its last draw sets the flag.
            EXPECT_EQ(deck.HaEstrattoTuttiAlmenoUnaVolta(), cycle > 0);
            std::set<int> drawn;
            for (int i = 0; i < count; ++i) {
                const int last = deck.GetUltimoNumeroEstratto(), number = deck.Estrai();
                // Also holds across the border of two cycles; a deck of one number can only repeat
                // it.
                EXPECT_TRUE(number >= 5 && number < 5 + count && (number != last || count == 1));
                drawn.insert(number);
            }
            EXPECT_EQ(int(drawn.size()), count);
        }
        EXPECT_EQ(deck.GetNumeroEstrazioniEffettuate(), 20 * count);
    }
    EXPECT_THROW(RandomizerNonRipete(3, 3), std::invalid_argument);
}

TEST(RandomizerNonRipete, RepeatsTheLastNumberIfAllOthersAreMarked) {
    World world;
    RandomizerNonRipete deck(5, 8);
    for (int round = 0; round < 2; ++round) {
        // Offsets 0 and 1 are the numbers 5 and 6, so 7 is left. Drawing it clears the marks, and
        // in round two it is both the last number and the only free one.
        deck.SetNumeroComeGiaEstratto(0);
        deck.SetNumeroComeGiaEstratto(1);
        EXPECT_EQ(deck.Estrai(), 7);
    }
    deck.AggiornaLimiti(0, 1); // the last number is out of range now
    EXPECT_EQ(deck.Estrai(), 0);
}
