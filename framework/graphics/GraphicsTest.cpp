/*
 * Runs the graphics helpers in a small test world and compares what they leave in the components.
 * Each test gets a new world and one bare object, gives that object components, and either reads
 * fields straight after a call or lets `world.Frame` pass where tweens, ropes, shadows or path
 * lines do their work. Warnings are read back through `world.Lines`. The expected numbers are
 * worked out by hand, so a changed formula or order of preference shows here first.
 */
#include "framework/graphics/BezierRenderer.h"
#include "framework/graphics/Corda.h"
#include "framework/graphics/Drawn.h"
#include "framework/graphics/ElementoGrafico.h"
#include "framework/graphics/Ombre.h"
#include "framework/graphics/Scritta.h"
#include "framework/graphics/SpriteGroup.h"
#include "framework/tween/RastelTween.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/draw/MeshRenderer.h"
#include "runtime/draw/ShapeRenderer.h"
#include "runtime/ui/Label.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

namespace {
// The order of the members matters: `world` is built first, so it already stands when `thing` is
// created.
struct GraphicsTest : testing::Test {
    Ostrevan::Shared::TestWorld world;
    Object& thing = Object::Create("thing");
};
} // namespace

TEST_F(GraphicsTest, AnObjectCountsAsOneThing) {
    ElementoGrafico none(thing);
    EXPECT_EQ(world.Lines(), "Warning:ELEMENTO GRAFICO: Non trovo un elemento grafico sull'oggetto! thing|");
    EXPECT_FALSE(none.HasOggetto());
    EXPECT_EQ(none.GetColore(), Color());
    // Even where nothing draws the object the list has one entry, a transparent black, and setting
    // a colour then must simply pass without effect.
    EXPECT_EQ(none.GetColori(), std::vector<Color>({Color(0, 0, 0, 0)}));
    none.SetColore(Color(1, 0, 0));

    auto& shape = thing.Add<ShapeRenderer>();
    EXPECT_TRUE(ElementoGrafico(thing).IsRenderer());
    ElementoGrafico(thing).SetAlpha(0.5f);
    EXPECT_EQ(shape.color.a, 0.5f);
    // The shape was there first and stays, yet the sprite now answers for the object: the kind of
    // component decides, not the order of adding.
    auto& sprite = thing.Add<SpriteRenderer>();
    ElementoGrafico(thing).SetColore(Color(1, 0, 0));
    EXPECT_EQ(sprite.color, Color(1, 0, 0));
    auto& group = thing.Add<CanvasGroup>();
    // A group takes only the alpha of a colour. The green is dropped and the sprite below stays
    // red, while reading the group gives white with its alpha.
    ElementoGrafico(thing).SetColore(Color(0, 1, 0, 0.25f));
    EXPECT_EQ(group.alpha, 0.25f);
    EXPECT_EQ(sprite.color, Color(1, 0, 0));
    // `element` goes through the object and so holds the group; `outline` is made from the shape
    // itself and holds that, whatever else is there.
    const ElementoGrafico element(thing), outline(shape);
    EXPECT_EQ(element.GetColore(), Color(1, 1, 1, 0.25f));
    // Both hold references that turn empty once their component is destroyed. `element` does not
    // move on to the sprite, which still exists, because nobody asked it to look again.
    group.Destroy();
    shape.Destroy();
    EXPECT_FALSE(element.IsInizializzata() || outline.IsRenderer());
}

TEST_F(GraphicsTest, EachMaterialHasItsColour) {
    const auto make = [](Color color) {
        auto material = std::make_shared<Material>();
        material->SetColor("_Color", color);
        return material;
    };
    const auto red = make(Color(1, 0, 0)), blue = make(Color(0, 0, 1));
    auto& mesh = thing.Add<MeshRenderer>();
    mesh.materials = {red, blue};
    EXPECT_EQ(ElementoGrafico(mesh).GetColori(), std::vector<Color>({Color(1, 0, 0), Color(0, 0, 1)}));

    // Each from its own colour, and nobody else's changes.
    RastelTween::Colore(mesh, Color(0, 0, 0), 1);
    world.Frame(0.05f);
    // In scaled time the two frames make 0.05 + 0.05 * 10 = 0.55 of the tween's one second, so
    // channels on their way from 1 to 0 stand near the middle. The tolerance of 0.06 covers the
    // odd 0.05.
    world.clock.scale = 10;
    world.Frame(0.05f);
    EXPECT_NEAR(mesh.materials[0]->Tint().r, 0.5f, 0.06f);
    EXPECT_NEAR(mesh.materials[1]->Tint().b, 0.5f, 0.06f);
    // The mesh must have got materials of its own for the tween, since `red` is still the object
    // that was put into its list.
    EXPECT_EQ(red->Tint(), Color(1, 0, 0));

    auto& other = Object::Create("other").Add<MeshRenderer>();
    other.materials = {red};
    // Here the tween is told to write to the shared material, so `red` itself loses its alpha.
    // With a duration of 0 one frame is enough.
    RastelTween::Alpha(other, 0, 0)->SetSharedMaterial();
    world.Frame(0.05f);
    EXPECT_EQ(red->Tint().a, 0);
}

TEST_F(GraphicsTest, TextsOfBothKinds) {
    EXPECT_EQ(Scritta(thing).GetText(), "");
    EXPECT_EQ(world.Lines(), "Warning:SCRITTA: Non trovo una scritta sull'oggetto!|");
    auto& flat = thing.Add<TextRenderer>();
    auto& label = thing.Add<Label>();
    Scritta both(thing);
    both.SetText("hello");
    both.SetSize(50);
    // Joining the texts and adding the sizes (50 + 50) proves in one comparison each that both
    // components were written.
    EXPECT_EQ(flat.text + label.text, "hellohello");
    EXPECT_EQ(flat.style.size + label.size, 100);
    // Made from the component, this one writes the world text alone; `both` still reads "hello"
    // because it prefers the label.
    Scritta(flat).SetText("world");
    EXPECT_EQ(both.GetText(), "hello");
}

TEST_F(GraphicsTest, SpriteGroupsRememberTheirColours) {
    auto& sprite = Object::Create("sprite", &thing).Add<SpriteRenderer>();
    sprite.color = Color(1, 0, 0);
    auto& group = thing.Add<SpriteGroup>();
    group.SetAlfa(0.5f);
    EXPECT_EQ(sprite.color, Color(1, 0, 0, 0.5f));
    EXPECT_EQ(group.colore.a, 0.5f);
    // `SetAlfa` reaches the sprite and `colore` but leaves the `alfa` field as it was, whereas
    // `SetColore` below also writes `alfa`.
    EXPECT_EQ(group.alfa, 1);
    group.SetColore(Color(0, 1, 0, 0.25f));
    EXPECT_EQ(group.alfa, 0.25f);
    group.ReimpostaValoriIniziali();
    EXPECT_EQ(sprite.color, Color(1, 0, 0));
}

TEST_F(GraphicsTest, PathsFollowTheirHandles) {
    CurvaBezier path(Vec3(0, 0, 0), Vec3(0, 8, 0), Vec3(8, 8, 0), Vec3(8, 0, 0));
    EXPECT_EQ(path.GetPosizione(0), Vec3(0, 0, 0));
    // Halfway a cubic curve weighs its points 1, 3, 3, 1 over 8: x = (3 * 8 + 8) / 8 = 4 and y =
    // (3 * 8 + 3 * 8) / 8 = 6.
    EXPECT_EQ(path.GetPosizione(0.5f), Vec3(4, 6, 0));
    EXPECT_EQ(path.GetPosizione(1), Vec3(8, 0, 0));
    Object& end = Object::Create("end");
    path = CurvaBezier(thing, thing, end, end);
    // The end moves only after the path was made, so the path must ask its objects for their
    // places each time instead of keeping the first ones.
    end.SetPosition({8, 0, 0});
    EXPECT_EQ(path.GetPosizione(0.5f), Vec3(4, 0, 0));

    auto& line = thing.Add<LineRenderer>();
    thing.Add<BezierRenderer>().curva = path;
    world.Frame();
    ASSERT_EQ(line.points.size(), 30u);
    // The 30 points divide the path by 30, not 29, so the last one stands at 29/30, just short of
    // the end.
    EXPECT_EQ(line.points.back(), path.GetPosizione(29.0f / 30));
}

TEST_F(GraphicsTest, RopesStraightenWhenStretched) {
    Object &hook = Object::Create("hook"), &facing = Object::Create("facing");
    auto& line = thing.Add<LineRenderer>();
    auto& rope = thing.Add<Corda>();
    rope.risoluzione = 4;
    rope.curvaAmpiezza = Curve::Constant(1);
    rope.linea = line;
    rope.direzioneCordaTransform = facing;
    rope.puntoIniziale = thing;
    rope.puntoFinale = hook;
    hook.SetPosition({0, 0, 1});
    Object& floor = Object::Create("floor");
    // The floor stands away from the rope, so the centres can only agree if the shadow's points
    // count as places in the world, like those of the rope.
    floor.SetPosition({5, 5, 5});
    auto& shadow = floor.Add<LineRenderer>();
    floor.Add<OmbraLineRenderer>().target = line;
    world.Frame();
    EXPECT_EQ(line.points[1], Vec3(1, 0, 0.25f)); // a crest
    EXPECT_EQ(shadow.WorldBounds().Center(), line.WorldBounds().Center());
    hook.SetPosition({4, 0, 0});
    world.Frame();
    // A quarter of the way to a hook 4 away is x = 1, now without any push aside. Before, with the
    // hook 1 away, the same point lay at z = 0.25 and 1 to the side.
    EXPECT_EQ(line.points[1], Vec3(1, 0, 0));
    const Vec3 before = facing.Forward();
    // With both ends in one place there is no direction to face, and the facing object has to keep
    // its last one.
    hook.SetPosition({});
    world.Frame();
    EXPECT_EQ(facing.Forward(), before);
    rope.risoluzione = 9;
    world.Frame();
    EXPECT_EQ(line.points.size(), 9u);
}

TEST_F(GraphicsTest, ContentNamesTheEasingCurves) {
    struct Case {
        TipoCurvaAnimazione tipo;
        float start, quarter, half, end;
    };
    using enum TipoCurvaAnimazione;
    // The middle columns follow from the formulas: at 0.25 `Smooth` gives 3 * 0.0625 - 2 *
    // 0.015625 = 0.15625, `Esponenziale` 0.25 * 0.25 = 0.0625 and `Logaritmica` 1 - 0.75 * 0.75 =
    // 0.4375. The last row is a number outside the enum, which must fall back to `Smooth`.
    for (const Case& c : {Case{Lineare, 0, 0.25f, 0.5f, 1},
                          {LineareInversa, 1, 0.75f, 0.5f, 0},
                          {Smooth, 0, 0.15625f, 0.5f, 1},
                          {Esponenziale, 0, 0.0625f, 0.25f, 1},
                          {Logaritmica, 0, 0.4375f, 0.75f, 1},
                          {LogaritmicaInversa, 1, 0.9375f, 0.75f, 0},
                          {BackOut, 0, 0.524219f, 0.98125f, 1},
                          {BackIn, 0, -0.197656f, 0.01875f, 1},
                          {Pulse, 0, 0.6745f, 1, 0},
                          {TipoCurvaAnimazione(99), 0, 0.15625f, 0.5f, 1}}) {
        const Curve& curve = CurvaAnimazione::TipoCurva(c.tipo);
        EXPECT_EQ(curve.At(0), c.start);
        // The ends are compared exactly, the quarter only to a thousandth. The number of the type
        // is printed on failure, as all rows share these lines.
        EXPECT_NEAR(curve.At(0.25f), c.quarter, 1e-3f) << int(c.tipo);
        EXPECT_NEAR(curve.At(0.5f), c.half, 1e-6f);
        EXPECT_EQ(curve.At(1), c.end);
    }
    templates->AddText("Rope", "object: Rope\nLineRenderer: {}\nCorda: {curvaAmpiezza: BackOut, linea: .,\n"
                               "  direzioneCordaTransform: ., puntoIniziale: ., puntoFinale: .}\n");
    const Object* rope = templates->Load("Rope");
    ASSERT_TRUE(rope);
    // The name in the content has become a real curve: `BackOut` rises above 1 before it settles
    // there.
    EXPECT_NEAR(rope->Get<Corda>()->curvaAmpiezza.At(0.7727f), 1.1994f, 1e-4f);
}
