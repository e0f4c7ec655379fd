// What can happen to a car: a dent, a bump, a fall, a wreck.
#include "games/party_two/traffico/ControllerTraffico.h"

namespace Ostrevan::Brisolas::Traffico {

// Lives and invincibility don't count here: leaving the road is the end of any car.
void MacchininaTraffico::OnTriggerEntered(const Contact& contact) {
    if (contact.other.object.tag == "Porta") Cadi();
}

void MacchininaTraffico::OnCollisionBegan(const Contact& contact) {
    if (IsDead()) return;
    const std::string& tag = contact.other.object.tag;
    // A bump works even on an invincible car, but a hit doesn't. With viteMassime 2, two hits cost
    // a life each and the third, at vite 0, wrecks it.
    if (tag == "Palla")
        Impatto(contact);
    else if (tag == "Proiettile" && !invincibile)
        vite <= 0 ? Esplodi() : Danno();
}

void MacchininaTraffico::MostraFumo(int indice) {
    particelleFumo->rate = emissioneParticelleFumo.at(indice);
    particelleFumo->startColor = coloriParticelleFumo.at(indice);
}

void MacchininaTraffico::Danno() {
    AudioManagerExtensionMethod::Play(suonoDanno);
    particelleDanno->Play();
    // The life is taken here, before the smoke is chosen: from 2 lives the car gets colori[1] and
    // smoke 2. vite must be at least 1 on entry, or at() throws.
    meshMacchinina->color = colori.at(--vite);
    MostraFumo(vite + 1);
    invincibile = true;
    timerInivincibile = 0;
}

// ---- A bump ----

void MacchininaTraffico::Impatto(const Contact& collisione) {
    // A second contact during a bump neither restarts it nor turns it.
    if (isImbizzarrito) return;
    const Vec2 verso = (object.Position() - collisione.other.object.Position()).xy().Normalized();
    AudioManagerExtensionMethod::Play(
        suonoImpatto,
        {.randomPitch = 0.1f, .channel = 5, .waitForComplete = true, .playOnEmptyChannel = false});
    VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::RadialePiccolo, collisione.point, Color(0, 0, 0),
                                                0.25f, 300);
    // Sterza reads sterzo, so it is set first. The full step turns the figure at once, and OnFrame
    // leaves it so until the bump ends.
    sterzo = verso.y;
    Sterza(1);
    Run(ImpattoRoutine(verso));
}

Routine MacchininaTraffico::ImpattoRoutine(Vec2 verso) {
    isImbizzarrito = true;
    canTap = false;
    for (float t = 0; t < tempoImbizzarrito; t += TheWorld().clock.physicsStep) {
        // Set anew at each step, so the curve decides the speed, whatever else pushed the car.
        myRigid->velocity = verso * potenzaRimbalzo * controller->collisionCurve.At(t / tempoImbizzarrito);
        co_await NextPhysicsStep();
    }
    // After Cadi or Blocca canMove remains false, so this doesn't let such a car drive again.
    canTap = true;
    isImbizzarrito = false;
}

// ---- Lost ----

void MacchininaTraffico::EsciDiGara(float secondiMotore) {
    particelleFumo->Stop();
    // The caller has already marked this car as lost, so it counts here. BloccaTempo fades all
    // engines over one second; the call after it replaces that fade for this car.
    if (controller->IsGameOver()) controller->BloccaTempo();
    SpegniMotore(secondiMotore);
}

void MacchininaTraffico::Cadi() {
    if (!IsDead()) Run(CadiRoutine());
}

Routine MacchininaTraffico::CadiRoutine() {
    isCadendo = true;
    canMove = canTap = false;
    myRigid->kind = BodyKind::Dynamic;
    EsciDiGara(velocitaCaduta);
    RastelTween::Scala(mesh, 0, velocitaCaduta)->SetCurvaAnimazione(curvaAnimazioneCaduta);
    // The splash comes just before the figure has shrunk to nothing.
    co_await RealSeconds(velocitaCaduta - 0.05f);
    AudioManagerExtensionMethod::Play(suonoSplash);
    particelleSpruzzo->Play();
    myRigid->SetEnabled(false); // nobody bumps into what has sunk
    GameView::instance->SetJoystickActive(Seat(), false);
    controller->CarLostMatch(*this);
}

void MacchininaTraffico::Esplodi() {
    if (!IsDead()) Run(EsplodiRoutine());
}

Routine MacchininaTraffico::EsplodiRoutine() {
    isEsplodendo = true;
    EsciDiGara(0.5f);
    AudioManagerExtensionMethod::Play(suonoEsplosione);
    particelleEsplosione->Play();
    co_await RealSeconds(0.05f);
    meshMacchinina->color = {0.2f, 0.2f, 0.2f, 1};
    // If this wreck ends the match it stands still with the road; otherwise OnPhysicsStep carries
    // it along at deadSpeed.
    if (controller->IsGameOver()) deadSpeed = 0;
    myRigid->kind = BodyKind::Kinematic;
    myRigid->freezeY = myRigid->freezeRotation = true;
    // A bump still under way multiplies by this at each step, so it loses its force.
    potenzaRimbalzo = 0;
    GameView::instance->SetJoystickActive(Seat(), false);
    controller->CarLostMatch(*this);
}

void MacchininaTraffico::OnPhysicsStep() {
    if (isEsplodendo) myRigid->velocity = {deadSpeed, 0};
}

} // namespace Ostrevan::Brisolas::Traffico
