/*
 * Shows and hides a course's obstacles, and turns the rotating ones. RestartTurntables sends each
 * Turntable below the course back to its start angle, and OnPhysicsStep spreads that correction
 * over the following steps.
 */
#include "games/party_two/minigolf/PistaMinigolf.h"

namespace Ostrevan::Brisolas::Minigolf {

DESCRIBE(PistaMinigolf, Component) {
    FIELDS(posizioneLancioCpuPerfetto);
    NOT_EMPTY(listaOstacoli);
    OPERATIONS(AttivaOstacoliEditor, DisattivaOstacoliEditor);
}

void PistaMinigolf::Entra() {
    for (const Ref<Transizione>& ostacolo : listaOstacoli) ostacolo->Appari();
}

void PistaMinigolf::Esci() {
    for (const Ref<Transizione>& ostacolo : listaOstacoli) ostacolo->Scompari(true);
}

void PistaMinigolf::AttivaOstacoliEditor() {
    for (const Ref<Transizione>& ostacolo : listaOstacoli) ostacolo->object.SetActive(true);
}

void PistaMinigolf::DisattivaOstacoliEditor() {
    for (const Ref<Transizione>& ostacolo : listaOstacoli) ostacolo->object.SetActive(false);
}

void PistaMinigolf::RestartTurntables() {
    object.EachInTree([](Object& part) {
        if (auto turntable = part.Get<Turntable>()) turntable->Restart();
    });
}

DESCRIBE(Turntable, Component) {
    type.Needs<Body>();
    FIELDS(speed, startAngle, symmetry);
}

void Turntable::Restart() {
    const float shown = angle_ - behind_;
    // Rounds up to the next angle that looks like the start. Shown at 130 with start 0 and
    // symmetry 90, it becomes due at 180 and is 50 behind, so the picture does not jump.
    // `symmetry` must not be zero.
    angle_ = startAngle + symmetry * std::ceil((shown - startAngle) / symmetry);
    behind_ = angle_ - shown;
}

void Turntable::OnPhysicsStep() {
    const float step = TheWorld().clock.delta;
    angle_ += speed * step;
    behind_ = Lerp(behind_, 0, Smoothing(6, step));
    object.Get<Body>()->TurnTo(angle_ - behind_);
}

} // namespace Ostrevan::Brisolas::Minigolf
