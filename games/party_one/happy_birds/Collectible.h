// A candy. When a flying bird touches it, every bird near it scores.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::HappyBirds {

// Copies a switched-off burst, beside its model, and clears it away afterwards.
Object& ShowEffect(Object& model, Vec3 position, Quat rotation = {});

class Collectible : public Component {
public:
    Ref<SpriteRenderer> spriteRenderer;
    float distance = 0; // within which birds score; more than that at which they touch
    Ref<Object> collectParticle, spawnParticle;
    bool wasCollected = false;

    Vec2 Place() const { return object.Position().xy(); }

    void OnStarted() override;
    void OnTriggerEntered(const Contact& contact) override;
    // A bird may come back to life on it.
    void OnTriggerStayed(const Contact& contact) override { OnTriggerEntered(contact); }
};

} // namespace Ostrevan::Brisolas::HappyBirds
