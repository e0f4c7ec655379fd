// The numbers that the whole engine agrees on.
#pragma once

#include "games/board/chess/engine/BitHelper.h"

#include <string>
#include <string_view>

namespace Ostrevan::Vazaziri::Chess2::Engine::Constants {

// Squares count from 0 to 63, file + 8 * rank: a1 is 0, h1 is 7, h8 is 63.
// Both throw std::out_of_range for what is none of "a1" to "h8".
int AlgebraicToIntegerIndex(std::string_view name);
std::string IntegerIndexToAlgebraic(int square);

inline constexpr int InvalidEnPassantSquare = -1;

inline constexpr std::int8_t NoPieceNumber = 0;
inline constexpr std::int8_t WhiteKingNumber = 1, WhiteQueenNumber = 2, WhiteRookNumber = 3,
                             WhiteBishopNumber = 4, WhiteKnightNumber = 5, WhitePawnNumber = 6;
inline constexpr std::int8_t BlackKingNumber = -1, BlackQueenNumber = -2, BlackRookNumber = -3,
                             BlackBishopNumber = -4, BlackKnightNumber = -5, BlackPawnNumber = -6;

inline constexpr Bitboard InitialWhiteRooksBitboard = 0x81, InitialWhiteKnightsBitboard = 0x42,
                          InitialWhiteBishopsBitboard = 0x24, InitialWhiteQueensBitboard = 0x08,
                          InitialWhiteKingBitboard = 0x10, InitialWhitePawnsBitboard = 0xFF00;
inline constexpr Bitboard InitialBlackRooksBitboard = InitialWhiteRooksBitboard << 56,
                          InitialBlackKnightsBitboard = InitialWhiteKnightsBitboard << 56,
                          InitialBlackBishopsBitboard = InitialWhiteBishopsBitboard << 56,
                          InitialBlackQueensBitboard = InitialWhiteQueensBitboard << 56,
                          InitialBlackKingBitboard = InitialWhiteKingBitboard << 56,
                          InitialBlackPawnsBitboard = InitialWhitePawnsBitboard << 40;

// All squares but those of one file.
inline constexpr Bitboard ClearFileAMask = 0xFEFEFEFEFEFEFEFE, ClearFileBMask = 0xFDFDFDFDFDFDFDFD,
                          ClearFileGMask = 0xBFBFBFBFBFBFBFBF, ClearFileHMask = 0x7F7F7F7F7F7F7F7F;
// From a1 to h8, and from h1 to a8.
inline constexpr Bitboard MainDiagonal = 0x8040201008040201, MainAntiDiagonal = 0x0102040810204080;
// Where castling takes a king.
inline constexpr Bitboard G1Square = BitOf(6), C1Square = BitOf(2), G8Square = BitOf(62),
                          C8Square = BitOf(58);

enum GameStage { GameStage_Middle = 1, GameStage_End = 2 };

// Scores are in hundredths of a pawn, as the side to move sees them.
inline constexpr int NegativeInfinity = -100000000, PositiveInfinity = 100000000, DrawScore = 0;

// The Zobrist keys of a board: for each piece one a square, then the turn, the castling rights, and one for
// each file of the en passant square.
enum ZobristIndex {
    ZobristBlackPawnStartingIndex = 0,
    ZobristBlackKnightStartingIndex = 64,
    ZobristBlackBishopStartingIndex = 128,
    ZobristBlackRookStartingIndex = 192,
    ZobristBlackQueenStartingIndex = 256,
    ZobristBlackKingStartingIndex = 320,
    ZobristWhitePawnStartingIndex = 384,
    ZobristWhiteKnightStartingIndex = 448,
    ZobristWhiteBishopStartingIndex = 512,
    ZobristWhiteRookStartingIndex = 576,
    ZobristWhiteQueenStartingIndex = 640,
    ZobristWhiteKingStartingIndex = 704,
    ZobristBlackToMoveIndex = 768,
    ZobristBlackKingSideCastlingIndex = 769,
    ZobristBlackQueenSideCastlingIndex = 770,
    ZobristWhiteKingSideCastlingIndex = 771,
    ZobristWhiteQueenSideCastlingIndex = 772,
    ZobristEnPassantStartingIndex = 773,
    ZobristKeyCount = 781,
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine::Constants
