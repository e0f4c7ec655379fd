/*
 * Keeps a game's objects as mere looks and draws them into a rectangle of the interface. Take
 * moves the children under a new object that is switched off, strips them of what isn't on the
 * list of looks or in `keep`, and only then switches it on. Copies go through the same stripping
 * under the wings, an object that stays off. Draw borrows the painter's view for the stage's own
 * camera and gives it back afterwards.
 */
#include "frames/tutorial/Stage.h"

#include "frames/view/ShadowBehaviour.h"
#include "framework/motion/Rotazione.h"
#include "framework/motion/Scala.h"
#include "framework/motion/Segui.h"
#include "framework/text/Traduzione_UI.h"
#include "runtime/animate/Animator.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/draw/MeshRenderer.h"
#include "runtime/draw/Particles.h"
#include "runtime/draw/ShapeRenderer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/draw/TextRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Image.h"
#include "runtime/ui/Label.h"
#include "runtime/ui/Shape.h"

namespace Ostrevan::Brisolas::Tutorials {

DESCRIBE(Ostrevan::Brisolas::Tutorials::Stage, Component) {
    type.Needs<Offstage>();
    Self::Keep<SpriteRenderer, ShapeRenderer, TextRenderer, LineRenderer, TrailRenderer, MeshRenderer,
               Particles, SortingGroup, Camera, Canvas, CanvasGroup, Element, Image, Label, Shape, Mask,
               Traduzione_UI, Animator, Rotazione, Scala, Segui, Shared::Views::ShadowBehaviour>();
}

Stage& Stage::Take(Object& from, std::vector<std::string> keep) {
    Object& top = Object::Create(from.name + "Stage");
    // While the top is off nothing below it is created, so the rules can be removed before they
    // run.
    top.SetActive(false);
    Stage& stage = top.Add<Stage>();
    stage.keep_ = std::move(keep);
    while (from.ChildCount() > 0) from.Child(0).SetParent(&top, Keep::LocalPose);
    for (Object& child : top.Children()) stage.Strip(child);

    stage.wings_ = Object::Create("Wings", &top);
    stage.wings_->SetActive(false);
    // Everything is still off here, so inactive objects must be searched too.
    stage.camera_ = top.GetInChildren<Camera>(Include::Inactive);
    if (!stage.camera_) {
        stage.camera_ = Object::Create("Camera", &top).Add<Camera>();
        stage.camera_->object.SetPosition({0, 0, -10});
    }
    // None of them draws by itself, or becomes the main camera.
    for (Camera* camera : top.AllInChildren<Camera>(Include::Inactive)) camera->SetEnabled(false);
    top.SetActive(true);
    return stage;
}

bool Stage::Keeps(const ComponentType& type) const {
    // Types are compared exactly: a class derived from a kept one isn't kept by that.
    return std::ranges::count(looks_, &type) > 0 || std::ranges::count(keep_, type.name) > 0;
}

// What is destroyed before it was created never runs.
void Stage::Strip(Object& top) {
    top.EachInTree([&](Object& each) {
        const auto canvas = each.Get<Canvas>();
        // A canvas that isn't in the world goes with its whole object, and IsAlive then ends the
        // loop over its components.
        if (canvas && canvas->space != Canvas::Space::World) each.Destroy();
        // The size is read anew each round because heirs are added to the same list. They are of a
        // kept type, so the loop passes over them.
        for (std::size_t i = 0; each.IsAlive() && i < each.Components().size(); ++i) {
            Component& component = *each.Components()[i];
            if (Keeps(component.Type())) continue;
            component.Destroy();
            // A game's own kind of face, say, goes on as the plain one.
            const ComponentType* plain = component.Type().base;
            while (plain && !Keeps(*plain)) plain = plain->base;
            const auto isPlain = [&](const auto& other) { return &other->Type() == plain; };
            // One plain component is enough, so a second one with the same nearest kept base
            // leaves no heir.
            if (!plain || std::ranges::any_of(each.Components(), isPlain)) continue;
            Component& heir = each.Add(*plain);
            plain->EachField(
                [&](const Field& field) { field.kind->copy(field.in(heir), field.in(component)); });
        }
    });
}

Object& Stage::Copy(Object& model) {
    Object& copy = model.Copy(wings_.Get(), model.Position(), model.Rotation());
    // The copy hangs from the top and not from the model's parent, so the world's scale becomes
    // its own: a model of 2 under a parent of 0.5 gets 1.
    copy.SetLocalScale(model.WorldScale());
    // It must be off before it leaves the wings, or it would come to life on the stage.
    copy.SetActive(false);
    Strip(copy); // what was destroyed is there until the frame ends, and was copied along
    copy.SetParent(&object, Keep::LocalPose);
    return copy;
}

Component& Stage::Spare(const ComponentType& type) { return Object::Create("Spare", wings_.Get()).Add(type); }

void Stage::ClearTraces() {
    for (TrailRenderer* trail : object.AllInChildren<TrailRenderer>()) trail->Clear();
    for (Particles* particles : object.AllInChildren<Particles>()) {
        // A burst that doesn't loop is stopped as well as emptied; a looping one loses its
        // particles but goes on.
        if (!particles->loop) particles->StopAlone();
        particles->ClearAlone();
    }
}

void Stage::Draw(Painter& painter, const Affine& place, const Rect& area, float radius) {
    const ::View outer = painter.CurrentView();
    const Vec2 min = outer.ToPixels(place.Point(area.min)).xy();
    const Vec2 size = outer.ToPixels(place.Point(area.Max())).xy() - min, screen = drawing->ScreenSize();
    // Less than a pixel shows nothing, and the height is a divisor below.
    if (size.x < 1 || size.y < 1) return;
    Camera& camera = *camera_;
    // The viewport is in parts of the screen: 200 pixels of 800 are 0.25.
    camera.viewport = {{min.x / screen.x, min.y / screen.y}, {size.x / screen.x, size.y / screen.y}};

    painter.Box(place, area, radius, camera.background);
    painter.SetView(camera.GetView());
    // Clips are measured in the world, so they can round the corners of a flat view only.
    const float unit = 2 * camera.halfHeight / area.size.y;
    const Affine eye = Affine::At(camera.object.Position(), camera.object.Rotation());
    // `unit` is the world's length of one unit of the interface. With a half height of 3.5 and an
    // area 700 high it is 0.01, so a radius of 56 becomes 0.56 in the world.
    if (!camera.perspective) painter.PushClip(eye.Scaled(unit), {area.size / -2, area.size}, radius);
    drawing->DrawOffstage(object, camera);
    if (!camera.perspective) painter.PopClip();
    // What is drawn next, such as the cues, counts in the interface's view again.
    painter.SetView(outer);
}

} // namespace Ostrevan::Brisolas::Tutorials
