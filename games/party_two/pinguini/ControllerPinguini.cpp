/*
 * Runs the match frame by frame: it looks for a winner, works out the current pace, and throws a
 * pooled fish when the timer has run out. PoolInizializzato has to fill listaPesci before a throw,
 * because a fish's script is found there by its object. The same list tells which places are taken
 * and which fish is nearest to a penguin.
 */
#include "games/party_two/pinguini/ControllerPinguini.h"

#include "games/party_two/pinguini/PescePinguni.h"
#include "games/party_two/pinguini/Pinguino.h"

namespace Ostrevan::Brisolas::Pinguini {

DESCRIBE(ControllerPinguini, ControllerLivello) {
    FIELDS(playerParentObject, giocatoreRosso, giocatoreBlu, giocatoreGreen, giocatoreYellow, poolPesci,
           particelleSchizzo, spruzzoBuco, maxPoints, holeSize, tempoGiocoPerPesciMassimi, souniSchizzo,
           intervalloSogliaLanciaPesceMinimo, intervalloSogliaLanciaPesceMassimo, areaDiGioco);
    OPERATIONS(PoolInizializzato, LanciaFuoriPesce);
}

void ControllerPinguini::PoolInizializzato() {
    listaPesci.clear();
    for (const Ref<Object>& pooled : poolPesci->oggettiPool)
        listaPesci.push_back(pooled->Get<PescePinguni>());
    // LandingPlace adds at most one place for each fish, so its pushes need no new memory.
    taken_.reserve(listaPesci.size());
}

void ControllerPinguini::Inizializza() {
    ControllerLivello::Inizializza();
    for (Object& child : playerParentObject->Children()) {
        penguinList.push_back(child.Get<Pinguino>());
        penguinList.back()->Inizializza();
    }
    sogliaLanciaPesce = 3;
    areaDiGioco.Aggiorna();
}

void ControllerPinguini::OnFrame() {
    if (vinto()) return;
    FindWinner();

    const float delta = TheWorld().clock.delta;
    tempoDiGioco += delta;
    // With tempoGiocoPerPesciMassimi at 20, the range is a quarter of the way from the first to
    // the last after 5 seconds, and stays at the last from 20 on.
    intervalloSogliaLanciaPesce = Lerp(intervalloSogliaLanciaPesceMinimo, intervalloSogliaLanciaPesceMassimo,
                                       Clamp01(tempoDiGioco / tempoGiocoPerPesciMassimi));
    if (!inizializzato) return;
    if (timerLanciaPesce < sogliaLanciaPesce) {
        timerLanciaPesce += delta;
        return;
    }
    LanciaFuoriPesce();
    sogliaLanciaPesce = RastelFramework::Random(intervalloSogliaLanciaPesce);
    timerLanciaPesce = 0;
}

void ControllerPinguini::FindWinner() {
    const auto hasWon = [this](const Ref<Pinguino>& penguin) {
        return GetPunteggioGiocatore(penguin->giocatore) >= maxPoints;
    };
    if (std::ranges::none_of(penguinList, hasWon)) return;
    GameFinished(0);
    for (const Ref<Pinguino>& penguin : penguinList) penguin->Blocca();
}

void ControllerPinguini::LanciaFuoriPesce() {
    PescePinguni* fish = PrendiScriptPesce(poolPesci->Istanzia(object.Position()));
    // A null object matches no fish, so with an empty pool the throw ends here, before sound and
    // splash.
    if (!fish) return;
    fish->Lancia(LandingPlace(), 1, this);
    AudioManagerExtensionMethod::Play(souniSchizzo, {.randomPitch = 0.05f});
    particelleSchizzo->Play();
}

Vec3 ControllerPinguini::LandingPlace() {
    constexpr int draws = 30;
    constexpr float fishApart = 2;
    taken_.clear();
    for (const Ref<PescePinguni>& fish : listaPesci)
        if (fish->isEdibile) taken_.push_back(fish->object.Position());

    Vec3 place;
    // The draws are bounded, so a floe with little room cannot hang the frame; after the thirtieth
    // the last place is taken as it is.
    for (int i = 0; i < draws; ++i) {
        place = RastelFramework::RandomInsideBox(taken_, fishApart, areaDiGioco, 100);
        if (Distance(place, object.Position()) >= holeSize) break;
    }
    return RastelFramework::AzzeraAsseZ(place);
}

PescePinguni* ControllerPinguini::PrendiPesceEdibilePiuVicino(Vec3 posizione) const {
    const auto away = [&](const PescePinguni& fish) { return Distance(fish.object.Position(), posizione); };
    PescePinguni* nearest = nullptr;
    // The strict comparison keeps the earlier fish of the list on a tie. The result is null when
    // none is edible, and callers have to expect that.
    for (const Ref<PescePinguni>& fish : listaPesci)
        if (fish->isEdibile && (!nearest || away(*fish) < away(*nearest))) nearest = fish.Get();
    return nearest;
}

PescePinguni* ControllerPinguini::PrendiScriptPesce(const Object* pesceObj) const {
    for (const Ref<PescePinguni>& fish : listaPesci)
        if (&fish->object == pesceObj) return fish.Get();
    return nullptr;
}

void ControllerPinguini::PescePreso(PescePinguni&) {
    // The computer drops its target whoever ate the fish, so that it chooses again among those
    // left.
    if (CPU) giocatoreBlu->TogliBersaglio();
}

} // namespace Ostrevan::Brisolas::Pinguini
