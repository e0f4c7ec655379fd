/*
 * Turns an SVG file into pixels with straight alpha and notes where they lie in the drawing's own
 * units. DrawPicture loads the file with librsvg and finds its size, ReadAttributes takes the
 * data- attributes from the first tag, and Keep cuts the rendered canvas down to what is drawn.
 * The order matters: the slice is checked against the size, and the density decides how large the
 * canvas is.
 */
#include "tools/pictures/Picture.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iterator>
#include <librsvg/rsvg.h>
#include <memory>
#include <regex>
#include <sstream>
#include <stdexcept>
#include <string>

namespace {

// Lets a unique_ptr release an object of a C library by the function named in its type.
template <auto Free> struct Freer {
    void operator()(auto* p) const { Free(p); }
};

// Takes exactly N numbers with white space between them. For N = 2, "1" fails because a read
// fails, and "1 2 x" because something is left after the second number.
template <std::size_t N> std::array<double, N> Numbers(const std::string& text) {
    std::array<double, N> numbers;
    std::istringstream stream(text);
    for (double& number : numbers) stream >> number;
    // Reaching the end with the last number is no failure of the stream, so "1 2" passes.
    if (!stream || !(stream >> std::ws).eof())
        throw std::runtime_error("\"" + text + "\" should be " + std::to_string(N) + " numbers");
    return numbers;
}

// The drawing library shows no attributes, but what we ask of a file stands in its first tag.
void ReadAttributes(const std::string& svg, Picture& picture) {
    static const std::regex tag("<svg\\s[^>]*>"), attribute("\\sdata-([\\w-]+)\\s*=\\s*[\"']([^\"']*)[\"']");
    std::smatch root;
    // Without such a tag the picture keeps its defaults.
    if (!std::regex_search(svg, root, tag)) return;
    const std::string text = root.str();
    for (std::sregex_iterator i(text.begin(), text.end(), attribute), end; i != end; ++i) {
        const std::string name = i->str(1), value = i->str(2);
        if (name == "density") {
            picture.density = Numbers<1>(value)[0];
        } else if (name == "slice") {
            picture.border = Numbers<4>(value);
        } else if (name == "pivot") {
            picture.pivot = Numbers<2>(value);
        } else if (name == "tiled" && (value == "true" || value == "false")) {
            picture.tiled = value == "true";
        } else if (name == "late" && (value == "true" || value == "false")) {
            picture.late = value == "true";
        } else {
            throw std::runtime_error(
                "data-" + name + "=\"" + value +
                "\" is unknown; there are data-density, data-slice, data-pivot, data-tiled and data-late");
        }
    }
    const auto& [left, bottom, right, top] = picture.border;
    if (picture.density <= 0) throw std::runtime_error("data-density should be above 0");
    // Opposite slices may meet but not overlap: 6 and 4 fit into a width of 10, 6 and 6 do not.
    if (std::min({left, bottom, right, top}) < 0 || left + right > picture.width ||
        top + bottom > picture.height)
        throw std::runtime_error("data-slice does not fit into the picture");
}

// Cairo stores colours multiplied by alpha, with alpha in the highest byte. This divides them by
// alpha again, rounded, and puts red in the lowest byte: a part of 128 at alpha 128 gives (128 *
// 255 + 64) / 128 = 255. An alpha of 0 has to leave first, or it would be a divisor.
std::uint32_t StraightRgba(std::uint32_t argb) {
    const std::uint32_t alpha = argb >> 24;
    if (alpha == 0) return 0;
    const auto part = [&](int shift) { return ((argb >> shift & 0xFF) * 255 + alpha / 2) / alpha; };
    return part(16) | part(8) << 8 | part(0) << 16 | alpha << 24;
}

// Cuts the empty edge off, save for one pixel that keeps the outline soft when the picture is turned.
void Keep(Picture& picture, const std::uint32_t* canvas, int stride, int columns, int rows) {
    // Right and bottom are one past the last drawn pixel. The start values are the wrong way
    // round, so that the first drawn pixel sets all four.
    int left = columns, top = rows, right = 0, bottom = 0;
    for (int y = 0; y < rows; ++y) {
        for (int x = 0; x < columns; ++x) {
            if (canvas[y * stride + x] == 0) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    if (right == 0) throw std::runtime_error("draws nothing");
    // The extra pixel must not reach beyond the canvas, so a shape at the edge gets none on that
    // side.
    left = std::max(left - 1, 0), right = std::min(right + 1, columns);
    top = std::max(top - 1, 0), bottom = std::min(bottom + 1, rows);
    // Units for each pixel: 100 units on 150 columns make 0.667.
    const double across = picture.width / columns, down = picture.height / rows;
    picture.left = left * across, picture.drawnWidth = (right - left) * across;
    // Rows count from the top but units from the bottom, so the rows below the cut give the
    // distance.
    picture.bottom = (rows - bottom) * down, picture.drawnHeight = (bottom - top) * down;
    picture.columns = right - left, picture.rows = bottom - top;
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x) picture.pixels.push_back(StraightRgba(canvas[y * stride + x]));
}

} // namespace

Picture DrawPicture(const std::filesystem::path& file, int largest) try {
    GError* error = nullptr;
    const auto check = [&](bool fine) {
        if (fine) return;
        // The message is copied first, because clearing the error frees it.
        const std::string text = error ? error->message : "cannot be drawn";
        g_clear_error(&error);
        throw std::runtime_error(text);
    };
    const std::unique_ptr<RsvgHandle, Freer<g_object_unref>> svg(
        rsvg_handle_new_from_file(file.c_str(), &error));
    check(svg != nullptr);

    Picture picture;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(svg.get(), &picture.width, &picture.height)) {
        gboolean hasWidth, hasHeight, hasBox;
        RsvgLength width, height;
        RsvgRectangle box = {};
        rsvg_handle_get_intrinsic_dimensions(svg.get(), &hasWidth, &width, &hasHeight, &height, &hasBox,
                                             &box);
        // A file without a size in pixels takes that of its viewBox; the box starts as zeros, so
        // with neither the check below refuses the file.
        picture.width = box.width, picture.height = box.height;
    }
    if (picture.width <= 0 || picture.height <= 0) throw std::runtime_error("has no width and height");
    std::ifstream stream(file, std::ios::binary);
    ReadAttributes({std::istreambuf_iterator<char>(stream), {}}, picture);

    // Lowers the density until the longer side fits: 2340 units within 2040 pixels get 0.87
    // instead of 1.5.
    picture.density = std::min(picture.density, largest / std::max(picture.width, picture.height));
    // Part of a pixel takes a whole one, so 16.5 gives 17. The small subtraction keeps a rounding
    // error just above a whole number from adding a column.
    const int columns = std::min(largest, int(std::ceil(picture.width * picture.density - 1e-6)));
    const int rows = std::min(largest, int(std::ceil(picture.height * picture.density - 1e-6)));
    const std::unique_ptr<cairo_surface_t, Freer<cairo_surface_destroy>> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, columns, rows));
    const std::unique_ptr<cairo_t, Freer<cairo_destroy>> canvas(cairo_create(surface.get()));
    // It fills its last pixels too, so that repeated pictures show no seam.
    cairo_scale(canvas.get(), columns / picture.width, rows / picture.height);
    const RsvgRectangle place = {0, 0, picture.width, picture.height};
    check(rsvg_handle_render_document(svg.get(), canvas.get(), &place, &error));
    // Cairo may hold drawing back, so it has to be flushed before the pixels are read directly.
    cairo_surface_flush(surface.get());
    // Cairo gives the stride in bytes, while Keep counts in pixels of four bytes.
    Keep(picture, reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(surface.get())),
         cairo_image_surface_get_stride(surface.get()) / 4, columns, rows);
    return picture;
} catch (const std::runtime_error& error) {
    throw std::runtime_error(file.string() + ": error: " + error.what());
}
