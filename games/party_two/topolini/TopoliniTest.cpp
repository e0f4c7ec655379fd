/*
 * Plays the mouse game with paws that come on command, and checks cheese, stuns, colours and the
 * computer's mouse. Kitchen waits until play is on and a cheese is out. The tests then place mice
 * and paws by hand and run the clock past the moment in question.
 */
#include "frames/TestGame.h"
#include "games/party_two/topolini/ControllerTopolini.h"

namespace Ostrevan::Brisolas::Topolini {
namespace {

// Paws come only when the test calls them.
struct Kitchen : TestGame {
    // The base class has started the game before these are set. The mice are reached through
    // rules, so it must be declared first.
    ControllerTopolini& rules = At<ControllerTopolini>();
    Topolino &red = *rules.topoRosso, &blue = *rules.topoBlu;

    explicit Kitchen(int players) : TestGame("Topolini", players) {
        // Even at a fifth of this, 200 seconds lie between paws, longer than any of these tests
        // runs.
        rules.intervalloTimerZampe = {1000, 1000};
        RunUntil([&] { return rules.canTap && rules.IsFormaggioAttivo(); });
    }
    // The first paw comes down on the mouse in a second and a bit.
    void Threaten(Topolino& mouse) {
        mouse.object.SetPosition(rules.zampe[0]->posizioneCentrale->Position());
        rules.zampe[0]->Entra(1);
    }
};

TEST(Topolini, EachCheeseGoesToOneMouseAndComesBackAwayFromIt) {
    Kitchen kitchen(2);
    for (int round = 1; round <= 3; ++round) {
        const Vec3 cheese = kitchen.rules.formaggio->object.Position();
        EXPECT_GT(Distance(cheese, kitchen.red.object.Position()), 4.5f);
        // Both mice are put within reach of the cheese, on opposite sides. The sum of their scores
        // must still grow by just one a round.
        kitchen.red.object.SetPosition(cheese + Vec3(2, 0, 0));
        kitchen.blue.object.SetPosition(cheese - Vec3(2, 0, 0));
        kitchen.RunUntil([&] { return !kitchen.rules.IsFormaggioAttivo(); }, 1);
        EXPECT_EQ(kitchen.rules.GetPunteggioGiocatore(Player::RED) +
                      kitchen.rules.GetPunteggioGiocatore(Player::BLUE),
                  round);
        kitchen.RunUntil([&] { return kitchen.rules.IsFormaggioAttivo(); }, 3);
    }
}

TEST(Topolini, APawsPrintGrowsEachTimeFromNothing) {
    Kitchen kitchen(2);
    const Object& print = kitchen.rules.zampe[0]->avviso->Child(0);
    for (int paw = 0; paw < 2; ++paw) {
        kitchen.rules.zampe[0]->Entra(1);
        EXPECT_EQ(print.LocalScale().x, 0) << paw;
        // Three seconds see the print fully grown and the visit over, so the second paw starts
        // afresh.
        kitchen.RunFor(3);
        EXPECT_EQ(print.LocalScale().x, 1) << paw;
    }
}

TEST(Topolini, AStunLastsThreeSecondsAndOutlastsAHeldButton) {
    Kitchen kitchen(2);
    // A running mouse that makes no headway stays below the paw.
    kitchen.red.velocitaMovimento = 0;
    input->Press(1, ScreenPoint(kitchen.At("InGame/Seats/RED/Button")));
    kitchen.Threaten(kitchen.red);
    kitchen.RunFor(1);
    EXPECT_FALSE(kitchen.red.isFermo || kitchen.red.isStunnato);
    kitchen.RunUntil([&] { return kitchen.red.isStunnato; }, 0.5f);
    kitchen.RunFor(2.9f);
    EXPECT_TRUE(kitchen.red.isStunnato);
    kitchen.RunFor(0.3f);
    // The button was held all along, but after 3.2 seconds the mouse is awake and still standing:
    // it needs a new press.
    EXPECT_TRUE(kitchen.red.isFermo && !kitchen.red.isStunnato);
}

TEST(Topolini, APawStunsWhoeverIsBelowItWhereTheyStand) {
    // The paw must catch mice off its centre too, and must not push them.
    for (const Vec2 aside : {Vec2(), {3, 0}, {-2, -2}, {0, 4}}) {
        Kitchen kitchen(2);
        kitchen.Threaten(kitchen.red);
        const Vec2 place = kitchen.red.object.Position().xy() + aside;
        kitchen.red.object.SetPosition(place);
        kitchen.RunFor(1.4f);
        EXPECT_TRUE(kitchen.red.isStunnato) << aside.x;
        EXPECT_LT(Distance(kitchen.red.object.Position().xy(), place), 0.01f) << aside.x;
    }
}

TEST(Topolini, AMouseThatComesToBelowAPawStaysOnTheTable) {
    Kitchen kitchen(2);
    ZampaGatto& paw = *kitchen.rules.zampe[0];
    // The stun ends after 3 seconds, about 1.6 after the paw is called, so the mouse can move
    // again while the paw may still be on it. It must not be shoved off the edge.
    kitchen.red.object.SetPosition(Vec2(-12, paw.object.Position().y));
    kitchen.red.PrendiDanno();
    kitchen.RunFor(1.4f);
    paw.Entra(0.3f);
    kitchen.RunFor(2.5f);
    EXPECT_FALSE(kitchen.red.isStunnato);
    EXPECT_GT(kitchen.red.object.Position().x, -15.6f);
}

TEST(Topolini, TheComputerRunsFromUnderAPaw) {
    Kitchen kitchen(1);
    // With no cheese to run for, only the paw can set the mouse going.
    kitchen.rules.sogliaFormaggio = 1000;
    kitchen.rules.formaggio->object.SetActive(false);
    kitchen.Threaten(kitchen.blue);
    kitchen.blue.object.SetEuler({});
    kitchen.RunFor(1.6f);
    EXPECT_TRUE(kitchen.blue.isFermo && !kitchen.blue.isStunnato);
}

TEST(Topolini, AFlashEndsInTheSeatsOwnColour) {
    Kitchen kitchen(4);
    PartiDaColorare& green = *kitchen.rules.topoGreen->colori;
    green.Type().FindOperation("Lampeggia")->call(green, nullptr); // as a template does
    // Twice as long as the flash of 0.2 seconds.
    kitchen.RunFor(0.4f);
    EXPECT_EQ(green.listaSprite[0]->color, Palette::Green.face);
}

TEST(Topolini, TheComputerDecidesAsOftenAtAnyFrameRate) {
    for (const int rate : {30, 120}) {
        Kitchen kitchen(1);
        // Equal ends give the same interval at any difficulty.
        kitchen.blue.intervalloFrequenzaCPU = {0.11f, 0.11f};
        int decisions = 0;
        for (int frame = 0; frame < 5 * rate; ++frame) {
            const float before = kitchen.blue.timerCPU;
            kitchen.Frame(1 / float(rate));
            // The timer only drops when a decision is made. Five seconds hold about 45 intervals.
            // Were the remainder dropped, 30 frames a second would decide at every fourth frame,
            // only some 37 times.
            decisions += kitchen.blue.timerCPU < before;
        }
        EXPECT_NEAR(decisions, 5 / 0.11f, 1.5f) << rate;
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::Topolini
