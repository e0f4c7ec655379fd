/*
 * Plays matches in simulated time and checks their outcome: who wears the crown, points, mud and
 * drinks, the mower, the computer's running and the garden plans. Most tests build a Yard, place
 * runners with Put, call their methods or let contacts happen, and run the clock before they look.
 * The Yard switches off the plans and the mower, so a test that needs them switches them on
 * itself.
 */
#include "frames/TestGame.h"
#include "games/party_two/king_yard/Garden.h"
#include "games/party_two/king_yard/GiocatoreKingYard.h"

namespace Ostrevan::Brisolas::KingYard {

// A match that has begun, in a garden that is empty but for the crown.
struct Yard : TestGame {
    ControllerKingYard& rules = At<ControllerKingYard>();
    GiocatoreKingYard &red = *rules.redPlayer, &blue = *rules.bluePlayer;

    explicit Yard(int players = 2, TestMatch match = {}) : TestGame("KingYard", players, match) {
        At("Garden/Plans").SetActive(false);
        At("Mower").SetActive(false);
        // Long enough that no drink comes by itself during a test; a test that wants one sets
        // timerEnergyDrink to 1000.
        rules.tempoEnergyDrink = 1000;
        // Until then Personaggio::Run ignores every direction.
        RunUntil([&] { return rules.canTap(); });
    }
    // The short run at the end lets contacts at the new place take effect before the test looks at
    // the result.
    void Put(Component& runner, Vec2 place) {
        runner.object.SetPosition(place);
        runner.object.Get<Body>()->Stop();
        RunFor(0.05f);
    }
};

TEST(KingYard, ACrownOrADrinkThatFadesIsNotTakenAgain) {
    Yard yard;
    yard.Put(yard.red, {0.9f, 0});
    yard.Put(yard.blue, {-0.7f, 0});
    // Blue stands by a crown that is still active though already taken; without this check the
    // expectation on blue could pass for want of a crown.
    ASSERT_TRUE(yard.At("Crown").IsActive());
    EXPECT_TRUE(yard.red.hasCrown);
    EXPECT_FALSE(yard.blue.hasCrown);

    // Every place for the drink is now the crown's, so it is bound to appear near red. Blue is
    // sent away first and comes back once red has drunk.
    yard.rules.positionEnergyDrink.assign(4, yard.At("Crown"));
    yard.Put(yard.blue, {-3, 0});
    yard.rules.timerEnergyDrink = 1000;
    yard.RunUntil([&] { return yard.red.isSpeededUp; }, 1);
    yard.At<CircleCollider>("Drink").radius = 40; // it has shrunk, and must still reach
    yard.Put(yard.blue, {-0.7f, 0});
    ASSERT_TRUE(yard.At("Drink").IsActive());
    EXPECT_FALSE(yard.blue.isSpeededUp);
}

// Whose callback comes first depends on the seat.
TEST(KingYard, ABumpTakesTheCrownOnceUnlessTheThiefIsStunned) {
    // Six matches, either seat wearing the crown in three cases of who is stunned. Each has a new
    // Yard, so no stun or crown carries over.
    for (const bool redWears : {true, false})
        for (const auto& [wearerIsStunned, thiefIsStunned] :
             {std::pair{false, false}, {true, false}, {false, true}}) {
            SCOPED_TRACE(testing::Message() << redWears << wearerIsStunned << thiefIsStunned);
            Yard yard;
            GiocatoreKingYard &wearer = redWears ? yard.red : yard.blue,
                              &thief = redWears ? yard.blue : yard.red;
            yard.Put(wearer, {0, 0});
            // A stun without knock-back leaves the runner where it was put.
            if (wearerIsStunned) wearer.TakeDamage({});
            if (thiefIsStunned) thief.TakeDamage({});
            yard.Put(thief, {1.1f, 0});
            EXPECT_EQ(wearer.hasCrown, thiefIsStunned);
            EXPECT_EQ(thief.hasCrown, !thiefIsStunned);
            EXPECT_EQ(wearer.isTakingDamage, !thiefIsStunned);
            // The thief stands at x = 1.1, so the knock sends the wearer towards negative x. A
            // wearer who is already stunned loses the crown but gets no second knock, as
            // TakeDamage refuses while a stun runs.
            EXPECT_EQ(wearer.personaggio->myRigid->velocity.x < -3, !wearerIsStunned && !thiefIsStunned);
            yard.RunFor(2);
            EXPECT_EQ(thief.hasCrown, !thiefIsStunned) << "who only stays in touch takes nothing";
        }
}

// Though somebody still slides into them.
TEST(KingYard, WhoWinsKeepsTheCrown) {
    Yard yard;
    // One second of wearing is then enough to win.
    yard.rules.scoreToWin = 1;
    yard.Put(yard.blue, {0, 4});
    yard.blue.GetCrown();
    yard.RunUntil([&] { return yard.rules.gameWon(); }, 1.5f);
    // The same distance of 1.1 at which a bump takes the crown during a match.
    yard.Put(yard.red, {1.1f, 4});
    EXPECT_TRUE(yard.blue.hasCrown);
}

TEST(KingYard, WornTimeOutlastsATheftAndTheLastPointStopsAllButTheDrinks) {
    Yard yard;
    yard.rules.scoreToWin = 2;
    yard.red.GetCrown();
    // 1.7 seconds make one point and leave 0.7 towards the next. The 0.4 worn after the pause
    // bring that to 1.1, which gives the second point; had the rest been lost, the match would not
    // be won.
    yard.RunFor(1.7f);
    yard.red.DropCrown();
    yard.RunFor(2);
    EXPECT_EQ(yard.rules.GetPlayerScore(Player::RED), 1);
    yard.red.GetCrown();
    yard.RunFor(0.4f);
    EXPECT_TRUE(yard.rules.gameWon());
    // Blue did not win, and is stopped as well.
    EXPECT_FALSE(yard.blue.personaggio->canTap);
    yard.rules.timerEnergyDrink = 1000;
    yard.RunFor(2);
    EXPECT_TRUE(yard.rules.isEnergyDrinkActive);
    EXPECT_EQ(yard.rules.GetPlayerScore(Player::RED), 2);
    EXPECT_EQ(yard.At<SoundSource>("Mower").volume, 0);
}

TEST(KingYard, OfMudAndDrinkTheLastCounts) {
    Yard yard;
    const auto modifierAfter = [&](float seconds) {
        yard.RunFor(seconds);
        return yard.red.personaggio->speedModifier;
    };
    // The later effect replaces the earlier: if the two were multiplied, the factor would be 0.84
    // and both expectations would fail.
    yard.red.GetMuddied();
    yard.red.SpeedUpCharacter();
    EXPECT_FLOAT_EQ(modifierAfter(0.1f), 1.4f);
    yard.red.GetMuddied();
    EXPECT_FLOAT_EQ(modifierAfter(0.1f), 0.6f);
    // Once the mud is over the factor is 1 and not 1.4, so the drink it replaced does not come
    // back.
    EXPECT_FLOAT_EQ(modifierAfter(yard.red.tempoRallentamento), 1);
}

TEST(KingYard, TheMowerFlingsThroughItsMiddleAndTheStunEnds) {
    Yard yard;
    Object& mower = yard.At("Mower");
    // Ends the mower's own movement, which would carry it away from the place set next.
    RastelTween::Cancella(mower);
    mower.SetPosition({0, 4});
    mower.SetActive(true);
    const float maxSpeed = yard.red.personaggio->maxSpeed;
    yard.Put(yard.red, {1, 4});
    // A refusal shows that contact with the mower has already begun a stun.
    EXPECT_FALSE(yard.red.TakeDamage({}));
    yard.RunUntil([&] { return !yard.red.isTakingDamage; }, 2);
    // Red began at x = 1, to the right of the mower's middle at 0, and has to end up beyond it on
    // the left.
    EXPECT_LT(yard.red.object.Position().x, -1.2f);
    EXPECT_EQ(yard.red.personaggio->maxSpeed, maxSpeed);
    EXPECT_TRUE(yard.red.personaggio->canTap);
}

TEST(KingYard, TheComputerGoesRoundAHedgeAndThenRunsAway) {
    // With one person in the match, blue is run by the computer, while nobody steers red.
    Yard yard(1, {.difficulty = Difficulty::Hard});
    yard.At("Garden/Plans").SetActive(true);
    for (const Ref<GardenPlan>& plan : yard.At<Garden>("Garden").plans)
        plan->object.SetActive(plan->object.name == "Court");
    yard.red.GetCrown();
    yard.Put(yard.red, {4.3f, 0});
    yard.Put(yard.blue, {1.5f, 0});
    yard.RunUntil([&] { return yard.blue.hasCrown; }, 8);
    yard.RunFor(1);
    // Blue has to touch red to take the crown, so this distance is gained within the one second
    // after the theft.
    EXPECT_GT(Distance(yard.blue.object.Position(), yard.red.object.Position()), 3);
}

TEST(KingYard, TheComputerGoesForThePersonWhileTheCrownLies) {
    Yard yard(1, {.difficulty = Difficulty::Hard});
    yard.Put(yard.red, {3, -5});
    yard.Put(yard.blue, {3, 3});
    // The two start 8 apart and the crown is left unworn; blue has to close in to 2.5 without
    // taking it.
    yard.RunFor(15);
    EXPECT_FALSE(yard.blue.hasCrown);
    EXPECT_LT(Distance(yard.blue.object.Position(), yard.red.object.Position()), 2.5f);
}

TEST(KingYard, NoPlanLetsTheMowerIntoAnObstacleOrHidesADrinkInOne) {
    Yard yard;
    yard.At("Garden/Plans").SetActive(true);
    const LayerMask obstacles = LayerMask::Of({"Obstacle"});
    const auto& plans = yard.At<Garden>("Garden").plans;
    for (const Ref<GardenPlan>& plan : plans) {
        SCOPED_TRACE(plan->object.name);
        // One plan at a time, so that an obstacle that is found belongs to the plan named in the
        // trace.
        for (const Ref<GardenPlan>& other : plans) other->object.SetActive(other == plan);
        plan->lawn.Aggiorna();
        // The lawn grown by 0.6 on each side: one 6 wide is searched over 7.2.
        const Vec2 swept(plan->lawn.width() + 1.2f, plan->lawn.height() + 1.2f);
        EXPECT_TRUE(physics->InBox({}, swept, 0, obstacles).empty());
        for (const Ref<Object>& place : plan->drinkPlaces)
            EXPECT_TRUE(physics->InCircle(place->Position().xy(), 0.5f, obstacles).empty());
    }
}

TEST(KingYard, APlanLeavesTheControllerWhatTheTemplateGaveIt) {
    // Sets two fields on top of the included template. If a plan wrote its own values over them,
    // the list would differ from the one entry, or the width from the 6 between -3 and 3.
    TestGame game("include: KingYard\nControllerKingYard:\n  positionEnergyDrink: [Crown]\n  lawnMowerArea: "
                  "{tipoBox: Coordinate, xMinima: -3, xMassima: 3, yMinima: -1, yMassima: 1}\n",
                  2);
    const auto& rules = *game.game.Get<ControllerKingYard>();
    ASSERT_EQ(rules.positionEnergyDrink.size(), 1u);
    EXPECT_EQ(rules.positionEnergyDrink[0]->name, "Crown");
    EXPECT_EQ(rules.lawnMowerArea.width(), 6);
}

} // namespace Ostrevan::Brisolas::KingYard
