/*
 * Keeps the picture, shadow and eyes of a piece in step with its kind and seat, and plays the
 * effects of promotion and capture. Initialize has to come first, since the sprites, sounds and
 * counts are all reached through the controller it stores.
 */
#include "games/board/chess/Chess2Piece.h"

#include "games/board/chess/ControllerChess2.h"

namespace Ostrevan::Vazaziri::Chess2 {

DESCRIBE(Chess2Piece, Component) { FIELDS(spriteRenderer, spriteRendererOmbra, spriteRendererOcchi, shaker); }

void Chess2Piece::Initialize(TipoPezzo kind, Player seat, Chess2Square& onSquare, ControllerChess2& game) {
    tipoPezzo = kind;
    player = seat;
    square = &onSquare;
    controller = game;
    ShowKind();
    spriteRenderer->color = game.GetPieceColor(seat);
    TransizioneExtensionMethod::Appari(spriteRenderer->object);
}

void Chess2Piece::ShowKind() {
    // The kind is the index into both sprite lists, so their order must follow TipoPezzo: Regina
    // is 4 and takes the fifth entry.
    const auto kind = std::size_t(tipoPezzo);
    spriteRenderer->picture = spriteRendererOmbra->picture = controller->spritePezzi.at(kind);
    spriteRendererOcchi->picture = controller->spriteOcchi.at(kind);
}

void Chess2Piece::Promote() {
    AudioManagerExtensionMethod::Play(controller->suonoPromosso);
    tipoPezzo = TipoPezzo::Regina;
    ShowKind();
    RastelTween::Punch(object, 1.2f, 1, 0.3f);
}

void Chess2Piece::Die() {
    if (VFXManager::IsCreato())
        VFXManager::Instance()->Esplosione(TipoImpatto::RadialePiccolo, object.Position(), {0, 0, 1},
                                           {0, 1, 0}, Color(0, 0, 0), 0.2f, 100);
    // The controller's one particle system serves every piece, so it is moved and coloured before
    // it emits.
    Particles& splinters = *controller->schegge;
    splinters.object.SetPosition(object.Position());
    splinters.startColor = spriteRenderer->color;
    splinters.Emit(14);
    AudioManagerExtensionMethod::Play(controller->suonoMangiato);
    TransizioneExtensionMethod::Scompari(spriteRenderer->object, [this] { object.SetActive(false); });
    int& count = player == Player::RED ? controller->numeroPezziRossi : controller->numeroPezziBlu;
    // The count drops before it is passed on: with 16 pieces left, 15 is shown. This does not wait
    // for the fade above.
    ControllerChess2::gameView()->UpdateScore(player, --count);
}

// The shadow turns with the picture, so its local offset changes sign: 0.1 under a half turn lies
// on the same side as -0.1 without one.
void Chess2Piece::Flip(Player seat) {
    const bool isRed = seat == Player::RED;
    RastelTween::RuotaZ(spriteRenderer->object, isRed ? 0 : 180, 0.2f);
    // The light stays where it is.
    RastelTween::MuoviX(spriteRendererOmbra->object, isRed ? -0.1f : 0.1f, 0.2f)->SetLocalCoordinate();
}

void Chess2Piece::Raise(bool isRaised) {
    spriteRenderer->order = spriteRendererOcchi->order = isRaised ? 30 : 20;
}

void Chess2Piece::Tremble(bool trembles) {
    if (trembles)
        shaker->Attiva();
    else
        shaker->Disattiva();
}

} // namespace Ostrevan::Vazaziri::Chess2
