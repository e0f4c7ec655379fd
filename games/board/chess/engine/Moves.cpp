// Finding the moves of a position.
#include "games/board/chess/engine/Attacks.h"
#include "games/board/chess/engine/Board.h"

#include <stdexcept>

namespace Ostrevan::Vazaziri::Chess2::Engine {

namespace {

constexpr Bitboard Rank(int rank) { return Bitboard(0xFF) << 8 * rank; }
constexpr Bitboard OneForward(Bitboard set, int side) { return side == Side::White ? set << 8 : set >> 8; }

} // namespace

MoveList Board::GenerateMoves() const {
    MoveList moves, quiet;
    for (int number = Piece::WhitePawn.Number; number >= Piece::WhiteKing.Number; --number) {
        const Piece piece{std::int8_t(number * sideToMove)};
        for (const int from : Squares(PieceToBitboard[piece.Index()])) {
            for (const int to : Squares(GetValidMovesForPiece(from))) {
                const MoveWord move = EncodeMove(from, to);
                (IsCapture(move) ? moves : quiet).Add(move);
            }
        }
    }
    moves.Add(quiet);
    return moves;
}

MoveList Board::GenerateCaptureMoves() const {
    MoveList captures;
    for (const MoveWord move : GenerateMoves()) {
        if (!IsCapture(move)) break;
        captures.Add(move);
    }
    return captures;
}

Bitboard Board::GetValidMovesForPiece(int square) const {
    const int number = squareToPiece[square].Number, side = number > 0 ? Side::White : Side::Black;
    const Bitboard own = GetBoardForSide(side), occupied = own | GetBoardForSide(-side);
    switch (number * side) {
    case Piece::WhiteKing.Number:
        return (KingAttacks[square] | GetCastlingSpots(square)) & ~own;
    case Piece::WhiteQueen.Number:
        return GetQueenAttacks(occupied, square) & ~own;
    case Piece::WhiteRook.Number:
        return GetRookAttacks(occupied, square) & ~own;
    case Piece::WhiteBishop.Number:
        return GetBishopAttacks(occupied, square) & ~own;
    case Piece::WhiteKnight.Number:
        return KnightAttacks[square] & ~own;
    case Piece::WhitePawn.Number:
        return GetValidMovesForPawn(side, square);
    default:
        throw std::invalid_argument("Invalid piece.");
    }
}

Bitboard Board::GetValidMovesForPawn(int side, int square) const {
    const Bitboard empty = ~AllPieces();
    const Bitboard oneStep = OneForward(BitOf(square), side) & empty;
    const Bitboard twoSteps = OneForward(oneStep & Rank(side == Side::White ? 2 : 5), side) & empty;
    Bitboard prey = GetBoardForSide(-side);
    if (castlingAndEnPassant.HasEnPassantSquare()) prey |= BitOf(castlingAndEnPassant.enPassantSquare);
    return oneStep | twoSteps | (GetPawnAttacks(side, square) & prey);
}

Bitboard Board::GetCastlingSpots(int square) const {
    Bitboard spots = 0;
    for (const int right : Squares(castlingAndEnPassant.castlingRights)) {
        const Castling& way = Castlings[right];
        if (way.king != square || AllPieces() & way.Between()) continue;
        // The king may not start, pass or arrive under attack.
        if (IsAttacked(square, -way.side) || IsAttacked(square + way.Step(), -way.side) ||
            IsAttacked(way.KingTarget(), -way.side))
            continue;
        spots |= BitOf(way.KingTarget());
    }
    return spots;
}

bool Board::IsPseudoLegalMove(MoveWord move) const {
    const int from = GetFromSquare(move);
    return squareToPiece[from].Number * sideToMove > 0 &&
           GetValidMovesForPiece(from) & BitOf(GetToSquare(move));
}

MoveWord Board::EncodeMove(int from, int to) const {
    const Piece piece = squareToPiece[from];
    int flags = IsEmpty(to) ? QuietFlag : CaptureFlag;
    if (piece == Piece::WhitePawn || piece == Piece::BlackPawn) {
        if (to / 8 == 0 || to / 8 == 7) flags |= PromotionFlag;
        if (to == castlingAndEnPassant.enPassantSquare) flags |= EnPassantFlag;
    } else if (piece == Piece::WhiteKing || piece == Piece::BlackKing) {
        if (to - from == 2) flags = KingSideCastleFlag;
        if (from - to == 2) flags = QueenSideCastleFlag;
    }
    return MoveWord(from << 10 | to << 4 | flags);
}

MoveWord Board::EncodeMove(std::string_view text) const {
    const std::size_t start = std::min(text.find_first_not_of(" \t\r\n"), text.size());
    text.remove_prefix(start);
    const std::string_view from = text.substr(0, 2), to = text.substr(from.size(), 2);
    return EncodeMove(AlgebraicToIntegerIndex(from), AlgebraicToIntegerIndex(to));
}

std::string Board::ConvertToAlgebraicNotation(MoveWord move) const {
    return IntegerIndexToAlgebraic(GetFromSquare(move)) + IntegerIndexToAlgebraic(GetToSquare(move)) +
           (IsPromo(move) ? "q" : "");
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
