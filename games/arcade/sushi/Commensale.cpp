#include "games/arcade/sushi/Commensale.h"

#include "runtime/base/Text.h"

namespace Ostrevan::Brisolas::Sushi {

DESCRIBE(Commensale, Component) {
    REQUIRED(figura, briciole, scritte, postoScritte, piatto);
    FIELDS(suonoPizzico);
}

void Commensale::Pizzica() {
    figura->Heave();
    AudioManagerExtensionMethod::Play(suonoPizzico, {.randomPitch = 0.05f});
}

void Commensale::Aspetta(Object& pezzo) {
    figura->target = pezzo;
    Mostra(Face::Mood::Eager, 1);
}

void Commensale::Mangia(int punti) {
    figura->Heave();
    briciole->Play();
    scritte->Show(Format("+{0}", punti), figura->player, postoScritte->Position());
    Mostra(Face::Mood::Cheer, 0.6f);
}

void Commensale::Manca(int puntiPersi) {
    if (puntiPersi > 0) scritte->Show(Format("−{0}", puntiPersi), figura->player, postoScritte->Position());
    Mostra(Face::Mood::Pout, 0.9f);
}

void Commensale::Mostra(Face::Mood umore, float secondi) {
    figura->mood = umore;
    CancelCalls();
    CallLater(secondi, {this, &Commensale::Calma});
}

void Commensale::Calma() {
    figura->mood = Face::Mood::Calm;
    figura->target = piatto;
}

} // namespace Ostrevan::Brisolas::Sushi
