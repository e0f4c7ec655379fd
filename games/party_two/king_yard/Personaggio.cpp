/*
 * Turns a direction into a push on the body, caps its speed in each physics step, and in each
 * frame turns the mesh and picks the clip to match. Run stores direzione and isRunning for OnFrame
 * to read, so a figure that is told nothing new keeps facing its last way. OnStarted fetches
 * myRigid and so has to come before whatever moves the body.
 */
#include "games/party_two/king_yard/Personaggio.h"

namespace Ostrevan::Brisolas::KingYard {

DESCRIBE(Personaggio, Component) {
    type.Needs<Body>();
    FIELDS(controller, mesh, animazione, noisyStepSound, player, speedModifier, runningSpeed, lerpRotation,
           maxSpeed, potenzaSpallata, noisySteps, stepMaxVolume, canTap, animazioneIdle, animazioneCorsa,
           partiDaColorare);
    OPERATIONS(Run, Stop, Blocca, Displace, Colora, ImpostaDirezione, Resetta);
}

void Personaggio::OnStarted() {
    Colora();
    myRigid = object.Get<Body>();
    animazione->Play(animazioneIdle);
    posizioneIniziale = object.Position();
    ImpostaDirezione();
}

void Personaggio::Colora() {
    for (const Ref<SpriteRenderer>& part : partiDaColorare) part->color = PlayerMethods::GetColor(player);
}

Vec2 Personaggio::GetPlayerDirectionByColor(Player seat) {
    // Relies on the order of the enum, with every seat between RED and BLUE2.
    if (seat < Player::RED || seat > Player::BLUE2) throw std::invalid_argument("Player not found");
    return {0, PlayerMethods::SitsAtTheTop(seat) ? -1.0f : 1.0f};
}

void Personaggio::Resetta() {
    object.SetPosition(posizioneIniziale);
    ImpostaDirezione();
    isRunning = false;
}

void Personaggio::Run(Vec2 direction) {
    // While locked, isRunning keeps its old value, so the legs rest only after Stop or Resetta.
    if (!controller->canTap() || !canTap) return;
    direzione = direction;
    isRunning = direction.Length() > 0.02f;
    myRigid->Push(direction * (speedModifier * runningSpeed * 1.5f));
}

void Personaggio::OnPhysicsStep() {
    // Knock-backs are cut too: with maxSpeed 10 and mud at 0.6, nothing above 6 outlasts this
    // step.
    myRigid->velocity = ClampLength(myRigid->velocity, maxSpeed * speedModifier);
}

void Personaggio::OnTriggerEntered(const Contact& contact) {
    const Object& other = contact.other.object;
    if (other.tag == "TestaSerpente")
        myRigid->Kick((object.Position() - other.Position()).Normalized().xy() * potenzaSpallata);
}

void Personaggio::OnFrame() {
    currentSpeed = myRigid->velocity.Length();
    // A zero direction has no angle to turn to, so the mesh stays as it is.
    if (direzione != Vec2()) {
        // At 60 frames a second a lerpRotation of 100 gives 1.67, clamped to 1, which is a full
        // turn at once; 10 would turn a sixth of the way.
        const float part = Clamp01(TheWorld().clock.delta * lerpRotation);
        mesh->SetRotation(Slerp(mesh->Rotation(), Quat::UpAlong(direzione), part));
    }
    if (noisySteps)
        noisyStepSound->volume = RastelFramework::Remap(currentSpeed, 0, maxSpeed, 0, stepMaxVolume);
    Animate();
}

void Personaggio::Animate() {
    Animator::State& run = animazione->states.at(std::size_t(animazione->StateIndex(animazioneCorsa)));
    run.speed = RastelFramework::Remap(currentSpeed, 0, maxSpeed, 0.3f, 3);
    const std::string& clip = isRunning ? animazioneCorsa : animazioneIdle;
    // Fades only on a change; otherwise the fade would start again in every frame.
    if (animazione->Current().name != clip) animazione->CrossFade(clip, isRunning ? 0.1f : 0.2f);
}

} // namespace Ostrevan::Brisolas::KingYard
