/*
 * Lists the tuning values for the describing macros, and holds the small calculations beside them:
 * how loud a hit is and whether a cooldown has run out.
 */
#include "games/arcade/wrestle/WrestleSettings.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(WrestleSettings, Component) {
    FIELDS(TwoWrestlersTemplate, TeamWrestlersTemplate, newRoundDelay, slowMotionTimeScale, hitEffectColor,
           hitEffectSizeMultiplier, ortographicSizeOnZoomIn, zoomInAnimationCurve);
    FIELDS(maxJumpMinCooldown, simultaneousJumpMultiplier, thighAmplitudeOffset, positionalJumpForce,
           bodyRotationOnJump, jumpForceForTwo, jumpForceForFour, gravityValueOnRoundEnd, physicsSubSteps);
    FIELDS(delayRangeToJump, delayRangeToBendLeg, headRaycastRadius, chanceToStretchLegInDangerEMH);
    FIELDS(breathSoundOnJump, legSoundOnButtonPress, soundOnCoconutFall, soundOnPinballMovement,
           headBumpSound, pinAngularVelocity);
    NOT_EMPTY(arenas, bodyRotationsForTwo, bodyRotationsForFour, windForces);
}

float HitVolume(Vec2 volumeRange, float speed) {
    constexpr float loudestSpeed = 5;
    // Speed 2.5 is half of the loudest, so a range of 0.2 to 0.8 gives 0.5; from 5 on it stays at
    // 0.8.
    return Lerp(volumeRange.x, volumeRange.y, Clamp01(speed / loudestSpeed));
}

void WrestleAudioSettings::Play(float speed) const {
    AudioManagerExtensionMethod::Play(clip, {.pitch = pitch, .volume = HitVolume(volumeRange, speed)});
}

bool CooldownHandler::IsOffCooldown() {
    const double now = TheWorld().clock.now;
    // A refused call leaves the time alone, so asking often doesn't prolong the wait.
    if (now - lastTriggerTime <= cooldownDuration) return false;
    lastTriggerTime = now;
    return true;
}

} // namespace Ostrevan::Brisolas::Wrestle
