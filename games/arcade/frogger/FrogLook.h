// What a frog shows and that changes no outcome: its mood, its landings, and the stunt double who stays
// behind to be flattened, sunk or flung while the frog itself is home already.
#pragma once

#include "games/arcade/frogger/Frog.h"
#include "games/common/Face.h"
#include "games/common/FloatingTexts.h"

namespace Ostrevan::Brisolas::Frogger {

class FrogLook : public Component {
public:
    Ref<Frog> frog;
    Ref<Face> face;
    Ref<Animator> stuntDouble; // with the states Flat, Sunk and Flung
    Ref<Particles> ripple, stars;
    Ref<FloatingTexts> texts;
    Ref<Shaker> shaker;
    Ref<Object> home; // goes with a frog whose seat is empty
    SoundRef boardSound;

    void Land();
    void Suffer(Frog::DeathCause cause);
    void Cheer();

    void OnFrame() override;
    void OnDestroyed() override;

private:
    Object* NearestHazard() const;

    float sulking_ = 0; // seconds left
};

} // namespace Ostrevan::Brisolas::Frogger
