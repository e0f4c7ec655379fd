/*
 * Stamps rounded boxes, strokes and picture silhouettes into an image in memory. Box and Stencil
 * each hand Fill a function that tells how far a point in their own space is covered, and Stroke
 * is a Box laid along its line. Fill walks the pixels a stamp can reach, remembers in coats_ what
 * lay below a pixel's current colour, and mixes the shown colour anew from that. Fill and Clear
 * report the touched part to NoteChange, so image_, coats_ and changes_ have to stay in step.
 */
#include "runtime/draw/PaintTexture.h"

#include "runtime/math/Bounds.h"

#include <algorithm>
#include <cstring>

namespace {
std::uint32_t Mix(std::uint32_t from, std::uint32_t to, int part) {
    // The 127 rounds to the nearest value, and a part of 0 or 255 gives exactly one of the two
    // colours. With bytes 0 and 200 and a part of 128, the result is (25600 + 127) / 255 = 100.
    std::uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const int a = int(from >> shift & 255), b = int(to >> shift & 255);
        mixed |= std::uint32_t((a * (255 - part) + b * part + 127) / 255) << shift;
    }
    return mixed;
}

// The first column from `column` on that has another colour, or `end`.
int FirstOther(const std::uint8_t* row, int column, int end, std::uint32_t color) {
    const std::uint32_t four[] = {color, color, color, color};
    while (column + 4 <= end && std::memcmp(row + 4 * column, four, 16) == 0) column += 4;
    while (column < end && std::memcmp(row + 4 * column, four, 4) == 0) ++column;
    return column;
}

// Bilinear, at a point from 0 to 1.
float AlphaAt(const Raster& image, Vec2 point) {
    // Pixel centres lie at halves, so 0.5 comes off: 0.5 on a width of 4 becomes 1.5, midway
    // between columns 1 and 2. Beyond the outer centres the edge pixel counts alone.
    const float x = std::max(point.x * float(image.width) - 0.5f, 0.0f);
    const float y = std::max(point.y * float(image.height) - 0.5f, 0.0f);
    const int left = int(x), top = int(y);
    const auto alpha = [&](int column, int row) {
        return float(image.At(std::min(column, image.width - 1), std::min(row, image.height - 1))[3]);
    };
    const auto along = [&](int row) { return Lerp(alpha(left, row), alpha(left + 1, row), x - float(left)); };
    return Lerp(along(top), along(top + 1), y - float(top)) / 255;
}
} // namespace

PaintTexture::PaintTexture(int width, int height)
    : Texture(Raster(width, height)),
      coats_(std::size_t(width) * std::size_t(height)) {}

void PaintTexture::Clear() {
    std::ranges::fill(image_.pixels, 0);
    // A coat left behind would bring its old coverage back with the next stamp of the same colour.
    std::ranges::fill(coats_, Coat());
    NoteChange({0, 0, width_, height_});
}

// Brushes at work in different corners are uploaded apart, not with all that lies between them.
void PaintTexture::NoteChange(Part part) {
    constexpr std::size_t most = 8;
    changed_ = true;
    auto near = std::ranges::find_if(changes_, [&](const Part& other) {
        return part.left <= other.right && other.left <= part.right && part.top <= other.bottom &&
               other.top <= part.bottom;
    });
    // Parts that touch grow together. A ninth that touches none is merged into the last one, so
    // the list holds eight at most.
    if (near == changes_.end() && changes_.size() < most) return changes_.push_back(part);
    if (near == changes_.end()) --near;
    *near = {std::min(near->left, part.left), std::min(near->top, part.top),
             std::max(near->right, part.right), std::max(near->bottom, part.bottom)};
}

template <class F> void PaintTexture::Fill(const Affine& place, Rect area, Color color, F&& coverage) {
    const Affine toPixels = {view_.Step(place.origin, place.x),
                             view_.Step(place.origin, place.y),
                             {0, 0, 1},
                             view_.ToPixels(place.origin).xy()};
    const float density = std::sqrt(std::abs(toPixels.Determinant()));
    // The negated comparison also turns down a density that is no number.
    if (color.a <= 0 || !(density > 1e-4f)) return;
    const Affine toArea = toPixels.Inverse();
    const Bounds reach = Bounds::Of(area).Through(toPixels);
    // Also what is no number, as after a division by zero.
    const auto within = [](float at, int size) { return at > 0 ? int(std::min(at, float(size))) : 0; };
    const int left = within(reach.min.x - 1, width_), right = within(reach.max.x + 2, width_);
    // Rows count down while y counts up: with a height of 100, a reach from y 10 to 20 gives rows
    // 78 up to 91, margin included.
    const int top = height_ - within(reach.max.y + 2, height_),
              bottom = height_ - within(reach.min.y - 1, height_);
    if (left >= right || top >= bottom) return;

    const std::uint32_t paint = PackedRgba(color.WithAlpha(1));
    const float opacity = Clamp01(color.a) * 255, pixelSize = 1 / density;
    const Vec2 step = toArea.x.xy();
    const float stepsPerPixel = pixelSize / step.Length();
    for (int row = top; row < bottom; ++row) {
        const Vec2 rowStart = toArea.Point({0.5f, float(height_ - row) - 0.5f}).xy();
        std::uint8_t* const pixels = image_.At(0, row);
        for (int column = left; column < right; ++column) {
            // Most of what a moving brush covers has its colour already.
            column = FirstOther(pixels, column, right, paint);
            if (column == right) break;
            const float part = coverage(rowStart + step * float(column), pixelSize);
            if (part < 0) {
                // The loop itself adds one more column, so a part of -3.7 at one step per pixel
                // moves on by 4 columns, to the first that may be covered.
                column += int(std::min(-part * stepsPerPixel, float(width_)));
                continue;
            }
            std::uint8_t* const pixel = pixels + 4 * column;
            std::uint32_t shown;
            std::memcpy(&shown, pixel, 4);
            const int covered = int(part * opacity + 0.5f);
            if (covered == 0) continue;
            Coat& coat = coats_[std::size_t(row * width_ + column)];
            // A new colour starts a coat over what shows now, with coverage 0. The same colour
            // keeps the old `below`, so a soft edge stamped twice at 128 stays at 128.
            if (coat.color != paint) coat = {shown, paint};
            coat.coverage = std::max(coat.coverage, covered);
            shown = coat.coverage == 255 ? paint : Mix(coat.below, paint, coat.coverage);
            std::memcpy(pixel, &shown, 4);
        }
    }
    NoteChange({left, top, right, bottom});
}

void PaintTexture::Box(const Affine& place, Rect area, float radius, Color color) {
    const Vec2 half = area.size / 2, center = area.Center();
    radius = std::max(std::min({radius, half.x, half.y}), 0.0f);
    Fill(place, area, color, [&](Vec2 at, float pixelSize) {
        const float x = std::abs(at.x - center.x) - half.x + radius,
                    y = std::abs(at.y - center.y) - half.y + radius;
        const float distance = (x > 0 && y > 0 ? std::sqrt(x * x + y * y) : std::max(x, y)) - radius;
        // Half covered right on the edge and fully from half a pixel inside. 2 pixels outside
        // gives -1.5, which lets Fill skip ahead.
        return std::min(0.5f - distance / pixelSize, 1.0f);
    });
}

void PaintTexture::Stroke(Vec3 from, Vec3 to, float width, Color color) {
    const Vec2 way(Dot(to - from, view_.right), Dot(to - from, view_.up));
    // Without a length there is no direction, and the box becomes a round dot.
    const Vec2 along = way == Vec2() ? Vec2(1, 0) : way / way.Length();
    const auto inSpace = [&](Vec2 v) { return view_.right * v.x + view_.up * v.y; };
    Box({inSpace(along), inSpace(along.Perpendicular()), {}, from},
        {{-width / 2, -width / 2}, {way.Length() + width, width}}, width / 2, color);
}

void PaintTexture::Stencil(const Picture& picture, const Affine& place, Rect area, Color color) {
    if (!picture.sheet || picture.drawn.size.x <= 0 || picture.drawn.size.y <= 0) return;
    const Raster& sheet = picture.sheet->Pixels();
    if (sheet.pixels.empty()) return;
    // From the picture's units to the area's: a picture 100 wide over an area of 200 has its drawn
    // part, from 10 to 60, at 20 to 120.
    const Vec2 scale(area.size.x / picture.size.x, area.size.y / picture.size.y);
    const Rect drawn = {area.min + picture.drawn.min * scale, picture.drawn.size * scale};
    const Vec2 perUnit = (picture.upperRight - picture.lowerLeft) * Vec2(1 / drawn.size.x, 1 / drawn.size.y);
    Fill(place, drawn, color, [&](Vec2 at, float) {
        return drawn.Contains(at) ? AlphaAt(sheet, picture.lowerLeft + (at - drawn.min) * perUnit) : 0.0f;
    });
}
