/*
 * Gives each tree of UI elements its camera, its size and its place in the order, then draws it
 * and finds what a finger hits. The outermost canvas decides on the camera and the layout for all
 * canvases inside it. DrawPass walks the tree from back to front and HitPass from front to back,
 * with the same rules for masks and nested canvases, so that what is seen and what is touched
 * agree. Both walks leave out a child that has a canvas, because that one draws and is hit by
 * itself.
 */
#include "runtime/ui/Canvas.h"

#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/HitTest.h"
#include "runtime/ui/Pointers.h"

#include <algorithm>

DESCRIBE(Canvas, Renderer) {
    type.Order(1000); // follows its camera when everybody has moved
    type.Needs<Element>();
    FIELDS(space, reference);
    MAY_BE_NONE(camera);
}

static const PerWorld<std::vector<Canvas*>> canvases;

// ---- Which camera ----

// The interface over everything has a place of its own, far in front of all games, so that no camera sees the
// other's things. Left, right, up and down are the same there.
static constexpr float INTERFACE_DEPTH = -2000, CANVAS_DISTANCE = 10;

Vec2 Canvas::UnitsOn(Vec2 pixels, Vec2 reference) {
    return pixels * std::max(reference.x / pixels.x, reference.y / pixels.y);
}

// Made at the first use in each world. The height is set anew at every call, so it follows a
// screen that turns or is resized: 2340 units make a halfHeight of 5.85.
static Camera& InterfaceCamera() {
    static const PerWorld<Ref<Camera>> own;
    if (!*own) {
        Object& object = Object::Create("InterfaceCamera");
        object.SetPosition({0, 0, INTERFACE_DEPTH});
        Camera& camera = object.Add<Camera>();
        camera.depth = 1000;
        camera.clears = false;
        camera.farthest = 100;
        own = Ref<Camera>(camera);
    }
    // 200 units are one of the world, as with pictures.
    if (const Vec2 screen = drawing->ScreenSize(); screen.x > 0 && screen.y > 0)
        (*own)->halfHeight = Canvas::UnitsOn(screen).y / UNITS_PER_WORLD_UNIT / 2;
    return **own;
}

Maybe<Canvas> Canvas::Of(const Object& object) {
    for (const Object* above = &object; above; above = above->Parent())
        if (auto canvas = above->Get<Canvas>()) return canvas;
    return nullptr;
}

Canvas& Canvas::Outermost() {
    Canvas* outermost = this;
    for (const Object* above = object.Parent(); above; above = above->Parent())
        if (auto canvas = above->Get<Canvas>()) outermost = canvas;
    return *outermost;
}

// A nested canvas hands the question on, so its own space and camera don't count. The search looks
// through the whole tree below each parent, the nearest parent first, and keeps what it finds in
// found_. The main camera is not kept, so another one can take its place at any time.
Maybe<Camera> Canvas::ViewCamera() {
    Canvas& outermost = Outermost();
    if (&outermost != this) return outermost.ViewCamera();
    if (space == Space::Screen) return &InterfaceCamera();
    if (camera) return camera.Get();
    for (Object* above = object.Parent(); above && !found_; above = above->Parent())
        found_ = above->GetInChildren<Camera>(Include::Inactive);
    if (!found_) return Camera::Main();
    return found_.Get();
}

// ---- Place and size ----

void Canvas::FitToScreen() {
    if (space == Space::World || &Outermost() != this) return;
    Camera* eye = ViewCamera();
    const Vec2 pixels = eye ? eye->Pixels().size : drawing->ScreenSize();
    // Without this, UnitsOn would divide by zero.
    if (pixels.x <= 0 || pixels.y <= 0) return;
    const Vec2 units = UnitsOn(pixels, reference);
    object.Get<Element>()->size = {units, false, false};
    if (!eye) return;

    const Object& head = eye->object;
    // A canvas of a game keeps its distance along the camera's view, so its plane stays among the
    // pieces. One that stands behind the camera or nearer than it can see is put at
    // CANVAS_DISTANCE, as is the interface.
    float distance = Dot(object.Position() - head.Position(), head.Forward());
    if (space == Space::Screen || distance < eye->nearest) distance = CANVAS_DISTANCE;
    const Vec3 position = head.Position() + head.Forward() * distance;
    // The height seen at that distance, shared among the units: 11.7 high with 2340 units makes a
    // scale of 0.005.
    const float scale = 2 * eye->HalfHeightAt(distance) / units.y;
    if (!(object.Position() == position)) object.SetPosition(position);
    if (!(object.Forward() == head.Forward()) || !(object.Up() == head.Up()))
        object.SetRotation(head.Rotation());
    // A game whose root has a scale changes nothing; below one that is squeezed to nothing it isn't seen.
    const Object* parent = object.Parent();
    const Vec3 above = parent ? parent->WorldScale() : Vec3(1, 1, 1), before = object.LocalScale();
    // Divides the parents' scale out again. Below a root of scale 2, 0.005 becomes 0.0025 and is
    // 0.005 in the world once more. Zero can't be divided out, so the plain scale stays.
    const auto undone = [&](float size) { return size == 0 ? scale : scale / size; };
    const Vec3 own(undone(above.x), undone(above.y), undone(above.z));
    if (before.x != own.x || before.y != own.y || before.z != own.z) object.SetLocalScale(own);
}

// With 1920 units on a view of 1600 pixels this is 1.2. The lower limit of 1 keeps an empty view
// from dividing by zero.
float Canvas::UnitsPerPixel() {
    const Camera* eye = ViewCamera();
    return Outermost().Size().y / std::max(eye ? eye->Pixels().size.y : drawing->ScreenSize().y, 1.0f);
}

void Canvas::OnEnabled() {
    Renderer::OnEnabled();
    canvases->push_back(this);
    *pointers; // from now on fingers are followed
}
void Canvas::OnDisabled() {
    Renderer::OnDisabled();
    std::erase(*canvases, this);
}

void Canvas::OnLateFrame() {
    // The layout of the outermost one goes down through the nested canvases too, so they would
    // only repeat it.
    if (&Outermost() == this) object.Get<Element>()->LayOut();
}

// ---- Drawing ----

namespace {
// One way through a canvas, in drawing order. Groups and masks above a canvas hold for it too.
class DrawPass {
public:
    explicit DrawPass(Painter& painter) : painter_(painter) {}
    // Masks that Enter has pushed stay on for the whole pass and are taken off here. Draw takes
    // off its own.
    ~DrawPass() {
        while (clips_ > 0) PopMask();
    }

    // Goes up first and works on the way back, so the masks lie on the painter from the outside in
    // and the last window is the innermost. Nothing of the parents is drawn.
    void Enter(const Object* above) {
        if (!above) return;
        Enter(above->Parent());
        alpha_ *= AlphaOf(*above);
        if (const auto mask = above->Get<Mask>(); mask && mask->IsActive()) PushMask(*mask);
    }

    // The object's own graphics come first, in the order of its components, then its children on
    // top. The mask is pushed between the two and so clips only the children. Groups multiply, 0.5
    // inside 0.5 being 0.25, and a tree at 0 is left out as a whole.
    void Draw(const Object& object) {
        const float before = alpha_;
        alpha_ *= AlphaOf(object);
        const Mask* mask = nullptr;
        if (alpha_ > 0) {
            const Element* element = object.Get<Element>();
            const Rect area = element ? element->ShownArea() : Rect();
            for (const auto& component : object.Components()) {
                if (!component->IsActive()) continue;
                if (component->Type().Is(TypeOf<Mask>())) mask = static_cast<const Mask*>(component.get());
                if (!component->Type().Is(TypeOf<Graphic>())) continue;
                auto& graphic = static_cast<Graphic&>(*component);
                const Color tint = graphic.color.WithAlpha(graphic.color.a * graphic.rendererAlpha * alpha_);
                if (tint.a > 0 && IsInSight(object, area))
                    graphic.Draw(painter_, object.ToWorld(), area, tint);
            }
            const bool clips = mask && PushMask(*mask);
            for (int i = 0; i < object.ChildCount(); ++i) {
                const Object& child = object.Child(i);
                if (child.IsActiveSelf() && !child.Get<Canvas>()) Draw(child);
            }
            if (clips) PopMask();
        }
        // Restored from the copy, since a factor of 0 could not be divided out.
        alpha_ = before;
    }

private:
    static constexpr int MOST_CLIPS = 4; // what the painter can do
    struct Window {
        Affine toMask;
        Rect area;
    };

    static float AlphaOf(const Object& object) {
        const auto group = object.Get<CanvasGroup>();
        return group && group->IsActive() ? Clamp01(group->alpha) : 1;
    }

    // Beyond MOST_CLIPS a mask is left out. Draw must then not pop it, or it would take off the
    // one outside, hence the result.
    bool PushMask(const Mask& mask) {
        if (clips_ == MOST_CLIPS) return false;
        const Rect area = mask.object.Get<Element>()->ShownArea();
        painter_.PushClip(mask.object.ToWorld(), area, mask.radius);
        windows_[clips_++] = {mask.object.ToWorld().Inverse(), area};
        return true;
    }
    void PopMask() {
        painter_.PopClip();
        --clips_;
    }

    // Long lists only draw what their mask shows, shadows around the edge included.
    bool IsInSight(const Object& object, const Rect& area) const {
        if (clips_ == 0) return true;
        constexpr float rim = 40;
        const Window& window = windows_[clips_ - 1];
        const Affine inMask = window.toMask * object.ToWorld();
        const Vec2 half = area.size / 2 + Vec2(rim, rim), center = inMask.Point(area.Center()).xy();
        // Half the upright box around the element as it lies turned or scaled in the mask's space.
        // An element of 100 x 40 has halves of 90 x 60 with the rim, and a quarter turn makes them
        // 60 x 90.
        const Vec2 reach = {std::abs(inMask.x.x) * half.x + std::abs(inMask.y.x) * half.y,
                            std::abs(inMask.x.y) * half.x + std::abs(inMask.y.y) * half.y};
        return window.area.Overlaps({center - reach, reach * 2});
    }

    Painter& painter_;
    float alpha_ = 1;
    Window windows_[MOST_CLIPS];
    int clips_ = 0;
};
} // namespace

Bounds Canvas::LocalBounds() {
    // Elements may hang over its edge.
    const Rect area = object.Get<Element>()->Area();
    return Bounds::Of({area.min - reference, area.size + reference * 2});
}

void Canvas::Draw(Painter& painter, const Camera& seenBy) {
    // A canvas in the world is drawn for whichever camera asks, the others only for their own.
    if (Outermost().space != Space::World && &seenBy != ViewCamera()) return;
    DrawPass pass(painter);
    pass.Enter(object.Parent());
    pass.Draw(object);
}

// ---- Touch ----

// Where a ray meets the plane of an object, in its own units; nowhere if it is seen from the side or squeezed
// to nothing. Its depth does not matter.
static std::optional<Vec2> Meet(const Object& object, const Ray& ray) {
    const Affine& place = object.ToWorld();
    // The normal isn't of length one, which the division by its squared length at the end makes up
    // for. That solves way = u * x + v * y for u and v, even with slanted axes. With axes 0.005
    // long, a point 1 to the right of the origin comes out as 200 units.
    const Vec3 normal = Cross(place.x, place.y);
    const float facing = Dot(normal, ray.direction);
    if (facing == 0) return {};
    const Vec3 way = ray.At(Dot(normal, place.origin - ray.origin) / facing) - place.origin;
    return Vec2(Dot(Cross(way, place.y), normal), Dot(Cross(place.x, way), normal)) / normal.SquaredLength();
}

std::optional<Vec2> Canvas::PointIn(const Object& object, Vec2 pixel) {
    Canvas* canvas = Of(object);
    const Camera* eye = canvas ? canvas->ViewCamera() : Camera::Main();
    return eye ? Meet(object, eye->ScreenRay(pixel)) : std::nullopt;
}

namespace {
struct HitPass {
    Ray ray;
    int layer;
    const Object* within; // what lies outside it does not count; none for all

    // Where the finger meets the object's rectangle.
    std::optional<Vec2> PointOn(const Object& object) const {
        const std::optional<Vec2> point = Meet(object, ray);
        return point && object.Get<Element>()->ShownArea().Contains(*point) ? point : std::nullopt;
    }
    bool IsMaskedOff(const Object& object) const {
        const auto mask = object.Get<Mask>();
        return mask && mask->IsActive() && !PointOn(object);
    }
    bool Catches(const Object& object) const {
        // This rules out only the object itself. Topmost looks at its children all the same, which
        // may be on the wanted layer or below `within`.
        if ((layer >= 0 && object.Layer() != layer) ||
            (within && &object != within && !object.IsBelow(*within)))
            return false;
        return std::ranges::any_of(object.Components(), [&](const auto& component) {
            if (!component->Type().Is(TypeOf<Graphic>()) || !component->IsActive()) return false;
            const std::optional<Vec2> point = PointOn(object);
            return point &&
                   static_cast<Graphic&>(*component).Catches(*point, object.Get<Element>()->ShownArea());
        });
    }

    // What is drawn last lies on top.
    Object* Topmost(Object& object) const {
        // Goes the way of DrawPass::Draw backwards: the last child first, the object itself at the
        // end. A group that takes no touch closes its whole tree, and a finger outside the mask
        // misses all children.
        if (!CanvasGroup::LetsTouch(object)) return nullptr;
        for (int i = IsMaskedOff(object) ? 0 : object.ChildCount(); i > 0;) {
            Object& child = object.Child(--i);
            if (!child.IsActiveSelf() || child.Get<Canvas>()) continue;
            if (Object* hit = Topmost(child)) return hit;
        }
        return Catches(object) ? &object : nullptr;
    }
};
} // namespace

static Object* Hit(Canvas& canvas, Vec2 pixel, int layer, const Object* within) {
    Object& object = canvas.object;
    const Camera* eye = canvas.ViewCamera();
    if (!eye || !eye->IsActive() || !eye->Pixels().Contains(pixel)) return nullptr;
    const HitPass pass{eye->ScreenRay(pixel), layer, within};
    // The counterpart of DrawPass::Enter: groups and masks above the canvas can keep the finger
    // out too.
    for (const Object* above = object.Parent(); above; above = above->Parent())
        if (!CanvasGroup::LetsTouch(*above) || pass.IsMaskedOff(*above)) return nullptr;
    return pass.Topmost(object);
}

Object* Canvas::HitAt(Vec2 pixel, int layer) { return Hit(*this, pixel, layer, nullptr); }

bool IsUnderPoint(const Object& top, Vec2 pixel) {
    // Only what belongs to `top` counts, so it is found even where something else covers it.
    return std::ranges::any_of(Canvas::FrontToBack(),
                               [&](Canvas* canvas) { return Hit(*canvas, pixel, -1, &top); });
}

// As the drawing sorts them: camera, layer, order, distance, place in the tree.
static bool IsBehind(Canvas* a, Canvas* b) {
    const auto key = [](Canvas* canvas) {
        const Camera* eye = canvas->ViewCamera();
        const float distance =
            eye ? Dot(canvas->object.Position() - eye->object.Position(), eye->object.Forward()) : 0;
        // The lesser key lies behind, so the distance is negative. It is rounded to thousandths:
        // 10.0001 and 10.0004 count as equal and leave the choice to the tree, rather than let
        // tiny errors of the positions swap two canvases.
        return std::tuple(eye ? eye->depth : 0, canvas->sortingLayer, canvas->order,
                          -std::lround(distance * 1000));
    };
    const auto ofA = key(a), ofB = key(b);
    if (ofA != ofB) return ofA < ofB;
    const auto depth = [](const Object* object) {
        int steps = 0;
        for (; object; object = object->Parent()) ++steps;
        return steps;
    };
    // Children are drawn after their parents and so lie in front. Otherwise both climb to the same
    // depth and on until they share a parent, where the later sibling is in front. Two separate
    // trees end at their roots.
    const Object *x = &a->object, *y = &b->object;
    if (x == y) return false;
    if (x->IsBelow(*y)) return false;
    if (y->IsBelow(*x)) return true;
    while (depth(x) > depth(y)) x = x->Parent();
    while (depth(y) > depth(x)) y = y->Parent();
    while (x->Parent() != y->Parent()) x = x->Parent(), y = y->Parent();
    return x->SiblingIndex() < y->SiblingIndex();
}

std::span<Canvas* const> Canvas::FrontToBack() {
    // Sorts the stored list itself, with the arguments swapped so that the front comes first. The
    // span holds until a canvas is switched on or off.
    std::sort(canvases->begin(), canvases->end(), [](Canvas* a, Canvas* b) { return IsBehind(b, a); });
    return *canvases;
}
