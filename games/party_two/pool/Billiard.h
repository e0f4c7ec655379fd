// A ball on the table.
#pragma once

#include "games/party_two/pool/BilliardType.h"

namespace Ostrevan::Brisolas::Pool {

class Billiard : public Component {
public:
    BilliardType type = BilliardType::RED;
    Ref<Object> shadow, highlight; // either may be missing
    bool isScored = false;         // it lies in a pocket
    Vec3 shadowScale, highlightScale;

    Vec3 position() const { return object.Position(); }
    void SetPosition(Vec3 position) { object.SetPosition(position); }
    Vec3 scale() const { return object.LocalScale(); }
    void SetScale(Vec3 scale) { object.SetLocalScale(scale); }
    Body& body() const { return *body_; }
    Collider& collider() const { return *collider_; }

    // Shows light and shadow at once, or lets them shrink away.
    void EnableEffects();
    void DisableEffects();

    void OnCreated() override;
    void OnStarted() override;
    void OnLateFrame() override;

private:
    Ref<Body> body_;
    Ref<Collider> collider_;
};

} // namespace Ostrevan::Brisolas::Pool
