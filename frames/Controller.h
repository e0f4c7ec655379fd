// How games on ControllerLivello reach the host of the running game. The main scene holds one.
#pragma once

#include "frames/GameView.h"
#include "frames/Giocatore.h"

namespace Ostrevan::Brisolas::Kelvaro {

class Controller : public Component {
public:
    static Ref<Controller> Instance() { return *instance; }

    Difficolta impostazioneDifficolta() const;
    bool CPU() const;
    bool vinto() const;
    void SetVinto(bool vinto);

    void AttivaCoolDown(float gameRotation, Callback<void()> inizializza);
    void Vittoria(std::optional<Giocatore> giocatore);
    long long GetPlayerScore(GiocatoreOrPlayer giocatore) const;
    // Shows a seat's new score.
    void Punto(GiocatoreOrPlayer giocatore, double punteggioGiocatore);
    void ShowBannerAd();
    void Turno(GiocatoreOrPlayer giocatore);
    Giocatore GetNextStartingPlayer();
    // Whether the game can be left.
    void SetExitActive(bool active);

    void OnCreated() override { instance = Ref<Controller>(*this); }

private:
    static inline PerWorld<Ref<Controller>> instance;
};

} // namespace Ostrevan::Brisolas::Kelvaro
