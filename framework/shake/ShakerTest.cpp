/*
 * Runs shakers in a small world with fixed frame times, so that strengths and distances can be
 * foretold. The first test follows one shaker through a zone, timed jolts, a stopped clock and
 * early removal, each step building on the state left by the one before. The second checks that
 * plain objects and interface elements stay near their place and return to it.
 */
#include "framework/shake/Shaker.h"
#include "runtime/draw/Drawing.h"
#include "runtime/object/World.h"
#include "runtime/ui/Canvas.h"

#include <gtest/gtest.h>

TEST(Shakers, AddUpWhatShakesThem) {
    World world;
    Shaker& shaker = Object::Create("Shaker").Add<Shaker>();
    VolumeShaker& zone = Object::Create("Zone").Add<VolumeShaker>();
    zone.object.SetPosition({5, 0, 0});
    zone.mandaEventiObserver = true;
    zone.notificaUnregister = VolumeShaker::TipoNotificaUnregister::OnDisattivazione;
    shaker.metodoRicercaVolumi = Shaker::TipoRicercaVolumi::Observer;
    shaker.usaVolumi = true;
    shaker.modificatoreIntensita = {}; // stays in place, so that the distance does
    // The zone registers when it starts, in this frame, and so needs its settings before it. At a
    // distance of 5 in a radius of 10 the falloff is read at 0.5.
    world.Frame(0.01f);
    EXPECT_FLOAT_EQ(shaker.intensita, 0.5f * zone.curvaFalloff.At(0.5f));
    // Disabling takes the zone off the shaker's list, as notificaUnregister asks.
    zone.SetEnabled(false);
    world.Frame(0.01f);
    EXPECT_EQ(shaker.intensita, 0);

    // Of two jolts the first ends a frame after its time; the other goes on.
    const Curve even = Curve::Constant(1);
    shaker.OneShot(0.25f, 0.05f, even);
    shaker.OneShot(0.5f, 0.09f, even);
    std::vector<float> strengths;
    for (int i = 0; i < 12; ++i) {
        world.Frame(0.02f);
        strengths.push_back(shaker.intensita);
    }
    // In frames of 0.02 the first jolt acts at 0.02, 0.04 and 0.06, three frames, and the second
    // up to 0.10, five frames. Together they give 0.75, then 0.5 alone, then nothing.
    EXPECT_EQ(strengths, (std::vector<float>{0.75f, 0.75f, 0.75f, 0.5f, 0.5f, 0, 0, 0, 0, 0, 0, 0}));
    // Two of these three reuse the ended jolts. A lifetime of 0 in the stopped frame shows that
    // the old time was cleared. Later their sum of 1.5 is cut to 1.
    for (int i = 0; i < 3; ++i) shaker.OneShot(0.5f, 1, even);
    world.clock.scale = 0;
    world.Frame(0.02f);
    EXPECT_EQ(shaker.listaOneShot[0]->timerLifeTime, 0);
    world.clock.scale = 1;
    world.Frame(0.02f);
    EXPECT_EQ(shaker.intensita, 1);
    EXPECT_EQ(shaker.listaOneShot.size(), 3u);

    // An object may carry several zones.
    zone.object.Add<VolumeShaker>();
    shaker.CercaVolumi();
    // The disabled zone counts as well, since inactive ones are searched for by default.
    EXPECT_EQ(shaker.listaVolumi.size(), 2u);

    // A jolt of one's own can be ended early.
    const auto own = std::make_shared<OneShotShake>(0.5f, 1, even);
    shaker.AggiungiOneShot(own);
    world.Frame(0.02f);
    shaker.RimuoviOneShot(own);
    world.Frame(0.02f);
    // Only the frame before the removal has aged the jolt, and its owner can still read it.
    EXPECT_EQ(own->GetLifeTime(), 0.02f);
    shaker.Disattiva();
    shaker.OneShot(1, 1);
    // The three long jolts are still listed; the one fired while off was not added.
    EXPECT_EQ(shaker.listaOneShot.size(), 3u);
}

// Things and interface elements alike come back to where they were.
TEST(Shakers, StayAroundTheirPlace) {
    World world;
    Object& canvas = Object::Create("Canvas");
    canvas.Add<Canvas>();
    for (const bool isElement : {false, true}) {
        Object& thing = Object::Create("Thing", isElement ? &canvas : nullptr);
        if (isElement) {
            thing.Add<Element>().anchor = Vec2(1, 1);
            thing.Get<Element>()->SetSize({100, 100});
            world.Frame(0.02f);
        }
        // Moved before the shaker is added, so that home is not the origin and matches the resting
        // place the shaker takes.
        thing.SetLocalPosition(thing.LocalPosition() + Vec3(3, 4, 0));
        const Vec3 home = thing.LocalPosition();
        Shaker& shaker = thing.Add<Shaker>();
        shaker.usaCostante = true;
        shaker.intensitaCostante = 0.5f;
        float farthest = 0;
        const auto shake = [&] {
            for (int i = 0; i < 60; ++i) {
                world.Frame(0.02f);
                farthest = std::max(farthest, Distance(thing.LocalPosition(), home));
            }
        };
        shake();
        // Half intensity with a reach of 1 puts the points half a unit from home. An element
        // follows x and y only and can stay nearer, hence the low bound.
        EXPECT_GT(farthest, 0.2f);
        shaker.Disattiva();
        world.RunFor(0.1f, 0.02f);
        EXPECT_LT(Distance(thing.LocalPosition(), home), 1e-3f);
        shaker.Attiva();
        shake();
        // The largest distance spans both runs, so this also shows that Attiva leaves the centre
        // where it was.
        EXPECT_LT(farthest, 0.501f);

        // It stands still with the game, however quick it is.
        shaker.tempoMovimento = 0;
        shake();
        world.clock.scale = 0;
        const Vec3 here = thing.LocalPosition();
        world.RunFor(0.1f, 0.02f);
        EXPECT_LT(Distance(thing.LocalPosition(), here), 1e-3f);
        world.clock.scale = 1;
    }
}
