// A piece as it is seen. It comes from the controller's pool and goes back there when it is captured.
#pragma once

#include "games/board/chess/Chess2Square.h"

namespace Ostrevan::Vazaziri::Chess2 {

class ControllerChess2;

class Chess2Piece : public Component {
public:
    enum class TipoPezzo { Pedone, Torre, Cavallo, Alfiere, Regina, Re };

    // ---- Its parts ----
    // The shadow and the eyes hang below the picture, so they turn with it.
    Ref<SpriteRenderer> spriteRenderer, spriteRendererOmbra, spriteRendererOcchi;
    Ref<Shaker> shaker; // of the picture

    // ---- What it is ----
    Player player = Player::RED;
    TipoPezzo tipoPezzo = TipoPezzo::Pedone;
    Chess2Square* square = nullptr; // none once it is captured
    Ref<ControllerChess2> controller;

    void Initialize(TipoPezzo kind, Player seat, Chess2Square& onSquare, ControllerChess2& game);
    // A pawn has crossed the board and becomes a queen.
    void Promote();
    // It has been captured.
    void Die();
    // Turns it to the player whose turn it is.
    void Flip(Player seat);
    void ResetPosition() { object.SetPosition(square->piecePosition); }
    // Picked up or on its way, it passes over the others.
    void Raise(bool isRaised);
    // A king in check is afraid.
    void Tremble(bool trembles);

private:
    void ShowKind();
};
ENUM_NAMES(Chess2Piece::TipoPezzo, Pedone, Torre, Cavallo, Alfiere, Regina, Re)

} // namespace Ostrevan::Vazaziri::Chess2
