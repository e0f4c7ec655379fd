/*
 * Runs one computer shot as a coroutine spread over frames: it pulls the arrow, steers by writing
 * the controller's touch direction, and releases. Init has to come first, since each step goes
 * through the controller it stores.
 */
#include "games/board/archery2/Archery2Bot.h"

#include "games/board/archery2/ControllerArchery2.h"

namespace Ostrevan::NPlayers::Archery2 {

DESCRIBE(Archery2Bot, Component) { FIELDS(_delayToTouch, _delayToShoot, _variance, _precision); }

void Archery2Bot::Init(ControllerArchery2& controller) { _controller = controller; }

Vec3 Archery2Bot::Landing() const { return *_controller->AimPosition() + _controller->WindDirection(); }

// The aim point is gone when the time limit has fired the shot.
Routine Archery2Bot::PlayShot() {
    co_await Seconds(_delayToTouch);
    ControllerArchery2& game = *_controller;
    game.PullArrow();

    Random& random = TheWorld().random;
    const float stray = random.Float(0.1f, 1) * game.difficultyCalculatedInverse() * _variance;
    const Vec3 goal = game.GetTargetPoint(random.OnUnitCircle() * stray);
    const float randomA = random.Float(0.9f, 1.3f), randomB = random.Float(0.9f, 1.3f);

    // Both have to be over, the wandering time and the aim's own delay, because a release before
    // that delay would only undo the draw.
    for (float time = 0; time < _delayToShoot || !game.Aim().IsDelayCompleted();) {
        const Vec3 wobble = game.LissajousCurve(time, randomA, randomB) * (std::sin(time) + 0.5f);
        game.TouchDirection() = (goal + wobble - Landing()) * 0.5f;
        time += TheWorld().clock.delta;
        co_await EndOfFrame();
        // Landing reads the aim point, so after each wait it must be checked before the next step
        // steers by it.
        if (!game.AimPosition()) co_return;
    }

    while (game.AimPosition() && game.IsBotShooting()) {
        if (Distance(Landing().xy(), goal.xy()) <= _precision) {
            game.ReleaseArrow();
            co_return;
        }
        game.TouchDirection() = (goal - Landing()) * 2;
        co_await EndOfFrame();
    }
}

} // namespace Ostrevan::NPlayers::Archery2
