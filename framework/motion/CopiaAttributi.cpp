/*
 * Pulls an object's world position, local scale and world rotation to those of its target late in
 * each frame, each one switched and smoothed separately.
 */
#include "framework/motion/CopiaAttributi.h"

#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

DESCRIBE(CopiaAttributi, Component) {
    FIELDS(offsetPosizione, posizione, scala, rotazione, lerpaPosizione, lerpaScala, lerpaRotazione,
           timeIndipendent, velocitaLerpPosizione, velocitaLerpScala, velocitaLerpRotazione);
    MAY_BE_NONE(target);
}

void CopiaAttributi::OnLateFrame() {
    if (!target) return;
    const Clock& clock = TheWorld().clock;
    const float time = timeIndipendent ? clock.unscaledDelta : clock.delta;
    // Smooth copies close only part of the gap: at a speed of 5 and a frame of 0.02 s that is 0.1.
    // The clamp keeps a long frame from overshooting.
    const auto share = [&](bool isSmooth, float speed) { return isSmooth ? Clamp01(time * speed) : 1; };
    if (posizione)
        object.SetPosition(Lerp(object.Position(), target->Position() + offsetPosizione,
                                share(lerpaPosizione, velocitaLerpPosizione)));
    if (scala)
        object.SetLocalScale(
            Lerp(object.LocalScale(), target->LocalScale(), share(lerpaScala, velocitaLerpScala)));
    if (rotazione)
        object.SetRotation(
            Slerp(object.Rotation(), target->Rotation(), share(lerpaRotazione, velocitaLerpRotazione)));
}
