/*
 * Tries the container on a few small classes, then the state machine on an enum of three steps.
 * Owner asks for an Animal while it is being made itself, which takes the container's lock twice
 * on one thread. Dog counts its constructions, so a second instance would show.
 */
#include "shared/models/Container.h"

#include "shared/StateMachine.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared::Models {

enum class Step { Begin, Middle, End };
ENUM_NAMES(Step, Begin, Middle, End)

namespace {
struct Animal {
    virtual ~Animal() = default;
    virtual std::string Sound() = 0;
};
struct Named {
    std::string name = "Rex";
};
// With two bases that hold data, not both can start at Dog's own address, so a pointer passed on
// without the right cast would show.
class Dog : public Named, public Animal {
public:
    static inline int made = 0;
    std::string Sound() override { return "Wuff"; }

private:
    // The constructor is private, and Container calls it with new.
    friend class Models::Container;
    Dog() { ++made; }
};
struct Owner {
    Animal& animal = Container::instance->GetInstance<Animal>();
};

TEST(Container, GivesOneInstanceThroughAllItsTypes) {
    for (int run = 1; run <= 2; ++run) {
        World world;
        Container& container = *Container::instance;
        container.RegisterSingleton<Owner, Owner>();
        container.RegisterSingleton<Animal, Dog>();
        container.RegisterSingleton<Dog, Dog>();
        EXPECT_EQ(container.GetInstance<Owner>().animal.Sound(), "Wuff"); // made inside another's constructor
        EXPECT_EQ(&container.GetInstance<Animal>(), &container.GetInstance<Dog>());
        EXPECT_EQ(container.GetInstance<Dog>().name, "Rex");
        // The counter outlives the worlds: 1 after the first run, 2 after the second, one Dog for
        // each.
        EXPECT_EQ(Dog::made, run);
        EXPECT_THROW((container.RegisterSingleton<Animal, Dog>()), std::logic_error);
        EXPECT_THROW(container.GetInstance<int>(), std::out_of_range);
    }
}

TEST(StateMachine, MovesOnlyFromTheExpectedState) {
    TestWorld world;
    StateMachine<Step> machine("Start", Step::Begin);
    EXPECT_TRUE(machine.Transition(Step::Begin, Step::Middle));
    // Refused because the machine is already at Middle; it stays there and logs the warning
    // expected below.
    EXPECT_FALSE(machine.Transition(Step::Begin, Step::End));
    EXPECT_EQ(machine.state(), Step::Middle);
    EXPECT_EQ(world.Lines(), "Warning:Start: Wrong state when going to End: Middle instead of Begin|");
    EXPECT_TRUE(machine.IsIn(Step::Begin, Step::Middle));
    // Asked about no state at all, IsIn is false.
    EXPECT_FALSE(machine.IsIn(Step::Begin) || machine.IsIn());
}
} // namespace
} // namespace Ostrevan::Shared::Models
