/*
 * Tests the road game by moving cars and vehicles to chosen places, letting a set time pass and
 * reading scores and car state. Most tests go through Bridge, which stops the road and waits until
 * canTap, so that only what the test itself moves can decide the outcome. The test of the empty
 * road leaves Bridge out, because it needs the traffic to flow.
 */
#include "frames/TestGame.h"
#include "games/party_two/traffico/ControllerTraffico.h"

namespace Ostrevan::Brisolas::Traffico {
namespace {

// The road stands still, so no traffic comes.
struct Bridge : TestGame {
    ControllerTraffico& rules = At<ControllerTraffico>();

    explicit Bridge(int players, const std::string& game = "Traffico") : TestGame(game, players) {
        rules.velocitaCorsa = 0;
        RunUntil([&] { return rules.canTap; });
    }
    MacchininaTraffico& Car(int index) { return *rules.macchinine.at(index); }
    // The x differs for each car, so that cars driven off together don't meet: 0 goes to -6, 1 to
    // -2 and 2 to 2.
    void DriveOff(int index) { Car(index).object.SetPosition({float(index) * 4 - 6, 9, 0}); }
    long long Score(int index) { return rules.GetPunteggioGiocatore(Car(index).giocatore); }
};

// Car 2 goes alone and brings cars 0 and 1 a point each. These two follow 0.1 seconds apart and
// count as lost together, so neither gains from the other: 1, 1, 0.
TEST(Traffico, EachLossScoresForThoseStillRunningAndTheLastTwoMayGoTogether) {
    Bridge bridge(3);
    bridge.DriveOff(2);
    bridge.RunFor(1.5f);
    EXPECT_FALSE(bridge.rules.vinto());
    bridge.DriveOff(0);
    bridge.RunFor(0.1f);
    bridge.DriveOff(1); // while RED is still falling
    bridge.RunUntil([&] { return bridge.host.hasEnded; }, 2);
    EXPECT_EQ((std::array{bridge.Score(0), bridge.Score(1), bridge.Score(2)}), (std::array{1ll, 1ll, 0ll}));
}

TEST(Traffico, ACarSurvivesItsLivesAndNoHitCountsTwice) {
    Bridge bridge(3);
    MacchininaTraffico& car = bridge.Car(0);
    OstacoloTraffico& bus = *bridge.rules.ostacoli[0];
    bus.Inizializza(TipoOstacoloTraffico::Autobus);
    const auto hit = [&] {
        car.object.SetPosition({0, 4, 0}); // the last hit has shoved it
        // The bus is put on the car and then far away, so that the next call makes a new contact
        // and not a lasting one.
        for (const float x : {-1.0f, -30.0f}) {
            bus.object.SetPosition(car.object.Position() + Vec3(x, 0, 0));
            bridge.RunFor(0.05f);
        }
    };
    // The second hit of each pair falls within the invincible time and must cost nothing. With
    // viteMassime 3 the loop expects 2, 1 and 0; a car at 0 still drives, and only the hit after
    // that wrecks it.
    for (int lives = car.viteMassime - 1; lives >= 0; --lives) {
        hit();
        hit();
        EXPECT_EQ(car.vite, lives);
        bridge.RunUntil([&] { return !car.invincibile; }, car.tempoInvincibile + 1);
    }
    EXPECT_FALSE(car.IsDead());
    hit();
    EXPECT_TRUE(car.isEsplodendo);
    car.mesh->SetEuler({0, 0, 60});
    bridge.RunFor(0.5f);
    EXPECT_EQ(bridge.Score(1), 1);
    EXPECT_NEAR(car.mesh->Euler().z, 60, 0.01f); // nobody steers a wreck
}

TEST(Traffico, TheRoadIsHardlyEverEmpty) {
    TestGame game("Traffico", 2, {.screen = {1080, 1920}});
    const auto& rules = game.At<ControllerTraffico>();
    for (const Ref<MacchininaTraffico>& car : rules.macchinine) car->object.SetActive(false);
    game.RunFor(10);
    const float edge = Camera::Main()->halfHeight; // the road runs up the screen
    const auto isSeen = [&](const Ref<OstacoloTraffico>& vehicle) {
        return std::abs(vehicle->object.Position().x) < edge;
    };
    constexpr int frames = 120 * 60;
    int busy = 0;
    for (int frame = 0; frame < frames; ++frame) {
        game.Frame();
        // Adds one at most for a frame, however many vehicles are in view. Of 7200 frames more
        // than 6480 must have one.
        busy += std::ranges::any_of(rules.ostacoli, isSeen);
    }
    EXPECT_GT(busy, 0.9f * frames);
}

TEST(Traffico, BridgesHoldACarWhereTheyHaveARailOrABuffer) {
    struct Case {
        std::string bridge;
        float x;
        bool falls;
    };
    for (const Case& c : {Case{"SeaBridge", -8, true}, Case{"Jetty", -8, false}, Case{"Jetty", 8, true},
                          Case{"WorksBridge", -4, false}, Case{"WorksBridge", 0, true}}) {
        // The level text takes over Traffico and leaves a single bridge in ponti, so the case
        // knows which one the car stands on.
        Bridge bridge(2,
                      "include: Traffico\nControllerTraffico: {ponti: [Bridge/Moving/" + c.bridge + "]}\n");
        bridge.rules.strada->SetPosition({});
        MacchininaTraffico& car = bridge.Car(0);
        car.object.SetPosition({c.x, 5, 0});
        // One second of pushing towards greater x, in 60 steps.
        for (int frame = 0; frame < 60; ++frame) {
            car.OnJoystickKeep({1, 0});
            bridge.RunFor(1.0f / 60);
        }
        EXPECT_EQ(car.isCadendo, c.falls) << c.bridge << " at " << c.x;
    }
}

TEST(Traffico, TheComputerIsAsStrongAtAnyFrameRate) {
    std::vector<float> ways;
    for (const int rate : {30, 60, 120}) {
        Bridge bridge(1);
        MacchininaTraffico& car = bridge.Car(1);
        car.frequenzaCPU = 1000;
        car.direzione = {1, 0};
        const float before = car.object.Position().x;
        // Half a second at each rate: 15, 30 or 60 frames.
        for (int frame = 0; frame < rate / 2; ++frame) TheWorld().Frame(1.0f / float(rate));
        ways.push_back(car.object.Position().x - before);
    }
    // Cars that stood still would agree as well, so the way must be a real one before the three
    // are compared.
    EXPECT_GT(ways[1], 1);
    for (const float way : ways) EXPECT_NEAR(way, ways[1], ways[1] * 0.1f);
}

} // namespace
} // namespace Ostrevan::Brisolas::Traffico
