// A paper dragon whose body follows its head in a wave. It is decoration, and touches nothing.
#pragma once

#include "games/party_two/fireworks/GirandolaRazzi.h"

namespace Ostrevan::Brisolas::Fireworks {

class DragoCinese : public Component {
public:
    int numeroSegmenti = 8;
    float distanzaSegmenti = 0.3f;
    float velocitaVerticale = 10, movimentoVerticale = 1;      // the wave: radians a second, and its height
    float differenzaTempoSegmento = 0.2f;                      // radians by which each segment lags
    float rotazioneTestaInBasso = 0, rotazioneTestaInAlto = 0; // degrees, on the way down and up
    Ref<Object> testa, mascella;
    Ref<SpriteRenderer> segmento;                     // the model of the body's segments
    std::vector<Ref<SpriteRenderer>> partiDaColorare; // head, ears and jaw
    std::vector<SoundRef> risata;
    float velocitaDrago = 5; // no rule reads it

    Giocatore giocatore = Giocatore::ROSSO;

    void Inizializza(const GirandolaRazzi& girandola);
    void Colora(Color colore);
    void Ridi();
    void ViaggioCompletato() { object.SetActive(false); }
    // Along x, away from its tail.
    float Heading() const { return giocatore == Giocatore::ROSSO ? 1 : -1; }

    void OnFrame() override;

private:
    void Wave(Object& part, float phase) const;
    Routine Laugh();

    std::vector<Ref<SpriteRenderer>> segments_;
    RoutineHandle laugh_;
};

} // namespace Ostrevan::Brisolas::Fireworks
