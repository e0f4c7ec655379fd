#pragma once

#include <cstdint>
#include <random>

namespace Ostrevan::Vazaziri::Chess2::Engine::Utility {

// From the system's source of entropy. Safe from any thread, but slow: a board draws just one, as a seed.
inline std::uint64_t GetPseudoRandomNumber() {
    std::random_device source;
    return std::uint64_t(source()) << 32 | source();
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine::Utility
