/*
 * Tweens the swell's blend value from one end to the other, then calls the opposite movement,
 * while OnFrame hands the value to the mesh.
 */
#include "games/party_two/fishing/Mare.h"

namespace Ostrevan::Brisolas::Fishing {

DESCRIBE(Mare, Component) {
    FIELDS(meshRenderer, velocitaMare);
    OPERATIONS(Sali, Scendi);
}

void Mare::Swell(float from, float to, Callback<void()> then) {
    RastelTween::Valore(object, from, to, velocitaMare)
        ->SetCancellaTweenSimili()
        ->SetOnUpdate([this](float value) { valoreBlendShape = value; })
        ->SetOnComplete(then);
}

} // namespace Ostrevan::Brisolas::Fishing
