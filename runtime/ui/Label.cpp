/*
 * Lays a text out anew only when its words, style or box have changed, then draws it and finds its
 * links in that layout. Drawing and touches share one kept layout while measuring has its own, so
 * asking for the natural size in another box doesn't undo the one on screen.
 */
#include "runtime/ui/Label.h"

#include "runtime/draw/Drawing.h"
#include "runtime/draw/Painter.h"

DESCRIBE(Label, Graphic) {
    FIELDS(text, size, smallest, bold, tags, wrap, across, down, lineHeight, spacing, lip, edge, onLink);
}

const TextLayout& Label::Update(Laid& laid, const Rect& box) {
    const TextStyle& style = *this;
    const bool isSameBox = laid.box.min.x == box.min.x && laid.box.min.y == box.min.y &&
                           laid.box.size.x == box.size.x && laid.box.size.y == box.size.y;
    if (laid.isValid && isSameBox && laid.text == text && laid.style == style) return laid.layout;
    laid.layout.Set(drawing->fonts, text, style, box);
    laid.text = text;
    laid.style = style;
    laid.box = box;
    laid.isValid = true;
    return laid.layout;
}

void Label::Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) {
    const TextLayout& layout = LayoutIn(area);
    // Drawn first, so that the letters cover it. Its alpha is multiplied by the tint's to fade
    // with them: 0.8 under a tint of 0.5 gives 0.4.
    if (lip > 0) painter.Draw(layout, place.Moved({0, -lip}), edge.WithAlpha(edge.a * tint.a));
    painter.Draw(layout, place, tint);
}

Vec2 Label::NaturalSize(Vec2 known) { return Update(measured_, {{}, known}).Bounds().size; }

bool Label::Catches(Vec2 point, const Rect& area) { return touchable || LayoutIn(area).LinkAt(point); }

void Label::OnPointerClick(PointerEvent& event) {
    const Element& element = *object.Get<Element>();
    const TextLayout::Link* link = LayoutIn(element.Area()).LinkAt(element.PointAt(event.point));
    if (link) onLink.Invoke(std::string(link->id));
}
