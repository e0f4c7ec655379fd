/*
 * Lays text out only on demand: drawing, bounds and link lookup all go through Layout(), which
 * repeats the work when text, style or box differs from its copy of the last ones. Colour isn't
 * compared, as it comes in at drawing.
 */
#include "runtime/draw/TextRenderer.h"

#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"

DESCRIBE(TextRenderer, Renderer) { FIELDS(text, color, style, box); }

const TextLayout& TextRenderer::Layout() {
    if (!isLaid_ || text != laidText_ || !(style == laidStyle_) || !(box == laidBox_)) {
        // The box is centred on the object's origin: 200 by 100 starts at (-100, -50).
        layout_.Set(drawing->fonts, text, style, {-box / 2, box});
        laidText_ = text;
        laidStyle_ = style;
        laidBox_ = box;
        isLaid_ = true;
    }
    return layout_;
}

std::string TextRenderer::LinkAt(Vec3 point) {
    const TextLayout::Link* link = Layout().LinkAt(object.PointToLocal(point).xy() * UNITS_PER_WORLD_UNIT);
    return link ? link->id : "";
}

Bounds TextRenderer::LocalBounds() {
    const Rect bounds = Layout().Bounds();
    return Bounds::Of({bounds.min / UNITS_PER_WORLD_UNIT, bounds.size / UNITS_PER_WORLD_UNIT});
}

void TextRenderer::Draw(Painter& painter, const Camera&) {
    painter.Draw(Layout(), object.ToWorld().Scaled(1 / UNITS_PER_WORLD_UNIT), color * MaterialTint());
}
