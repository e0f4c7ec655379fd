// A chess position that finds and makes its moves.
#pragma once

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
class Board : public BoardState {
public:
    enum GameStage { GameStage_Middle = 1, GameStage_End = 2 };

    EventHandler* eventHandler = nullptr;
    bool fireEvents = false; // set only while a move is made that is to be shown

    // The start position.
    Board();
    // Each board draws hash keys of its own. A seed for them saves asking the system for one.
    explicit Board(const BoardState& state);
    Board(const BoardState& state, std::uint64_t keySeed);

    BoardState GetBoardState() const { return *this; }
    // Takes a state of this same board: another board's hash means nothing here.
    void RestoreState(const BoardState& state) { BoardState::operator=(state); }
    // Gives the turn to a side outside the course of moves.
    void SetSideToMove(int side);

    Bitboard GetBoardForSide(int side) const;
    Bitboard AllPieces() const { return GetBoardForSide(Side::White) | GetBoardForSide(Side::Black); }
    bool IsEmpty(int square) const { return squareToPiece[square] == Piece::None; }
    GameStage GetGameStage() const;

    bool IsAttacked(int square, int attackingSide) const;
    bool IsInCheck(int side) const;

    // These moves follow the rules of their pieces but may leave the own king attacked: MakeMove tells.
    // Captures come first.
    MoveList GenerateMoves() const;
    MoveList GenerateCaptureMoves() const;
    // The squares that the piece on a square can move to. Throws std::invalid_argument if there is none.
    Bitboard GetValidMovesForPiece(int square) const;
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

    // The hash by its definition. Moves keep ZobristHash equal to it, a step at a time.
    std::uint64_t CalculateZobristHash() const;

private:
    static constexpr int ZobristBlackToMoveIndex = 768, ZobristCastlingStartingIndex = 769,
                         ZobristEnPassantStartingIndex = 773, ZobristKeyCount = 781;

    void CapturePiece(int square);
    void JustMoveThePiece(int from, int to);
    void ReplacePawnWithPromotedPiece(int square);
    void DisableCastlingRights(int mask);
    void SetEnPassantSquare(int square);

    Bitboard GetValidMovesForPawn(int side, int square) const;
    Bitboard GetCastlingSpots(int square) const;

    std::array<std::uint64_t, ZobristKeyCount> zobristKeys_;
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
