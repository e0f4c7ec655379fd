// Lets all winner effects of the running game play in a seat's colour.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

class ParticlesManager : public Component {
public:
    static inline PerWorld<Ref<ParticlesManager>> Instance;

    void PlayParticlesForWinner(Shared::NPlayers::Player player);

    void OnCreated() override { Instance = Ref<ParticlesManager>(*this); }
};

} // namespace Ostrevan::Brisolas::Game
