/*
 * Sets up a car, turns the wishes of its driver into pushes on the body, and tilts the figure to
 * match. A player's wishes come through the joystick's event and the computer's through OnFrame,
 * and both end in ApplicaMovimento. Driving needs canMove and canTap together: Inizializza raises
 * them, Blocca lowers both, and a bump lowers canTap for a while.
 */
#include "games/party_two/traffico/ControllerTraffico.h"

namespace Ostrevan::Brisolas::Traffico {

// colori is indexed by the lives left after a hit, so three lives reach its last entry, 2. Smoke
// is indexed by lives plus one, and OnStarted asks for entry 3 whatever viteMassime is, hence
// four.
static const char* MistakeOf(const MacchininaTraffico& car) {
    if (car.viteMassime > 3) return "it has colours for three lives at most";
    return car.emissioneParticelleFumo.size() < 4 || car.coloriParticelleFumo.size() < 4
               ? "it needs four kinds of smoke"
               : "";
}

DESCRIBE(MacchininaTraffico, Component) {
    FIELDS(controller, myRigid, mesh, rotazioneMeshSu, rotazioneMeshGiu, motore, meshMacchinina,
           particelleFumo, particelleSpruzzo, particelleEsplosione, particelleDanno, giocatore, colore,
           velocitaMovimento, modificatoreDirezione, frequenzaCPUMinima, velocitaLerpSterzo, viteMassime,
           tempoInvincibile, tempoImbizzarrito, velocitaCaduta, curvaAnimazioneCaduta, deadSpeed,
           emissioneParticelleFumo, coloriParticelleFumo, suonoSplash, suonoDanno, suonoEsplosione,
           suonoImpatto);
    type.Refuses<MistakeOf>();
}

// Under a camera turned a quarter turn to the left, up on the screen, (0, 1), becomes (-1, 0) in
// the world.
static Vec2 NelMondo(Vec2 direzioneSchermo) {
    return (Camera::Main()->object.Rotation() * Vec3(direzioneSchermo)).xy();
}

void MacchininaTraffico::OnStarted() {
    vite = viteMassime;
    meshMacchinina->color = colore;
    const auto scuro = [this](float parte) {
        return Color(colore.r * parte, colore.g * parte, colore.b * parte);
    };
    // With no life left the car has half its brightness, with one 0.8, with two its full colour.
    colori = {scuro(0.5f), scuro(0.8f), colore};
    MostraFumo(3);

    const ControllerTraffico& c = *controller;
    // The computer's bounce follows the difficulty, a player's the number of cars.
    if (CPU) {
        velocitaMovimento = OfDifficulty(c.impostazioneDifficolta, c.easySpeed, c.mediumSpeed, c.hardSpeed,
                                         velocitaMovimento);
        potenzaRimbalzo = OfDifficulty(c.impostazioneDifficolta, c.easyCollisionForce, c.mediumCollisionForce,
                                       c.hardCollisionForce, potenzaRimbalzo);
    } else {
        potenzaRimbalzo = c.GetCollisionForce();
    }
}

void MacchininaTraffico::Inizializza() {
    joystick = GameView::instance->GetJoystickMobile(Seat());
    joystick->eventoOnKeep->Add({this, &MacchininaTraffico::OnJoystickKeep});
    canMove = canTap = !IsDead();
    // This scales the wait between looks: a minimum of 2 and a factor of 0.5 give one second.
    frequenzaCPU = frequenzaCPUMinima * controller->difficoltaCalcolataInversa;
}

void MacchininaTraffico::Blocca() {
    canMove = canTap = false;
    SpegniMotore(1);
}

void MacchininaTraffico::SpegniMotore(float secondi) {
    // Two fades at once would both set the volume; the latest call wins.
    if (tweenMotore) tweenMotore->Cancella();
    tweenMotore = RastelTween::Audio(*motore, 0, secondi);
}

// ---- Driving ----

void MacchininaTraffico::OnJoystickKeep(Vec2 direzioneSchermo) {
    if (canTap && canMove) ApplicaMovimento(NelMondo(direzioneSchermo));
}

void MacchininaTraffico::ApplicaMovimento(Vec2 verso) {
    myRigid->Push(verso * modificatoreDirezione * velocitaMovimento);
}

void MacchininaTraffico::OnFrame() {
    // During a bump this also stops the invincibility timer, so the protection lasts longer by
    // that time.
    if (!canTap || !canMove || IsDead()) return;
    const float delta = TheWorld().clock.delta;
    if (CPU) GuidaCPU();
    if (invincibile) timerInivincibile += delta;
    if (timerInivincibile > tempoInvincibile) invincibile = false;

    const Vec2 verso = NelMondo(joystick->direzione);
    sterzo = verso.y;
    // The clamp keeps a slow frame from turning the figure past its goal.
    Sterza(Clamp01(delta * velocitaLerpSterzo));
    // Driving towards smaller x, against the traffic, raises the pitch up to 1.1; the other way
    // lowers it to 0.9.
    motore->pitch = Lerp(motore->pitch, 1 - 0.1f * verso.x, Clamp01(delta * 10));
}

void MacchininaTraffico::Sterza(float frazione) {
    // sterzo 1 gives the Su pose, -1 the Giu pose, and 0 the one halfway.
    const Vec3 meta = Lerp(rotazioneMeshSu->Up(), rotazioneMeshGiu->Up(), Clamp01(0.5f - 0.5f * sterzo));
    mesh->SetRotation(Quat::UpAlong(Lerp(mesh->Up(), meta, frazione).xy()));
}

// It flees from the nearest vehicle, and otherwise heads for the middle of the road.
void MacchininaTraffico::GuidaCPU() {
    static constexpr float DANGER = 5;
    const float delta = TheWorld().clock.delta;
    const Vec2 qui = object.Position().xy();
    const Vec2 fuga =
        qui - RastelFramework::TrovaPiuVicino(object.Position(), controller->ostacoli)->Position().xy();
    // Checked every frame, unlike the look at the middle, which waits for timerCPU. That timer
    // stands still meanwhile, and the last direction of flight is kept until the next look.
    if (fuga.Length() < DANGER) {
        direzione = fuga.Normalized();
    } else if (timerCPU > frequenzaCPU) {
        timerCPU = 0;
        posizioneDaRaggiungere = {};
        direzione = (posizioneDaRaggiungere - qui).Normalized();
        return;
    } else {
        timerCPU += delta;
    }
    ApplicaMovimento(direzione * delta * 60); // sixty pushes a second, at any frame rate
}

} // namespace Ostrevan::Brisolas::Traffico
