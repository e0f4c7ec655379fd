/*
 * Follows settings from the manager to the clock, the sound, the drawing and the store. It tells
 * apart what is merely applied from what is saved, and then starts a second manager in the same
 * world.
 */
#include "frames/SettingsManager.h"
#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/Sounds.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

using Ostrevan::Brisola::Main::SettingsManager;

TEST(SettingsManager, AppliesWhatIsStoredAndStoresWhatIsSaved) {
    Ostrevan::Shared::TestWorld world;
    auto& settings = Object::Create("Settings").Add<SettingsManager>();
    EXPECT_EQ(world.clock.targetFrameRate, 60);
    EXPECT_EQ(sounds->volume, 1);

    // Fixes the upper end, so the rates below don't hang on the screen's own.
    settings._frameRateMaxValue = 60;
    // A step of 3 is clamped to 1 and gives the maximum.
    for (const auto& [step, rate] : {std::pair{0.0f, 30}, {0.5f, 45}, {0.99f, 59}, {3.0f, 60}}) {
        settings.SetFrameRateStep(step, false);
        EXPECT_EQ(world.clock.targetFrameRate, rate);
    }
    settings.SetRenderScaleStep(0.5f, false);
    EXPECT_EQ(drawing->renderScale, 0.75f);
    settings.SetVolume(0.25f, false);
    EXPECT_EQ(sounds->volume, 0.25f);
    const auto stored = [](const char* field) { return services->store.GetFloat(field, 1); };
    EXPECT_EQ(stored("SettingsModel.volume"), 1);
    // A save writes the whole model, so the volume and the step that were set without saving are
    // stored along with the hand.
    settings.SetRedPlayerLeftHanded(true, true);
    EXPECT_EQ(stored("SettingsModel.volume"), 0.25f);
    // The step is stored as it was given, not clamped.
    EXPECT_EQ(stored("SettingsModel.fpsTargetStep"), 3);
    settings.SetVolume(0.5f, false);
    world.SetPaused(true); // with the finger still on the slider
    EXPECT_EQ(stored("SettingsModel.volume"), 0.5f);

    // Where the screen does not tell its rate.
    services->answers.Tell("device.refresh-rate fail no screen");
    settings.object.DestroyNow();
    EXPECT_TRUE(Object::Create("Next").Add<SettingsManager>().redPlayerLeftHanded());
    // The step is still 3, so the target is the maximum, which is 60 here although the screen gave
    // no rate.
    EXPECT_EQ(world.clock.targetFrameRate, 60);
}
