/*
 * Cuts a text at its commas and trims the pieces.
 */
#include "shared/utils/Split.h"

#include "runtime/base/Culture.h"

std::vector<std::string> Ostrevan::Shared::Utils::SplitAtCommas(const std::string& text) {
    std::vector<std::string> pieces;
    for (std::size_t from = 0; !text.empty() && from <= text.size();) {
        // Without a further comma the piece runs to the end and from passes size(), which ends the
        // loop: "a," gives "a" and "".
        const std::size_t comma = std::min(text.find(',', from), text.size());
        pieces.emplace_back(Trim(std::string_view(text).substr(from, comma - from)));
        from = comma + 1;
    }
    return pieces;
}
