/*
 * Runs small worlds and checks what comes out: pixels of a drawn scene, positions a camera works
 * out, numbers of particles and trail points, and which renderers share a material. The tests
 * build their objects from content text or by hand, let the world's clock run by fixed steps, and
 * then read the result. Most expected numbers follow from the sizes set in the test, so changing a
 * screen size, a position or a lifetime means working them out again.
 */
#include "runtime/draw/LineRenderer.h"
#include "runtime/draw/Particles.h"
#include "runtime/draw/ShapeRenderer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/draw/TestScene.h"
#include "runtime/draw/TextRenderer.h"

namespace {
// A party on a table, seen from above. SCENE_SHEET=FILE.png keeps the picture for the eye.
constexpr const char* PARTY = R"(
object: Party
children:
  - {object: Eye, at: [0, 0, -10], Camera: {halfHeight: 5, background: '#9ADB6C'}}
  - object: Field
    children:
      - {object: Line, ShapeRenderer: {size: [5.4, 0.08], radius: 0, color: '#FFFFFFC0'}}
      - {object: Ring, ShapeRenderer: {shape: Ring, size: [2.4, 2.4], border: 0.08, color: '#FFFFFFC0'}}
  - object: Rope
    LineRenderer: {points: [[0, -3], [0.25, -1], [-0.2, 1], [0, 3]], width: 0.22, colors: '#8A5A2B'}
    children:
      - {object: Light, LineRenderer: {points: [[0, -3], [0.25, -1], [-0.2, 1], [0, 3]], width: 0.12, colors: '#C98A4B', dash: 0.09, gap: 0.09, roundEnds: false, order: 1}}
  - object: Red
    at: [0, -2.2]
    SortingGroup: {order: 5}
    children:
      - {object: Shadow, at: [0, -0.62], ShapeRenderer: {shape: Box, radius: 1, size: [1.3, 0.3], color: '#24304A30'}}
      - {object: Body, ShapeRenderer: {size: [1.2, 1.3], radius: 0.55, color: '#FF5A5F', edge: '#D93E45', lip: 0.08, shine: 0.2}}
      - {object: LeftEye, at: [-0.22, 0.1], ShapeRenderer: {shape: Circle, size: [0.3, 0.3], order: 1}}
      - {object: RightEye, at: [0.22, 0.1], ShapeRenderer: {shape: Circle, size: [0.3, 0.3], order: 1}}
      - {object: LeftPupil, at: [-0.2, 0.14], ShapeRenderer: {shape: Circle, size: [0.16, 0.16], order: 2, color: '#24304A'}}
      - {object: RightPupil, at: [0.24, 0.14], ShapeRenderer: {shape: Circle, size: [0.16, 0.16], order: 2, color: '#24304A'}}
  - {object: Score, at: [1.6, -4.2], ShapeRenderer: {shape: Circle, size: [0.9, 0.9], color: '#FF5A5F', edge: '#D93E45', lip: 0.06, shadow: 0.15}, TextRenderer: {text: '2', style: {size: 90}, order: 1}}
  - {object: Other, at: [-1.6, 4.2], turn: 180, ShapeRenderer: {shape: Circle, size: [0.9, 0.9], color: '#3D8BFF', edge: '#2569D6', lip: 0.06, shadow: 0.15}, TextRenderer: {text: '1', style: {size: 90}, order: 1}}
  - {object: Win, at: [0, 1.9], turn: 8, TextRenderer: {text: 'You <color=#FFC53A>win!</color>', style: {size: 150}, order: 9}}
  - {object: Die, at: [-1.5, -0.9], turn: [25, 35, 10], MeshRenderer: {size: [0.8, 0.8, 0.8], rounding: 0.14, materials: [{_Color: '#FFFFFF'}]}}
  - {object: Ball, at: [1.5, 0.9], MeshRenderer: {form: Ball, size: [0.8, 0.8, 0.8], materials: [{_Color: '#3D8BFF'}]}}
  - object: Confetti
    at: [0, 2.2]
    Particles: {duration: 0, bursts: [{count: 90}], speed: [2, 6], drag: 1.5, gravity: [0, -3], life: [2, 3], size: [0.12, 0.2], angle: [0, 360], spin: [-300, 300], form: Strip, order: 20, startColor: {bands: ['#FF5A5F', '#3D8BFF', '#2ECC71', '#FFC53A', '#FFFFFF']}}
  - object: Stars
    at: [0, -3.6]
    Particles: {duration: 0, bursts: [{count: 14}], speed: [2, 3], drag: 2, life: [2, 3], size: [0.2, 0.4], angle: [0, 360], form: Star, order: 20, startColor: '#FFC53A', sizeOverLife: [[0, 1], [1, 0]]}
  - object: Comet
    at: [-2, -3.4]
    TrailRenderer: {width: 0.3, seconds: 2, widths: [[0, 1], [1, 0]], colors: ['#FFFFFF', '#FFFFFF00'], order: 3}
    ShapeRenderer: {shape: Circle, size: [0.34, 0.34], order: 4}
)";
} // namespace

TEST(Scene, IsDrawnInOneOrder) {
    World world(3);
    drawing->SetScreenSize(600, 1000);
    Object& scene = LoadScene(PARTY);
    Object& comet = *scene.Find("Comet");
    // Half a second in steps of 1/60 gives the comet a path for its trail and lets the bursts fly
    // apart before the picture is taken.
    for (int i = 0; i < 30; ++i) {
        comet.SetPosition({-2 + float(i) * 0.06f, -3.4f + std::sin(float(i) * 0.2f) * 0.4f});
        world.Frame(1.0f / 60);
    }
    const SceneShot shot("SCENE_SHEET");

    // The places follow from the content. The pupil is at 0.14 above the group's -2.2, so at
    // -2.06. The blue plate at 4.2 is turned by 180 degrees, so its lip points up: 4.67 is 0.47
    // from the middle, just past the radius of 0.45 and within the lip of 0.06.
    const struct {
        const char* what;
        Vec3 place;
        Color color;
    } spots[] = {
        {"ground", {2.5f, 2.5f}, Color::Hex(0x9ADB6C)},
        {"pupil, over the eye and the body of its group", {-0.2f, -2.06f}, Color::Hex(0x24304A)},
        {"body, over the rope outside its group", {0, -2.5f}, Color::Hex(0xFF5A5F)},
        {"lip of a turned plate", {-1.6f, 4.67f}, Color::Hex(0x2569D6)},
        {"the digit on it", {-1.62f, 4.2f}, Color()},
    };
    for (const auto& spot : spots) EXPECT_TRUE(shot.Shows(spot.place, spot.color, 0.02f)) << spot.what;

    // A camera can keep what it sees in a texture, here without wiping it between frames.
    Object& brush = *scene.Find("Ball");
    Camera& painter = Object::Create("Painter").Add<Camera>();
    painter.object.SetPosition({0, 0, -10});
    // Only this layer is painted, so the ball, moved into it below, is the one thing from the
    // scene that reaches the texture.
    painter.layers = LayerMask::Of({"Paint"});
    painter.clears = false;
    painter.target = std::make_shared<DrawnTexture>(64, 64);
    brush.SetLayer(LayerNamed("Paint"));
    brush.SetPosition({-3, 0});
    world.Frame(0.02f);
    brush.SetPosition({3, 0});
    world.Frame(0.02f);
    const Raster paint = drawing->Read(*painter.target);
    // The texture shows 10 units on 64 pixels, so x = -3 falls on column 12 and x = 3 on column
    // 51. Blue in both shows that the first frame was kept; the untouched middle shows that the
    // ball left no mark between them.
    EXPECT_GT(paint.ColorAt(12, 32).b, 0.5f);
    EXPECT_GT(paint.ColorAt(51, 32).b, 0.5f);
    EXPECT_EQ(paint.ColorAt(32, 32).a, 0);
}

TEST(Scene, LooksTheSameDrawnCoarsely) {
    World world;
    drawing->SetScreenSize(100, 200);
    LoadScene(
        "children:\n"
        "- {object: Eye, at: [0, 0, -10], Camera: {viewport: {min: [0, 0.5], size: [1, 0.5]}, background: "
        "'#0000FF'}}\n"
        "- {at: [-2.5, 2.5], ShapeRenderer: {size: [5, 5], radius: 0, color: '#FF0000'}}\n");
    // The camera fills the upper half of the screen, 100 by 100 pixels for 10 by 10 units. The red
    // square covers the upper left quarter of that, the rest is blue, and the lower half stays
    // black. The pixel positions are the same at both scales, as the shot keeps the size of the
    // screen.
    for (const float scale : {1.0f, 0.5f}) {
        drawing->renderScale = scale;
        const Raster shot = drawing->Shot();
        EXPECT_EQ(shot.ColorAt(20, 20), Color(1, 0, 0)) << scale;
        EXPECT_EQ(shot.ColorAt(80, 20), Color(0, 0, 1)) << scale;
        EXPECT_EQ(shot.ColorAt(20, 80), Color(0, 0, 1)) << scale;
        EXPECT_EQ(shot.ColorAt(20, 150), Color(0, 0, 0)) << scale;
    }
}

TEST(Cameras, KnowTheirViewWithoutAWindow) {
    World world;
    drawing->SetScreenSize(500, 1000);
    Camera& camera = Object::Create("Eye").Add<Camera>();
    camera.object.SetPosition({1, 0, -10});
    camera.object.SetEuler({0, 0, 180});
    // The screen's 1000 pixels show 10 units, so 100 pixels make one. The camera is turned by 180
    // degrees, so a point 5 units up lands on the lower edge, y = 0; the 10 is its distance from
    // the camera.
    EXPECT_LT(Distance(camera.WorldToScreen({1, 5, 0}), Vec3(250, 0, 10)), 0.001f); // upside down
    // This corner is 2.5 units right and 5 up from the middle on the screen. Upside down both
    // change sign, which gives 1 - 2.5 = -1.5 and -5.
    EXPECT_LT(Distance(camera.ScreenToWorld({500, 1000, 10}), Vec3(-1.5f, -5, 0)), 0.001f);
    camera.viewport = {{0.5f, 0}, {0.5f, 1}};
    EXPECT_LT(Distance(camera.WorldToViewport({1, 0, 0}), Vec3(0.5f, 0.5f, 10)), 0.001f);
    // The viewport is now the right half, 250 to 500, with its middle at 375.
    EXPECT_EQ(camera.WorldToScreen({1, 0, 0}).x, 375);
    camera.perspective = true;
    const Ray ray = camera.ScreenRay({375, 500});
    // The ray starts at the near plane and not at the camera, so that distance is taken off the
    // 10.
    EXPECT_LT(Distance(ray.At(10 - camera.nearest), Vec3(1, 0, 0)), 0.001f);
    EXPECT_LT(Distance(camera.ScreenToWorld(camera.WorldToScreen({2, 1, 5})), Vec3(2, 1, 5)), 0.001f);

    int seen = 0, lost = 0;
    ShapeRenderer& shape = Object::Create("Shape").Add<ShapeRenderer>();
    shape.onVisible.Add([&] { ++seen; });
    shape.onInvisible.Add([&] { ++lost; });
    // In view, still in view, far outside, and back: staying in view must not fire the event
    // again, so two are seen and one is lost.
    for (const float x : {0.0f, 0.5f, 100.0f, 0.0f}) {
        shape.object.SetPosition({x, 0});
        world.Frame(0.02f);
        EXPECT_EQ(shape.IsVisible(), x < 1);
    }
    EXPECT_EQ(seen, 2);
    EXPECT_EQ(lost, 1);
    shape.object.SetActive(false);
    EXPECT_FALSE(shape.IsVisible());
    // An inactive object still has its bounds; a shape is 1 by 1 and flat by default.
    EXPECT_EQ(shape.WorldBounds().Size(), Vec3(1, 1, 0));
}

TEST(Effects, RunOnTheWorldsClock) {
    World world;
    Object& object = Object::Create("Effect");
    Particles& sparks = object.Add<Particles>();
    // The smoke hangs below the sparks' object, so Stop, IsPlaying, Restart and Clear on the
    // sparks reach it too.
    Particles& smoke = Object::Create("Smoke", &object).Add<Particles>();
    sparks.bursts = {{0, 20}};
    sparks.duration = 0.5f;
    sparks.life = {1, 1};
    smoke.rate = 10;
    smoke.loop = true;
    smoke.life = {0.25f, 0.25f};
    world.RunFor(0.4f);
    EXPECT_EQ(sparks.Count(), 20);
    // Ten a second that live for 0.25 seconds make 2.5 at a time, so two or three are out,
    // depending on where the frames fall.
    EXPECT_NEAR(smoke.Count(), 2, 1);
    sparks.Stop();
    EXPECT_TRUE(sparks.IsPlaying()); // what is out lives on
    // The smoke's last particles are gone after 0.25 seconds, while the sparks are about 0.7 of
    // their one second old.
    world.RunFor(0.3f);
    EXPECT_EQ(smoke.Count(), 0);
    EXPECT_EQ(sparks.Count(), 20);
    // Now about 1.1 seconds have passed since the burst, more than the sparks live.
    world.RunFor(0.4f);
    EXPECT_FALSE(sparks.IsPlaying());
    sparks.startColor = Color(1, 0, 0, 0.5f);
    EXPECT_EQ(sparks.startColor.First().a, 0.5f);
    sparks.Restart();
    // Restart only sets the clock back; the burst at time 0 fires in the next frame.
    world.Frame(0.02f);
    EXPECT_EQ(sparks.Count(), 20);
    sparks.Clear();
    EXPECT_EQ(sparks.Count(), 0);

    TrailRenderer& trail = object.Add<TrailRenderer>();
    for (int i = 0; i < 60; ++i) {
        object.SetPosition({float(i), 0});
        world.Frame(1.0f / 60);
    }
    // A point is added in each of the 60 frames and about half of them remain, so a trail keeps
    // half a second by default.
    EXPECT_NEAR(trail.PointCount(), 30, 2);
    // Emission goes off before the clearing, or the frames that follow would begin a new trail.
    trail.emitting = false;
    trail.Clear();
    world.RunFor(0.1f);
    EXPECT_EQ(trail.PointCount(), 0);
}

TEST(Materials, AreSharedUntilOneWantsItsOwn) {
    World world;
    Object& first = LoadScene("{object: Dice, MeshRenderer: {materials: [{_Color: '#FF0000', _Side: 3}]}}");
    auto& a = *first.Get<Renderer>();
    // The copy points at the same material as the first. OwnMaterial then gives b one of its own
    // with the old values in it, so a keeps its 3 and b stays red.
    auto& b = *first.Copy(nullptr).Get<Renderer>();
    EXPECT_EQ(a.materials[0], b.materials[0]);
    b.OwnMaterial()->SetNumber("_Side", 5);
    EXPECT_EQ(a.materials[0]->NumberOf("_Side"), 3);
    EXPECT_EQ(b.materials[0]->NumberOf("_Side"), 5);
    EXPECT_TRUE(b.materials[0]->Has("_Side"));
    EXPECT_FALSE(b.materials[0]->Has("_Other"));
    EXPECT_EQ(b.materials[0]->Tint(), Color(1, 0, 0));
    // There is only one material, so index 1 gives none.
    EXPECT_EQ(a.OwnMaterial(1), nullptr);
}

// The software driver never gives back all that a window took; the leak sanitizer asks here.
extern "C" const char* __lsan_default_suppressions() { return "leak:swrast_dri"; }

TEST(Window, ShowsTheScreenUprightInItsMiddle) {
    // SDL's offscreen driver lets the test open a window on a machine without a display.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    World world;
    Object::Create("camera").Add<Camera>().background = Color(1, 0, 0);
    drawing->DrawIn(Device::InWindow("", 800, 400));
    // The screen takes 300 of the window's 800 units of width, which leaves 250 on each side. A
    // quarter of the window is 200, so 50 units left of the screen: -50.
    EXPECT_EQ(drawing->ScreenSize(), Vec2(300, 400));
    EXPECT_EQ(drawing->PointInWindow({0.5f, 0.5f}), Vec2(150, 200));
    EXPECT_EQ(drawing->PointInWindow({0.25f, 1}), Vec2(-50, 400));
    const Raster shot = drawing->Shot();
    EXPECT_EQ(shot.width, 300);
    // The first and last columns are already the camera's red, so the shot holds the screen
    // without the margins beside it.
    for (const int x : {0, 299}) EXPECT_EQ(shot.At(x, 200)[0], 255);
}
