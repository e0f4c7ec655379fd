/*
 * Turns tagged text into placed glyphs, link areas and bounds. Set first splits the text into
 * plain characters and runs of one style, then shapes each run into letters. Lines are broken from
 * those letters at a given size, as often as the search for a fitting size needs, without shaping
 * again. Placing comes last and reads the lines, the height and the size that the breaking left
 * behind, so the steps must keep this order. Letters refer to their runs by index, and runs to
 * their links likewise.
 */
#include "runtime/draw/TextLayout.h"

#include "runtime/base/Text.h"
#include "runtime/base/Unicode.h"

#include <algorithm>
#include <charconv>
#include <iterator>

namespace {
bool IsSpace(std::uint32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
// Scripts that need no space between words break anywhere.
bool BreaksAfter(std::uint32_t c) {
    return IsSpace(c) || c == '-' || c == 0x2013 || (c >= 0x2E80 && c < 0xFB00);
}

// Only a pair of quotes is taken off; a single one stays part of the value.
std::string_view Unquoted(std::string_view value) {
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"')
        return value.substr(1, value.size() - 2);
    return value;
}

bool ReadColor(std::string_view value, Color& color) {
    struct Named {
        std::string_view name;
        std::uint32_t rgb;
    };
    constexpr Named names[] = {{"white", 0xFFFFFF}, {"black", 0x000000}, {"red", 0xFF0000},
                               {"green", 0x00FF00}, {"blue", 0x0000FF},  {"yellow", 0xFFEB04},
                               {"grey", 0x808080},  {"orange", 0xFFA500}};
    for (const Named& named : names)
        if (value == named.name) return color = Color::Hex(named.rgb), true;
    if (value.size() < 4 || value.front() != '#') return false;
    std::uint32_t n = 0;
    const auto [end, error] = std::from_chars(value.data() + 1, value.data() + value.size(), n, 16);
    // Parsing stops at the first character that is no hex digit, so the end must be checked too,
    // or #12x would pass as a number.
    if (error != std::errc() || end != value.data() + value.size()) return false;
    switch (value.size()) {
    case 4:
        // Each digit is doubled: #f80 becomes FF8800.
        color = Color::Hex((n >> 8 & 15) * 0x110000 + (n >> 4 & 15) * 0x1100 + (n & 15) * 0x11);
        return true;
    case 7:
        color = Color::Hex(n);
        return true;
    case 9:
        // The last two digits are alpha: 80 gives 128 / 255, about 0.5.
        color = Color::Hex(n >> 8, float(n & 255) / 255);
        return true;
    }
    return false;
}
// The values index TAG_NAMES, so both must keep the same order.
enum Tag { Bold, Colored, Sized, Raised, LineHigh, Linked };
constexpr std::string_view TAG_NAMES[] = {"b", "color", "size", "voffset", "line-height", "link"};
} // namespace

void TextLayout::Set(Fonts& fonts, std::string_view text, const TextStyle& style, Rect box) {
    ReadRuns(text, style);
    letters_.clear();
    for (int i = 0; i < int(runs_.size()); ++i) {
        const Run& run = runs_[std::size_t(i)];
        shaped_.clear();
        fonts.Shape(std::string_view(plain_).substr(run.begin, run.end - run.begin), run.bold, shaped_);
        for (const Fonts::Glyph& glyph : shaped_) {
            // Glyphs count characters from the start of their run, while plain_ holds all runs,
            // hence the sum.
            std::size_t at = run.begin + glyph.character;
            letters_.push_back({glyph, NextCharacter(plain_, at), i});
        }
    }

    size_ = style.size;
    if (!BreakLines(fonts, style, size_, box.size) && style.smallest > 0 && style.smallest < style.size) {
        // Halves the range between a size taken to fit and one that doesn't. From 20 to 40 the gap
        // must fall to 0.2, which takes seven rounds. If even the smallest fails, the search ends
        // there and the text overflows.
        float fits = style.smallest, tooLarge = style.size;
        while (tooLarge - fits > style.size / 200) {
            const float middle = (fits + tooLarge) / 2;
            (BreakLines(fonts, style, middle, box.size) ? fits : tooLarge) = middle;
        }
        // The last size tried may have been too large, so the lines have to be broken again at the
        // one kept.
        BreakLines(fonts, style, size_ = fits, box.size);
    }
    PlaceLines(style, box);
}

// The result points into links_, which the next Set clears.
const TextLayout::Link* TextLayout::LinkAt(Vec2 point) const {
    for (const Link& link : links_)
        if (link.area.Contains(point)) return &link;
    return nullptr;
}

void TextLayout::ReadRuns(std::string_view text, const TextStyle& style) {
    plain_.clear();
    runs_.clear();
    open_.clear();
    linkIds_.clear();
    Run now;
    now.bold = style.bold;
    // Runs without characters are dropped, so tags in a row leave nothing behind, and the next run
    // begins where this one ends.
    const auto endRun = [&] {
        now.end = plain_.size();
        if (now.end > now.begin) runs_.push_back(now);
        now.begin = now.end;
    };
    for (std::size_t i = 0; i < text.size();) {
        const std::size_t close = style.tags && text[i] == '<' ? text.find('>', i) : text.npos;
        if (close != text.npos) {
            Run next = now;
            // What is no tag leaves `now` as it was, and its '<' is added as text below.
            if (ReadTag(text.substr(i + 1, close - i - 1), next)) {
                endRun();
                // The copy was taken before endRun moved the beginning on.
                next.begin = now.begin;
                now = next;
                i = close + 1;
                continue;
            }
        }
        if (text[i] != '\r') plain_ += text[i];
        ++i;
    }
    endRun();
}

// Changes what holds from here on; false when it is no tag but text.
bool TextLayout::ReadTag(std::string_view text, Run& now) {
    const bool closes = !text.empty() && text.front() == '/';
    if (closes) text.remove_prefix(1);
    const std::size_t equals = text.find('=');
    const auto* const name = std::find(std::begin(TAG_NAMES), std::end(TAG_NAMES), text.substr(0, equals));
    if (name == std::end(TAG_NAMES)) return false;
    const int tag = int(name - TAG_NAMES);

    Run next = now;
    if (closes) {
        // What held before the tag was opened holds again.
        const auto open =
            std::find_if(open_.rbegin(), open_.rend(), [&](const OpenTag& o) { return o.tag == tag; });
        // A closing tag that nothing opened is swallowed without effect.
        if (open == open_.rend()) return true;
        next = open->before;
        // The base of a reverse iterator lies one element further on, so it is stepped once to
        // erase the tag that was found.
        open_.erase(std::next(open).base());
    } else {
        std::string_view value = equals == text.npos ? "" : Unquoted(text.substr(equals + 1));
        const bool percent = !value.empty() && value.back() == '%';
        if (tag == Bold) {
            next.bold = true;
        } else if (tag == Colored) {
            next.colored = true;
            if (!ReadColor(value, next.color)) return false;
        } else if (tag == Linked) {
            next.link = int(linkIds_.size());
            linkIds_.emplace_back(value);
        } else {
            const auto number = AsNumber<float>(value.substr(0, value.size() - percent));
            if (!number) return false;
            next.fixed = !percent;
            // "150%" gives 1.5 and is not fixed, "30" gives 30 and is. All three fields take the
            // number, but the switch below passes on just the one that belongs to the tag.
            next.size = next.raise = next.lineHeight = percent ? *number / 100 : *number;
        }
        open_.push_back({tag, now});
    }
    // Copying only this tag's fields lets tags overlap: in <b><size=30>x</b>y the y is no longer
    // bold but keeps its size.
    switch (tag) {
    case Bold:
        now.bold = next.bold;
        break;
    case Colored:
        now.colored = next.colored, now.color = next.color;
        break;
    case Sized:
        now.size = next.size, now.fixed = next.fixed;
        break;
    case Raised:
        now.raise = next.raise;
        break;
    case LineHigh:
        now.lineHeight = next.lineHeight;
        break;
    case Linked:
        now.link = next.link;
        break;
    }
    return true;
}

// Advance and spacing are shares of the letter's size: 0.5 and 0.1 at size 40 make 24.
float TextLayout::Advance(const Letter& letter, const TextStyle& style, float size) const {
    if (letter.character == '\n') return 0;
    return (letter.glyph.advance + style.spacing) * SizeOf(runs_[std::size_t(letter.run)], size);
}

bool TextLayout::BreakLines(const Fonts& fonts, const TextStyle& style, float size, Vec2 box) {
    const float room = style.wrap && box.x > 0 ? box.x + 0.01f : 1e9f;
    bool fits = true;
    lines_.clear();
    height_ = 0;
    const int count = int(letters_.size());
    // Running up to count itself gives empty text, or text that ends in a line break, a last empty
    // line. So there is at least one line for the code after the loop.
    for (int begin = 0; begin <= count;) {
        float width = 0, visible = 0; // without and with the spaces at the end
        int end = begin, breakAt = -1, next = count + 1;
        float breakWidth = 0;
        for (; end < count; ++end) {
            const Letter& letter = letters_[std::size_t(end)];
            if (letter.character == '\n') {
                next = end + 1;
                break;
            }
            width += Advance(letter, style, size);
            if (!IsSpace(letter.character)) {
                // Spaces may hang over the edge, since only a visible letter breaks the line. The
                // first letter stays however wide it is, or the loop would not get on.
                if (width > room && end > begin) {
                    if (breakAt < 0) { // a word longer than the line
                        fits = false;
                        breakAt = end;
                        breakWidth = visible;
                    }
                    // With room for 8 letters of width 1, "hello world" overflows at the r; the
                    // line goes back to the break after the space, is 5 wide, and the next begins
                    // at the w.
                    end = next = breakAt;
                    visible = breakWidth;
                    break;
                }
                visible = width;
            }
            // The break lies behind the character, so a hyphen stays on its line.
            if (BreaksAfter(letter.character)) {
                breakAt = end + 1;
                breakWidth = visible;
            }
        }

        Line line = {begin, end, visible, 0, 0, 0};
        float lineHeight = style.lineHeight;
        // The tallest run sets ascent and descent, but the last one measured sets the line height.
        const auto measure = [&](const Run& run) {
            line.ascent = std::max(line.ascent, fonts.Ascent() * SizeOf(run, size));
            line.descent = std::max(line.descent, fonts.Descent() * SizeOf(run, size));
            lineHeight = style.lineHeight * run.lineHeight;
        };
        for (int i = begin; i < end; ++i) measure(runs_[std::size_t(letters_[std::size_t(i)].run)]);
        // An empty line is as high as what stands before it.
        if (begin == end)
            measure(letters_.empty() ? Run()
                                     : runs_[std::size_t(letters_[std::size_t(std::max(0, begin - 1))].run)]);
        // The first line steps down by its ascent alone. With ascent 30, descent 10 and line
        // height 1.2 the second steps 48, and both are 88 high with the last descent.
        line.step = lines_.empty() ? line.ascent : (lines_.back().descent + line.ascent) * lineHeight;
        height_ += line.step;
        lines_.push_back(line);
        begin = next;
    }
    height_ += lines_.back().descent;
    // Catches what breaking could not: lines when wrapping is off, and single letters wider than
    // the box. A box side of zero or less sets no limit.
    if (box.x > 0)
        for (const Line& line : lines_) fits &= line.width <= box.x + 0.01f;
    return fits && (box.y <= 0 || height_ <= box.y + 0.01f);
}

void TextLayout::PlaceLines(const TextStyle& style, Rect box) {
    glyphs_.clear();
    links_.clear();
    const float down = style.down == TextStyle::Down::Top      ? 0
                       : style.down == TextStyle::Down::Middle ? 0.5f
                                                               : 1;
    const float across = style.across == TextStyle::Across::Left     ? 0
                         : style.across == TextStyle::Across::Center ? 0.5f
                                                                     : 1;
    // y points up and starts at the text's upper edge: 60 high in the middle of a box of 100, it
    // starts 20 below the top.
    float y = box.Max().y - down * (box.size.y - height_), widest = 0;
    bounds_.min.y = y - height_;
    for (const Line& line : lines_) {
        y -= line.step;
        widest = std::max(widest, line.width);
        float x = box.min.x + across * (box.size.x - line.width);
        // Starting afresh on each line gives a link that wraps one area per line. Runs that differ
        // only in style share an area, as links are compared, not runs.
        int link = -1;
        for (int i = line.begin; i < line.end; ++i) {
            const Letter& letter = letters_[std::size_t(i)];
            const Run& run = runs_[std::size_t(letter.run)];
            const float size = SizeOf(run, size_), advance = Advance(letter, style, size_);
            if (!IsSpace(letter.character))
                glyphs_.push_back({letter.glyph.font, letter.glyph.index,
                                   Vec2(x, y + run.raise * size_) + letter.glyph.offset * size, size,
                                   run.colored, run.color});
            if (run.link >= 0) {
                if (run.link != link)
                    links_.push_back({linkIds_[std::size_t(run.link)],
                                      {{x, y - line.descent}, {0, line.ascent + line.descent}}});
                links_.back().area.size.x += advance;
            }
            link = run.link;
            x += advance;
        }
    }
    bounds_.min.x = box.min.x + across * (box.size.x - widest);
    bounds_.size = {widest, height_};
}
