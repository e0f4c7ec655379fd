/*
 * Drives a paint roller by physics pushes, from a joystick or from the computer's own choice of
 * direction, and applies the power-ups it touches. Join runs Inizializza only if the roller's
 * player takes part; until then OnFrame, Muovi and OnRelease do nothing. Inizializza also stores
 * the usual drag, speed limit and size, which the Togli methods put back once OnFrame finds that a
 * power-up has run out. Both kinds of driver go through Muovi, so they turn and push alike.
 */
#include "games/party_two/pittura/RulloPittura.h"

#include "games/party_two/pittura/PitturaPowerUp.h"

namespace Ostrevan::Brisolas::Pittura {

static constexpr float GROWING_SECONDS = 0.3f;

DESCRIBE(RulloPittura, Component) {
    FIELDS(controller, myRigid, meshRullo, meshTextureRullo, spriteRullo, scriptLimitaVelocita,
           particelleVelocita, particelleBomba, trail, giocatore, velocitaMovimento, velocitaGirata,
           velocitaRotazioneTexture, materialeRulloBase);
    FIELDS(durataVelocita, durataIngrandimento, scalaIngrandimento, velocitaDurantePowerUp,
           linearDragDurantePowerUp, velocitaMassimaDurantePowerUp);
    OPERATIONS(Muovi, OnRelease);
    type.Refuses<[](const RulloPittura& roller) {
        return roller.materialeRulloBase ? "" : "it has no materialeRulloBase";
    }>();
}

Routine RulloPittura::Join() {
    co_await NextFrame(); // by then the controller knows the difficulty
    if (GameView::instance->IsPlayerPlaying(GiocatoreMethods::ToPlayer(giocatore)))
        Inizializza();
    else
        object.Destroy();
}

void RulloPittura::Inizializza() {
    inizializzato = true;
    // Each roller needs its own copy, because Muovi writes the sleeve's speed into it; on a shared
    // material one roller would turn the sleeves of the others.
    materialeRullo = std::make_shared<Material>(*materialeRulloBase);
    meshTextureRullo->materials = {materialeRullo};

    const Color paint = controller->SetPlayerRollerColor(giocatore);
    spriteRullo->color = trail->color = paint;
    for (Particles* splash : particelleBomba->object.AllInChildren<Particles>()) splash->startColor = paint;
    trail->emitting = true;
    brushWidth_ = trail->width;

    velocitaMovimentoAttuale = velocitaMovimento;
    dragIniziale = myRigid->drag;
    // The limit is scaled before it is stored, so a computer's roller returns to its scaled limit
    // after a speed power-up.
    if (IsComputer()) scriptLimitaVelocita->velocitaMassima *= controller->difficulty;
    velocitaMassimaIniziale = scriptLimitaVelocita->velocitaMassima;
    scalaIniziale = object.LocalScale().y;
    direzioneRandom = {0, -1};
}

void RulloPittura::OnFrame() {
    if (!inizializzato) return;
    const float seconds = TheWorld().clock.delta;
    if (powerUpVelocita && (timerVelocita += seconds) > durataVelocita) TogliPowerUpVelocita();
    if (powerUpIngrandimento && (timerIngrandimento += seconds) > durataIngrandimento)
        TogliPowerUpIngrandimento();
    trail->width = brushWidth_ * object.LocalScale().y; // a trail does not scale with its object

    if (!controller->canTap)
        OnRelease();
    else if (IsComputer())
        DriveAsComputer(seconds);
}

// ---- Driving ----

void RulloPittura::Muovi(Vec2 direzione) {
    // Directions shorter than about 0.00001 are dropped, since no heading can be drawn from a zero
    // vector.
    if (!inizializzato || !controller->canTap || Dot(direzione, direzione) < 1e-10f) return;
    const float seconds = TheWorld().clock.delta;
    const Quat wanted = Quat::Looking(Vec3(direzione), {0, 0, -1});
    // The mesh covers only part of the turn in a frame, and the push below follows the mesh rather
    // than the joystick, so the roller drives in curves.
    meshRullo->SetRotation(Slerp(meshRullo->Rotation(), wanted, seconds * velocitaGirata));
    // The pushes of all frames add up until the next physics step, so their sum is the same at any frame
    // rate.
    myRigid->Push(meshRullo->Forward().xy() * (seconds * velocitaMovimentoAttuale));
    materialeRullo->SetNumber("_Velocita", direzione.Length() * velocitaRotazioneTexture);
}

void RulloPittura::OnRelease() {
    if (inizializzato) materialeRullo->SetNumber("_Velocita", 0);
}

void RulloPittura::DriveAsComputer(float seconds) {
    timerCPU += seconds;
    // With difficoltaCalcolataInversa at 1, a direction is kept for about 1.5 seconds before the
    // next is chosen.
    if (timerCPU > controller->difficoltaCalcolataInversa + 0.5f) {
        direzioneRandom = ChooseDirection();
        timerCPU = 0;
    }
    Muovi(direzioneRandom);
}

// Heads roughly for a power-up while one is out, wanders at random within the power-up box, and
// otherwise turns back to the world's origin. The result isn't normalised: its length sets only
// how fast the sleeve turns, as Muovi pushes along the mesh.
Vec2 RulloPittura::ChooseDirection() const {
    Random& random = TheWorld().random;
    const Vec3 here = object.Position();
    if (controller->powerUpInGame)
        return (controller->powerUp->object.Position() - here + random.OnUnitSphere() * 0.2f).xy();
    if (RastelFramework::IsInside(here, controller->boxPowerUp))
        return random.OnUnitSphere().xy() * controller->difficulty;
    return -here.xy();
}

// ---- Power-ups ----

void RulloPittura::OnTriggerEntered(const Contact& contact) {
    const auto powerUp = contact.Get<PitturaPowerUp>();
    if (!powerUp || !powerUp->attivo) return;
    powerUp->Raccolto(giocatore);
    switch (powerUp->tipoPowerUp) {
    case TipoPowerUp::Velocita:
        return MettiPowerUpVelocita();
    case TipoPowerUp::Ingrandimento:
        return MettiPowerUpIngrandimento();
    case TipoPowerUp::Bomba:
        return PowerUpBomba();
    }
}

void RulloPittura::SetDrive(float push, float drag, float limit) {
    velocitaMovimentoAttuale = push;
    myRigid->drag = drag;
    scriptLimitaVelocita->velocitaMassima = limit;
}

void RulloPittura::MettiPowerUpVelocita() {
    timerVelocita = 0;
    // Taking another one while the first still works only restarts the timer: with 5 seconds each,
    // a second taken after 3 makes the effect last 8 in all.
    if (std::exchange(powerUpVelocita, true)) return;
    SetDrive(velocitaDurantePowerUp, linearDragDurantePowerUp, velocitaMassimaDurantePowerUp);
    particelleVelocita->Play();
}

void RulloPittura::TogliPowerUpVelocita() {
    SetDrive(velocitaMovimento, dragIniziale, velocitaMassimaIniziale);
    particelleVelocita->Stop();
    powerUpVelocita = false;
}

void RulloPittura::MettiPowerUpIngrandimento() {
    timerIngrandimento = 0;
    if (std::exchange(powerUpIngrandimento, true)) return;
    RastelTween::Scala(object, scalaIngrandimento, GROWING_SECONDS);
}

void RulloPittura::TogliPowerUpIngrandimento() {
    powerUpIngrandimento = false;
    RastelTween::Scala(object, scalaIniziale, GROWING_SECONDS);
}

void RulloPittura::PowerUpBomba() { particelleBomba->Play(); }

} // namespace Ostrevan::Brisolas::Pittura
