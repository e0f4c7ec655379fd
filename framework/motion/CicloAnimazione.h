// What the looping motions have in common: progress runs from 0 to 1 again and again, a curve turns it into a
// value, and the value moves the object.
//
//   Muovi: {vettoreMovimento: [0, 0.2, 0], velocita: 1}                 bobs up and down once a second
//   Pendolo: {curva: Onda, angolo: 15, pausaTraAnimazioni: 2}           a swing, then two seconds of rest
//
// Where a motion starts is where its object is in its first frame.
#pragma once

#include "framework/hub/Objects.h"
#include "framework/hub/Scalars.h"

class CicloAnimazione : public Component {
public:
    bool isPlaying = true;
    float velocita = 1;           // cycles a second
    bool timeIndipendent = true;  // goes on while the game stands still
    Curve curva;                  // goes round; content may name "Onda", out to both sides and back
    float pausaTraAnimazioni = 0; // seconds before each cycle
    float offsetAnimazione = 0;   // how much later in the cycle the object is, from 0 to 1
    float percentualeProgresso = 0;
    // Told when the cycle passes their point; only those that the content listens to.
    std::vector<EventoAnimazione> eventiAnimazione;
    float valoreParametro = 0; // what the curve gave last

    void SetIsPlaying(bool valore) { isPlaying = valore; }
    // Plays one cycle from its beginning and stops.
    virtual void PlayOneShot();
    void BottonePlayOneShot() { PlayOneShot(); } // an editor's button
    void AggiungiEvento() { eventiAnimazione.emplace_back(); }

    void OnStarted() override;
    void OnFrame() override;

protected:
    float DeltaTime() const;
    void Avanza(float deltaTime);
    virtual void Applica(float valore) = 0;
    // How it stands after a single cycle; `valore` is the beginning of the curve.
    virtual void Concludi(float valore) { Applica(valore); }

    float oldPercentualeProgresso = -1;
    float timerPausaTraAnimazioni = 0;

private:
    bool isOneShot_ = false;
};

// Out and back once a cycle.
Curve CurvaAndataRitorno();
