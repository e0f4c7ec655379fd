#include "runtime/content/Templates.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/object/Describe.h"
#include "runtime/object/Event.h"

#include <gtest/gtest.h>

namespace {
enum class Mood { Calm, Wild };
ENUM_NAMES(Mood, Calm, Wild)

struct Step {
    float delay = 0;
    Ref<Object> target;
};
RECORD_FIELDS(Step, delay, target)

struct Lamp : Component {
    float power = 1;
    Mood mood = Mood::Calm;
    Color color;
    Curve curve;
    std::vector<Step> steps;
    std::vector<Ref<Object>> all;
    std::map<Mood, int> counts;
    Ref<Lamp> next;
    Event<> onSwitch;
    int pressed = 0;
    void Press(int times) { pressed += times; }
};
DESCRIBE(Lamp, Component) {
    FIELDS(power, mood, color, curve, steps, all, counts, next, onSwitch);
    OPERATIONS(Press);
    type.WarnsOf<[](const Lamp& lamp) { return lamp.power == 0 ? "it stays dark" : ""; }>();
}
} // namespace

TEST(TemplateFiles, BuildATreeWithAllItsValues) {
    World world;
    templates->AddText("Bulb",
                       "object: Bulb\nLamp: {power: 3}\nchildren:\n- object: Wire\n  Lamp: {next: .}\n");
    templates->AddText("House", R"(
object: House
at: [1, 2]
turn: 90
scale: 2
Lamp:
  mood: Wild
  color: '#FF000080'
  curve: Smooth
  steps: [{delay: 0.5, target: Room/Bulb}]
  all: [Room/*]
  counts: {Wild: 7}
  next: Room/Second
children:
- object: Room
  tag: big
  children:
  - include: Bulb
    set:
      Wire: {active: false, Lamp: {power: 9}}
      '*': {tag: inside, children: [{object: Clip, Lamp: {power: 4}}]}
  - include: Bulb
    object: Second
    Lamp: {onSwitch: 'Lamp.Press(2)'}
  - object: Switch
    Lamp: {onSwitch: ['.:Lamp.Press(3)', 'Lamp.Press(1)']}
)");
    EXPECT_TRUE(templates->Check("House").empty());
    Object& house = templates->Load("House")->Copy();
    Lamp& lamp = *house.Get<Lamp>();
    EXPECT_EQ(house.Position(), Vec3(1, 2, 0));
    EXPECT_EQ(house.Euler().z, 90);
    EXPECT_EQ(lamp.mood, Mood::Wild);
    EXPECT_NEAR(lamp.color.a, 0.5f, 0.01f);
    EXPECT_EQ(lamp.steps.at(0).target.Get(), house.Find("Room/Bulb"));
    EXPECT_EQ(lamp.all.size(), 3u);
    EXPECT_EQ(lamp.counts[Mood::Wild], 7);
    EXPECT_EQ(&lamp.next->object, house.Find("Room/Second"));
    EXPECT_EQ(house.Find("Room/Bulb/Wire")->Get<Lamp>()->power, 9);
    EXPECT_EQ(house.Find("Room/Second/Wire")->Get<Lamp>()->next.Get(),
              house.Find("Room/Second")->Get<Lamp>());
    EXPECT_FALSE(house.Find("Room/Bulb/Wire")->IsActive());
    EXPECT_EQ(house.Find("Room/Bulb/Wire")->tag, "inside");
    EXPECT_EQ(house.Find("Room/Bulb/Wire/Clip")->Get<Lamp>()->power, 4);
    house.Find("Room/Switch")->Get<Lamp>()->onSwitch.Invoke();
    EXPECT_EQ(lamp.pressed, 3);
    EXPECT_EQ(house.Find("Room/Switch")->Get<Lamp>()->pressed, 1);
}

TEST(TemplateFiles, NameEachMistakeWithItsLine) {
    World world;
    templates->AddText("Bad", "object: Bad\n"
                              "Lamb: {}\n"
                              "Lamp:\n"
                              "  power: much\n"
                              "  powr: 3\n"
                              "  mood: Sad\n"
                              "  next: Nowhere\n"
                              "  onSwitch: Lamp.Jump\n"
                              "colour: 3\n");
    std::string found;
    for (const ContentError& error : templates->Check("Bad"))
        found += std::to_string(error.line) + " " + error.text + "\n";
    for (const char* expected :
         {"2 there is no component 'Lamb'; did you mean Lamp?", "4 expected a number, found 'much'",
          "5 Lamp has no field 'powr'; did you mean power?", "6 expected one of Calm Wild, found 'Sad'",
          "7 there is no object 'Nowhere'", "8 Lamp has no operation 'Jump'; it has Press",
          "9 'colour' is nothing an object has"})
        EXPECT_NE(found.find(expected), std::string::npos) << expected << "\nin\n" << found;
    templates->AddText("Dark", "object: Dark\nLamp: {power: 0}\n");
    ASSERT_EQ(templates->Check("Dark").size(), 1u);
    EXPECT_EQ(templates->Check("Dark")[0].Message(), ":2: warning: Lamp: it stays dark");
    // Nothing is read of these.
    const std::pair<const char*, const char*> broken[] = {
        {"a: [1, 2", "look for a bracket"},
        {"object: Bad\nLamp: {}\nLamp: {}", "'Lamp' stands here twice"},
        {"Lamp:\n\tpower: 3", "a tab"}};
    for (const auto& [text, expected] : broken) {
        templates->AddText("Broken", text);
        ASSERT_EQ(templates->Check("Broken").size(), 1u);
        EXPECT_NE(templates->Check("Broken")[0].text.find(expected), std::string::npos) << text;
    }
    EXPECT_EQ(templates->Load("Missing"), nullptr);
}

TEST(TemplateFiles, MeanTheComponentsOfTheirOwnFolder) {
    struct Own : Component {};
    struct Other : Component {};
    const TypeDescription<Own, Component> own(
        "Ball", [](auto&) {}, "../games/board/marbles/Ball.cpp");
    const TypeDescription<Other, Component> other(
        "Ball", [](auto&) {}, "../games/arcade/tennis/Ball.cpp");
    EXPECT_EQ(ComponentType::Find("Ball", "/app/games/board/marbles/Marbles.yaml"), &TypeOf<Own>());
    EXPECT_EQ(ComponentType::Find("Ball", "/app/games/arcade/tennis/Tennis.yaml"), &TypeOf<Other>());
    EXPECT_EQ(ComponentType::Find("Ball", "/app/shell/main/templates/Main.yaml"), nullptr);
}
