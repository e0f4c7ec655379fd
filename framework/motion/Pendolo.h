// Swings its object about one axis.
#pragma once

#include "framework/motion/CicloAnimazione.h"

class Pendolo : public CicloAnimazione {
public:
    Asse asseRotazione = Asse::Z;
    float angolo = 90; // degrees where the curve gives 1

    void OnStarted() override;

protected:
    void Applica(float valore) override;

private:
    Vec3 inizio_, angoli_, letti_;
};
