// A star: it bursts in the colour of whoever hits it, and grows back after a while.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Fireworks {

class TargetFireworks : public Component {
public:
    static constexpr std::string_view TAG = "Proiettile";

    float timeUntilRespawn = 1;
    float targetMaxScale = 1;
    float targetScaleDownSpeed = 0.1f, targetScaleUpSpeed = 0.3f; // seconds
    TipoCurvaAnimazione animationCurve = TipoCurvaAnimazione::Lineare;
    Color defaultTargetColor, redColor, blueColor, greenColor, yellowColor, red2Color, blue2Color;
    Ref<Collider> targetCollider;
    Ref<SpriteRenderer> targetSprite;
    Ref<Particles> collectStarEffect, trailEffect;
    SoundRef starCollectSound;
    Giocatore giocatore = Giocatore::ROSSO; // no rule reads it

    void TargetHit(Giocatore playerRocket);
    void SpawnTarget();
    Color ColorObject(Giocatore player) const;

    void OnStarted() override { targetSprite->color = defaultTargetColor; }
};

} // namespace Ostrevan::Brisolas::Fireworks
