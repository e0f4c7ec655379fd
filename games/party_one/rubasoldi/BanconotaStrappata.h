// The halves of a torn banknote, which fly apart and fade.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Rubasoldi {

class BanconotaStrappata : public Component {
public:
    Ref<Body> pezzoUno, pezzoDue; // both start at the middle
    Ref<SpriteRenderer> pezzoUnoSpriteRenderer, pezzoDueSpriteRenderer;
    float potenzaGravita = 1; // the force on each, for one physics step

    void Distruggi() { object.SetActive(false); }

    void OnEnabled() override;

private:
    TweenRef Lancia(Body& pezzo, SpriteRenderer& sprite, float verso);
};

} // namespace Ostrevan::Brisolas::Rubasoldi
