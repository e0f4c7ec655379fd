// One SVG file, drawn.
#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <vector>

// Lengths are in interface units, a pixel of the SVG file each, and start at the lower left.
struct Picture {
    double width = 0, height = 0;
    // What is left when the empty edge is cut off: its place, and its pixels as red, green, blue and straight
    // alpha, the top row first.
    double left = 0, bottom = 0, drawnWidth = 0, drawnHeight = 0;
    int columns = 0, rows = 0;
    std::vector<std::uint32_t> pixels;
    // Pixels to a unit. Large phones show 1.33 for each unit, and games like to enlarge.
    double density = 1.5;

    // What the file says of itself.
    std::array<double, 2> pivot = {0.5, 0.5};
    std::array<double, 4> border = {}; // left, bottom, right, top
    bool tiled = false;
    bool late = false; // one of several of which few show
};

// Throws std::runtime_error that names the file and says what is wrong with it. A drawing that would have
// more than `largest` pixels on a side gets a lower density.
Picture DrawPicture(const std::filesystem::path& file, int largest);
