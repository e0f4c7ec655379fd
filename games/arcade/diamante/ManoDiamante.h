// One seat's hand. It darts at the diamond; what it finds there counts at the moment it arrives.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Diamante {

class ControllerDiamante;

class ManoDiamante : public Component {
public:
    // ---- Set in the template. Each "velocita" is a duration in seconds ----
    Player player = Player::RED;
    float velocitaPrendi = 0.1f, velocitaRitorna = 1, velocitaRitornaPiano = 1;
    Curve curvaAnimazionePrendi, curvaAnimazioneRitorna, curvaAnimazioneRitornaPiano;
    Ref<ControllerDiamante> controllerDiamante;
    Ref<Bottone> bottone;
    Ref<Object> mano;
    Ref<Object> posizioneDiamante, posizioneImpatto, posizioneRiportoDiamante;
    std::vector<SoundRef> suonoTeca; // one of them
    SoundRef suonoPreso, suonoVuoto;
    // The glove is open, holds the diamond, or smarts from the glass.
    Ref<SpriteRenderer> guanto;
    PictureRef guantoAperto, guantoChiuso;
    Ref<Object> dolore;

    bool isPrendendo = false, isRitornando = false;

    void OnButtonPressed();
    void Prendi();
    // Hits the glass, takes the diamond, or finds it gone.
    void Arriva();
    // Slowly, after a miss.
    void Ritorna(bool piano);
    Routine PrendiRoutine();
    Routine RitornoRoutine(bool piano);

    void OnStarted() override;

private:
    void OrientaBraccio();
    void Manca();
    Routine RiportaDiamante();

    RoutineHandle routinePrendi, routineRitorno;
    Vec3 posizioneManoIniziale; // in its arm, which turns when the phone is folded
};

} // namespace Ostrevan::Brisolas::Diamante
