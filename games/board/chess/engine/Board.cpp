#include "games/board/chess/engine/Board.h"

#include "games/board/chess/engine/Attacks.h"

#include <random>

namespace Ostrevan::Vazaziri::Chess2::Engine {

namespace {

std::uint64_t FreshSeed() {
    std::random_device source;
    return std::uint64_t(source()) << 32 | source();
}

// The castling rights that are lost when a piece leaves a square or is captured on it: while a right is held,
// its king and rook have not moved, so there is no need to ask which piece it is.
constexpr std::array<std::uint8_t, 64> RightsOfSquare = [] {
    std::array<std::uint8_t, 64> rights{};
    for (std::size_t right = 0; right < Castlings.size(); ++right) {
        rights[Castlings[right].king] |= BitOf(right);
        rights[Castlings[right].rook] |= BitOf(right);
    }
    return rights;
}();

} // namespace

Board::Board() : Board(BoardState("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq -")) {}

Board::Board(const BoardState& state) : Board(state, FreshSeed()) {}

Board::Board(const BoardState& state, std::uint64_t keySeed) : BoardState(state) {
    for (std::uint64_t& key : zobristKeys_) {
        // One step of the SplitMix64 generator: fast, and no bit of the keys follows from the others.
        std::uint64_t bits = keySeed += 0x9E3779B97F4A7C15;
        bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
        key = bits ^ bits >> 31;
    }
    ZobristHash = CalculateZobristHash();
}

std::uint64_t Board::CalculateZobristHash() const {
    std::uint64_t hash = sideToMove == Side::Black ? zobristKeys_[ZobristBlackToMoveIndex] : 0;
    for (int square = 0; square < 64; ++square)
        if (!IsEmpty(square)) hash ^= zobristKeys_[squareToPiece[square].ZobristStartingIndex() + square];
    for (const int right : Squares(castlingAndEnPassant.castlingRights))
        hash ^= zobristKeys_[ZobristCastlingStartingIndex + right];
    if (castlingAndEnPassant.HasEnPassantSquare())
        hash ^= zobristKeys_[ZobristEnPassantStartingIndex + castlingAndEnPassant.enPassantSquare % 8];
    return hash;
}

void Board::SetSideToMove(int side) {
    if (side == sideToMove) return;
    // Nobody may capture in passing a pawn of his own.
    SetEnPassantSquare(CastlingAndEnPassantRights::InvalidEnPassantSquare);
    sideToMove = std::int8_t(side);
    ZobristHash ^= zobristKeys_[ZobristBlackToMoveIndex];
}

Bitboard Board::GetBoardForSide(int side) const {
    const Bitboard* sets = &PieceToBitboard[side == Side::Black ? 0 : 7];
    return sets[0] | sets[1] | sets[2] | sets[3] | sets[4] | sets[5];
}

Board::GameStage Board::GetGameStage() const {
    for (const int side : {Side::Black, Side::White}) {
        const auto all = [&](Piece white) { return PieceToBitboard[OfSide(white, side).Index()]; };
        const int minorPieces = std::popcount(all(Piece::WhiteKnight) | all(Piece::WhiteBishop));
        if (all(Piece::WhiteQueen) && minorPieces > 1) return GameStage_Middle;
    }
    return GameStage_End;
}

bool Board::IsAttacked(int square, int attackingSide) const {
    // Looks back from the square: a rook there would reach the rooks that reach it, and so on.
    const auto all = [&](Piece white) { return PieceToBitboard[OfSide(white, attackingSide).Index()]; };
    if (GetPawnAttacks(-attackingSide, square) & all(Piece::WhitePawn)) return true;
    if (KnightAttacks[square] & all(Piece::WhiteKnight)) return true;
    if (KingAttacks[square] & all(Piece::WhiteKing)) return true;
    const Bitboard queens = all(Piece::WhiteQueen);
    const Bitboard rooks = queens | all(Piece::WhiteRook), bishops = queens | all(Piece::WhiteBishop);
    const Bitboard occupied = AllPieces();
    // Most squares share no line with a rook or bishop, which an empty board shows cheaply.
    return (GetRookAttacks(0, square) & rooks && GetRookAttacks(occupied, square) & rooks) ||
           (GetBishopAttacks(0, square) & bishops && GetBishopAttacks(occupied, square) & bishops);
}

bool Board::IsInCheck(int side) const {
    const Bitboard king = PieceToBitboard[OfSide(Piece::WhiteKing, side).Index()];
    return king && IsAttacked(std::countr_zero(king), -side);
}

bool Board::MakeMove(MoveWord move) {
    if (move == InvalidMove) return false;
    const BoardState before = GetBoardState();
    const int mover = sideToMove, from = GetFromSquare(move), to = GetToSquare(move);

    if (IsCapture(move)) CapturePiece(IsEnPassant(move) ? to - 8 * mover : to);
    JustMoveThePiece(from, to);
    if (IsKingSideCastle(move)) JustMoveThePiece(to + 1, to - 1);
    if (IsQueenSideCastle(move)) JustMoveThePiece(to - 2, to + 1);
    DisableCastlingRights(RightsOfSquare[from] | RightsOfSquare[to]);

    const bool isDoubleStep = squareToPiece[to] == OfSide(Piece::WhitePawn, mover) && to - from == 16 * mover;
    SetEnPassantSquare(isDoubleStep ? to - 8 * mover : CastlingAndEnPassantRights::InvalidEnPassantSquare);
    if (IsPromo(move)) ReplacePawnWithPromotedPiece(to);

    sideToMove = std::int8_t(-mover);
    ZobristHash ^= zobristKeys_[ZobristBlackToMoveIndex];
    if (!IsInCheck(mover)) return true;
    RestoreState(before);
    return false;
}

bool Board::MakeUserMove(std::string_view text) {
    const MoveWord move = EncodeMove(text);
    return IsPseudoLegalMove(move) && MakeMove(move);
}

void Board::CapturePiece(int square) {
    ZobristHash ^= zobristKeys_[squareToPiece[square].ZobristStartingIndex() + square];
    TakePiece(square);
    if (fireEvents && eventHandler) eventHandler->OnCapturedPiece(square);
}

void Board::JustMoveThePiece(int from, int to) {
    const Piece piece = squareToPiece[from];
    const std::uint64_t* keys = &zobristKeys_[piece.ZobristStartingIndex()];
    ZobristHash ^= keys[from] ^ keys[to];
    TakePiece(from);
    PutPiece(piece, to);
    if (fireEvents && eventHandler) eventHandler->OnMovePiece(from, to);
}

void Board::ReplacePawnWithPromotedPiece(int square) {
    const Piece pawn = squareToPiece[square], queen = OfSide(Piece::WhiteQueen, sideToMove);
    ZobristHash ^= zobristKeys_[pawn.ZobristStartingIndex() + square] ^
                   zobristKeys_[queen.ZobristStartingIndex() + square];
    TakePiece(square);
    PutPiece(queen, square);
    if (fireEvents && eventHandler) eventHandler->OnPromotion(square);
}

void Board::DisableCastlingRights(int mask) {
    const int lost = castlingAndEnPassant.castlingRights & mask;
    for (const int right : Squares(Bitboard(lost)))
        ZobristHash ^= zobristKeys_[ZobristCastlingStartingIndex + right];
    castlingAndEnPassant.castlingRights ^= lost;
}

void Board::SetEnPassantSquare(int square) {
    const auto toggleKey = [this] {
        if (!castlingAndEnPassant.HasEnPassantSquare()) return;
        ZobristHash ^= zobristKeys_[ZobristEnPassantStartingIndex + castlingAndEnPassant.enPassantSquare % 8];
    };
    toggleKey();
    castlingAndEnPassant.enPassantSquare = std::int8_t(square);
    toggleKey();
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
