#include "runtime/content/Templates.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/draw/Particles.h"
#include "runtime/draw/ShapeRenderer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/draw/TextRenderer.h"

#include <gtest/gtest.h>

namespace {
Object& Load(const char* text) {
    templates->AddText("Scene", text);
    for (const ContentError& error : templates->Check("Scene")) ADD_FAILURE() << error.Message();
    return templates->Load("Scene")->Copy(nullptr);
}

// A party on a table, seen from above. SCENE_SHEET=FILE.png keeps the picture for the eye.
constexpr const char* party = R"(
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
    Object& scene = Load(party);
    Object& comet = *scene.Find("Comet");
    for (int i = 0; i < 30; ++i) {
        comet.SetPosition({-2 + float(i) * 0.06f, -3.4f + std::sin(float(i) * 0.2f) * 0.4f});
        world.Frame(1.0f / 60);
    }
    const Image image = drawing->Shot();
    if (const char* file = std::getenv("SCENE_SHEET")) image.Save(file);
}
