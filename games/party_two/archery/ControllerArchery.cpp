/*
 * Runs a match as a chain of boards: it picks one at random, hands each playing bow its arrows and
 * ends the board when the targets or the arrows are used up. Struck targets come in through
 * BersaglioDistrutto and finished flights through FrecciaLanciata, and both can lead to
 * FineSchema. That starts ChangeBoard, which clears the yard and calls IniziaSchema again unless
 * somebody has won.
 */
#include "games/party_two/archery/ControllerArchery.h"

#include "shared/utils/ThreadUtil.h"

namespace Ostrevan::Brisolas::Archery {

DESCRIBE(ControllerArchery, ControllerLivello) {
    FIELDS(containerSchemi, redPlayer, bluePlayer, greenPlayer, yellowPlayer, redPlayer2, bluePlayer2, redBow,
           blueBow, greenBow, yellowBow, redBow2, blueBow2, look);
    NOT_EMPTY(suonoBersaglio);
}

void ControllerArchery::OnStarted() {
    ControllerLivello::OnStarted();
    ConfigurePlayers();
    for (SchemaArchery* schema : containerSchemi->AllInChildren<SchemaArchery>(Include::Inactive))
        schemi.emplace_back(schema);
    Shared::Utils::ThreadUtil::CallLater(*this, 1, {this, &ControllerArchery::IniziaSchema});
}

void ControllerArchery::ConfigurePlayers() {
    bowsPlaying.clear();
    for (const auto& [station, bow] : {std::pair{redPlayer, redBow},
                                       {bluePlayer, blueBow},
                                       {greenPlayer, greenBow},
                                       {yellowPlayer, yellowBow},
                                       {redPlayer2, redBow2},
                                       {bluePlayer2, blueBow2}}) {
        // Stations without a player are switched off, and their bows stay out of bowsPlaying,
        // which the loops over arrows rely on.
        const bool plays = GameView::instance->IsPlayerPlaying(bow->Seat());
        station->SetActive(plays);
        if (plays) bowsPlaying.push_back(bow);
    }
    if (CPU) blueBow->ImpostaCPU();
}

void ControllerArchery::IniziaSchema() {
    schemaAttivo = RastelFramework::ElementoCasuale(schemi);
    schemaAttivo->Imposta();
    bersagliInCampo = int(schemaAttivo->listaBersagli.size());
    for (const Ref<ArcoArchery>& bow : bowsPlaying) {
        // Set before the refill, which reads it to know how many arrows to lay out.
        bow->munizioni = schemaAttivo->munizioni;
        bow->RiempiFaretra({bow.Get(), &ArcoArchery::SpawnaFreccia});
    }
    look->ShowNewBoard();
}

void ControllerArchery::BersaglioDistrutto(Giocatore giocatore) {
    if (AumentaPunteggioGiocatore(giocatore)) Character::ShowEnd(object);
    AudioManagerExtensionMethod::Play(suonoBersaglio);
    if (--bersagliInCampo <= 0) FineSchema();
}

void ControllerArchery::FrecciaLanciata() {
    int arrows = 0;
    // Arrows on the string count too, so a board lasts while a bow still has one to shoot.
    for (const Ref<ArcoArchery>& bow : bowsPlaying) arrows += bow->munizioni;
    if (arrows <= 0) FineSchema();
}

void ControllerArchery::FineSchema() {
    // The last arrow can strike the last target and then land, which asks for the change twice.
    if (isCambiandoSchema) return;
    for (const Ref<ArcoArchery>& bow : bowsPlaying) bow->LasciaTouchable();
    Run(ChangeBoard());
}

Routine ControllerArchery::ChangeBoard() {
    isCambiandoSchema = true;
    co_await RealSeconds(0.3f);
    for (const Ref<ArcoArchery>& bow : bowsPlaying) bow->SvuotaFaretra();
    DisattivaSchemi();
    co_await RealSeconds(0.3f);
    // Asked after the waits, because an arrow still in flight can win the match during them.
    if (!vinto()) IniziaSchema();
    isCambiandoSchema = false;
}

void ControllerArchery::DisattivaSchemi() {
    for (const Ref<SchemaArchery>& schema : schemi) schema->DisattivaBersagli(true);
}

} // namespace Ostrevan::Brisolas::Archery
