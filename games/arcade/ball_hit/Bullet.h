// A squirt of water, and the splashes that it leaves. Both come from pools and go back by switching off.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::BallHit {

class BulletSettings : public Component {
public:
    float bulletLifeTime = 1;
    Player bulletColor = Player::RED; // who fires it
    Ref<PoolSystem> splashFX, redBulletFX, blueBulletFX, yellowBulletFX, greenBulletFX;

    Vec2 contactPoint; // the last one

    void BulletHitSoftPadding(Vec2 point);
    void Vanish() { object.SetActive(false); }

    void OnEnabled() override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    Routine Live();
    PoolSystem& HitEffect() const;
    void BurstOnBall(PoolSystem& effect, Vec2 point);
};

class ClearParticleEffectRemains : public Component {
public:
    Ref<Particles> particleEffect;
    bool isOver = false;

    void OnEnabled() override { particleEffect->Play(); }
    void OnFrame() override;
};

} // namespace Ostrevan::Brisolas::BallHit
