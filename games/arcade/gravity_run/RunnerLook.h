// How a runner takes it all, without changing any of it: it crouches under the finger, turns a somersault,
// lands with a puff, strains against walls and tumbles out of the sky.
#pragma once

#include "games/arcade/gravity_run/GravityRunPlayerAnimator.h"
#include "games/common/FloatingTexts.h"
#include "games/common/Jelly.h"

namespace Ostrevan::Brisolas::GravityRun {

class RunnerLook : public Component {
public:
    Ref<GravityRunPlayerAnimator> animator;
    Ref<Character> character;
    Ref<Jelly> jelly;
    Ref<Object> tumbler; // what turns in the air
    Ref<TrailRenderer> streak;
    Ref<Particles> dust, stars, confetti;
    Ref<Bottone> button;
    Ref<FloatingTexts> points;
    SoundRef landSound, bumpSound, fallSound;
    float abyss = 4.4f; // there is no way back from this far off the track's middle

    void OnFrame() override;

private:
    enum class Doing { Waiting, Running, Pushing, Flipping, Dropping, Plunging, Cheering };

    Doing Watch() const;
    void Begin(Doing next);
    void Cheer();

    Doing doing_ = Doing::Waiting;
    bool wasGoingUp_ = false;
    float turn_ = 0;
};

} // namespace Ostrevan::Brisolas::GravityRun
