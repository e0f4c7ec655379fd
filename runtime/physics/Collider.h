// 2D collision shapes. A collider moves with the nearest Body on its object or above it; without
// one it stands still and goes where its object goes. Its size follows the object's scale. Every field can be
// changed at any time.
//
//   CircleCollider: {radius: 0.5, bounce: 0.8}
//   BoxCollider: {size: [2, 1], isTrigger: true}
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Layers.h"
#include "runtime/physics/Outline.h"

class b2Body;
class b2Fixture;
class Body;
struct Simulation;

class Collider : public Component {
public:
    // Reports what overlaps it and lets it pass.
    bool isTrigger = false;
    Vec2 offset;
    // Restitution: the share of the speed that a bounce gives back; the livelier of two surfaces decides. The
    // friction of two surfaces is multiplied and the root taken.
    float bounce = 0, friction = 0.4f;
    // Two colliders meet if each one's layers hold the other's layer.
    LayerMask collidesWith = LayerMask::All();

    // These look at the object as it is drawn, and work on templates and inactive objects too.
    bool Contains(Vec2 worldPoint) const;
    Rect Bounds() const;
    // In the object's own space, the offset included.
    const Outline& CurrentOutline() const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

protected:
    // The shape in the object's own space, without the offset.
    virtual void MakeOutline(Outline& outline) const = 0;
    // A value that changes when the shape does.
    virtual Vec2 Fingerprint() const = 0;

private:
    friend class Body;
    friend class ContactTracker;
    friend struct Simulation;

    struct Settings {
        Vec2 fingerprint, offset;
        float bounce = 0, friction = 0;
        LayerMask collidesWith;
        int layer = 0;
        bool isTrigger = false;
        bool operator==(const Settings&) const = default;
    };
    // The plane of the collider in that of its body: two axes and an origin.
    struct Frame {
        Vec2 x, y, origin;
        Vec2 Point(Vec2 p) const { return x * p.x + y * p.y + origin; }
        bool IsLike(const Frame& other) const;
    };

    void Sync(Simulation& simulation, bool regroup);
    void Shape(const Frame& frame);
    void Refilter(Simulation& simulation);
    void Leave(Simulation& simulation);

    mutable Outline outline_;
    mutable Vec2 outlineFingerprint_, outlineOffset_;

    std::uint32_t id_ = 0; // in the order in which colliders came into the world
    Settings settings_;
    Frame frame_;
    unsigned stamp_ = 0;
    Body* body_ = nullptr;
    b2Body* host_ = nullptr;         // the body's, or one of its own if it has none
    std::vector<b2Fixture*> shapes_; // for each piece of the outline, none for one that is too small
    int triggerProxy_ = -1;
    bool moved_ = false;
    unsigned callbackMask_ = 0; // the contact callbacks that anyone on this side overrides,
    long callbackMaskStep_ = 0; // as of this step
};

class BoxCollider : public Collider {
public:
    Vec2 size = {1, 1};

protected:
    void MakeOutline(Outline& outline) const override;
    Vec2 Fingerprint() const override { return size; }
};

class CircleCollider : public Collider {
public:
    float radius = 0.5f;

protected:
    void MakeOutline(Outline& outline) const override;
    Vec2 Fingerprint() const override { return {radius, 0}; }
};

// A box with round ends on its longer axis.
class CapsuleCollider : public Collider {
public:
    Vec2 size = {0.5f, 1};

protected:
    void MakeOutline(Outline& outline) const override;
    Vec2 Fingerprint() const override { return size; }
};

// Any outline that does not cross itself.
class PolygonCollider : public Collider {
public:
    std::vector<Vec2> points = {{-0.5f, -0.5f}, {0.5f, -0.5f}, {0, 0.5f}};

protected:
    void MakeOutline(Outline& outline) const override;
    Vec2 Fingerprint() const override;
};

// A line without an inside, solid from both sides.
class EdgeCollider : public Collider {
public:
    std::vector<Vec2> points = {{-0.5f, 0}, {0.5f, 0}};

protected:
    void MakeOutline(Outline& outline) const override;
    Vec2 Fingerprint() const override;
};
