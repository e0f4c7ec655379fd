/*
 * Draws SVG files, packs the pictures onto sheets of at most 2048 pixels a side and writes these
 * as PNG files with a text index. WriteAtlas sorts the pictures into groups that must not share a
 * sheet, then calls FillSheet and WriteSheet in turn until a group has nothing waiting. Each
 * rectangle carries the index of its entry, where FillSheet notes the place that WriteSheet and
 * WriteIndex read later.
 */
#include "tools/pictures/Atlas.h"

#include "tools/pictures/Picture.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <png.h>
#include <stdexcept>
#include <vector>

#define STB_RECT_PACK_IMPLEMENTATION
#include <stb/stb_rect_pack.h>

namespace fs = std::filesystem;

namespace {

constexpr int LARGEST_SHEET = 2048;
// Repeats a picture's edge, so that its neighbour never shines through, not even at a quarter of its size.
constexpr int BORDER = 4;

// The sheet stays -1 until FillSheet finds a place; x and y are then the corner of the picture
// itself, inside its border.
struct Entry {
    std::string name;
    Picture picture;
    int sheet = -1, x = 0, y = 0;
};

struct Sheet {
    int width = 0, height = 0;
    bool late = false;
};

// Puts as many of the rectangles on one sheet as fit and takes them out of the list.
Sheet FillSheet(int number, std::vector<stbrp_rect>& waiting, std::vector<Entry>& entries) {
    double area = 0;
    int width = 0;
    for (const stbrp_rect& rect : waiting) {
        area += double(rect.w) * rect.h;
        width = std::max(width, rect.w);
    }
    // Roughly the side of a square of the same area, in steps of 64, but no narrower than the
    // widest picture: an area of 90000 has the root 300 and gives 320. The clamp needs that widest
    // picture to be within 2048, which the limit given to DrawPicture ensures.
    width = std::clamp(int(std::ceil(std::sqrt(area) / 64) * 64), width, LARGEST_SHEET);
    stbrp_context context;
    std::vector<stbrp_node> nodes(width);
    stbrp_init_target(&context, width, LARGEST_SHEET, nodes.data(), int(nodes.size()));
    stbrp_pack_rects(&context, waiting.data(), int(waiting.size()));
    Sheet sheet; // no larger than what lies on it
    for (const stbrp_rect& rect : waiting) {
        if (!rect.was_packed) continue;
        Entry& entry = entries[rect.id];
        entry.sheet = number, entry.x = rect.x + BORDER, entry.y = rect.y + BORDER;
        sheet.width = std::max(sheet.width, rect.x + rect.w);
        sheet.height = std::max(sheet.height, rect.y + rect.h);
        // A late picture is alone in its group, so whatever lies on one sheet agrees on this.
        sheet.late = entry.picture.late;
    }
    std::erase_if(waiting, [](const stbrp_rect& rect) { return rect.was_packed; });
    return sheet;
}

void WriteSheet(const Sheet& sheet, int number, const std::vector<Entry>& entries, const fs::path& file) {
    std::vector<std::uint32_t> pixels(std::size_t(sheet.width) * sheet.height);
    for (const Entry& entry : entries) {
        const Picture& picture = entry.picture;
        if (entry.sheet != number) continue;
        // Clamping repeats the nearest edge pixel in the border: in a picture 10 pixels wide, x =
        // -4 reads column 0 and x = 13 reads column 9. The negative steps stay on the sheet
        // because FillSheet moved the entry in by BORDER.
        for (int y = -BORDER; y < picture.rows + BORDER; ++y) {
            const std::uint32_t* from = &picture.pixels[std::clamp(y, 0, picture.rows - 1) * picture.columns];
            std::uint32_t* to = &pixels[std::size_t(entry.y + y) * sheet.width + entry.x];
            for (int x = -BORDER; x < picture.columns + BORDER; ++x)
                to[x] = from[std::clamp(x, 0, picture.columns - 1)];
        }
    }
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    image.width = sheet.width, image.height = sheet.height;
    image.format = PNG_FORMAT_RGBA;
    if (!png_image_write_to_file(&image, file.c_str(), 0, pixels.data(), 0, nullptr))
        throw std::runtime_error(file.string() + ": error: " + image.message);
}

void WriteIndex(const std::vector<Sheet>& sheets, const std::vector<Entry>& entries, const fs::path& file) {
    std::ofstream index(file);
    index << sheets.size() << ' ' << entries.size() << '\n';
    for (const Sheet& sheet : sheets)
        index << sheet.width << ' ' << sheet.height << ' ' << sheet.late << '\n';
    for (const Entry& entry : entries) {
        const Picture& p = entry.picture;
        index << entry.name << ' ' << entry.sheet << ' ' << entry.x << ' ' << entry.y << ' ' << p.columns
              << ' ' << p.rows << ' ' << p.width << ' ' << p.height << ' ' << p.left << ' ' << p.bottom << ' '
              << p.drawnWidth << ' ' << p.drawnHeight << ' ' << p.pivot[0] << ' ' << p.pivot[1];
        for (const double side : p.border) index << ' ' << side;
        index << ' ' << p.tiled << '\n';
    }
    // Flushing brings out late write errors here, and a file that could not be opened fails here
    // too.
    if (!index.flush()) throw std::runtime_error(file.string() + ": error: cannot be written");
}

} // namespace

void WriteAtlas(const std::string& owner, const fs::path& output, const std::vector<fs::path>& files) {
    std::vector<Entry> entries;
    // The menus show a game's icon. It has a sheet of its own, so that they never load the whole game for it.
    // So has each late picture; the others share theirs.
    std::vector<std::vector<stbrp_rect>> groups(2);
    for (const fs::path& file : files) {
        // The limit of 2048 - 2 * 4 = 2040 pixels leaves room for the border on both sides.
        entries.push_back(
            {owner + "/" + file.stem().string(), DrawPicture(file, LARGEST_SHEET - 2 * BORDER)});
        const Picture& picture = entries.back().picture;
        (picture.late ? groups.emplace_back() : groups[file.stem() == "icon" ? 0 : 1])
            .push_back(
                {int(entries.size()) - 1, picture.columns + 2 * BORDER, picture.rows + 2 * BORDER, 0, 0, 0});
    }

    fs::create_directories(output);
    std::vector<Sheet> sheets;
    const auto sheetFile = [&](std::size_t number) {
        return output / (owner + "." + std::to_string(number) + ".png");
    };
    for (std::vector<stbrp_rect>& waiting : groups) {
        // Each round places at least one picture, since any of them fits on an empty sheet, so the
        // loop ends.
        while (!waiting.empty()) {
            sheets.push_back(FillSheet(int(sheets.size()), waiting, entries));
            WriteSheet(sheets.back(), int(sheets.size()) - 1, entries, sheetFile(sheets.size() - 1));
        }
    }
    // Removes the sheets of an earlier run that had more of them, up to the first number that has
    // no file.
    for (std::size_t old = sheets.size(); fs::remove(sheetFile(old)); ++old) {
    }
    WriteIndex(sheets, entries, output / (owner + ".txt"));
}
