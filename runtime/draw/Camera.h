// An orthographic or perspective camera. It looks along its object's forward axis; scale changes nothing that
// it sees.
//
// Screen points are pixels, viewport points go from 0 to 1 across its own view; both start at the bottom
// left. Their z is the distance in front of the camera.
#pragma once

#include "runtime/draw/View.h"
#include "runtime/math/Bounds.h"
#include "runtime/object/Component.h"
#include "runtime/object/Layers.h"

class DrawnTexture;

struct Ray {
    Vec3 origin, direction;

    Vec3 At(float distance) const { return origin + direction * distance; }
};

RECORD_FIELDS(Rect, min, size)

// Where a camera stands and what it has in view, for whoever asks about many things at once.
struct Frustum {
    LayerMask layers;
    Vec3 position, forward;
    Affine fromWorld; // into the camera's own space
    float nearest, farthest;
    float halfHeight, growth; // of the view: half its height at the camera, and what it gains with each unit
    float aspect;

    bool Sees(const Bounds& bounds) const;
};

class Camera : public Component {
public:
    bool perspective = false;
    float halfHeight = 5;   // of the view, in world units; orthographic cameras
    float fieldOfView = 60; // from the bottom to the top, in degrees; perspective cameras
    float nearest = 0.1f, farthest = 1000;
    Rect viewport{{0, 0}, {1, 1}}; // the part of the screen that it fills
    int depth = 0;                 // later ones draw over earlier ones
    LayerMask layers = LayerMask::All();
    Color background = Color::Hex(0xFFF7EA);
    bool clears = true; // false keeps what is there already
    // A render target: draws into a texture instead of onto the screen. In content its size in pixels.
    // If the camera clears, it is rendered only when it is shown or read; if not, in every frame, also
    // headless.
    std::shared_ptr<DrawnTexture> target;

    // The one that shows the game: tagged "MainCamera", or else the first that draws onto the screen.
    static Maybe<Camera> Main();

    // Of its part of the screen or texture, in pixels.
    Rect Pixels() const;
    float Aspect() const;
    // Half the height of what it sees at a distance.
    float HalfHeightAt(float distance) const;

    Vec3 WorldToScreen(Vec3 point) const;
    Vec3 ScreenToWorld(Vec3 point) const;
    Vec3 WorldToViewport(Vec3 point) const;
    Vec3 ViewportToWorld(Vec3 point) const;
    Vec3 ScreenToViewport(Vec3 point) const;
    Vec3 ViewportToScreen(Vec3 point) const;
    Ray ScreenRay(Vec2 point) const;

    Frustum GetFrustum() const;
    bool Sees(const Bounds& bounds) const { return GetFrustum().Sees(bounds); }
    View GetView() const;

    void OnEnabled() override;
    void OnDisabled() override;
};
