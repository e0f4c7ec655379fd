// Dropping the balls, and keeping them on the move.
#include "games/party_two/hungry_hippos/ControllerHungryHippos.h"

namespace Ostrevan::Brisolas::HungryHippos {

// Whatever isn't tagged Rosso counts as the second kind.
static int KindOfBall(const Object& ball) { return ball.tag == "Rosso" ? 0 : 1; }

void ControllerHungryHippos::MakeBouncy(Collider& collider) const {
    collider.bounce = _ballsBounciness;
    collider.friction = 0;
}

void ControllerHungryHippos::SpawnBall() {
    if (std::ssize(_balls) >= maxBallCount) return;
    Random& random = TheWorld().random;
    int kind = random.Int(0, 2);
    const int surplus = eachBallColorCount[0] - eachBallColorCount[1];
    // Overrules the draw when one colour leads by too much. With a limit of 2 and counts of 5 and
    // 2, the surplus of 3 forces the second kind.
    if (std::abs(surplus) > maxBallDifference) kind = surplus > 0 ? 1 : 0;

    PoolSystem& pool = *_ballTemplate.at(kind);
    Object& ball = *pool.Istanzia(RastelFramework::RandomElemento(_ballsSpawnLocations)->Position());
    // HippoAte tells a scoring ball by its name, so the ball must bear exactly that of its model.
    ball.name = pool.modello->name;
    MakeBouncy(*ball.Get<Collider>());
    _balls.emplace_back(ball);
    // Counted by tag, as in DestroyBall, so that the same counter goes up and down for a ball.
    ++eachBallColorCount[KindOfBall(ball)];
    lastTimeBallDropped = TheWorld().clock.now;
    ShowFor(2, *_waterEffect, ball.Position());

    const Vec2 goal = _gameCamera->Position().xy() + Vec2(0, random.Float(-5, 5));
    Body& body = *ball.Get<Body>();
    // A ball from the pool may still have the speed of its last use, which would bend the push.
    body.velocity = {};
    body.Push((goal - ball.Position().xy()).Normalized() * RastelFramework::Random(_initializeSpeed));
}

void ControllerHungryHippos::PushABall() {
    if (_balls.empty() || std::ssize(_balls) < minimumBallCountNeededForRandomSpeedsToStart) return;
    const double now = TheWorld().clock.now;
    // The more balls, the shorter the wait: a tempo of 6 means two seconds with three balls and
    // one with six.
    if (now <= lastTimeForceAddedToBalls + _randomSpeedAddTempo / float(_balls.size())) return;
    lastTimeForceAddedToBalls = now;

    Body& body = *RastelFramework::RandomElemento(_balls)->Get<Body>();
    const float speed = body.velocity.Length();
    if (speed >= _speedLimit) return;
    Random& random = TheWorld().random;
    // A ball that hardly moves has no direction to keep and gets a random one. That isn't
    // normalised, so its push varies in strength.
    const Vec2 way =
        speed > 0.1f ? body.velocity.Normalized() : Vec2{random.Float(-1, 1), random.Float(-1, 1)};
    body.Push(way * _randomSpeedAddToBalls);
}

void ControllerHungryHippos::DestroyBall(Collider& collision) {
    Object& ball = collision.object;
    std::erase(_balls, Ref<Object>(ball));
    --eachBallColorCount[KindOfBall(ball)];
    // Only switched off, so that the pool can hand it out again.
    ball.SetActive(false);
}

} // namespace Ostrevan::Brisolas::HungryHippos
