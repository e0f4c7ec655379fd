/*
 * Serves the pieces, turns the plate and counts what is eaten. A set is laid, the plate speeds up,
 * and a piece that reaches a mouth lowers numeroPezziInGioco; at zero the plate stops, the old set
 * is destroyed and a new one laid. isCreatingPezzi keeps PezziFiniti from starting a second refill
 * during the first.
 */
#include "games/arcade/sushi/ControllerSushi.h"

#include "games/arcade/sushi/BacchetteSushi.h"

namespace Ostrevan::Brisolas::Sushi {

DESCRIBE(ControllerSushi, LevelController) {
    FIELDS(giocatoreBlu, scriptRotazione, telecamera, sashimiTemplate, velocitaRotazione,
           puntiInMenoPerErrore, sogliaErroreCPU, suonoServito);
    NOT_EMPTY(posizioniInizialiPezzi, suoniErrore, suoniPreso, suoniPresoOnigiri, suoniChomp);
    OPERATIONS(CreaPezzi, PezziFiniti);
}

void ControllerSushi::OnStarted() {
    LevelController::OnStarted();
    Run(InizializzaRoutine());
    CalculateDifficulty();
    difficoltaCPU = difficultyCalculated();
    sogliaErroreCPURicavata = sogliaErroreCPU.GetValue(difficultySetting);
}

void ControllerSushi::OnFrame() {
    if (!isVsComputer || !inited) return;
    if (timerErroreCPU < sogliaErroreCPURicavata) {
        timerErroreCPU += TheWorld().clock.delta;
    } else {
        // Goes round PizzicoCPU, so neither the chance nor the plate's speed matters here; Pizzica
        // still refuses while a pinch runs.
        giocatoreBlu->Pizzica();
        timerErroreCPU = 0;
    }
}

// ---- The plate ----

Routine ControllerSushi::InizializzaRoutine() {
    co_await Seconds(0.3f);
    co_await CreaPezziRoutine();
    CambiaVelocita(velocitaRotazione, 1.5f)->SetCurvaAnimazione(CurvaAnimazione::Esponenziale());
}

Routine ControllerSushi::CreaPezziRoutine() {
    pezziInCampo.clear();
    for (const Ref<Object>& posto : posizioniInizialiPezzi) {
        Object& pezzo = sashimiTemplate->Copy(&scriptRotazione->object, posto->Position(), posto->Rotation());
        pezzo.SetActive(true);
        pezziInCampo.emplace_back(pezzo);
    }
    // Set before the wait, as pieces may already be eaten during it and TogliPezzo counts down
    // from here.
    numeroPezziInGioco = int(pezziInCampo.size());
    AudioManagerExtensionMethod::Play(suonoServito);
    co_await Seconds(0.7f);
}

void ControllerSushi::PezziFiniti() {
    if (!isCreatingPezzi) Run(PezziFinitiRoutine());
}

Routine ControllerSushi::PezziFinitiRoutine() {
    isCreatingPezzi = true;
    CambiaVelocita(0, 0.6f);
    co_await Seconds(0.6f);
    // Eaten pieces are still in this list, lying shrunk at the mouths, and go with the rest.
    for (const Ref<Object>& pezzo : pezziInCampo) pezzo->Destroy();
    co_await CreaPezziRoutine();
    scriptRotazione->rotazione.z = velocitaRotazione + TheWorld().random.Float(-1, 1);
    // Cleared before the check below, or PezziFiniti would refuse the new refill.
    isCreatingPezzi = false;
    if (numeroPezziInGioco <= 0 && !gameWon()) PezziFiniti(); // four quick hands ate the set as it was served
}

TweenRef ControllerSushi::CambiaVelocita(float velocita, float durata) {
    return RastelTween::Valore(object, VelocitaPiatto(), velocita, durata)->SetOnUpdate([this](float now) {
        scriptRotazione->rotazione.z = now;
    });
}

Vec2 ControllerSushi::GiratoPer(float secondi, Vec2 punto) const {
    const Vec2 centro = scriptRotazione->object.Position().xy();
    // The speed is in hundreds of degrees a second: at -6, a delay of 0.01 s turns the point by -6
    // degrees round the plate's centre.
    return centro + Rotated(punto - centro, VelocitaPiatto() * 100 * secondi);
}

// ---- The score ----

void ControllerSushi::TogliPezzo(Player player, bool isOnigiri) {
    // A piece may still land after the game is won; it then changes neither score nor count.
    if (gameWon()) return;
    --numeroPezziInGioco;
    if (IncreasePlayerScore(player, Punti(isOnigiri), false))
        GameFinished(player, 0);
    else if (numeroPezziInGioco <= 0)
        PezziFiniti();
    AudioManagerExtensionMethod::Play(suoniChomp);
}

void ControllerSushi::Mancato(Player player) {
    RastelTween::Cancella(telecamera);
    RastelTween::Shake(telecamera, 1, 0.1f, 0.3f, CurvaAnimazione::LineareInversa(), Vec3(0, 0, -10));
    DecreasePlayerScore(player, puntiInMenoPerErrore);
    AudioManagerExtensionMethod::Play(suoniErrore, {.randomPitch = 0.1f});
}

} // namespace Ostrevan::Brisolas::Sushi
