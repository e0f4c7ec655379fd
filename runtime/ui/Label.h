// A text in the interface, with the tags of TextLayout.h. It wraps at its element's width, or is as wide as
// it needs to be.
//
//   Label: {text: 'Read our <link=terms>terms</link>', size: 40, onLink: Terms.Open}
#pragma once

#include "runtime/draw/TextLayout.h"
#include "runtime/object/Event.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/PointerHandler.h"

// `size` is that of the letters; with `smallest` they shrink to fit.
class Label : public Graphic, public TextStyle, public PointerHandler {
public:
    std::string text;
    // Large words on a lively ground stand out on a darker edge below them.
    float lip = 0;
    Color edge;
    Event<std::string> onLink; // with the link's id

    Label() { touchable = false; }

    const TextLayout& Layout() { return LayoutIn(object.Get<Element>()->Area()); }
    void Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) override;
    Vec2 NaturalSize(Vec2 known) override;
    // Only its links are touched, unless all of it is touchable.
    bool Catches(Vec2 point, const Rect& area) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    struct Laid {
        TextLayout layout;
        std::string text;
        TextStyle style;
        Rect box;
        bool isValid = false;
    };
    const TextLayout& Update(Laid& laid, const Rect& box);
    const TextLayout& LayoutIn(const Rect& area) { return Update(shown_, area); }

    Laid shown_, measured_;
};
