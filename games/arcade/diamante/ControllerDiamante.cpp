/*
 * Runs the rounds. OnFrame counts up to a random wait and lifts the case; against a computer, the
 * lift also schedules the blue hand's reach. A hand that arrives in time calls DiamantePreso, and
 * DiamanteScompari once it is home, which scores and, unless IncreasePlayerScore returns true,
 * starts ResettaRoutine to lower the case for the next round. isTecaAlzata and diamantePreso
 * together tell a hand what it finds, so the order in which they change matters.
 */
#include "games/arcade/diamante/ControllerDiamante.h"

#include "frames/ParticlePlayerWinner.h"
#include "games/common/FloatingTexts.h"

namespace Ostrevan::Brisolas::Diamante {

DESCRIBE(ControllerDiamante, LevelController) {
    FIELDS(manoRossa, manoBlu, teca, posizioneTecaAlzata, telecamera, diamante, diamanteGrabVFX,
           diamanteGrabStarsVFX, punti, guardia, velocitaTogliTeca, velocitaMettiTeca,
           curvaAnimazioneTogliTeca, curvaAnimazioneMettiTeca, velocitaMassimaCPU, sogliaMinimaAlzaTeca,
           sogliaMassimaAlzaTeca, coloreTecaMessa, coloreTecaTolta, suonoDiamantePreso, suonoTogliTeca,
           suonoMettiTeca);
    NOT_EMPTY(raggi);
}

void ControllerDiamante::OnStarted() {
    LevelController::OnStarted();
    // Measured before a round moves anything, as the resets return to these. One number stands for
    // each scale: y for the diamond, and the first beam's x for all beams.
    posizioneDiamanteIniziale = diamante->Position();
    posizioneTecaIniziale = teca->Position();
    scalaDiamanteIniziale = diamante->LocalScale().y;
    scalaRaggiIniziale = raggi.at(0)->LocalScale().x;
    EstraiSoglia();
}

void ControllerDiamante::EstraiSoglia() {
    timerAlzaTeca = 0;
    sogliaAlzaTeca = TheWorld().random.Float(sogliaMinimaAlzaTeca, sogliaMassimaAlzaTeca);
}

void ControllerDiamante::OnFrame() {
    // The timer rests from the start of a lift until the case is back, so the next wait counts
    // from then.
    if (!inited || isTecaAlzata) return;
    timerAlzaTeca += TheWorld().clock.delta;
    if (timerAlzaTeca < sogliaAlzaTeca) return;
    TogliTeca();
    EstraiSoglia();
}

// ---- The case ----

void ControllerDiamante::TogliTeca() {
    if (!isTogliendoTeca && !isMettendoTeca) Run(TogliTecaRoutine());
}

Routine ControllerDiamante::TogliTecaRoutine() {
    // Raised as the slide begins, so a hand that arrives while the glass still moves takes the
    // diamond.
    isTogliendoTeca = isTecaAlzata = true;
    if (isVsComputer) {
        // With velocitaMassimaCPU 1 and an inverse of 0.5, the reaction lasts from 0.5 to 0.9
        // seconds.
        const float attesa =
            difficultyCalculatedInverse() * velocitaMassimaCPU + TheWorld().random.Float(0, 0.4f);
        // A call comes one and a half frames late on average, a press of people one, and of two in one frame
        // the press is first: the computer would lose where frames are long.
        const float anticipo = TheWorld().clock.delta;
        RastelTween::DelayedCall(object, {manoBlu.Get(), &ManoDiamante::Prendi}, attesa - anticipo);
    }
    AudioManagerExtensionMethod::Play(suonoTogliTeca);
    MuoviTeca(posizioneTecaAlzata->Position().x, 0, coloreTecaTolta, velocitaTogliTeca,
              curvaAnimazioneTogliTeca);
    co_await RealSeconds(velocitaTogliTeca);
    isTogliendoTeca = false;
}

void ControllerDiamante::MettiTeca() {
    // Taps close even if the case is still moving and the rest is skipped; ResettaRoutine opens
    // them again.
    SetCanTap(false);
    if (!isTogliendoTeca && !isMettendoTeca) Run(MettiTecaRoutine());
}

Routine ControllerDiamante::MettiTecaRoutine() {
    isMettendoTeca = true;
    MuoviTeca(posizioneTecaIniziale.x, scalaRaggiIniziale, coloreTecaMessa, velocitaMettiTeca,
              curvaAnimazioneMettiTeca);
    co_await RealSeconds(velocitaMettiTeca);
    AudioManagerExtensionMethod::Play(suonoMettiTeca);
    isMettendoTeca = isTecaAlzata = false;
}

void ControllerDiamante::MuoviTeca(float x, float scalaRaggi, Color colore, float durata,
                                   const Curve& curva) {
    RastelTween::Colore(object, telecamera->background, colore, durata)
        ->SetCurvaAnimazione(curva)
        ->SetOnUpdate([this](Color now) { SetColoreTelecamera(now); });
    RastelTween::MuoviX(teca, x, durata)->SetCurvaAnimazione(curva);
    for (const Ref<Object>& raggio : raggi)
        RastelTween::ScalaX(raggio, scalaRaggi, durata)->SetCurvaAnimazione(curva);
}

// ---- The diamond ----

void ControllerDiamante::DiamantePreso(ManoDiamante& mano) {
    diamantePreso = true;
    ParticleSystemExtension::SetPlayerColor(*diamanteGrabStarsVFX, mano.player);
    ParticleSystemExtension::PlayWithPlayerColor(*diamanteGrabVFX, mano.player, 0.25f);
}

void ControllerDiamante::DiamanteScompari(ManoDiamante& mano) {
    AudioManagerExtensionMethod::Play(suonoDiamantePreso);
    punti->Show("+1", mano.player, posizioneDiamanteIniziale); // on the empty cushion
    // The carry home lasts as long as the hand's wait, so its tween may still have a frame to go.
    RastelTween::Cancella(diamante);
    RastelTween::Scala(diamante, 0, 0.5f)->SetCurvaAnimazione(CurvaAnimazione::BackIn());
    if (!IncreasePlayerScore(mano.player)) Run(ResettaRoutine());
}

Routine ControllerDiamante::ResettaRoutine() {
    co_await RealSeconds(1);
    // The shrinking took 0.5 of the 1 second, so the diamond has no size when it jumps back.
    diamante->SetPosition(posizioneDiamanteIniziale);
    RastelTween::Cancella(diamante);
    RastelTween::Scala(diamante, scalaDiamanteIniziale, 0.5f);
    MettiTeca();
    // The extra 0.1 lets MettiTecaRoutine clear isTecaAlzata first. Were diamantePreso cleared
    // before it, a hand could take the diamond from under a closing case.
    co_await RealSeconds(velocitaMettiTeca + 0.1f);
    SetCanTap(true);
    diamantePreso = false;
}

} // namespace Ostrevan::Brisolas::Diamante
