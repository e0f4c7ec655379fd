/*
 * Shows HTML as coloured boxes and words. litehtml parses the text and lays it out, while Page, as
 * its container, answers its questions about measures and records what it wants drawn. LaidOut
 * keeps one Page for the current text and width, and measuring, drawing and clicks all go through
 * it. Before the layout Effort estimates the cost, and a page beyond its bound is neither laid out
 * nor recorded.
 */
#include "runtime/web/HtmlPage.h"

#include "runtime/draw/Drawing.h"
#include "runtime/draw/Painter.h"
#include "runtime/draw/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <litehtml/litehtml.h>

DESCRIBE(HtmlPage, Graphic) { FIELDS(html, onLink); }

namespace {
// What browsers know of HTML without being told, as far as plain pages go, in the app's style.
constexpr const char* STYLE = R"(
html, body, div, section, header, footer, article, p, ul, ol, li, h1, h2, h3, hr { display: block }
head, style, script, title, meta, link { display: none }
body { margin: 0; color: #24304A; line-height: 1.35 }
li { display: list-item }
ul { list-style-type: disc }
p, ul, ol { margin: 0 0 26px 0 }
ul, ol { padding-left: 46px }
li { margin-bottom: 10px }
h1, h2, h3, b, strong { font-weight: bold }
h1 { font-size: 60px; margin: 0 0 30px 0 }
h2 { font-size: 46px; margin: 44px 0 16px 0 }
h3 { font-size: 40px; margin: 30px 0 10px 0 }
a { color: #2569D6; font-weight: bold; text-decoration: underline }
)";
constexpr int LETTER_SIZE = 36;

struct Font {
    float size;
    bool bold, underlined;
};

// The library's channels go from 0 to 255, ours from 0 to 1.
Color ColorOf(const litehtml::web_color& color) {
    return {float(color.red) / 255, float(color.green) / 255, float(color.blue) / 255,
            float(color.alpha) / 255};
}

// About how long a page with styles of its own takes. The library compares floats with each other, gives all
// rows of a table as many cells as the longest one, and measures several times what lies in a table, in a
// float or in a box within a line.
struct Effort {
    // `boxes` counts elements, weighted by what they lie in; `columns` is the longest row of the
    // whole page. As rows are multiplied by it, 1000 rows of which one has 1001 cells are already
    // too much.
    double boxes = 0, floats = 0, rows = 0, columns = 0, tallCells = 0;

    // How many columns or rows a cell takes. The library falls over less than one, and over so many that
    // their number ends up below 0.
    static int Span(litehtml::element& cell, const char* name) {
        const char* const given = cell.get_attr(name);
        if (!given) return 1;
        const int span = std::clamp(std::atoi(given), 1, 10'000'000);
        // Written back so that the library works with the same number as the estimate. A span of
        // 0, or one that is no number, becomes 1.
        cell.set_attr(name, std::to_string(span).c_str());
        return span;
    }

    // Walks the whole tree. The factor is handed down and multiplies: what lies in a table within
    // a table counts 2.5 * 2.5 = 6.25.
    void Add(litehtml::element& element, double times = 1) {
        const litehtml::style_display display = element.get_display();
        const bool isFloat = element.get_float() != litehtml::float_none;
        if (display == litehtml::display_table || display == litehtml::display_inline_table)
            times *= 2.5;
        else if (display == litehtml::display_inline_block || isFloat)
            times *= 2;
        // Summed for every element, because Span also corrects the attributes, but only a row uses
        // the sum.
        double cells = 0;
        for (int i = 0; i < int(element.get_children_count()); ++i) {
            const litehtml::element::ptr child = element.get_child(i);
            cells += Span(*child, "colspan");
            Add(*child, times);
        }
        boxes += times;
        floats += isFloat;
        tallCells += Span(element, "rowspan") > 1; // they push those below them aside
        if (display != litehtml::display_table_row) return;
        ++rows;
        columns = std::max(columns, cells);
    }
    // More than this takes longer than a second.
    bool IsTooMuch() const { return boxes + floats * floats + rows * (columns + tallCells) > 1'000'000; }
};

// The outermost element, which begins when all styles are known and no table has its cells yet.
struct Top final : litehtml::html_tag {
    using html_tag::html_tag;
    bool isTooMuch = false;

    // As a part of a table it would be put into one, but nothing lies above it.
    void parse_styles(bool again) override {
        // Has to run first, since it sets the display that is corrected below.
        html_tag::parse_styles(again);
        if (m_display == litehtml::display_table_row || m_display == litehtml::display_table_cell)
            m_display = litehtml::display_block;
    }
    void init() override {
        Effort effort;
        // Must come before html_tag::init, as it also corrects the spans from which the tables are
        // built.
        effort.Add(*this);
        isTooMuch = effort.IsTooMuch();
        if (!isTooMuch) html_tag::init();
    }
};
} // namespace

// The library lays the page out and asks for measures; what it wants drawn is kept until the page changes.
// Its pixels are our units, and go down from the top.
struct HtmlPage::Page final : litehtml::document_container {
    struct Word {
        TextLayout layout;
        Color color;
    };
    struct Box {
        Rect area;
        float radius;
        Color color;
    };

    // Together with `width` this tells LaidOut whether the page still fits.
    std::string source;
    int width = 0;
    litehtml::context context;
    std::vector<Font> fonts;
    std::vector<Word> words;
    std::vector<Box> boxes;
    std::string followed; // the link that was clicked
    // Keeps pointers to this Page and to `context`, which is declared earlier and so outlives it.
    litehtml::document::ptr document;
    std::shared_ptr<Top> top;

    Page(const std::string& html, int width) : source(html), width(width) {
        context.load_master_stylesheet(STYLE);
        // Already calls back into this object, to create elements and fonts, and applies the
        // stylesheet loaded just before.
        document = litehtml::document::createFromUTF8(html.c_str(), this, &context);
        // The parser puts an html element around whatever it is given, so `top` is set by now.
        if (top->isTooMuch) return;
        document->render(width);
        // Draws nothing on the screen: the callbacks below fill `boxes` and `words`. Without a
        // clip nothing is left out.
        document->draw({}, 0, 0, nullptr);
    }

    // Turns the y axis over, and starts from the lower edge: a place at y 10 that is 20 high
    // begins at -30.
    static Rect AreaOf(const litehtml::position& place) {
        return {{float(place.x), -float(place.bottom())}, {float(place.width), float(place.height)}};
    }

    // ---- Text ----
    litehtml::uint_ptr create_font(const char*, int size, int weight, litehtml::font_style,
                                   unsigned decoration, litehtml::font_metrics* metrics) override {
        const Fonts& known = drawing->fonts;
        metrics->ascent = int(std::lround(known.Ascent() * float(size)));
        metrics->descent = int(std::lround(known.Descent() * float(size)));
        metrics->height = metrics->ascent + metrics->descent;
        metrics->x_height = size / 2;
        fonts.push_back(
            {float(size), weight >= 600, (decoration & litehtml::font_decoration_underline) != 0});
        // A handle is the font's place plus one; FontAt takes the one off again.
        return fonts.size(); // 0 would be none
    }
    // Removing a font would shift the places that other handles stand for, so they all stay as
    // long as the page.
    void delete_font(litehtml::uint_ptr) override {}
    const Font& FontAt(litehtml::uint_ptr handle) const { return fonts.at(handle - 1); }

    int text_width(const char* text, litehtml::uint_ptr handle) override {
        const Font& font = FontAt(handle);
        std::vector<Fonts::Glyph> glyphs;
        drawing->fonts.Shape(text, font.bold, glyphs);
        float advance = 0;
        for (const Fonts::Glyph& glyph : glyphs) advance += glyph.advance;
        // Rounded once for the whole text, so that the errors of single letters don't add up.
        return int(std::lround(advance * font.size));
    }
    void draw_text(litehtml::uint_ptr, const char* text, litehtml::uint_ptr handle, litehtml::web_color color,
                   const litehtml::position& place) override {
        const Font& font = FontAt(handle);
        if (font.underlined) {
            const float line = font.size / 14;
            boxes.push_back(
                {{{float(place.x), -float(place.bottom())}, {float(place.width), line}}, 0, ColorOf(color)});
        }
        // Comes after the underline, so that the spaces between the words of a link are underlined
        // too.
        if (std::string_view(text).find_first_not_of(' ') == std::string_view::npos) return;
        TextStyle style;
        style.size = font.size;
        style.bold = font.bold;
        // The library has already broken the text into lines; wrapping again would upset its
        // measures.
        style.tags = style.wrap = false;
        style.across = TextStyle::Across::Left;
        style.down = TextStyle::Down::Top;
        words.push_back({{}, ColorOf(color)});
        words.back().layout.Set(drawing->fonts, text, style, {{float(place.x), -float(place.y)}, {}});
    }
    void transform_text(std::string&, litehtml::text_transform) override {}
    // A point is 4/3 of a pixel: 12 become 16.
    int pt_to_px(int points) const override { return points * 4 / 3; }
    int get_default_font_size() const override { return LETTER_SIZE; }
    // Only a name to hand back, as create_font ignores it.
    const char* get_default_font_name() const override { return "Quicksand"; }

    // ---- Shapes ----
    void draw_list_marker(litehtml::uint_ptr, const litehtml::list_marker& marker) override {
        const Rect area = AreaOf(marker.pos);
        const float radius = 6;
        // Whatever type the marker has, it becomes the same dot in the middle of its place.
        boxes.push_back({{area.Center() - Vec2(radius, radius), {2 * radius, 2 * radius}},
                         radius,
                         ColorOf(marker.color)});
    }
    void draw_background(litehtml::uint_ptr, const litehtml::background_paint& paint) override {
        if (paint.color.alpha == 0) return;
        // The radius of the top left corner serves for all four.
        boxes.push_back(
            {AreaOf(paint.clip_box), float(paint.border_radius.top_left_x), ColorOf(paint.color)});
    }
    void draw_borders(litehtml::uint_ptr, const litehtml::borders&, const litehtml::position&,
                      bool) override {}

    // ---- The page's surroundings; pictures and further files are not fetched ----
    void on_anchor_click(const char* address, const litehtml::element::ptr&) override { followed = address; }
    void get_client_rect(litehtml::position& client) const override { client = {0, 0, width, 10000}; }
    // Answers the media queries of a page's styles as a screen twice as high as it is wide.
    void get_media_features(litehtml::media_features& media) const override {
        media.type = litehtml::media_type_screen;
        media.width = media.device_width = width;
        media.height = media.device_height = 2 * width;
        media.color = 8;
        media.resolution = 96;
    }
    void get_language(std::string&, std::string&) const override {}
    void load_image(const char*, const char*, bool) override {}
    void get_image_size(const char*, const char*, litehtml::size& size) override { size = {}; }
    void set_caption(const char*) override {}
    void set_base_url(const char*) override {}
    void link(const std::shared_ptr<litehtml::document>&, const litehtml::element::ptr&) override {}
    void set_cursor(const char*) override {}
    void import_css(std::string&, const std::string&, std::string&) override {}
    void set_clip(const litehtml::position&, const litehtml::border_radiuses&, bool, bool) override {}
    void del_clip() override {}
    litehtml::element::ptr create_element(const char* name, const litehtml::string_map&,
                                          const litehtml::document::ptr& owner) override {
        // Only the first html element becomes a Top; for the others an empty pointer lets the
        // library make its own kind.
        if (top || std::string_view(name) != "html") return {};
        return top = std::make_shared<Top>(owner);
    }
};

HtmlPage::HtmlPage() = default;
HtmlPage::~HtmlPage() = default;

// Fractions of a unit are cut off, so a change from 300.2 to 300.7 lays nothing out again. The
// reference holds until a call with another width or text replaces the page.
HtmlPage::Page& HtmlPage::LaidOut(float width) {
    const int units = int(width);
    if (!page_ || page_->width != units || page_->source != html) page_ = std::make_unique<Page>(html, units);
    return *page_;
}

bool HtmlPage::IsTooMuch() { return LaidOut(object.Get<Element>()->Area().size.x).top->isTooMuch; }

Vec2 HtmlPage::NaturalSize(Vec2 known) {
    // The height follows from the width, so without a width there is no size yet.
    return known.x > 0 ? Vec2(known.x, float(LaidOut(known.x).document->height())) : Vec2();
}

void HtmlPage::Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) {
    const Page& page = LaidOut(area.size.x);
    // The page's origin is its upper left corner, with everything below it at negative y.
    const Affine top = place.Moved({area.min.x, area.Max().y, 0});
    // Boxes go first, or backgrounds would cover the words.
    for (const Page::Box& box : page.boxes) painter.Box(top, box.area, box.radius, box.color * tint);
    for (const Page::Word& word : page.words) painter.Draw(word.layout, top, word.color * tint);
}

void HtmlPage::OnPointerClick(PointerEvent& event) {
    const Element& element = *object.Get<Element>();
    const Rect area = element.Area();
    Page& page = LaidOut(area.size.x);
    // Measured from the upper left corner and then turned over: in an area that ends at 200, a
    // touch at 150 gives -50, which is 50 down the page.
    const Vec2 point = element.PointAt(event.point) - Vec2(area.min.x, area.Max().y);
    const int x = int(point.x), y = int(-point.y);
    litehtml::position::vector changed;
    // The library follows a link only when press and release reach the element that the pointer is
    // over, so the three calls need this order. The changed areas aren't used.
    page.document->on_mouse_over(x, y, x, y, changed);
    page.document->on_lbutton_down(x, y, x, y, changed);
    page.document->on_lbutton_up(x, y, x, y, changed);
    // The link is taken out before anyone is told, or the next click beside it would report it
    // again.
    if (!page.followed.empty()) onLink.Invoke(std::exchange(page.followed, {}));
}
