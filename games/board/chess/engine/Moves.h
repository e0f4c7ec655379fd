// A move packed into 16 bits: from square (bits 10 to 15), to square (4 to 9) and flags (0 to 3).
#pragma once

#include <array>
#include <cstdint>

namespace Ostrevan::Vazaziri::Chess2::Engine {

using MoveWord = std::uint16_t;

inline constexpr MoveWord InvalidMove = 0;

inline constexpr int MoveFlagsLegth = 4, ToSquareAndMoveFlagsLength = 10;
inline constexpr int LS4BMask = 15, LS6BMask = 63;

// A quiet move has none.
enum MoveFlags {
    SecondBitMask = 2,         // castling on the king's side
    SecondAndFirstBitMask = 3, // castling on the queen's side
    ThirdBitMask = 4,          // a capture
    ThirdAndFirstBitMask = 5,  // a capture en passant
    FourthBitMask = 8,         // a promotion, always to a queen; it may capture, too
};

constexpr int GetFromSquare(MoveWord move) { return move >> ToSquareAndMoveFlagsLength; }
constexpr int GetToSquare(MoveWord move) { return move >> MoveFlagsLegth & LS6BMask; }
constexpr bool IsCapture(MoveWord move) { return move & ThirdBitMask; }
constexpr bool IsEnPassant(MoveWord move) { return (move & ThirdAndFirstBitMask) == ThirdAndFirstBitMask; }
constexpr bool IsPromo(MoveWord move) { return move & FourthBitMask; }
constexpr bool IsKingSideCastle(MoveWord move) { return (move & LS4BMask) == SecondBitMask; }
constexpr bool IsQueenSideCastle(MoveWord move) { return (move & LS4BMask) == SecondAndFirstBitMask; }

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
    MoveWord First() const { return count_ > 0 ? words_[0] : InvalidMove; }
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
