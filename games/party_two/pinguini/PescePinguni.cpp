/*
 * Takes a fish through its flight, its flopping and its end. Lancia starts a routine that moves
 * the object to the landing place while the mesh leaps on its own, and the end of that routine
 * makes the fish edible. From then on OnLateFrame starts small jumps at random intervals until
 * Preso stops them. Flight and jump share the mesh and the tween handles, so neither starts while
 * the other runs.
 */
#include "games/party_two/pinguini/PescePinguni.h"

namespace Ostrevan::Brisolas::Pinguini {

DESCRIBE(PescePinguni, Component) {
    FIELDS(mesh, ombra, transizione, spriteCoda, spriteCorpo, sogliaTimerSaltello);
    MAY_BE_NONE(puntoArrivo, controller);
    OPERATIONS(LanciaProva, Saltella);
}

void PescePinguni::Lancia(Vec3 posizioneArrivo, float velocita, Ref<ControllerPinguini> thrower) {
    if (!controller) controller = thrower;
    if (!isLanciando && !isSaltellando) Run(LanciaRoutine(posizioneArrivo, velocita));
}

void PescePinguni::LanciaProva() {
    object.SetPosition(Vec3());
    Lancia(puntoArrivo->Position(), 0.5f, controller);
}

Routine PescePinguni::LanciaRoutine(Vec3 posizioneArrivo, float seconds) {
    isLanciando = true;
    destination = posizioneArrivo;
    mesh->SetLocalPosition(Vec3());
    CancellaTween();
    mesh->SetLocalEuler(Vec3());
    // Both sprites get a high order for the flight, and their own again on landing. A second
    // flight begun meanwhile would save 200 as the tail's own order; the check in Lancia prevents
    // that.
    orderCodaIniziale = std::exchange(spriteCoda->order, 200);
    orderCorpoIniziale = std::exchange(spriteCorpo->order, 199);

    // Leap has to come first, since it creates the tweenRuota whose curve is set next.
    Leap(1.5f, 5, 300, seconds);
    tweenRuota->SetCurvaAnimazione(CurvaAnimazione::Smooth());
    tweenMuovi =
        RastelTween::Muovi(object, destination, seconds)->SetCurvaAnimazione(CurvaAnimazione::Smooth());
    co_await Seconds(seconds);

    spriteCoda->order = orderCodaIniziale;
    spriteCorpo->order = orderCorpoIniziale;
    isLanciando = false;
    isEdibile = true;
}

void PescePinguni::OnLateFrame() {
    // When the mesh has swollen to 1.25 the shadow gets 0.8, and 1.25 * 0.8 is 1 again.
    ombra->SetLocalScale(1 / mesh->LocalScale().y);
    if (!isEdibile) return;
    timerSaltello += TheWorld().clock.delta;
    if (timerSaltello < sogliaTimerSaltello) return;
    timerSaltello = 0;
    sogliaTimerSaltello = TheWorld().random.Float(0.3f, 1);
    Saltella();
}

void PescePinguni::Saltella() {
    if (!isSaltellando && !isLanciando) routineSaltella = Run(SaltellaRoutine());
}

Routine PescePinguni::SaltellaRoutine() {
    constexpr float seconds = 0.3f;
    isSaltellando = true;
    CancellaTween();
    mesh->SetLocalPosition(Vec3()); // a jump that was cut short would leave the picture beside its trigger
    Leap(1.2f, 1, 90, seconds);
    co_await Seconds(seconds);
    isSaltellando = false;
}

// Height shows as a shift to the left, away from the shadow.
void PescePinguni::Leap(float swell, float height, float widestTurn, float seconds) {
    tweenPunch = RastelTween::Punch(mesh, swell, 1, seconds);
    tweenSalta = RastelTween::Salta(mesh, {-height, 0, 0}, seconds)->SetLocalCoordinate();
    tweenRuota = RastelTween::RuotaZ(mesh, TheWorld().random.Float(-widestTurn, widestTurn), seconds);
}

void PescePinguni::Preso() {
    // A stopped routine does not reach its last line, so isSaltellando is cleared here. Left true,
    // it would make Lancia refuse the fish when the pool hands it out again.
    isEdibile = isSaltellando = false;
    routineSaltella.Stop();
    CancellaTween();
    transizione->Scompari(true);
    controller->PescePreso(*this);
}

void PescePinguni::CancellaTween() {
    for (TweenRef* tween : {&tweenPunch, &tweenSalta, &tweenMuovi, &tweenRuota})
        RastelTween::Cancella(std::exchange(*tween, nullptr));
    // A swell cancelled halfway would otherwise leave the mesh at the size it had reached.
    mesh->SetLocalScale(1);
}

DESCRIBE(EatFishEffectDestroy, Component) { FIELDS(eatFishEffect); }

void EatFishEffectDestroy::OnFrame() {
    if (!eatFishEffect->IsPlaying()) object.Destroy();
}

} // namespace Ostrevan::Brisolas::Pinguini
