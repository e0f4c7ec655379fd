/*
 * Takes a star out of play when it is hit and brings it back. TargetHit plays the burst in the
 * player's colour, shrinks the star and books SpawnTarget, which grows it again; the collider
 * stays off from the hit until the growth is complete.
 */
#include "games/party_two/fireworks/TargetFireworks.h"

#include "frames/ParticlePlayerWinner.h"

namespace Ostrevan::Brisolas::Fireworks {

DESCRIBE(TargetFireworks, Component) {
    FIELDS(targetCollider, targetSprite, collectStarEffect, trailEffect, timeUntilRespawn, targetMaxScale,
           targetScaleDownSpeed, targetScaleUpSpeed, animationCurve, starCollectSound, giocatore);
    FIELDS(defaultTargetColor, redColor, blueColor, greenColor, yellowColor, red2Color, blue2Color);
}

void TargetFireworks::TargetHit(Giocatore playerRocket) {
    collectStarEffect->object.SetPosition(object.Position());
    ParticleSystemExtension::SetStartColor(*collectStarEffect, ColorObject(playerRocket));
    collectStarEffect->Play();
    trailEffect->rate = 0;
    AudioManagerExtensionMethod::Play(starCollectSound);

    // Off at once, so that a shrinking star cannot be hit again.
    targetCollider->SetEnabled(false);
    RastelTween::Scala(object, 0, targetScaleDownSpeed)->SetCurvaAnimazione(animationCurve);
    // Counted from the hit, not from the end of the shrinking: with the default 1 s and 0.3 s of
    // growth, the star can be hit again after 1.3 s.
    CallLater(timeUntilRespawn, {this, &TargetFireworks::SpawnTarget});
}

void TargetFireworks::SpawnTarget() {
    RastelTween::Scala(object, targetMaxScale, targetScaleUpSpeed)
        ->SetCurvaAnimazione(animationCurve)
        ->SetOnComplete([this] { targetCollider->SetEnabled(true); });
    trailEffect->rate = 5;
}

Color TargetFireworks::ColorObject(Giocatore player) const {
    switch (player) {
    case Giocatore::ROSSO:
        return redColor;
    case Giocatore::BLU:
        return blueColor;
    case Giocatore::GREEN:
        return greenColor;
    case Giocatore::YELLOW:
        return yellowColor;
    case Giocatore::RED2:
        return red2Color;
    case Giocatore::BLUE2:
        return blue2Color;
    }
    // Reached only by a value outside the six cases.
    Log::Error("player not found");
    return defaultTargetColor;
}

} // namespace Ostrevan::Brisolas::Fireworks
