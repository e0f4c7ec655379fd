// A chess position that finds and makes its moves.
#pragma once

#include "games/board/chess/engine/Attacks.h"
#include "games/board/chess/engine/BoardState.h"
#include "games/board/chess/engine/Moves.h"

namespace Ostrevan::Vazaziri::Chess2::Engine {

// Hears each part of a move as it is made: capture, move, the rook's move in castling, promotion.
class EventHandler {
public:
    virtual ~EventHandler() = default;
    virtual void OnCapturedPiece(int square) = 0;
    virtual void OnMovePiece(int from, int to) = 0;
    virtual void OnPromotion(int square) = 0;
};

// One thread at a time, but several may copy the state while nobody changes it.
class Board : public Attacks {
public:
    EventHandler* eventHandler = nullptr;
    BoardState::Position squareToPiece{};
    BoardState::Bitboards PieceToBitboard{};
    CastlingAndEnPassantRights castlingAndEnPassant;
    int sideToMove = Side::White;
    std::uint64_t ZobristHash = 0;
    bool fireEvents = false; // set only while a move is made that is to be shown

    // The start position.
    Board();
    // Takes over the state's hash, and changes it by hash keys of its own. A seed for them saves asking the
    // system for one.
    explicit Board(const BoardState& state);
    Board(const BoardState& state, std::uint64_t keySeed);

    BoardState GetBoardState() const {
        return {squareToPiece, PieceToBitboard, castlingAndEnPassant, sideToMove, ZobristHash};
    }
    void RestoreState(const BoardState& state) {
        squareToPiece = state.CurrentBoardPosition;
        PieceToBitboard = state.PieceToBitboard;
        castlingAndEnPassant = state.CastlingAndEnPassant;
        sideToMove = state.SideToMove;
        ZobristHash = state.ZobristHash;
    }
    // Gives the turn to a side outside the course of moves.
    void SetSideToMove(int side);
    std::string ToString() const { return GetBoardState().ToFenString(); }

    // ---- Who stands where ----
    Bitboard _whitePieces() const { return SixBitboardsFrom(Piece::WhiteKing); }
    Bitboard _blackPieces() const { return SixBitboardsFrom(Piece::BlackPawn); }
    Bitboard _allPieces() const { return _whitePieces() | _blackPieces(); }
    Bitboard GetBoardForSide(int side) const { return side == Side::Black ? _blackPieces() : _whitePieces(); }
    // The pieces of one kind, which is named by White's, in the colour of `side`.
    Bitboard PiecesOf(Piece white, int side) const {
        return PieceToBitboard[white.Number * side + Piece::None.Index()];
    }
    static bool IsSameSide(Piece piece, int side) { return piece.Number * side > 0; }
    bool IsEmpty(int square) const { return squareToPiece[square] == Piece::None; }
    Constants::GameStage GetGameStage() const;

    // ---- Where a piece can go; `ownBoard` is where the pieces of its side stand ----
    // Throws std::invalid_argument for Piece::None.
    Bitboard GetValidMovesForPiece(Piece piece, int square, Bitboard ownBoard) const;
    Bitboard GetValidMovesForKing(int square, Bitboard ownBoard, bool excludeCastlingSpots) const;
    Bitboard GetValidMovesForQueen(int square, Bitboard ownBoard) const;
    Bitboard GetValidMovesForRook(int square, Bitboard ownBoard) const;
    Bitboard GetValidMovesForBishop(int square, Bitboard ownBoard) const;
    Bitboard GetValidMovesForKnight(int square, Bitboard ownBoard) const;
    Bitboard GetValidMovesForWhitePawn(int square) const;
    Bitboard GetValidMovesForBlackPawn(int square) const;
    Bitboard GetCastlingSpots(int square) const;

    // ---- What a side attacks; only pawns attack squares of their own side, too ----
    Bitboard GetAllPawnAttacks(int attackingSide) const;
    Bitboard GetAllKnightAttacks(int attackingSide) const;
    Bitboard GetAllBishopAttacks(int attackingSide) const;
    Bitboard GetAllRookAttacks(int attackingSide) const;
    Bitboard GetAllQueenAttacks(int attackingSide) const;
    Bitboard GetAllKingAttacks(int attackingSide) const;
    // Whether any of the squares is.
    bool IsAttacked(Bitboard squares, int attackingSide) const;
    bool IsAttacked(int square, int attackingSide) const;
    bool IsInCheck(int side) const;

    // ---- Moves ----
    // These moves follow the rules of their pieces but may leave the own king attacked: MakeMove tells.
    // Captures come first.
    MoveList GenerateMoves() const;
    MoveList GenerateCaptureMoves() const;
    bool IsPseudoLegalMove(MoveWord move) const;

    MoveWord EncodeMove(int from, int to) const;
    // From a text like "e2e4". Throws std::out_of_range for squares that are none.
    MoveWord EncodeMove(std::string_view text) const;
    std::string ConvertToAlgebraicNotation(MoveWord move) const;

    // Makes a move of the above. False if it would leave the own king attacked; the board then stays as it
    // was.
    bool MakeMove(MoveWord move);
    // The same for any two squares. False as well if the piece does not move like that.
    bool MakeUserMove(std::string_view text);
    // Two steps of MakeMove. They keep the hash and tell the event handler.
    void JustMoveThePiece(Piece piece, int from, int to);
    void ReplacePawnWithPromotedPiece(Piece promoted, Piece pawn, int square);

    // The hash by its definition. Each move changes ZobristHash by the same bits.
    std::uint64_t CalculateZobristHash() const;

private:
    void Initialise();
    void InitialiseZobristHash(std::uint64_t keySeed);

    void CapturePiece(int square);
    void DisableCastlingRights(int mask);
    void SetEnPassantSquare(int square);
    std::uint64_t CastlingKeys(int rights) const;
    std::uint64_t EnPassantKey() const;

    Bitboard EnPassantTarget() const;
    Bitboard SixBitboardsFrom(Piece first) const {
        const Bitboard* sets = &PieceToBitboard[first.Index()];
        return sets[0] | sets[1] | sets[2] | sets[3] | sets[4] | sets[5];
    }

    std::array<std::uint64_t, Constants::ZobristKeyCount> _zobristKeys;
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
