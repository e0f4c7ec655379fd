#include "games/arcade/diamante/ManoDiamante.h"

#include "frames/view/GameScaler.h"
#include "games/arcade/diamante/ControllerDiamante.h"
#include "runtime/ui/ScreenPoint.h"

namespace Ostrevan::Brisolas::Diamante {

DESCRIBE(ManoDiamante, Component) {
    FIELDS(controllerDiamante, bottone, mano, posizioneDiamante, posizioneImpatto, posizioneRiportoDiamante,
           guanto, dolore, player, velocitaPrendi, velocitaRitorna, velocitaRitornaPiano,
           curvaAnimazionePrendi, curvaAnimazioneRitorna, curvaAnimazioneRitornaPiano, suonoPreso, suonoVuoto,
           guantoAperto, guantoChiuso);
    NOT_EMPTY(suonoTeca);
}

void ManoDiamante::OnStarted() {
    if (!GameView::instance->IsPlayerPlaying(player)) return object.Destroy();
    posizioneManoIniziale = mano->LocalPosition();
    OrientaBraccio();
    // The buttons find their new places a frame after the camera.
    controllerDiamante->telecamera->object.Get<Shared::Views::GameScaler>()->onFitted.Add(
        [this] { RastelFramework::InvokeNextFrame(*this, {this, &ManoDiamante::OrientaBraccio}); });
    bottone->callback.onPress.AddRuntimeListener({this, &ManoDiamante::OnButtonPressed});
}

// The arm comes from under its button, wherever the screen's shape or a left hand puts that, and so passes
// the score by. The computer's score lies where its button would, so its arm takes the free corner.
void ManoDiamante::OrientaBraccio() {
    Vec2 spalla = controllerDiamante->telecamera->ScreenToWorld(ScreenPoint(bottone->object)).xy();
    if (GameView::instance->IsPlayerBot(player)) spalla.x = -spalla.x;
    object.SetEuler({0, 0, SignedAngle(Vec2(0, -1), spalla)});
}

void ManoDiamante::OnButtonPressed() {
    if (controllerDiamante->canTap()) Prendi();
}

void ManoDiamante::Prendi() {
    if (isPrendendo || isRitornando) return;
    routinePrendi.Stop();
    routinePrendi = Run(PrendiRoutine());
}

Routine ManoDiamante::PrendiRoutine() {
    bottone->Disattiva();
    isPrendendo = true;
    RastelTween::Muovi(mano, posizioneDiamante->Position(), velocitaPrendi)
        ->SetCurvaAnimazione(curvaAnimazionePrendi);
    co_await RealSeconds(velocitaPrendi);
    Arriva(); // of hands that arrive in one frame, the one that was sent first
}

void ManoDiamante::Arriva() {
    isPrendendo = false;
    if (!controllerDiamante->isTecaAlzata) {
        AudioManagerExtensionMethod::Play(RastelFramework::RandomElemento(suonoTeca), {.randomPitch = 0.02f});
        RastelTween::Shake(controllerDiamante->telecamera->object, 0.2f, 0.2f, Vec3(0, 0, -10));
        dolore->SetActive(true);
        controllerDiamante->guardia->Sorprendi(*mano);
        Manca();
    } else if (controllerDiamante->diamantePreso) {
        AudioManagerExtensionMethod::Play(suonoVuoto);
        Manca();
    } else {
        Run(RiportaDiamante()); // on a handle of its own, so that the next reach cannot cost the point
    }
}

Routine ManoDiamante::RiportaDiamante() {
    controllerDiamante->DiamantePreso(*this);
    AudioManagerExtensionMethod::Play(suonoPreso);
    guanto->picture = guantoChiuso;
    RastelTween::Muovi(controllerDiamante->diamante, posizioneRiportoDiamante->Position(), velocitaRitorna)
        ->SetCurvaAnimazione(curvaAnimazioneRitorna);
    Ritorna(false);
    co_await RealSeconds(velocitaRitorna);
    controllerDiamante->DiamanteScompari(*this);
}

void ManoDiamante::Manca() {
    const Vec3 via = mano->Parent()->PointToWorld(posizioneManoIniziale) - posizioneDiamante->Position();
    const Vec3 indietro = Vec3(0, via.y, 0).Normalized();
    VFXManager::Instance()->Esplosione(TipoImpatto::Direzione, posizioneImpatto->Position(), {0, 0, 1},
                                       indietro, Color(0, 0, 0), 1, 200);
    Ritorna(true);
}

void ManoDiamante::Ritorna(bool piano) {
    if (isPrendendo || isRitornando) return;
    routineRitorno.Stop();
    routineRitorno = Run(RitornoRoutine(piano));
}

Routine ManoDiamante::RitornoRoutine(bool piano) {
    isRitornando = true;
    const float durata = piano ? velocitaRitornaPiano : velocitaRitorna;
    RastelTween::Muovi(mano, posizioneManoIniziale, durata)
        ->SetLocalCoordinate()
        ->SetCurvaAnimazione(piano ? curvaAnimazioneRitornaPiano : curvaAnimazioneRitorna);
    co_await RealSeconds(durata);
    isRitornando = false;
    guanto->picture = guantoAperto;
    dolore->SetActive(false);
    bottone->Attiva();
}

} // namespace Ostrevan::Brisolas::Diamante
