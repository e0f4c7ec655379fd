// Writes the frame rate and the frame time into the top left corner, over everything.
#pragma once

#include "framework/events/EventoWrapped.h"
#include "runtime/object/Component.h"

class FpsCounter : public Component {
public:
    float sogliaTimer = 0.25f; // seconds between two measurements
    bool normalizzaFPS = true; // 59 and 61 show as 60
    bool mostraFPS = true, mostraMillisecondi = true;
    float percentualeGrandezzaFont = 0.04f; // of the screen's height
    EventoStringa eventoAggiornaScritta;

    int fps = 0, fpsNormalizzati = 0;
    float timer = 0;
    std::string stringaFps, stringaMillisecondi;

    void Aggiorna();
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Disegna();

    float smoothDelta_ = 0;
    Ref<Object> overlay_;
};
