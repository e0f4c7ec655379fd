// A fish of the pool: it flies out of the hole, flops about where it lands, and can be eaten only there.
#pragma once

#include "games/party_two/pinguini/ControllerPinguini.h"

namespace Ostrevan::Brisolas::Pinguini {

class PescePinguni : public Component {
public:
    Ref<Object> mesh;        // swells, jumps and turns
    Ref<Object> ombra;       // below the mesh, whose swelling it undoes
    Ref<Object> puntoArrivo; // of LanciaProva
    Ref<Transizione> transizione;
    Ref<SpriteRenderer> spriteCoda, spriteCorpo;
    Ref<ControllerPinguini> controller;
    bool isSaltellando = false, isLanciando = false, isEdibile = false;
    TweenRef tweenPunch, tweenSalta, tweenMuovi, tweenRuota;
    RoutineHandle routineSaltella;
    float timerSaltello = 0, sogliaTimerSaltello = 1;
    int orderCorpoIniziale = 0, orderCodaIniziale = 0;

    Vec3 destination; // of the last throw

    // `velocita` is the flight's seconds. A fish that flies or flops is not thrown.
    void Lancia(Vec3 posizioneArrivo, float velocita, Ref<ControllerPinguini> thrower);
    void LanciaProva();
    void Saltella();
    void Preso();
    void CancellaTween();

    void OnLateFrame() override;

private:
    Routine LanciaRoutine(Vec3 posizioneArrivo, float seconds);
    Routine SaltellaRoutine();
    void Leap(float swell, float height, float widestTurn, float seconds);
};

// Removes a copy of the eating effect when it has played.
class EatFishEffectDestroy : public Component {
public:
    Ref<Particles> eatFishEffect;

    void OnFrame() override;
};

} // namespace Ostrevan::Brisolas::Pinguini
