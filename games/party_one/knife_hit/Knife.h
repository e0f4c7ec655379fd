// A knife, and the apples that it is thrown at. What it touches first decides: after an apple it sticks
// whatever else is in its way, after anything else it bounces and cuts nothing.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::KnifeHit {

class Knife : public Component {
public:
    static inline PerWorld<std::vector<Ref<Knife>>> knifeList; // all that have started

    Ref<BoxCollider> boxCollider;
    std::vector<Ref<SpriteRenderer>> knifeSprites; // take the seat's colour
    Ref<SpriteRenderer> mark;                      // the seat's second cue
    Ref<Object> aim;                               // shows its way until it is thrown

    Giocatore player = Giocatore::RED;
    bool alreadyCollided = false, alreadyHitFruit = false, inTrunk = false;
    bool isInFlight = false; // from the throw until its point is given or taken

    void Setup(Giocatore thrower, Color colour);
    void Launch();
    Body& body() const { return *object.Get<Body>(); }
    void DestroyMe() { object.Destroy(); }
    static void ClearKnifeList();

    void OnStarted() override;
    void OnTriggerEntered(const Contact& contact) override;

private:
    Routine FlyAway(Vec2 position);
};

class KnifeHitApple : public Component {
public:
    void OnTriggerEntered(const Contact& contact) override;
};

} // namespace Ostrevan::Brisolas::KnifeHit
