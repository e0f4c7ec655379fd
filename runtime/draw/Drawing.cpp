/*
 * Draws the object tree one camera at a time. Each pass empties two shared lists, walks the tree
 * to collect the renderers the camera sees, sorts them, and has each draw through the one painter;
 * stamping onto a canvas uses the same lists but no device. Device and painter are made on first
 * use. OnDraw draws the cameras that add to their texture every frame, while textures that are
 * cleared wait until the screen or a reader wants them.
 */
#include "runtime/draw/Drawing.h"

#include "runtime/content/ContentFolder.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/PaintTexture.h"
#include "runtime/object/Describe.h"

#include <algorithm>

PerWorld<Drawing> drawing;

DESCRIBE(Renderer, Component) { FIELDS(sortingLayer, order, hasDepth, materials, onVisible, onInvisible); }
DESCRIBE(SortingGroup, Component) { FIELDS(sortingLayer, order); }
DESCRIBE(Offstage, Component) {}

void Renderer::OnEnabled() { drawing->renderers_.push_back(this); }
void Renderer::OnDisabled() {
    std::erase(drawing->renderers_, this);
    // No onInvisible goes out here; resetting the mark lets onVisible fire again once the renderer
    // is back and seen.
    wasVisible_ = false;
}

// Copies a shared material on first demand, so changes to the result stay with this renderer. With
// three holders the other two keep the old one, and the next call finds a single holder and
// returns the same copy. An index out of range or an empty slot gives null.
Maybe<Material> Renderer::OwnMaterial(int index) {
    if (index < 0 || index >= int(materials.size()) || !materials[std::size_t(index)]) return nullptr;
    MaterialRef& material = materials[std::size_t(index)];
    // Held by others: templates, copies of this object, or code that gave it to several.
    if (material.use_count() > 1) material = std::make_shared<Material>(*material);
    return material.get();
}

bool Renderer::IsVisible() {
    if (!IsActive()) return false;
    const Bounds bounds = WorldBounds();
    for (const Camera* camera : drawing->Cameras())
        if (camera->layers.Has(object.Layer()) && camera->Sees(bounds)) return true;
    return false;
}

Drawing::Drawing() : pictures(ContentFolder() + "/pictures"), fonts(ContentFolder()) {}
Drawing::~Drawing() = default;

// ---- The screen ----

void Drawing::DrawIn(std::unique_ptr<Device> window) {
    // The painter refers to the old device, so it has to go first. GetPainter makes one for the
    // new device when it is needed.
    painter_.reset();
    device_ = std::move(window);
}

Vec2 Drawing::ScreenSize() const {
    if (HasWindow()) return {float(device_->Width()), float(device_->Height())};
    return {float(width_), float(height_)};
}

Vec2 Drawing::PointInWindow(Vec2 part) const {
    if (!HasWindow()) return part * ScreenSize();
    return part * device_->WindowSize() - Vec2(float(device_->Left()), 0);
}

void Drawing::SetScreenSize(int width, int height) {
    if (HasWindow() || (width == width_ && height == height_)) return;
    width_ = width;
    height_ = height;
    // What was uploaded finds its way to the next device by itself.
    painter_.reset();
    device_.reset();
}

Painter& Drawing::GetPainter() {
    if (!device_) device_ = Device::OffScreen(width_, height_);
    if (!painter_) painter_ = std::make_unique<Painter>(*device_, fonts);
    return *painter_;
}

Raster Drawing::Shot() {
    GetPainter();
    DrawScreen();
    return device_->Read();
}

Raster Drawing::Read(DrawnTexture& texture) {
    GetPainter();
    // Cameras that add to the texture are left out, as another pass would add their content a
    // second time.
    for (Camera* camera : Cameras())
        if (camera->target.get() == &texture && camera->clears) Draw(*camera);
    return device_->Read(&texture);
}

void Drawing::OnDraw() {
    TellVisibility();
    // A target that is cleared each time can wait until somebody looks at it.
    for (Camera* camera : Cameras())
        if (camera->target && !camera->clears) Draw(*camera);
    if (!HasWindow()) return;
    device_->SetVerticalSync(TheWorld().clock.verticalSync);
    DrawScreen();
    // One a frame, so that what hides the loading keeps moving.
    if (const auto sheet = pictures.TakeRead()) Guarded("Drawing", [&] { device_->Use(*sheet); });
    device_->Show();
}

const std::vector<Camera*>& Drawing::Cameras() {
    // Equal depths keep the order in which the cameras were added: depths 0, 5, 0 draw as first,
    // third, second. The check on each call means a changed depth needs no notice.
    const auto earlier = [](const Camera* a, const Camera* b) { return a->depth < b->depth; };
    if (!std::is_sorted(cameras_.begin(), cameras_.end(), earlier))
        std::stable_sort(cameras_.begin(), cameras_.end(), earlier);
    return cameras_;
}

void Drawing::TellVisibility() {
    // Goes by index because a listener may enable a renderer, and the growing list would
    // invalidate iterators.
    for (std::size_t i = 0; i < renderers_.size(); ++i) {
        Renderer& renderer = *renderers_[i];
        if (!renderer.onVisible.HasListeners() && !renderer.onInvisible.HasListeners()) continue;
        const bool visible = renderer.IsVisible();
        if (std::exchange(renderer.wasVisible_, visible) == visible) continue;
        (visible ? renderer.onVisible : renderer.onInvisible).Invoke();
    }
}

// ---- One pass, one order ----

void Drawing::DrawScreen() {
    GetPainter();
    // Textures come first, since the screen's cameras may show them. In a window, one that was not
    // shown is skipped.
    for (Camera* camera : Cameras())
        if (camera->target && camera->clears && (!HasWindow() || camera->target->WasShown())) Draw(*camera);
    device_->Clear();
    for (Camera* camera : Cameras())
        if (camera->target)
            continue;
        else if (camera->clears && renderScale < 1)
            DrawCoarsely(*camera);
        else
            Draw(*camera);
}

void Drawing::DrawCoarsely(Camera& camera) {
    const Vec2 screen = ScreenSize();
    const int width = std::max(1, int(screen.x * renderScale)),
              height = std::max(1, int(screen.y * renderScale));
    if (!coarse_ || coarse_->Width() != width || coarse_->Height() != height)
        coarse_ = std::make_shared<DrawnTexture>(width, height);
    // The target is lent for this pass only. Pixels() is asked once with it and once without, for
    // the camera's part of the texture and of the screen. DrawScreen tells screen cameras by their
    // empty target, so it must be null again afterwards.
    camera.target = coarse_;
    const Rect drawn = camera.Pixels();
    Draw(camera);
    camera.target = nullptr;

    const Rect part = camera.Pixels();
    Painter& painter = GetPainter();
    painter.Begin();
    painter.SetView(View::Flat({{0, 0}, screen}));
    Affine place;
    place.origin = part.Center();
    painter.Draw(Picture::Whole(coarse_).Cut(drawn), place, {}, {.size = part.size});
    painter.End();
}

void Drawing::Draw(Camera& camera) {
    Painter& painter = GetPainter();
    painter.Begin(camera.target.get());
    painter.SetView(camera.GetView());
    if (camera.clears) painter.Clear(camera.background);
    Paint(TheWorld().Root(), camera);
    painter.End();
}

void Drawing::DrawOffstage(Object& top, const Camera& camera) {
    // The pass around this one is still walking its lists.
    entries_.swap(outerEntries_);
    sorted_.swap(outerSorted_);
    GetPainter().ClearDepth();
    Paint(top, camera);
    GetPainter().SetDepthTest(false);
    entries_.swap(outerEntries_);
    sorted_.swap(outerSorted_);
}

void Drawing::Paint(Object& top, const Camera& camera) {
    Painter& painter = GetPainter();
    Sort(top, camera);

    // Meshes hide each other only where they share a place in the order.
    const Entry* lastDeep = nullptr;
    for (const int index : sorted_) {
        const Entry& entry = entries_[std::size_t(index)];
        if (entry.renderer->HasDepth()) {
            // Two meshes of the same layer, order and group test against each other; a next one
            // with a higher order starts on empty depth and covers both, however far away it is.
            if (lastDeep && (lastDeep->layer != entry.layer || lastDeep->order != entry.order ||
                             lastDeep->group != entry.group))
                painter.ClearDepth();
            lastDeep = &entry;
        }
        painter.SetDepthTest(entry.renderer->hasDepth);
        Guarded("Drawing", [&] { entry.renderer->Draw(painter, camera); });
    }
}

// Refills the lists that Paint walks, so it must not be called while a renderer is drawing.
// Replacing the view's pixels fits the camera's view to the canvas instead of the screen.
void Drawing::Stamp(const Camera& camera, PaintTexture& paint) {
    View view = camera.GetView();
    view.pixels = {{}, {float(paint.Width()), float(paint.Height())}};
    paint.SetView(view);
    Sort(TheWorld().Root(), camera);
    for (const int index : sorted_) entries_[std::size_t(index)].renderer->Stamp(paint);
}

void Drawing::Sort(Object& top, const Camera& camera) {
    entries_.clear();
    sorted_.clear();
    const Frustum frustum = camera.GetFrustum();
    // The top itself is passed over, so an Offstage object can be the top in DrawOffstage although
    // Gather stops at it in a usual pass.
    for (int i = 0; i < top.ChildCount(); ++i) Gather(top.Child(i), frustum, -1);
    std::sort(sorted_.begin(), sorted_.end(), [this](int a, int b) { return IsBefore(a, b); });
}

// Adds parents before children and siblings in turn, so an entry's index gives its place in the
// tree. `group` is passed by value: a group found here holds for this object and what is below it,
// not for its siblings.
void Drawing::Gather(Object& object, const Frustum& frustum, int group) {
    if (!object.IsActiveSelf()) return;
    const auto add = [&](SortingLayer layer, int order, Renderer* renderer) {
        const float distance = Dot(object.Position() - frustum.position, frustum.forward);
        const int depth = group < 0 ? 0 : entries_[std::size_t(group)].groupDepth + 1;
        // Coarse enough that rounding in turned trees is no distance.
        entries_.push_back({layer, order, std::lround(distance * 1000), group, depth, renderer});
        return int(entries_.size()) - 1;
    };
    for (const auto& component : object.Components())
        if (&component->Type() == &TypeOf<Offstage>()) {
            return;
        } else if (component->IsActive() && component->Type().Is(TypeOf<SortingGroup>())) {
            const auto& own = static_cast<const SortingGroup&>(*component);
            // Goes into `entries_` only, as a group has nothing to draw; it stands for its members
            // when IsBefore compares them with outsiders.
            group = add(own.sortingLayer, own.order, nullptr);
        }
    if (frustum.layers.Has(object.Layer()))
        for (const auto& component : object.Components()) {
            if (!component->IsActive() || !component->Type().Is(TypeOf<Renderer>())) continue;
            auto& renderer = static_cast<Renderer&>(*component);
            if (frustum.Sees(renderer.WorldBounds()))
                sorted_.push_back(add(renderer.sortingLayer, renderer.order, &renderer));
        }
    for (int i = 0; i < object.ChildCount(); ++i) Gather(object.Child(i), frustum, group);
}

// Say a has order 9 in a group of order 1, and b has order 5 outside. a is replaced by its group,
// 1 is less than 5, and a draws first; its 9 counts only within the group. The index settles what
// is left, so two different entries never tie and the result of std::sort is fixed.
bool Drawing::IsBefore(int a, int b) const {
    const auto entry = [&](int i) -> const Entry& { return entries_[std::size_t(i)]; };
    // Up to where both lie in the same group.
    while (entry(a).groupDepth > entry(b).groupDepth) a = entry(a).group;
    while (entry(b).groupDepth > entry(a).groupDepth) b = entry(b).group;
    while (entry(a).group != entry(b).group) {
        a = entry(a).group;
        b = entry(b).group;
    }
    const Entry &x = entry(a), &y = entry(b);
    if (x.layer != y.layer) return x.layer < y.layer;
    if (x.order != y.order) return x.order < y.order;
    if (x.distance != y.distance) return x.distance > y.distance;
    return a < b;
}
