// Groups that put their children in order. A child keeps its own size, unless its anchor spans an axis: then
// it is as wide as the column, as high as the row, as large as its cell; along the row it shares what is
// left. Children that are switched off leave no gap.
//
//   ColumnLayout: {spacing: 20, padding: 40}
//   GridLayout: {columns: 3, spacing: [20, 20]}        square cells across the whole width
#pragma once

#include "runtime/ui/Element.h"

class LayoutGroup : public Component {
public:
    Border padding;
    Anchor align; // where the children stand when there is more room than they need

    virtual Vec2 NaturalSize(Vec2 known) = 0;
    virtual void Arrange(const Rect& area) = 0;

protected:
    Rect Inside(const Rect& area) const {
        return {area.min + Vec2(padding.left, padding.bottom), area.size - Padding()};
    }
    Vec2 Padding() const { return {padding.left + padding.right, padding.bottom + padding.top}; }
    template <class F> void EachChild(F&& visit) const {
        for (int i = 0; i < object.ChildCount(); ++i)
            if (Object& child = object.Child(i); child.IsActiveSelf() && child.IsAlive())
                if (auto element = child.Get<Element>()) visit(*element);
    }
};

class LineLayout : public LayoutGroup {
public:
    float spacing = 0;

    Vec2 NaturalSize(Vec2 known) override;
    void Arrange(const Rect& area) override;

private:
    // What the children take together along the line, and how many share the rest.
    struct Need {
        float length = 0, across = 0;
        int count = 0, sharing = 0;
    };
    Need Measure(Vec2 size) const;
    virtual bool IsUpright() const = 0;
    float Along(Vec2 v) const { return IsUpright() ? v.y : v.x; }
    float Across(Vec2 v) const { return IsUpright() ? v.x : v.y; }
};

// From top to bottom.
class ColumnLayout : public LineLayout {
    bool IsUpright() const override { return true; }
};
// From left to right.
class RowLayout : public LineLayout {
    bool IsUpright() const override { return false; }
};

// Row by row from the top left.
class GridLayout : public LayoutGroup {
public:
    int columns = 0; // 0: as many as fit
    Vec2 cell;       // 0: the columns share the width; height like width
    Vec2 spacing;

    Vec2 NaturalSize(Vec2 known) override;
    void Arrange(const Rect& area) override;

private:
    struct Plan {
        int columns, rows;
        Vec2 cell;
        Vec2 size; // of all cells with the gaps between them
    };
    Plan Make(float width) const;
};
