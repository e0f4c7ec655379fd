/*
 * Checks the paint canvas from outside: first the size it chooses, then what stays on it. The
 * second test is one long story in which each step builds on the paint left by the steps before,
 * so their order matters. Shares are compared exactly where the brush edges fall between control
 * cells, and loosely for shapes without straight edges.
 */
#include "framework/graphics/CameraDrawTexture.h"

#include "runtime/draw/TestScene.h"

// The third case shrinks 512 x 1024 to a screen 800 high, which gives 400 x 800. The last two ask
// for 1 x 1 to show that `autoResize` ignores the wish and starts from `dimensioneMassima`, which
// is 1024.
TEST(PaintCanvas, TakesItsSizeFromScreenAndCamera) {
    const struct {
        Vec2Int screen, asked;
        bool autoResize;
        Vec2Int size;
    } cases[] = {{{1280, 720}, {2048, 1024}, false, {1280, 640}},
                 {{720, 1280}, {1024, 1024}, false, {1024, 1024}},
                 {{400, 800}, {512, 1024}, false, {400, 800}},
                 {{2000, 1000}, {1, 1}, true, {1024, 512}},
                 {{300, 600}, {1, 1}, true, {300, 600}}};
    for (const auto& c : cases) {
        World world;
        drawing->SetScreenSize(c.screen.x, c.screen.y);
        Object& scene = LoadScene("{at: [0, 0, -10], Camera: {}, CameraDrawTexture: {quadTela: Quad}, "
                                  "children: [{object: Quad, scale: 3}]}");
        auto& canvas = *scene.Get<CameraDrawTexture>();
        Vec2 told;
        // The size is taken from the picture that the event hands over, so this also proves that
        // listeners are told.
        canvas.eventoInizializzato.Add([&](PictureRef picture) { told = picture->size; });
        canvas.autoResize = c.autoResize;
        canvas.Inizializza(c.asked.x, c.asked.y);
        EXPECT_EQ(told, Vec2(float(c.size.x), float(c.size.y))) << c.screen.x;
        // The quad starts at a scale of 3. For 1024 x 512 its width must become 3 * 1024 / 512 =
        // 6; without `autoResize` it stays 3.
        EXPECT_EQ(scene.Child(0).LocalScale().x, c.autoResize ? 3 * told.x / told.y : 3);
        EXPECT_TRUE(canvas.materialeSuCuiDisegnare->PictureOf("_RenderTextureOutput"));
    }
}

TEST(PaintCanvas, KeepsAndMeasuresWhatBrushesLeave) {
    World world;
    drawing->SetScreenSize(800, 800);
    Object& scene = LoadScene(R"(
children:
- {at: [0, 0, -10], tag: MainCamera, Camera: {layers: [Default]}}
- {object: Floor, scale: 10, SpriteRenderer: {}}
- {object: Canvas, at: [0, 0, -10], Camera: {layers: [Paint]}, CameraDrawTexture: {quadTela: Floor, width: 640, height: 640}}
- {object: Red, layer: Paint, at: [-2.5, 0], ShapeRenderer: {size: [5, 10], radius: 0, color: '#FF0000'}}
- {object: Blue, layer: Paint, at: [-6, 2.5], TrailRenderer: {width: 1.25, color: '#0000FF'}}
- {object: Disc, layer: Paint, active: false, at: [2.5, -0.5], SpriteRenderer: {picture: frames/star_full, size: [3, 3], color: '#00FF00'}}
- {object: Bomb, layer: Paint, active: false, at: [0, -3], Particles: {duration: 0, bursts: [{count: 20}], size: [0.4, 0.9], speed: [2, 6], drag: 3, startColor: '#FFFF00'}}
)");
    auto& canvas = *scene.Find("Canvas")->Get<CameraDrawTexture>();
    const Color red(1, 0, 0), blue(0, 0, 1);
    // Gives the clearing that follows the start time to pass and lets Red paint. Red is then
    // switched off, so what is measured next is paint that has stayed.
    world.RunFor(0.1f);
    scene.Find("Red")->SetActive(false);
    world.RunFor(0.1f);
    EXPECT_EQ(canvas.PercentualeColore(red, 0, true), 0.5f);
    // Red covers the left half. The other half is transparent, so alpha is 0.5 as well.
    EXPECT_EQ(canvas.PercentualeCanaleRGBA(), Color(0.5f, 0, 0, 0.5f));
    EXPECT_FLOAT_EQ(canvas.PercentualeNero(), 0.5f / 3);
    // The main camera shows only the Default layer, so red can reach the screen only through the
    // Floor's sprite.
    EXPECT_TRUE(SceneShot().Shows({-3, 2.5f}, red));

    // A trail leaves no gap, however far it gets in a frame.
    scene.Find("Blue")->SetPosition({6, 2.5f});
    world.Frame(0.02f);
    // The band is 1.25 of 10 units high and crosses the full width: 4 of 32 rows, or 0.125. Half
    // of it lies on red, which leaves 0.5 - 0.0625 = 0.4375.
    EXPECT_EQ(canvas.PercentualeColore(blue, 0.1f, false), 0.125f);
    EXPECT_EQ(canvas.PercentualeColore(red, 0.1f, false), 0.4375f);

    for (const char* brush : {"Disc", "Bomb"}) scene.Find(brush)->SetActive(true);
    world.RunFor(1);
    // More than 0.02 of 1024 cells means at least 21 cells of that colour.
    EXPECT_GT(canvas.PercentualeColore({0, 1, 0}, 0.1f, false), 0.02f);
    EXPECT_GT(canvas.PercentualeColore({1, 1, 0}, 0.1f, false), 0.02f);
    EXPECT_TRUE(SceneShot("PAINT_SHEET").Shows({-3, 2.5f}, blue));

    // Edges stay soft under a brush that rests.
    canvas.risoluzioneControlliPercentuale = {640, 640};
    canvas.creaAtRuntime = false;
    // The control raster gets its size only here, so the new value needs this call. At 640 x 640
    // every canvas pixel is measured.
    canvas.Inizializza();
    world.RunFor(0.1f);
    const Color once = canvas.PercentualeCanaleRGBA();
    world.RunFor(1);
    EXPECT_EQ(canvas.PercentualeCanaleRGBA(), once);

    canvas.Resetta();
    // No frame runs after the clearing, so the brushes that are still active can't paint again
    // before this check.
    EXPECT_EQ(canvas.PercentualeColore({0, 0, 0, 0}, 0, true), 1);
}
