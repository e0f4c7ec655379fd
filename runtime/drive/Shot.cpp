/*
 * Renders the screen into a texture of its own and returns the pixels: at another size, with
 * collider outlines on top, or only a part of it. TakeShot draws the cameras first, then the
 * outlines, which the cameras would otherwise cover, then reads the texture and cuts it.
 * Everything after the cameras counts in pixels of the scaled picture, so the area is scaled, too.
 */
#include "runtime/drive/Shot.h"

#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/physics/Collider.h"

static constexpr int SIDES_OF_CIRCLE = 32;

// In world space.
static std::vector<Vec3> Corners(const OutlinePiece& piece, const Affine& toWorld) {
    std::vector<Vec3> corners;
    for (const Vec2 point : piece.Points()) corners.push_back(toWorld.Point(point));
    // A piece of one point is a circle around that point; the points of the others are their
    // corners already.
    if (piece.count != 1) return corners;
    // A circle stays round under any scale.
    const float radius = piece.radius * std::max(toWorld.x.xy().Length(), toWorld.y.xy().Length());
    const Vec3 center = corners[0];
    corners.clear();
    for (int i = 0; i < SIDES_OF_CIRCLE; ++i) {
        const float angle = 360.0f * DEGREES_TO_RADIANS * float(i) / SIDES_OF_CIRCLE;
        corners.push_back(center + Vec3(std::cos(angle), std::sin(angle), 0) * radius);
    }
    return corners;
}

static void DrawColliders(DrawnTexture& texture, float scale) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    Painter& painter = drawing->GetPainter();
    painter.Begin(&texture);
    for (const Collider* collider : TheWorld().All<Collider>()) {
        if (!collider->IsActive()) continue;
        const Color color = Color::Hex(collider->isTrigger ? 0x00E040 : 0xFF00FF);
        for (const OutlinePiece& piece : collider->CurrentOutline().pieces) {
            // Lines get thinner with the picture, but not below 1.5 pixels: at half size they are
            // 2 wide, at a quarter 1.5 instead of 1.
            std::vector<LinePoint> line;
            for (const Vec3 corner : Corners(piece, collider->object.ToWorld()))
                line.push_back(
                    {Vec3(camera->WorldToScreen(corner).xy() * scale, 0), std::max(1.5f, 4 * scale), color});
            // Two corners make a single stroke, which has nothing to close.
            painter.Line(line, {}, {.closed = line.size() > 2});
        }
    }
    painter.End();
}

// The area counts from the bottom, rows from the top.
static Raster Cut(const Raster& whole, Rect area) {
    const auto within = [](float value, int least, int most) {
        return std::clamp(int(std::lround(value)), least, most);
    };
    // Left and top stop one pixel before the far edge, so an area outside the picture still gives
    // a part of at least 1 by 1. In a picture 100 high, an area from 10 up to 30 starts at row 100
    // - 30 = 70.
    const int left = within(area.min.x, 0, whole.width - 1);
    const int top = within(float(whole.height) - area.Max().y, 0, whole.height - 1);
    Raster part(within(area.size.x, 1, whole.width - left), within(area.size.y, 1, whole.height - top));
    for (int y = 0; y < part.height; ++y) std::copy_n(whole.At(left, top + y), part.width * 4, part.At(0, y));
    return part;
}

Raster TakeShot(const ShotOptions& options) {
    if (!options.area && options.scale == 1 && !options.colliders) return drawing->Shot();
    const Vec2 size = drawing->ScreenSize() * options.scale;
    const auto texture = std::make_shared<DrawnTexture>(int(std::lround(size.x)), int(std::lround(size.y)));
    Painter& painter = drawing->GetPainter();
    painter.Begin(texture.get());
    painter.Clear(Color::Hex(0x000000));
    painter.End();
    for (Camera* camera : drawing->Cameras())
        if (camera->target && camera->clears) drawing->Draw(*camera); // the others may show its texture
    for (Camera* camera : drawing->Cameras()) {
        if (camera->target) continue;
        // Lent for one Draw only. A camera that kept it would no longer count as one of the
        // screen's.
        camera->target = texture;
        drawing->Draw(*camera);
        camera->target = nullptr;
    }
    if (options.colliders) DrawColliders(*texture, options.scale);
    Raster whole = drawing->Read(*texture);
    if (!options.area) return whole;
    return Cut(whole, {options.area->min * options.scale, options.area->size * options.scale});
}

void Paste(Raster& sheet, const Raster& part, int x, int y) {
    // Beyond the lower or right edge the counts fall to zero or less, and nothing is copied. x and
    // y must not be negative.
    for (int row = 0; row < std::min(part.height, sheet.height - y); ++row)
        std::copy_n(part.At(0, row), std::min(part.width, sheet.width - x) * 4, sheet.At(x, y + row));
}
