// What a snake is made of: a head that tells what it runs into, and segments that tell whose they are.
#pragma once

#include "framework/motion/SeguiCatena.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Snake {

class Snake;

class SnakeBody : public Component {
public:
    Kelvaro::Giocatore Giocatore = Kelvaro::Giocatore::ROSSO;
    Ref<Snake> snake;
};

class SnakeHead;

template <class Other> struct HeadContact {
    SnakeHead* head;
    Other* other;
};

class SnakeHead : public Component {
public:
    bool CollisionTriggered = false; // it has told of a contact, and ignores all further ones
    Ref<Snake> SnakeOwner;
    Kelvaro::Giocatore Giocatore = Kelvaro::Giocatore::ROSSO;
    Event<HeadContact<SnakeHead>> OnCollidedWithSnakeHead;
    Event<HeadContact<SnakeBody>> OnCollidedWithSnakeBody;

    void OnTriggerEntered(const Contact& contact) override;
};

// Of a segment. Its picture lies below it, so that it can glide between two physics steps.
inline SeguiCatenaFisso& FollowerOf(Object& piece) { return *piece.Get<SeguiCatenaFisso>(); }
inline SpriteRenderer& SpriteOf(Object& piece) {
    return *piece.GetInChildren<SpriteRenderer>(Include::Inactive);
}

} // namespace Ostrevan::Brisolas::Snake
