/*
 * Draws small scenes written as content and asks for the colours at points given in world units.
 * Each test makes its World before it sets the screen size and loads a scene. Values that are
 * awkward in content, such as generated pictures, are set in code afterwards. A SceneShot then
 * catches the state of that moment, so a test that changes something takes a second one to
 * compare.
 */
#include "runtime/draw/MeshRenderer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/draw/TestScene.h"

#include <cstring>

namespace {
constexpr Color Red(1, 0, 0), Green(0, 1, 0), Blue(0, 0, 1), White, Sand = Color::Hex(0xF4D9A8);

// A picture of two by two colours, the top row first.
PictureRef Quarters(std::array<Color, 4> colors, Texture::Edge edge = Texture::Edge::Clamp) {
    Raster image(16, 16);
    for (int y = 0; y < 16; ++y)
        for (int x = 0; x < 16; ++x) {
            // Blocks of 8 by 8 pixels: x = 3, y = 12 gives 1 * 2 + 0 = 2, the third colour, at the
            // bottom left.
            const std::uint32_t pixel = PackedRgba(colors[std::size_t(y / 8 * 2 + x / 8)]);
            std::memcpy(image.At(x, y), &pixel, 4);
        }
    const auto texture = std::make_shared<Texture>(image);
    texture->edge = edge;
    return std::make_shared<Picture>(Picture::Whole(texture, 16 / UNITS_PER_WORLD_UNIT));
}
} // namespace

TEST(Meshes, ComeFromOutlinesAndShareDepthWithFlatThings) {
    World world;
    drawing->SetScreenSize(900, 900);
    Object& scene = LoadScene(R"(
children:
- {at: [0, 0, -10], Camera: {background: '#F4D9A8'}}
- {at: [-3, 3], turn: [-25, 0, 0], MeshRenderer: {form: Lathe, color: '#FF5A5F', rounding: 0.2, outline: [[0, -1.4], [1.4, 0], [1.4, 0.4], [0.2, 0.6], [0.2, 1.4], [0, 1.4]]}}
- {at: [0, 3], turn: [20, 30, 0], scale: [-1, 1], MeshRenderer: {form: Extrusion, color: '#FFC53A', size: [1, 1, 0.5], outline: [[0, 1.4], [1.1, 0], [0.4, 0], [0.4, -1.3], [-0.4, -1.3], [-0.4, 0], [-1.1, 0]]}}
- {at: [3, 3], turn: [19.5, 10, 0], MeshRenderer: {size: [2, 2, 2], rounding: 0.3, color: '#0000FF', gloss: 1}}
- object: Target
  turn: [0, 50, 0]
  children:
  - {ShapeRenderer: {shape: Circle, size: [3, 3], hasDepth: true}}
  - {ShapeRenderer: {shape: Circle, size: [1.5, 1.5], color: '#FF0000', hasDepth: true}}
- {at: [0, 0, 0.2], turn: 90, MeshRenderer: {form: Cylinder, size: [0.2, 4, 0.2], color: '#00FF00', lit: false}}
- object: Sea
  at: [0, -4]
  MeshRenderer:
    {form: Extrusion, size: [1, 1, 0], rounding: 1, color: '#0000FF', lit: false,
     outline: [[-6, -2], [-6, 0], [-4, 1], [-2, 0], [0, 1], [2, 0], [4, 1], [6, 0], [6, -2]],
     blendShape: [[-6, -2], [-6, 1], [-4, 0], [-2, 1], [0, 0], [2, 1], [4, 0], [6, 1], [6, -2]]}
- {object: Spark, at: [3.5, 0], turn: [90, 0, 0], Particles: {duration: 0, bursts: [{count: 1}], speed: [0, 0], size: [1, 1], form: Star, startColor: '#FF0000', inWorld: false, facesCamera: true}}
)");
    world.RunFor(0.1f);
    const SceneShot shot("MESH_SHEET");
    EXPECT_TRUE(shot.Shows({-2.2f, 3.3f}, Color::Hex(0xFF5A5F), 0.1f)) << "the lit top of the spinning top";
    // A scale of -1 reverses the winding on screen, so culling that ignored it would drop the
    // front and show the back.
    EXPECT_TRUE(shot.Shows({0, 3}, Color::Hex(0xFFC53A), 0.2f)) << "the front of a mirrored extrusion";
    // In the arrow's own space this is about (0.9, -0.7), beside the shaft and under the head,
    // where a wrong triangulation would fill the hollow.
    EXPECT_TRUE(shot.Shows({0.9f, 2.3f}, Sand)) << "its notch";
    // With a gloss of 1 the highlight would bleach this face if its vertices were not marked as
    // flat.
    EXPECT_TRUE(shot.Shows({2.85f, 3.3f}, Blue)) << "a flat face that is turned to the highlight";
    // The target is turned by 50 degrees, so at x = -0.7 it lies about 0.83 behind its middle and
    // at x = 0.7 as far before it. The arrow runs at a depth of 0.2 and must be hidden only on the
    // right.
    EXPECT_TRUE(shot.Shows({-0.7f, 0}, Green)) << "the arrow before the target";
    EXPECT_TRUE(shot.Shows({0.7f, 0}, White)) << "the arrow behind the target";
    // Turned like this, the target reaches only 1.5 * cos(50 degrees), about 0.96, to each side.
    EXPECT_TRUE(shot.Shows({1.5f, 0}, Green)) << "the arrow beside the target";
    // Both circles have the same depth here, so the later one has to win over the earlier.
    EXPECT_TRUE(shot.Shows({0, 0.4f}, Red)) << "a ring in the target's plane";
    // Its object is turned by 90 degrees about x, so without facing the camera the star would be
    // seen edge-on.
    EXPECT_TRUE(shot.Shows({3.5f, 0.2f}, Red)) << "a billboard";
    // Both points are 0.5 above the sea's origin. The crest at x = 0 still reaches about 0.78
    // after rounding, and the trough at x = 2 only about 0.22.
    EXPECT_TRUE(shot.Shows({0, -3.5f}, Blue) && shot.Shows({2, -3.5f}, Sand));
    // At full weight crests and troughs have changed places, and so must the two colours.
    scene.Find("Sea")->Get<MeshRenderer>()->blendShapeWeight = 100;
    const SceneShot later;
    EXPECT_TRUE(later.Shows({0, -3.5f}, Sand) && later.Shows({2, -3.5f}, Blue));
}

TEST(Meshes, OfOneFormAreOneDrawCall) {
    World world;
    drawing->SetScreenSize(200, 200);
    Object& box =
        *LoadScene(
             "children: [{at: [0, 0, -10], Camera: {}}, {object: Box, MeshRenderer: {color: '#FF0000'}}]")
             .Find("Box");
    // The copies differ in colour alone, which is not part of the form, so they share the mesh of
    // the first box.
    for (int i = 1; i < 5; ++i) box.Copy(nullptr, {float(i), 0}).Get<MeshRenderer>()->color = Blue;
    const SceneShot shot;
    EXPECT_EQ(drawing->GetPainter().DrawCalls(), 1);
    // One call must still give every box its own colour.
    EXPECT_TRUE(shot.Shows({0, 0}, Red) && shot.Shows({4, 0}, Blue));
}

TEST(Materials, ShowTheirValues) {
    World world;
    drawing->SetScreenSize(600, 600);
    Object& scene = LoadScene(R"(
children:
- {at: [0, 0, -10], Camera: {background: '#F4D9A8'}}
- {object: Relief, at: [0, 0, -10], Camera: {target: [150, 150], background: '#000000'}}
- {at: [-2.5, -2.5], ShapeRenderer: {size: [5, 5], radius: 0}}
- {object: Frames, at: [-3, 3], SpriteRenderer: {size: [2, 2], materials: [{_Columns: 2, _Rows: 2, _Side: 2}]}}
- {at: [0, 3], ShapeRenderer: {materials: [{_MainColor: '#FF0000', _SecColor: '#00FF00', _UseSecColor: 1}]}}
- {object: Roller, at: [3, 3], MeshRenderer: {form: Cylinder, size: [2, 2, 2], lit: false, materials: [{_Velocita: 0}]}}
- {object: Bag, at: [0, -2], SpriteRenderer: {size: [3, 3], materials: [{_Intensity: 0}]}, CameraPicture: {camera: Relief, as: _HeightMap}}
- {object: Grass, at: [3, 0], SpriteRenderer: {size: [3, 1]}}
)");
    // Relief sees nothing but the square, and its picture serves the bag as "_HeightMap".
    scene.Find("Relief")->Get<Camera>()->layers = LayerMask::Of({"Paint"});
    // The square has no name and is found by its place in the list, so entries must not be added
    // before it.
    scene.Child(2).SetLayer(LayerNamed("Paint"));
    const auto sprite = [&](const char* name) -> SpriteRenderer& {
        return *scene.Find(name)->Get<SpriteRenderer>();
    };
    sprite("Frames").picture = Quarters({Red, Green, Blue, White});
    sprite("Bag").picture = Quarters({Red, Red, Red, Red});
    sprite("Grass").picture = Quarters({Sand, Sand, Blue, Blue}, Texture::Edge::Repeat);
    Material& roller = *scene.Find("Roller")->Get<Renderer>()->OwnMaterial();
    roller.SetPicture("_MainPicture", Quarters({Red, Green, Red, Green}));
    world.Frame(0.02f);
    const SceneShot before;
    // Opposite quarters of the sprite. The whole picture would show red and white here; only frame
    // 2 stretched over everything is blue at both.
    EXPECT_TRUE(before.Shows({-3.5f, 3.5f}, Blue) && before.Shows({-2.5f, 2.5f}, Blue)) << "one frame";
    // The red of "_MainColor" is blended all the way into "_SecColor".
    EXPECT_TRUE(before.Shows({0, 3}, Green));
    // The front of a cylinder lies at three quarters of its picture's width, in the green half.
    EXPECT_TRUE(before.Shows({3, 3}, Green));
    // An intensity of 0 draws the bag flat despite its height map, so its right end still covers
    // this point.
    EXPECT_TRUE(before.Shows({1.4f, -2}, Red));
    EXPECT_TRUE(before.Shows({4.2f, -0.3f}, Blue)) << "the last tile";
    // Only 0.005 below the upper edge, where filtering a repeating texture could mix in the blue
    // from its bottom row.
    EXPECT_TRUE(before.Shows({3, 0.495f}, Sand)) << "no hairline where a repeating texture ends";

    roller.SetNumber("_Velocita", 1);
    sprite("Bag").OwnMaterial()->SetNumber("_Intensity", 0.5f);
    // Half a second at one turn a second brings the red half, at a quarter of the width, to the
    // front.
    world.RunFor(0.5f);
    const SceneShot after("MATERIAL_SHEET");
    EXPECT_TRUE(after.Shows({3, 3}, Red)) << "half a turn";
    EXPECT_TRUE(after.Shows({-1.4f, -2}, Red)) << "flat on the board";
    // The bent picture is darker where it slopes and no longer reaches its former right end, where
    // the background shows instead.
    EXPECT_TRUE(after.Shows({0.9f, -2}, Color(0.7f, 0, 0)) && after.Shows({1.4f, -2}, Sand))
        << "over its edge";
}
