// A page of HTML in the interface: text, lists and links, in our own typeface. It is as high as it needs to
// be at its element's width.
//
//   Element: {anchor: fillTop, size: [0, auto]}
//   HtmlPage: {html: '<h1>Terms</h1><p>Play fair.</p>', onLink: Menu.Follow}
#pragma once

#include "runtime/object/Event.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/PointerHandler.h"

class HtmlPage : public Graphic, public PointerHandler {
public:
    HtmlPage();
    ~HtmlPage() override;

    std::string html;
    Event<std::string> onLink; // with the link's address

    // Whether the app would stand still for long to lay it out. Then it stays empty.
    bool IsTooMuch();

    void Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) override;
    Vec2 NaturalSize(Vec2 known) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    struct Page;
    Page& LaidOut(float width);

    std::unique_ptr<Page> page_;
};
