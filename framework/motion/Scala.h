// Makes its object larger and smaller again.
#pragma once

#include "framework/motion/CicloAnimazione.h"

class Scala : public CicloAnimazione {
public:
    enum class TipoScala { Assoluta, Relativa };

    Vec3 scalaFinale{1.1f, 1.1f, 1.1f};
    TipoScala tipoScala = TipoScala::Assoluta; // relative to the scale at the start
    // Changes only so often (in seconds), without losing time.
    bool dontRunEveryFrame = false;
    float frequenzaAggiornamento = 0.5f;

    Scala();
    void CalcolaScalaFinale();
    void OnStarted() override;
    void OnFrame() override;

protected:
    void Applica(float valore) override;

private:
    Vec3 inizio_, scalaFinaleCalcolata_;
    float accumulato_ = 0, timer_ = 0;
};
ENUM_NAMES(Scala::TipoScala, Assoluta, Relativa)

struct ScalaExtensionMethod {
    // Once, if the object has a Scala.
    static void ScalaOneShot(Object& oggetto);
};
