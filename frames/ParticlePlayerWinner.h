// Effects in the colour of a seat.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"

class Particles;

namespace Ostrevan::Shared::NPlayers {

struct ParticleSystemExtension {
    // An alpha of 0 keeps the colour's own.
    static void SetStartColor(Particles& particles, Color color, float alpha = 0);
    static void SetPlayerColor(Particles& particles, Player player, float alpha = 0);
    static void PlayWithPlayerColor(Particles& particles, Player player, float alpha = 0);
};

// Stands beside the particles that celebrate a winner.
class ParticlePlayerWinner : public Component {
public:
    void PlayWithPlayerColor(Player player);

    void OnCreated() override;

private:
    Ref<Particles> _particles;
};

} // namespace Ostrevan::Shared::NPlayers
