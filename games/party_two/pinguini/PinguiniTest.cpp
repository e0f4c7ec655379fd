/*
 * Plays short matches with real frames and physics and checks the rules of the penguin game:
 * sliding, eating, landing places, falls, the end of the match and the computer player. Each test
 * builds its own Lunch, puts penguins and fish where it needs them, lets time run and then reads
 * scores and flags. The waiting times are chosen around the durations in the game, such as the
 * flight of 1 second or the fall of 1.2, so changing those means changing the tests.
 */
#include "frames/TestGame.h"
#include "games/party_two/pinguini/Pinguino.h"

namespace Ostrevan::Brisolas::Pinguini {

// A match that has begun, in which no fish comes by itself.
struct Lunch : TestGame {
    ControllerPinguini& rules = At<ControllerPinguini>();
    Pinguino &red = *rules.giocatoreRosso, &blue = *rules.giocatoreBlu;

    explicit Lunch(int players = 2) : TestGame("Pinguini", players) {
        RunUntil([&] { return rules.canTap; });
        // The timer would need 1000 seconds to reach this, far longer than a test runs.
        rules.sogliaLanciaPesce = 1000;
    }
    PescePinguni& Throw(Vec2 place) {
        PescePinguni& fish = *rules.PrendiScriptPesce(rules.poolPesci->Istanzia(Vec3()));
        fish.Lancia(place, 1, &rules);
        return fish;
    }
    void Slide(Pinguino& penguin, Vec2 from, Vec2 way) {
        penguin.object.SetPosition(from);
        penguin.myRigid->velocity = way * 3;
        // Some frames must pass before the release, because ShowMotion clears isFermo only once it
        // has seen the speed, and OnJoystickRelease ignores a penguin that stands. With a zero
        // `way` it stays standing, so no slide begins.
        RunFor(0.05f);
        penguin.OnJoystickRelease();
    }
    long long Score(const Pinguino& penguin) { return rules.GetPunteggioGiocatore(penguin.giocatore); }
};

TEST(Pinguini, LettingGoSlidesOnlyWhoMovesAndTheBankHolds) {
    Lunch lunch;
    lunch.Slide(lunch.red, {6, -5}, {});
    EXPECT_TRUE(lunch.red.IsModalitaCamminata());

    const Vec2 thumb = ScreenPoint(lunch.At("InGame/Seats/RED/Joystick/Stick"));
    input->Press(1, thumb);
    lunch.Frame();
    input->Move(1, thumb + Vec2(100, 0));
    lunch.RunFor(0.2f);
    EXPECT_FALSE(lunch.red.isFermo);
    // A cancelled touch must halt the penguin, where lifting the thumb would send it sliding.
    input->CancelAll(); // a call comes
    lunch.RunFor(0.05f);
    EXPECT_TRUE(lunch.red.IsModalitaCamminata() && lunch.red.isFermo);

    lunch.Slide(lunch.red, {6, -5}, {1, 0});
    lunch.RunFor(0.05f);
    EXPECT_NEAR(lunch.red.myRigid->velocity.x, lunch.red.velocitaMassimaScivolata, 2);
    // It was sent to the right, so a speed below -5 shows that the bank has thrown it back.
    lunch.RunUntil([&] { return lunch.red.myRigid->velocity.x < -5; }, 1);
    lunch.red.OnJoystickPress();
    lunch.RunFor(0.05f);
    EXPECT_LE(lunch.red.myRigid->velocity.Length(), lunch.red.velocitaMassimaCamminata);

    // The bounce off the bank has already lowered the pitch, so it is reset for the next bump to
    // be told apart. That one sets 0.85, which climbs only to about 0.88 in 0.2 seconds, still
    // under the limit.
    lunch.red.audioScivolata->pitch = 1;
    lunch.blue.object.SetPosition({-6, -5});
    lunch.Slide(lunch.red, {-2, -5}, {-1, 0});
    lunch.RunFor(0.2f);
    EXPECT_LT(lunch.red.audioScivolata->pitch, 0.95f) << "a bump into who stands is heard";
}

TEST(Pinguini, AFishIsEatenWhenItHasLandedByTheNearestAlone) {
    Lunch lunch;
    lunch.red.object.SetPosition({6, 1.55f});
    lunch.blue.object.SetPosition({6, -1.55f});
    for (const int meal : {1, 2}) { // the second is the same fish, back from the pool
        // At y -0.3 the fish lies 1.25 from blue and 1.85 from red, so blue eats it; at 0.3 the
        // distances swap and red does. Blue's score is therefore 1 after both rounds.
        PescePinguni& fish = lunch.Throw({6, meal == 1 ? -0.3f : 0.3f});
        // This throw comes during the flight and must be ignored, or the fish would land out of
        // reach at x -6.
        fish.Lancia({-6, 0, 0}, 0.1f, &lunch.rules);
        // Just short of the flight's 1 second, the fish is over the penguins but not yet edible.
        lunch.RunFor(0.95f);
        EXPECT_EQ(lunch.Score(lunch.red) + lunch.Score(lunch.blue), meal - 1);
        EXPECT_FLOAT_EQ(fish.object.LocalScale().x, 1);
        lunch.RunFor(1);
        EXPECT_EQ(lunch.Score(lunch.red) + lunch.Score(lunch.blue), meal);
        EXPECT_EQ(lunch.Score(lunch.blue), 1);
        EXPECT_FALSE(fish.object.IsActive());
    }
    lunch.RunFor(1);
    EXPECT_FALSE(TheWorld().Find<EatFishEffectDestroy>());
}

TEST(Pinguini, FishLandApartUntilThePoolIsEmptyAndFlopOnTheSpot) {
    Lunch lunch;
    // Without penguins nobody eats, so the pool really runs out. The two throws beyond its size
    // must neither fail nor make it grow.
    lunch.rules.playerParentObject->SetActive(false);
    const auto& all = lunch.rules.listaPesci;
    for (std::size_t i = 0; i < all.size() + 2; ++i) {
        lunch.rules.LanciaFuoriPesce();
        // The wait outlasts the flight, since LandingPlace counts a fish's place as taken only
        // once it is edible.
        lunch.RunFor(1.1f);
    }
    EXPECT_EQ(lunch.rules.poolPesci->oggettiPool.size(), all.size());
    for (const Ref<PescePinguni>& fish : all) {
        EXPECT_GE(fish->object.Position().Length(), lunch.rules.holeSize);
        for (const Ref<PescePinguni>& other : all)
            EXPECT_TRUE(other == fish || Distance(fish->object.Position(), other->object.Position()) >= 2);
    }

    // With its own jumps put off, half a second lets one already begun, 0.3 seconds long, come to
    // its end before the mesh is moved by hand.
    all[0]->sogliaTimerSaltello = 1000;
    lunch.RunFor(0.5f);
    all[0]->mesh->SetLocalPosition({-0.5f, 0, 0}); // as a jump leaves it that was cut short
    all[0]->Saltella();
    lunch.RunFor(0.5f);
    EXPECT_NEAR(all[0]->mesh->LocalPosition().x, 0, 0.01f);
}

TEST(Pinguini, WhoFallsComesBackFromTheirOwnEndWithTheirScore) {
    for (const auto& [seat, side] : {std::pair{"RED", -1}, {"BLUE", 1}, {"GREEN", 1}, {"YELLOW", -1}}) {
        SCOPED_TRACE(seat);
        Lunch lunch(4);
        Pinguino& penguin = lunch.At<Pinguino>(std::string("Penguins/") + seat);
        lunch.rules.AumentaPunteggioGiocatore(penguin.giocatore, 3);
        lunch.Slide(penguin, {0, 6}, {0, -1});
        lunch.RunUntil([&] { return penguin.isCadendo; }, 1);
        lunch.RunFor(0.3f);
        // A second call during the fall must change nothing; a second routine would run beside the
        // first.
        penguin.Cadi();
        // The fall lasts three waits of 0.4 seconds. So 1.5 seconds after its start the penguin
        // has been moved 15 units outwards and waits there.
        lunch.RunFor(1.2f);
        EXPECT_NEAR(penguin.object.Position().y, penguin.posizionePartenza.y + 15.0f * float(side), 0.01f);
        lunch.RunFor(2.5f);
        EXPECT_EQ(penguin.pernoRotazione->LocalScale().x, 0) << "it would show under the thumb";
        lunch.RunFor(1);
        EXPECT_FALSE(penguin.canTap);
        lunch.RunUntil([&] { return penguin.canTap; }, 0.4f);
        lunch.RunFor(0.5f);
        EXPECT_LT(Distance(penguin.object.Position(), penguin.posizionePartenza), 0.2f);
        EXPECT_FLOAT_EQ(penguin.object.LocalScale().x, 1);
        EXPECT_FLOAT_EQ(penguin.pernoRotazione->LocalScale().x, 1);
        EXPECT_EQ(lunch.Score(penguin), 3);
    }
}

TEST(Pinguini, ALongFrameInTheHoleLeavesNoPenguinInvisible) {
    Lunch lunch;
    lunch.red.Cadi();
    lunch.RunFor(0.5f);
    // The shrinking begins at 0.4 seconds and lasts 0.75, so it ends at 1.15, only 0.05 before the
    // fall does. Shifting its time imitates a long frame that uses up this margin.
    for (const TweenRef& tween : RastelTween::Instance().TweenSuOggetto(lunch.red.object))
        tween->tempo += 0.2f;
    lunch.RunFor(2);
    EXPECT_FLOAT_EQ(lunch.red.object.LocalScale().x, 1);
}

TEST(Pinguini, TheLastFishStopsAllAlsoWhoIsOnTheWayBack) {
    Lunch lunch;
    lunch.rules.maxPoints = 1;
    lunch.blue.Cadi();
    lunch.Throw(lunch.red.object.Position().xy());
    // Red wins after about 1 second, while blue is still falling. The rest of the time lets blue's
    // return finish, which must not give canTap back.
    lunch.RunFor(7);
    EXPECT_EQ(lunch.host.places.at(0).first, Player::RED);
    EXPECT_FALSE(lunch.red.canTap);
    EXPECT_FALSE(lunch.blue.canTap);
}

TEST(Pinguini, TheComputerWalksRoundTheHoleAndWaitsAfterAMiss) {
    Lunch lunch(1);
    lunch.rules.ImpostaDifficolta(1);
    lunch.blue.CalcolaSogliaAzioneCPU();
    lunch.blue.object.SetPosition({0, 7});
    lunch.Throw({0, -7});
    // The straight line from {0, 7} to {0, -7} crosses the hole, so the computer has to correct
    // its way first.
    lunch.RunUntil([&] { return lunch.blue.isAggiustandoPosizione; }, 2);
    lunch.RunUntil([&] { return lunch.Score(lunch.blue) == 1; }, 5);

    lunch.Throw({-7, -7});
    lunch.RunUntil([&] { return lunch.blue.bersaglioCPU && !lunch.blue.isAggiustandoPosizione; }, 6);
    // Stopped by hand, the computer has missed its fish and must not try again by itself, even in
    // 30 seconds. Red's meal then makes it drop the target, and it goes for the fish it had
    // missed.
    lunch.blue.myRigid->Stop();
    lunch.RunFor(30);
    EXPECT_EQ(lunch.Score(lunch.blue), 1);
    lunch.Throw(lunch.red.object.Position().xy());
    lunch.RunUntil([&] { return lunch.Score(lunch.red) == 1; }, 2);
    lunch.RunUntil([&] { return lunch.Score(lunch.blue) == 2; }, 3);
}

TEST(Pinguini, EachEatenFishMakesTheComputerThinkAnew) {
    Lunch lunch(1);
    lunch.blue.sogliaAzioneCPU = 2;
    lunch.blue.object.SetPosition({-6, 9});
    lunch.Throw({-6, -7});
    // Red eats a fish about every 1.1 seconds, and each meal calls TogliBersaglio on blue. In all
    // 4.4 seconds pass, more than the threshold of 2, yet that must not have been drawn anew.
    for (int fish = 0; fish < 4; ++fish) {
        lunch.Throw(lunch.red.object.Position().xy());
        lunch.RunFor(1.1f);
    }
    EXPECT_EQ(lunch.Score(lunch.red), 4);
    EXPECT_EQ(lunch.blue.sogliaAzioneCPU, 2) << "it has come to an end, and drawn a new time";
    lunch.RunUntil([&] { return bool(lunch.blue.bersaglioCPU); }, 2);
}

} // namespace Ostrevan::Brisolas::Pinguini
