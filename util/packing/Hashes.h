// Hashes that may be stored: the same on every machine and in every version.
#pragma once

#include "runtime/math/Vector.h"
#include "util/packing/Half.h"

#include <string_view>

namespace Ostrevan::HalvexShared {

// Not the published algorithm: the length is not mixed in, and the tail counts as a whole word.
class MurmurHash2 {
public:
    explicit MurmurHash2(std::uint32_t init = 0) : h_(init ^ seed) {}

    void Add(std::uint32_t k) {
        k *= m;
        h_ = h_ * m ^ (k ^ k >> r) * m;
    }
    std::uint32_t Get() const {
        const std::uint32_t x = (h_ ^ h_ >> 13) * m;
        return x ^ x >> 15;
    }
    std::uint32_t ToHashCode() const { return Get(); }

    static std::uint32_t ComputeHash(std::string_view text) {
        MurmurHash2 hash;
        std::uint32_t word = 0;
        for (std::size_t i = 0; i < text.size(); ++i) {
            word |= std::uint32_t(std::uint8_t(text[i])) << i % 4 * 8;
            if (i % 4 != 3) continue;
            hash.Add(word);
            word = 0;
        }
        if (word != 0) hash.Add(word);
        return hash.Get();
    }

private:
    static constexpr std::uint32_t m = 0x5bd1e995, r = 24, seed = 0x9747b28c;
    std::uint32_t h_;
};

struct Hash64Gen {
    explicit Hash64Gen(int hashInitialValue = 17) : hash(hashInitialValue) {}

    std::int64_t hash;

    void Add(int value) { hash = std::int64_t(std::uint64_t(hash) * 486187739 + std::uint64_t(value)); }
    void Add(std::same_as<bool> auto value) { Add(int(value)); } // a text would pass for a bool
    void Add(float value) {
        Add(value == 0 ? 0 : std::isnan(value) ? 0x7F800000 : std::bit_cast<int>(value));
    }
    void Add(Half value) { Add(int(value.bits)); }
    void Add(Vec2Int value) {
        Add(value.x);
        Add(value.y);
    }
};

} // namespace Ostrevan::HalvexShared
