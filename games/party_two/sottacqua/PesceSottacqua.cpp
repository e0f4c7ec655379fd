/*
 * Swims one fish, for a joystick or the computer, and handles its hurts and its end. Both steer
 * through Muovi, which pushes along the body's facing, while OnFrame gradually turns the body
 * towards direzioneAttuale. OnPhysicsStep caps the speed and holds the fish off the left edge.
 * Touch sorts contacts by tag, and a harmful one starts a routine that rewards the others and
 * gives a spell of immunity; once another fish has won, OnFrame ends this one.
 */
#include "games/party_two/sottacqua/PesceSottacqua.h"

#include "games/party_two/sottacqua/BloccoOstacoliSottacqua.h"
#include "games/party_two/sottacqua/ControllerSottacqua.h"

namespace Ostrevan::Brisolas::Sottacqua {

DESCRIBE(PesceSottacqua, Component) {
    FIELDS(controller, playerJoystick, bodyPesce, fishCollider, pesce, pendoloCoda, pendoloCorpo, spriteCorpo,
           pointsPlace, deadEye, deadEffect, checkpointSenzaMeta, giocatore, velocitaRotazione,
           velocitaAccelerazione, velocitaMassima, intervalloVelocitaPendolo, suonoBolla, dannoPirana,
           dannoCorallo, potenzaSbalzo, durataInvicibilitaDanno, velocitaLampeggia, coloreLampeggia,
           suonoMorso, suonoDannoCorallo, onHurt, easingCurve, deathAnimation, distanzaMassimaCheckpoint);
    OPERATIONS(Muovi);
}

static constexpr float EDGE_MARGIN = 2; // no fish gets nearer to the left edge of the view

// ---- Life ----

bool PesceSottacqua::IsPlaying() const {
    return GameView::instance->IsPlayerPlaying(GiocatoreMethods::ToPlayer(giocatore));
}

Routine PesceSottacqua::JoinOrLeave() {
    co_await NextFrame();
    if (IsPlaying())
        Inizializza();
    else
        object.Destroy();
}

void PesceSottacqua::Inizializza() {
    // Read while no flash is running, or the flash colour would become the one PrendiDannoRoutine
    // goes back to.
    coloreOriginale = spriteCorpo->color;
    isAlive = true;
    const bool sitsAtTop = giocatore == Giocatore::BLU || giocatore == Giocatore::GREEN;
    direzioneAttuale = {0, sitsAtTop ? -1.0f : 1.0f, 0};
}

void PesceSottacqua::OnFrame() {
    if (!isAlive) return;
    const bool hasWon = controller->GetPunteggioGiocatore(giocatore) >= controller->punteggioPerVincere;
    if (hasWon && !controller->vinto()) controller->GameFinished(0);

    // A thumb that rests in the middle of the joystick points nowhere.
    if (direzioneAttuale.xy() != Vec2())
        pesce->SetRotation(Slerp(pesce->Rotation(), Quat::UpAlong(direzioneAttuale.xy()),
                                 Smoothing(velocitaRotazione, TheWorld().clock.delta)));
    pendoloCoda->velocita = pendoloCorpo->velocita =
        RastelFramework::Lerpa(intervalloVelocitaPendolo, bodyPesce->velocity.Length() / velocitaMassima);

    if (controller->vinto() && !hasWon) Die();
}

void PesceSottacqua::Die() {
    deadEye->SetActive(true);
    deadEffect->Play();
    if (playerJoystick) playerJoystick->SetJoystickActive(false);
    isAlive = false;
    fishCollider->isTrigger = true;
    RastelTween::Scala(object, 0, deathAnimation)->SetCurvaAnimazione(easingCurve);
}

// ---- Swimming ----

void PesceSottacqua::Muovi(Vec2 direzione) {
    if (!controller->canTap || !isAlive) return;
    // The computer keeps its full way to the gate here; storing the scaled push would scale it
    // again at each step.
    if (!IsComputer()) direzioneAttuale = direzione;
    // The length of direzione sets the strength and the facing sets the way: steered right while
    // facing up, the fish first swims up and curves over as it turns.
    bodyPesce->Push(pesce->Up().xy() * (velocitaAccelerazione * direzione.Length()));
    LimitaVelocita();
}

void PesceSottacqua::LimitaVelocita() {
    // Taken before the cap: at 9 with a maximum of 6 it reads 9 until the next call finds 6.
    velocitaAttuale = bodyPesce->velocity.Length();
    bodyPesce->velocity = ClampLength(bodyPesce->velocity, velocitaMassima);
}

void PesceSottacqua::OnPhysicsStep() {
    if (IsComputer() && controller->canTap && controller->inizializzato) SteerByComputer();
    LimitaVelocita();
    // With the edge at 10 the fish is held at x = 12 or more, so the scrolling view carries an
    // idle one along.
    const float leftmost = controller->posizioneBordoSinistro->Position().x + EDGE_MARGIN;
    if (const Vec2 here = bodyPesce->Position(); here.x < leftmost)
        object.SetPosition(Vec2(leftmost, here.y));
}

// ---- The computer ----

bool PesceSottacqua::IsComputer() const {
    return GameView::instance->IsPlayerBot(GiocatoreMethods::ToPlayer(giocatore));
}

void PesceSottacqua::SteerByComputer() {
    timerControlloCPU += TheWorld().clock.physicsStep;
    if (timerControlloCPU > PrendiFrequenzaControlloCPU()) {
        timerControlloCPU = 0;
        // Chosen anew only when the interval has passed, so between choices the fish holds its
        // course, even past the gate.
        const Ref<Object> gate = PrendiCheckPoint(distanzaMassimaCheckpoint);
        direzioneAttuale = (gate ? gate : checkpointSenzaMeta)->Position() - object.Position();
    }
    // A gate 5 away at difficulty 0.5 gives 2.5, capped to a full push of 1; one that is 1 away
    // gives 0.5.
    Muovi(ClampLength(direzioneAttuale.xy() * controller->difficoltaCalcolata, 1));
}

float PesceSottacqua::PrendiFrequenzaControlloCPU() const {
    return OfDifficulty(controller->impostazioneDifficolta, controller->frequenzaControlloCPUEasy,
                        controller->frequenzaControlloCPUMedium, controller->frequenzaControlloCPUHard, 0.0f);
}

Ref<Object> PesceSottacqua::PrendiCheckPoint(float distanzaMassimaRicerca) const {
    const float from = controller->containerCamera->Position().x;
    float nearest = from + distanzaMassimaRicerca;
    Ref<Object> gate;
    TheWorld().Root().EachInTree([&](Object& each) {
        if (!each.IsActive() || each.tag != BloccoOstacoliSottacqua::GATE) return;
        const float x = each.Position().x;
        // Measured from the rig, not the fish: with the rig at 10 and a range of 15, gates at 14
        // and 18 both lie within, and 14 wins in whichever order they are met.
        if (x <= from || x >= nearest) return;
        nearest = x;
        gate = each;
    });
    return gate;
}

// ---- Being hurt ----

void PesceSottacqua::Touch(const Contact& contact) {
    if (!isAlive || !controller->canTap) return;
    const Object& other = contact.other.object;
    if (other.tag == BloccoOstacoliSottacqua::PIRANHA)
        PrendiDanno(dannoPirana, other.Position(), contact.point, TipoDanno::Pirana);
    else if (other.tag == BloccoOstacoliSottacqua::CORAL)
        PrendiDanno(dannoCorallo, other.Position(), contact.point, TipoDanno::Corallo);
    else if (other.tag == BloccoOstacoliSottacqua::BUBBLE)
        AudioManagerExtensionMethod::Play(
            suonoBolla,
            {.randomPitch = 0.2f, .channel = 4, .waitForComplete = true, .playOnEmptyChannel = false});
}

void PesceSottacqua::PrendiDanno(int danno, Vec3 posizione, Vec2, TipoDanno tipoDanno) {
    // A hit during immunity gives no points and does not throw the fish either.
    if (!isPrendendoDanno) Run(PrendiDannoRoutine(danno, posizione, tipoDanno));
}

Routine PesceSottacqua::PrendiDannoRoutine(int danno, Vec3 posizione, TipoDanno tipoDanno) {
    isPrendendoDanno = true;
    // Replaces the old motion with a throw straight away from the thing; a strength above
    // velocitaMassima is cut at the next physics step.
    bodyPesce->velocity = (object.Position() - posizione).xy().Normalized() * potenzaSbalzo;
    controller->AddPointsForPlayerMistake(giocatore, danno);
    AudioManagerExtensionMethod::Play(tipoDanno == TipoDanno::Pirana ? suonoMorso : suonoDannoCorallo,
                                      {.randomPitch = 0.1f});
    controller->shakerCamera->OneShot(0.3f, 0.1f);
    onHurt.Invoke();

    RastelTween::Colore(*spriteCorpo, coloreLampeggia, velocitaLampeggia);
    co_await Seconds(velocitaLampeggia);
    // The flash counts as part of the immunity: 1.5 seconds with a flash of 0.2 leave 1.3, so
    // durataInvicibilitaDanno must be the longer.
    const float recovery = durataInvicibilitaDanno - velocitaLampeggia;
    RastelTween::Colore(*spriteCorpo, coloreOriginale, recovery);
    co_await Seconds(recovery);
    isPrendendoDanno = false;
}

} // namespace Ostrevan::Brisolas::Sottacqua
