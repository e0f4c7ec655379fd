#include "framework/motion/Punch.h"

#include "runtime/object/Describe.h"

DESCRIBE(Punch, Component) {
    FIELDS(onStart, onEnable, scalaDaRaggiungere, tempo, curvaAnimazione);
    OPERATIONS(Play);
}

float Punch::ScalaIniziale() {
    if (!scalaIniziale_) scalaIniziale_ = object.LocalScale().z;
    return *scalaIniziale_;
}

void Punch::Play() {
    if (RastelTween::IsTweening(tween_)) RastelTween::Cancella(tween_);
    tween_ = RastelTween::Punch(object, scalaDaRaggiungere, ScalaIniziale(), tempo, curvaAnimazione);
}

void Punch::OnEnabled() {
    if (onEnable) Play();
}

void Punch::OnStarted() {
    ScalaIniziale();
    if (onStart) Play();
}
