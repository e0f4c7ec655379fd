// Layers sort objects for collisions, raycasts and cameras. All games share one fixed list of names
// (Layers.cpp), as a mask has 64 bits. "Default" is 0, "IgnoreRays" is passed by rays that name no layers.
#pragma once

#include "runtime/object/FieldKind.h"

#include <cstdint>

inline constexpr int IGNORE_RAYS_LAYER = 1;

// Throws for a name that is not on the list.
int LayerNamed(std::string_view name);
bool HasLayer(std::string_view name);
int ReadLayer(const Node& name, ContentReader& reader);

struct LayerMask {
    std::uint64_t bits = 0;

    static LayerMask All() { return {~0ull}; }
    static LayerMask Of(std::initializer_list<std::string_view> names);
    bool Has(int layer) const { return bits >> layer & 1; }
    bool IsEmpty() const { return bits == 0; }
    bool operator==(const LayerMask&) const = default;
};

// In content a list of names, or "All".
FIELD_CODEC(LayerMask)
