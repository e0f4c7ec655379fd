/*
 * Plays a scale tween that starts from a remembered scale, after cancelling one that still runs.
 */
#include "framework/motion/Punch.h"

#include "runtime/object/Describe.h"

DESCRIBE(Punch, Component) {
    FIELDS(onStart, onEnable, scalaDaRaggiungere, tempo, curvaAnimazione);
    OPERATIONS(Play);
}

Vec3 Punch::ScalaIniziale() {
    // Recorded once, so a punch that interrupts another does not take the swollen scale for the
    // starting one.
    if (!scalaIniziale_) scalaIniziale_ = object.LocalScale();
    return *scalaIniziale_;
}

void Punch::Play() {
    if (RastelTween::IsTweening(tween_)) RastelTween::Cancella(tween_);
    // In its proportions; flat things have a scale of 1 in z.
    const Vec3 start = ScalaIniziale();
    const float peak = scalaDaRaggiungere;
    // A start of (2, 2, 1) with a peak of 1.2 gives (2.4, 2.4, 1.2); a z of 0 cannot be divided
    // by.
    const Vec3 target = start.z == 0 ? Vec3(peak, peak, peak) : start * (peak / start.z);
    tween_ = RastelTween::Punch(object, target, tempo, curvaAnimazione)->SetFrom(start);
}

void Punch::OnEnabled() {
    if (onEnable) Play();
}

void Punch::OnStarted() {
    ScalaIniziale();
    if (onStart) Play();
}
