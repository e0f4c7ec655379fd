/*
 * Tints particles in a seat's colour and starts them. The static helpers build on each other, from
 * a plain colour to a seat's colour to playing, and the component applies the last of them to the
 * Particles on its own object.
 */
#include "frames/ParticlePlayerWinner.h"

#include "runtime/draw/Particles.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::NPlayers {

DESCRIBE(ParticlePlayerWinner, Component) { OPERATIONS(PlayWithPlayerColor); }

void ParticleSystemExtension::SetStartColor(Particles& particles, Color color, float alpha) {
    particles.startColor = Gradient(alpha == 0 ? color : color.WithAlpha(alpha));
}
void ParticleSystemExtension::SetPlayerColor(Particles& particles, Player player, float alpha) {
    SetStartColor(particles, PlayerMethods::GetColor(player), alpha);
}
void ParticleSystemExtension::PlayWithPlayerColor(Particles& particles, Player player, float alpha) {
    // The colour comes before Play, so that the first particles have it already.
    SetPlayerColor(particles, player, alpha);
    particles.Play();
}

void ParticlePlayerWinner::OnCreated() { _particles = object.Get<Particles>(); }

void ParticlePlayerWinner::PlayWithPlayerColor(Player player) {
    // On an object without Particles this does nothing.
    if (_particles) ParticleSystemExtension::PlayWithPlayerColor(*_particles, player);
}

} // namespace Ostrevan::Shared::NPlayers
