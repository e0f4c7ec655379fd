#include "framework/SingletonIstanziabile.h"
#include "runtime/object/Describe.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

namespace {
struct Placed : Singleton<Placed> {};
DESCRIBE(Placed, Component) {}
struct Made : SingletonIstanziabile<Made> {};
DESCRIBE(Made, Component) {}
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
    EXPECT_FALSE(second.IsAlive());
    scene.Destroy();
    world.Frame();
    EXPECT_EQ(Placed::Instance(), Ref<Placed>(first));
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
