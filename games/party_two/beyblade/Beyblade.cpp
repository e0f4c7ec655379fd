/*
 * Moves one top by physics and carries it through falling, winning and coming back. OnStarted runs
 * Prepare, which fetches the body a frame later; until then inizializzato keeps the physics step
 * and the collisions from using it. In play, a physics step adds the push and the pull to the
 * middle, and a collision with another body adds a knock. After Muori, morto blocks both until
 * Rinasci puts the top back at its start.
 */
#include "games/party_two/beyblade/Beyblade.h"

#include "games/party_two/beyblade/ControllerBeyBlade.h"
#include "games/party_two/beyblade/TopLook.h"

namespace Ostrevan::Brisolas::Beyblade {

using RastelFramework::Remap;

DESCRIBE(Beyblade, Component) {
    FIELDS(trail, controller, spriteRotazione, collisore, look, player, CPU, curvaCaduta, velocita,
           potenzaCollisione, potenzaAttrazioneCentro, velocitaMassima, velocitaRotazione);
    type.Needs<Body3D>();
}

static constexpr Vec3 WORLD_UP{0, 1, 0}, WORLD_FORWARD{0, 0, 1};

// ---- Before it plays ----

void Beyblade::SetBeybladeConfig(const BeybladeConfig& config) {
    beybladeScale = Vec3(1, 1, 1) * config.BeybladeScale;
    ResetSize();
    velocita = config.BeybladeVelocity;
    potenzaCollisione = config.BeybladeCollisionPower;
    potenzaAttrazioneCentro = config.BeybladeCenterAttractionForce;
    velocitaMassima = config.BeybladeVelocityLimit;
    velocitaRotazione = config.BeybladeRotationSpeed;
}

// Also undoes a fall, which shrinks both the object and the trail.
void Beyblade::ResetSize() {
    object.SetLocalScale(beybladeScale);
    trail->width = 0.8f * beybladeScale.x;
}

void Beyblade::OnCreated() {
    initialPosition = object.Position();
    rotationDirection = player == Player::BLUE || player == Player::GREEN ? 1 : -1;
}

Routine Beyblade::Prepare() {
    co_await NextFrame();
    difficolta = 0;
    inizializzato = true;
    myBody = object.Get<Body3D>();
    co_await Seconds(1);
    DrawDifficulty();
}

void Beyblade::DrawDifficulty() {
    difficolta = RastelFramework::Random(controller->PrendiIntervalloDifficolta());
}

// ---- In the arena ----

void Beyblade::OnFrame() {
    const float degrees = velocitaRotazione * TheWorld().clock.delta * rotationDirection;
    // Multiplied from the left, the turn goes about the world's vertical, however the sprite is
    // tilted. At 5000 degrees a second, a frame of 0.02 seconds turns it by 100.
    spriteRotazione->SetRotation(Quat::AroundAxis(WORLD_UP, degrees) * spriteRotazione->Rotation());
}

void Beyblade::OnPhysicsStep() {
    if (morto || !controller->canTap || !inizializzato) return;
    const Vec3 push = PushDirection(), position = myBody->Position();
    // Times the mass, so that a heavy top gains speed like a light one.
    myBody->Push(push * velocita * myBody->mass);
    // At distance 1 the pull is 1.35 times potenzaAttrazioneCentro, and at 2 it is 3.4 times,
    // since both the distance and the factor grow.
    myBody->Push(position * -potenzaAttrazioneCentro * Remap(position.Length(), 0, 2, 1, 1.7f));
    myBody->velocity = ClampLength(myBody->velocity, velocitaMassima);
    look->Lean({push.x, push.z});
}

Vec3 Beyblade::PushDirection() {
    if (!CPU) return {joystick->direzione.x, 0, joystick->direzione.y};
    const Beyblade& red = *controller->beybladeRed;
    // Drawn anew in each step: with difficolta at 0.6, about six steps in ten push.
    const bool pushes = TheWorld().random.Chance(difficolta) && !red.morto;
    // A full push from a distance of 1 on, and a weaker one closer in: 0.4 away gives 0.4.
    direzioneCPU = pushes ? ClampLength(red.object.Position() - object.Position(), 1) : Vec3();
    return {direzioneCPU.x, 0, direzioneCPU.z};
}

void Beyblade::OnCollisionBegan3D(const Contact3D& contact) {
    if (morto || !inizializzato) return;
    if (CPU && controller->canTap) DrawDifficulty();
    if (!contact.otherBody) return;

    const float speed = myBody->velocity.Length(), otherSpeed = contact.otherBody->velocity.Length();
    // Of two tops that meet, the faster one shows the clash. The margin lets equally fast ones
    // both show it, rather than neither.
    if (speed + 0.01f > otherSpeed) {
        VFXManager::Instance()->Esplosione(TipoImpatto::Radiale, contact.point, WORLD_UP, WORLD_FORWARD,
                                           Color(0, 0, 0), 0.08f, 10);
        AudioManagerExtensionMethod::Play(controller->suoniClang,
                                          {.randomPitch = 0.1f, .waitForComplete = true});
    }
    // The slower one is knocked harder, and so is one that is far out.
    const Vec3 position = myBody->Position();
    // With speeds of 1 and 4, the slower top's factor is 3, cut to 2, and the faster one's is -3,
    // raised to 1. At distance 1 from the middle, either is then multiplied by 1.25.
    myBody->Push((position - contact.otherBody->Position()) * std::clamp(otherSpeed - speed, 1.0f, 2.0f) *
                 potenzaCollisione * Remap(position.Length(), 0, 2, 1, 1.5f));
    look->Clash(contact);
}

// ---- From turn to turn. Each change first cancels what the one before has left pending ----

void Beyblade::Muori() {
    RastelTween::Cancella(object);
    morto = true;
    collisore->SetEnabled(false);
    RastelTween::DelayedCall(object, [this] { trail->emitting = false; }, 1.2f);
    RastelTween::DelayedCall(object, [this] { object.SetActive(false); }, 1.5f);
    RastelTween::Scala(object, beybladeScale * 0.2f, 1.5f)->SetCurvaAnimazione(curvaCaduta);
    RastelTween::Valore(object, trail->width, 0.1f, 1.5f)->SetOnUpdate([this](float width) {
        trail->width = width;
    });
    look->Fall();
}

void Beyblade::WonTurn() {
    RastelTween::Cancella(object);
    myBody->Stop(); // or the winner of the match slides off behind the medals
    // Takes the same second that CompleteTurnRoutine waits before the next turn.
    RastelTween::Muovi(object, initialPosition, 1);
    look->Win();
}

void Beyblade::Rinasci() {
    RastelTween::Cancella(object);
    morto = false;
    collisore->SetEnabled(true);
    object.SetActive(true);
    DrawDifficulty();
    myBody->Stop();
    object.SetPosition(initialPosition);
    ResetSize();
    // Emptied after the jump home and kept off for 0.3 seconds, so that the jump leaves no streak
    // across the arena.
    trail->emitting = false;
    trail->Clear();
    RastelTween::DelayedCall(object, [this] { trail->emitting = true; }, 0.3f);
    look->Return();
}

} // namespace Ostrevan::Brisolas::Beyblade
