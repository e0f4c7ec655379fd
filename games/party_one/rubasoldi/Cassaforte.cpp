/*
 * Puts a safe at its anchor, now and after each fit of the view, and banks a piece: the piece
 * flies in and vanishes while the controller gets the points.
 */
#include "games/party_one/rubasoldi/ControllerRubasoldi.h"

#include "frames/view/GameScaler.h"

namespace Ostrevan::Brisolas::Rubasoldi {

DESCRIBE(Cassaforte, Component) {
    FIELDS(meshCassaforte, controllerLivello, spriteRenderer, anchor, player, suonoSoldi, onIncasso);
}

void Cassaforte::OnCreated() {
    VaiAlPosto();
    controllerLivello->telecamera->object.Get<Shared::Views::GameScaler>()->onFitted.Add(
        {this, &Cassaforte::VaiAlPosto});
    if (!GameView::instance->IsPlayerPlaying(player)) object.Destroy();
}

void Cassaforte::PrendiSoldo(Trascinabile& soldo) {
    // Old tweens are cancelled before new ones start on the same objects; the other way round the
    // new ones would go too.
    RastelTween::Cancella(meshCassaforte);
    RastelTween::Cancella(soldo.object); // a pending grab of the computer too
    soldo.inCassaforte = true;
    RastelTween::Punch(meshCassaforte, 1.2f, 1, 0.3f);

    RastelTween::Muovi(soldo.object, object.Position(), 0.5f)->SetOnComplete([&soldo] {
        soldo.object.SetActive(false);
    });
    RastelTween::Scala(soldo.object, 0, 0.5f);
    RastelTween::Alpha(*soldo.spriteRenderer, 0, 0.5f);
    // Off at once, as the piece stays active for another half second of flight.
    soldo.colliderOggetto->SetEnabled(false);
    soldo.TogliRampiniSuDiMe();

    AudioManagerExtensionMethod::Play(suonoSoldi, {.volume = 0.6f});
    const int punti = soldo.isBanconota ? 3 : 1;
    // Partners share a score: a note in RED2's safe gives RED 3 points.
    controllerLivello->Punto(PlayerExtension::ToGiocatore(player), punti);
    onIncasso.Invoke(punti);
}

} // namespace Ostrevan::Brisolas::Rubasoldi
