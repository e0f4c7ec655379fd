// Chess. Who begins has the light pieces; whoever has no move left loses, whether in check or not.
//
// The rules live in the engine. This is the board that people see and touch, and it shows each move exactly
// as the engine tells it.
#pragma once

#include "games/board/chess/Chess2Piece.h"
#include "games/board/chess/Chess2Square.h"
#include "runtime/draw/Pictures.h"

class SoundSource;
class Tocco;

namespace Ostrevan::Vazaziri::Chess2 {

class ChessEngine;

class ControllerChess2 : public LevelController {
public:
    // ---- What the content sets ----
    Ref<PoolSystem> poolValidMoves, poolInvalidMoves, poolPieces;
    Color redPieceColor, bluePieceColor;              // of who begins, and of the other one
    std::vector<PictureRef> spritePezzi, spriteOcchi; // by kind of piece
    SoundRef suonoMangiato, suonoSelezionato, suonoPromosso, suonoVietato;
    std::vector<SoundRef> suonoMosso;
    Ref<Camera> telecamera;
    Ref<Particles> avvertimentoScacco;    // around a king in check
    Ref<Particles> schegge;               // of captured pieces
    Ref<SoundSource> audioTremolo;        // heard while a king is in check
    std::vector<Ref<Object>> ultimaMossa; // the marks of the last move, from and to
    Ref<Object> segnoSelezione;           // lies under the selected piece
    Ref<Object> gameOverPopup;

    // ---- The game as it stands ----
    Player player = Player::RED;     // the side to move
    Player fullPlayer = Player::RED; // the seat that moves for it
    Player startingPlayer = Player::RED, winner = Player::RED;
    bool isInCheck = false; // the side to move
    int numeroPezziRossi = 16, numeroPezziBlu = 16;
    Ref<Chess2Piece> selectedPiece;
    std::vector<Chess2Move> possibleMoves; // of the selected piece
    Chess2Square board[8][8];              // by file and rank
    std::vector<Chess2Piece*> movingPieces;
    Callback<void()> promotePieceBeforeNextTurn;
    std::unique_ptr<ChessEngine> chessEngine;

    ControllerChess2();
    ~ControllerChess2() override;

    // The column that shows a file, and the file that a column shows. While BLUE has the light pieces the
    // board is mirrored, so that each queen stands on her own colour.
    int Mirrored(int file) const { return startingPlayer == Player::BLUE ? 7 - file : file; }
    static bool IsCoordinateOutsideBoard(Vec2Int coordinate);
    // None outside the board.
    Chess2Square* GetSquare(Vec2Int coordinate);
    std::vector<Chess2Piece*> GetPiecesOfPlayer(Player seat);
    Chess2Square* GetSquareOfKing(Player seat);
    Color GetPieceColor(Player seat) const { return seat == startingPlayer ? redPieceColor : bluePieceColor; }
    static Color GetBackgroundColor(Player seat) { return PlayerMethods::GetBackgroundColor(seat); }

    // ---- Its course ----
    void GeneratePieces();
    void GeneratePiece(Chess2Square& square, Chess2Piece::TipoPezzo kind, Player seat);
    // Begins the turn of `player`.
    void ChangeTurn();
    void FlipPieces(Player seat);
    void MakeCPUMove();
    void GameOverHomePressed();

    // ---- Touches ----
    // The first turn begins before the countdown is over.
    bool canTap() const override { return inited && LevelController::canTap(); }
    void OnTap(std::shared_ptr<Tocco> tocco);
    void SelectPieceOnSquare(Chess2Square& square);
    void DeselectPiece();
    void MoveSelectedPieceTo(Chess2Square& square);
    void HighlightSquares(const std::vector<Chess2Move>& moves);
    void RemoveSquaresHighlight();

    // ---- What the engine tells of a move ----
    void CapturePiece(Chess2Square& square);
    void MakeMove(Chess2Square& from, Chess2Square& to);
    void PromotePiece(Chess2Square& square);

    void OnStarted() override;
    void Initialize() override;
    void OnDestroyed() override;

private:
    void NextTurn();
    bool HasLegalMove();
    bool CanMoveFrom(const Chess2Square& square);
    Routine AwaitCPUMove();
    void ShowCheck(bool isShown);
    void ShowGameOver();
    void Refuse();
    void PieceHasArrived(Chess2Piece& piece);
};

} // namespace Ostrevan::Vazaziri::Chess2
