/*
 * Throws the two halves apart whenever the object is switched on, fades them, and switches the
 * object off again.
 */
#include "games/party_one/rubasoldi/BanconotaStrappata.h"

namespace Ostrevan::Brisolas::Rubasoldi {

DESCRIBE(BanconotaStrappata, Component) {
    FIELDS(pezzoUno, pezzoDue, pezzoUnoSpriteRenderer, pezzoDueSpriteRenderer, potenzaGravita);
}

void BanconotaStrappata::OnEnabled() {
    // Both fades last 1.5 seconds, so the end of one serves for both.
    Lancia(*pezzoUno, *pezzoUnoSpriteRenderer, 1)->SetOnComplete({this, &BanconotaStrappata::Distruggi});
    Lancia(*pezzoDue, *pezzoDueSpriteRenderer, -1);
}

TweenRef BanconotaStrappata::Lancia(Body& pezzo, SpriteRenderer& sprite, float verso) {
    // Place, speed, angle and alpha start afresh, since an earlier flight has changed them.
    pezzo.object.SetLocalPosition({});
    pezzo.velocity = {};
    pezzo.Push(object.Up().xy() * (verso * potenzaGravita));
    sprite.object.SetLocalEuler({});
    RastelTween::RuotaZ(sprite.object, 28 * verso, 1.2f)->SetCurvaAnimazione(CurvaAnimazione::Logaritmica());
    sprite.color.a = 1;
    return RastelTween::Alpha(sprite, 0, 1.5f);
}

} // namespace Ostrevan::Brisolas::Rubasoldi
