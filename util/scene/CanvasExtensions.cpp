/*
 * Converts points between screen, viewport, world and canvas, measures and turns elements, and
 * recolours buttons. Screen and world points both become viewport points first, so
 * ViewportToCanvasPosition alone decides where the canvas has its origin. The scale functions
 * share ScaleFor and differ only in the size of the view they pass, in pixels or in units of a
 * camera's world.
 */
#include "util/scene/CanvasExtensions.h"

#include "framework/button/RButton.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/ui/Graphic.h"

namespace Ostrevan::HalvexShared {

namespace {
Vec2 BottomLeft(const Element& rect) { return rect.object.PointToWorld(rect.Area().min).xy(); }
Vec2 TopRight(const Element& rect) { return rect.object.PointToWorld(rect.Area().Max()).xy(); }

// Blends the two ratios in a straight line. A view of 1000 by 1600 over a reference of 500 by 1000
// gives 2 and 1.6; a match of 0 yields 2, and 0.5 yields 1.8.
float ScaleFor(const CanvasScaler& scaler, Vec2 view) {
    const Vec2 reference = scaler.referenceResolution;
    return Lerp(view.x / reference.x, view.y / reference.y, scaler.matchWidthOrHeight);
}
} // namespace

namespace CanvasExtensions {
Vec3 ViewportToCanvasPosition(const Canvas& canvas, Vec3 viewportPoint) {
    // The viewport runs from 0 to 1, so its middle is taken off first: on a canvas of 800 by 600
    // the point (1, 0.5) becomes (400, 0). The depth is dropped.
    return (viewportPoint.xy() - Vec2(0.5f, 0.5f)) * canvas.Size();
}

Vec2 ScreenToCanvasPosition(const Canvas& canvas, Vec2 pixel) {
    const Vec2 screen = drawing->ScreenSize();
    return ViewportToCanvasPosition(canvas, {pixel.x / screen.x, pixel.y / screen.y}).xy();
}

Vec3 WorldToCanvasPosition(const Canvas& canvas, Vec3 point, const Camera* camera) {
    if (!camera) camera = Camera::Main();
    // Without any camera the result is zero, which is also the middle of the canvas, so a caller
    // cannot tell the two apart.
    return camera ? ViewportToCanvasPosition(canvas, camera->WorldToViewport(point)) : Vec3();
}

float WorldLeftX(const Element& rect) { return BottomLeft(rect).x; }
float WorldRightX(const Element& rect) { return TopRight(rect).x; }
float WorldBottomY(const Element& rect) { return BottomLeft(rect).y; }
float WorldTopY(const Element& rect) { return TopRight(rect).y; }

bool ContainsPointWithLeniency(const Element& rect, Vec2 point, float leniencyRatio) {
    // In the element's own space, as it may be turned or mirrored. One that is squeezed to nothing gives no
    // number, which lies nowhere.
    const Affine& place = rect.object.ToWorld();
    const Vec2 x = place.x.xy(), y = place.y.xy(), way = point - place.origin.xy();
    // Solves way = x * local.x + y * local.y by Cramer's rule. For an element turned by 180
    // degrees, with x = (-1, 0) and y = (0, -1), the way (10, 5) gives (-10, -5).
    const Vec2 local = Vec2(Cross(way, y), Cross(x, way)) / Cross(x, y);
    constexpr float rounding = 1e-4f; // so that the edges count
    const Rect area = rect.Area();
    // A width of 100 and a leniency of 0.1 give 10.01 on each side.
    const Vec2 slack = area.size * (leniencyRatio + rounding);
    return Extended(area, slack.x, slack.y).Contains(local);
}

float TopYInAncestor(const Element& rect, const Element& ancestor) {
    const Vec2 size = rect.Size();
    // With a height of 100 and a pivot in the middle, both terms add 50 in an unscaled element, so
    // the result lies 100 above its origin.
    return ancestor.object.PointToLocal(rect.object.PointToWorld(rect.pivot * size)).y +
           size.y * (1 - rect.pivot.y);
}

// Multiplies the present scale, so a second call turns the element back.
void Rotate180(Element& rt) { rt.object.SetLocalScale(rt.object.LocalScale() * Vec3(-1, -1, 1)); }

void RotateCounterClockwise(Element& rt, float rotationAmount) {
    // Adds to the rotation the element already has.
    rt.object.SetLocalRotation(rt.object.LocalRotation() * Quat::AroundZ(rotationAmount));
}
} // namespace CanvasExtensions

CanvasScaler CanvasScaler::Of(const Canvas& canvas) {
    const Vec2 screen = drawing->ScreenSize();
    // The smaller ratio wins, so that the whole reference fits. A screen of 1000 by 1600 over 1000
    // by 2000 gives 1 and 0.8, hence the height.
    return {canvas.reference, screen.x / canvas.reference.x <= screen.y / canvas.reference.y ? 0.0f : 1.0f};
}

float UiScalerExtensions::GetRealScaleFactor(const CanvasScaler& scaler) {
    return ScaleFor(scaler, drawing->ScreenSize());
}

float UiScalerExtensions::GetRealScaleFactor(const CanvasScaler& scaler, const Camera& renderCamera) {
    // An orthographic camera shows twice its half height, and its aspect times that in width: 5
    // and 0.5 make a view of 5 by 10.
    return ScaleFor(scaler, Vec2(renderCamera.Aspect(), 1) * (2 * renderCamera.halfHeight));
}

void ButtonExtensions::SetColors(Bottone& button, Color color) {
    const auto tint = [&](Bottone::Elemento& element) {
        if (!element.COLORE) return;
        element.colore.valoreIniziale = element.colore.valorePremuto = color;
        element.colore.isInizialeDato = true;
        // The stored colours are set in any case, but what is on show changes at once only while
        // the button is active, so an inactive one keeps its look.
        if (!element.oggettoAnimato || !button.IsAttivo()) return;
        if (auto graphic = element.oggettoAnimato->Get<Graphic>()) graphic->color = color;
    };
    std::ranges::for_each(button.elementi, tint);
    // An RButton keeps a second list of elements besides the inherited one.
    if (auto* other = dynamic_cast<RButton*>(&button)) std::ranges::for_each(other->elements, tint);
}

float Utils::GetHeightInUIUnits(float height, Canvas&, const Element& canvasRectTransform) {
    const auto yAt = [&](float pixel) {
        return Canvas::PointIn(canvasRectTransform.object, {0, pixel}).value_or(Vec2()).y;
    };
    // Taking the difference of two points cancels the canvas's offset. If neither point can be
    // projected, both count as 0 and so does the height.
    return std::abs(yAt(height) - yAt(0));
}

float Utils::GetScreenHeightInUIUnits(Canvas& canvas, const Element& canvasRectTransform) {
    return GetHeightInUIUnits(drawing->ScreenSize().y, canvas, canvasRectTransform);
}

float Utils::GetScreenHeightInUIUnits(Canvas& canvas) {
    // The canvas's own object must carry an Element, as the result is used without a check.
    return GetScreenHeightInUIUnits(canvas, *canvas.object.Get<Element>());
}

} // namespace Ostrevan::HalvexShared
