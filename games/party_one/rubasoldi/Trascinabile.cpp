/*
 * Lets a piece be pulled about by fingers and by the computer. A press adds a hold to a list here
 * and reports it to the controller. OnFrame turns the holds into a target, glides towards it and,
 * for a banknote, stretches the mesh until it tears. Holds end on release, on a trigger contact or
 * on a tear, and the controller has to be told before the lists are emptied.
 */
#include "games/party_one/rubasoldi/ControllerRubasoldi.h"

namespace Ostrevan::Brisolas::Rubasoldi {

DESCRIBE(Trascinabile, Component) {
    FIELDS(controllerLivello, spriteRenderer, mesh, colliderOggetto, cpuPosition, velocita, isBanconota,
           suonoStrappo, suonoComparsa, suonoPresa);
    // StrappaBanconota copies this, and OnFrame calls that for banknotes alone, so a coin can do
    // without it.
    MAY_BE_NONE(templateBanconotaStrappata);
    OPERATIONS(OnPress, OnRelease);
}

static constexpr float STEP = 1.0f / 60;
static constexpr float TEARING_STRETCH = 1.7f;
static constexpr Vec3 COMPUTER_GRIP{0, 1.5f, 0}; // from the piece's middle

// This frame's share of the way: `rate * STEP` in each sixtieth of a second, at any frame rate.
static float Share(float rate) {
    // At rate 15 a step covers 0.25 of the way. A frame of 1/30 s then covers 1 - 0.75² = 0.4375,
    // just what two frames of 1/60 s add up to.
    return 1 - std::pow(1 - Clamp01(rate * STEP), TheWorld().clock.delta / STEP);
}

// ---- Coming and going ----

void Trascinabile::OnEnabled() {
    // Until somebody pulls, it drifts one unit up or down.
    direzione = object.Position() + Vec3(0, TheWorld().random.Chance(0.5f) ? 1 : -1, 0);
    velocitaIniziale = velocita;
    if (controllerLivello->CPU) PianificaPresaCPU();

    // It may have been banked or torn in an earlier life.
    inCassaforte = false;
    colliderOggetto->SetEnabled(true);
    spriteRenderer->color.a = 1;
    mesh->SetLocalScale(1);

    RastelTween::Punch(spriteRenderer->object, Vec3(1.3f, 1.3f, 1), 0.25f);
    AudioManagerExtensionMethod::Play(suonoComparsa, {.randomPitch = 0.05f});
}

// A piece switched off while held has its rate raised by half. Without this, OnEnabled would take
// 15 for the base instead of 10, and the next hold would make it 22.5.
void Trascinabile::OnDisabled() { velocita = velocitaIniziale; }

void Trascinabile::OnTriggerEntered(const Contact& contact) {
    // A contact with anything drops the holds; a Cassaforte also takes the piece.
    PulisciTocchi();
    if (Cassaforte* cassaforte = contact.Get<Cassaforte>()) cassaforte->PrendiSoldo(*this);
}

void Trascinabile::StrappaBanconota() {
    AudioManagerExtensionMethod::Play(suonoStrappo, {.volume = 0.5f});
    Object& pezzi =
        controllerLivello->Copia(*templateBanconotaStrappata, object.Position(), object.Rotation());
    // The stretch is on the mesh, not on the object, so the torn copy doesn't inherit it.
    pezzi.SetLocalScale(object.LocalScale());
    pezzi.SetActive(true);
    // This walks the lists of holds, so it must come before PulisciTocchi empties them.
    TogliRampiniSuDiMe();
    PulisciTocchi();
    // A grab that came after the tear would be a hold that never ends.
    RastelTween::Cancella(object);
    --controllerLivello->moneteInGioco;
    object.SetActive(false);
}

// ---- Holds ----

void Trascinabile::OnPress(ToccoRef tocco) {
    if (!controllerLivello->canTap) return;
    listaTocchiSuOggetto.push_back(tocco);
    controllerLivello->AggiungiTocco(tocco);
    // The new hold is already counted: the first sounds at pitch 1, the second at 1.15.
    AudioManagerExtensionMethod::Play(suonoPresa, {.pitch = 0.85f + 0.15f * float(NumeroPrese())});
}

void Trascinabile::OnRelease(ToccoRef tocco) {
    // A finger whose hold was already dropped, by a contact for example, may still be lifted
    // later. It is ignored here.
    if (!controllerLivello->canTap || std::ranges::count(listaTocchiSuOggetto, tocco) == 0) return;
    // The mean must be taken while this finger is still listed; if it was the last one, there
    // would be nothing left to divide by.
    direzione = MediaDellePrese(); // it glides on to where the finger has just been
    std::erase(listaTocchiSuOggetto, tocco);
    controllerLivello->RimuoviTocco(tocco);
}

void Trascinabile::PianificaPresaCPU() {
    const ControllerRubasoldi& partita = *controllerLivello;
    if (std::ssize(partita.listaTocchiCPUPresenti) >= partita.PrendiRampiniMassimiCPU()) return;
    RastelTween::DelayedCall(object, {this, &Trascinabile::OnPressCPU},
                             RastelFramework::Random(partita.PrendiIntervalloTempoReazioneCPU()));
}

void Trascinabile::OnPressCPU() {
    if (!controllerLivello->canTap) return;
    // The list and the controller share one object, by which the hold is later removed and its
    // hook found.
    listaTocchiCPU.push_back(
        std::make_shared<ToccoCPU>(object.Position() + COMPUTER_GRIP, cpuPosition->Position().xy()));
    controllerLivello->AggiungiTocco(listaTocchiCPU.back());
    AudioManagerExtensionMethod::Play(suonoPresa, {.pitch = 0.75f});
}

void Trascinabile::PulisciTocchi() {
    for (const ToccoRef& tocco : listaTocchiSuOggetto) controllerLivello->RimuoviTocco(tocco);
    for (const ToccoCPURef& tocco : listaTocchiCPU) controllerLivello->RimuoviTocco(tocco);
    listaTocchiSuOggetto.clear();
    listaTocchiCPU.clear();
}

void Trascinabile::TogliRampiniSuDiMe() {
    for (const ToccoCPURef& tocco : listaTocchiCPU) controllerLivello->NascondiRampino(tocco);
    for (const ToccoRef& tocco : listaTocchiSuOggetto) controllerLivello->NascondiRampino(tocco);
}

// ---- Being pulled ----

void Trascinabile::OnFrame() {
    if (inCassaforte) return;
    float inclinazione = 0;
    // Starting from the base rate each frame keeps the raise below from compounding: 10 becomes 15
    // while held, and 10 again afterwards.
    velocita = velocitaIniziale;
    if (NumeroPrese() > 0) {
        direzione = MediaDellePrese();
        velocita *= 1.5f;
        // A target at x = 4 leans it by 0.2 to the right when above the middle, and by 0.2 to the
        // left when below. With no holds the lean stays 0 and the piece rights itself.
        inclinazione = RastelFramework::Remap(direzione.x, -10, 10, -0.5f, 0.5f) * (direzione.y > 0 ? 1 : -1);
    }
    object.SetRotation(Quat::UpAlong(Lerp(object.Up().xy(), Vec2(inclinazione, 1), Share(1))));
    // Called for a free banknote too, since the same method lets the stretch relax. After a tear
    // the piece is gone, so the move below is skipped.
    if (isBanconota && Allunga()) return StrappaBanconota();
    object.SetPosition(Lerp(object.Position(), direzione, Share(velocita)));
}

Vec3 Trascinabile::MediaDellePrese() {
    const ControllerRubasoldi& partita = *controllerLivello;
    const auto nelMondo = [&](Vec3 viewport) { return partita.telecamera->ViewportToWorld(viewport).xy(); };
    Vec2 somma;
    for (const ToccoRef& tocco : listaTocchiSuOggetto) {
        somma += nelMondo(tocco->posizioneScreen + tocco->offsetToccoInizialeScreen);
        if (RampinoRubasoldi* rampino = partita.TrovaRampinoConToccoAssociato(tocco))
            rampino->SetPosizioni(nelMondo(tocco->posizioneScreen),
                                  object.Position() - tocco->offsetToccoInizialeWorld);
    }
    for (const ToccoCPURef& tocco : listaTocchiCPU) {
        somma += tocco->posizione.xy();
        if (RampinoRubasoldi* rampino = partita.TrovaRampinoConToccoAssociato(tocco))
            rampino->SetPosizioni(tocco->posizione, object.Position() + COMPUTER_GRIP);
    }
    // Needs at least one hold. OnFrame checks the count, and OnRelease has just found its finger
    // in the list.
    return somma / float(NumeroPrese());
}

float Trascinabile::AllungamentoVoluto() const {
    // A computer's hold outweighs the fingers' distance: the aim is 2.5, well past
    // TEARING_STRETCH.
    if (!listaTocchiCPU.empty()) return 2.5f;
    // The list can't be empty here: Allunga asks only when there are two holds or more, and none
    // is the computer's. Only the height between the highest and lowest finger counts: 0.25 gives
    // a stretch of 1.5.
    const auto [basso, alto] = std::ranges::minmax_element(
        listaTocchiSuOggetto, {}, [](const ToccoRef& tocco) { return tocco->posizioneScreen.y; });
    return 1 +
           RastelFramework::Remap((*alto)->posizioneScreen.y - (*basso)->posizioneScreen.y, 0, 0.5f, 0, 1);
}

// Pull and relaxation take turns, and where they settle depends on the length of a turn. So they run in
// fixed steps, and the same pull tears a note at every frame rate.
bool Trascinabile::Allunga() {
    // The rate is the one OnFrame has just set: 15 while held gives 0.5.
    const float parte = Clamp01(2 * STEP * velocita);
    // What is left over carries to the next frame. A frame of 1/30 s runs two steps; at 1/120 s
    // every second frame runs one.
    for (passiDovuti_ += TheWorld().clock.delta / STEP; passiDovuti_ > 0.5f; --passiDovuti_) {
        Vec3 scala = mesh->LocalScale();
        if (NumeroPrese() >= 2) {
            scala.y = Lerp(scala.y, AllungamentoVoluto(), parte);
            // Tested at the peak, before the relaxation. With parte at 0.5, an aim of 2.5 takes 1
            // straight to 1.75 and tears. An aim of 2 goes 1.5, back to 1.25, then 1.625, and
            // levels off near 1.67 without tearing.
            if (scala.y > TEARING_STRETCH) {
                // Steps still owed must not stretch the piece in its next life.
                passiDovuti_ = 0;
                return true;
            }
        }
        mesh->SetLocalScale(Lerp(scala, Vec3(1, 1, 1), parte));
    }
    return false;
}

} // namespace Ostrevan::Brisolas::Rubasoldi
