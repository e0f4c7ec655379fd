// Layers sort objects for collisions, raycasts and camera culling. A layer is its name; the number behind it
// comes with the first use. "Default" is 0, "IgnoreRays" is passed by raycasts that name no layers.
#pragma once

#include "runtime/object/FieldKind.h"

#include <cstdint>

inline constexpr int IgnoreRaysLayer = 1;

int LayerNamed(std::string_view name);
// Whether anything has used that name yet.
bool HasLayer(std::string_view name);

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
