/*
 * Plays the interface as fingers would and compares what comes of it, mostly as short strings. A
 * test builds its objects from content text with Make, which also runs a first frame so that
 * everything is laid out. Input is then pressed, moved and released at points that ScreenPoint
 * works out, and takes effect in the frames that the test runs itself, so what is called between
 * two frames counts as one moment. Handlers append what they hear to one shared string, which Take
 * hands over and empties, and Place writes down where a rectangle lies.
 */
#include "runtime/content/Templates.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/drive/Script.h"
#include "runtime/input/TestStroke.h"
#include "runtime/physics/Collider.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Label.h"
#include "runtime/ui/LayoutGroup.h"
#include "runtime/ui/Pointers.h"
#include "runtime/ui/ScreenPoint.h"
#include "runtime/ui/ScrollView.h"
#include "runtime/ui/Shape.h"
#include "runtime/ui/Slider.h"
#include "runtime/ui/Toggle.h"

#include <gtest/gtest.h>

namespace {
std::string heard; // by the handlers below, in order

// Notes each step as name, step and a space, so expected strings end in a space too. The order in
// the string is the order in which the steps were told.
struct Button : Component, PointerHandler {
    void Tell(const char* step) { heard += object.name + step + " "; }
    void OnPointerEnter(PointerEvent&) override { Tell(".enter"); }
    void OnPointerDown(PointerEvent&) override { Tell(".down"); }
    void OnPointerUp(PointerEvent&) override { Tell(".up"); }
    void OnPointerClick(PointerEvent&) override { Tell(".click"); }
    void OnPointerExit(PointerEvent&) override { Tell(".exit"); }
};
DESCRIBE(Button, Component) {}

// Closes what it lies in.
struct Closer : Button {
    // The click is noted before the group closes, so it is heard even though the group takes no
    // touches afterwards. There must be a CanvasGroup above, as the result is used unchecked.
    void OnPointerClick(PointerEvent& event) override {
        Button::OnPointerClick(event);
        object.GetInParents<CanvasGroup>()->touchable = false;
    }
};
DESCRIBE(Closer, Button) {}

// Hears of drags itself and hands them on.
struct Forwarder : Button, DragHandler {
    // Looked up anew for each event; a Forwarder has to lie inside a ScrollView.
    ScrollView& List() { return *object.GetInParents<ScrollView>(); }
    void OnPotentialDrag(PointerEvent& e) override { List().OnPotentialDrag(e); }
    void OnBeginDrag(PointerEvent& e) override {
        Tell(".begin");
        List().OnBeginDrag(e);
    }
    void OnDrag(PointerEvent& e) override { List().OnDrag(e); }
    void OnEndDrag(PointerEvent& e) override {
        Tell(".end");
        List().OnEndDrag(e);
    }
};
DESCRIBE(Forwarder, Button) {}

// What a game sees: "+1" begins, "-1" ends, "!1" is taken away.
struct Player : Component {
    std::string inFrames, inSteps;
    // The phase picks its sign by number: 0 gives "+", 3 gives "-" and 4 gives "!". The two blanks
    // stand for the phases skipped above, so the string depends on the order of the enum.
    static void Look(std::string& seen) {
        for (const Touch& touch : input->Touches())
            if (touch.phase != Touch::Phase::Resting && touch.phase != Touch::Phase::Moved)
                seen += "+  -!"[int(touch.phase)] + std::to_string(touch.finger) + " ";
    }
    // Frames and physics steps are noted apart, because a frame may hold no step or several, and
    // both have to see a touch begin and end just once.
    void OnFrame() override { Look(inFrames); }
    void OnPhysicsStep() override { Look(inSteps); }
};
DESCRIBE(Player, Component) {}

// Comes on under a thumb that waits.
struct Stick : Button {
    bool TakesWaiting(const PointerEvent&) override { return true; }
};
DESCRIBE(Stick, Button) {}

struct Interface : testing::Test {
    World world;
    // The string is global and would otherwise carry over what an earlier test left in it.
    Interface() {
        heard.clear();
        drawing->SetScreenSize(1080, 1920); // a unit is a pixel
    }
    // Faults in the content fail the test but don't stop it, so all of them are reported. The
    // short frame at the end lays the copy out, and lets a test ask for places right away.
    Object& Make(const char* text) {
        templates->AddText("Test", text);
        for (const ContentError& error : templates->Check("Test")) ADD_FAILURE() << error.Message();
        Object& made = templates->Load("Test")->Copy();
        world.Frame(0.01f);
        return made;
    }
    void Frame() { world.Frame(1.0f / 60); }
    // Press and release get a frame each, so that the press is handled before the finger is
    // lifted. The point is worked out once, before the press; the finger doesn't follow an object
    // that moves meanwhile.
    void Tap(const Object& object) {
        input->Press(1, ScreenPoint(object));
        Frame();
        input->Release(1);
        Frame();
    }
    // Empties the string as it hands it over, so that the next check sees only what came after
    // this one.
    std::string Take() { return std::exchange(heard, ""); }
};

// Where an object's rectangle lies on its canvas: left, bottom, width, height.
std::string Place(const Object& object) {
    // The corner goes through the world into the canvas's space and is then counted from the
    // canvas's own corner. The size is the element's own, so a scale on the object doesn't show in
    // it. Numbers are rounded to whole units.
    const Object& canvas = Canvas::Of(object)->object;
    const Rect area = object.Get<Element>()->Area(), whole = canvas.Get<Element>()->Area();
    const Vec2 corner = canvas.PointToLocal(object.PointToWorld(area.min)).xy() - whole.min;
    std::string numbers;
    for (const float number : {corner.x, corner.y, area.size.x, area.size.y})
        numbers += (numbers.empty() ? "" : " ") + std::to_string(std::lround(number));
    return numbers;
}
} // namespace

// On a phone and a tablet. INTERFACE_SHEET=FOLDER keeps the pictures for the eye.
TEST_F(Interface, SampleFillsEveryScreen) {
    // In each pair the pixels per unit are the smaller of width / 1080 and height / 1920, so the
    // canvas never gets narrower than 1080 or lower than 1920. For 1200 by 1600 that is 0.833,
    // which gives 1440 by 1920.
    const struct {
        Vec2 pixels, units;
    } screens[] = {{{1080, 2340}, {1080, 2340}}, {{1200, 1600}, {1440, 1920}}, {{540, 960}, {1080, 1920}}};
    Object& home = Object::Create("Home");
    Object& sample = templates->Load("InterfaceSample")->Copy(&home);
    for (const auto& [pixels, units] : screens) {
        home.SetLocalScale({pixels.x / 100, 0.5f, 1}); // changes nothing
        drawing->SetScreenSize(int(pixels.x), int(pixels.y));
        Frame();
        EXPECT_LT(Distance(sample.Get<Canvas>()->Size(), units), 0.01f);
        // The size of a unit in the world must come out the same although the parent was given an
        // uneven scale.
        EXPECT_NEAR(sample.WorldScale().x, 1 / UNITS_PER_WORLD_UNIT, 1e-6f);
        // The header's middle is expected 125 units below the upper edge: on 540 by 960 pixels,
        // where a unit is half a pixel, that is 62.5 pixels below it.
        EXPECT_LT(
            Distance(ScreenPoint(*sample.Find("Header")), {pixels.x / 2, pixels.y * (1 - 125 / units.y)}),
            0.1f);
        const Raster shot = drawing->Shot();
        const Vec2 red = ScreenPoint(*sample.Find("Page/Buttons/Red"), {-100, 0});
        // Screen points count upwards from the bottom, rows of the raster downwards from the top,
        // hence the flip: of 960 rows, height 100 is row 859.
        EXPECT_EQ(shot.ColorAt(int(red.x), shot.height - 1 - int(red.y)), Color::Hex(0xFF5A5F));
        if (const char* folder = std::getenv("INTERFACE_SHEET"))
            shot.Save(std::string(folder) + "/" + std::to_string(shot.width) + ".png");
    }
}

TEST_F(Interface, ElementsRestAtTheirAnchors) {
    Object& canvas = Make(R"(
object: Canvas
Canvas: {}
children:
- {object: Middle, Element: {size: [200, 100]}}
- {object: Top, Element: {anchor: top, size: [300, 80], offset: [0, -40]}}
- {object: Corner, Element: {anchor: topLeft, margin: 40, size: [100, 100], pivot: [0, 1]}}
- {object: Inset, Element: {anchor: fill, margin: [10, 20, 30, 40]}}
- {object: Bottom, Element: {anchor: fillBottom, size: [0, 90]}, children: [{object: Part, Element: {anchor: [0.5, 0, 1, 1]}}]}
- {object: Words, Element: {anchor: topRight}, Label: {text: Hi, size: 40}}
)");
    // Half of what is left over on each axis: (1080 - 200) / 2 = 440 and (1920 - 100) / 2 = 910.
    EXPECT_EQ(Place(*canvas.Find("Middle")), "440 910 200 100");
    // The upper edge is 40 below the canvas's, so the lower one is at 1920 - 40 - 80 = 1800.
    EXPECT_EQ(Place(*canvas.Find("Top")), "390 1800 300 80");
    EXPECT_EQ(Place(*canvas.Find("Corner")), "40 1780 100 100");
    // Left and right take 10 + 30 from the width, bottom and top 20 + 40 from the height.
    EXPECT_EQ(Place(*canvas.Find("Inset")), "10 20 1040 1860");
    // The part spans the right half of its parent, which is as wide as the canvas and 90 high.
    EXPECT_EQ(Place(*canvas.Find("Bottom/Part")), "540 0 540 90");

    // Code moves and sizes things; a new screen takes them along.
    Object& top = *canvas.Find("Top");
    top.SetLocalPosition(top.LocalPosition() + Vec3(7, 0, 0));
    top.Get<Element>()->SetSize({340, 100}); // about its middle
    Frame();
    // 390 + 7 - 20 = 377, as half of the 40 in new width goes to the left; 1800 - 10 = 1790 for
    // the height likewise.
    EXPECT_EQ(Place(top), "377 1790 340 100");
    drawing->SetScreenSize(1080, 2340);
    Frame();
    // The screen is 420 higher, and 1790 + 420 = 2210. The step of 7 to the side and the new size
    // are kept.
    EXPECT_EQ(Place(top), "377 2210 340 100");
    EXPECT_EQ(Place(*canvas.Find("Inset")), "10 20 1040 2280");
    canvas.Find("Inset")->Get<Element>()->SetSize({1000, 2280});
    // No frame has run since SetSize: the new size counts at once. The 40 units that are lost come
    // off both sides evenly, as the pivot is in the middle, so the left edge goes from 10 to 30.
    EXPECT_EQ(Place(*canvas.Find("Inset")), "30 20 1000 2280");
    // A longer text grows away from its edge.
    canvas.Find("Words")->Get<Label>()->text = "Hi, how are you?";
    Frame();
    const Element& words = *canvas.Find("Words")->Get<Element>();
    EXPECT_GT(words.Size().x, 250);
    // The text's right edge still meets the edge of the screen, so all the growth went to the
    // left.
    EXPECT_NEAR(ScreenPoint(words.object, {words.Size().x / 2, 0}).x, 1080, 0.05f);

    // Copies stand where the original has been moved to.
    Object& copy = top.Copy(&canvas);
    Frame();
    EXPECT_EQ(Place(copy), "377 2210 340 100");
    // In another parent an element stays where it is.
    copy.SetParent(canvas.Find("Bottom"));
    Frame();
    EXPECT_EQ(Place(copy), "377 2210 340 100");
}

// Checks the sums of the three groups. They can be followed by hand, since the column's height
// depends on the grid inside it, whose cells depend on the column's width.
TEST_F(Interface, GroupsPutTheirChildrenInOrder) {
    Object& canvas = Make(R"(
object: Canvas
Canvas: {}
children:
- object: Column
  Element: {anchor: bottomLeft, size: [400, auto]}
  ColumnLayout: {spacing: 10, padding: [20, 30]}
  children:
  - {object: A, Element: {size: [100, 50]}}
  - {object: B, Element: {anchor: fillWidth, size: [0, 60]}}
  - {object: Off, active: false, Element: {size: [100, 50]}}
  - object: C
    Element: {anchor: fillWidth, size: [0, auto]}
    GridLayout: {columns: 3, spacing: [30, 10]}
    children: [{Element: {}}, {Element: {}}, {Element: {}}, {object: Last, Element: {anchor: fill}}]
- object: Row
  Element: {anchor: fillTop, size: [0, 100]}
  RowLayout: {spacing: 20}
  children:
  - {object: Fixed, Element: {size: [40, 40]}}
  - {object: Left, Element: {anchor: fill}}
  - {object: Right, Element: {anchor: fill}}
)");
    Object& column = *canvas.Find("Column");
    // The column leaves 400 - 2 * 20 = 360 across; less two gaps of 30 that makes three cells of
    // 100. The fourth child begins the second row, at the lower left of the padding.
    EXPECT_EQ(Place(*canvas.Find("Column/C/Last")), "20 30 100 100");
    // From top to bottom: 30 + 50 + 10 + 60 + 10 + 210 + 30 = 400, where 210 is two rows of cells
    // and their gap. The child that is switched off takes neither room nor spacing.
    EXPECT_EQ(Place(column), "0 0 400 400");
    EXPECT_EQ(Place(*column.Find("A")), "150 320 100 50");
    EXPECT_EQ(Place(*column.Find("B")), "20 250 360 60");
    // The fixed child and two gaps use 80 of 1080, and the two that fill share the other 1000. The
    // right one starts at 40 + 20 + 500 + 20 = 580.
    EXPECT_EQ(Place(*canvas.Find("Row/Right")), "580 1820 500 100");

    // A tween's place is kept until the order changes.
    Object& a = *column.Find("A");
    a.SetLocalPosition(a.LocalPosition() + Vec3(5, 0, 0));
    Frame();
    EXPECT_EQ(Place(a), "155 320 100 50");
    column.Find("Off")->SetActive(true);
    Frame();
    // The new row adds 50 and a gap of 10. The column stands on the bottom edge, so its top and
    // this child rise by 60, and the child keeps its 5 to the side.
    EXPECT_EQ(Place(a), "155 380 100 50");
}

// The button is 600 wide in a masked window of 400, so part of it is hidden. The popup starts
// switched off and later covers everything.
TEST_F(Interface, FingersReachWhatLiesInFront) {
    Object& canvas = Make(R"(
object: Canvas
Canvas: {}
children:
- object: Window
  Element: {size: [400, 400]}
  Mask: {}
  Shape: {}
  children:
  - object: Play
    Element: {size: [600, 100]}
    Shape: {}
    Button: {}
    children: [{object: Word, Label: {text: Play}}, {object: Sign, Element: {size: [50, 50]}, Shape: {}}]
- object: Popup
  active: false
  Element: {anchor: fill}
  Canvas: {order: 5}
  Shape: {color: '#00000000'}
)");
    Object &play = *canvas.Find("Window/Play"), &popup = *canvas.Find("Popup");
    Tap(play);
    EXPECT_EQ(Take(), "Play.enter Play.down Play.up Play.click Play.exit ");
    // Onto the sign inside and off the button; lifted there.
    input->Press(1, ScreenPoint(play, {100, 0}));
    Frame();
    input->Move(1, ScreenPoint(play));
    Frame();
    input->Move(1, ScreenPoint(play, {0, 150}));
    Frame();
    input->Release(1);
    Frame();
    // The exit comes before the up here, and there is no click, because the finger was off the
    // button when it was lifted.
    EXPECT_EQ(Take(), "Play.enter Play.down Play.exit Play.up ");
    // Rolling off it with the very last movement.
    input->Press(1, ScreenPoint(play, {0, 45}));
    Frame();
    // From 45 to 55 it crosses the button's edge at 50. Move and release fall into the same frame,
    // so the button hears the up first and the exit after it, and still no click.
    input->Move(1, ScreenPoint(play, {0, 55}));
    input->Release(1);
    Frame();
    EXPECT_EQ(Take(), "Play.enter Play.down Play.up Play.exit ");
    // A finger that is taken away clicks nothing, nor does one on what the mask hides.
    input->Press(1, ScreenPoint(play));
    // At 250 from the middle the point is inside the button, which reaches to 300, but outside the
    // window, which ends at 200.
    input->Press(2, ScreenPoint(play, {250, 0}));
    Frame();
    input->Cancel(1);
    Frame();
    EXPECT_EQ(Take(), "Play.enter Play.down Play.exit Play.up ");
    // Lifted only now, with the popup about to cover the button, so that no finger is left down
    // for the taps below.
    input->Release(2);

    popup.SetActive(true);
    Frame();
    Tap(play);
    // The popup's shape is fully transparent and still catches the finger. It has no handler, and
    // the button behind it hears nothing.
    EXPECT_EQ(Take(), "");
    EXPECT_EQ(pointers->HitAt(ScreenPoint(play)), &popup);
    popup.Add<CanvasGroup>().touchable = false;
    // With the group closed to touches the point falls through to the window. The hit is the
    // frontmost object itself, the sign, and not the button above it in the tree that handles the
    // press.
    EXPECT_EQ(pointers->HitAt(ScreenPoint(play)), play.Find("Sign"));
    EXPECT_EQ(pointers->HitAt({5, 5}), nullptr);
    play.SetLocalScale({0, 0, 1}); // as a popup is when it begins to open
    // Scaled to nothing, the button and its sign have no area to land on, so the window behind is
    // hit.
    EXPECT_EQ(pointers->HitAt(ScreenPoint(play)), canvas.Find("Window"));
    // Drawing must get through a scale of zero as well; the picture itself isn't looked at.
    drawing->Shot();
    // Only the depth is zero now. A flat rectangle needs none, so it can be hit again.
    play.SetLocalScale({1, 1, 0});
    EXPECT_EQ(pointers->HitAt(ScreenPoint(play)), play.Find("Sign"));
    EXPECT_EQ(pointers->InterfaceAt(ScreenPoint(play), "Ghost"), nullptr);

    // Where there is no interface, things of the game are touched.
    Object& camera = Object::Create("Camera");
    camera.SetPosition({0, 0, -10});
    camera.Add<Camera>();
    Object& piece = Object::Create("Piece");
    piece.SetPosition({2, 3, 0});
    piece.Add<CircleCollider>();
    piece.Add<Button>();
    Tap(piece);
    EXPECT_EQ(Take(), "Piece.enter Piece.down Piece.up Piece.click Piece.exit ");
    // A handler may destroy what is pressed.
    input->Press(1, ScreenPoint(play));
    Frame();
    // The finger is still down on the button, and the release has to cope with its being gone.
    // `play` refers to nothing from here on.
    play.DestroyNow();
    input->Release(1);
    Frame();
}

// Sorts fingers into those of the interface and those of the game. What counts is where a finger
// went down: on something with a handler it is kept from the game, on a bare picture or on empty
// screen it isn't.
TEST_F(Interface, AFingerOnAControlPlaysNoGame) {
    Object& canvas = Make(R"(
object: Canvas
Canvas: {}
children:
- {object: Exit, Element: {size: [100, 100]}, Shape: {}, Button: {}}
- {object: Picture, Element: {size: [100, 100], offset: [0, 300]}, Shape: {}}
- {object: Seat, active: false, Element: {size: [100, 100], offset: [0, -300]}, Shape: {}, Stick: {}}
)");
    Player& game = Object::Create("Game").Add<Player>();
    // Frames and steps must have seen the same, and both strings are emptied for the next check.
    const auto expect = [&](const char* seen) {
        EXPECT_EQ(std::exchange(game.inFrames, ""), seen);
        EXPECT_EQ(std::exchange(game.inSteps, ""), seen);
    };
    input->Press(1, ScreenPoint(*canvas.Find("Exit")));
    input->Press(2, ScreenPoint(*canvas.Find("Picture")));
    input->Press(3, {5, 5});
    world.RunFor(0.1f);
    input->Move(1, {5, 5}); // slides off, and stays the control's
    // The other way round: this finger began in the game and remains the game's, though it ends on
    // a control.
    input->Move(3, ScreenPoint(*canvas.Find("Exit")));
    world.RunFor(0.1f);
    for (const int finger : {1, 2, 3}) input->Release(finger);
    world.RunFor(0.1f);
    // Finger 1 doesn't appear at all, neither on the control nor after it has left it.
    expect("+2 +3 -2 -3 ");
    // Frames that are shorter than a step, and one that is longer than the tap.
    for (const float frame : {0.001f, 0.1f}) {
        input->Press(1, ScreenPoint(*canvas.Find("Exit")));
        world.Frame(frame);
        // The same finger is lifted from the control and pressed on empty screen within one frame.
        // The first touch stays hidden and the second must show, so the two may not be taken for
        // one.
        input->Release(1);
        input->Press(1, {5, 5});
        world.Frame(frame);
        world.RunFor(0.2f);
        input->Release(1);
        world.RunFor(0.2f);
        expect("+1 -1 ");
    }
    // What it began in the game ends there once a control takes it.
    input->Press(4, ScreenPoint(*canvas.Find("Seat")));
    world.RunFor(0.1f);
    canvas.Find("Seat")->SetActive(true);
    world.RunFor(0.1f);
    input->Release(4);
    world.RunFor(0.1f);
    // The game sees the touch taken away instead of ended, and hears nothing when the finger is
    // really lifted.
    expect("+4 !4 ");
}

// Two fingers hold one button each, then something happens to their window, and finger 2 is lifted
// in the same frame. Each case lists what is heard from that moment on.
TEST_F(Interface, APressEndsWhereNoMoreTouchesAreTaken) {
    const struct {
        const char* what;
        std::function<void(Object& window)> ends;
        const char* heard;
    } cases[] = {
        {"nothing", [](Object&) {}, "Play.up Play.click Play.exit "},
        {"the group", [](Object& window) { window.Get<CanvasGroup>()->touchable = false; },
         "Close.exit Close.up Play.exit Play.up "},
        {"the window", [](Object& window) { window.SetActive(false); }, ""}, // nobody is there to hear it
        {"for a moment",
         [&](Object& window) {
             // The frame in between is what makes the difference: both presses end in it. Finger 1
             // is still down when the group opens again, so its button hears an enter but no new
             // down.
             window.Get<CanvasGroup>()->touchable = false;
             Frame();
             window.Get<CanvasGroup>()->touchable = true;
         },
         "Close.exit Close.up Play.exit Play.up Close.enter "},
        {"another finger in the same frame", [](Object&) { input->Release(1); },
         "Close.up Close.click Close.exit Play.exit Play.up "}};
    for (const auto& c : cases) {
        // Names the case in the message if one of its checks fails.
        SCOPED_TRACE(c.what);
        Object& canvas = Make(R"(
object: Canvas
Canvas: {}
children:
- object: Window
  CanvasGroup: {}
  children:
  - {object: Close, Element: {size: [100, 100], offset: [0, 300]}, Shape: {}, Closer: {}}
  - {object: Play, Element: {size: [100, 100]}, Shape: {}, Button: {}}
)");
        input->Press(1, ScreenPoint(*canvas.Find("Window/Close")));
        input->Press(2, ScreenPoint(*canvas.Find("Window/Play")));
        Frame();
        // Drops the enter and down of both buttons, which are the same in every case.
        Take();
        // In the last case finger 1 is lifted first. Its click closes the group, so finger 2,
        // lifted in the same frame, gets an exit and an up but no click.
        c.ends(*canvas.Find("Window"));
        input->Release(2);
        Frame();
        EXPECT_EQ(Take(), c.heard);
        // Finger 1 is still down in most cases and mustn't reach into the next one; what this
        // makes the buttons say is thrown away below.
        input->CancelAll();
        Frame();
        canvas.DestroyNow();
        Take();
    }
}

// The rows are 1500 high in a view of 500, so the list can travel 1000. At its top the plain
// button covers the view from 250 above the middle to 150 below it, and the forwarding one
// follows.
TEST_F(Interface, ListsScrollUnderButtons) {
    Object& canvas = Make(R"(
object: Canvas
Canvas: {}
children:
- object: List
  Element: {size: [400, 500]}
  ScrollView: {scrollbar: '@/Bar'}
  children:
  - object: Rows
    Element: {anchor: fillTop, size: [0, auto]}
    ColumnLayout: {}
    children:
    - {object: Plain, Element: {anchor: fillWidth, size: [0, 400]}, Shape: {}, Button: {}}
    - {object: Own, Element: {anchor: fillWidth, size: [0, 1100]}, Shape: {}, Forwarder: {}}
  - {object: Bar, Element: {anchor: fillRight, size: [20, 0]}, Scrollbar: {handle: '@/Handle'}, children: [{object: Handle, Element: {}}]}
)");
    Object &view = *canvas.Find("List"), &rows = *view.Find("Rows");
    ScrollView& list = *view.Get<ScrollView>();
    // Leaves the finger down, so that the caller decides when and how it is lifted. Ten frames
    // with a move each give the list a speed to go on with.
    const auto drag = [&](Vec2 from, float way) {
        input->Press(1, ScreenPoint(view, from));
        Frame();
        for (int i = 1; i <= 10; ++i) {
            input->Move(1, ScreenPoint(view, from + Vec2(0, way * float(i) / 10)));
            Frame();
        }
    };
    const float top = rows.LocalPosition().y;
    // Upright, 1 is the top of the list and 0 its end.
    EXPECT_EQ(list.Position(), Vec2(0, 1));
    drag({0, -100}, 300);
    EXPECT_EQ(Take(), "Plain.enter Plain.down Plain.up "); // the press became the list's drag
    EXPECT_NEAR(rows.LocalPosition().y - top, 278, 1);     // all but what told it from a tap
    // What a second finger touches while the first one moves the list isn't meant either, also when it
    // insists.
    for (int tap = 0; tap < 2; ++tap) {
        // The rows have gone up by 278, which puts the plain button's lower edge 128 above the
        // middle, so this finger lands on the other one. It hears a drag begin without having
        // moved.
        input->Press(2, ScreenPoint(view));
        Frame();
        input->Release(2);
        Frame();
        EXPECT_EQ(Take(), "Own.enter Own.down Own.begin Own.up Own.end Own.exit ");
    }
    input->Release(1);
    Frame();
    const float released = rows.LocalPosition().y;
    // The finger went 30 units in each frame, or 1800 a second.
    EXPECT_GT(list.Velocity().y, 500);
    world.RunFor(0.3f);
    EXPECT_GT(rows.LocalPosition().y, released + 50);
    EXPECT_LT(list.Position().y, 1);
    Take();
    drag({0, -200}, 100);
    input->Release(1);
    Frame();
    // The up comes right after the drag has begun and before it ends: the press is given up for
    // the drag, and no click follows when the finger is lifted.
    EXPECT_EQ(Take(), "Own.enter Own.down Own.begin Own.up Own.end Own.exit ");
    // Whoever touches it while it glides, however slowly, stops it and clicks nothing in it.
    list.SetPosition({0, 1});
    drag({0, -100}, 40);
    input->Release(1);
    Frame();
    Take();
    Tap(view);
    // The tap that stops the list gets an up but no click; the next one, on a list at rest,
    // clicks.
    EXPECT_EQ(Take(), "Plain.enter Plain.down Plain.up Plain.exit ");
    EXPECT_EQ(list.Velocity(), Vec2());
    Tap(view);
    EXPECT_EQ(Take(), "Plain.enter Plain.down Plain.up Plain.click Plain.exit ");
    // Nor does a second finger that comes along.
    drag({0, -100}, 40);
    input->Release(1);
    Frame();
    Take();
    for (const int finger : {1, 2}) {
        input->Press(finger, ScreenPoint(view));
        Frame();
    }
    input->Release(1);
    Frame();
    // It takes the list over when the first one is lifted.
    const float held = rows.LocalPosition().y;
    input->Move(2, ScreenPoint(view, {0, 30}));
    Frame();
    // All 30 units count. Nothing is held back to tell the drag from a tap, as was the case with
    // the 22 units of the first drag.
    EXPECT_NEAR(rows.LocalPosition().y - held, 30, 1);
    world.RunFor(0.2f);
    input->Release(2);
    Frame();
    EXPECT_EQ(Take(),
              "Plain.enter Plain.down Plain.up Plain.enter Plain.down Plain.up Plain.exit Plain.exit ");
    // But beside one that has just pushed a list at rest, and pauses, it clicks.
    drag({0, -100}, 40);
    world.RunFor(0.1f);
    Take();
    input->Press(2, ScreenPoint(view));
    Frame();
    input->Release(2);
    Frame();
    EXPECT_EQ(Take(), "Plain.enter Plain.down Plain.up Plain.click Plain.exit ");
    input->Release(1);
    Frame();

    // Beyond its end it gives way and comes back; it also does while the game stands still.
    list.SetPosition({0, 0});
    // The whole way is 1500 - 500 = 1000.
    EXPECT_NEAR(rows.LocalPosition().y - top, 1000, 0.1f);
    drag({0, -200}, 400);
    // The finger went 400 beyond the end, and the list follows by less than 300.
    EXPECT_GT(rows.LocalPosition().y - top, 1050);
    EXPECT_LT(rows.LocalPosition().y - top, 1300);
    input->Release(1);
    // Caught on its way back, it doesn't jump into the finger's hold.
    world.RunFor(0.05f);
    const float caught = rows.LocalPosition().y;
    EXPECT_GT(caught - top, 1050);
    input->Press(1, ScreenPoint(view));
    input->Move(1, ScreenPoint(view, {0, 30}));
    Frame();
    EXPECT_NEAR(rows.LocalPosition().y, caught, 10);
    input->Release(1);
    world.clock.scale = 0;
    // The scaled clock stands still, yet the list has to come to rest at its end again.
    world.RunFor(1.5f);
    EXPECT_NEAR(rows.LocalPosition().y - top, 1000, 0.1f);
    // The bar shows a third of the list, at the bottom, and can be pulled.
    EXPECT_EQ(Place(*view.Find("Bar/Handle")), "720 710 20 167");
    Tap(*view.Find("Bar"));
    // A tap on the middle of the bar brings the list to its middle.
    EXPECT_NEAR(list.Position().y, 0.5f, 0.01f);
    input->Hover(ScreenPoint(view));
    input->Turn(1);
    world.RunFor(3);
    // One turn of the wheel is worth 160 units: 0.16 of the way of 1000.
    EXPECT_NEAR(list.Position().y, 0.66f, 0.01f);
    // At its end too, where rounding may leave it a little beyond.
    list.SetPosition({0, 1});
    rows.SetLocalPosition(rows.LocalPosition() - Vec3(0, 0.01f, 0));
    input->Turn(-1);
    world.RunFor(3);
    EXPECT_NEAR(list.Position().y, 0.84f, 0.01f);
    // What the wheel has just brought there can be clicked at once.
    input->Turn(1);
    world.RunFor(0.1f);
    Take();
    Tap(view);
    EXPECT_EQ(Take(), "Plain.enter Plain.down Plain.up Plain.click Plain.exit ");
}

TEST_F(Interface, AHandThatRestsOnAListHoldsItForNobody) {
    const Object& canvas = Make(R"(
object: Canvas
Canvas: {}
children:
- object: List
  Element: {size: [1000, 1800]}
  ScrollView: {}
  children: [{object: Rows, Element: {anchor: fillTop, size: [0, 9000]}, children: [{object: Row, Element: {anchor: fill}, Shape: {}}]}]
)");
    ScrollView& list = *canvas.Find("List")->Get<ScrollView>();
    // Returns how far one flick moves the list, with five seconds for the glide to run out. Finger
    // 2 is stirred each time, also before it is pressed, so that the first flick can serve as the
    // measure for the others.
    const auto flick = [&] {
        const float before = list.content->object.LocalPosition().y;
        Stroke(world, {540, 800}, {540, 1000}, 0.06f, 60, 0.5f, 0);
        const Vec2 palm(100, 300);
        input->Move(2, palm + Vec2(0, 30)); // it slips by 2 mm, and goes on stirring
        world.Frame(1 / 60.0f);
        input->Move(2, palm + Vec2(0, 28));
        world.RunFor(5, 1 / 60.0f);
        return list.content->object.LocalPosition().y - before;
    };
    const float way = flick();
    input->Press(2, {100, 300});
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(flick(), way, 0.05f * way) << i;
    input->Release(2);
    world.RunFor(0.1f, 1 / 60.0f);
    // Nor does one that has stopped it.
    list.SetPosition({0, 1});
    Stroke(world, {540, 800}, {540, 1000}, 0.06f, 60, 0.5f, 0);
    input->Press(2, {100, 300});
    world.RunFor(1, 1 / 60.0f);
    // More is allowed for here than above, but a hand that held the list would bring the way close
    // to nothing.
    for (int i = 0; i < 3; ++i) EXPECT_GT(flick(), 0.8f * way) << i;
}

TEST_F(Interface, AFlickMovesAListAsFarAtEveryFrameRate) {
    const Object& canvas = Make(R"(
object: Canvas
Canvas: {}
children:
- {object: List, Element: {size: [400, 500]}, ScrollView: {}, children: [{object: Rows, Element: {anchor: fillTop, size: [0, 9000]}}]}
)");
    ScrollView& list = *canvas.Find("List")->Get<ScrollView>();
    // The expected way is the pull and the glide together, for a finger that goes 200 units. After
    // a rest of 0.2 seconds no glide is left: 178 is the 200 less the 22 that tell a drag from a
    // tap.
    const struct {
        float seconds, rest; // in which the finger moves, and those before it is lifted
        float way;
    } strokes[] = {{0.06f, 0, 1130}, {0.3f, 0, 510}, {0.3f, 0.2f, 178}};
    for (const auto& [seconds, rest, way] : strokes)
        for (const float rate : {20.0f, 30.0f, 60.0f, 120.0f})
            for (const float part : {0.1f, 0.9f}) {
                // Each run starts from the top, so that none builds on the way of the one before.
                list.SetPosition({0, 1});
                const float before = list.content->object.LocalPosition().y;
                Stroke(world, {540, 800}, {540, 1000}, seconds, rate, part, rest);
                world.RunFor(5, 1 / rate);
                EXPECT_NEAR(list.content->object.LocalPosition().y - before, way, 0.1f * way)
                    << seconds << ' ' << rest << ' ' << rate << ' ' << part;
            }
    // Who has turned back before the finger is lifted flings it no further.
    for (const float rate : {20.0f, 30.0f, 60.0f, 120.0f}) {
        list.SetPosition({0, 1});
        input->Press(1, {540, 800});
        for (float now = 0; now < 0.1f; now += 1 / rate) {
            input->Move(1, {540, 800 + 2000 * now});
            world.Frame(1 / rate);
        }
        // Back to where it began in the very frame in which it is lifted: the speed must not be
        // taken from the upward way alone, which was 2000 units a second.
        input->Move(1, {540, 800});
        input->Release(1);
        world.Frame(1 / rate);
        EXPECT_LT(list.Velocity().y, 100) << rate;
    }
}

TEST_F(Interface, ControlsTellOfChanges) {
    Object& canvas = Make(R"(
object: Canvas
Canvas: {}
children:
- {object: Speed, Element: {size: [400, 60]}, Slider: {min: 1, max: 5, whole: true, value: 2, handle: Speed/Handle}, children: [{object: Handle, Element: {}}]}
- {object: Switch, Element: {anchor: top, size: [100, 100]}, Toggle: {whenOn: '@/On'}, children: [{object: 'On'}]}
- {object: Words, Element: {anchor: bottom}, Label: {text: 'Our <link=terms>terms</link>'}}
)");
    std::string told;
    canvas.Find("Speed")->Get<Slider>()->onChange.Add(
        [&](float value) { told += std::to_string(int(value)) + " "; });
    canvas.Find("Switch")->Get<Toggle>()->onChange.Add([&](bool on) { told += on ? "on " : "off "; });
    canvas.Find("Words")->Get<Label>()->onLink.Add([&](std::string id) { told += id; });
    const Object& speed = *canvas.Find("Speed");
    // 10 right of the middle is 210 of 400, so 1 + 4 * 0.525 = 3.1, which becomes 3. One unit
    // further it is still 3, and nothing is told again.
    input->Press(1, ScreenPoint(speed, {10, 0}));
    Frame();
    input->Move(1, ScreenPoint(speed, {11, 0}));
    Frame();
    // Far off the slider, to the side and above: the finger keeps hold of it, and the value stops
    // at 5.
    input->Move(1, ScreenPoint(speed, {900, 300}));
    Frame();
    input->Release(1);
    Frame();
    // The handle has no size of its own, so its place is a point, at the slider's right end and
    // half its height.
    EXPECT_EQ(Place(*speed.Find("Handle")), "740 960 0 0");
    Tap(*canvas.Find("Switch"));
    Tap(*canvas.Find("Switch"));
    EXPECT_FALSE(canvas.Find("Switch/On")->IsActive());
    Label& words = *canvas.Find("Words")->Get<Label>();
    // Two fingers open a link once, whichever is lifted first, and also when the second one slides off.
    for (const auto& [first, slides] : {std::pair(1, false), {2, false}, {2, true}}) {
        for (const int finger : {1, 2})
            input->Press(finger, ScreenPoint(words.object, words.Layout().Links().at(0).area.Center()));
        Frame();
        if (slides) input->Move(2, {});
        // 3 - first is the other finger, 2 for 1 and 1 for 2.
        for (const int finger : {first, 3 - first}) {
            input->Release(finger);
            Frame();
        }
    }
    EXPECT_EQ(pointers->HitAt(ScreenPoint(words.object, {-40, 0})), nullptr); // no link there
    // Three rounds with two fingers each make three links, not six.
    EXPECT_EQ(told, "3 5 on off termstermsterms");
}

TEST_F(Interface, TapsOfAScriptMayOverlap) {
    Make(R"(
object: Canvas
Canvas: {}
children:
- {object: a, Element: {anchor: top, size: [200, 200]}, Shape: {}, Button: {}}
- {object: b, Element: {anchor: bottom, size: [200, 200]}, Shape: {}, Button: {}}
)");
    // The first tap on a lasts until 0.1, the one on b from 0.05 to 0.35, and the second on a from
    // 0.15 to 0.25, so b is held through all of that. Thirty frames are half a second, enough for
    // the last release.
    Script script("0 tap a for 0.1\n0.05 tap b for 0.3\n0.15 tap a for 0.1");
    for (int i = 0; i < 30; ++i) {
        script.Play();
        Frame();
    }
    EXPECT_EQ(Take(), "a.enter a.down b.enter b.down a.up a.click a.exit "
                      "a.enter a.down a.up a.click a.exit b.up b.click b.exit ");
}

// The canvas of a game lies in the game's own space, whatever its camera does.
TEST_F(Interface, ElementsHavePlacesInTheGamesWorld) {
    Object& game = Make(R"(
object: Game
children:
- {object: Eye, at: [3, 4, -10], turn: 180, Camera: {halfHeight: 4.8}}
- object: Hud
  Canvas: {space: Game}
  children: [{object: Score, Element: {anchor: bottomLeft, size: [200, 200]}}]
- {object: Board, at: [3, 4], scale: 0.01, Canvas: {space: World}, Element: {size: [300, 200]}, Shape: {}}
)");
    const Object& score = *game.Find("Hud/Score");
    // The camera shows 9.6 units on 1920 pixels, so 200 pixels are one unit and half the width is
    // 2.7. It is turned upside down, which puts the lower left corner at +2.7 and +4.8; the middle
    // of the element is half a unit inside.
    EXPECT_LT(Distance(score.Position(), {3 + 2.2f, 4 + 4.3f, 0}), 0.001f);
    EXPECT_LT(Distance(ScreenPoint(score), {100, 100}), 0.1f);
    game.Find("Eye")->SetPosition({0, 0, -10});
    Frame();
    // The element has moved with the camera, after the frame that lays it out anew.
    EXPECT_LT(Distance(score.Position(), {2.2f, 4.3f, 0}), 0.001f);
    // Three units wide, somewhere else in the view now.
    const Vec2 board = ScreenPoint(*game.Find("Board"));
    // The board stays at (3, 4) in the world. With 200 pixels to a unit and the view turned, that
    // is 600 to the left of the screen's middle and 800 below it.
    EXPECT_LT(Distance(board, {540 - 600, 960 - 800}), 0.1f);
    EXPECT_EQ(pointers->HitAt(board + Vec2(290, 190)), game.Find("Board"));
    // The board is 2 units high, so it reaches 200 pixels up from its middle: 190 is on it and 210
    // is past it.
    EXPECT_EQ(pointers->HitAt(board + Vec2(290, 210)), nullptr);
}
