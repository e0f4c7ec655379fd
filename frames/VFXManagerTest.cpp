/*
 * Plays bursts in a world of its own and follows them through the pool by simulated time. It
 * checks the rays, place and lean of one burst, then that two end by themselves, that requests
 * beyond the pool's room are dropped, and that a reset leaves no old timing behind.
 */
#include "frames/VFXManager.h"
#include "frames/Palette.h"
#include "framework/pool/PoolSystem.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared::Kelvaro {

static std::string Rays(const Object& burst) {
    std::string rays;
    for (const auto& ray : burst.Get<Impatto>()->spicchi) rays += ray->object.IsActive() ? '1' : '0';
    return rays;
}

TEST(VFXManager, BurstsComeFromThePoolAndGoBack) {
    TestWorld world;
    Object::Create("Camera").Add<Camera>().object.SetPosition({0, 0, -10});
    templates->Load("VFX")->Copy();
    world.Frame();
    VFXManager& bursts = *VFXManager::Instance();
    const Object& first = *bursts.pool->oggettiPool[0];
    const auto burning = [&] {
        return std::count_if(bursts.pool->oggettiPool.begin(), bursts.pool->oggettiPool.end(),
                             [](const auto& burst) { return burst->IsActive(); });
    };

    bursts.EsplosioneFrontView(TipoImpatto::Direzione, {0, 2, 0}, Palette::Pink.face, 2, 7);
    EXPECT_EQ(Rays(first), "11000010");
    EXPECT_EQ(first.Position(), Vec3(0, 2, 0));
    // The cosine of 45 degrees is the root of 0.5, about 0.707; the 0.001 allows for rounding.
    EXPECT_GE(first.Up().y, std::sqrt(0.5f) - 0.001f); // leans 45 degrees at most
    bursts.EsplosioneFrontView(TipoImpatto::Radiale, {0, -2, 0}, Palette::Indigo, 2, 7);
    world.RunFor(0.2f);
    if (const char* folder = std::getenv("SEATS_SHEET"))
        drawing->Shot().Save(std::string(folder) + "/bursts.png");
    EXPECT_EQ(burning(), 2);
    world.RunFor(0.2f);
    EXPECT_EQ(burning(), 0);

    for (int i = 0; i < 30; ++i) bursts.EsplosioneTopView(TipoImpatto::RadialePiccolo, {}, 1, 0);
    // Of 30 requests in one go 24 burn; the other six got nothing from the pool.
    EXPECT_EQ(burning(), 24);
    bursts.ResettaEsplosioni();
    EXPECT_EQ(burning(), 0);
    // What was left of the old burst does not cut the new one short.
    world.RunFor(0.1f);
    bursts.EsplosioneTopView(TipoImpatto::Radiale, {}, 1, 0);
    // Ends 0.4 s after the thirty began, but 0.3 s after this one.
    world.RunFor(0.3f);
    EXPECT_EQ(burning(), 1);
}

} // namespace Ostrevan::Shared::Kelvaro
