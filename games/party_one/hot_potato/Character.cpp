/*
 * Runs one figure's part in the passing: it faces the potato, catches it, turns with it and lets
 * it go. CatchBall takes the potato out of physics and writes the shared turn state of
 * HotPotatoController; ThrowBall hands it back to physics. Taps, the computer's aim and the
 * turning limit all end in ThrowBall, whose guard decides whether the throw counts.
 */
#include "games/party_one/hot_potato/Character.h"

#include "frames/seats/GameButtonView.h"
#include "games/party_one/hot_potato/HotPotatoController.h"
#include "runtime/drive/Journal.h"

namespace Ostrevan::Brisolas::HotPotato {

DESCRIBE(Character, Component) {
    FIELDS(ballPivot, circleCollider, button, armsActive, armsInactive, aim, reach, figure, color,
           aimingEulerAngle);
}

// The controller sets its instance in OnCreated, so this must not be called before that.
static HotPotatoController& Rules() { return **HotPotatoController::instance; }

void Character::OnStarted() {
    maxRotation = Rules().GetMaxAngle();
    isCPU = GameView::instance->IsPlayerBot(GiocatoreMethods::ToPlayer(color));
    // Taps arrive whoever holds the potato; ThrowBall ignores those of the others.
    button->object.Get<GameButtonView>()->onTap.Add([this](Player) { ThrowBall(); });
}

// Both ends are kept: 360 stays 360, while -10 becomes 350 and 370 becomes 10.
float Character::ClampAngle(float angle) {
    while (angle < 0) angle += 360;
    while (angle > 360) angle -= 360;
    return angle;
}

void Character::Feel(Face::Mood mood) {
    figure->face->mood = mood;
    figure->isDizzy = mood == Face::Mood::Pout;
}

void Character::OnFrame() {
    // Up points away from the potato, so that the front, which is down, faces it.
    if (!hasBall)
        return object.SetRotation(Quat::UpAlong(object.Position().xy() - Rules().GetBallPosition()));
    const float step = isFirst ? 0 : rotationSpeed * TheWorld().clock.delta;
    totalRotated += step;
    // The opener's step is zero, so its total never grows towards the limit.
    if (totalRotated >= maxRotation) return LoseBall();
    const float angle = ClampAngle(object.Euler().z - step);
    object.SetEuler({0, 0, angle});
    // The computer throws at the angle that it would have had in frames of a sixtieth of a second, so that it
    // is as quick and as good at every frame rate.
    const float more = rotationSpeed * (TheWorld().clock.delta - 1 / 60.0f) / 2;
    // The window is at least as wide as a step, so no angle slips between two frames. At 360
    // degrees a second and 30 frames, the step is 12, the shift 3 and the window 6 to either side;
    // at 60 frames they are 6, 0 and 3.
    if (isCPU && std::abs(DeltaAngle(angle + more, botThrowAngle.z)) < std::max(3 + more, step / 2)) {
        object.SetEuler({0, 0, angle + more});
        ThrowBall();
    }
}

// ---- Catching ----

void Character::CatchBall(Object& ball, bool first) {
    HotPotatoController& rules = Rules();
    isFirst = first;
    hasBall = true;
    rotationSpeed = rules.GetRotationSpeed();
    totalRotated = 0;
    maxRotation = rules.GetMaxAngle();
    // Comes after hasBall is set, since SetColliderState picks the arms by it.
    rules.UpdateColliders(*this);

    rules.ballBody->SetEnabled(false); // so that it follows the hands in every frame
    // Until now it was seen one step behind its true place, and would leap there.
    ball.SetPosition(ball.Position() - rules.ballBody->velocity * TheWorld().clock.physicsStep);
    // Must follow the line above, which still needs the velocity.
    rules.ballBody->Stop();
    ball.SetParent(ballPivot.Get());
    ball.SetLocalRotation({});
    if (first)
        ball.SetLocalPosition({});
    else
        RastelTween::Muovi(ball, Vec3(), 0.06f)->SetLocalCoordinate(); // on into the mitts

    // The holder stays the same through the flight, until the next catch, so that the end of a
    // round knows who threw.
    rules.holder = rules.turn = color;
    journal->Note("turn", {{"player", NameOf(GiocatoreMethods::ToPlayer(color))}});
    rules.UpdateButtons();
    // Restarts the distance check at the catcher; otherwise it would go on measuring from the
    // previous thrower.
    rules.SetLastThrowPosition(object.Position().xy());
    if (first)
        object.SetEuler(aimingEulerAngle);
    else
        rules.PlayCatchSound();
    if (isCPU) ChooseBotAngle();

    rules.ballLook->Heat(first ? 0 : rotationSpeed);
    aim->SetActive(true);
    RastelTween::Punch(figure->object, {1.15f, 0.85f, 1}, 0.2f);
    Feel(Face::Mood::Strain);
}

// Within ten degrees a throw is caught.
void Character::ChooseBotAngle() {
    Random& random = TheWorld().random;
    const bool hits = random.Chance(Rules().GetBotScoreChance(rotationSpeed));
    // A miss is 10 to 30 degrees off, to either side with equal chance.
    const float offset = hits                  ? random.Float(-10, 10)
                         : random.Chance(0.5f) ? random.Float(-30, -10)
                                               : random.Float(10, 30);
    botThrowAngle = aimingEulerAngle + Vec3(0, 0, offset);
}

void Character::SetColliderState(bool on) {
    circleCollider->SetEnabled(on);
    reach->SetActive(on);
    armsActive->SetActive(hasBall || on);
    armsInactive->SetActive(!hasBall && !on);
}

// ---- Throwing ----

void Character::LoseBall() {
    // If ThrowBall refuses, the holder gets a whole new allowance of turning instead of trying
    // again in the next frame.
    totalRotated = 0;
    ThrowBall();
}

void Character::ThrowBall() {
    HotPotatoController& rules = Rules();
    if (!hasBall || !rules.canTap || !object.IsActiveSelf()) return;
    rules.PlayThrowSound();
    // The tween of a catch may still be running, and would pull the potato back after its release.
    RastelTween::Cancella(rules.ball);
    rules.SetBallParent();
    // Must come before isFirst is cleared below; the pace of the round counts from this throw.
    if (isFirst) rules.ResetRoundTime();
    rules.ballBody->SetEnabled(true);
    rules.ballBody->velocity = ThrowDirection() * rules.GetThrowSpeed();
    rules.ballBody->angularVelocity = 600;
    rules.SetLastThrowPosition(object.Position().xy());
    hasBall = isFirst = false;

    aim->SetActive(false);
    Feel(Face::Mood::Calm);
}

Vec2 Character::ThrowDirection() const {
    const HotPotatoController& rules = Rules();
    const bool isHelped = color == Giocatore::RED || (color == Giocatore::BLUE && !isCPU);
    // The thrower must belong to the ring, or there is no next one to aim at.
    const Vec2 toNext =
        (rules.GetNextCharacter(*this)->object.Position().xy() - rules.GetBallPosition()).Normalized();
    return isHelped && std::abs(SignedAngle(Front(), toNext)) <= rules.GetAngleSnap() ? toNext : Front();
}

} // namespace Ostrevan::Brisolas::HotPotato
