/*
 * Follows managers of both kinds through creation, lookup, the end of their scene and their own
 * end. Placed has to come from content, while Made comes into being when asked for. Adding the
 * component runs its OnCreated, where StaySingle decides which one stays.
 */
#include "framework/SingletonIstanziabile.h"
#include "framework/hub/Objects.h"
#include "runtime/content/Templates.h"
#include "runtime/object/Describe.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

namespace {
struct Placed : Singleton<Placed> {};
DESCRIBE(Placed, Component) {}
struct Made : SingletonIstanziabile<Made> {};
DESCRIBE(Made, Component) {}
// Asks for the manager in its own first step.
struct Asks : Component {
    void OnCreated() override { Made::Instance(); }
};
DESCRIBE(Asks, Component) {}
} // namespace

TEST(Singletons, FirstStaysAndOutlivesItsContent) {
    Ostrevan::Shared::TestWorld world;
    EXPECT_FALSE(Placed::IsCreato());
    EXPECT_EQ(world.Lines(), "");
    EXPECT_FALSE(Placed::Instance());
    EXPECT_EQ(world.Lines(), "Warning:Singleton not found! I'm continuing anyway.|");

    Object &scene = Object::Create("scene"), &managers = Object::Create("managers", &scene);
    Placed& first = Object::Create("first", &managers).Add<Placed>();
    Object& second = Object::Create("second", &scene);
    second.Add<Placed>();
    // StaySingle destroyed the whole object, not just the component, as `first` was noted already.
    EXPECT_FALSE(second.IsAlive());
    scene.Destroy();
    world.Frame();
    EXPECT_EQ(Placed::Instance(), Ref<Placed>(first));
    // `managers` had a parent of its own, so it was moved to the root with `first` still below it.
    EXPECT_EQ(first.object.Parent(), &managers);
    managers.Destroy();
    EXPECT_FALSE(Placed::IsCreato());
}

TEST(Singletons, OneIsMadeWhereThereIsNone) {
    Ostrevan::Shared::TestWorld world;
    EXPECT_FALSE(Made::IsCreato());
    Made& made = Made::Instance();
    EXPECT_EQ(&Made::Instance(), &made);
    EXPECT_EQ(made.object.name, "Made");
    made.object.Destroy();
    EXPECT_NE(&Made::Instance(), &made);
}

TEST(Singletons, MayBeAskedForBeforeTheirOwnFirstStep) {
    Ostrevan::Shared::TestWorld world;
    templates->AddText("Beach", "object: Beach\nAsks: {}\nchildren: [{object: Manager, Made: {}}]");
    Object& manager = templates->Require("Beach").Copy().Child(0);
    // Asks made Instance find this manager before its OnCreated, where StaySingle then meets
    // itself and must not destroy it.
    EXPECT_TRUE(manager.IsAlive());
    EXPECT_EQ(&Made::Instance().object, &manager);
}

TEST(Singletons, SurviveTheLoadingOfAnotherScene) {
    // Directly below the scene the manager itself is marked as kept, for DestroyScene to take out.
    // One level deeper its parent is kept and goes to the root at once, here under the name of the
    // next scene.
    for (const std::string place : {"[{object: Manager, Placed: {}}]",
                                    "[{object: Beach, children: [{object: Manager, Placed: {}}]}]"}) {
        SCOPED_TRACE(place);
        Ostrevan::Shared::TestWorld world;
        templates->AddText("Forest", "object: Forest\nchildren: " + place);
        templates->AddText("Beach", "object: Beach");
        templates->AddText("Made", "object: Made"); // a namesake of the one that code makes
        RastelFramework::CaricaScena("Forest");
        Made::Instance();
        RastelFramework::CaricaScena("Beach");
        world.Frame();
        EXPECT_TRUE(Placed::IsCreato());
        EXPECT_TRUE(Made::IsCreato());
        EXPECT_FALSE(world.FindObject("Forest"));
    }
}
