// An app version of two to four numbers, as in "2.4.0".
#pragma once

#include <array>
#include <compare>
#include <optional>
#include <string_view>

namespace Ostrevan::Shared::Models {

struct Version {
    // A part that is not written counts below 0: 1.2 comes before 1.2.0.
    std::array<int, 4> parts = {0, 0, -1, -1};

    static std::optional<Version> From(std::string_view text);
    auto operator<=>(const Version&) const = default;
};

} // namespace Ostrevan::Shared::Models
