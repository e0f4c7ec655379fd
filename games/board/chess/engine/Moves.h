// A move packed into 16 bits: from square (bits 10 to 15), to square (4 to 9) and flags (0 to 3).
#pragma once

#include <array>
#include <cstdint>

namespace Ostrevan::Vazaziri::Chess2::Engine {

using MoveWord = std::uint16_t;

inline constexpr MoveWord InvalidMove = 0;

enum MoveFlags {
    QuietFlag = 0,
    KingSideCastleFlag = 2,
    QueenSideCastleFlag = 3,
    CaptureFlag = 4,
    EnPassantFlag = 5, // a capture, too
    PromotionFlag = 8, // always to a queen; together with CaptureFlag if it captures
};

constexpr int GetFromSquare(MoveWord move) { return move >> 10; }
constexpr int GetToSquare(MoveWord move) { return move >> 4 & 63; }
constexpr bool IsCapture(MoveWord move) { return move & CaptureFlag; }
constexpr bool IsEnPassant(MoveWord move) { return (move & EnPassantFlag) == EnPassantFlag; }
constexpr bool IsPromo(MoveWord move) { return move & PromotionFlag; }
constexpr bool IsKingSideCastle(MoveWord move) { return (move & 15) == KingSideCastleFlag; }
constexpr bool IsQueenSideCastle(MoveWord move) { return (move & 15) == QueenSideCastleFlag; }

// Moves in a fixed place, so that a search allocates nothing.
class MoveList {
public:
    // Far more than any position has.
    static constexpr int MaxNumberOfMoves = 400;

    MoveList() {} // leaves the words unset: clearing them would cost more than finding the moves

    void Add(MoveWord move) { words_[count_++] = move; }
    void Add(const MoveList& more) {
        for (const MoveWord move : more) Add(move);
    }
    int Count() const { return count_; }
    MoveWord operator[](int index) const { return words_[index]; }
    MoveWord* begin() { return words_.data(); }
    MoveWord* end() { return words_.data() + count_; }
    const MoveWord* begin() const { return words_.data(); }
    const MoveWord* end() const { return words_.data() + count_; }

private:
    std::array<MoveWord, MaxNumberOfMoves> words_;
    int count_ = 0;
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
