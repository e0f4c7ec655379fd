// One seat's chopsticks. They close on a fixed point over the plate, and carry what they find to the mouth.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Sushi {

class Commensale;
class ControllerSushi;
class Sashimi;

class BacchetteSushi : public Component {
public:
    Player player = Player::RED;
    Ref<ControllerSushi> controller;
    // Seconds to close, to open again, and for a piece to reach the mouth.
    float velocitaRaccolta = 0.1f, velocitaRitorno = 0.5f, tempoPortareAllaBocca = 0.7f;

    Ref<Object> posizioneSushi; // where they pinch
    float raggioCerchioSushi = 1;
    LayerMask layerMaskSushi;
    Ref<Object> bacchettaDestra, bacchettaSinistra;
    Ref<Object> posizioneDestraDaRaggiungere, posizioneSinistraDaRaggiungere, bocca;
    Ref<SpriteRenderer> etichettaColorataSX, etichettaColorataDX;
    Ref<Commensale> commensale;

    // The flash of a miss.
    Ref<SpriteRenderer> visualizzazioneDanno;
    Color coloreSfondo, coloreVisualizzazioneDanno;
    Curve curvaAnimazioneDanno;

    // With three or four, RED and BLUE leave the middle of their sides.
    Ref<Object> playerTrigger;
    Vec3 playerNewPosition, playerNewScale = {1, 1, 1};
    float playerNewRotation = 0;

    bool CPU = false, isPizzicando = false;

    void OnPress() { Pizzica(); }
    void Pizzica();
    // A piece is about to pass.
    void PizzicoCPU();
    void PezzoPreso(bool isOnigiri);

    void OnStarted() override;

private:
    Routine PizzicaRoutine();
    void MuoviBacchette(Vec3 destra, Vec3 sinistra, float durata);
    void Prendi(Sashimi& pezzo);
    void Manca();
    void Esplodi() const;

    Vec3 posizioneInizialeBacchettaDestra, posizioneInizialeBacchettaSinistra;
    TweenRef tweenDanno;
};

} // namespace Ostrevan::Brisolas::Sushi
