/*
 * Plays the winner effects in the colour of a seat, looking them up in the current world at each
 * call.
 */
#include "shell/host/ParticlesManager.h"

#include "frames/ParticlePlayerWinner.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(ParticlesManager, Component) {}

void ParticlesManager::PlayParticlesForWinner(Shared::NPlayers::Player player) {
    for (auto* effect : TheWorld().All<Shared::NPlayers::ParticlePlayerWinner>())
        effect->PlayWithPlayerColor(player);
}

} // namespace Ostrevan::Brisolas::Game
