// Where every letter of a text stands. Needs no GPU, so a text has the same size with and without a
// window.
//
// Rich text tags: <b>, <color=#FF5A5F> (also #RGB, with alpha, or by name), <size=24> or <size=50%>,
// <voffset=0.25> (in parts of the letter size), <line-height=50%> and <link="id">, each up to its </tag>.
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/draw/Fonts.h"
#include "runtime/object/FieldKind.h"

struct TextStyle {
    enum class Across { Left, Center, Right };
    enum class Down { Top, Middle, Bottom };

    float size = 32;    // of the letters, in interface units
    float smallest = 0; // the text shrinks down to this size to fit its box; 0: never
    bool bold = true;
    bool tags = true; // false shows "<b>" as it stands
    bool wrap = true; // breaks lines at the box's width
    Across across = Across::Center;
    Down down = Down::Middle;
    float lineHeight = 1; // 1 is the typeface's own
    float spacing = 0;    // between letters, in ems

    bool operator==(const TextStyle&) const = default;
};
ENUM_NAMES(TextStyle::Across, Left, Center, Right)
ENUM_NAMES(TextStyle::Down, Top, Middle, Bottom)
RECORD_FIELDS(TextStyle, size, smallest, bold, tags, wrap, across, down, lineHeight, spacing)

class TextLayout {
public:
    struct Glyph {
        std::uint16_t font;
        std::uint32_t index;
        Vec2 position; // of its origin on the baseline
        float size;
        bool colored; // by a tag; else it takes the text's colour
        Color color;
    };
    struct Link {
        std::string id;
        Rect area; // one for each line that the link touches
    };

    // Lays the text out in a box. A box without a size is a point that the text is aligned to.
    void Set(Fonts& fonts, std::string_view text, const TextStyle& style, Rect box);

    const std::vector<Glyph>& Glyphs() const { return glyphs_; }
    const std::vector<Link>& Links() const { return links_; }
    // The link under a point, or none.
    const Link* LinkAt(Vec2 point) const;
    // Around all lines, from the top of the first to the bottom of the last.
    Rect Bounds() const { return bounds_; }
    int LineCount() const { return int(lines_.size()); }
    // The size the letters got in the end.
    float LetterSize() const { return size_; }
    // The text without its tags.
    const std::string& Plain() const { return plain_; }

private:
    // What holds between two tags.
    struct Run {
        std::size_t begin = 0, end = 0;
        bool bold = true, colored = false;
        Color color;
        float size = 1;     // of the text's size ...
        bool fixed = false; // ... or in units
        float raise = 0;    // of the text's size
        float lineHeight = 1;
        int link = -1;
    };
    struct OpenTag {
        int tag;
        Run before;
    };
    struct Letter {
        Fonts::Glyph glyph;
        std::uint32_t character;
        int run;
    };
    struct Line {
        int begin, end; // letters
        float width, ascent, descent;
        float step; // from the baseline before
    };

    void ReadRuns(std::string_view text, const TextStyle& style);
    bool ReadTag(std::string_view tag, Run& now);
    float SizeOf(const Run& run, float size) const { return run.fixed ? run.size : run.size * size; }
    float Advance(const Letter& letter, const TextStyle& style, float size) const;
    // False when a word had to be cut or the lines don't fit into the box.
    bool BreakLines(const Fonts& fonts, const TextStyle& style, float size, Vec2 box);
    void PlaceLines(const TextStyle& style, Rect box);

    std::string plain_;
    std::vector<Run> runs_;
    std::vector<OpenTag> open_;
    std::vector<std::string> linkIds_;
    std::vector<Fonts::Glyph> shaped_;
    std::vector<Letter> letters_;
    std::vector<Line> lines_;
    std::vector<Glyph> glyphs_;
    std::vector<Link> links_;
    Rect bounds_;
    float size_ = 0, height_ = 0;
};
