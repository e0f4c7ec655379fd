/*
 * Blends the local scale between its start and a final value, and can save up time to apply it in
 * fewer, larger steps.
 */
#include "framework/motion/Scala.h"

#include "runtime/object/Describe.h"

DESCRIBE(Scala, CicloAnimazione) {
    FIELDS(scalaFinale, tipoScala, dontRunEveryFrame, frequenzaAggiornamento);
}

Scala::Scala() {
    velocita = 5;
    curva = CurvaAndataRitorno();
}

void Scala::OnStarted() {
    CicloAnimazione::OnStarted();
    inizio_ = object.LocalScale();
    CalcolaScalaFinale();
}

void Scala::CalcolaScalaFinale() {
    scalaFinaleCalcolata_ = tipoScala == TipoScala::Relativa ? inizio_ * scalaFinale : scalaFinale;
}

void Scala::OnFrame() {
    if (!isPlaying) return;
    accumulato_ += DeltaTime();
    if (dontRunEveryFrame && frequenzaAggiornamento != 0) {
        timer_ += TheWorld().clock.unscaledDelta;
        if (timer_ < frequenzaAggiornamento) return;
        // Keeps the remainder, so the interval does not drift: 0.50 s at an interval of 0.495
        // leaves 0.005.
        timer_ = std::fmod(timer_, frequenzaAggiornamento);
    }
    // All the time since the last update goes in at once, so skipped frames do not slow the cycle.
    Avanza(std::exchange(accumulato_, 0.0f));
}

void Scala::Applica(float valore) {
    object.SetLocalScale(Lerp(inizio_, scalaFinaleCalcolata_, Clamp01(valore)));
}

void ScalaExtensionMethod::ScalaOneShot(Object& oggetto) {
    if (auto scala = oggetto.Get<Scala>()) scala->PlayOneShot();
}
