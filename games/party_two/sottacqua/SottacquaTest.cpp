/*
 * Plays the underwater game in a simulated TestGame and checks its course, scrolling, scoring,
 * swimming and computer player. The tests take the controller, mostly from Begin, which waits
 * until taps count, and then set up their case by writing straight into its public fields or its
 * object tree. They run for a fixed time and read back positions and points. Two of them look at
 * the game before Begin would let them, since they need the countdown or the bare layout.
 */
#include "frames/TestGame.h"
#include "games/common/VisibleRect.h"
#include "games/party_two/sottacqua/BloccoOstacoliSottacqua.h"
#include "games/party_two/sottacqua/ControllerSottacqua.h"
#include "games/party_two/sottacqua/PesceSottacqua.h"
#include "runtime/draw/TextRenderer.h"

namespace Ostrevan::Brisolas::Sottacqua {

using Block = BloccoOstacoliSottacqua;

// The returned controller belongs to the game, so the reference must not outlive it. From here on
// the cave scrolls, unless the test stops it.
static ControllerSottacqua& Begin(TestGame& game) {
    auto& cave = game.At<ControllerSottacqua>();
    game.RunUntil([&] { return cave.canTap; });
    return cave;
}

// The result keeps the order in which EachInTree visits the tree. The tests rely on that order,
// because they take the gates as a route from left to right.
static std::vector<Object*> Tagged(Object& top, std::string_view tag) {
    std::vector<Object*> found;
    top.EachInTree([&](Object& each) {
        if (each.tag == tag) found.push_back(&each);
    });
    return found;
}

TEST(Sottacqua, TheGatesOfEveryBlockLeadPastAllThatHurts) {
    TestGame game("Sottacqua", 2);
    auto& cave = Begin(game);
    cave.canTap = false; // nothing scrolls
    // The gap that a fish needs on its line: half its collider's height, and half a unit to spare.
    const float room = cave.redFish->fishCollider->size.y / 2 + 0.5f;
    std::vector<Object*> blocks;
    for (const auto* models :
         {&cave.templateBlocchiFacili, &cave.templateBlocchiMedi, &cave.templateBlocchiDifficili})
        for (const Ref<Object>& model : *models) {
            // The copies stand 100 units apart, the first at a height of 100 and the second at
            // 200, so that none reaches into another or into the cave in play at 0.
            blocks.push_back(&model->Copy(&game.game, {0, 100.0f * float(blocks.size() + 1), 0}));
            blocks.back()->SetActive(true);
        }
    for (int moment = 0; moment < 25; ++moment) { // the piranhas' whole round
        // 25 steps of 0.2 seconds sample five seconds of the piranhas' movement.
        game.RunFor(0.2f);
        for (Object* block : blocks) {
            // All begin and end in the middle of the cave, so that any may follow any other.
            const Vec2 middle = block->Position().xy(), half(cave.distanzaBlocchi / 2, 0);
            // The route runs from the block's left end through its gates to its right end, so the
            // joints between blocks are checked too.
            std::vector<Vec2> route{middle - half};
            for (const Object* gate : Tagged(*block, Block::GATE)) route.push_back(gate->Position().xy());
            route.push_back(middle + half);
            float least = 100;
            for (const std::string_view tag : {Block::CORAL, Block::PIRANHA})
                for (const Object* danger : Tagged(*block, tag)) {
                    // The bounds are taken afresh at each moment, since piranhas move, and they
                    // give the circle's centre and half width in the world.
                    const Rect bounds = danger->Get<CircleCollider>()->Bounds();
                    const Vec2 centre = (bounds.min + bounds.Max()) / 2;
                    // Each leg is sampled at nine points, t = 0, 0.125 and so on to 1. An eighth
                    // is exact in binary, so the end point is not lost to rounding. The distance
                    // to the centre less the radius is the free gap: a danger of radius 1 that is
                    // 3 away leaves 2.
                    for (std::size_t i = 1; i < route.size(); ++i)
                        for (float t = 0; t <= 1; t += 0.125f)
                            least = std::min(least, Distance(Lerp(route[i - 1], route[i], t), centre) -
                                                        (bounds.Max().x - centre.x));
                }
            ASSERT_GT(least, room) << block->name;
        }
    }
}

TEST(Sottacqua, TheCaveGetsFasterAndHarderAndIsClearedBehind) {
    TestGame game("Sottacqua", 2);
    auto& cave = game.At<ControllerSottacqua>();
    // Short enough to stay within the countdown, when the first block is there but the camera has
    // not moved.
    game.RunFor(0.3f);
    EXPECT_EQ(cave.blocchiCreati, 1);
    EXPECT_EQ(cave.containerCamera->Position().x, 0); // the countdown

    // The values lie at and just below the bounds: 0.32 is still easy, 0.33 is already medium, and
    // 0.66 is hard.
    for (const auto& [difficulty, models] : {std::pair{0.32f, &cave.templateBlocchiFacili},
                                             {0.33f, &cave.templateBlocchiMedi},
                                             {0.66f, &cave.templateBlocchiDifficili}}) {
        cave.difficoltaPercorso = difficulty;
        cave.CreaBlocco();
        const Object& block = cave.containerBlocchi->Child(cave.blocchiCreati - 1);
        // The count includes the new block, so the second one stands at twice the distance between
        // blocks.
        EXPECT_EQ(block.Position().x, float(cave.blocchiCreati) * cave.distanzaBlocchi);
        EXPECT_TRUE(std::ranges::any_of(*models, [&](auto& model) { return model->name == block.name; }))
            << difficulty;
    }

    // The winning score is put out of reach, so that hits on the unsteered fish cannot end the
    // match within the ten seconds.
    Begin(game).punteggioPerVincere = 1000;
    // With the timer at its end the camera runs at its top speed from the first second, which
    // makes the distance simply ten times that speed.
    cave.timerGioco = cave.secondiPerDifficoltaMassima;
    game.RunFor(10);
    EXPECT_NEAR(cave.containerCamera->Position().x, 10 * cave.intervalloVelocitaCamera.y, 0.5f);
    // Nobody steers, yet the fish must be carried along inside the left border.
    EXPECT_GT(cave.redFish->bodyPesce->Position().x, cave.posizioneBordoSinistro->Position().x + 1.5f);
    const Block& first = *cave.containerBlocchi->Child(0).Get<Block>();
    // Passed blocks are switched off but stay children of the container, so Child(0) is still the
    // first. The bubble is asked for its own flag, since its parent being off would hide the
    // difference.
    EXPECT_FALSE(first.object.IsActive());
    EXPECT_FALSE(first.bolle.at(0)->IsActiveSelf());
}

TEST(Sottacqua, EveryScreenShowsTheSameStretchOfTheCave) {
    for (const Vec2Int screen : {Vec2Int(1080, 2340), {1080, 1920}, {1200, 1600}, {1600, 1200}}) {
        TestGame game("Sottacqua", 2, {.screen = screen});
        // On a wide screen the rock at the side covers part of the view, so the visible stretch
        // starts at whichever lies further right, the screen's edge or the rock's.
        const Bounds rock = game.At<SpriteRenderer>("Rig/Side/Edge").WorldBounds();
        const float seenFrom = std::max(VisibleRect(*Camera::Main()).min.x, rock.max.x);
        const auto& cave = game.At<ControllerSottacqua>();
        EXPECT_NEAR(cave.posizioneBordoSinistro->Position().x, seenFrom, 0.5f) << screen.x;
        EXPECT_NEAR(cave.containerCamera->Position().x - seenFrom, 10, 0.5f) << screen.x;
    }
}

// The thing stays on the fish throughout, so only the immunity can keep the hits apart.
TEST(Sottacqua, AHitScoresForTheOthersOnceUntilTheImmunityEnds) {
    for (const auto& [tag, points] : {std::pair{Block::CORAL, 1}, {Block::PIRANHA, 2}, {Block::BUBBLE, 0}}) {
        TestGame game("Sottacqua", 3);
        auto& cave = Begin(game);
        // A still camera keeps the fish from being carried away from the thing.
        cave.intervalloVelocitaCamera = {};
        Object& thing = Object::Create("Thing", &game.game);
        thing.tag = tag;
        thing.SetPosition(cave.redFish->object.Position());
        auto& collider = thing.Add<CircleCollider>();
        collider.isTrigger = true;
        collider.radius = 2;
        // A tenth of a second before the immunity ends, one hit has counted. 0.3 seconds later the
        // second has: a piranha gives 2, then 4.
        game.RunFor(cave.redFish->durataInvicibilitaDanno - 0.1f);
        EXPECT_EQ(cave.GetPunteggioGiocatore(Player::BLUE), points) << tag;
        game.RunFor(0.3f);
        EXPECT_EQ(cave.GetPunteggioGiocatore(Player::GREEN), 2 * points) << tag;
        // The hurt seat gets nothing for its own mistake, and the empty fourth seat has neither
        // points nor a fish.
        EXPECT_EQ(cave.GetPunteggioGiocatore(Player::RED), 0) << tag;
        EXPECT_EQ(cave.GetPunteggioGiocatore(Player::YELLOW), 0) << tag;
        EXPECT_FALSE(cave.yellowFish);
    }
}

// The winning score is 20, as the +19 shows. YELLOW goes from 0 to 19, then BLUE from 3 to 22 and
// wins. GREEN would have come to 24, but the match is over before its turn, so it keeps 5 and ends
// third.
TEST(Sottacqua, OfSeveralWhoWouldReachThePointsTheFirstWins) {
    TestGame game("Sottacqua", 4);
    auto& cave = Begin(game);
    game.host.UpdateScore(Player::BLUE, 3);
    game.host.UpdateScore(Player::GREEN, 5);
    cave.AddPointsForPlayerMistake(Giocatore::ROSSO, cave.punteggioPerVincere - 1);
    const float stoppedAt = cave.containerCamera->Position().x;
    std::vector<std::string> shown;
    for (Object& text : cave.pointTexts->object.Children())
        if (text.IsActive()) shown.push_back(text.GetInChildren<TextRenderer>()->text);
    EXPECT_EQ(shown, (std::vector<std::string>{"+19", "+19"})); // YELLOW and BLUE
    game.RunFor(2);
    const Scores::Table<int> places = {
        {Player::BLUE, 1}, {Player::YELLOW, 2}, {Player::GREEN, 3}, {Player::RED, 4}};
    EXPECT_EQ(game.host.places, places);
    EXPECT_EQ(cave.containerCamera->Position().x, stoppedAt);
    // The losers' fish die and the winner's lives on.
    for (const auto& fish : cave.playersInGame) EXPECT_EQ(fish->isAlive, fish->giocatore == Giocatore::BLU);
}

TEST(Sottacqua, HalfTheJoystickIsHalfTheSpeedAtEveryFrameRate) {
    for (const float rate : {30.0f, 120.0f}) {
        TestGame game("Sottacqua", 2);
        auto& cave = Begin(game);
        const Vec2 thumb = ScreenPoint(game.At("InGame/Seats/RED/Joystick/Stick"), {0, 55}); // half the way
        input->Press(1, thumb);
        game.RunFor(1.5f, 1 / rate);
        const PesceSottacqua& red = *cave.redFish;
        EXPECT_NEAR(red.bodyPesce->velocity.y, red.velocitaMassima / 2, 0.8f) << rate;

        // A thumb that goes back to the middle leaves the fish its heading.
        input->Release(1);
        game.RunFor(0.1f);
        // The fish is turned to the right by hand. A zero direction must not be taken for a
        // heading, or the fish would turn away from it.
        cave.redFish->pesce->SetRotation(Quat::UpAlong({1, 0}));
        cave.redFish->Muovi({});
        game.RunFor(0.3f);
        EXPECT_NEAR(red.pesce->Up().x, 1, 0.01f);
    }
}

TEST(Sottacqua, TheComputerHeadsForTheNextGateAheadOfTheCamera) {
    TestGame game("Sottacqua", 1, Difficulty::Hard);
    auto& cave = Begin(game);
    const PesceSottacqua& blue = *cave.blueFish;
    const auto gates = Tagged(cave.containerBlocchi->Child(0), Block::GATE);
    EXPECT_FALSE(blue.PrendiCheckPoint(5));
    // Moved out of its block, the gate must still be found. With the camera level with the first
    // gate, that one no longer lies ahead, and the second is next.
    gates[1]->SetParent(&game.game); // it counts wherever it lies
    cave.containerCamera->SetPosition(Vec2(gates[0]->Position().x, 0));
    EXPECT_EQ(blue.PrendiCheckPoint(10).Get(), gates[1]);
}

TEST(Sottacqua, TheComputerHardlyEverGetsHurtOnHard) {
    long long points = 0; // RED's, whenever it does
    for (std::uint64_t seed = 1; seed <= 10; ++seed) {
        TestGame game("Sottacqua", 1, {.difficulty = Difficulty::Hard, .seed = seed});
        auto& cave = Begin(game);
        // With RED's fish gone, only the computer's can be hurt, and each of its hits shows up in
        // RED's score.
        cave.redFish->object.SetActive(false);
        game.RunFor(20);
        points += cave.GetPunteggioGiocatore(Player::RED);
    }
    // Ten points over ten runs of twenty seconds are, say, five bites or ten brushes with coral.
    EXPECT_LE(points, 10);
}

} // namespace Ostrevan::Brisolas::Sottacqua
