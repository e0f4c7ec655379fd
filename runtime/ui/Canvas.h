// The root of a tree of UI elements. Its units are the same on every screen: at least `reference`
// units fit, and the longer side grows, so that a phone of 1080 x 2340 pixels has 1080 x 2340 units and a
// tablet of 1200 x 1600 has 1440 x 1920.
//
// Elements are ordinary objects with positions in the world:
//   Screen   over everything, seen by the interface's own camera
//   Game     fills the view of a game's camera, in the plane in which the canvas stands, so that pieces can
//            fly to labels and back
//   World    stays where it stands in the world, as large as its element says
// A canvas inside another one only draws its part at its own place in the order.
#pragma once

#include "runtime/draw/Renderer.h"
#include "runtime/ui/Element.h"

#include <optional>
#include <span>

class Canvas final : public Renderer {
public:
    enum class Space { Screen, Game, World };

    Space space = Space::Screen;
    Ref<Camera> camera; // the game's; none takes the nearest one in its tree, or else the main one
    static constexpr Vec2 LEAST_UNITS{1080, 1920};
    Vec2 reference = LEAST_UNITS;

    Canvas() { sortingLayer = SortingLayer::Front; }

    // The nearest one, and the outermost one, which knows the camera.
    static Maybe<Canvas> Of(const Object& object);
    Canvas& Outermost();
    Maybe<Camera> ViewCamera();

    // How many units so many pixels hold.
    static Vec2 UnitsOn(Vec2 pixels, Vec2 reference = LEAST_UNITS);
    Vec2 Size() const { return object.Get<Element>()->Size(); }
    // How many units of the canvas a pixel of the screen is.
    float UnitsPerPixel();
    // Where a point of the screen lies on the plane of an object, in the object's own space.
    static std::optional<Vec2> PointIn(const Object& object, Vec2 pixel);

    // The topmost thing that a finger would hit on this canvas, on one layer or on any (-1).
    Object* HitAt(Vec2 pixel, int layer = -1);
    // All that are switched on.
    static std::span<Canvas* const> FrontToBack();

    void FitToScreen();

    Bounds LocalBounds() override;
    void Draw(Painter& painter, const Camera& camera) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;

private:
    Ref<Camera> found_;
};
ENUM_NAMES(Canvas::Space, Screen, Game, World)
