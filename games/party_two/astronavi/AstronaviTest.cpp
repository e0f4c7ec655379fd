/*
 * Plays the star race in a simulated game and checks its timing, spacing, wrapping, black hole,
 * asteroid, computer and joystick. Space waits until the ships can be steered; the tests then put
 * ships and timers where they need them and run the game for a set time. Many of those times
 * follow from the wait of 2 to 5 seconds before a star.
 */
#include "frames/TestGame.h"
#include "games/party_two/astronavi/ControllerAstronavi.h"

namespace Ostrevan::Brisolas::Astronavi {
namespace {

// After the countdown, without the asteroid and with a black hole that doesn't come by itself.
struct Space : TestGame {
    ControllerAstronavi& rules = At<ControllerAstronavi>();
    Astronave &red = *rules.redSpaceship, &blue = *rules.blueSpaceship;

    explicit Space(int players = 2, const TestMatch& match = {}) : TestGame("Astronavi", players, match) {
        rules.sogliaBucoNero = 1000;
        At("Orbit").SetActive(false);
        RunUntil([&] { return rules.canTap; });
    }
    void AwaitStar() {
        // The collider comes on velocitaEntrata after the star shows, and the star can't be taken
        // before that.
        RunUntil([&] { return rules.star1Collider->IsEnabled(); }, 6);
    }
};

TEST(Astronavi, AStarScoresOnceAndTheNextComesAfterAWhile) {
    Space game;
    game.AwaitStar();
    const Vec3 star = game.rules.star1->Position();
    game.red.object.SetPosition(star + Vec3(0.7f, 0, 0));
    game.blue.object.SetPosition(star - Vec3(0.7f, 0, 0));
    // Both ships touch the star, but Take switches its collider off at the first. The shortest
    // wait for the next is 2 seconds, so none can have come at 1.9; 1.9 + 3.2 is just past the
    // longest, 5.
    game.RunFor(1.9f);
    EXPECT_EQ(game.rules.GetPunteggioGiocatore(Player::RED) + game.rules.GetPunteggioGiocatore(Player::BLUE),
              1);
    EXPECT_FALSE(game.rules.star1->IsActive());
    game.RunUntil([&] { return game.rules.star1->IsActive(); }, 3.2f);
}

TEST(Astronavi, StarsWaitForACountdownOfAnyLengthAndOnlyFourGetTheSecond) {
    for (const int players : {3, 4}) {
        TestGame game("Astronavi", players);
        auto& rules = game.At<ControllerAstronavi>();
        game.RunFor(0.1f);
        game.host.ShowCountdown(0, [] {}); // takes the place of the game's own
        // Longer than the longest wait of 5 seconds, so a star scheduled before Inizializza would
        // show up.
        game.RunFor(6);
        EXPECT_FALSE(rules.star1->IsActive());
        rules.Inizializza();
        game.RunFor(5.1f);
        EXPECT_TRUE(rules.star1->IsActive());
        EXPECT_EQ(rules.star2->IsActive(), players == 4);
    }
}

TEST(Astronavi, ANewStarKeepsClearOfWhereTheShipsAreNowOrTakesTheRoomiestPlace) {
    Space game;
    ControllerAstronavi& rules = game.rules;
    game.red.object.SetPosition({3, 4, 0});
    game.blue.object.SetPosition({0, 4, 0});
    // A spacing of 3 can be met. 100 can't, so FindPlace falls back on the roomiest of its draws,
    // which must still be 7 away from both ships.
    for (const auto& [asked, kept] : {std::pair(3.0f, 3.0f), std::pair(100.0f, 7.0f)}) {
        rules.distanceStarAndShip = asked;
        for (int i = 0; i < 30; ++i) {
            rules.CreaStella();
            for (const Astronave* ship : {&game.red, &game.blue})
                EXPECT_GE(Distance(rules.star1->Position(), ship->object.Position()), kept);
            // The second star doesn't appear with two players, but its position counts all the
            // same.
            EXPECT_GE(Distance(rules.star1->Position(), rules.star2->Position()), rules.distanceBetweenStars);
        }
    }
}

TEST(Astronavi, AShipWrapsOnceAtEachEdgeAlsoInFramesWithoutAPhysicsStep) {
    for (const Vec2 way : {Vec2(0, 1), Vec2(0, -1), Vec2(1, 0), Vec2(-1, 0)}) {
        Space game;
        const Vec2 corner = game.rules.limiteAltoDx->Position().xy();
        // For way (0, 1) the edge is the middle of the top and aside is (1, 0): the ship starts
        // one unit to the right of it and must come out at the bottom, at aside - edge.
        const Vec2 edge(way.x * corner.x, way.y * corner.y), aside(way.y, way.x);
        game.red.object.SetPosition(edge + aside);
        game.red.rigid->velocity = way * 3;
        for (int frame = 0; frame < 4; ++frame) {
            game.red.Teletrasporto();
            EXPECT_LT(Distance(game.red.object.Position().xy(), aside - edge), 0.001f);
        }
        game.RunFor(0.3f);
        // 0.3 seconds at 3 units a second make 0.9 from the far edge if no speed is lost; 0.55 to
        // 0.95 pass.
        EXPECT_NEAR(Dot(game.red.object.Position().xy() + edge, way), 0.75f, 0.2f);

        game.red.rigid->Stop(); // another pushed it over the edge
        game.red.object.SetPosition(edge + way * 0.1f + aside);
        for (int frame = 0; frame < 4; ++frame) {
            game.Frame();
            EXPECT_LT(Distance(game.red.object.Position().xy(), aside - edge), 0.001f);
        }
    }
}

TEST(Astronavi, TheBlackHolePullsOnlyWhileItIsThere) {
    Space game;
    ControllerAstronavi& rules = game.rules;
    const auto isPulled = [&] {
        game.red.object.SetPosition({2, 0, 0});
        game.red.rigid->Stop();
        game.RunFor(0.2f);
        return game.red.rigid->velocity.x < -0.1f;
    };
    EXPECT_FALSE(isPulled());
    // OnFrame opens the hole above the threshold, not at it, so it counts one more frame first.
    rules.timerBucoNero = rules.sogliaBucoNero;
    EXPECT_FALSE(isPulled()) << "it is still opening";
    game.RunFor(rules.velocitaEntrata);
    EXPECT_TRUE(isPulled());
    game.RunUntil([&] { return !rules.blackHole->IsActive(); }, rules.tempoRimaneBucoNero + 1);
    // The timer restarts as the hole begins to close, and the hole goes inactive when its sound
    // has faded, 2 * velocitaUscita later.
    EXPECT_NEAR(rules.timerBucoNero, 2 * rules.velocitaUscita, 0.1f);
    EXPECT_FALSE(isPulled());
}

TEST(Astronavi, TheAsteroidThrowsAShipBackFasterThanItCame) {
    Space game(4);
    game.At("Orbit").SetActive(true);
    // Inizializza has set it going; held still, it stays where the ship is aimed.
    game.rules.movimentoAsteroide->isPlaying = false;
    game.red.object.SetPosition(game.At("Orbit/Asteroid").Position() - Vec3(1.7f, 0, 0));
    game.red.rigid->velocity = {2, 0};
    game.RunUntil([&] { return game.red.rigid->velocity.x < -4; }, 0.5f);
    EXPECT_EQ(game.rules.GetPunteggioGiocatore(Player::RED), 0) << "it shares its tag with the second star";
}

TEST(Astronavi, TheComputerChasesRedUntilAStarIsOut) {
    Space game(1);
    const auto expectThrust = [&](const Object& target, float share) {
        game.RunFor(0.05f);
        const Vec2 way = (target.Position() - game.blue.object.Position()).xy().Normalized();
        EXPECT_LT(Distance(game.blue.direzione, way * share), 0.03f);
    };
    expectThrust(game.red.object, 0.5f);
    game.rules.CreaStella();
    expectThrust(*game.rules.star1, game.rules.difficoltaCalcolata);
}

TEST(Astronavi, TheWeakestComputerGetsOutOfTheBlackHole) {
    Space game(1, {.difficulty = Difficulty::Easy});
    game.rules.timerBucoNero = game.rules.sogliaBucoNero;
    game.RunFor(1);
    game.rules.CreaStella();
    // CreaStella draws a random place, so the star is moved after it.
    game.rules.star1->SetPosition({4, 5, 0});
    // After the countdown, since Inizializza sets difficolta itself.
    game.blue.difficolta = game.rules.intervalloDifficoltaEasy.x;
    game.blue.object.SetPosition({});
    game.blue.rigid->Stop();
    game.RunUntil([&] { return game.blue.object.Position().Length() > 3; }, 4);
}

TEST(Astronavi, TheJoystickFliesTheShipAlsoForTheLeftHanded) {
    for (const bool leftHanded : {false, true}) {
        Space game(2, {.leftHanded = leftHanded});
        // Straight above the middle of the stick, so the ship must fly up for either hand.
        input->Press(1, ScreenPoint(game.red.joystick->object, {0, 110}));
        game.RunFor(0.4f);
        EXPECT_GT(game.red.rigid->velocity.y, 2);
        input->Release(1);
        game.RunFor(0.1f);
        EXPECT_FALSE(game.red.motoreAcceso);
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::Astronavi
