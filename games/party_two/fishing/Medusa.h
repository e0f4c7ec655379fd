// The jellyfish. It crosses the strait in thrusts, and shocks the hooks that touch it.
#pragma once

#include "framework/tween/CurvaBezier.h"
#include "games/party_two/fishing/Heading.h"

namespace Ostrevan::Brisolas::Fishing {

class Medusa : public Component {
public:
    Ref<Particles> bubbles;
    SoundRef jellyfishSound;
    Curve thrustAnimationCurve;
    float minThrustPower = 3, maxThrustPower = 10; // how far a thrust carries it
    float thrustDuration = 0;
    Ref<Object> rightLimit; // twice as far from the middle it is silent
    Ref<LineRenderer> leftTentacleOutline, leftTentacleFill, rightTentacleOutline, rightTentacleFill;
    CurvaBezier leftTentacleCurve, rightTentacleCurve;

    // ---- This crossing ----
    float thrustPower = 0;
    bool isAdvancing = false;
    Vec3 deathCoordinate;
    Direzione direction = Direzione::Right;
    TweenRef movementTween;

    void Spawna(Vec3 posizione, Vec3 direzione, Vec3 coordinataDiMorte);
    // One thrust; its animation calls for it.
    void MuoviAvanti();
    void DisegnaTentacoli();

    // Late, so that the tentacles are drawn where the thrust has taken it in this frame.
    void OnLateFrame() override;
};

} // namespace Ostrevan::Brisolas::Fishing
