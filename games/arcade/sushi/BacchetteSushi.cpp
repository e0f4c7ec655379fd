/*
 * Turns a press into one pinch: the sticks close, the point between them is tested, and either a
 * piece flies to the mouth or a miss is charged. People and computer both go through Pizzica, and
 * isPizzicando is held from closing to reopening so that pinches of one seat cannot overlap. A
 * caught piece scores when it arrives, not when it is caught.
 */
#include "games/arcade/sushi/BacchetteSushi.h"

#include "games/arcade/sushi/Commensale.h"
#include "games/arcade/sushi/ControllerSushi.h"
#include "games/arcade/sushi/Sashimi.h"

namespace Ostrevan::Brisolas::Sushi {

DESCRIBE(BacchetteSushi, Component) {
    FIELDS(controller, posizioneSushi, bacchettaDestra, bacchettaSinistra, posizioneDestraDaRaggiungere,
           posizioneSinistraDaRaggiungere, bocca, etichettaColorataSX, etichettaColorataDX, commensale,
           visualizzazioneDanno, playerTrigger, player, velocitaRaccolta, velocitaRitorno,
           tempoPortareAllaBocca, raggioCerchioSushi, layerMaskSushi, coloreSfondo,
           coloreVisualizzazioneDanno, curvaAnimazioneDanno, playerNewPosition, playerNewScale,
           playerNewRotation);
    OPERATIONS(OnPress, PizzicoCPU);
}

void BacchetteSushi::OnStarted() {
    GameView& view = **GameView::instance;
    if (!view.IsPlayerPlaying(player)) return object.Destroy();
    if (view.playersCount() > 2 && (player == Player::RED || player == Player::BLUE)) {
        object.SetPosition(playerNewPosition);
        object.SetEuler({0, 0, playerNewRotation});
        object.SetLocalScale(playerNewScale);
        playerTrigger->SetActive(false);
    }
    CPU = view.IsPlayerBot(player);
    etichettaColorataSX->color = etichettaColorataDX->color = PlayerMethods::GetColor(player);
    // Read after the possible move above, so the sticks reopen at the seat's final place.
    posizioneInizialeBacchettaDestra = bacchettaDestra->Position();
    posizioneInizialeBacchettaSinistra = bacchettaSinistra->Position();
}

void BacchetteSushi::Pizzica() {
    if (controller->canTap() && !isPizzicando) Run(PizzicaRoutine());
}

void BacchetteSushi::PizzicoCPU() {
    if (!CPU || !controller->canTap()) return;
    // A refilled plate turns at velocitaRotazione give or take 1, so the margin of 1.1 still takes
    // it as full speed: for -6 that means above 4.9, and the slowest refill does 5. While the
    // plate starts or stops, the computer holds still here.
    const bool isAtFullSpeed =
        std::abs(controller->VelocitaPiatto()) > std::abs(controller->velocitaRotazione) - 1.1f;
    if (isAtFullSpeed && TheWorld().random.Chance(controller->difficoltaCPU)) Pizzica();
}

Routine BacchetteSushi::PizzicaRoutine() {
    isPizzicando = true;
    commensale->Pizzica();
    MuoviBacchette(posizioneDestraDaRaggiungere->Position(), posizioneSinistraDaRaggiungere->Position(),
                   velocitaRaccolta);
    const double chiusura = TheWorld().clock.now + velocitaRaccolta;
    co_await Seconds(velocitaRaccolta + 0.001f);
    // They closed between two frames, and the plate has turned on since.
    const Vec2 punto =
        controller->GiratoPer(float(TheWorld().clock.now - chiusura), posizioneSushi->Position().xy());
    // With several pieces in the circle just the first is taken. A hit without a Sashimi is
    // neither catch nor miss.
    if (const auto sushiPreso = physics->InCircle(punto, raggioCerchioSushi, layerMaskSushi);
        sushiPreso.empty())
        Manca();
    else if (auto pezzo = sushiPreso[0]->object.Get<Sashimi>())
        Prendi(*pezzo);
    // The sticks open without waiting for the piece: with the defaults they are free after 0.5 s,
    // while it flies for 0.7.
    MuoviBacchette(posizioneInizialeBacchettaDestra, posizioneInizialeBacchettaSinistra, velocitaRitorno);
    co_await Seconds(velocitaRitorno);
    isPizzicando = false;
}

void BacchetteSushi::MuoviBacchette(Vec3 destra, Vec3 sinistra, float durata) {
    RastelTween::Muovi(bacchettaDestra, destra, durata)->SetCancellaTweenSimili();
    RastelTween::Muovi(bacchettaSinistra, sinistra, durata)->SetCancellaTweenSimili();
}

void BacchetteSushi::Prendi(Sashimi& pezzo) {
    // Pieces are children of the turning plate; moved under the controller, this one no longer
    // turns and can fly straight to the mouth.
    pezzo.object.SetParent(&controller->object);
    RastelTween::Muovi(pezzo.object, bocca->Position(), tempoPortareAllaBocca)
        ->SetOnComplete([this, preso = Ref<Sashimi>(pezzo)] {
            preso->Mangia();
            PezzoPreso(preso->isOnigiri);
        });
    commensale->Aspetta(pezzo.object);
    if (!pezzo.isOnigiri)
        return AudioManagerExtensionMethod::Play(controller->suoniPreso,
                                                 {.randomPitch = 0.02f, .volume = 0.4f, .channel = 4});
    AudioManagerExtensionMethod::Play(controller->suoniPresoOnigiri,
                                      {.pitch = 1.2f, .volume = 0.4f, .channel = 4});
    // This reaches the seat's own diner too. Aspetta has just made it Eager, and Invidia skips
    // whoever is not Calm, so the call to Aspetta has to stay before the loop.
    for (Commensale* altro : TheWorld().All<Commensale>()) altro->Invidia(pezzo.object);
    Esplodi();
    Esplodi();
}

void BacchetteSushi::PezzoPreso(bool isOnigiri) {
    // Asked before TogliPezzo, which may end the game with this very bite; the winning bite is
    // then still shown.
    if (!controller->gameWon()) commensale->Mangia(ControllerSushi::Punti(isOnigiri));
    controller->TogliPezzo(player, isOnigiri);
}

void BacchetteSushi::Manca() {
    // Left running, an earlier flash would write its colour over this one and switch the sprite
    // off too soon.
    if (tweenDanno) tweenDanno->Cancella();
    visualizzazioneDanno->object.SetActive(true);
    tweenDanno = RastelTween::Colore(object, coloreSfondo, coloreVisualizzazioneDanno, 0.3f)
                     ->SetCurvaAnimazione(curvaAnimazioneDanno)
                     ->SetOnUpdate([this](Color now) { visualizzazioneDanno->color = now; })
                     ->SetOnComplete([this] { visualizzazioneDanno->object.SetActive(false); });
    // The loss is read from the score, not from puntiInMenoPerErrore, so the diner shows what was
    // really taken.
    const long long prima = controller->GetPlayerScore(player);
    controller->Mancato(player);
    commensale->Manca(int(prima - controller->GetPlayerScore(player)));
    Esplodi();
}

void BacchetteSushi::Esplodi() const {
    VFXManager::Instance()->Esplosione(TipoImpatto::RadialePiccolo, posizioneSushi->Position(), {0, 0, 1},
                                       {0, 1, 0}, Color(0, 0, 0), 0.5f, 200);
}

} // namespace Ostrevan::Brisolas::Sushi
