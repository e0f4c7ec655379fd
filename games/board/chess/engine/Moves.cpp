// Finding the moves and the attacks of a position.
#include "games/board/chess/engine/Board.h"

#include <span>
#include <stdexcept>

namespace Ostrevan::Vazaziri::Chess2::Engine {

using namespace BitHelper;
using namespace Constants;

// ---- Where a piece can go ----

Bitboard Board::GetValidMovesForPiece(Piece piece, int square, Bitboard ownBoard) const {
    // Pawns take no ownBoard: they step only to empty squares and capture only enemy pieces or en
    // passant, so there is nothing of their own to mask out.
    switch (piece.Number) {
    case WhiteKingNumber:
    case BlackKingNumber:
        return GetValidMovesForKing(square, ownBoard, false);
    case WhiteQueenNumber:
    case BlackQueenNumber:
        return GetValidMovesForQueen(square, ownBoard);
    case WhiteRookNumber:
    case BlackRookNumber:
        return GetValidMovesForRook(square, ownBoard);
    case WhiteBishopNumber:
    case BlackBishopNumber:
        return GetValidMovesForBishop(square, ownBoard);
    case WhiteKnightNumber:
    case BlackKnightNumber:
        return GetValidMovesForKnight(square, ownBoard);
    case WhitePawnNumber:
        return GetValidMovesForWhitePawn(square);
    case BlackPawnNumber:
        return GetValidMovesForBlackPawn(square);
    default:
        throw std::invalid_argument("Invalid piece.");
    }
}

// GetAllKingAttacks must exclude the castling spots. GetCastlingSpots asks IsAttacked, which asks
// for the other king's attacks; with castling in them, the two kings could ask about each other
// without end.
Bitboard Board::GetValidMovesForKing(int square, Bitboard ownBoard, bool excludeCastlingSpots) const {
    return (_kingAttacks[square] | (excludeCastlingSpots ? 0 : GetCastlingSpots(square))) & ~ownBoard;
}
Bitboard Board::GetValidMovesForQueen(int square, Bitboard ownBoard) const {
    return GetQueenAttacks(_allPieces(), square) & ~ownBoard;
}
Bitboard Board::GetValidMovesForRook(int square, Bitboard ownBoard) const {
    return GetRookAttacks(_allPieces(), square) & ~ownBoard;
}
Bitboard Board::GetValidMovesForBishop(int square, Bitboard ownBoard) const {
    return GetBishopAttacks(_allPieces(), square) & ~ownBoard;
}
Bitboard Board::GetValidMovesForKnight(int square, Bitboard ownBoard) const {
    return _knightAttacks[square] & ~ownBoard;
}

// The second step starts from the first, so both squares must be empty, and only a first step that
// ends on rank index 2 goes on: from 12 to 20 (20 / 8 = 2), then to 28.
Bitboard Board::GetValidMovesForWhitePawn(int square) const {
    const Bitboard empty = ~_allPieces();
    const Bitboard oneStep = BitOf(square) << 8 & empty, twoSteps = (oneStep & _rankMasks[2]) << 8 & empty;
    return oneStep | twoSteps | (GetAttacksForWhitePawn(square) & (_blackPieces() | EnPassantTarget()));
}
Bitboard Board::GetValidMovesForBlackPawn(int square) const {
    // The mirror image of White's: from 52 to 44, which is on rank index 5, then to 36.
    const Bitboard empty = ~_allPieces();
    const Bitboard oneStep = BitOf(square) >> 8 & empty, twoSteps = (oneStep & _rankMasks[5]) >> 8 & empty;
    return oneStep | twoSteps | (GetAttacksForBlackPawn(square) & (_whitePieces() | EnPassantTarget()));
}

Bitboard Board::EnPassantTarget() const {
    return castlingAndEnPassant.HasEnPassantSquare() ? BitOf(castlingAndEnPassant.EnPassantSquare()) : 0;
}

// The cheap tests come first and the attack test last, as it builds whole attack sets. The rook
// itself is not looked for, so the right to castle must be gone once that rook is.
Bitboard Board::GetCastlingSpots(int square) const {
    const auto spot = [&](bool isHeld, const Castling& way) -> Bitboard {
        if (!isHeld || way.king != square || _allPieces() & way.Between()) return 0;
        return IsAttacked(way.KingPath(), -way.side) ? 0 : way.kingTarget;
    };
    // The ways are picked by index, so Castlings has to keep this order.
    return spot(castlingAndEnPassant.CanBlackCastleKingSide(), Castlings[0]) |
           spot(castlingAndEnPassant.CanBlackCastleQueenSide(), Castlings[1]) |
           spot(castlingAndEnPassant.CanWhiteCastleKingSide(), Castlings[2]) |
           spot(castlingAndEnPassant.CanWhiteCastleQueenSide(), Castlings[3]);
}

// ---- What a side attacks ----

static Bitboard AllMovesOfKind(const Board& board, Piece white, int side) {
    // Squares of the side's own pieces are left out, so a piece that is merely guarded by its own
    // side does not count as attacked.
    const Bitboard own = board.GetBoardForSide(side);
    Bitboard targets = 0;
    for (const int square : GetSetBitIndexes2(board.PiecesOf(white, side)))
        targets |= board.GetValidMovesForPiece(OfSide(white, side), square, own);
    return targets;
}

// Unlike pawn moves, these squares count whether or not there is something to capture on them,
// since a king may not pass over them either.
Bitboard Board::GetAllPawnAttacks(int attackingSide) const {
    const Bitboard pawns = PiecesOf(Piece::WhitePawn, attackingSide);
    return attackingSide == Side::White ? GetAttacksForWhitePawn(pawns) : GetAttacksForBlackPawn(pawns);
}
Bitboard Board::GetAllKnightAttacks(int attackingSide) const {
    return AllMovesOfKind(*this, Piece::WhiteKnight, attackingSide);
}
Bitboard Board::GetAllBishopAttacks(int attackingSide) const {
    return AllMovesOfKind(*this, Piece::WhiteBishop, attackingSide);
}
Bitboard Board::GetAllRookAttacks(int attackingSide) const {
    return AllMovesOfKind(*this, Piece::WhiteRook, attackingSide);
}
Bitboard Board::GetAllQueenAttacks(int attackingSide) const {
    return AllMovesOfKind(*this, Piece::WhiteQueen, attackingSide);
}
// The test for no king comes before the index is taken, which needs a set bit.
Bitboard Board::GetAllKingAttacks(int attackingSide) const {
    const Bitboard king = PiecesOf(Piece::WhiteKing, attackingSide);
    if (!king) return 0;
    return GetValidMovesForKing(GetLeastSignificant1BitIndex2(king), GetBoardForSide(attackingSide), true);
}

// Takes several squares at once, as castling needs for the king's path, and stops at the first
// kind of piece that reaches one of them.
bool Board::IsAttacked(Bitboard squares, int attackingSide) const {
    return squares & GetAllPawnAttacks(attackingSide) || squares & GetAllRookAttacks(attackingSide) ||
           squares & GetAllKnightAttacks(attackingSide) || squares & GetAllBishopAttacks(attackingSide) ||
           squares & GetAllQueenAttacks(attackingSide) || squares & GetAllKingAttacks(attackingSide);
}

// Asked after every move, so it looks back from the square: a rook there would reach the rooks that reach it.
bool Board::IsAttacked(int square, int attackingSide) const {
    const auto all = [&](Piece white) { return PiecesOf(white, attackingSide); };
    // Pawns are asked before the test for own pieces, because their attack set keeps own squares
    // while those of the other kinds drop them. Swapping the two lines would make this overload
    // disagree with the one above.
    if (GetAllPawnAttacks(attackingSide) & BitOf(square)) return true;
    if (IsSameSide(squareToPiece[square], attackingSide)) return false;
    // Knight and king steps are the same in both directions, so the steps from the square lead to
    // the attackers.
    if (_knightAttacks[square] & all(Piece::WhiteKnight)) return true;
    if (_kingAttacks[square] & all(Piece::WhiteKing)) return true;
    // Queens go into both groups, as they move along ranks and files as well as diagonals.
    const Bitboard queens = all(Piece::WhiteQueen);
    const Bitboard rooks = queens | all(Piece::WhiteRook), bishops = queens | all(Piece::WhiteBishop);
    // Most squares share no line with a rook or bishop, which is cheap to see.
    return (RookLines(square) & rooks && GetRookAttacks(_allPieces(), square) & rooks) ||
           (BishopLines(square) & bishops && GetBishopAttacks(_allPieces(), square) & bishops);
}

// A side without a king is never in check.
bool Board::IsInCheck(int side) const {
    const Bitboard king = PiecesOf(Piece::WhiteKing, side);
    return king && IsAttacked(GetLeastSignificant1BitIndex2(king), -side);
}

// ---- Move words ----

MoveList Board::GenerateMoves() const {
    // Captures are gathered apart and put in front. GenerateCaptureMoves depends on that, and the
    // search tries them early. The moves may leave the king in check, so callers must skip those
    // that MakeMove refuses.
    MoveList moves, quiet;
    const Bitboard own = GetBoardForSide(sideToMove);
    // The first six of AllPieces are Black's and the last six White's, both from pawn to king.
    // This order also decides which of several equal moves the search picks.
    for (const Piece piece : std::span(AllPieces).subspan(sideToMove == Side::Black ? 0 : 6, 6)) {
        for (const int from : GetSetBitIndexes2(PieceToBitboard[piece.Index()])) {
            for (const int to : GetSetBitIndexes2(GetValidMovesForPiece(piece, from, own))) {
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
        // The first quiet move ends the captures. En passant (5) and a capturing promotion (4 + 8
        // = 12) both hold the capture bit; a promotion without a capture does not and is left out.
        if (!IsCapture(move)) break;
        captures.Add(move);
    }
    return captures;
}

// Looks only at the two squares: the flags are not compared, and the king may still be left in
// check.
bool Board::IsPseudoLegalMove(MoveWord move) const {
    const int from = GetFromSquare(move);
    const Piece piece = squareToPiece[from];
    return IsSameSide(piece, sideToMove) &&
           GetValidMovesForPiece(piece, from, GetBoardForSide(sideToMove)) & BitOf(GetToSquare(move));
}

// Reads the flags off the position before the move, so it must be called before MakeMove. Whether
// the piece can go there is not checked.
MoveWord Board::EncodeMove(int from, int to) const {
    const Piece piece = squareToPiece[from];
    int flags = IsEmpty(to) ? 0 : ThirdBitMask;
    if (piece == Piece::WhitePawn || piece == Piece::BlackPawn) {
        if (to / 8 == 0 || to / 8 == 7) flags |= FourthBitMask;
        // The square captured on is empty, so the capture bit was not set above and comes with
        // this flag.
        if (to == castlingAndEnPassant.EnPassantSquare()) flags |= ThirdAndFirstBitMask;
    } else if (piece == Piece::WhiteKing || piece == Piece::BlackKing) {
        // Castling shows in the king's squares alone: from its starting square to the target of
        // one of the ways. A rook on a higher square than the king means the king's side.
        for (const Castling& way : Castlings)
            if (piece == OfSide(Piece::WhiteKing, way.side) && from == way.king &&
                BitOf(to) == way.kingTarget)
                flags |= way.rook > way.king ? SecondBitMask : SecondAndFirstBitMask;
    }
    // A quiet move from 12 to 28 becomes 12 * 1024 + 28 * 16 = 12736. The flags must stay below
    // 16, or they would run into the target square.
    return MoveWord(from << ToSquareAndMoveFlagsLength | to << MoveFlagsLegth | flags);
}

MoveWord Board::EncodeMove(std::string_view text) const {
    // A blank text gives npos, which the minimum turns into the length, since remove_prefix must
    // not go past the end.
    const std::size_t start = std::min(text.find_first_not_of(" \t\r\n"), text.size());
    text.remove_prefix(start);
    // Starting the second part at from.size() instead of 2 keeps substr within a text of one
    // letter. A fifth letter is ignored, as a promotion is to a queen anyway.
    const std::string_view from = text.substr(0, 2), to = text.substr(from.size(), 2);
    return EncodeMove(AlgebraicToIntegerIndex(from), AlgebraicToIntegerIndex(to));
}

std::string Board::ConvertToAlgebraicNotation(MoveWord move) const {
    return IntegerIndexToAlgebraic(GetFromSquare(move)) + IntegerIndexToAlgebraic(GetToSquare(move)) +
           (IsPromo(move) ? "q" : "");
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
