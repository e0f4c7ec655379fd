/*
 * Runs what belongs to the whole garden rather than to one player. The mower drives leg after leg,
 * each begun by the end of the last, while OnFrame counts down to the next energy drink and keeps
 * the listener with the crown's wearer. Players call back into it: GetEnergyDrink when one takes
 * the drink, BlockPlayers when a point ends the match.
 */
#include "games/party_two/king_yard/ControllerKingYard.h"

#include "games/party_two/king_yard/GiocatoreKingYard.h"

namespace Ostrevan::Brisolas::KingYard {

DESCRIBE(ControllerKingYard, LevelController) {
    FIELDS(crown, audioListener, bluePlayer, redPlayer, cameraObject, lawnMower, energyDrink, divisore,
           lawnMowerSpeed, tempoEnergyDrink, gardenAreaClamp, lawnMowerArea, positionEnergyDrink);
    NOT_EMPTY(playerList);
    OPERATIONS(LawnMowerMovement, GetEnergyDrink, BlockPlayers, CalculateAndClampGardenArea);
}

void ControllerKingYard::OnStarted() {
    LevelController::OnStarted();
    gardenAreaClamp.Aggiorna();
    lawnMowerArea.Aggiorna();
    LawnMowerMovement();
    if (isVsComputer) bluePlayer->scriptCPU->ChangeState(PersonaggioCPU::State::Chase);
    // Made only now because Garden::OnCreated may still fill the list of places.
    randomizerPosizioniEnergyDrink.emplace(0, int(positionEnergyDrink.size()));
}

void ControllerKingYard::Initialize() {
    LevelController::Initialize();
    RastelTween::ScalaY(divisore, 1, 0.5f)->SetCurvaAnimazione(CurvaAnimazione::BackOut());
}

void ControllerKingYard::OnFrame() {
    // The wait counts only while no drink is out. With 10 seconds, a drink taken at second 25 is
    // followed by one at about 35, however long it had lain there.
    if (!isEnergyDrinkActive) {
        timerEnergyDrink += TheWorld().clock.delta;
        if (timerEnergyDrink >= tempoEnergyDrink) ServeEnergyDrink();
    }
    if (playerWithCrown) audioListener->SetPosition(playerWithCrown->object.Position());
}

void ControllerKingYard::LawnMowerMovement() {
    constexpr float shortestLeg = 4, turnSeconds = 0.25f;
    const Vec3 from = lawnMower->Position();
    const Vec3 to = RastelFramework::RandomInsideBox(from, shortestLeg, lawnMowerArea);
    RastelTween::Ruota(lawnMower, Quat::UpAlong((from - to).xy()), turnSeconds); // its picture faces down
    // The product is a duration: 8 units at 0.5 take 4 seconds, so a larger lawnMowerSpeed makes
    // it slower.
    RastelTween::Muovi(lawnMower, to, RastelFramework::Distanza2D(from, to) * lawnMowerSpeed)
        ->SetOnComplete({this, &ControllerKingYard::LawnMowerMovement});
}

void ControllerKingYard::ServeEnergyDrink() {
    const int place = randomizerPosizioniEnergyDrink.value().Estrai();
    energyDrink->object.SetPosition(positionEnergyDrink.at(std::size_t(place))->Position());
    energyDrink->Appari();
    isEnergyDrinkActive = true;
    timerEnergyDrink = 0;
}

void ControllerKingYard::GetEnergyDrink() {
    isEnergyDrinkActive = false;
    energyDrink->Scompari(true);
}

void ControllerKingYard::BlockPlayers() {
    for (const Ref<GiocatoreKingYard>& player : playerList)
        if (player) player->personaggio->canTap = player->personaggio->isRunning = false;
    RastelTween::Audio(*lawnMower->Get<SoundSource>(), 0, 1);
}

void ControllerKingYard::CalculateAndClampGardenArea(Ref<Object> raggioOggetto) {
    // With a local x of 0.5 and a half height of 10, the first corner moves by (0.5, -10) and the
    // second by (-0.5, 10). The shift adds to where the corners are, so a second call moves them
    // again.
    const Vec3 shift(raggioOggetto->LocalPosition().x, -cameraObject->halfHeight);
    Object &first = *gardenAreaClamp.verticeTransformUno, &second = *gardenAreaClamp.verticeTransformDue;
    first.SetPosition(first.Position() + shift);
    second.SetPosition(second.Position() - shift);
    gardenAreaClamp.Aggiorna();
}

} // namespace Ostrevan::Brisolas::KingYard
