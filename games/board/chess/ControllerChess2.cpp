/*
 * Runs a chess game on the screen: it lays out the pieces, turns taps into moves for the engine
 * and shows the moves as slides. ChangeTurn begins a turn by opening the board to taps, starting
 * the computer's move or ending the game. The moves come in through CapturePiece, MakeMove and
 * PromotePiece, and a capture has to come before the move onto its square. movingPieces lists what
 * still slides, and the last arrival calls NextTurn. Square and piece point at each other, so both
 * links must change together.
 */
#include "games/board/chess/ControllerChess2.h"

#include "framework/touch/Tocco.h"
#include "games/board/chess/ChessEngine.h"
#include "runtime/base/Text.h"

namespace Ostrevan::Vazaziri::Chess2 {

using Shared::LogFailure;
using TipoPezzo = Chess2Piece::TipoPezzo;

DESCRIBE(ControllerChess2, LevelController) {
    FIELDS(poolValidMoves, poolInvalidMoves, poolPieces, redPieceColor, bluePieceColor, spritePezzi,
           spriteOcchi, suonoMangiato, suonoSelezionato, suonoPromosso, suonoVietato, suonoMosso, telecamera,
           avvertimentoScacco, schegge, audioTremolo, ultimaMossa, segnoSelezione, gameOverPopup);
    OPERATIONS(GeneratePieces, OnTap, GameOverHomePressed);
}

// Both are defined here because the unique_ptr needs the complete ChessEngine, which the header
// just declares.
ControllerChess2::ControllerChess2() = default;
ControllerChess2::~ControllerChess2() = default;

// ---- Beginning and end ----

void ControllerChess2::OnStarted() {
    LevelController::OnStarted();
    if (isVsComputer) gameView()->ShowBannerAd();
    if (isVsComputer)
        gameView()->PlaceUIScoreAtTop();
    else
        gameView()->PlaceUIScoreAtBottom();
    gameView()->PlaceUIExitAtTop();
    for (int x = 0; x < 8; ++x)
        for (int y = 0; y < 8; ++y) board[x][y] = Chess2Square(x, y);
    chessEngine = std::make_unique<ChessEngine>(*this);
    CallLater(0.3f, {this, &ControllerChess2::GeneratePieces}); // for all to see, while the countdown runs
}

void ControllerChess2::OnDestroyed() {
    chessEngine.reset(); // disposes of it
    LevelController::OnDestroyed();
}

void ControllerChess2::Initialize() {
    LevelController::Initialize();
    gameView()->UpdateScore(Player::RED, numeroPezziRossi);
    gameView()->UpdateScore(Player::BLUE, numeroPezziBlu);
}

void ControllerChess2::GeneratePieces() {
    fullPlayer = isVsComputer ? Player::RED : gameView()->GetNextStartingPlayer();
    // startingPlayer must be known before the squares and pieces are set up, since Mirrored and
    // GetPieceColor read it.
    player = startingPlayer = PlayerMethods::Normalize(fullPlayer);
    // File 0 gets x 0.5 when RED begins and 7.5 when BLUE does. This has to come before the
    // pieces, which are placed at piecePosition. The coordinate itself is not mirrored.
    for (auto& file : board)
        for (Chess2Square& square : file) square.piecePosition.x = Mirrored(square.coordinate.x) + 0.5f;
    constexpr TipoPezzo officers[] = {TipoPezzo::Torre,   TipoPezzo::Cavallo, TipoPezzo::Alfiere,
                                      TipoPezzo::Regina,  TipoPezzo::Re,      TipoPezzo::Alfiere,
                                      TipoPezzo::Cavallo, TipoPezzo::Torre};
    for (int x = 0; x < 8; ++x) {
        GeneratePiece(board[x][0], officers[x], Player::RED);
        GeneratePiece(board[x][1], TipoPezzo::Pedone, Player::RED);
        GeneratePiece(board[x][6], TipoPezzo::Pedone, Player::BLUE);
        GeneratePiece(board[x][7], officers[x], Player::BLUE);
    }
    // The pieces must be in place by now: on an empty board HasLegalMove would find nothing and
    // the game would end at once.
    ChangeTurn();
}

void ControllerChess2::GeneratePiece(Chess2Square& square, TipoPezzo kind, Player seat) {
    square.piece = poolPieces->Istanzia(square.piecePosition)->Get<Chess2Piece>();
    square.piece->Initialize(kind, seat, square, *this);
}

void ControllerChess2::ShowGameOver() {
    // It faces the one who has lost, and who has just looked for a move.
    if (!isVsComputer && winner == Player::RED) gameOverPopup->SetLocalEuler({0, 0, 180});
    TransizioneExtensionMethod::Appari(gameOverPopup);
    Character::ShowWinner(object, winner);
}

void ControllerChess2::GameOverHomePressed() {
    gameOverPopup->SetActive(false);
    // No NextTurn follows the last move, so `player` is still the loser and ShowCheck finds the
    // king that it set trembling.
    if (isInCheck) ShowCheck(false); // no heartbeat below the fanfare
    GameFinished(winner, 0);
}

// ---- Looking things up ----

bool ControllerChess2::IsCoordinateOutsideBoard(Vec2Int coordinate) {
    const auto [x, y] = coordinate;
    return x < 0 || x > 7 || y < 0 || y > 7;
}

Chess2Square* ControllerChess2::GetSquare(Vec2Int coordinate) {
    return IsCoordinateOutsideBoard(coordinate) ? nullptr : &board[coordinate.x][coordinate.y];
}

std::vector<Chess2Piece*> ControllerChess2::GetPiecesOfPlayer(Player seat) {
    std::vector<Chess2Piece*> pieces;
    for (auto& file : board)
        for (Chess2Square& square : file)
            if (!square.IsFree() && square.piece->player == seat) pieces.push_back(&*square.piece);
    return pieces;
}

Chess2Square* ControllerChess2::GetSquareOfKing(Player seat) {
    for (const Chess2Piece* piece : GetPiecesOfPlayer(seat))
        if (piece->tipoPezzo == TipoPezzo::Re) return piece->square;
    return nullptr;
}

// ---- Turns ----

void ControllerChess2::ChangeTurn() {
    // The engine must know the side before HasLegalMove asks it for moves.
    chessEngine->SetSideToMove(player);
    ColorGround(object, *telecamera, GetBackgroundColor(player), 0.2f);
    gameView()->ChangeTurn(fullPlayer);
    Character::ShowTurn(object, fullPlayer);
    if (isInCheck) ShowCheck(true);

    if (!HasLegalMove()) {
        SetCanTap(false);
        winner = PlayerMethods::Invert(player);
        RastelTween::DelayedCall(object, {this, &ControllerChess2::ShowGameOver}, 1);
    } else if (gameView()->IsPlayerBot(player)) {
        RastelTween::DelayedCall(object, {this, &ControllerChess2::MakeCPUMove}, 1);
    } else {
        if (!isVsComputer) FlipPieces(player);
        SetCanTap(true);
    }
}

void ControllerChess2::FlipPieces(Player seat) {
    for (const Player owner : {Player::RED, Player::BLUE})
        for (Chess2Piece* piece : GetPiecesOfPlayer(owner)) piece->Flip(seat);
}

void ControllerChess2::NextTurn() {
    fullPlayer = gameView()->GetNextPlayerInTurnCycle(fullPlayer);
    player = PlayerMethods::Normalize(fullPlayer);
    ChangeTurn();
}

bool ControllerChess2::HasLegalMove() {
    return std::ranges::any_of(GetPiecesOfPlayer(player),
                               [this](const Chess2Piece* piece) { return CanMoveFrom(*piece->square); });
}

// If the engine fails, canMove stays false: the piece counts as unable to move, and the search
// goes on with the next one.
bool ControllerChess2::CanMoveFrom(const Chess2Square& square) {
    bool canMove = false;
    if (!LogFailure([&] {
            // The list also holds moves that are marked as not valid, which the board shows but
            // refuses.
            canMove = std::ranges::any_of(chessEngine->GetPossibleMoves(square), &Chess2Move::isValid);
        }))
        Log::Error(
            Format("GetPossibleMoves failed at square ({0}, {1})", square.coordinate.x, square.coordinate.y));
    return canMove;
}

void ControllerChess2::MakeCPUMove() {
    CalculateDifficulty(DifficultyCalculationType::Random);
    Run(AwaitCPUMove());
}

Routine ControllerChess2::AwaitCPUMove() {
    co_await chessEngine->MakeCPUMove(difficultyCalculatedInverse());
    // A move has put its pieces into movingPieces, and the last arrival ends the turn. If nothing
    // slides, no arrival will come, so the turn is passed on here.
    if (!movingPieces.empty())
        AudioManagerExtensionMethod::Play(suonoSelezionato, {.volume = 0.5f});
    else
        NextTurn();
}

// Works on the king of `player`, so the warning has to be taken down before NextTurn changes
// sides. MakeMove does so before the king can leave its square.
void ControllerChess2::ShowCheck(bool isShown) {
    Chess2Square* const king = GetSquareOfKing(player);
    king->piece->Tremble(isShown);
    RastelTween::Audio(*audioTremolo, isShown ? 0.5f : 0, 1);
    if (isShown) {
        avvertimentoScacco->At(king->piecePosition + Vec3(0, 0, -1)).Play();
    } else {
        avvertimentoScacco->Stop();
    }
}

// ---- Touches ----

void ControllerChess2::OnTap(ToccoRef tocco) {
    if (!canTap() || tocco->isCancellato) return;
    const Vec3 at = tocco->posizioneInizialeWorld; // it may roll a little
    // A plain cast would turn a touch at x -0.3 into column 0; floor gives -1, which is outside.
    // When BLUE began, x 2.7 is column 2 and so file 5.
    Chess2Square* const square = GetSquare({Mirrored(int(std::floor(at.x))), int(std::floor(at.y))});
    if (!square) return;
    const bool isOwn = !square->IsFree() && square->piece->player == player;
    if (!selectedPiece) {
        if (isOwn) SelectPieceOnSquare(*square);
        return;
    }
    // Targets are looked up first, as they may be free or hold an enemy piece. Otherwise a free
    // square drops the selection, another own piece takes it over, and the selected piece or an
    // enemy out of reach changes nothing.
    const auto move = std::ranges::find(possibleMoves, square, &Chess2Move::square);
    if (move != possibleMoves.end()) {
        if (move->isValid)
            MoveSelectedPieceTo(*square);
        else
            Refuse();
    } else if (square->IsFree()) {
        DeselectPiece();
    } else if (isOwn && square->piece != selectedPiece) {
        DeselectPiece();
        SelectPieceOnSquare(*square);
    }
}

void ControllerChess2::SelectPieceOnSquare(Chess2Square& square) {
    AudioManagerExtensionMethod::Play(suonoSelezionato, {.volume = 0.5f});
    RastelTween::Punch(square.piece->object, 1.2f, 1, 0.3f);
    possibleMoves = chessEngine->GetPossibleMoves(square);
    // The sound and the punch have answered the tap, but a piece without moves is not selected.
    // One that has just invalid moves is, and its refused squares are shown.
    if (possibleMoves.empty()) return;
    selectedPiece = square.piece;
    selectedPiece->Raise(true);
    segnoSelezione->SetPosition(square.piecePosition);
    segnoSelezione->SetActive(true);
    HighlightSquares(possibleMoves);
}

// possibleMoves keeps its old content: OnTap reads it while a piece is selected, and selecting
// fills it anew.
void ControllerChess2::DeselectPiece() {
    if (selectedPiece) selectedPiece->Raise(false);
    selectedPiece = nullptr;
    RemoveSquaresHighlight();
}

void ControllerChess2::HighlightSquares(const std::vector<Chess2Move>& moves) {
    for (const Chess2Move& move : moves)
        (move.isValid ? poolValidMoves : poolInvalidMoves)->Istanzia(move.square->piecePosition);
}

void ControllerChess2::RemoveSquaresHighlight() {
    segnoSelezione->SetActive(false);
    poolValidMoves->DisattivaTutti();
    poolInvalidMoves->DisattivaTutti();
}

void ControllerChess2::MoveSelectedPieceTo(Chess2Square& square) {
    SetCanTap(false);
    // Read before DeselectPiece, which clears selectedPiece.
    const Chess2Square& from = *selectedPiece->square;
    DeselectPiece();
    chessEngine->MakeMove(from, square);
}

// Its king would be attacked.
void ControllerChess2::Refuse() {
    AudioManagerExtensionMethod::Play(suonoVietato);
    // An earlier punch or shake may be cut off halfway, so scale and position are put right before
    // the new shake. The piece stays selected.
    RastelTween::Cancella(selectedPiece->object);
    selectedPiece->object.SetLocalScale(1);
    selectedPiece->ResetPosition();
    RastelTween::Shake(selectedPiece->object, 0.8f, 0.15f);
}

// ---- Moves as the engine makes them ----

void ControllerChess2::CapturePiece(Chess2Square& square) {
    // The reference is taken before the links are cut, because the delayed Die still needs the
    // piece. The square is free at once, as MakeMove demands.
    Chess2Piece& piece = *square.piece;
    piece.square = nullptr;
    square.piece = nullptr;
    RastelTween::DelayedCall(piece.object, {&piece, &Chess2Piece::Die}, 0.1f);
}

void ControllerChess2::MakeMove(Chess2Square& from, Chess2Square& to) {
    if (from.IsFree()) throw std::logic_error("No piece at fromSquare!");
    if (!to.IsFree()) throw std::logic_error("There's a piece at toSquare!");
    if (isInCheck) ShowCheck(false);
    // In castling the king comes first, and the marks stay with it.
    if (movingPieces.empty()) {
        ultimaMossa.at(0)->SetPosition(from.piecePosition);
        ultimaMossa.at(1)->SetPosition(to.piecePosition);
        for (const Ref<Object>& mark : ultimaMossa) mark->SetActive(true);
    }

    Chess2Piece& piece = *from.piece;
    to.piece = piece;
    from.piece = nullptr;
    piece.square = &to;
    piece.Raise(true);
    movingPieces.push_back(&piece);
    // The punch from the selection may still be running and would leave the piece at an odd size.
    RastelTween::Cancella(piece.object);
    piece.object.SetLocalScale(1);
    RastelTween::Muovi(piece.object, to.piecePosition, 0.3f)
        ->SetCurvaAnimazione(CurvaAnimazione::Smooth())
        ->SetOnComplete([this, &piece] { PieceHasArrived(piece); });
}

void ControllerChess2::PieceHasArrived(Chess2Piece& piece) {
    piece.Raise(false);
    std::erase(movingPieces, &piece);
    // In castling king and rook are both listed: the first arrival leaves one and stops here, the
    // second goes on. So the turn changes once.
    if (!movingPieces.empty()) return;
    // The exchange empties the member before the call, so the promotion cannot run again after a
    // later move. It comes before NextTurn because it compares the pawn's side with `player`.
    if (promotePieceBeforeNextTurn) std::exchange(promotePieceBeforeNextTurn, {})();
    AudioManagerExtensionMethod::Play(suonoMosso, {.randomPitch = 0.1f});
    NextTurn();
}

// Just stores the work, to be done when the pawn has arrived. The square is part of board, so the
// reference holds until then.
void ControllerChess2::PromotePiece(Chess2Square& square) {
    promotePieceBeforeNextTurn = [this, &square] {
        if (square.piece->player != player)
            throw std::logic_error("Piece to promote is from the other player!");
        square.piece->Promote();
    };
}

} // namespace Ostrevan::Vazaziri::Chess2
