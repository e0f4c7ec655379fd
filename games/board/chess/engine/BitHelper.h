// Sets of squares, and the bit scans that take them apart.
#pragma once

#include <array>
#include <bit>
#include <cstdint>

namespace Ostrevan::Vazaziri::Chess2::Engine {

// A set of squares: bit n stands for square n.
using Bitboard = std::uint64_t;

constexpr Bitboard BitOf(int square) { return Bitboard(1) << square; }

// What looks for a set bit needs a set that has one.
namespace BitHelper {

constexpr Bitboard GetLeastSignificantBit(Bitboard set) { return set & (0 - set); }
// The lowest set bit and all above it.
constexpr Bitboard GetLeastSignificant1BitMask(Bitboard set) { return 0 - GetLeastSignificantBit(set); }
// The highest set bit and all below it.
constexpr Bitboard GetMostSignificant1BitMask(Bitboard set) { return ~Bitboard(0) >> std::countl_zero(set); }
constexpr Bitboard GetMostSignificant1Bit(Bitboard set) {
    return set & ~(GetMostSignificant1BitMask(set) >> 1);
}

// A De Bruijn multiplication gives each of the 64 masks 1, 11, 111... a slot of its own.
constexpr int DeBruijnSlot(Bitboard mask) { return int(mask * 0x3F79D71B4CB0A89 >> 58); }
inline constexpr std::array<std::uint8_t, 64> Index64 = [] {
    std::array<std::uint8_t, 64> indexes{};
    for (int i = 0; i < 64; ++i)
        indexes[DeBruijnSlot(GetMostSignificant1BitMask(BitOf(i)))] = std::uint8_t(i);
    return indexes;
}();

constexpr int GetLeastSignificant1BitIndex2(Bitboard set) { return Index64[DeBruijnSlot(set ^ (set - 1))]; }
constexpr int GetMostSignificant1BitIndex2(Bitboard set) {
    return Index64[DeBruijnSlot(GetMostSignificant1BitMask(set))];
}

// Unlike std::popcount, this is no library call where the build may not assume the instruction.
constexpr int GetNumberOfSetBits(Bitboard set) {
    set -= set >> 1 & 0x5555555555555555;
    set = (set & 0x3333333333333333) + (set >> 2 & 0x3333333333333333);
    set = (set + (set >> 4)) & 0x0F0F0F0F0F0F0F0F;
    return int(set * 0x0101010101010101 >> 56);
}

// A range in place of an array, so that a search allocates nothing.
class SetBitIndexes {
public:
    explicit constexpr SetBitIndexes(Bitboard set) : rest_(set) {}

    constexpr SetBitIndexes begin() const { return *this; }
    constexpr SetBitIndexes end() const { return SetBitIndexes(0); }
    constexpr int operator*() const { return GetLeastSignificant1BitIndex2(rest_); }
    constexpr SetBitIndexes& operator++() {
        rest_ &= rest_ - 1;
        return *this;
    }
    constexpr bool operator!=(SetBitIndexes other) const { return rest_ != other.rest_; }

private:
    Bitboard rest_;
};

// Lowest first: `for (int square : GetSetBitIndexes2(rooks))`.
constexpr SetBitIndexes GetSetBitIndexes2(Bitboard set) { return SetBitIndexes(set); }

} // namespace BitHelper

} // namespace Ostrevan::Vazaziri::Chess2::Engine
