/*
 * Carries a rocket from its socket to its end. Spawna docks it on the wheel, Parti releases it,
 * and OnFrame turns it and moves it on while IsFlying holds. OnTriggerEntered scores at a star and
 * otherwise calls Esplodi, whose coroutine orders the next rocket from the pinwheel. Foresee
 * predicts a flight with the same Steered that OnFrame uses, so a change to the bend reaches both.
 */
#include "games/party_two/fireworks/Razzo.h"

#include "games/party_two/fireworks/ControllerFireworks.h"
#include "games/party_two/fireworks/Crew.h"
#include "games/party_two/fireworks/TargetFireworks.h"

namespace Ostrevan::Brisolas::Fireworks {

DESCRIBE(Razzo, Component) {
    FIELDS(controller, pinwheel, crew, myTransform, mesh, particleExplosion, particleFocus, speedFix,
           launchSound);
    MAY_BE_NONE(myRigid, rocketCollider, rocketSprite, hissingSound);
    NOT_EMPTY(explosionSounds);
}

// Keeps the inverse of the rotation that the launcher has at this moment: if it stands at 30
// degrees around z, the aim help leads to -30. A launcher turned later needs a new call.
void Razzo::Inizializza(Giocatore owner) {
    giocatore = owner;
    inizializzato = true;
    invertedRotation = pinwheel->object.Rotation().Inverse();
}

void Razzo::SetUpRocket(float speed, float curvatureValue, bool useCurvature) {
    rocketSpeed = speed;
    if (useCurvature) maxRocketCurvature = curvatureValue;
}

void Razzo::Spawna() {
    // isLaunched may still be true from the last flight, so this is what keeps OnFrame from moving
    // a docked rocket.
    bloccato = true;
    RastelTween::ScalaX(mesh, 1, 0.1f);
    myTransform->SetPosition(pinwheel->incavo->Position());
    myTransform->SetRotation(pinwheel->incavo->Rotation());
    myTransform->SetParent(pinwheel->pinwheel.Get());
    object.SetActive(true);
}

void Razzo::Pronto() {
    bloccato = true;
    isLaunched = false;
}

// ---- Flight ----

void Razzo::Parti(bool cheatRocket) {
    isLaunched = true;
    bloccato = false;
    if (cheatRocket) cheatRocketFix = true;
    AudioManagerExtensionMethod::Play(launchSound, {.pitch = TheWorld().random.Float(0.85f, 1)});
    particleFocus->Play();
    crew->ShowLaunch();
}

void Razzo::OnFrame() {
    if (!IsFlying()) return;
    SetRocketAngle();
    myTransform->SetPosition(myTransform->Position() +
                             myTransform->Up() * rocketSpeed * TheWorld().clock.delta);
}

void Razzo::SetRocketAngle() {
    const bool withAimHelp = controller->CPU && giocatore == Giocatore::ROSSO && cheatRocketFix;
    myTransform->SetRotation(Steered(myTransform->Rotation(), withAimHelp, TheWorld().clock.delta));
}

Quat Razzo::Steered(Quat rotation, bool withAimHelp, float seconds) const {
    // The share of a frame at 60 a second, compounded, so that the bend is the same at any frame rate.
    const float share = Clamp01(speedFix * (withAimHelp ? maxRocketCurvature : 1) / 60);
    // With speedFix 10 and no help, share is 1/6. A frame of 1/60 s turns by 1/6 of the way, one
    // of 1/30 s by 1 - (5/6)^2, about 0.31, just as two short ones would.
    return Slerp(rotation, withAimHelp ? invertedRotation : pinwheel->object.Rotation(),
                 1 - std::pow(1 - share, seconds * 60));
}

Razzo::Course Razzo::Foresee(float degrees, bool withAimHelp) const {
    const Object& socket = *pinwheel->incavo;
    const Object& wheel = *pinwheel->pinwheel;
    const Quat turn = Quat::AroundZ(degrees);
    // By way of the wheel's own space, which may be mirrored.
    const auto turned = [&](Vec3 point) { return wheel.PointToWorld(turn * wheel.PointToLocal(point)).xy(); };
    Vec2 place = turned(socket.Position());
    const Quat release = Quat::UpAlong(turned(socket.Position() + socket.Up()) - place);
    // Each step takes the heading of its middle.
    Quat heading = Steered(release, withAimHelp, COURSE_STEP / 2);
    Course course;
    for (Vec2& point : course) {
        // Stored before the step, so the first point is the start and the sixteenth lies 15 * 0.05
        // = 0.75 s on.
        point = place;
        place += (heading * Vec3(0, rocketSpeed * COURSE_STEP, 0)).xy();
        heading = Steered(heading, withAimHelp, COURSE_STEP);
    }
    return course;
}

// ---- What it meets ----

void Razzo::OnTriggerEntered(const Contact& contact) {
    if (!inizializzato) return;
    if (contact.other.object.tag != TargetFireworks::TAG) return Esplodi();
    // The star bursts even after the win; only the point is withheld.
    contact.Get<TargetFireworks>()->TargetHit(giocatore);
    if (controller->vinto()) return;
    controller->AumentaPunteggioGiocatore(giocatore);
    crew->ShowPoint(contact.other.object.Position());
}

void Razzo::Esplodi() {
    // A second contact during the 0.3 s wait would otherwise lose and create a rocket twice.
    if (!isExploding) Run(Explode());
    cheatRocketFix = false;
}

Routine Razzo::Explode() {
    isExploding = bloccato = true;
    pinwheel->LoseRocket();
    particleExplosion->At(myTransform->Position()).Play();
    particleFocus->Stop();
    RastelTween::ScalaX(mesh, 0, 0.1f);
    AudioManagerExtensionMethod::Play(explosionSounds);
    crew->ShowExplosion();
    co_await RealSeconds(0.3f);
    // Must come before the coroutine ends, or Esplodi would ignore later hits.
    isExploding = false;
    pinwheel->CreateRocket(0);
    object.SetActive(false); // last, for it ends this coroutine
}

} // namespace Ostrevan::Brisolas::Fireworks
