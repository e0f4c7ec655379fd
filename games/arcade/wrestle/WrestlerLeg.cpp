/*
 * Turns a wish to jump into an impulse on the knee. Ground checks broadcast touches with their
 * seat, and each leg counts those of its own seat to know whether it stands. The physics step
 * takes up the wish, and Jump weakens it if any leg jumped shortly before.
 */
#include "games/arcade/wrestle/WrestlerLeg.h"

#include "games/arcade/wrestle/WrestleController.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(WrestlerLeg, Subscriber) { FIELDS(kneeRigidbody2D, footTransform, myPlayer); }

void WrestlerLeg::OnEnabled() {
    Subscribe(*WrestlerGroundCheck::OnGroundCheck, {this, &WrestlerLeg::OnGroudCheck});
}

void WrestlerLeg::OnStarted() {
    const bool isTeamMatch = GameView::instance->playingTeamMatch();
    const Vec2 multipliers = Settings().simultaneousJumpMultiplier;
    doubleJumpMultiplier = isTeamMatch ? multipliers.y : multipliers.x;
    // The start counts as a jump, so one made right after it is weakened too.
    lastJumpTime = TheWorld().clock.now;
    direction = PlayerMethods::Normalize(myPlayer) == Player::RED ? 1 : -1;
    HandleJumpForce(isTeamMatch);
}

void WrestlerLeg::HandleJumpForce(bool isTeamMatch) { jumpForce = Settings().JumpForce(isTeamMatch); }

void WrestlerLeg::OnGroudCheck(bool isTouching, Player player) {
    if (player != myPlayer) return;
    // The foot can touch several colliders: two entries and one exit leave 1, still grounded. The
    // floor of 0 absorbs an exit without an entry.
    groundedCount = std::max(groundedCount + (isTouching ? 1 : -1), 0);
    isGrounded = groundedCount > 0;
    if (isTouching) isJumping = false;
}

void WrestlerLeg::OnPhysicsStep() {
    constexpr double latestTakeOff = 0.3;
    // A jump at 10.0 that leaves the foot down is given up after 10.3. No new landing would come
    // to clear the flag, and the leg would stay blocked.
    if (isGrounded && TheWorld().clock.now - jumpTime > latestTakeOff) isJumping = false;
    // During a jump the wish is kept. Otherwise it is used up below, even if Jump finds the foot
    // in the air and does nothing.
    if (!tryJumping || isJumping) return;
    Jump();
    tryJumping = false;
}

void WrestlerLeg::Jump() {
    if (!isGrounded) return;
    isJumping = true;
    const WrestleSettings& settings = Settings();
    const double now = TheWorld().clock.now;
    // With a cooldown of 0.5 and a last jump at 10.0, a jump at 10.2 gets the multiplier and one
    // at 10.6 full force. The shared time must be read before the next line overwrites it.
    const float share = now - settings.maxJumpMinCooldown > *lastJumpTime ? 1 : doubleJumpMultiplier;
    lastJumpTime = jumpTime = now;

    // Whole radians point the foot anywhere, so no two jumps are equally high.
    const float ahead = footTransform->Right().x * direction;
    const Vec2 up =
        WrestleController::Rotate(footTransform->Up().xy(), float(TheWorld().random.Int(-20, 20)));
    // The forward part was read before this turn, so it follows the foot's old pose.
    footTransform->SetRotation(Quat::UpAlong(up));

    // The floor keeps a foot that points down from pulling the jump down: an up.y of -0.8 counts
    // as 0.3. With a positional force of 10, a jump force of 5 and a share of 0.5, the upward
    // impulse is (3 + 5) * 0.5 = 4.
    const Vec2 impulse =
        (Vec2(ahead, std::max(up.y, 0.3f)) * settings.positionalJumpForce + Vec2(0, jumpForce)) * share;
    kneeRigidbody2D->Kick(impulse);
    OnJump.Invoke(impulse.y);
    settings.breathSoundOnJump.Play();
}

DESCRIBE(WrestlerGroundCheck, Component) { FIELDS(groundMask); }

void WrestlerGroundCheck::Report(const Contact& contact, bool isTouching) const {
    if (groundMask.Has(contact.other.object.Layer())) OnGroundCheck->Invoke(isTouching, myPlayer);
}

} // namespace Ostrevan::Brisolas::Wrestle
