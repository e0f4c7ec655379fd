/*
 * Tests templates from their YAML text to the finished objects and the messages about mistakes.
 * The texts are given with AddText, so no content files are needed, and the components Lamp and
 * Socket exist only to have fields of many kinds, a warning and required values. Each test that
 * uses `templates` makes a World first. Most checks go through Check for the messages and through
 * Load or Require for the tree.
 */
#include "runtime/content/Templates.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/base/Text.h"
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
    // Isn't described below, so a template can't set it; it adds up what Press was given.
    int pressed = 0;
    void Press(int times) { pressed += times; }
};
DESCRIBE(Lamp, Component) {
    FIELDS(power, mood, color, curve, steps, all, counts, onSwitch);
    // Lets a Lamp without a `next` load. An unset reference under FIELDS, such as Socket's `lamp`,
    // is a gap.
    MAY_BE_NONE(next);
    OPERATIONS(Press);
    // Shows both ways a check can end: a power of 0 gives a text and so a warning, while a
    // negative one throws, which Build turns into a mistake.
    type.WarnsOf<[](const Lamp& lamp) {
        if (lamp.power < 0) throw std::runtime_error("a lamp that eats light");
        return lamp.power == 0 ? "it stays dark" : "";
    }>();
}

// Both fields are required, so a bare Socket has two gaps. An empty `wires` counts as unset, and
// so does a list with only `none` in it.
struct Socket : Component {
    Ref<Lamp> lamp;
    std::vector<Ref<Object>> wires;
};
DESCRIBE(Socket, Component) {
    FIELDS(lamp);
    NOT_EMPTY(wires);
}

// Gives the messages one to a line, warnings included; an empty string means that nothing is
// wrong. It replaces the template "Tried" each time, so a later Load("Tried") gets the text of the
// latest call.
std::string Mistakes(const std::string& text) {
    templates->AddText("Tried", text);
    std::string found;
    for (const ContentError& error : templates->Check("Tried")) found += error.Message() + "\n";
    return found;
}
} // namespace

TEST(TemplateFiles, BuildATreeWithAllItsValues) {
    World world;
    // The '.' is the root of Bulb itself, not of a template that includes it.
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
    // Works on a copy, since the tree that Load gives is the one kept for later use.
    Object& house = templates->Load("House")->Copy();
    Lamp& lamp = *house.Get<Lamp>();
    EXPECT_EQ(house.Position(), Vec3(1, 2, 0));
    EXPECT_EQ(house.Euler().z, 90);
    EXPECT_EQ(lamp.mood, Mood::Wild);
    // The alpha 80 is hexadecimal: 128 of 255, or about 0.502, hence the tolerance.
    EXPECT_NEAR(lamp.color.a, 0.5f, 0.01f);
    // The first include gives no name, so its object keeps the name Bulb from its own template.
    EXPECT_EQ(lamp.steps.at(0).target.Get(), house.Find("Room/Bulb"));
    EXPECT_EQ(lamp.all.size(), 3u);
    EXPECT_EQ(lamp.counts[Mood::Wild], 7);
    EXPECT_EQ(&lamp.next->object, house.Find("Room/Second"));
    EXPECT_EQ(house.Find("Room/Bulb/Wire")->Get<Lamp>()->power, 9);
    // The '.' written in Bulb must now mean the copy that holds this wire, which is Second, and
    // not the tree kept for Bulb.
    EXPECT_EQ(house.Find("Room/Second/Wire")->Get<Lamp>()->next.Get(),
              house.Find("Room/Second")->Get<Lamp>());
    EXPECT_FALSE(house.Find("Room/Bulb/Wire")->IsActive());
    // Wire is matched by both paths under `set`, by its name and by '*', and takes the values of
    // both.
    EXPECT_EQ(house.Find("Room/Bulb/Wire")->tag, "inside");
    EXPECT_EQ(house.Find("Room/Bulb/Wire/Clip")->Get<Lamp>()->power, 4);
    // One call runs both operations: the one with '.:' goes to the root's Lamp and adds 3 there,
    // the one without a path goes to the Switch's own Lamp and adds 1.
    house.Find("Room/Switch")->Get<Lamp>()->onSwitch.Invoke();
    EXPECT_EQ(lamp.pressed, 3);
    EXPECT_EQ(house.Find("Room/Switch")->Get<Lamp>()->pressed, 1);
}

// Reading goes on after a mistake, so a single Check has to give all seven, each with the line on
// which it stands in the text.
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
    // The message begins with a colon because this template has no file to name.
    EXPECT_EQ(templates->Check("Dark")[0].Message(), ":2: warning: Lamp: it stays dark");
    // Nothing is read of these.
    std::string anchors = "a: &a [1, 2, 3, 4, 5, 6, 7, 8, 9]\n";
    // Each line holds the one before it eight times. Nine rounds make the nine numbers of `a` into
    // 9 * 8^9, more than a billion, from ten short lines.
    for (char c = 'a'; c < 'j'; ++c)
        anchors += Format("{1}: &{1} [*{0}, *{0}, *{0}, *{0}, *{0}, *{0}, *{0}, *{0}]\n", std::string{c},
                          std::string{char(c + 1)});
    // The repeats each aim at a limit: 3000 times 3000 entries are too much for the expansion,
    // while 3000 objects with 7 children each come to 24000, which passes that but is more than
    // the 20000 objects allowed.
    const std::pair<std::string, const char*> broken[] = {
        {anchors, "makes too much of the file"},
        {"a: [{for: {x: 1..3000}, b: [{for: {y: 1..3000}, c: $y}]}]", "makes too much of the file"},
        {"children: [{for: {x: 1..3000}, children: [{}, {}, {}, {}, {}, {}, {}]}]", "too many objects"},
        {std::string(100000, '['), "too many levels"},
        {"a: [1, 2", "look for a bracket"},
        {"object: Bad\nLamp: {}\nLamp: {}", "'Lamp' stands here twice"},
        {"  object: Bad\nLamp: {}", "an indentation"},
        {"Lamp:\n\tpower: 3", "a tab"}};
    for (const auto& [text, expected] : broken) {
        templates->AddText("Broken", text);
        // Asserted and not only expected, as the next line reads the first entry.
        ASSERT_EQ(templates->Check("Broken").size(), 1u);
        EXPECT_NE(templates->Check("Broken")[0].text.find(expected), std::string::npos) << text;
    }
    EXPECT_EQ(templates->Load("Missing"), nullptr);
}

// Two types share the key Ball. The one whose source lies in the same game's folder as the
// template has to be found.
TEST(TemplateFiles, MeanTheComponentsOfTheirOwnGame) {
    struct Own : Component {};
    struct Other : Component {};
    const TypeDescription<Own, Component> own("Ball", [](auto&) {}, "../games/board/marbles/Ball.cpp");
    const TypeDescription<Other, Component> other("Ball", [](auto&) {}, "../games/arcade/tennis/Ball.cpp");
    EXPECT_EQ(ComponentType::Find("Ball", "/app/games/board/marbles/Marbles.yaml"), &TypeOf<Own>());
    // Has a further "games" near the start of the path and a folder below the game, neither of
    // which may mislead the search.
    EXPECT_EQ(ComponentType::Find("Ball", "/games/app/games/arcade/tennis/court/Court.yaml"),
              &TypeOf<Other>());
    // Belongs to neither game, so there is no Ball for it although two are known.
    EXPECT_EQ(ComponentType::Find("Ball", "/app/shell/main/templates/Main.yaml"), nullptr);
}

TEST(TemplateFiles, TakeParametersAndRepeat) {
    World world;
    // Both parameters have values of their own, so the first child below can include Bulb without
    // arguments.
    templates->AddText("Bulb", "parameters: {watts: 1, place: [0, 0]}\n"
                               "object: Bulb$(watts)W\nat: $place\nLamp: {power: $watts}\n");
    ASSERT_EQ(Mistakes(R"(
tag: $$a for $1
Lamp:
  counts: {Calm: 9, for: {mood: [Wild]}, $mood: $index}
children:
- {include: Bulb}
- {for: {n: 2..3}, include: Bulb, with: {watts: $n}}
- for: [{name: Left, x: -1}, {name: Right, x: 1}]
  object: $name
  at: [$x, 0]
  children:
  - {for: {grid: [3, 2], step: [2, 1]}, include: Bulb, with: {place: $place}, object: $name$index, tag: $column-$row}
)"),
              "");
    const Object& house = templates->Require("Tried");
    // `$$` stands for one dollar sign, and `$1` is left as it is.
    EXPECT_EQ(house.tag, "$a for $1");
    // The `for` inside the map adds an entry for each mood in its list. Wild is the first, so its
    // `$index` is 0.
    EXPECT_EQ(house.Get<Lamp>()->counts, (std::map<Mood, int>{{Mood::Calm, 9}, {Mood::Wild, 0}}));
    // One plain Bulb, two for n from 2 to 3, and then Left and Right.
    ASSERT_EQ(house.ChildCount(), 5);
    EXPECT_EQ(house.Child(0).name, "Bulb1W");
    // Child 0 is the plain one and child 1 has n = 2, so child 2 has n = 3.
    EXPECT_EQ(house.Child(2).Get<Lamp>()->power, 3);
    // The grid is centred on its parent: with steps of 2 and 1, three columns stand at x -2, 0, 2
    // and two rows at y 0.5, -0.5. Left is at -1, so its first bulb comes to -3, 0.5.
    EXPECT_EQ(house.Find("Left/Left0")->Position(), Vec3(-3, 0.5f, 0));
    // The last of the six, in column 2 and row 1: 1 + 2 = 3 and -0.5.
    EXPECT_EQ(house.Find("Right/Right5")->Position(), Vec3(3, -0.5f, 0));
    EXPECT_EQ(house.Find("Right/Right5")->tag, "2-1");
}

TEST(TemplateFiles, DoNotLoadWithAMistake) {
    // The mistakes here are meant to happen, so the log is silenced until the end of the test.
    const LogListener before = ListenToPlatformLog([](auto&&...) {});
    World world;
    templates->AddText("Bad", "Lamp: {power: much}");
    templates->AddText("Bulb", "parameters: {watts: 1}\nLamp: {power: $watts}");
    // Sets `lamp` but leaves `wires` unset, so it has a gap and no mistake.
    templates->AddText("Part", "Lamp: {}\nSocket: {lamp: .}");
    // Each text becomes the template "Tried", so the one that includes Tried includes itself. The
    // second value need only be a part of what is reported.
    const std::pair<const char*, const char*> cases[] = {
        {"", "expected an object"},
        {"children: {object: A}", "expected a list of objects"},
        {"Lamp: 3", "expected the fields of Lamp"},
        {"Lamp: {power: nan}", "expected a number"},
        {"Lamp: {power: -1}", "a lamp that eats light"},
        {"children: [{include: Bad}]", "'Bad' can't be included: :1: expected a number"},
        {"children: [{include: Tried}]", "includes itself"},
        {"{include: Bulb, with: {wats: 2}}", "no parameter 'wats'; did you mean watts?"},
        {"{include: Bulb, with: {watts: much}}", ":2: expected a number, found 'much'"},
        {"children: [{for: {seat: [A]}, object: $seats}]", "gives $seats; did you mean seat?"},
        {"children: [{for: {n: 1..99999999}}]", "no number that 'for' can use"},
        {"children: [{for: 3}]", "'for' takes"},
        {"{for: {n: 1..2}, object: A}", "'for' repeats 'object'"},
        {"{object: Hello, world}", "a text with a comma needs quotation marks"},
        {"layer: Walls", "no layer 'Walls'; did you mean Wall?"},
        {"Camera: {layers: [Default, Walls]}", "no layer 'Walls'"},
        {"{object: A, Socket: {wires: [.]}}", "Socket of 'A' needs 'lamp'"},
        {"include: Part", "needs 'wires'"},
        {"{include: Part, Socket: {wires: [none]}}", "needs 'wires'"},
        {"BoxCollider: {size: [1e30, 1]}", "reaches further"},
        {"CircleCollider: {radius: inf}", "reaches further"},
        {"{scale: 1e20, children: [{CircleCollider: {}}]}", "reaches further"}};
    for (const auto& [text, expected] : cases) {
        const std::string found = Mistakes(text);
        EXPECT_NE(found.find(expected), found.npos) << text << "\ngave\n" << found;
        // Whatever Check reports here, a mistake or a gap, must also keep the template from
        // loading.
        EXPECT_EQ(templates->Load("Tried"), nullptr) << text;
    }
    EXPECT_THROW(templates->Require("Bad"), std::runtime_error);

    // A part may leave a required field to whoever includes it, but can't be used alone.
    EXPECT_EQ(Mistakes("{include: Part, Socket: {wires: [.]}}"), "");
    // Clean only because Tried, as just added, includes Part; Check builds the other templates to
    // learn this.
    EXPECT_TRUE(templates->Check("Part").empty());
    // Load doesn't ask who includes it: the gap is still there, so there is no tree.
    EXPECT_EQ(templates->Load("Part"), nullptr);
    EXPECT_EQ(Mistakes("SpriteRenderer: {materials: [{_Color: White 0.5}]}"), "");
    ListenToPlatformLog(before);
}
