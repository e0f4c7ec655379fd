#include "runtime/object/Layers.h"

static std::vector<std::string>& Names() {
    static std::vector<std::string> names = {"Default", "IgnoreRays"};
    return names;
}

int LayerNamed(std::string_view name) {
    auto& names = Names();
    for (std::size_t i = 0; i < names.size(); ++i)
        if (names[i] == name) return int(i);
    if (names.size() == 64) throw std::length_error("there can be 64 layers, use one that is there");
    names.emplace_back(name);
    return int(names.size()) - 1;
}

bool HasLayer(std::string_view name) {
    return std::find(Names().begin(), Names().end(), name) != Names().end();
}

LayerMask LayerMask::Of(std::initializer_list<std::string_view> names) {
    LayerMask mask;
    for (const std::string_view name : names) mask.bits |= 1ull << LayerNamed(name);
    return mask;
}

void FieldCodec<LayerMask>::Read(LayerMask& mask, const Node& node, ContentReader& reader) {
    if (node.IsText()) {
        mask = node.text == "All" ? LayerMask::All() : LayerMask::Of({node.text});
    } else if (node.IsList()) {
        mask = {};
        for (const Node& item : node.items) mask.bits |= 1ull << LayerNamed(item.text);
    } else {
        reader.Expected(node, "names of layers");
    }
}

void FieldCodec<LayerMask>::Hash(const LayerMask& mask, StateHash& hash) {
    hash.Add(&mask.bits, sizeof mask.bits);
}
