/*
 * Sets up matches in which the next item is known, lets seats strike at chosen moments, and checks
 * scores, buttons and animations. Stall fills the whole item list with one model, so whichever
 * index is drawn brings that model; a later Serve changes what comes next but leaves the item that
 * is already there. Press goes straight to the saber, past the button, so a refused press shows
 * the controller's own rule and not a greyed button.
 */
#include "frames/TestGame.h"
#include "games/party_one/duell/DuellController.h"

namespace Ostrevan::Brisolas::Duell {

namespace {

struct Stall : TestGame {
    DuellController& rules = At<DuellController>();
    ItemsController& items = *rules._itemsController;

    // From the start, nothing but this item comes.
    Stall(int players, const std::string& item) : TestGame("Duell", players) {
        Serve(item);
        RunUntil([&] { return rules.canTap; });
    }
    void Serve(const std::string& item) {
        std::ranges::fill(items._itemsList, Ref<Object>(At("Models/" + item)));
    }
    SaberController& Saber(Player seat) { return At<SaberController>("Sabers/" + std::string(NameOf(seat))); }
    void Press(Player seat) { Saber(seat).ExecuteInteraction(); }
    bool CanPress(Player seat) {
        return At<Bottone>("InGame/Seats/" + std::string(NameOf(seat)) + "/Button").IsInteractable();
    }
    long long Score(Player seat) const { return rules.GetPunteggioGiocatore(seat); }
    void AwaitNextItem() {
        // The Ref turns empty when the item is destroyed, which shows the change even between two
        // items of the same model.
        const Ref<Object> item = items._currentItem;
        RunUntil([&] { return !item; }, 4);
    }
};

TEST(Duell, NoBladeSkipsItsItemHoweverFastItIs) {
    for (const Player seat : ALL_PLAYERS)
        for (const float speed : {4.f, 1000.f}) { // the second swing is over within one frame
            SCOPED_TRACE(std::string(NameOf(seat)) + " " + std::to_string(speed));
            Stall stall(PlayerMethods::IsSecond(seat) ? TEAM_MATCH : 4, "Orange");
            SaberController& saber = stall.Saber(seat);
            saber._saberCutAnimation._saberMovementSpeed = saber._saberFailAnimation._saberMovementSpeed =
                speed;
            stall.Press(seat);
            stall.RunFor(0.8f);
            const Player side = PlayerMethods::Normalize(seat);
            EXPECT_EQ(stall.Score(side), 1);
            EXPECT_EQ(stall.items.GetCurrentItemAsFruit()->_fruitTop->Position().x < 0,
                      side == Player::RED || side == Player::GREEN);

            // Chosen while the orange's turn is still running, so that the next item is a stone
            // and the same saber has to fail on it.
            stall.Serve("Stone");
            stall.AwaitNextItem();
            stall.Press(seat);
            stall.RunFor(0.6f);
            EXPECT_NEAR(stall.items._currentItem->Euler().z, 35, 0.1f);
            EXPECT_EQ(stall.Score(side), 1);
        }
}

TEST(Duell, OfTwoPressesInOneFrameTheFirstScores) {
    for (const Player first : {Player::RED, Player::BLUE}) {
        const Player second = PlayerMethods::Invert(first);
        Stall stall(2, "Watermelon");
        stall.Press(first);
        stall.Press(second);
        // The later blade does swing, but it is blunt and earns nothing.
        EXPECT_TRUE(stall.Saber(second).IsAnimating());
        stall.RunFor(0.5f);
        EXPECT_EQ(stall.Score(first), 1);
        EXPECT_EQ(stall.Score(second), 0);
    }
}

TEST(Duell, ABladeSwungInThePauseLeavesTheNextFruitWhole) {
    Stall stall(2, "Orange");
    stall.Press(Player::RED);
    stall.RunUntil([&] { return stall.Saber(Player::RED)._saberCutResetAnimation.IsRunning(); });
    // Blue strikes shortly before the pause is over, so its blade is still on its way when the
    // next fruit arrives. The turn is still red's at that moment, which makes the blade blunt.
    stall.RunFor(stall.rules._delayOnTurnCompleted - 0.05f);
    stall.Press(Player::BLUE);
    stall.AwaitNextItem();
    ASSERT_TRUE(stall.Saber(Player::BLUE)._saberCutAnimation.IsRunning());
    stall.RunFor(0.4f);
    // Red finds the fruit whole after blue's blade has passed, and takes its second point.
    stall.Press(Player::RED);
    stall.RunFor(0.4f);
    EXPECT_EQ(stall.Score(Player::RED), 2);
    EXPECT_EQ(stall.Score(Player::BLUE), 0);
}

TEST(Duell, AFailedStrikeCostsBothPartnersTheNextFruit) {
    Stall stall(TEAM_MATCH, "Kettle");
    // The kettle is still there for this strike; the orange is what follows.
    stall.Serve("Orange");
    stall.Tap("InGame/Seats/RED2/Button");
    stall.Press(Player::RED);
    EXPECT_FALSE(stall.Saber(Player::RED).IsAnimating());
    stall.AwaitNextItem();
    stall.RunFor(0.8f);
    EXPECT_FALSE(stall.CanPress(Player::RED) || stall.CanPress(Player::RED2));
    EXPECT_TRUE(stall.CanPress(Player::BLUE2));
    stall.RunUntil([&] { return stall.CanPress(Player::RED) && stall.CanPress(Player::RED2); }, 2);
}

TEST(Duell, WhatNobodyStrikesGivesWayToAnotherItem) {
    Stall stall(2, "Stone");
    // One model fills the list, so the index has to tell that another item was drawn.
    for (int i = 0; i < 20; ++i) {
        const int before = stall.items._lastIndexSorted;
        stall.AwaitNextItem();
        EXPECT_NE(stall.items._lastIndexSorted, before);
    }
}

TEST(Duell, AFruitLiesFromItsFirstFrameAsItStays) {
    Stall stall(2, "Orange");
    stall.AwaitNextItem();
    const Object& top = *stall.items.GetCurrentItemAsFruit()->_fruitTop;
    const float angle = top.Euler().z;
    stall.RunFor(0.1f);
    EXPECT_EQ(top.Euler().z, angle);
}

TEST(Duell, TheComputerStrikesAsItJudges) {
    struct Case {
        const char* item;
        float recognition;
        bool cutsAnything, strikes;
    };
    // With recognition 1 the computer judges rightly: it strikes the orange and lets the anvil be,
    // whatever cutsAnything says. With 0 it misjudges: the anvil is struck, and the orange is left
    // alone unless cutsAnything is set.
    for (const Case& c :
         {Case{"Orange", 1, false, true}, Case{"Anvil", 1, true, false}, Case{"Orange", 0, false, false},
          Case{"Orange", 0, true, true}, Case{"Anvil", 0, false, true}}) {
        Stall stall(1, c.item);
        SaberCPU& cpu = *stall.rules._saberBlueCPU;
        cpu._recognitionPercentageOnMedium = {c.recognition, c.recognition};
        cpu._cutAnythingWhenIncorrect = c.cutsAnything;
        cpu._applyRandomnessToReaction = false;
        cpu.SetDifficulty(Difficolta::Medium, 1);
        // Makes the computer judge the present item again, now with the chances set above.
        stall.rules.OnCreatedNewItem();
        // Looks 0.04 seconds before the reaction is due, and again 0.04 seconds after.
        stall.RunFor(cpu._fastestReactionTime - 0.04f);
        EXPECT_FALSE(stall.Saber(Player::BLUE).IsAnimating());
        stall.RunFor(0.08f);
        EXPECT_EQ(stall.Saber(Player::BLUE).IsAnimating(), c.strikes) << c.item << ' ' << c.recognition;
    }
}

TEST(Duell, AfterTheWinningCutNothingMoves) {
    Stall stall(2, "Pomegrenate");
    stall.rules.punteggioPerVincere = 1;
    const Ref<Object> fruit = stall.items._currentItem;
    stall.Press(Player::BLUE);
    stall.RunFor(3);
    stall.Press(Player::RED);
    EXPECT_FALSE(stall.Saber(Player::RED).IsAnimating());
    // No new turn has begun, as that would have destroyed the fruit.
    EXPECT_TRUE(fruit);
    EXPECT_EQ(stall.host.places.at(0).first, Player::BLUE);
}

} // namespace

} // namespace Ostrevan::Brisolas::Duell
