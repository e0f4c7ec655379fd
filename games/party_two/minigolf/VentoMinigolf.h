// The wind on a course: what is seen and heard of it, and what it does to the ball.
#pragma once

#include "games/common/Game.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::Minigolf {

// It blows to its object's right.
class VentoMinigolf : public Component {
public:
    Ref<Particles> particellaVento;
    Ref<SoundSource> suonoVento;

    void MettiRotazioneCaso();
    void AccendiVento() { Blow(1, 10); }
    void SpegniVento() { Blow(0, 0); }

private:
    void Blow(float volume, float particlesASecond);
};

// Pushes the bodies in its trigger along with a wind.
class WindZone : public Component {
public:
    Ref<VentoMinigolf> wind;
    float strength = 0; // units a second, each second

    Vec2 Acceleration() const { return wind->object.Right().xy() * strength; }

    void OnTriggerStayed(const Contact& contact) override;
};

} // namespace Ostrevan::Brisolas::Minigolf
