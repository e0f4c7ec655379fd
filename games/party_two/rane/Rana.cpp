/*
 * Carries one frog through its round of lives. Rinasci brings it up at its hidden place and starts
 * a jump; SaltoRoutine looks for a pad ahead and ends with the frog resting there or in Muori,
 * which takes a point and runs Rinasci again. isMorto and isJumping decide whether a jump may
 * start, for button presses, computer decisions and kicks alike. Contacts feed insects to the frog
 * or send two frogs into Urta.
 */
#include "games/party_two/rane/Rana.h"

#include "games/party_two/rane/ControllerRane.h"
#include "runtime/base/Text.h"

namespace Ostrevan::Brisolas::Rane {

DESCRIBE(Rana, Component) {
    FIELDS(controller, playerButton, posizioneBocca, myCollider, scriptRotazione, posizioneNascostaSpawn,
           animator, faccia, splashAcqua, flyCollectEffect, libellulaCollectEffect, onde, scritte, giocatore,
           layerMaskNinfee, layerMaskInsetti, distanzaMassimaSalto, raggioRana, velocitaSalto, curvaSalto,
           flyPoints, libellulaPoints, sogliaAttesa, suonoCapocciata, suonoCalcio);
    NOT_EMPTY(partiDaColorare, suoni, suonoSplash, suoniSlurp);
    OPERATIONS(Salta);
}

void Rana::OnStarted() {
    if (!GameView::instance->IsPlayerPlaying(Seat())) return object.Destroy();
    ColoraRana(giocatore);
    isMorto = true;
    object.SetPosition(posizioneNascostaSpawn->Position());
    object.SetLocalScale(0); // the hidden place is in view, under water
    Run(Rinasci());
    ImpostaSogliaCPU();
    if (cpu) raggioRana = 1;
}

void Rana::ColoraRana(Giocatore colore) {
    for (const Ref<SpriteRenderer>& parte : partiDaColorare)
        parte->color = PlayerMethods::GetColor(GiocatoreMethods::ToPlayer(colore));
}

void Rana::OnFrame() {
    if (controller->vinto()) return;
    // Turns the pad under the frog by rotazione times 100 degrees a second: 0.9 makes 90. RaneHand
    // reckons with the same 100.
    if (ninfeaSopra)
        ninfeaSopra->SetRotation(ninfeaSopra->Rotation() *
                                 Quat::FromEuler(scriptRotazione->rotazione * TheWorld().clock.delta * 100));
    if (cpu) DecidiCPU();
}

// ---- Jumping ----

RayHit Rana::Cerca(LayerMask layers, Vec2 direzione) const {
    // The cast starts ahead of the frog's centre along direzione, which needs unit length: from
    // (2, 0), with the mouth 0.5 out and looking along (0, 1), it starts at (2, 0.5).
    const Vec2 bocca = object.Position().xy() + direzione * posizioneBocca->LocalPosition().y;
    return physics->CastCircle(bocca, raggioRana, direzione, distanzaMassimaSalto, layers);
}

// A won game still lets frogs jump. The jump out of the water does not pass here, so it needs no
// canTap.
void Rana::Salta() {
    if ((controller->canTap || controller->vinto()) && !isMorto && !isJumping)
        routineSalto = Run(SaltoRoutine());
}

Routine Rana::SaltoRoutine() {
    isJumping = true;
    timerAttesa = 0;
    AudioManagerExtensionMethod::Play(suoni, GiocatoreMethods::IsRosso(giocatore) ? 1.1f : 0.9f, 0.05f);
    animator->SetTrigger("Salta");
    animator->speed = 1 / velocitaSalto;
    scriptRotazione->isPlaying = false;
    scriptRotazione->rotazione = -scriptRotazione->rotazione;
    // ninfeaSopra is emptied at take-off, so OnFrame stops turning the pad left behind.
    if (ninfeaSopra) RastelTween::Punch(std::exchange(ninfeaSopra, nullptr), 2.2f, 2, 0.2f);

    // Where the jump ends is settled here, at take-off; without a pad it is a full
    // distanzaMassimaSalto beyond the mouth.
    const RayHit hit = Cerca(layerMaskNinfee, Avanti());
    const Ref<Object> ninfea = hit ? &hit.collider->object : nullptr;
    faccia->mood = ninfea ? Face::Mood::Eager : Face::Mood::Pout;
    const Vec2 arrivo =
        ninfea ? ninfea->Position().xy() : posizioneBocca->Position().xy() + Avanti() * distanzaMassimaSalto;
    tweenSalto = RastelTween::Muovi(object, arrivo, velocitaSalto)->SetCurvaAnimazione(curvaSalto);
    co_await Seconds(velocitaSalto);

    // Cleared before Muori, which would otherwise stop this very routine while it runs.
    isJumping = false;
    if (ninfea) {
        animator->SetTrigger("Atterra");
        animator->speed = 1;
        ninfeaSopra = ninfea;
        scriptRotazione->isPlaying = true;
        onde->At(arrivo).Play();
        CallLater(0.3f, [this] {
            if (ninfeaSopra) faccia->mood = Face::Mood::Calm;
        });
    } else {
        Muori();
    }
}

// ---- Into the water, and back ----

void Rana::Muori() {
    // One life costs one point, however many contacts and landings ask for it.
    if (std::exchange(isMorto, true)) return;
    if (std::exchange(isJumping, false)) routineSalto.Stop(); // or it would land, or drown once more
    playerButton->Disattiva();
    // Read before the point goes, or a frog losing its last one would show no text.
    if (!controller->vinto() && controller->GetPunteggioGiocatore(giocatore) > 0)
        scritte->Show("−1", Seat(), object.Position());
    controller->DiminuisciPunteggioGiocatore(giocatore, 1);
    // A crash comes in mid-flight, where the tween would carry the drowned frog on.
    if (tweenSalto) tweenSalto->Cancella();
    ninfeaSopra = nullptr;
    splashAcqua->At(object.Position()).Play();
    RastelTween::Scala(object, 0, 0.3f);
    AudioManagerExtensionMethod::Play(suonoSplash);
    Run(Rinasci());
}

Vec3 Rana::GetPlayerDirection(Giocatore giocatore) {
    switch (giocatore) {
    case Giocatore::ROSSO:
        return {-1, 1, 0};
    case Giocatore::BLU:
        return {1, -1, 0};
    case Giocatore::GREEN:
        return {-1, -1, 0};
    case Giocatore::YELLOW:
        return {1, 1, 0};
    default:
        throw std::invalid_argument("Invalid Direction");
    }
}

Routine Rana::Rinasci() {
    co_await NextFrame();
    myCollider->SetEnabled(false);
    // Longer than the 0.3 seconds that Muori's shrinking takes, so the frog is not moved while it
    // still shows.
    co_await Seconds(1);
    isMorto = false;
    isJumping = true; // a press in the frame before the jump would start a second one
    object.SetPosition(posizioneNascostaSpawn->Position());
    object.SetLocalScale(1);
    object.SetRotation(Quat::UpAlong(GetPlayerDirection(giocatore).xy()));
    myCollider->SetEnabled(true);
    onde->At(object.Position()).Play();
    co_await NextFrame();
    playerButton->Attiva();
    // The collider is already on, so a crash in the frame just waited for may have drowned the
    // frog again.
    if (!isMorto) routineSalto = Run(SaltoRoutine());
}

// ---- Contacts ----

void Rana::OnTriggerEntered(const Contact& contact) {
    // One contact reaches both frogs. The first to handle it marks the other through Subisci, so
    // Urta runs once and not twice.
    Object& altro = contact.other.object;
    if (altro.tag == "Proiettile")
        Mangia(altro, *flyCollectEffect, flyPoints);
    else if (altro.tag == "Palla")
        Mangia(altro, *libellulaCollectEffect, libellulaPoints);
    else if (altro.tag == "Player" && !subisciCollisione)
        Urta(*altro.Get<Rana>());
}

void Rana::Mangia(Object& insetto, Particles& effetto, int punti) {
    if (controller->vinto()) return;
    AudioManagerExtensionMethod::Play(suoniSlurp);
    effetto.At(insetto.Position()).Play();
    scritte->Show(Format("+{0}", punti), Seat(), insetto.Position());
    faccia->mood = Face::Mood::Cheer;
    insetto.SetActive(false);
    controller->AumentaPunteggioGiocatore(giocatore, punti);
}

void Rana::Subisci() {
    subisciCollisione = true;
    CallLater(0.1f, [this] { subisciCollisione = false; });
}

void Rana::Urta(Rana& altra) {
    altra.Subisci();
    if ((!isJumping && !altra.isJumping) || isMorto || altra.isMorto) return;
    const Vec3 mezzo = (object.Position() + altra.object.Position()) * 0.5f;
    VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::RadialePiccolo, mezzo, Color(0, 0, 0), 1, 100);
    if (isJumping && altra.isJumping) {
        AudioManagerExtensionMethod::Play(suonoCapocciata, {.channel = 5, .playOnEmptyChannel = false});
        Muori();
        altra.Muori();
    } else {
        // The resting frog takes the jumper's heading and leaps by its own cast: hit by a frog
        // flying left, it goes left, onto a pad or into the water. The jumper flies on.
        Rana& ferma = isJumping ? altra : *this;
        AudioManagerExtensionMethod::Play(suonoCalcio);
        ferma.object.SetRotation((isJumping ? *this : altra).object.Rotation());
        ferma.Salta();
    }
}

// ---- The computer ----

void Rana::ImpostaSogliaCPU() {
    sogliaAzioneCPU = controller->valoreSogliaCPU.PrendiValore(controller->impostazioneDifficolta) *
                      TheWorld().random.Float(0.9f, 1.1f);
}

void Rana::DecidiCPU() {
    timerAzioneCPU += TheWorld().clock.delta;
    timerAttesa += TheWorld().clock.delta;
    if (timerAzioneCPU <= sogliaAzioneCPU) return;
    // The overshoot counts towards the next decision: 1.02 seconds against a threshold of 1 leave
    // 0.02.
    timerAzioneCPU = std::fmod(timerAzioneCPU, sogliaAzioneCPU);
    ImpostaSogliaCPU();
    // No pad ahead means no jump, however long the wait. timerAttesa restarts at each jump, so a
    // frog that finds no insect ahead still leaves once sogliaAttesa has passed.
    if (Cerca(layerMaskNinfee, Avanti()) &&
        (timerAttesa >= sogliaAttesa || Cerca(layerMaskInsetti, Avanti())))
        Salta();
}

} // namespace Ostrevan::Brisolas::Rane
