/*
 * Draws by trying again: Estrai asks Candidato until the number is unmarked, then marks it, and
 * the mark that fills the list clears it at once. So at least one number is free whenever Estrai
 * begins.
 */
#include "framework/values/RandomizerNonRipete.h"

#include "framework/hub/Randomness.h"

void RandomizerNonRipete::AggiornaLimiti(int nuovoMinimo, int nuovoMassimo) {
    if (nuovoMassimo <= nuovoMinimo) throw std::invalid_argument("RandomizerNonRipete: the range is empty");
    minimo = nuovoMinimo;
    massimo = nuovoMassimo;
    lunghezzaArray = massimo - minimo;
    ResettaNumeriEstratti();
}

int RandomizerNonRipete::Estrai() {
    int numero = Candidato();
    while (!IsLibero(numero)) numero = Candidato();
    SetNumeroComeGiaEstratto(numero - minimo);
    ++numeroEstrazioniEffettuate;
    return ultimoNumeroEstratto = numero;
}

int RandomizerNonRipete::Candidato() const {
    // Before the first draw ultimoNumeroEstratto is merely its initial 0, so no number is left
    // out.
    if (numeroEstrazioniEffettuate == 0) return RastelFramework::RandomIntero({minimo, massimo});
    // With all others marked by hand, a repeat is all that is left.
    if (IsLibero(ultimoNumeroEstratto) && NumeriLiberi() == 1) return ultimoNumeroEstratto;
    return RastelFramework::RandomEscludiNumero(minimo, massimo, ultimoNumeroEstratto);
}

void RandomizerNonRipete::SetNumeroComeGiaEstratto(int indiceDaSegnare) {
    // `at` throws std::out_of_range for an offset outside the range, a negative one included.
    listaNumeriEstratti.at(std::size_t(indiceDaSegnare)) = true;
    ControllaSeTuttiEstratti();
}

void RandomizerNonRipete::ResettaNumeriEstratti() {
    listaNumeriEstratti.assign(std::size_t(lunghezzaArray), false);
}

void RandomizerNonRipete::ControllaSeTuttiEstratti() {
    if (NumeriLiberi() > 0) return;
    ResettaNumeriEstratti();
    haEstrattoTuttiAlmenoUnaVolta = true;
}

bool RandomizerNonRipete::IsLibero(int numero) const {
    // The bounds come first: after AggiornaLimiti the last number may lie outside, and [] does not
    // check.
    return numero >= minimo && numero < massimo && !listaNumeriEstratti[std::size_t(numero - minimo)];
}

int RandomizerNonRipete::NumeriLiberi() const {
    return int(std::count(listaNumeriEstratti.begin(), listaNumeriEstratti.end(), false));
}
