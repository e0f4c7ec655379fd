/*
 * Passes a head's first meeting with another head or a segment on to listeners, as an event that
 * names both sides.
 */
#include "games/party_one/snake/SnakeParts.h"

#include "games/party_one/snake/Snake.h"

namespace Ostrevan::Brisolas::Snake {

DESCRIBE(SnakeBody, Component) {
    MAY_BE_NONE(snake);

    type.Needs<SeguiCatenaFisso>();
}

DESCRIBE(SnakeHead, Component) {}

void SnakeHead::OnTriggerEntered(const Contact& contact) {
    if (CollisionTriggered) return;
    if (const Ref<VFXManager> effects = VFXManager::Instance())
        effects->Esplosione(TipoImpatto::Radiale, object.Position(), {0, 0, -1}, {0, 1, 0}, {0, 0, 0}, 0.5f,
                            250);
    if (SnakeHead* head = contact.Get<SnakeHead>()) {
        // Set before the event goes out, so a listener that brings about another contact finds
        // this head already silent.
        CollisionTriggered = true;
        OnCollidedWithSnakeHead.Invoke({this, head});
    }
    if (SnakeBody* body = contact.Get<SnakeBody>()) {
        CollisionTriggered = true;
        OnCollidedWithSnakeBody.Invoke({this, body});
    }
}

} // namespace Ostrevan::Brisolas::Snake
