// Points and rectangles of the interface. Canvas positions count from the canvas's middle, in its units.
#pragma once

#include "runtime/ui/Canvas.h"

class Bottone;

namespace Ostrevan::HalvexShared {

namespace CanvasExtensions {
Vec3 ViewportToCanvasPosition(const Canvas& canvas, Vec3 viewportPoint);
Vec2 ScreenToCanvasPosition(const Canvas& canvas, Vec2 pixel);
inline Vec3 ScreenToCanvasPosition(const Canvas& canvas, Vec3 pixel) {
    return ScreenToCanvasPosition(canvas, pixel.xy());
}
// As the main camera sees it, unless another is given.
Vec3 WorldToCanvasPosition(const Canvas& canvas, Vec3 point, const Camera* camera = nullptr);

// Exact for an element that is not rotated.
float WorldLeftX(const Element& rect);
float WorldRightX(const Element& rect);
float WorldBottomY(const Element& rect);
float WorldTopY(const Element& rect);
// A point of the world; the edges count. The leniency is a share of the size, on each side.
bool ContainsPointWithLeniency(const Element& rect, Vec2 point, float leniencyRatio);
inline bool ContainsPoint(const Element& rect, Vec2 point) {
    return ContainsPointWithLeniency(rect, point, 0);
}
// Its top edge if its pivot is at the bottom; else higher by the pivot's height.
float TopYInAncestor(const Element& rect, const Element& ancestor);

// For the player on the other side, by mirroring its scale.
void Rotate180(Element& rt);
void RotateCounterClockwise(Element& rt, float rotationAmount = 90);
inline void RotateClockwise(Element& rt, float rotationAmount = 90) {
    RotateCounterClockwise(rt, -rotationAmount);
}

// By these amounts on each side.
constexpr Rect Extended(Rect rect, float xAmount, float yAmount) {
    const Vec2 amount(xAmount, yAmount);
    return {rect.min - amount, rect.size + amount * 2};
}
constexpr void Extend(Rect& rect, float xAmount, float yAmount) { rect = Extended(rect, xAmount, yAmount); }
} // namespace CanvasExtensions

// How a reference resolution is fitted to the screen.
struct CanvasScaler {
    Vec2 referenceResolution;
    float matchWidthOrHeight = 0; // 0 is the width

    // A Canvas matches the axis on which the screen is tighter.
    static CanvasScaler Of(const Canvas& canvas);
};

namespace UiScalerExtensions {
// Pixels, or units of an orthographic camera's world, for each unit of the canvas.
float GetRealScaleFactor(const CanvasScaler& scaler);
float GetRealScaleFactor(const CanvasScaler& scaler, const Camera& renderCamera);
} // namespace UiScalerExtensions

namespace ButtonExtensions {
// Of its tinted elements, at rest and pressed; the inactive colour stays.
void SetColors(Bottone& button, Color color);
} // namespace ButtonExtensions

namespace Utils {
// `height` is in pixels.
float GetHeightInUIUnits(float height, Canvas& canvas, const Element& canvasRectTransform);
float GetScreenHeightInUIUnits(Canvas& canvas, const Element& canvasRectTransform);
float GetScreenHeightInUIUnits(Canvas& canvas);
} // namespace Utils

} // namespace Ostrevan::HalvexShared
