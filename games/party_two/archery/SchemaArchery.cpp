/*
 * Runs an archery board's targets from entrance to break. Imposta wakes the board, hides its
 * targets and lets BringTargets show them one by one. A hit goes from the target to its board and
 * on to the controller, which is told of it even after the game is won.
 */
#include "games/party_two/archery/ControllerArchery.h"

namespace Ostrevan::Brisolas::Archery {

DESCRIBE(BersaglioArchery, Component) {
    FIELDS(myCollider, transizione);
    MAY_BE_NONE(schema);
}

void BersaglioArchery::Colpito(Giocatore giocatore) {
    // Off before anything else: Colpito has no check of its own, so a second arrow would count the
    // target twice.
    myCollider->SetEnabled(false);
    schema->BersaglioColpito(*this, giocatore);
    transizione->Scompari(true);
    VFXManager::Instance()->EsplosioneFrontView(
        TipoImpatto::Radiale, object.Position(),
        PlayerMethods::GetColor(GiocatoreMethods::ToPlayer(giocatore)), 0.2f, 100);
}

void BersaglioArchery::Resetta() {
    transizione->Appari();
    myCollider->SetEnabled(true);
}

DESCRIBE(SchemaArchery, Component) {
    FIELDS(controllerLivello, munizioni, listaBersagli);
    type.Refuses<[](const SchemaArchery& board) { return board.munizioni < 1 ? "it gives no arrow" : ""; }>();
}

void SchemaArchery::OnCreated() {
    if (listaBersagli.empty()) PrendiBersagli();
    for (const Ref<BersaglioArchery>& target : listaBersagli)
        if (!target->schema) target->schema = this;
}

void SchemaArchery::PrendiBersagli() {
    listaBersagli.clear();
    // Hidden targets are collected too, or they would never be reset and shown.
    for (BersaglioArchery* target : object.AllInChildren<BersaglioArchery>(Include::Inactive))
        listaBersagli.emplace_back(target);
}

void SchemaArchery::Imposta() {
    object.SetActive(true); // first, for a board that has yet to collect its targets
    DisattivaBersagli(false);
    Run(BringTargets());
}

// One target comes per frame, so the third starts two frames after the first. The loop stays in
// listaBersagli between frames, so the list must not change meanwhile.
Routine SchemaArchery::BringTargets() {
    for (const Ref<BersaglioArchery>& target : listaBersagli) {
        target->Resetta();
        co_await NextFrame();
    }
}

void SchemaArchery::DisattivaBersagli(bool animazione) {
    for (const Ref<BersaglioArchery>& target : listaBersagli) {
        if (animazione)
            target->transizione->Scompari(true);
        else
            target->object.SetActive(false);
    }
}

// Takes the first in list order whose object is switched on, and returns null if there is none.
Object* SchemaArchery::PrendiBersaglioAttivo() const {
    for (const Ref<BersaglioArchery>& target : listaBersagli)
        if (target->object.IsActiveSelf()) return &target->object;
    return nullptr;
}

void SchemaArchery::BersaglioColpito(BersaglioArchery& bersaglio, Giocatore giocatore) {
    if (!controllerLivello->vinto())
        controllerLivello->look->ShowHit(bersaglio.object.Position(), GiocatoreMethods::ToPlayer(giocatore));
    controllerLivello->BersaglioDistrutto(giocatore);
}

} // namespace Ostrevan::Brisolas::Archery
