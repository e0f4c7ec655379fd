/*
 * Scrolls the camera rig through a cave of random blocks and shares out points when a fish is
 * hurt. OnFrame lays blocks ahead of the rig and turns the time played into a difficulty, which
 * sets both the scrolling speed and the templates for later blocks; OnLateFrame then moves the rig
 * by that speed. Fish report their hurts to AddPointsForPlayerMistake, which relies on the seats
 * gathered in OnStarted.
 */
#include "games/party_two/sottacqua/ControllerSottacqua.h"

#include "games/party_two/sottacqua/BloccoOstacoliSottacqua.h"
#include "games/party_two/sottacqua/PesceSottacqua.h"

namespace Ostrevan::Brisolas::Sottacqua {

DESCRIBE(ControllerSottacqua, ControllerLivello) {
    FIELDS(redFish, blueFish, greenFish, yellowFish, playerParentObject, containerCamera,
           posizioneBordoSinistro, shakerCamera, containerBlocchi, pointTexts, distanzaBlocchi,
           numeroBlocchiConsecutiviDaCreare, secondiPerDifficoltaMassima, intervalloVelocitaCamera,
           curvaVelocitaCamera, frequenzaControlloCPUEasy, frequenzaControlloCPUMedium,
           frequenzaControlloCPUHard, listaMovimentoPirana);
    MAY_BE_NONE(containerBolle);
    NOT_EMPTY(templateBlocchiFacili, templateBlocchiMedi, templateBlocchiDifficili);
    type.Refuses<[](const ControllerSottacqua& cave) {
        // Without a length the spawner would stand still, and each frame with the rig past it
        // would lay more blocks on one spot; the time is a divisor in OnFrame.
        return cave.distanzaBlocchi <= 0 || cave.secondiPerDifficoltaMassima <= 0
                   ? "its blocks need a length, and its difficulty a time to grow in"
                   : "";
    }>();
}

void ControllerSottacqua::OnStarted() {
    ControllerLivello::OnStarted();
    for (Object& child : playerParentObject->Children()) {
        PesceSottacqua& fish = *child.Get<PesceSottacqua>();
        playersInGame.push_back(fish);
        // Only seats that play can gain points later, while playersInGame takes every fish.
        if (fish.IsPlaying()) giocatoreInGame.push_back(fish.giocatore);
        fish.Inizializza();
    }
    RandomizzaPirana();
    spawnerBlocchi = {distanzaBlocchi, 0, 0};
    velocitaMovimentoCamera = intervalloVelocitaCamera.x;
}

void ControllerSottacqua::RandomizzaPirana() {
    for (const Ref<Muovi>& mover : listaMovimentoPirana)
        mover->offsetAnimazione = TheWorld().random.Float(0, 1);
}

void ControllerSottacqua::OnFrame() {
    // With a length of 20, three blocks a time and the rig at 0, the first frame lays them at 20,
    // 40 and 60; the next batch comes when the rig passes 80 - 40 = 40.
    if (containerCamera->Position().x > spawnerBlocchi.x - 2 * distanzaBlocchi)
        for (int i = 0; i < numeroBlocchiConsecutiviDaCreare; ++i) CreaBlocco();
    if (inizializzato) timerGioco += TheWorld().clock.delta;
    // 30 of 120 seconds give 0.25; past the full time it stays 1.
    difficoltaPercorso = Clamp01(timerGioco / secondiPerDifficoltaMassima);
    velocitaMovimentoCamera =
        RastelFramework::Lerpa(intervalloVelocitaCamera, difficoltaPercorso, curvaVelocitaCamera);
}

void ControllerSottacqua::OnLateFrame() {
    if (!inizializzato || !canTap) return;
    const Vec3 step(velocitaMovimentoCamera * TheWorld().clock.delta, 0, 0);
    containerCamera->SetPosition(containerCamera->Position() + step);
}

void ControllerSottacqua::CreaBlocco() {
    // Blocks already laid keep their kind, so a harder tier shows only after them.
    const auto& models = difficoltaPercorso < 0.33f   ? templateBlocchiFacili
                         : difficoltaPercorso < 0.66f ? templateBlocchiMedi
                                                      : templateBlocchiDifficili;
    Object& block = RastelFramework::ElementoCasuale(models)->Copy(containerBlocchi.Get(), spawnerBlocchi);
    block.Get<BloccoOstacoliSottacqua>()->InizializzaBlocco(posizioneBordoSinistro, difficoltaPercorso,
                                                            containerBolle);
    block.SetActive(true);
    ++blocchiCreati;
    spawnerBlocchi.x += distanzaBlocchi;
}

void ControllerSottacqua::AddPointsForPlayerMistake(Giocatore giocatore, int pointsToAdd) {
    for (const Giocatore other : giocatoreInGame) {
        // Asked anew for each seat, because the points just given may have won the game.
        if (other == giocatore || vinto()) continue;
        AumentaPunteggioGiocatore(other, pointsToAdd);
        pointTexts->Show("+" + std::to_string(pointsToAdd), GiocatoreMethods::ToPlayer(other),
                         FishOf(other)->pointsPlace->Position());
    }
}

Ref<PesceSottacqua> ControllerSottacqua::FishOf(Giocatore giocatore) const {
    for (const Ref<PesceSottacqua>& fish : {redFish, blueFish, greenFish, yellowFish})
        if (fish && fish->giocatore == giocatore) return fish;
    return nullptr;
}

} // namespace Ostrevan::Brisolas::Sottacqua
