/*
 * Touches buttons through simulated fingers, direct pointer calls and touch events, and compares
 * what they tell their listeners and how they look with what is expected. Load builds a screen
 * from template text whose button writes a letter into a Diary for each event, so the order of
 * events becomes a short string such as PkTR. The tests let frames or seconds run between the
 * steps, since holding and animations go on with time. The fixture keeps pointers into the screen
 * loaded last, so a test that loads several in turn destroys one before it builds the next.
 */
#include "framework/button/RButton.h"
#include "framework/touch/Touchable.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/ScreenPoint.h"
#include "runtime/ui/ScrollView.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

namespace {
// Writes down what a button says: a letter each time, "k" once for all frames of holding.
struct Diary : Component {
    std::string text;
    void Write(std::string word) { text += word; }
    // Holding is told frame after frame, so a run of it is folded into one k, while a k after
    // another letter is written again. Pressed, held, pressed long, held and lifted thus reads
    // PkLkR, however many frames it took.
    void Keep() {
        if (!text.ends_with('k')) text += 'k';
    }
};
// Lets templates name both as listeners; in Diary.Write(P) the P arrives as word.
DESCRIBE(Diary, Component) { OPERATIONS(Write, Keep); }

struct ButtonTest : testing::Test {
    Ostrevan::Shared::TestWorld world;
    Object* screen = nullptr;
    Bottone* button = nullptr;
    Diary* diary = nullptr;
    // Component put into the template, so it has to be set before Load. With RButton the pointer
    // above still finds the button, because RButton derives from Bottone.
    std::string type = "Bottone";

    // Builds the screen anew. The text in fields goes into the button's own block and around
    // becomes a component of the List that holds the button. Both are pasted in as they are, so
    // further lines of fields must start with the six spaces of that block.
    void Load(const std::string& fields = "", const std::string& around = "TouchArea: {}") {
        std::string all = fields;
        // Adds the usual listeners for the events that fields doesn't name. The search is for the
        // name with its colon, so "onTap: []" leaves the tap without a listener, and naming
        // onLongPress doesn't count as naming onPress.
        for (const std::string event :
             {"onPress: Diary.Write(P)", "onKeep: Diary.Keep", "onTap: Diary.Write(T)",
              "onLongPress: Diary.Write(L)", "onExit: Diary.Write(X)", "onBeginDrag: Diary.Write(B)",
              "onDrag: Diary.Write(D)", "onEndDrag: Diary.Write(E)", "onRelease: Diary.Write(R)"})
            if (fields.find(event.substr(0, event.find(' '))) == fields.npos) all += "\n      " + event;
        drawing->SetScreenSize(1080, 1920);
        templates->AddText("Screen", R"(
object: Screen
Canvas: {}
Diary: {}
children:
- object: List
  Element: {size: [400, 400]}
  )" + around + R"(
  children:
  - object: Button
    Element: {size: [300, 200]}
    TouchArea: {}
    )" + type + R"(:
      elementi: [{oggettoAnimato: '@/Face', scala: {valorePremuto: [2, 2, 2]}, movimento: {valorePremuto: [0, -10]}, colore: {}}]
      )" + all + R"(
    children: [{object: Face, Element: {anchor: fill, offset: [5, 0]}, Shape: {color: '#FF0000', touchable: false}}])");
        for (const ContentError& error : templates->Check("Screen")) ADD_FAILURE() << error.Message();
        screen = &templates->Load("Screen")->Copy();
        button = screen->GetInChildren<Bottone>();
        diary = screen->Get<Diary>();
        world.Frame();
    }
    const Object& Face() { return button->object.Child(0); }
};
} // namespace

// d: a finger lands on the button, D: a second one; s: the first slides off it, c, w, v: creeps about on it;
// u, U: they are lifted; x: the system takes the first away; -, +: the button's object goes off and on; l: it
// locks from now on; spaces: 0.2 seconds each.
TEST_F(ButtonTest, TellsWhatFingersDo) {
    // With off, the first tap writes its T and then switches the interaction off from within
    // onTap, while another finger may still be down; the lift of that finger must not bring a
    // second T.
    const std::string list = "ScrollView: {}", lenient = "beLenientInCancelingDueToScrollStart: true",
                      each = "countsEachFinger: true",
                      off = each + "\n      onTap: [Diary.Write(T), Bottone.DisattivaInterazione]";
    // The strings fields and around go to Load, fingers is played letter by letter, and heard is
    // the whole diary at the end. Rows that leave out type run as a Bottone.
    struct Case {
        const char* name;
        std::string fields, around;
        const char* fingers;
        const char* heard;
        const char* type = "Bottone";
    };
    // Four spaces of holding give L or T, depending on whether anything listens to the long press.
    // In "d  u   d u" the second press comes about 1 second after the first and is heard, but its
    // tap comes about 0.8 seconds after the first tap and is not: the lock on presses is over
    // while the one on taps still runs.
    const Case cases[] = {
        {"tap", "", "", "d u", "PkTR"},
        {"long press", "", "", "d    u", "PkLkR"},
        {"long press without a listener in the content", "onLongPress: []", "", "d    u", "PkTR"},
        {"slides off", "", "", "d s u", "PkXBDkRE"},
        {"drags and taps", "", "", "d c u", "PkBDkTRE"},
        {"taken away by the system", "", "", "d x", "PkXR"},
        {"switched off while pressed, and on again", "", "", "d - + u ", "PkX"},
        {"switched off at rest", "", "", "-", "X"},
        {"two fingers tap together", "", "", "d D u U", "PkPkTkR"},
        {"two fingers tap together, and the second is lifted first", "", "", "d D U u ", "PkPkTR"},
        {"a second finger taps twice beside a first", "", "", "d D U D U u ", "PkPkTRPkTR"},
        {"a second finger taps while the first slides off", "", "", "D d s U u", "PkPkXBDkTkRE"},
        {"two fingers drum", each, "", "dDudUDuU", "PkPkTkPkTkPkTkTR"},
        {"two fingers drum, and the second is lifted first", each, "", "d D U u ", "PkPkTRT"},
        {"a first finger slides off under a second", "", "", "d D s U u", "PkPkBDkTRE"},
        {"a second finger slides off beside a first", each, "", "D d s U u", "PkPkXBDkTkRE"},
        {"two fingers press long", each, "", "d D    u U", "PkPkLkR"},
        {"switched off under two fingers, and on again", each, "", "d D - + u U ", "PkPkX"},
        {"two fingers, and the first tap switches it off", off, "", "d D u U", "PkPkTkR"},
        {"the same, the second lifted first", off, "", "d D U u ", "PkPkTR"},
        {"two fingers in a list choose once", "", list, "d D u U ", "PkPkTR"},
        {"the list scrolls instead", "", list, "d c u", "PkBXkR"},
        {"does not accept presses", "interactable: false", "", "d u", ""},
        {"locked", "lockButtonAfterInteraction: true", "", "d u d u      d u", "PkTRkRPkTR"},
        {"locks from the second press on", "", "", "d u l d u d u", "PkTRPkTRkR"},
        {"locked for no time", "lockButtonAfterInteraction: true\n      lockButtonDuration: 0", "", "d u d u",
         "PkTRPkTR"},
        {"pressed between the ends of the two locks", "lockButtonAfterInteraction: true", "", "d  u   d u",
         "PkTRPkR"},
        {"English: tap", "", "", "d u", "PkTR", "RButton"},
        {"English: two fingers drum", each, "", "dDudUDuU", "PkPkTkPkTkPkTkTR", "RButton"},
        {"English: drags outside a list", "", "", "d c u", "PkBDkTRE", "RButton"},
        {"English: the list scrolls instead", "", list, "d c u", "PkBXkR", "RButton"},
        {"lenient: a short wobble", lenient, list, "d w u", "PkBkTR", "RButton"},
        {"lenient: a long wobble", lenient + "\n      onLongPress: []", list, "d w  u", "PkBkXR", "RButton"},
        {"lenient: a short wobble along the list", lenient, list, "dvu", "PkBkTR", "RButton"},
        {"lenient: the same, lifted later", lenient, list, "dvvvvvvvu", "PkBkTR", "RButton"},
        {"lenient: a flick", lenient, list, "dcu", "PkBXkR", "RButton"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        type = c.type;
        // The plain TouchArea is spelled out again, because handing on an empty string would
        // replace Load's default and leave the List without one.
        Load(c.fields, c.around.empty() ? "TouchArea: {}" : c.around);
        // Taken once per case. The moves below are measured from here and not from where the
        // finger was, so seven times v keeps it 23 off the middle while frames pass.
        const Vec2 middle = ScreenPoint(button->object);
        for (const char* step = c.fingers; *step; ++step) {
            switch (*step) {
            case 'd':
                input->Press(1, middle);
                break;
            case 'D':
                input->Press(2, middle);
                break;
            case 'c':
                // 60 in one move is above the 50 that RButton takes for a flick; the 40 and 23 of
                // the next two cases stay below it.
                input->Move(1, middle + Vec2(0, 60));
                break;
            case 'w':
                input->Move(1, middle + Vec2(40, 0));
                break;
            case 'v':
                input->Move(1, middle + Vec2(0, 23));
                break;
            case 's':
                // The button is 300 wide, so 500 from its middle is well outside.
                input->Move(1, middle + Vec2(500, 0));
                break;
            case 'u':
                input->Release(1);
                break;
            case 'U':
                input->Release(2);
                break;
            case 'x':
                input->Cancel(1);
                break;
            case 'l':
                // Changes the live button between two presses: the press and tap before it started
                // no lock, those after it do.
                button->lockButtonAfterInteraction = true;
                break;
            case '-':
                button->object.SetActive(false);
                break;
            case '+':
                button->object.SetActive(true);
                break;
            default:
                world.RunFor(0.2f);
            }
            // Follows each step, a space included, so letters with no space between them are still
            // a frame apart.
            world.Frame();
        }
        EXPECT_EQ(diary->text, c.heard);
        EXPECT_FALSE(button->premuto);
        // Gives the way back time to end, so the scale must be 1 again however the press ended,
        // also after a switch-off or a cancel.
        world.RunFor(0.6f);
        EXPECT_NEAR(Face().LocalScale().x, 1, 1e-4f);
        // Takes away fingers that are still down before their screen goes, so the next case starts
        // without them.
        input->CancelAll();
        screen->DestroyNow();
        world.Frame();
    }
}

TEST_F(ButtonTest, ShowsItsState) {
    Load();
    // Red and green are enough to tell the three colours apart: (1, 0) for red, (0.5, 0.5) for
    // grey and (1, 1) for white.
    const auto looks = [&](float scale, Vec2 place, Color color) {
        EXPECT_NEAR(Face().LocalScale().x, scale, 1e-4f);
        EXPECT_NEAR(Face().LocalPosition().x, place.x, 1e-3f);
        EXPECT_NEAR(Face().LocalPosition().y, place.y, 1e-3f);
        EXPECT_NEAR(Face().Get<Graphic>()->color.g, color.g, 1e-4f);
        EXPECT_NEAR(Face().Get<Graphic>()->color.r, color.r, 1e-4f);
    };
    const Color red(1, 0, 0), grey(0.5f, 0.5f, 0.5f), white(1, 1, 1);
    PointerEvent finger;
    world.clock.scale = 0; // all of it on unscaled time

    // Called on the button itself, so neither input nor a place on the screen plays a part, and an
    // empty event will do.
    button->OnPointerDown(finger);
    world.RunFor(0.3f);
    // The place is the 5 of the layout's offset plus the -10 of valorePremuto. The content leaves
    // colore empty, so white is the pressed colour the element brings itself.
    looks(2, {5, -10}, white);
    button->OnPointerUp(finger);
    world.RunFor(0.3f);
    looks(1, {5, 0}, red);

    // The argument skips the animation, which is why the look is checked with no time in between.
    // 0.8 and grey are not in the content either.
    button->Disattiva(true);
    looks(0.8f, {5, 0}, grey);
    // What ends a press later does not make it look active.
    button->SetEnabled(false);
    button->SetEnabled(true);
    world.RunFor(0.6f);
    looks(0.8f, {5, 0}, grey);
    // Each animation shows what it is called, whatever the button's state.
    button->Anima(Bottone::TipoAnimazione::Attiva, true);
    looks(1, {5, 0}, red);
    button->Disattiva(true);
    // A copy knows how the original looks when it is active.
    Object& copy = button->object.Copy(button->object.Parent());
    copy.Get<Bottone>()->Attiva(true);
    EXPECT_EQ(copy.Child(0).Get<Graphic>()->color, red);
    EXPECT_EQ(copy.Child(0).LocalScale(), Vec3(1, 1, 1));
    copy.DestroyNow();
    // Without the argument the change is animated, hence the wait before the check.
    button->Attiva();
    world.RunFor(0.3f);
    looks(1, {5, 0}, red);
    button->Anima(Bottone::TipoAnimazione::Disattiva, true);
    looks(0.8f, {5, 0}, grey);
    button->Anima(Bottone::TipoAnimazione::Attiva, true);

    // The way back follows the layout.
    button->object.Get<Element>()->pivot = {0, 0.5f};
    button->OnPointerDown(finger);
    world.RunFor(0.3f);
    button->OnPointerUp(finger);
    world.RunFor(0.3f);
    looks(1, {155, 0}, red);
}

// Also when it is made while the original looks pressed, and first seen when that is over.
TEST_F(ButtonTest, ACopyRestsWhereItIsPut) {
    templates->AddText("Stone", R"(
object: Stone
at: [1, 1]
Bottone: {elementi: [{oggettoAnimato: ., movimento: {valorePremuto: [0, -10]}, rotazione: {valorePremuto: [0, 0, 20]}}]})");
    Object& stone = templates->Load("Stone")->Copy();
    Object& hidden = Object::Create("Hidden");
    PointerEvent finger;
    // In the second round the stone is copied while it is pressed, 10 below its place and turned
    // by 20; neither may become part of where the copies rest.
    for (const bool isPressed : {false, true}) {
        hidden.SetActive(false);
        if (isPressed) stone.Get<Bottone>()->OnPointerDown(finger);
        world.RunFor(0.3f);
        // The first copy takes over the original's place, the second is given its own, and the
        // third lies under an inactive parent until the stone has gone back.
        const std::pair<Object*, Vec3> copies[] = {
            {&stone.Copy(), {1, 1}}, {&stone.Copy(nullptr, {5, 3}), {5, 3}}, {&stone.Copy(&hidden), {1, 1}}};
        stone.Get<Bottone>()->OnPointerUp(finger);
        world.RunFor(0.3f);
        hidden.SetActive(true);
        for (const auto& [copy, place] : copies) {
            Bottone& button = *copy->Get<Bottone>();
            // Pressing shows which place the copy takes for its rest: the one put at 5, 3 must go
            // to 5, -7 and come back to 5, 3, without any turn left over.
            button.OnPointerDown(finger);
            world.RunFor(0.3f);
            EXPECT_LT(Distance(copy->Position(), place - Vec3(0, 10)), 1e-3f) << isPressed;
            button.OnPointerUp(finger);
            world.RunFor(0.3f);
            EXPECT_LT(Distance(copy->Position(), place), 1e-3f) << isPressed;
            EXPECT_LT(copy->Euler().z, 1e-3f) << isPressed;
        }
    }
}

// Whatever the original looked like, and whatever the copy was given before it is first seen.
TEST_F(ButtonTest, ACopyRestsAsItsOriginalDoes) {
    templates->AddText("Key", R"(
object: Key
RButton:
  foregroundElements: [Letter]
  elements:
  - {animatedObject: Face, scale: {pressedValue: [3, 3, 3]}, color: {pressedValue: '#00FFFF'}}
  - {animatedObject: Letter, scale: {useRectSize: true, pressedValue: [30, 30]}}
children:
- {object: Face, Element: {}, Shape: {color: '#FF0000'}}
- {object: Letter, Element: {size: [20, 20]}, Shape: {color: '#00FF00'}})");
    const Color red(1, 0, 0), green(0, 1, 0), blue(0, 0, 1);
    Object& hidden = Object::Create("Hidden");
    PointerEvent finger;
    const auto colorOf = [](Object& key, int part) -> Color& {
        return key.Child(part).Get<Graphic>()->color;
    };
    // Four states of the original times five treatments of the copy make 20 rounds. A pressed
    // original has its Face at 3 and in the pressed colour and its Letter at 30 by 30, and a
    // greyed one has a recoloured Letter; none of that may become the copy's rest.
    for (const std::string original : {"resting", "pressed", "tapped", "greyed"})
        for (const std::string copied : {"seen", "hidden", "switched", "given", "activated"}) {
            SCOPED_TRACE(original + " " + copied);
            // Apart from "seen", the copy is made under an inactive parent and is first seen
            // further down, when the parent is switched on.
            hidden.SetActive(copied == "seen");
            Object& key = templates->Load("Key")->Copy();
            RButton& button = *key.Get<RButton>();
            Object* copy = nullptr;
            const auto makeCopy = [&] { copy = &key.Copy(&hidden); };
            // Makes the copy from inside onTap, so in the middle of the original's release and
            // while it has yet to go back to its resting look.
            if (original == "tapped") button.callback.onTap.AddRuntimeListener(makeCopy);
            if (original == "pressed" || original == "tapped") button.OnPointerDown(finger);
            if (original == "greyed") button.Deactivate(true);
            world.RunFor(0.3f);
            // For "tapped" the release makes the copy through the listener, otherwise it is made
            // directly, so copy is set before it is used below.
            original == "tapped" ? button.OnPointerUp(finger) : makeCopy();

            RButton& own = *copy->Get<RButton>();
            if (copied == "switched") own.Deactivate(true);
            if (copied == "activated") own.Activate();
            // What the copy is given before it is first seen counts as its new rest: 2 instead of
            // 1, 50 instead of 20 and blue instead of red. The Letter's colour is left alone, so
            // it stays green in the checks.
            if (copied == "given") {
                copy->Child(0).SetLocalScale({2, 2, 2});
                copy->Child(1).Get<Element>()->SetSize({50, 50});
                colorOf(*copy, 0) = blue;
            }
            hidden.SetActive(true);
            world.Frame();
            // A copy can come up inactive, for instance when it was switched off while hidden. It
            // is activated without animation, because the checks are for the active look.
            if (!own.IsActive()) own.Activate(true);
            // The first round checks the look before any press, the second after a press and
            // release, when the button has put back the values it remembers.
            for (const bool again : {false, true}) {
                EXPECT_NEAR(copy->Child(0).LocalScale().x, copied == "given" ? 2 : 1, 1e-4f) << again;
                EXPECT_NEAR(copy->Child(1).Get<Element>()->Size().x, copied == "given" ? 50 : 20, 1e-3f);
                EXPECT_EQ(colorOf(*copy, 0), copied == "given" ? blue : red) << again;
                EXPECT_EQ(colorOf(*copy, 1), green);
                own.OnPointerDown(finger);
                world.RunFor(0.3f);
                own.OnPointerUp(finger);
                world.RunFor(0.3f);
            }
            for (Object* gone : {&key, copy}) gone->DestroyNow();
        }
}

TEST_F(ButtonTest, CountsListenersOfContentAndCodeApart) {
    Load("onTap: [Diary.Write(a), Diary.Write(b)]");
    EventoWrapped<>& event = button->callback.onTap;
    const Callback<void()> code(diary, &Diary::Keep), unknown = [] {};
    // Content's listeners and those added in code are counted apart, and the total must be their
    // sum, even when one of them is negative.
    const auto counts = [&](int wired, int added) {
        EXPECT_EQ(event.GetPersistentEventCount(), wired);
        EXPECT_EQ(event.GetRuntimeEventCount(), added);
        EXPECT_EQ(event.GetEventCount(), wired + added);
    };
    event.AddRuntimeListener(code);
    counts(2, 1);
    event.Invoke();
    // Each removal lowers the count, also that of a listener which was not added: 1 - 1 - 1 = -1,
    // and the total is 2 - 1 = 1. So the runtime count is a balance of calls and not the length of
    // a list.
    event.RemoveRuntimeListener(code);
    event.RemoveRuntimeListener(unknown);
    counts(2, -1);
    event.Invoke();
    // The first Invoke runs a, b and then the listener from code, giving abk; after the removal
    // the second gives just ab.
    EXPECT_EQ(diary->text, "abkab");
}

// The second finger pushes in vain until the first one is lifted.
TEST_F(ButtonTest, ListStaysInTheHandsWhenTheButtonVanishes) {
    for (const bool isInFirstHand : {true, false}) {
        SCOPED_TRACE(isInFirstHand);
        Load("", "ScrollView: {}");
        const Vec2 middle = ScreenPoint(button->object);
        const auto& list = *screen->GetInChildren<ScrollView>();
        // Moves the finger to a distance from the middle, not by it, so a repeated call needs a
        // new distance to shift the content: finger 2 goes to 60, 120 and 600. True means that the
        // list is being dragged and its content moved in this one frame.
        const auto push = [&](int finger, float way) {
            const Vec3 before = list.content->object.LocalPosition();
            input->Move(finger, middle + Vec2(0, way));
            world.Frame();
            return list.IsDragged() && list.content->object.LocalPosition() != before;
        };
        for (const int finger : {1, 2}) input->Press(finger, middle);
        world.Frame();
        EXPECT_TRUE(push(1, 60));
        EXPECT_FALSE(push(2, 60));
        // In this round the button vanishes under the first finger and stays off, so the second
        // finger later takes over a list whose button is gone already. In the other round it
        // vanishes while the second finger drags.
        if (isInFirstHand) {
            button->object.SetActive(false); // it has been scrolled out of sight
            EXPECT_TRUE(push(1, 600));
        }
        input->Release(1);
        world.Frame();
        // The list is free for a moment although the second finger is still down; that finger
        // takes over with its next move.
        EXPECT_FALSE(list.IsDragged());
        EXPECT_TRUE(push(2, 120));
        button->object.SetActive(false);
        EXPECT_TRUE(push(2, 600));
        input->Release(2);
        world.Frame();
        EXPECT_FALSE(list.IsDragged());
        screen->DestroyNow();
    }
}

TEST_F(ButtonTest, AVanishingButtonBringsItsListNoOtherFinger) {
    Load("", "ScrollView: {}");
    const Vec2 middle = ScreenPoint(button->object);
    // The copied button shares the list with the first one, while the copied screen brings a list
    // of its own.
    Object &other = button->object.Copy(button->object.Parent()), &popup = screen->Copy();
    input->Press(1, middle);
    world.Frame();
    input->Move(1, middle + Vec2(0, 60));
    world.Frame();
    // Each gets a frame to go while the finger stays down. The finger then moves on by another
    // 100, from 60 to 160, and must not start to drag the list of the screen that remains.
    for (Object* gone : {&popup, &other}) {
        gone->Destroy();
        world.Frame();
    }
    input->Move(1, middle + Vec2(0, 160));
    world.Frame();
    EXPECT_FALSE(screen->GetInChildren<ScrollView>()->IsDragged());
}

TEST_F(ButtonTest, IsPressedThroughATouchArea) {
    templates->AddText("Gong", R"(
object: Gong
Diary: {}
Touchable:
  layerMask: All
  eventiTocco: {onPress: Bottone.OnPointerDown, onExit: Bottone.OnPointerExit, onRelease: Bottone.OnPointerUp}
Bottone: {touchable: '@', onTap: Diary.Write(T), onExit: Diary.Write(X), onRelease: Diary.Write(R)})");
    for (const ContentError& error : templates->Check("Gong")) ADD_FAILURE() << error.Message();
    Object& gong = templates->Load("Gong")->Copy();
    EventiTocco& events = gong.Get<Touchable>()->eventiTocco;
    const ToccoRef finger = std::make_shared<Tocco>(), other = std::make_shared<Tocco>();
    // The id sets this touch apart from the finger that does the pressing.
    other->fingerId = 2;
    // The first three events give TR: the exit comes from a touch that did not press, so it
    // neither writes an X nor spoils the tap. The last three belong to the pressing finger and
    // give XR, without a tap.
    for (const auto& [event, by] : {std::pair(&events.onPress, finger), std::pair(&events.onExit, other),
                                    std::pair(&events.onRelease, finger), std::pair(&events.onPress, finger),
                                    std::pair(&events.onExit, finger), std::pair(&events.onRelease, finger)})
        event->Invoke(by);
    EXPECT_EQ(gong.Get<Diary>()->text, "TRXR");

    // A cancelled finger lets it go without a tap.
    Object::Create("Camera").Add(*ComponentType::Find("Camera")).object.SetPosition({0, 0, -10});
    gong.Add(*ComponentType::Find("BoxCollider"));
    gong.Get<Touchable>()->CreaToccoVirtuale({}, true);
    EXPECT_TRUE(gong.Get<Bottone>()->premuto);
    gong.Get<Touchable>()->CancellaTuttiTocchi();
    world.Frame();
    EXPECT_FALSE(gong.Get<Bottone>()->premuto);
    // The cancelled touch adds an X and an R to the TRXR from before.
    EXPECT_EQ(gong.Get<Diary>()->text, "TRXRXR");
}

// d, D: the first or second finger lands; s, S: slides off; u, U: is lifted; x, X: the system takes it away.
// A space is a frame.
TEST_F(ButtonTest, HearsFingersInTheWorldOnce) {
    // P comes once for each finger that lands, R once in each row, however many fingers there
    // were.
    const struct {
        const char *fingers, *heard;
    } cases[] = {{"d u ", "PTR"},          {"d s u ", "PXR"},        {"d x ", "PXR"},
                 {"d s x ", "PXR"},        {"dD u U ", "PPTR"},      {"d D U u ", "PPTR"},
                 {"d D S s u U ", "PPXR"}, {"d D S s U u ", "PPXR"}, {"d D x U ", "PPTR"},
                 {"d D X u ", "PPXRT"}};
    for (const std::string collider : {"BoxCollider: {size: [2, 2]}", "BoxCollider3D: {size: [2, 2, 2]}"})
        for (const auto& c : cases) {
            SCOPED_TRACE(collider + " " + c.fingers);
            // With halfHeight 5, the 1000 pixels show 10 units, so 100 pixels make a unit. The
            // collider is 2 units wide and spans 400 to 600, which puts a press at 500 on it and a
            // slide to 800 beside it.
            drawing->SetScreenSize(1000, 1000);
            templates->AddText("Gong", R"(
object: Gong
children:
- {object: Camera, at: [0, 0, -10], Camera: {halfHeight: 5}}
- object: Area
  Diary: {}
  Touchable:
    layerMask: All
    eventiTocco: {onPress: Bottone.OnPointerDown, onExit: Bottone.OnPointerExit, onRelease: Bottone.OnPointerUp}
  Bottone: {onPress: Diary.Write(P), onTap: Diary.Write(T), onExit: Diary.Write(X), onRelease: Diary.Write(R)}
  )" + collider);
            for (const ContentError& error : templates->Check("Gong")) ADD_FAILURE() << error.Message();
            Object& gong = templates->Load("Gong")->Copy();
            world.Frame();
            for (const char* step = c.fingers; *step; ++step) {
                // Capitals come before small letters in ASCII, so they mean finger 2. A space
                // gives 2 as well, but its step uses no finger.
                const int finger = *step >= 'a' ? 1 : 2;
                // Setting the bit worth 32 makes a capital small, 'D' (68) into 'd' (100), so both
                // fingers share the cases. A space is 32 already and goes to the default.
                switch (*step | 32) {
                case 'd':
                    input->Press(finger, {500, 500});
                    break;
                case 's':
                    input->Move(finger, {800, 500});
                    break;
                case 'u':
                    input->Release(finger);
                    break;
                case 'x':
                    input->Cancel(finger);
                    break;
                default:
                    // Frames run at spaces and not after each letter, so the two presses of "dD"
                    // fall into the same frame.
                    world.Frame();
                }
            }
            EXPECT_EQ(gong.GetInChildren<Diary>()->text, c.heard);
            EXPECT_FALSE(gong.GetInChildren<Bottone>()->premuto);
            gong.DestroyNow();
            world.Frame();
        }
}

TEST_F(ButtonTest, ContentIsWarned) {
    const std::pair<const char*, const char*> cases[] = {
        {"Bottone: {elementi: [{}]}", "an element has no oggettoAnimato"},
        {"Transizione: {}\nBottone: {elementi: [{oggettoAnimato: '@'}]}", "would end the Transizione"},
        {"Transizione: {animazioneEntrata: {movimento: {tipoMovimento: Posizione, coordinateLocali: true}}}",
         "a marker's place"},
        {"Transizione: {statico: false, animazioneUscita: {movimento: {}}}", "leave statico true"}};
    for (const auto& [text, complaint] : cases) {
        templates->AddText("Wrong", std::string("object: Wrong\n") + text);
        const auto errors = templates->Check("Wrong");
        // Exactly one error is wanted, so a further complaint about the same content fails too.
        // ASSERT leaves the test here, since with no errors there would be no errors[0] to read.
        ASSERT_EQ(errors.size(), 1u) << text;
        EXPECT_NE(errors[0].text.find(complaint), std::string::npos) << errors[0].text;
    }
}

TEST_F(ButtonTest, PressInAMovingListDoesNotTap) {
    type = "RButton";
    Load("avoidTapsWhenScrolling: true", "ScrollView: {}");
    // At 4000 in a List of 400 there is plenty to scroll, and the button stays under a finger that
    // presses in the middle of the List.
    button->object.Get<Element>()->SetSize({300, 4000});
    const Vec2 middle = ScreenPoint(*button->object.Parent());
    // Drags by 20 a frame and lets go: touch(6) ends 120 from the middle with the list in motion,
    // touch(0) is a mere tap. The diary is cleared first, so the result holds this touch alone.
    const auto touch = [&](int steps) {
        diary->text.clear();
        input->Press(1, middle);
        world.Frame();
        for (int i = 1; i <= steps; ++i) {
            input->Move(1, middle + Vec2(0, 20.0f * float(i)));
            world.Frame();
        }
        input->Release(1);
        world.Frame();
        return diary->text;
    };
    touch(6);
    // The first tap meets the gliding list and brings no T; the next one finds it at rest and
    // counts.
    EXPECT_EQ(touch(0), "PkR");
    EXPECT_EQ(touch(0), "PkTR");
    input->Hover(middle);
    // Sets the list in motion without a finger, which has to spoil the next tap just the same.
    input->Turn(-1);
    world.RunFor(0.1f);
    EXPECT_EQ(touch(0), "PkR");
    EXPECT_EQ(touch(0), "PkTR");
    // Nor do two fingers, whichever is lifted first.
    for (const int first : {1, 2}) {
        touch(6);
        diary->text.clear();
        for (const int finger : {1, 2}) {
            input->Press(finger, middle);
            world.Frame();
        }
        // 3 - first is the other finger, 2 for 1 and 1 for 2. The R belongs to the first lift, and
        // the second one adds nothing.
        for (const int finger : {first, 3 - first}) {
            input->Release(finger);
            world.Frame();
        }
        EXPECT_EQ(diary->text, "PkPkR");
    }
    // The refusal must not outlast the press it was meant for.
    EXPECT_EQ(touch(0), "PkTR");
}

TEST_F(ButtonTest, EnglishButtonShowsItsState) {
    templates->AddText("Key", R"(
object: Key
Diary: {}
RButton:
  onDeactivate: Diary.Write(off)
  foregroundElements: [Letter]
  elements:
  - {animatedObject: Face, scale: {deactivatedValue: [3, 3, 3], onDeactivate: {duration: 0.1}}, color: {initialValue: '#0000FF'}}
children:
- {object: Face, Element: {}, Shape: {color: '#FF0000'}}
- {object: Letter, Element: {}, Shape: {color: '#00FF00'}})");
    Object& key = templates->Require("Key").Copy();
    RButton& english = *key.Get<RButton>();
    const Graphic &face = *key.Child(0).Get<Graphic>(), &letter = *key.Child(1).Get<Graphic>();
    english.AddElementRuntime(RButton::Element(key)); // moves the list
    english.callback.onActivate.AddRuntimeListener([&] { key.Get<Diary>()->Write("on"); });

    english.SetActive(false);
    // Longer than the 0.1 seconds that the content gives onDeactivate, so the scale has arrived at
    // 3.
    world.RunFor(0.15f);
    EXPECT_EQ(face.object.LocalScale().x, 3);
    EXPECT_EQ(letter.color, Color(0.5f, 0.5f, 0.5f));
    english.Deactivate(); // must not take the grey for its own colour
    english.SetActive(true, true);
    EXPECT_EQ(face.object.LocalScale().x, 1);
    // The initialValue from the content is the colour to return to, not the red that the Shape
    // started with.
    EXPECT_EQ(face.color, Color(0, 0, 1));
    EXPECT_EQ(letter.color, Color(0, 1, 0));
    // The second Deactivate is told too, although the button was inactive already, hence off
    // twice; on comes from the listener added in code.
    EXPECT_EQ(key.Get<Diary>()->text, "offoffon");
}
