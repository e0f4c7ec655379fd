/*
 * Turns what the chopsticks report into a mood, a gaze, crumbs, text and sound. Moods are shown
 * through Mostra, which puts the diner back to Calm after some seconds, and being Calm is what
 * lets Invidia act.
 */
#include "games/arcade/sushi/Commensale.h"

#include "runtime/base/Text.h"

namespace Ostrevan::Brisolas::Sushi {

DESCRIBE(Commensale, Component) { FIELDS(figura, briciole, scritte, postoScritte, piatto, suonoPizzico); }

void Commensale::Pizzica() {
    figura->Heave();
    AudioManagerExtensionMethod::Play(suonoPizzico, {.randomPitch = 0.05f});
}

void Commensale::Aspetta(Object& pezzo) {
    figura->target = pezzo;
    Mostra(Face::Mood::Eager, 1);
}

void Commensale::Invidia(Object& onigiri) {
    if (figura->mood != Face::Mood::Calm) return; // it is busy with a piece of its own
    figura->target = onigiri;
    Mostra(Face::Mood::Pout, 1.2f);
}

void Commensale::Mangia(int punti) {
    figura->Heave();
    if (punti > 1) Gonfia();
    briciole->Play();
    scritte->Show(Format("+{0}", punti), figura->player, postoScritte->Position());
    Mostra(Face::Mood::Cheer, 0.6f);
}

void Commensale::Manca(int puntiPersi) {
    if (puntiPersi > 0) scritte->Show(Format("−{0}", puntiPersi), figura->player, postoScritte->Position());
    Mostra(Face::Mood::Pout, 0.9f);
}

// A rice ball is a mouthful.
void Commensale::Gonfia() {
    constexpr float pieno = 1.4f, sazio = 0.9f;
    RastelTween::Scala(figura->object, pieno, 0.2f)->SetCurvaAnimazione(CurvaAnimazione::BackOut());
    // Both tweens are started now; the delay of 0.9 s lets the swelling, 0.2 s long, finish and
    // stay a while before it shrinks back.
    RastelTween::Scala(figura->object, 1, 0.35f)->SetDelay(sazio);
}

void Commensale::Mostra(Face::Mood umore, float secondi) {
    figura->mood = umore;
    // Drops the return to calm set by the mood before. A piece caught at 0 and eaten at 0.7 s
    // brings a cheer until 1.3; the old call would end it at 1.
    CancelCalls();
    CallLater(secondi, {this, &Commensale::Calma});
}

void Commensale::Calma() {
    figura->mood = Face::Mood::Calm;
    figura->target = piatto;
}

} // namespace Ostrevan::Brisolas::Sushi
