// Draws whole numbers like cards from a deck: none twice before all have come, and none twice in a row.
//
//   RandomizerNonRipete places(0, int(spawnPoints.size()));
//   Spawn(spawnPoints[places.Estrai()]);
#pragma once

#include <vector>

class RandomizerNonRipete {
public:
    // From `minimo` up to but without `massimo`. Throws if that holds no number.
    RandomizerNonRipete(int minimo, int massimo) { AggiornaLimiti(minimo, massimo); }
    // Begins a clean cycle; the last number and the counts stay.
    void AggiornaLimiti(int minimo, int massimo);

    int Estrai();
    // Keeps a number out of this cycle. It is named by its offset from `minimo`.
    void SetNumeroComeGiaEstratto(int indiceDaSegnare);
    void ResettaNumeriEstratti();
    // Begins the next cycle if this one is complete.
    void ControllaSeTuttiEstratti();

    int GetUltimoNumeroEstratto() const { return ultimoNumeroEstratto; }
    int GetNumeroEstrazioniEffettuate() const { return numeroEstrazioniEffettuate; }
    bool HaEstrattoTuttiAlmenoUnaVolta() const { return haEstrattoTuttiAlmenoUnaVolta; }

private:
    int Candidato() const;
    bool IsLibero(int numero) const;
    int NumeriLiberi() const;

    int minimo = 0, massimo = 0, lunghezzaArray = 0;
    std::vector<bool> listaNumeriEstratti;
    int ultimoNumeroEstratto = 0, numeroEstrazioniEffettuate = 0;
    bool haEstrattoTuttiAlmenoUnaVolta = false;
};
