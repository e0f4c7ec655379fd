/*
 * Turns layer names into bit numbers and sets of names into 64-bit masks. A name's place in one
 * table is its number, and both C++ callers and content go through that table. An unknown name
 * makes LayerNamed throw, while ReadLayer reports it to the reader along with its node.
 */
#include "runtime/object/Layers.h"

#include <algorithm>

// Only one game runs at a time, so each gives these names its own meaning. None collides differently by
// itself.
static constexpr std::string_view NAMES[] = {
    "Default", "IgnoreRays", "UI",     "Background", "Ground", "Wall",   "Obstacle", "Water",
    "Hole",    "Goal",       "Pocket", "Path",       "Player", "Head",   "Limb",     "Enemy",
    "Ball",    "Projectile", "Weapon", "Target",     "Item",   "Piece",  "Sensor",   "Ghost",
    "Paint",   "Effect",     "RED",    "BLUE",       "GREEN",  "YELLOW", "RED2",     "BLUE2"};
// A mask has one bit for each name, and the constant in the header must still match its entry when
// the table is reordered.
static_assert(std::size(NAMES) <= 64 && NAMES[IGNORE_RAYS_LAYER] == "IgnoreRays");

static std::string NoSuchLayer(std::string_view name) {
    return "there is no layer '" + std::string(name) + "'" +
           Instead(name, {std::begin(NAMES), std::end(NAMES)}, "there are");
}

bool HasLayer(std::string_view name) { return std::ranges::count(NAMES, name) > 0; }

int LayerNamed(std::string_view name) {
    if (!HasLayer(name)) throw std::invalid_argument(NoSuchLayer(name));
    return int(std::ranges::find(NAMES, name) - NAMES);
}

int ReadLayer(const Node& name, ContentReader& reader) {
    if (HasLayer(name.text)) return LayerNamed(name.text);
    reader.Fail(name, NoSuchLayer(name.text));
    // If Fail returns, the caller still gets a number it can shift by.
    return 0;
}

LayerMask LayerMask::Of(std::initializer_list<std::string_view> names) {
    LayerMask mask;
    for (const std::string_view name : names) mask.bits |= 1ull << LayerNamed(name);
    return mask;
}

void FieldCodec<LayerMask>::Read(LayerMask& mask, const Node& node, ContentReader& reader) {
    if (node.IsText()) {
        mask = node.text == "All" ? LayerMask::All() : LayerMask{1ull << ReadLayer(node, reader)};
    } else if (node.IsList()) {
        mask = {};
        // "Ground" and "Wall" are 4 and 5, which gives 16 | 32 = 48. A name given twice changes
        // nothing, and an empty list leaves an empty mask.
        for (const Node& item : node.items) mask.bits |= 1ull << ReadLayer(item, reader);
    } else {
        reader.Expected(node, "names of layers");
    }
}

void FieldCodec<LayerMask>::Hash(const LayerMask& mask, StateHash& hash) {
    hash.Add(&mask.bits, sizeof mask.bits);
}
