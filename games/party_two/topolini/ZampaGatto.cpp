/*
 * Plays one slam as two coroutines: EntraRoutine slides bloccoX in, grows the warning and takes
 * the block out again, while AbbassaRoutine lowers and raises the paw on it. The first starts the
 * second after a second and never asks whether it is done; it just waits long enough, so their
 * durations have to agree. Each has a flag that turns away a second start.
 */
#include "games/party_two/topolini/ZampaGatto.h"

namespace Ostrevan::Brisolas::Topolini {

DESCRIBE(ZampaDanno, Component) {}

DESCRIBE(ZampaGatto, Component) {
    FIELDS(bloccoX, posizioneFuori, posizioneLato, posizioneCentrale, zampa, posizioneZampaGiu,
           posizioneZampaSu, colliderZampaFisico, colliderDanno, avviso, drawGroup, innerZampaRenderer,
           zampaRenderer, polvere, tavolo, velocitaEntrata, velocitaUscita, curvaEntrata, curvaUscita,
           scalaAlto, scalaBasso, velocitaZampaGiu, velocitaZampaSu, curvaZampaGiu, curvaZampaGiuScala,
           curvaZampaSu);
    NOT_EMPTY(coloriCasuali, suoniSlap);
}

void ZampaGatto::OnStarted() {
    // A smaller y gives a higher order: y 3 gives 97 and y -3 gives 103.
    drawGroup->order = 100 - int(object.Position().y);
    bloccoX->SetPosition(RastelFramework::ModificaX(bloccoX->Position(), posizioneFuori->Position().x));
}

void ZampaGatto::Colora() {
    innerZampaRenderer->color = zampaRenderer->color = RastelFramework::RandomElemento(coloriCasuali);
}

void ZampaGatto::Entra(float posizione) {
    if (!isOccupata) Run(EntraRoutine(Clamp01(posizione)));
}

Routine ZampaGatto::EntraRoutine(float posizione) {
    isOccupata = true;
    Colora();
    // Both colliders stay off until the slam, so a paw that slides in neither stuns nor pushes.
    colliderDanno->SetActive(false);
    colliderZampaFisico->SetEnabled(false);
    const Vec3 meta = Lerp(posizioneLato->Position(), posizioneCentrale->Position(), posizione);
    RastelTween::Muovi(bloccoX, meta, velocitaEntrata)->SetCurvaAnimazione(curvaEntrata);
    avviso->SetActive(true);
    avviso->SetPosition(meta);
    avviso->Child(0).SetLocalScale(0);
    // Full size comes as the paw lands: the second of hovering plus velocitaZampaGiu.
    RastelTween::Scala(avviso->Child(0), 1, 1 + velocitaZampaGiu);
    co_await Seconds(1);
    AbbassaZampa();
    // The descent and the rest on the table take a second together, then the paw rises. The spare
    // 0.1 lets it finish before the block leaves, as long as velocitaZampaGiu is at most 0.9.
    co_await Seconds(velocitaZampaSu + 1.1f);
    RastelTween::Muovi(bloccoX, posizioneFuori->Position(), velocitaUscita)->SetCurvaAnimazione(curvaUscita);
    co_await Seconds(velocitaUscita);
    isOccupata = false;
}

void ZampaGatto::AbbassaZampa() {
    if (!isAbbassandoZampa) Run(AbbassaRoutine());
}

Routine ZampaGatto::AbbassaRoutine() {
    isAbbassandoZampa = true;
    RastelTween::Scala(zampa, scalaBasso, velocitaZampaGiu)->SetCurvaAnimazione(curvaZampaGiuScala);
    RastelTween::Muovi(zampa, posizioneZampaGiu->Position(), velocitaZampaGiu)
        ->SetCurvaAnimazione(curvaZampaGiu);
    co_await Seconds(velocitaZampaGiu);

    colliderDanno->SetActive(true);
    AudioManagerExtensionMethod::Play(suoniSlap, {.randomPitch = 0.04f, .volume = 0.3f});
    polvere->Play();
    tavolo->OneShot(0.5f, 0.15f);
    co_await NextPhysicsStep(); // stuns who is below before the solid paw could push them aside
    colliderZampaFisico->SetEnabled(true);
    co_await Seconds(0.1f);
    colliderDanno->SetActive(false);
    avviso->SetActive(false);
    // Fills up the second since the descent began: a velocitaZampaGiu of 0.2 leaves 0.7 to wait.
    if (const float resto = 1 - velocitaZampaGiu - 0.1f; resto > 0) co_await Seconds(resto);

    colliderZampaFisico->SetEnabled(false);
    RastelTween::Scala(zampa, scalaAlto, velocitaZampaSu)->SetCurvaAnimazione(curvaZampaSu);
    RastelTween::Muovi(zampa, posizioneZampaSu->Position(), velocitaZampaSu)
        ->SetCurvaAnimazione(curvaZampaSu);
    // Cleared as the rise begins; isOccupata lasts longer and keeps the slams of Entra apart.
    isAbbassandoZampa = false;
}

} // namespace Ostrevan::Brisolas::Topolini
