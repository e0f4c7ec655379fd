// Money grab: coins and banknotes appear on the floor of the vault, and everybody drags them to their own
// safe.
#pragma once

#include "games/party_one/rubasoldi/Cassaforte.h"
#include "games/party_one/rubasoldi/RampinoRubasoldi.h"

namespace Ostrevan::Brisolas::Rubasoldi {

class ControllerRubasoldi : public ControllerLivello {
public:
    // ---- Set in the template ----
    Ref<Object> playerParentObject; // its children are the six safes
    // The computer leaves a new piece alone while it has so many holds.
    int rampiniMassimiEasyModeCPU = 0, rampiniMassimiMediumModeCPU = 0, rampiniMassimiHardModeCPU = 0;
    // Seconds from a piece's appearance to the computer's grab: shortest, longest.
    Vec2 intervalloTempoReazioneEasyCPU, intervalloTempoReazioneMediumCPU, intervalloTempoReazioneHardCPU;
    Ref<Camera> telecamera;
    Ref<PoolSystem> poolRampini;
    Ref<Object> templateMoneta, templateBanconota;
    Ref<Object> latoDestro, latoSinistro; // pieces appear between them
    Ref<Particles> particellaSpawn;
    float sogliaSpawn = 5; // seconds between pieces
    Ref<Object> containerSoldi;

    // ---- The game as it runs ----
    std::vector<ToccoCPURef> listaTocchiCPUPresenti; // on all pieces
    int moneteInGioco = 0;                           // spawned, and neither banked nor torn
    std::vector<Ref<RampinoRubasoldi>> rampini;
    std::vector<Ref<Cassaforte>> playerList; // the safes of the seats that play
    std::vector<Ref<Object>> playerBankList; // and their objects
    bool isSpawning = false;
    float timerSpawn = 0;
    Ref<Trascinabile> ultimoSoldo; // the piece that appeared last

    void SpawnaOggetto();
    Routine SpawnaOggettoRoutine();
    // A copy of the model below `containerSoldi`, switched off. Spent copies are used again.
    Object& Copia(Object& modello, Vec3 posizione, Quat rotazione = {});
    // A piece was banked.
    void Punto(Giocatore giocatore, int punti);

    // ---- A hook for each hold; when the pool is empty, the hold goes without ----
    void PrendiRampini();
    void AggiungiTocco(const ToccoRef& tocco);
    void AggiungiTocco(const ToccoCPURef& toccoCPU);
    void RimuoviTocco(const ToccoRef& tocco);
    void RimuoviTocco(const ToccoCPURef& toccoCPU);
    RampinoRubasoldi* TrovaRampinoConToccoAssociato(const ToccoRef& tocco) const;
    RampinoRubasoldi* TrovaRampinoConToccoAssociato(const ToccoCPURef& toccoCPU) const;
    template <class Presa> void NascondiRampino(const Presa& presa) const {
        if (RampinoRubasoldi* rampino = TrovaRampinoConToccoAssociato(presa))
            rampino->object.SetActive(false);
    }

    int PrendiRampiniMassimiCPU() const;
    Vec2 PrendiIntervalloTempoReazioneCPU() const;

    void OnStarted() override;
    void OnFrame() override;

private:
    struct CopiaDiModello {
        Ref<Object> modello, copia;
    };
    std::vector<CopiaDiModello> copie_;
};

} // namespace Ostrevan::Brisolas::Rubasoldi
