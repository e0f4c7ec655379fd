/*
 * Sorprendi startles the dog and lights the torch on the hand that knocked; OnLateFrame then keeps
 * the beam on it until the delayed Spegni clears ladro_.
 */
#include "games/arcade/diamante/Guardia.h"

namespace Ostrevan::Brisolas::Diamante {

DESCRIBE(Guardia, Component) { FIELDS(cane, torcia, cerchio, suonoAbbaio, durataLuce); }

void Guardia::Sorprendi(Object& ladro) {
    cane->SetTrigger("Startle");
    AudioManagerExtensionMethod::Play(suonoAbbaio);
    Accendi(&ladro);
    // A second knock gets the full durataLuce, instead of going dark at the first one's time.
    CancelCalls();
    CallLater(durataLuce, {this, &Guardia::Spegni});
}

void Guardia::Accendi(Object* ladro) {
    ladro_ = ladro;
    torcia->SetActive(ladro);
    cerchio->SetActive(ladro);
}

// After the tweens have moved the hand.
void Guardia::OnLateFrame() {
    if (!ladro_) return;
    const Vec2 via = (ladro_->Position() - object.Position()).xy();
    torcia->SetPosition(object.Position());
    torcia->SetRotation(Quat::UpAlong(via));
    // A thief at (3, 4) from the dog gives a beam of length 5.
    torcia->SetLocalScale({1, via.Length(), 1});
    cerchio->SetPosition(ladro_->Position());
}

} // namespace Ostrevan::Brisolas::Diamante
