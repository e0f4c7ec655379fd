// Pixels in memory: red, green, blue and straight alpha, a byte each, the top row first.
#pragma once

#include "runtime/math/Color.h"

#include <cstdint>
#include <string>
#include <vector>

// The four bytes of a pixel, red in the lowest.
inline std::uint32_t PackedRgba(Color c) {
    const auto byte = [](float f) { return std::uint32_t(Clamp01(f) * 255 + 0.5f); };
    return byte(c.r) | byte(c.g) << 8 | byte(c.b) << 16 | byte(c.a) << 24;
}

struct Raster {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;

    Raster() = default;
    Raster(int width, int height) : width(width), height(height), pixels(std::size_t(width) * height * 4) {}

    std::uint8_t* At(int x, int y) { return &pixels[(std::size_t(y) * width + x) * 4]; }
    const std::uint8_t* At(int x, int y) const { return &pixels[(std::size_t(y) * width + x) * 4]; }
    Color ColorAt(int x, int y) const;

    // Both throw std::runtime_error with the file's name and the reason.
    static Raster Load(const std::string& path);
    void Save(const std::string& path) const;
};
