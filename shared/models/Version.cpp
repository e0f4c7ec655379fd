/*
 * Reads two to four numbers with points between them, and gives nothing for other text.
 */
#include "shared/models/Version.h"

#include <charconv>

namespace Ostrevan::Shared::Models {

std::optional<Version> Version::From(std::string_view text) {
    Version version;
    const char *at = text.data(), *end = at + text.size();
    for (size_t i = 0; i < version.parts.size(); ++i) {
        int& part = version.parts[i];
        const auto read = std::from_chars(at, end, part);
        // from_chars accepts a minus sign, so negative parts are refused here.
        if (read.ec != std::errc() || *at == '-') return std::nullopt;
        // A lone number is not enough: "2" gives nothing, "2.4" gives 2, 4, -1, -1.
        if (read.ptr == end) return i > 0 ? std::optional(version) : std::nullopt;
        if (*read.ptr != '.') return std::nullopt;
        at = read.ptr + 1;
    }
    return std::nullopt;
}

} // namespace Ostrevan::Shared::Models
