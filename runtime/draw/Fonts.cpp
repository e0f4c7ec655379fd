/*
 * Splits text into runs that one typeface can draw, shapes each run with HarfBuzz and rasterizes
 * single glyphs with FreeType. Each typeface is opened in both libraries, so a glyph index from
 * Shape can be handed to Paint together with its font number. Calls share one buffer and the
 * faces' current sizes, so they must not overlap.
 */
#include "runtime/draw/Fonts.h"

#include "runtime/base/Unicode.h"

#include <filesystem>
#include <ft2build.h>
#include <harfbuzz/hb.h>
#include <stdexcept>
#include FT_FREETYPE_H

struct Fonts::Library {
    FT_Library freetype = nullptr;
    hb_buffer_t* buffer = hb_buffer_create();
    ~Library() {
        hb_buffer_destroy(buffer);
        FT_Done_FreeType(freetype);
    }
};

struct Fonts::Face {
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;
    float unitsPerEm = 1000;

    Face(FT_Library freetype, const std::string& path) {
        if (FT_New_Face(freetype, path.c_str(), 0, &face) != 0)
            throw std::runtime_error(path + ": not a typeface that can be read");
        hb_blob_t* blob = hb_blob_create_from_file(path.c_str());
        hb_face_t* shape = hb_face_create(blob, 0);
        shaper = hb_font_create(shape);
        unitsPerEm = float(hb_face_get_upem(shape));
        // The font holds its own reference to the face, and the face to the file's data, so the
        // local ones can be given up here.
        hb_face_destroy(shape);
        hb_blob_destroy(blob);
    }
    ~Face() {
        hb_font_destroy(shaper);
        FT_Done_Face(face);
    }
};

Fonts::Fonts(const std::string& folder) : library_(std::make_unique<Library>()) {
    if (FT_Init_FreeType(&library_->freetype) != 0)
        throw std::runtime_error("The type library does not start");
    const auto add = [&](const std::string& name, const std::string& systemFolder) {
        for (const std::string& in :
             {folder + "/fonts/", "/usr/share/fonts/truetype/" + systemFolder + "/"}) {
            if (!std::filesystem::exists(in + name)) continue;
            faces_.push_back(std::make_unique<Face>(library_->freetype, in + name));
            return true;
        }
        return false;
    };
    // The order matters: FaceFor takes face 0 for bold and 1 for medium. Both must be there, while
    // the fallback after them may be missing.
    for (const char* name : {"Quicksand-Bold.ttf", "Quicksand-Medium.ttf"})
        if (!add(name, "quicksand"))
            throw std::runtime_error(std::string("The typeface ") + name +
                                     " is missing: install fonts-quicksand");
    add("DejaVuSans-Bold.ttf", "dejavu"); // arrows, signs and other alphabets, where it is there
    const FT_Face face = faces_[0]->face;
    ascent_ = float(face->ascender) / face->units_per_EM;
    descent_ = -float(face->descender) / face->units_per_EM;
}

// The faces must be released before `library_` shuts FreeType down.
Fonts::~Fonts() { faces_.clear(); }

// What the wanted weight lacks is looked up in the fallbacks from 2 on, not in the other weight.
// If none has it, the wanted weight is returned and draws its sign for a missing glyph. Characters
// up to the space are not looked up at all.
std::uint16_t Fonts::FaceFor(std::uint32_t character, bool bold) const {
    const std::uint16_t first = bold ? 0 : 1;
    if (character <= ' ' || FT_Get_Char_Index(faces_[first]->face, character)) return first;
    for (std::uint16_t i = 2; i < faces_.size(); ++i)
        if (FT_Get_Char_Index(faces_[i]->face, character)) return i;
    return first;
}

void Fonts::Shape(std::string_view text, bool bold, std::vector<Glyph>& glyphs) {
    hb_buffer_t* buffer = library_->buffer;
    std::size_t begin = 0;
    while (begin < text.size()) {
        // As far as one typeface reaches.
        std::size_t end = begin, next = begin;
        const std::uint16_t font = FaceFor(NextCharacter(text, end), bold);
        while ((next = end) < text.size() && FaceFor(NextCharacter(text, next), bold) == font) end = next;

        hb_buffer_clear_contents(buffer);
        // The whole text goes in along with the run's place, so letters at a run's edge see their
        // neighbours and clusters count bytes from the start of the text, not of the run.
        hb_buffer_add_utf8(buffer, text.data(), int(text.size()), unsigned(begin), int(end - begin));
        // Clearing the buffer also resets the direction, so it is set for each run. The guess then
        // fills in only what is still open: script and language.
        hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(faces_[font]->shaper, buffer, nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* info = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* place = hb_buffer_get_glyph_positions(buffer, &count);
        const float em = 1 / faces_[font]->unitsPerEm;
        for (unsigned i = 0; i < count; ++i)
            glyphs.push_back({font, info[i].codepoint, info[i].cluster, place[i].x_advance * em,
                              Vec2(place[i].x_offset * em, place[i].y_offset * em)});
        begin = end;
    }
}

Fonts::Bitmap Fonts::Paint(std::uint16_t font, std::uint32_t glyph, float pixels) {
    const FT_Face face = faces_[font]->face;
    // At 72 dots per inch a point is a pixel, and sizes count in 64ths: 12.5 pixels become 800. It
    // is set on each call because the face keeps the size of the call before.
    FT_Set_Char_Size(face, 0, FT_F26Dot6(pixels * 64), 72, 72);
    // Light hinting puts the top and bottom of small letters on whole pixels and leaves their widths alone.
    const FT_Int32 hinting = pixels < 64 ? FT_LOAD_TARGET_LIGHT | FT_LOAD_FORCE_AUTOHINT : FT_LOAD_NO_HINTING;
    if (FT_Load_Glyph(face, glyph, FT_LOAD_RENDER | hinting) != 0) return {};
    const FT_GlyphSlot slot = face->glyph;
    return {int(slot->bitmap.width), int(slot->bitmap.rows), slot->bitmap_left,
            slot->bitmap_top,        slot->bitmap.pitch,     slot->bitmap.buffer};
}
