/*
 * Turns on the spot while it stands and runs straight ahead while it is pressed. The button and
 * the computer only set isFermo, and OnFrame turns a change of it into effects and movement. A paw
 * goes through PrendiDanno, which locks the body and starts a stun of three seconds, during which
 * presses and releases are ignored. Cheese goes through the trigger to the controller's Punto.
 */
#include "games/party_two/topolini/ControllerTopolini.h"

namespace Ostrevan::Brisolas::Topolini {

DESCRIBE(Topolino, Component) {
    FIELDS(controller, playerButton, myRigid, animator, colori, gocceSudore, stelline, suonoWindUp, giocatore,
           velocitaGirata, velocitaMovimento, intervalloFrequenzaCPU, sogliaAngoloDotProduct,
           raggioCollisione, layerPericolo, effectSize, volumeSuonoCorsa, velocitaLerpAudio, suonoFormaggio,
           suonoPreso);
    OPERATIONS(OnPress, OnRelease);
}

void Topolino::OnStarted() {
    // The scene holds a mouse for each seat, and those without a player remove themselves.
    if (!GameView::instance->IsPlayerPlaying(GiocatoreMethods::ToPlayer(giocatore))) object.Destroy();
}

// ---- Running and turning ----

void Topolino::OnPress() {
    if (controller->canTap && !isStunnato) isFermo = false;
}

void Topolino::OnRelease() {
    if (!isStunnato) isFermo = true;
}

void Topolino::OnFrame() {
    if (!controller->canTap)
        isFermo = true;
    else if (GameView::instance->IsPlayerBot(GiocatoreMethods::ToPlayer(giocatore)))
        DecidiCPU();
    // wasFermo takes the new state here, so sound and animation start once for each change and not
    // in every frame.
    if (std::exchange(wasFermo, isFermo) != isFermo) isFermo ? Ferma() : Corri();

    // The course is set again in each frame from where the mouse faces, so a knock does not divert
    // it for long.
    if (!isFermo)
        myRigid->velocity = object.Up().xy() * velocitaMovimento;
    else if (controller->canTap && !isStunnato)
        object.SetEuler({0, 0, object.Euler().z + velocitaGirata * TheWorld().clock.delta * direzioneGirata});
}

void Topolino::Corri() {
    gocceSudore->Play();
    animator->SetFlag("IsFermo", false);
    RastelTween::Audio(*suonoWindUp, volumeSuonoCorsa, velocitaLerpAudio);
}

void Topolino::Ferma() {
    gocceSudore->Stop();
    animator->SetFlag("IsFermo", true);
    RastelTween::Audio(*suonoWindUp, 0, velocitaLerpAudio);
}

// As a kinematic body it is no longer moved by collisions, so a paw cannot push it. The controller
// uses this too, to halt mice.
void Topolino::Blocca() {
    isFermo = true;
    myRigid->Stop();
    myRigid->kind = BodyKind::Kinematic;
}

// ---- Cheese and paws ----

void Topolino::OnTriggerEntered(const Contact& contact) {
    if (controller->vinto() || !controller->canTap) return;
    if (contact.other.object.Get<ZampaDanno>()) PrendiDanno();
    if (auto formaggio = contact.other.object.Get<FormaggioTopolini>()) {
        // This turns the cheese's collider off before anything else happens, so the point can go
        // to only one mouse.
        formaggio->Scompari(giocatore);
        AudioManagerExtensionMethod::Play(suonoFormaggio);
        VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, formaggio->object.Position(),
                                                    {0, 0, 0, 0}, effectSize, 50);
        colori->Lampeggia();
        // Comes last, since the point may end the match and lock the mice.
        controller->Punto(giocatore);
    }
}

void Topolino::PrendiDanno() {
    // A second hit does not lengthen a stun that is running.
    if (isStunnato) return;
    VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, object.Position(), {0, 0, 0, 0}, 1, 50);
    Blocca();
    AudioManagerExtensionMethod::Play(suonoPreso);
    Stunna();
    Ferma();
}

void Topolino::Stunna() {
    if (!isStunnato) Run(StunnaRoutine());
}

Routine Topolino::StunnaRoutine() {
    isStunnato = true;
    playerButton->Disattiva();
    stelline->Play();
    animator->SetFlag("IsStunnato", true);
    co_await Seconds(3);
    animator->SetFlag("IsStunnato", false);
    stelline->Stop();
    Sblocca();
    // isFermo stays true from Blocca, so the mouse stands until its player presses again or the
    // computer decides to run.
    isStunnato = false;
    playerButton->Attiva();
}

// ---- The computer ----

void Topolino::CalcolaFrequenzaCPU() {
    frequenzaCPU = Lerp(intervalloFrequenzaCPU.x, intervalloFrequenzaCPU.y, controller->difficoltaCalcolata);
}

void Topolino::DecidiCPU() {
    CalcolaFrequenzaCPU();
    timerCPU += TheWorld().clock.delta;
    if (timerCPU < frequenzaCPU) return;
    // With an interval of 0.11, a timer at 0.12 goes on from 0.01.
    timerCPU = std::fmod(timerCPU, frequenzaCPU); // as many decisions a second at any frame rate
    // Being under a paw comes first and makes it run in any direction. Otherwise it runs only if
    // no paw lies ahead, a cheese is out and it faces the cheese.
    const bool corre = IsSottoZampa() || (!IsGoingSottoZampa() && controller->IsFormaggioAttivo() &&
                                          RaggiungiPosizione(controller->formaggio->object.Position()));
    isFermo = !corre || isStunnato;
}

bool Topolino::RaggiungiPosizione(Vec3 posizione) const {
    // The vector points from the target to the mouse, so facing the target gives -1 and standing
    // side-on gives 0. With a tolerance of 0.5 the mouse may be up to 60 degrees off; the lower
    // the difficulty, the wider that gets.
    const float allineamento = Dot(object.Up(), (object.Position() - posizione).Normalized());
    return std::abs(allineamento + 1) <=
           sogliaAngoloDotProduct + 0.5f * controller->difficoltaCalcolataInversa;
}

Ref<Collider> Topolino::PericoloIn(Vec2 centro, float raggio) const {
    const auto pericoli = physics->InCircle(centro, raggio, layerPericolo);
    return pericoli.empty() ? nullptr : pericoli[0];
}

bool Topolino::IsSottoZampa() {
    colliderTrovato = PericoloIn(object.Position().xy(), raggioCollisione);
    return bool(colliderTrovato);
}

bool Topolino::IsGoingSottoZampa() {
    // The circle is centred 2 units ahead and twice as wide as the one for the mouse itself, so it
    // reports a paw before the mouse is below it.
    colliderTrovatoGoing = PericoloIn((object.Position() + object.Up() * 2).xy(), 2 * raggioCollisione);
    return bool(colliderTrovatoGoing);
}

} // namespace Ostrevan::Brisolas::Topolini
