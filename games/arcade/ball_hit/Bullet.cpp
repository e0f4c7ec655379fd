/*
 * A shot counts down its life from the moment it is enabled, and ends early when it meets the
 * ball. A wall gets a splash and a sound, but leaves the bullet flying; the ball gets an effect in
 * the shooter's colour and is told who touched it. The small component at the end does the same
 * clearing up for an effect, which goes off once its particles have stopped.
 */
#include "games/arcade/ball_hit/Bullet.h"

#include "games/arcade/ball_hit/BallHitController.h"
#include "games/arcade/ball_hit/BeachBall.h"

namespace Ostrevan::Brisolas::BallHit {

DESCRIBE(BulletSettings, Component) {
    FIELDS(splashFX, redBulletFX, blueBulletFX, yellowBulletFX, greenBulletFX, bulletLifeTime, bulletColor);
    OPERATIONS(Vanish);
}

void BulletSettings::OnEnabled() { Run(Live()); }

Routine BulletSettings::Live() {
    co_await Seconds(bulletLifeTime);
    splashFX->Istanzia(object.Position());
    Vanish();
}

void BulletSettings::OnCollisionBegan(const Contact& contact) {
    contactPoint = contact.point;
    if (contact.other.object.tag == "Muro") {
        Rules().PlayBulletEffects(true);
        splashFX->Istanzia(contactPoint);
    } else if (contact.other.object.tag == "Palla") {
        BurstOnBall(HitEffect(), contactPoint);
    }
}

// The red effect plays here whatever bulletColor is, but the touch still counts for bulletColor.
void BulletSettings::BulletHitSoftPadding(Vec2 point) { BurstOnBall(*redBulletFX, point); }

void BulletSettings::BurstOnBall(PoolSystem& effect, Vec2 point) {
    effect.Istanzia(point);
    Rules().beachBallHandler->Touch(bulletColor);
    Rules().PlayBulletEffects(false);
    Vanish();
}

PoolSystem& BulletSettings::HitEffect() const {
    // Players that normalize to the same colour share its effect. A value outside the four throws,
    // since there is no pool to return a reference to.
    switch (PlayerMethods::Normalize(bulletColor)) {
    case Player::RED:
        return *redBulletFX;
    case Player::BLUE:
        return *blueBulletFX;
    case Player::GREEN:
        return *greenBulletFX;
    case Player::YELLOW:
        return *yellowBulletFX;
    default:
        throw std::logic_error("Player Not Found");
    }
}

DESCRIBE(ClearParticleEffectRemains, Component) { FIELDS(particleEffect); }

void ClearParticleEffectRemains::OnFrame() {
    isOver = !particleEffect->IsPlaying();
    if (isOver) object.SetActive(false);
}

} // namespace Ostrevan::Brisolas::BallHit
