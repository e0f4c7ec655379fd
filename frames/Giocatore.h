// Seats and difficulty in the words of ControllerLivello. The numbers are those of Player and
// DifficultyCalculationType.
#pragma once

#include "frames/Difficulty.h"
#include "frames/Player.h"

namespace Ostrevan::Brisolas::Kelvaro {

enum class Giocatore { ROSSO = 1, BLU, GREEN, YELLOW, RED2, BLUE2, RED = ROSSO, BLUE = BLU };
ENUM_NAMES(Giocatore, ROSSO, BLU, GREEN, YELLOW, RED2, BLUE2, RED, BLUE)

using Difficolta = Shared::NPlayers::Difficulty;

enum class TipoCalcoloDifficolta { Nessuno, Elastico, Casuale };
ENUM_NAMES(TipoCalcoloDifficolta, Nessuno, Elastico, Casuale)

struct GiocatoreMethods {
    static Shared::NPlayers::Player ToPlayer(Giocatore giocatore) {
        return static_cast<Shared::NPlayers::Player>(giocatore);
    }
    static Giocatore Inverso(Giocatore giocatore) {
        return IsRosso(giocatore) ? Giocatore::BLU : Giocatore::ROSSO;
    }
    static bool IsBlu(Giocatore giocatore) { return giocatore == Giocatore::BLU; }
    static bool IsRosso(Giocatore giocatore) { return giocatore == Giocatore::ROSSO; }
};

// An argument that may be given either way: seat buttons and the host speak of a Player.
struct GiocatoreOrPlayer {
    Giocatore giocatore;

    GiocatoreOrPlayer(Giocatore giocatore) : giocatore(giocatore) {}
    GiocatoreOrPlayer(Shared::NPlayers::Player player) : giocatore(static_cast<Giocatore>(player)) {}
    operator Giocatore() const { return giocatore; }
};

// A tuning value for each difficulty.
struct ValoreDifficolta {
    float valoreEasy = 0, valoreMedium = 0, valoreHard = 0;

    float PrendiValore(Difficolta difficolta) const {
        return OfDifficulty(difficolta, valoreEasy, valoreMedium, valoreHard, valoreEasy);
    }
};
RECORD_FIELDS(ValoreDifficolta, valoreEasy, valoreMedium, valoreHard)

} // namespace Ostrevan::Brisolas::Kelvaro

namespace Ostrevan::Brisolas::Game {

struct PlayerExtension {
    // RED for what is no seat.
    static Kelvaro::Giocatore ToGiocatore(Shared::NPlayers::Player player) {
        const int number = static_cast<int>(player);
        return number >= 2 && number <= 6 ? static_cast<Kelvaro::Giocatore>(number)
                                          : Kelvaro::Giocatore::ROSSO;
    }
};

} // namespace Ostrevan::Brisolas::Game
