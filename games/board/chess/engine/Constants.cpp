/*
 * Converts between square names and indexes, refusing bad input before any arithmetic.
 */
#include "games/board/chess/engine/Constants.h"

#include <stdexcept>

namespace Ostrevan::Vazaziri::Chess2::Engine::Constants {

int AlgebraicToIntegerIndex(std::string_view name) {
    if (name.size() != 2 || name[0] < 'a' || name[0] > 'h' || name[1] < '1' || name[1] > '8')
        throw std::out_of_range("No such square: \"" + std::string(name) + "\"");
    // "e2" gives 4 + 8 * 1 = 12, and the function below turns 12 back into "e2".
    return name[0] - 'a' + 8 * (name[1] - '1');
}

std::string IntegerIndexToAlgebraic(int square) {
    if (square < 0 || square > 63) throw std::out_of_range("No such square: " + std::to_string(square));
    return {char('a' + square % 8), char('1' + square / 8)};
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine::Constants
