// The watchdog. A knock on the glass wakes it, and its torch finds the culprit. It changes no outcome.
#pragma once

#include "games/common/Game.h"
#include "runtime/animate/Animator.h"

namespace Ostrevan::Brisolas::Diamante {

class Guardia : public Component {
public:
    Ref<Animator> cane;
    Ref<Object> torcia, cerchio; // the beam, one unit long, and where it ends
    SoundRef suonoAbbaio;
    float durataLuce = 1.2f;

    void Sorprendi(Object& ladro);
    void OnLateFrame() override;

private:
    void Spegni() { Accendi(nullptr); }
    void Accendi(Object* ladro);

    Ref<Object> ladro_; // none: the torch is off
};

} // namespace Ostrevan::Brisolas::Diamante
