/*
 * Turns points between the world, a camera's viewport and the screen, and tells what a camera has
 * in view. The conversions work in the camera's own space, where z is the distance ahead, and take
 * their size from Pixels(), which measures the target or else the screen. World to screen and back
 * are chains of the two viewport steps. While enabled, a camera is listed in drawing, where Main()
 * looks for it.
 */
#include "runtime/draw/Camera.h"

#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"

template <> struct FieldCodec<std::shared_ptr<DrawnTexture>> {
    static void Read(std::shared_ptr<DrawnTexture>& target, const Node& node, ContentReader& reader) {
        Vec2Int size;
        KindOf<Vec2Int>().read(&size, node, reader);
        if (std::min(size.x, size.y) < 1 || std::max(size.x, size.y) > 4096)
            return reader.Expected(node, "a size in pixels, each side from 1 to 4096");
        target = std::make_shared<DrawnTexture>(size.x, size.y);
    }
    // Each copy of a camera draws into a texture of its own.
    static void Copy(std::shared_ptr<DrawnTexture>& to, const std::shared_ptr<DrawnTexture>& from) {
        // Just the size goes over; what was drawn into the other texture does not.
        to = from ? std::make_shared<DrawnTexture>(from->Width(), from->Height()) : nullptr;
    }
};

DESCRIBE(Camera, Component) {
    FIELDS(perspective, halfHeight, fieldOfView, nearest, farthest, viewport, depth, layers, background,
           clears, target);
    type.WarnsOf<[](const Camera& camera) {
        // How far the camera stands along its own view from the plane through the world's origin.
        // At z 0, looking along z, that is 0 and below nearest, so it warns; at z -10 it is -10
        // and fine.
        const float depth = Dot(camera.object.Position(), camera.object.Forward());
        const bool isInPlane = !camera.perspective && std::abs(depth) < camera.nearest;
        return isInPlane ? "it sees nothing of what lies at its own depth; give it at: [0, 0, -10]" : "";
    }>();
}

Maybe<Camera> Camera::Main() {
    Camera* first = nullptr;
    // A tagged camera wins at once, even with a target; without any candidate the result is empty.
    for (Camera* camera : drawing->Cameras()) {
        if (camera->object.tag == "MainCamera") return camera;
        if (!first && !camera->target) first = camera;
    }
    return first;
}

void Camera::OnEnabled() { drawing->Add(*this); }
void Camera::OnDisabled() { drawing->Remove(*this); }

Rect Camera::Pixels() const {
    const Vec2 whole = target ? Vec2(float(target->Width()), float(target->Height())) : drawing->ScreenSize();
    return {viewport.min * whole, viewport.size * whole};
}

float Camera::Aspect() const {
    const Vec2 size = Pixels().size;
    // A height below one pixel counts as one, so a flat view divides by no zero.
    return size.x / std::max(size.y, 1.0f);
}

float Camera::HalfHeightAt(float distance) const {
    return perspective ? std::abs(distance) * std::tan(fieldOfView * DEGREES_TO_RADIANS / 2) : halfHeight;
}

Vec3 Camera::WorldToViewport(Vec3 point) const {
    const Vec3 seen = object.Rotation().Inverse() * (point - object.Position());
    // In perspective the view has no height at distance 0; the floor keeps the divisions below
    // finite.
    const float half = std::max(HalfHeightAt(seen.z), 1e-6f);
    // With a halfHeight of 5, a point 2.5 above the axis gets 0.5 + 2.5 / 10 = 0.75;
    // ViewportToWorld turns that back into (0.75 * 2 - 1) * 5 = 2.5.
    return {0.5f + seen.x / (2 * half * Aspect()), 0.5f + seen.y / (2 * half), seen.z};
}

Vec3 Camera::ViewportToWorld(Vec3 point) const {
    const float half = HalfHeightAt(point.z);
    const Vec3 seen((point.x * 2 - 1) * half * Aspect(), (point.y * 2 - 1) * half, point.z);
    return object.Position() + object.Rotation() * seen;
}

Vec3 Camera::ScreenToViewport(Vec3 point) const {
    const Rect pixels = Pixels();
    return {(point.x - pixels.min.x) / pixels.size.x, (point.y - pixels.min.y) / pixels.size.y, point.z};
}

Vec3 Camera::ViewportToScreen(Vec3 point) const {
    const Rect pixels = Pixels();
    return {pixels.min.x + point.x * pixels.size.x, pixels.min.y + point.y * pixels.size.y, point.z};
}

Vec3 Camera::WorldToScreen(Vec3 point) const { return ViewportToScreen(WorldToViewport(point)); }
Vec3 Camera::ScreenToWorld(Vec3 point) const { return ViewportToWorld(ScreenToViewport(point)); }

Ray Camera::ScreenRay(Vec2 point) const {
    // Two depths under the same pixel give the direction for both projections. The ray starts on
    // the near plane, not at the camera.
    const Vec3 from = ScreenToWorld({point, nearest}), to = ScreenToWorld({point, farthest});
    return {from, (to - from).Normalized()};
}

Frustum Camera::GetFrustum() const {
    // One of halfHeight and growth is 0, so Frustum::Sees gets the half height at z as halfHeight
    // + z * growth without asking for the projection.
    return {.layers = layers,
            .position = object.Position(),
            .forward = object.Forward(),
            .fromWorld = Affine::At(object.Position(), object.Rotation()).Inverse(),
            .nearest = nearest,
            .farthest = farthest,
            .halfHeight = perspective ? 0 : halfHeight,
            .growth = perspective ? HalfHeightAt(1) : 0,
            .aspect = Aspect()};
}

bool Frustum::Sees(const Bounds& bounds) const {
    // In the camera's own space the view is a box, or a pyramid that is widest at the far side.
    const Bounds seen = bounds.Through(fromWorld);
    if (seen.max.z < nearest || seen.min.z > farthest) return false;
    // Measured at the far end of the bounds, where a pyramid is widest. Something just beside the
    // view may pass, but nothing in view is dropped for its width.
    const float half = halfHeight + std::abs(seen.max.z) * growth, across = half * aspect;
    return seen.max.x >= -across && seen.min.x <= across && seen.max.y >= -half && seen.min.y <= half;
}

View Camera::GetView() const {
    const Affine pose = Affine::At(object.Position(), object.Rotation());
    return perspective ? View::Perspective(pose, fieldOfView, Pixels(), nearest, farthest)
                       : View::Orthographic(pose, halfHeight * 2, Pixels(), nearest, farthest);
}
