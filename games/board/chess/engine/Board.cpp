/*
 * Holds a chess position and plays moves on it. The same pieces are kept twice, as one bitboard
 * for each kind and as squareToPiece, and the Zobrist hash is kept in step by XOR; the helpers
 * that capture, move and promote change all three together and then tell the event handler, if
 * events are on. MakeMove strings these helpers together, then tests the mover's king and takes
 * the move back if it is attacked.
 */
#include "games/board/chess/engine/Board.h"

#include "games/board/chess/engine/Utility.h"

namespace Ostrevan::Vazaziri::Chess2::Engine {

using namespace BitHelper;
using namespace Constants;

namespace {

// The castling rights that are lost when a piece leaves a square or is captured on it: while a right is held,
// its king and rook have not moved, so there is no need to ask which piece it is.
constexpr std::array<std::uint8_t, 64> RightsOfSquare = [] {
    std::array<std::uint8_t, 64> rights{};
    for (std::size_t right = 0; right < Castlings.size(); ++right) {
        // The place in Castlings is also the bit of the right. A king's square collects several
        // bits, hence the |=.
        rights[Castlings[right].king] |= BitOf(right);
        rights[Castlings[right].rook] |= BitOf(right);
    }
    return rights;
}();

} // namespace

Board::Board() { Initialise(); }

// Hashes can be compared just between boards whose keys come from the same seed.
Board::Board(const BoardState& state) : Board(state, Utility::GetPseudoRandomNumber()) {}

Board::Board(const BoardState& state, std::uint64_t keySeed) {
    InitialiseZobristHash(keySeed);
    RestoreState(state);
}

void Board::Initialise() {
    // The order must match Piece::Index(): black pawns at 0, white pawns at 12, and the two sides
    // mirrored around the empty slot 6.
    PieceToBitboard = {InitialBlackPawnsBitboard,
                       InitialBlackKnightsBitboard,
                       InitialBlackBishopsBitboard,
                       InitialBlackRooksBitboard,
                       InitialBlackQueensBitboard,
                       InitialBlackKingBitboard,
                       0,
                       InitialWhiteKingBitboard,
                       InitialWhiteQueensBitboard,
                       InitialWhiteRooksBitboard,
                       InitialWhiteBishopsBitboard,
                       InitialWhiteKnightsBitboard,
                       InitialWhitePawnsBitboard};
    for (const Piece piece : AllPieces)
        for (const int square : GetSetBitIndexes2(PieceToBitboard[piece.Index()]))
            squareToPiece[square] = piece;
    // Comes last, since the hash is calculated from squareToPiece.
    InitialiseZobristHash(Utility::GetPseudoRandomNumber());
}

// ---- The hash ----

void Board::InitialiseZobristHash(std::uint64_t keySeed) {
    for (std::uint64_t& key : _zobristKeys) {
        // One step of the SplitMix64 generator: fast, and no bit of the keys follows from the others.
        std::uint64_t bits = keySeed += 0x9E3779B97F4A7C15;
        bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
        key = bits ^ bits >> 31;
    }
    ZobristHash = CalculateZobristHash();
}

std::uint64_t Board::CalculateZobristHash() const {
    std::uint64_t hash = sideToMove == Side::Black ? _zobristKeys[ZobristBlackToMoveIndex] : 0;
    for (int square = 0; square < 64; ++square)
        if (!IsEmpty(square)) hash ^= _zobristKeys[squareToPiece[square].ZobristStartingIndex() + square];
    return hash ^ CastlingKeys(castlingAndEnPassant.CastlingRights()) ^ EnPassantKey();
}

std::uint64_t Board::CastlingKeys(int rights) const {
    std::uint64_t keys = 0;
    for (const int right : GetSetBitIndexes2(rights)) keys ^= _zobristKeys[Castlings[right].zobristIndex];
    return keys;
}

std::uint64_t Board::EnPassantKey() const {
    if (!castlingAndEnPassant.HasEnPassantSquare()) return 0;
    // The file is enough, so square 20 uses the key of file 4.
    return _zobristKeys[ZobristEnPassantStartingIndex + castlingAndEnPassant.EnPassantSquare() % 8];
}

// ---- The course of the game ----

void Board::SetSideToMove(int side) {
    // After a normal move the side has changed already, and returning here keeps the en passant
    // square that MakeMove has set.
    if (side == sideToMove) return;
    // Nobody may capture in passing a pawn of his own.
    SetEnPassantSquare(InvalidEnPassantSquare);
    sideToMove = side;
    ZobristHash ^= _zobristKeys[ZobristBlackToMoveIndex];
}

GameStage Board::GetGameStage() const {
    for (const int side : {Side::Black, Side::White}) {
        const Bitboard minorPieces = PiecesOf(Piece::WhiteKnight, side) | PiecesOf(Piece::WhiteBishop, side);
        // One side with a queen and at least two minor pieces is enough for the middle game.
        if (PiecesOf(Piece::WhiteQueen, side) && GetNumberOfSetBits(minorPieces) > 1) return GameStage_Middle;
    }
    return GameStage_End;
}

bool Board::MakeMove(MoveWord move) {
    if (move == InvalidMove) return false;
    const BoardState before = GetBoardState();
    const int mover = sideToMove, from = GetFromSquare(move), to = GetToSquare(move);
    const Piece piece = squareToPiece[from];

    // The captured piece goes first, or the mover would overwrite its entry in squareToPiece. En
    // passant the pawn stands one rank behind the target: White landing on 43 captures on 35.
    if (IsCapture(move)) CapturePiece(IsEnPassant(move) ? to - 8 * mover : to);
    JustMoveThePiece(piece, from, to);
    // The king has moved already and `to` is its new square: 6 brings the rook from 7 to 5, and on
    // the queen's side 2 brings it from 0 to 3.
    if (IsKingSideCastle(move)) JustMoveThePiece(OfSide(Piece::WhiteRook, mover), to + 1, to - 1);
    if (IsQueenSideCastle(move)) JustMoveThePiece(OfSide(Piece::WhiteRook, mover), to - 2, to + 1);
    DisableCastlingRights(RightsOfSquare[from] | RightsOfSquare[to]);

    const bool isDoubleStep = piece == OfSide(Piece::WhitePawn, mover) && to - from == 16 * mover;
    // A step from 12 to 28 leaves 20 as the en passant square. Any other move clears it, so the
    // chance lasts for one reply.
    SetEnPassantSquare(isDoubleStep ? to - 8 * mover : InvalidEnPassantSquare);
    if (IsPromo(move)) ReplacePawnWithPromotedPiece(OfSide(Piece::WhiteQueen, mover), piece, to);

    sideToMove = -mover;
    ZobristHash ^= _zobristKeys[ZobristBlackToMoveIndex];
    // `mover` was saved before the side changed, so this asks about the king of the one who has
    // just moved.
    if (!IsInCheck(mover)) return true;
    RestoreState(before);
    return false;
}

bool Board::MakeUserMove(std::string_view text) {
    const MoveWord move = EncodeMove(text);
    // MakeMove checks nothing but the king afterwards, so the move has to be tested as
    // pseudo-legal first.
    return IsPseudoLegalMove(move) && MakeMove(move);
}

void Board::CapturePiece(int square) {
    const Piece piece = squareToPiece[square];
    ZobristHash ^= _zobristKeys[piece.ZobristStartingIndex() + square];
    // XOR toggles the bit, so the piece must really stand here; on an empty square it would appear
    // instead.
    PieceToBitboard[piece.Index()] ^= BitOf(square);
    squareToPiece[square] = Piece::None;
    if (fireEvents && eventHandler) eventHandler->OnCapturedPiece(square);
}

void Board::JustMoveThePiece(Piece piece, int from, int to) {
    const std::uint64_t* keys = &_zobristKeys[piece.ZobristStartingIndex()];
    ZobristHash ^= keys[from] ^ keys[to];
    PieceToBitboard[piece.Index()] ^= BitOf(from) | BitOf(to);
    squareToPiece[from] = Piece::None;
    squareToPiece[to] = piece;
    if (fireEvents && eventHandler) eventHandler->OnMovePiece(from, to);
}

void Board::ReplacePawnWithPromotedPiece(Piece promoted, Piece pawn, int square) {
    // The same two XORs take the pawn out and put the promoted piece in, because one bit is set
    // and the other is not.
    for (const Piece piece : {pawn, promoted}) {
        ZobristHash ^= _zobristKeys[piece.ZobristStartingIndex() + square];
        PieceToBitboard[piece.Index()] ^= BitOf(square);
    }
    squareToPiece[square] = promoted;
    if (fireEvents && eventHandler) eventHandler->OnPromotion(square);
}

void Board::DisableCastlingRights(int mask) {
    // Just the rights still held are taken out of the hash; a lost one would have its key put back
    // in.
    ZobristHash ^= CastlingKeys(castlingAndEnPassant.CastlingRights() & mask);
    castlingAndEnPassant.DisableCastlingRights(mask);
}

void Board::SetEnPassantSquare(int square) {
    // The old key goes out before the square changes and the new one comes in after; without a
    // square the key is 0.
    ZobristHash ^= EnPassantKey();
    castlingAndEnPassant.SetEnPassantSquare(square);
    ZobristHash ^= EnPassantKey();
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
