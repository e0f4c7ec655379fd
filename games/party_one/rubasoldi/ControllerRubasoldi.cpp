/*
 * Runs the match: it spawns pieces at intervals, counts those in play, passes points on and ties a
 * hook to each hold. OnFrame starts a routine that takes a copy, waits a second and then shows it.
 * A safe reports a banked piece through Punto, which lowers the count and so makes room for the
 * next spawn. Holds come and go through AggiungiTocco and RimuoviTocco, which take hooks from the
 * pool and hide them again.
 */
#include "games/party_one/rubasoldi/ControllerRubasoldi.h"

namespace Ostrevan::Brisolas::Rubasoldi {

DESCRIBE(ControllerRubasoldi, ControllerLivello) {
    FIELDS(playerParentObject, telecamera, poolRampini, templateMoneta, templateBanconota, latoDestro,
           latoSinistro, particellaSpawn, containerSoldi, rampiniMassimiEasyModeCPU,
           rampiniMassimiMediumModeCPU, rampiniMassimiHardModeCPU, intervalloTempoReazioneEasyCPU,
           intervalloTempoReazioneMediumCPU, intervalloTempoReazioneHardCPU, sogliaSpawn);
    OPERATIONS(PrendiRampini);
}

void ControllerRubasoldi::OnStarted() {
    ControllerLivello::OnStarted();
    for (Object& child : playerParentObject->Children()) {
        const auto cassaforte = child.Get<Cassaforte>();
        // The same condition by which a safe destroys itself, so the lists hold only safes that
        // stay.
        if (!cassaforte || !GameView::instance->IsPlayerPlaying(cassaforte->player)) continue;
        playerList.push_back(cassaforte);
        playerBankList.push_back(child);
        cassaforte->spriteRenderer->color = PlayerMethods::GetColor(cassaforte->player);
    }
}

// ---- Pieces ----

void ControllerRubasoldi::OnFrame() {
    // A fourth piece may still come, a fifth may not. While the floor is full the timer stands
    // still, so after a piece goes the wait carries on from where it stopped.
    if (!canTap || moneteInGioco > 3) return;
    timerSpawn += TheWorld().clock.delta;
    if (timerSpawn <= sogliaSpawn) return;
    SpawnaOggetto();
    timerSpawn = 0;
}

void ControllerRubasoldi::SpawnaOggetto() {
    // One routine at a time. Its copy stays inactive for a second, and Copia would hand out an
    // inactive copy again.
    if (!isSpawning) Run(SpawnaOggettoRoutine());
}

Routine ControllerRubasoldi::SpawnaOggettoRoutine() {
    isSpawning = true;
    // Counted before the wait, so that OnFrame already reckons with the piece that is on its way.
    ++moneteInGioco;
    Random& random = TheWorld().random;
    const Vec2 posizione{random.Float(latoSinistro->Position().x, latoDestro->Position().x),
                         random.Float(-3, 3)};
    // One piece in five is a banknote.
    const Ref<Object> soldo = Copia(random.Chance(0.2f) ? *templateBanconota : *templateMoneta, posizione);
    co_await Seconds(1);
    soldo->SetActive(true);
    ultimoSoldo = soldo->Get<Trascinabile>();
    particellaSpawn->At(posizione).Play();
    isSpawning = false;
}

Object& ControllerRubasoldi::Copia(Object& modello, Vec3 posizione, Quat rotazione) {
    // An inactive copy of the same model counts as spent. Its scale has to be restored because
    // banking shrinks a piece to 0.
    for (const auto& [suoModello, copia] : copie_) {
        if (suoModello.Get() != &modello || copia->IsActiveSelf()) continue;
        copia->SetPosition(posizione);
        copia->SetRotation(rotazione);
        copia->SetLocalScale(modello.LocalScale());
        copia->SetSiblingIndex(containerSoldi->ChildCount() - 1); // on top, where fingers look for it
        return *copia;
    }
    Object& copia = modello.Copy(containerSoldi.Get(), posizione, rotazione);
    copie_.push_back({modello, copia});
    return copia;
}

void ControllerRubasoldi::Punto(Giocatore giocatore, int punti) {
    --moneteInGioco;
    // Once the call returns true, the safes lose their colliders and nothing more is banked.
    if (!AumentaPunteggioGiocatore(giocatore, punti)) return;
    for (const Ref<Object>& bank : playerBankList)
        if (bank) bank->Get<Collider>()->SetEnabled(false);
}

// ---- Hooks ----

void ControllerRubasoldi::PrendiRampini() {
    // TrovaRampinoConToccoAssociato searches only this list, so it has to be filled from the pool
    // before holds are looked up.
    rampini.clear();
    for (const Ref<Object>& rampino : poolRampini->oggettiPool)
        rampini.push_back(rampino->Get<RampinoRubasoldi>());
}

void ControllerRubasoldi::AggiungiTocco(const ToccoRef& tocco) {
    if (Object* rampino = poolRampini->Istanzia({})) rampino->Get<RampinoRubasoldi>()->AssegnaTocco(tocco);
}

void ControllerRubasoldi::AggiungiTocco(const ToccoCPURef& toccoCPU) {
    // Listed even if the pool has no hook left, so the list counts the computer's holds and not
    // its hooks.
    listaTocchiCPUPresenti.push_back(toccoCPU);
    if (Object* rampino = poolRampini->Istanzia({})) rampino->Get<RampinoRubasoldi>()->AssegnaTocco(toccoCPU);
}

void ControllerRubasoldi::RimuoviTocco(const ToccoRef& tocco) { NascondiRampino(tocco); }

void ControllerRubasoldi::RimuoviTocco(const ToccoCPURef& toccoCPU) {
    std::erase(listaTocchiCPUPresenti, toccoCPU);
    NascondiRampino(toccoCPU);
}

// Idle hooks are searched too, and their touch is null, so a null argument would find one of them.
RampinoRubasoldi* ControllerRubasoldi::TrovaRampinoConToccoAssociato(const ToccoRef& tocco) const {
    for (const Ref<RampinoRubasoldi>& rampino : rampini)
        if (rampino->toccoAssociato == tocco) return rampino.Get();
    return nullptr;
}

RampinoRubasoldi* ControllerRubasoldi::TrovaRampinoConToccoAssociato(const ToccoCPURef& toccoCPU) const {
    for (const Ref<RampinoRubasoldi>& rampino : rampini)
        if (rampino->toccoCPUAssociato == toccoCPU) return rampino.Get();
    return nullptr;
}

// ---- The computer's strength ----

int ControllerRubasoldi::PrendiRampiniMassimiCPU() const {
    return OfDifficulty(impostazioneDifficolta, rampiniMassimiEasyModeCPU, rampiniMassimiMediumModeCPU,
                        rampiniMassimiHardModeCPU, rampiniMassimiEasyModeCPU);
}

Vec2 ControllerRubasoldi::PrendiIntervalloTempoReazioneCPU() const {
    return OfDifficulty(impostazioneDifficolta, intervalloTempoReazioneEasyCPU,
                        intervalloTempoReazioneMediumCPU, intervalloTempoReazioneHardCPU,
                        intervalloTempoReazioneEasyCPU);
}

} // namespace Ostrevan::Brisolas::Rubasoldi
