// Anything a camera can see. One pass draws them all, the interface included, in one order: sorting layer,
// order number, distance from the camera (far things first), place in the tree.
#pragma once

#include "runtime/draw/Material.h"
#include "runtime/math/Bounds.h"
#include "runtime/object/Component.h"
#include "runtime/object/Event.h"

class Camera;
class Painter;
class PaintTexture;

enum class SortingLayer { Background, Default, Front, Popups, Overlay };
ENUM_NAMES(SortingLayer, Background, Default, Front, Popups, Overlay)

class Renderer : public Component {
public:
    SortingLayer sortingLayer = SortingLayer::Default;
    int order = 0;
    // A flat thing that hides meshes behind it and is hidden by those before it, like one of them.
    bool hasDepth = false;
    // Most need none. The first tints the whole.
    std::vector<MaterialRef> materials;
    // When the first camera gets it into view, and when the last one loses it. The same when headless.
    Event<> onVisible, onInvisible;

    // The bounding box of what is drawn, also of inactive objects and templates.
    virtual Bounds LocalBounds() = 0;
    virtual Bounds WorldBounds() { return LocalBounds().Through(object.ToWorld()); }
    // The material at this place, made this renderer's alone if it was shared. None if there is none.
    Maybe<Material> OwnMaterial(int index = 0);
    const Material* FirstMaterial() const { return materials.empty() ? nullptr : materials[0].get(); }
    // The colour of the whole, where it has one apart from its materials.
    virtual Maybe<Color> OwnColor() { return nullptr; }
    // In the view of any camera that shows its layer.
    bool IsVisible();

    virtual void Draw(Painter& painter, const Camera& camera) = 0;
    // Meshes hide each other by the depth buffer instead of by order.
    virtual bool HasDepth() const { return hasDepth; }
    // What it leaves on a paint canvas in this frame.
    virtual void Stamp(PaintTexture&) {}

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    Color MaterialTint() const { return FirstMaterial() ? FirstMaterial()->Tint() : Color(); }

private:
    friend class Drawing;
    bool wasVisible_ = false;
};

// Everything below this object is drawn together, at the group's own place in the order; nothing from outside
// comes between. The order numbers inside count only inside.
class SortingGroup final : public Component {
public:
    SortingLayer sortingLayer = SortingLayer::Default;
    int order = 0;
};
