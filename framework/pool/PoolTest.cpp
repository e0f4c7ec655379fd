/*
 * Checks the pool against a simulated world: filling over time, growing, reuse in list order, and
 * who takes the copies along when destroyed.
 */
#include "framework/pool/PoolSystem.h"
#include "runtime/object/Describe.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

#include <set>

TEST(PoolTest, HandsOutWhatIsFree) {
    Ostrevan::Shared::TestWorld world;
    Object& home = Object::Create("Pool");
    // The turned parent tells local angles from those in the world.
    home.SetLocalEuler({0, 0, 90});
    auto& pool = home.Add<PoolSystem>();
    pool.modello = Object::Create("Coin", &home);
    pool.container = home;
    pool.numeroOggetti = 3;
    pool.tempoYieldCiclo = 0.1f;
    int filled = 0;
    pool.callbackInizializzazione.Add([&] { ++filled; });

    EXPECT_EQ(pool.GetItemDisponibile(), nullptr);
    // A pause of 0.1 follows each of the three copies, so filling takes about 0.3 seconds: not
    // done at 0.25, done at 0.45.
    world.RunFor(0.25f);
    EXPECT_EQ(pool.Istanzia({}), nullptr);
    world.RunFor(0.2f);
    EXPECT_EQ(filled, 1);

    std::set<Object*> coins;
    // Three copies are ready, so the fourth call has to make one.
    for (int i = 0; i < 4; ++i) coins.insert(pool.Istanzia({1, 2, 3}, {0, 0, 30}));
    EXPECT_EQ(coins.size(), 4u);
    EXPECT_FALSE(coins.contains(nullptr));
    EXPECT_EQ(pool.numeroOggetti, 4);
    Object& second = *pool.oggettiPool[1];
    EXPECT_EQ(second.Position(), Vec3(1, 2, 3));
    EXPECT_NEAR(second.LocalEuler().z, 30, 1e-3f);

    pool.canExpand = false;
    EXPECT_EQ(pool.Istanzia({}), nullptr);
    pool.oggettiPool[2]->SetActive(false);
    second.SetActive(false);
    // Copies 1 and 2 are both free; the lower index wins, whichever was switched off first.
    EXPECT_EQ(pool.Instantiate({}), &second);
    EXPECT_NEAR(second.Euler().z, 0, 1e-3f);
    pool.DisattivaTutti();
    EXPECT_EQ(pool.GetItemDisponibile(), pool.oggettiPool[0].Get());
}

TEST(PoolTest, CopiesOutliveThePoolButNotItsScene) {
    Ostrevan::Shared::TestWorld world;
    Object& scene = Object::Create("Scene");
    for (Object* parent : {static_cast<Object*>(nullptr), &scene}) {
        auto& pool = Object::Create("Pool", parent).Add<PoolSystem>();
        pool.modello = Object::Create("Coin", &pool.object);
        // Without delays one frame fills the whole pool.
        world.Frame(0.02f);
        const Ref<Object> coin = pool.Istanzia({});
        pool.object.DestroyNow();
        EXPECT_TRUE(coin && coin->IsActive());
        if (parent) parent->DestroyNow();
        EXPECT_EQ(bool(coin), !parent);
    }
}
