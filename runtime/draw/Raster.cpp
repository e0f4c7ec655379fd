/*
 * Reads and writes PNG files through libpng's simplified interface, and gives single pixels as
 * colours from 0 to 1.
 */
#include "runtime/draw/Raster.h"

#include <png.h>
#include <stdexcept>

Color Raster::ColorAt(int x, int y) const {
    const std::uint8_t* p = At(x, y);
    return {p[0] / 255.0f, p[1] / 255.0f, p[2] / 255.0f, p[3] / 255.0f};
}

Raster Raster::Load(const std::string& path) {
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    Raster image;
    if (png_image_begin_read_from_file(&png, path.c_str())) {
        // Asking for this format makes libpng convert whatever the file holds to four bytes a
        // pixel, which is just what the raster has room for.
        png.format = PNG_FORMAT_RGBA;
        image = Raster(int(png.width), int(png.height));
        png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr);
    }
    // One check serves both steps: a failed start leaves its error in png and skips the reading.
    if (PNG_IMAGE_FAILED(png)) {
        png_image_free(&png);
        throw std::runtime_error(path + ": " + png.message);
    }
    return image;
}

void Raster::Save(const std::string& path) const {
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    png.width = unsigned(width);
    png.height = unsigned(height);
    png.format = PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST;
    if (!png_image_write_to_file(&png, path.c_str(), 0, pixels.data(), 0, nullptr))
        throw std::runtime_error(path + ": " + png.message);
}
