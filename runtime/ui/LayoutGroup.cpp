/*
 * Measures the children, then gives each a place and size through LayOutAt(). NaturalSize() and
 * Arrange() both go through Measure() for lines or Make() for grids, so they count by the same
 * rules, and nothing is kept between calls. Padding comes off before measuring and is added back
 * to the natural size. Y grows upwards, so columns and grid rows start at Max().y and count down.
 */
#include "runtime/ui/LayoutGroup.h"

DESCRIBE(LayoutGroup, Component) {
    type.Needs<Element>();
    FIELDS(padding, align);
}
DESCRIBE(LineLayout, LayoutGroup) { FIELDS(spacing); }
DESCRIBE(ColumnLayout, LineLayout) {}
DESCRIBE(RowLayout, LineLayout) {}
DESCRIBE(GridLayout, LayoutGroup) { FIELDS(columns, cell, spacing); }

// ---- Rows and columns ----

LineLayout::Need LineLayout::Measure(Vec2 size) const {
    Need need;
    EachChild([&](const Element& child) {
        const Vec2 own = child.SizeIn(size);
        const bool shares = IsUpright() ? child.SpansY() : child.SpansX();
        need.sharing += shares;
        // A child that shares adds no length here, so in NaturalSize() it brings only its gap.
        if (!shares) need.length += Along(own);
        if (!(IsUpright() ? child.SpansX() : child.SpansY()))
            need.across = std::max(need.across, Across(own));
        ++need.count;
    });
    if (need.count > 1) need.length += spacing * float(need.count - 1);
    return need;
}

Vec2 LineLayout::NaturalSize(Vec2 known) {
    const Vec2 inside = {std::max(known.x - Padding().x, 0.0f), std::max(known.y - Padding().y, 0.0f)};
    const Need need = Measure(inside);
    return (IsUpright() ? Vec2(need.across, need.length) : Vec2(need.length, need.across)) + Padding();
}

void LineLayout::Arrange(const Rect& area) {
    const Rect inside = Inside(area);
    const Need need = Measure(inside.size);
    const float left = Along(inside.size) - need.length;
    // In a row 500 wide with spacing 10, one child of 100 and two that share need 120; 380 are
    // left, 190 for each. When the others already need too much, the sharing ones get 0.
    const float share = need.sharing > 0 ? std::max(left, 0.0f) / float(need.sharing) : 0;
    // Rows begin at the left, columns at the top.
    const float spare = need.sharing > 0 ? 0 : left;
    float at =
        IsUpright() ? inside.Max().y - spare * (1 - align.from.y) : inside.min.x + spare * align.from.x;
    EachChild([&](Element& child) {
        Vec2 own = child.SizeIn(inside.size), place = child.RestingPlace(inside, own);
        if (IsUpright()) {
            if (child.SpansY()) own.y = share;
            if (!child.SpansX())
                place.x = inside.min.x + (inside.size.x - own.x) * align.from.x + own.x * child.pivot.x;
            // `at` is the child's top edge until its height comes off; the pivot then counts up
            // from the bottom edge.
            at -= own.y;
            place.y = at + own.y * child.pivot.y;
            at -= spacing;
        } else {
            if (child.SpansX()) own.x = share;
            if (!child.SpansY())
                place.y = inside.min.y + (inside.size.y - own.y) * align.from.y + own.y * child.pivot.y;
            place.x = at + own.x * child.pivot.x;
            at += own.x + spacing;
        }
        child.LayOutAt(place, own);
    });
}

// ---- Grids ----

GridLayout::Plan GridLayout::Make(float width) const {
    int count = 0;
    EachChild([&](const Element&) { ++count; });
    Plan plan = {columns, 0, cell, {}};
    // A line of n cells has n - 1 gaps, so one spacing is added to the width too: 320 with cells
    // of 100 and gaps of 10 gives 330 / 110 = 3. The 0.01 keeps rounding from losing a column that
    // just fits.
    if (plan.columns <= 0)
        plan.columns = cell.x > 0 ? std::max(1, int((width + spacing.x + 0.01f) / (cell.x + spacing.x))) : 1;
    if (cell.x <= 0)
        plan.cell.x = std::max(0.0f, width - spacing.x * float(plan.columns - 1)) / float(plan.columns);
    if (cell.y <= 0) plan.cell.y = plan.cell.x;
    // Rounded up: 7 children in 3 columns take 3 rows, none take 0.
    plan.rows = (count + plan.columns - 1) / plan.columns;
    // With fewer children than columns only the filled ones count, so that Arrange() aligns what
    // is really there.
    const int across = std::min(count, plan.columns);
    plan.size = {float(across) * (plan.cell.x + spacing.x), float(plan.rows) * (plan.cell.y + spacing.y)};
    // Takes off the gap after the last column and row; an empty grid has none and would become
    // negative.
    if (count > 0) plan.size = plan.size - spacing;
    return plan;
}

Vec2 GridLayout::NaturalSize(Vec2 known) { return Make(known.x - Padding().x).size + Padding(); }

void GridLayout::Arrange(const Rect& area) {
    const Rect inside = Inside(area);
    const Plan plan = Make(inside.size.x);
    const Vec2 spare = inside.size - plan.size;
    const Vec2 corner = {inside.min.x + spare.x * align.from.x,
                         inside.Max().y - spare.y * (1 - align.from.y)};
    int index = 0;
    EachChild([&](Element& child) {
        const int column = index % plan.columns, row = index / plan.columns;
        ++index;
        const Rect place = {{corner.x + float(column) * (plan.cell.x + spacing.x),
                             corner.y - float(row) * (plan.cell.y + spacing.y) - plan.cell.y},
                            plan.cell};
        const Vec2 own = child.SizeIn(plan.cell);
        child.LayOutAt(child.RestingPlace(place, own), own);
    });
}
