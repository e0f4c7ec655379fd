/*
 * Checks SceneLoader and LoaderProgressBar in a TestWorld whose objects are written as text. The
 * tests add templates, copy one into the world and compare roots, components, labels or logged
 * lines with what is expected. The first test takes one loader through its whole life, so its
 * steps build on each other: initial load, later requests, unloading, a missing scene and a second
 * loader.
 */
#include "shell/loader/SceneLoader.h"
#include "runtime/content/Templates.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/SoundSource.h"
#include "runtime/ui/Label.h"
#include "runtime/ui/Slider.h"
#include "shared/TestWorld.h"
#include "shell/loader/EventDispatcher.h"
#include "shell/loader/LoaderProgressBar.h"

#include <gtest/gtest.h>

using namespace Ostrevan::Shared;
using namespace Ostrevan::Shared::Loader;

namespace {
struct TestScenes : SceneLoader {
    // First is the loader's own scene and Second stands twice, so the queue holds both cases that
    // must be skipped. Third is known but not loaded at the start.
    TestScenes() : SceneLoader({"First", "Second", "Third"}, {"First", "Second", "Second"}) {}
};
DESCRIBE(TestScenes, SceneLoader) {}

int CountOf(World& world, const char* name) {
    int count = 0;
    for (const Object& root : world.Root().Children()) count += root.name == name;
    return count;
}
} // namespace

TEST(SceneLoader, LoadsEachSceneOnceAndSwitchesItOn) {
    TestWorld world;
    // Closes the brace that each scene text below opens, and adds a child that stays off until the
    // loader activates it.
    const std::string waiting = ", children: [{object: Views, active: false, ActivateOnStart: {}}]}";
    templates->AddText("First", "{object: First, TestScenes: {}" + waiting);
    templates->AddText("Second", "{object: Second" + waiting);
    templates->AddText("Third", "{object: Third" + waiting);
    Object& first = templates->Load("First")->Copy();
    SceneLoader& loader = **SceneLoader::instance;
    // The queue is filled when the component is created, so the loader counts as loading before
    // Load is called.
    EXPECT_TRUE(loader.isLoading());
    EXPECT_FALSE(first.Find("Views")->IsActive());

    services->answers.Tell("device.dpi 480");
    loader.Initialize();
    loader.Load();
    EXPECT_TRUE(first.Find("Views")->IsActive());
    // Load calls Initialize again, so a product of 1 shows that the second call added neither a
    // dispatcher nor a listener.
    EXPECT_EQ(world.All<EventDispatcher>().size() * world.All<Listener>().size(), 1u);
    EXPECT_EQ(world.Find<EventDispatcher>()->dragThreshold, 30);
    EventDispatcher& coarse = first.Add<EventDispatcher>();
    coarse.ScaleDragThreshold(120);
    // In proportion to 480 and 30, a density of 120 would give 7.5; the expected 10 shows that the
    // threshold doesn't sink that far.
    EXPECT_EQ(coarse.dragThreshold, 10);

    world.RunFor(0.1f);
    EXPECT_FALSE(loader.isLoading() || loader.IsEnabled());
    EXPECT_EQ(CountOf(world, "First") * CountOf(world, "Second"), 1);
    EXPECT_TRUE(world.FindObject("Second/Views")->IsActive());
    EXPECT_EQ(loader.FindComponents<ActivateOnStart>().size(), 2u);

    // Asked for twice, and once more while it is there.
    loader.Run(loader.LoadSceneCo("Third"));
    loader.Run(loader.LoadSceneCo("Third"));
    world.RunFor(0.1f);
    loader.Run(loader.LoadSceneCo("Third"));
    loader.Run(loader.UnloadSceneCo("First"));
    loader.Run(loader.UnloadSceneCo("Second"));
    world.RunFor(0.1f);
    EXPECT_EQ(CountOf(world, "Third") * CountOf(world, "First"), 1);
    EXPECT_EQ(CountOf(world, "Second"), 0);
    EXPECT_FALSE(loader.isLoading() || loader.IsEnabled());

    // A scene that is not there keeps no other from coming.
    loader.Run(loader.LoadSceneCo("Fourth"));
    loader.Run(loader.LoadSceneCo("Second"));
    EXPECT_EQ(world.Lines(), "");
    world.RunFor(0.1f);
    EXPECT_EQ(world.Lines(), "Error:There is no scene Fourth|");
    EXPECT_EQ(CountOf(world, "Second"), 1);
    // A second loader in the same world finds instance taken and switches itself off.
    EXPECT_FALSE(first.Add<TestScenes>().IsEnabled());
}

TEST(SceneLoader, RefusesASecondDispatcher) {
    TestWorld world;
    // B is switched off, so this also shows that the search covers inactive objects.
    templates->AddText("First", "{object: First, TestScenes: {}, children: [{object: A, children: [{object: "
                                "B, active: false, EventDispatcher: {}}]}]}");
    templates->Load("First")->Copy();
    try {
        SceneLoader::instance->Initialize();
        ADD_FAILURE();
    } catch (const std::exception& failure) {
        EXPECT_STREQ(failure.what(), "Event system found in scene First at First/A/B - please remove. It "
                                     "will be added dynamically.");
    }
}

TEST(LoaderProgressBar, OnlyGrows) {
    TestWorld world;
    templates->AddText("Bar",
                       "{object: Bar, LoaderProgressBar: {progressSlider: '@', progressLabel: '@/Part', "
                       "stepDescriptionLabel: '@/Step'}, Slider: {}, children: [{object: Part, Label: "
                       "{}}, {object: Step, Label: {}}]}");
    for (const ContentError& error : templates->Check("Bar")) ADD_FAILURE() << error.Message();
    Object& object = templates->Load("Bar")->Copy();
    LoaderProgressBar& bar = *object.Get<LoaderProgressBar>();
    const auto shown = [&] {
        return object.Find("Part")->Get<Label>()->text + object.Find("Step")->Get<Label>()->text;
    };
    bar.SetProgress(0, "");
    EXPECT_EQ(shown(), "0");
    bar.SetProgress(0.5f, " Half");
    EXPECT_EQ(shown(), "50 Half.");
    world.RunFor(0.55f);
    EXPECT_EQ(shown(), "50 Half..");
    bar.SetProgress(0.3f, " Less");
    bar.SetProgress(1.2f, " More");
    // 0.3 was ignored and 1.2 cut to 1, hence 100. The two dots stay when the step changes.
    EXPECT_EQ(shown(), "100 More..");
    EXPECT_EQ(world.Lines(),
              "Warning:Trying to set progress to 0.3 but is lower than current: 0.5 - StepText: "
              " Less - IGNORING|Warning:Trying to set progress to 1.2 - StepText:  More - "
              "CLAMPING |");

    // Gradually: slower towards the value, and at full speed once all is done.
    bar.ResetProgress(true);
    bar.interpolateValues = true;
    bar.SetProgress(1, "");
    for (int i = 0; i < 10; ++i) world.Frame();
    // Each step leaves 0.985 of the remaining way. Eleven steps are expected after ten frames,
    // which gives about 0.153.
    EXPECT_NEAR(object.Get<Slider>()->value, 1 - std::pow(0.985f, 11), 0.001f);
    bar.Run(bar.SetCompleteProgress());
    for (int i = 0; i < 32; ++i) world.Frame();
    // Pins the finish to one frame: after 32 the value is still short of 1, and the 33rd reaches
    // it exactly.
    EXPECT_LT(object.Get<Slider>()->value, 1);
    world.Frame();
    EXPECT_EQ(object.Get<Slider>()->value, 1);
}
