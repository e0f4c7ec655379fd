/*
 * Flies one ship. The joystick's events or FlyComputer set motoreAcceso and direzione; the physics
 * step turns them into a push and measures velocita, which the frame code then uses for the
 * engine's sound and the glow. Stars are reported to the controller, which keeps the score.
 */
#include "games/party_two/astronavi/ControllerAstronavi.h"

namespace Ostrevan::Brisolas::Astronavi {

DESCRIBE(Astronave, Component) {
    FIELDS(controller, rumoreMotore, particellaMotore, mesh, spriteAurea, trailAurea, look, giocatore,
           potenzaMotori, velocitaLerpRotazione, velocitaMinimaPerAurea, velocitaMassimaPerAurea,
           potenzaRimbalzo, coloreAurea, coloreSfondo, suonoImpattoAsteroide);
    OPERATIONS(OnPress, OnKeep, OnRelease);
    type.Needs<Body>();
}

void Astronave::OnStarted() {
    if (!GameView::instance->IsPlayerPlaying(Seat())) {
        object.SetActive(false); // it lives on to the end of the frame
        return object.Destroy();
    }
    rigid = object.Get<Body>();
    // The sound runs from the start, and ShowThrust moves just its volume.
    rumoreMotore->volume = 0;
    rumoreMotore->Play();
}

void Astronave::SetEngine(bool isOn) { motoreAcceso = particellaMotore->emitting = isOn; }

void Astronave::OnKeep() {
    if (controller->canTap && joystick) direzione = joystick->direzione;
}

void Astronave::OnRelease() {
    SetEngine(false);
    // Or the next press would push the old way until OnKeep brings a new direction.
    direzione = {};
}

void Astronave::OnFrame() {
    if (CPU) FlyComputer();
    Teletrasporto();
    ShowThrust();
    Glow();
}

void Astronave::FlyComputer() {
    if (!controller->canTap) return OnRelease();
    SetEngine(true);
    const bool seesStar = controller->star1->IsActive();
    const Object& target = seesStar ? *controller->star1 : controller->redSpaceship->object;
    // The length of direzione is the share of the thrust, as OnPhysicsStep multiplies it by
    // potenzaMotori: at 0.5 the ship gets half.
    direzione = (target.Position() - object.Position()).Normalized().xy() * (seesStar ? difficolta : 0.5f);
}

// Not on its way back in, nor at rest on the edge itself: it lands exactly on the other one, and is still
// there if no physics step follows.
void Astronave::Teletrasporto() {
    const Vec3 low = controller->limiteBassoSx->Position(), high = controller->limiteAltoDx->Position();
    const Vec2 way = rigid->velocity;
    const auto isOut = [](float beyond, float speed) {
        return speed > 0 ? beyond >= 0 : speed == 0 && beyond > 0.001f;
    };
    Vec3 place = object.Position();
    // With the top edge at 5 and the bottom at -5, a ship at 5 moving up goes to -5. There it
    // still moves up, which is now inwards, so the next call leaves it alone. One edge is handled
    // per call, so a corner takes two.
    if (isOut(place.y - high.y, way.y))
        place.y = low.y;
    else if (isOut(low.y - place.y, -way.y))
        place.y = high.y;
    else if (isOut(place.x - high.x, way.x))
        place.x = low.x;
    else if (isOut(low.x - place.x, -way.x))
        place.x = high.x;
    else
        return;
    object.SetPosition(place);
    // Or the trail would be drawn right across the field.
    trailAurea->Clear();
    look->ShowWrap();
}

void Astronave::ShowThrust() {
    const float delta = TheWorld().clock.delta;
    if (IsThrusting()) {
        // At a velocitaLerpRotazione of 6, 0.9 is left after a frame at 60 Hz and 0.81 after one
        // at 30 Hz, the same as after two short ones. From 60 up nothing is left and the mesh
        // turns at once.
        const float leftAt60 = 1 - Clamp01(velocitaLerpRotazione / 60); // of the turn, after a frame at 60 Hz
        mesh->SetRotation(
            Slerp(mesh->Rotation(), Quat::UpAlong(direzione), 1 - std::pow(leftAt60, delta * 60)));
    }
    rumoreMotore->volume = motoreAcceso ? velocita / 20 : std::max(0.0f, rumoreMotore->volume - 3 * delta);
}

void Astronave::Glow() {
    spriteAurea->color = trailAurea->color = Lerp(
        coloreSfondo, coloreAurea, InverseLerp(velocitaMinimaPerAurea, velocitaMassimaPerAurea, velocita));
}

void Astronave::OnPhysicsStep() {
    if (IsThrusting()) rigid->Push(direzione * potenzaMotori);
    if (controller->vinto()) rigid->velocity *= 0.95f; // or they would drift and bump under the medals
    velocita = rigid->velocity.Length();
}

void Astronave::OnTriggerEntered(const Contact& contact) {
    const Object& other = contact.other.object;
    // The asteroid is tagged Palla too, but it is solid and comes in through OnCollisionBegan.
    if (other.tag == "Porta") controller->PrendiStella(other, giocatore);
    if (other.tag == "Palla") controller->CollectStar2(other, giocatore);
}

void Astronave::OnCollisionBegan(const Contact& contact) {
    const Object& other = contact.other.object;
    if (other.tag != "Palla" || controller->vinto()) return;
    const Vec3 away = (object.Position() - other.Position()).Normalized();
    rigid->Kick(away.xy() * potenzaRimbalzo);
    VFXManager::Instance()->Esplosione(TipoImpatto::Direzione, contact.point, {0, 0, -1}, away,
                                       Color(0, 0, 0), 0.5f, 100);
    AudioManagerExtensionMethod::Play(suonoImpattoAsteroide,
                                      {.randomPitch = 0.2f, .playOnEmptyChannel = true});
}

} // namespace Ostrevan::Brisolas::Astronavi
