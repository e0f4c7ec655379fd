// The typefaces: measures and shapes text, and rasterizes single glyphs for any size. Needs no GPU.
// All measures are in ems: times the text's size they give interface units.
#pragma once

#include "runtime/math/Vector.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Fonts {
public:
    struct Glyph {
        std::uint16_t font = 0;
        std::uint32_t index = 0;
        std::uint32_t character = 0; // where its character begins in the text
        float advance = 0;
        Vec2 offset;
    };
    // How much of each pixel a glyph covers. `left` and `top` lead from its origin to the upper left corner.
    struct Bitmap {
        int width = 0, height = 0, left = 0, top = 0, pitch = 0;
        const std::uint8_t* coverage = nullptr; // until the next call
    };

    // Looks for the typefaces in the folder first, then where the system keeps them.
    explicit Fonts(const std::string& folder = {});
    ~Fonts();

    // Adds the glyphs of a text in UTF-8, from left to right.
    void Shape(std::string_view text, bool bold, std::vector<Glyph>& glyphs);
    Bitmap Paint(std::uint16_t font, std::uint32_t glyph, float pixels);

    // From the baseline to the top and to the bottom of a line.
    float Ascent() const { return ascent_; }
    float Descent() const { return descent_; }

private:
    struct Face;
    struct Library;
    std::uint16_t FaceFor(std::uint32_t character, bool bold) const;

    std::unique_ptr<Library> library_;
    std::vector<std::unique_ptr<Face>> faces_; // bold, medium, then whatever fills their gaps
    float ascent_ = 1, descent_ = 0.25f;
};
