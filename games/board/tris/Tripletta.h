// The places of the board, and the lines of three that win.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Tris {

enum class TipoTris { VUOTO, X, O };

// RED's side plays X, BLUE's side plays O.
inline TipoTris SegnoDi(Player player) {
    return PlayerMethods::Normalize(player) == Player::RED ? TipoTris::X : TipoTris::O;
}

struct Cella {
    TipoTris contenuto = TipoTris::VUOTO;
    int indiceCella = 0; // row by row from the upper left
    Ref<Object> segno;   // the mark that lies on it
};

struct Tripletta {
    int indice = 0;
    std::array<Cella*, 3> celle{};

    bool IsVinto(Player player) const { return Conta(SegnoDi(player)) == 3; }
    // The place that completes the line for a player, or -1.
    int PuoVincere(Player player) const { return UltimoVuoto(SegnoDi(player)); }
    // The place that keeps the opponent from completing it, or -1.
    int PuoBloccare(Player player) const {
        return UltimoVuoto(SegnoDi(player) == TipoTris::X ? TipoTris::O : TipoTris::X);
    }

private:
    int Conta(TipoTris segno) const {
        return int(std::ranges::count(celle, segno, [](const Cella* cella) { return cella->contenuto; }));
    }
    int UltimoVuoto(TipoTris segno) const {
        if (Conta(segno) != 2 || Conta(TipoTris::VUOTO) != 1) return -1;
        for (const Cella* cella : celle)
            if (cella->contenuto == TipoTris::VUOTO) return cella->indiceCella;
        return -1;
    }
};

} // namespace Ostrevan::NPlayers::Tris
