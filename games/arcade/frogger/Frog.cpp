/*
 * Takes one frog from a press to its landing, then on to a goal or back home. JumpRoutine hops
 * through HopTo, which lets go of what carries the frog, flies it for a fixed time and has
 * PlatformLateCheck find what lies beneath: footing to ride, a hazard, a goal leaf, or nothing,
 * which counts as water. Mishaps go through FrogDeath and goals short of a win through
 * NextFrogSequence; both end in ResetFrog. The state field decides which presses count, whether
 * the frog can be hurt and whether a reset has a hop to cut short.
 */
#include "games/arcade/frogger/Frog.h"

#include "frames/ParticlePlayerWinner.h"
#include "games/arcade/frogger/ControllerFrogger.h"
#include "games/arcade/frogger/FrogLook.h"
#include "runtime/base/Text.h"

namespace Ostrevan::Brisolas::Frogger {

DESCRIBE(LeafFrogger, Component) { FIELDS(winEffect, jumpEffect, transizione); }

// Adds the burst in the player's colour to the effect that the home leaf shows alone when a frog
// returns.
void LeafFrogger::PlayWinEffect(Player player) {
    ParticleSystemExtension::PlayWithPlayerColor(*winEffect, player);
    PlayEffect();
}

void LeafFrogger::PlayEffect() {
    jumpEffect->Play();
    transizione->Appari();
}

DESCRIBE(Frog, Component) {
    FIELDS(respawnPosition, restartPlayerPosition, playerParentObject, frogLookTarget, defaultRespawnLeaf,
           waterParticle, frogMouth, animator, frogCollider, look, player, minDistanceBetweenFrogLeaf,
           frogTurnSpeed, jumpAnimationCurve, jumpSpeed, respawnSpeed, maxJumpDistance,
           platformLateCheckLayers, lateDetectionCubeSize, leafGoal);
    FIELDS(scorePointSound, carDeathSound, waterDeathSound, crocodileDeathSound, stompDeathSound,
           defaultDeathSound, jumpSound);
    NOT_EMPTY(frogSprites);
    OPERATIONS(OnPress);
    type.Needs<SortingGroup>();
}

void Frog::OnStarted() {
    if (!GameView::instance->IsPlayerPlaying(player)) return object.Destroy();
    for (const Ref<SpriteRenderer>& sprite : frogSprites) sprite->color = PlayerMethods::GetColor(player);
    raycastDistance = (frogMouth->Position() - object.Position()).Length();
    // Rotation and look target are noted before anything turns the frog; aiming, hopping and
    // resets all go back to these values.
    originalRotation = object.Rotation();
    originalLookAtPosition = frogLookTarget->LocalPosition();
    // A hop of 0.2 seconds gives speed 5, at which one second of animation fits the hop.
    jumpAnimatorSpeed = 1 / jumpSpeed;
    defaultSpriteOrder_ = object.Get<SortingGroup>()->order;
}

void Frog::OnFrame() {
    const ControllerFrogger& match = TheMatch();
    // Tests the sides only. FrogDeath ignores a frog that has scored or is returning, so the
    // flight home can't end here.
    if (match.KillPlayerOffscreen() && !match.IsObjectInsideGameAreaOnlySides(object.Position()))
        FrogDeath(object.Position(), DeathCause::Border);
    if (match.enablePerfectJumps && !leafGoal.empty()) AimAtLeaf();
}

// Runs each frame, so isPerfectJump tells whether a press right now would go to the nearest leaf
// instead of straight ahead. The flag drops during the jump animation, and the frog turns back to
// its original rotation.
void Frog::AimAtLeaf() {
    const auto wayTo = [&](const Ref<Object>& leaf) { return leaf->Position() - object.Position(); };
    goalObjectToLook = std::ranges::min(leafGoal, {}, [&](const auto& leaf) { return wayTo(leaf).Length(); });
    const Vec2 way = wayTo(goalObjectToLook).xy();
    const bool isOnLeaf = way.Length() < 0.001f; // or it would turn towards a rounding error
    isPerfectJump = !isOnLeaf && way.Length() <= minDistanceBetweenFrogLeaf && !IsJumpAnimationPlaying();
    if (!isPerfectJump) frogLookTarget->SetLocalPosition(originalLookAtPosition);
    // Covers a share of the remaining turn each frame: at speed 20 and 60 frames a second, a third
    // of it.
    object.SetRotation(Slerp(object.Rotation(), isPerfectJump ? Quat::UpAlong(way) : originalRotation,
                             TheWorld().clock.delta * frogTurnSpeed));
}

// ---- Hopping ----

void Frog::OnPress() {
    if (!TheMatch().canTap() || !object.IsActive()) return;
    if (state == State::Sitting)
        hop_ = Run(JumpRoutine(1));
    else if (state == State::Hopping && !isBot)
        jumpBuffered = true;
}

void Frog::FrogJump() {
    AudioManagerExtensionMethod::Play(jumpSound,
                                      {.pitch = TheWorld().random.Float(0.8f, 1.2f), .randomPitch = 0.05f});
    animator->SetTrigger("Salta");
    animator->speed = jumpAnimatorSpeed;
    // In the air nothing can run into the frog. Whoever ends the flight has to switch the collider
    // on again, as JumpRoutine and ResetFrog do.
    frogCollider->SetEnabled(false);
}

// With a hop of 1, a RED frog at y = -3 gets y = -2 for direction 1 and y = -4 for direction -1.
Vec3 Frog::GetNewJumpPosition(int direction) const {
    const int ahead = player == Player::RED || player == Player::YELLOW ? 1 : -1;
    return object.Position() + Vec3(0, maxJumpDistance * float(ahead * direction), 0);
}

// One hop, and a second for a press that was kept in reserve. After a mishap that one leaves from home.
Routine Frog::JumpRoutine(int direction) {
    // Straightens a turn that AimAtLeaf hasn't finished, so that the frog faces the way it hops.
    if (!isPerfectJump) object.SetRotation(originalRotation);
    const bool isAimed = isPerfectJump && goalObjectToLook;
    co_await HopTo(isAimed ? goalObjectToLook->Position() : GetNewJumpPosition(direction));
    // The target is worked out only now, from where the first hop ended. The flag stays up until
    // this hop is over, so presses made during it are dropped and no third hop follows.
    if (jumpBuffered) co_await HopTo(GetNewJumpPosition(direction));
    jumpBuffered = false;
    frogCollider->SetEnabled(true);
    animator->speed = 1;
    animator->SetTrigger("Atterra");
}

Routine Frog::HopTo(Vec3 target) {
    state = State::Hopping;
    FrogJump();
    // Let go before the flight, or the log would carry its child along while the tween moves it.
    if (isOnPlatform()) DetachFrog(isPerfectJump);
    co_await FlyTo(target, &jumpAnimationCurve);
    // Must precede the landing check. That may set Scored, which this would overwrite, or lead to
    // ResetFrog, which on Hopping would cancel a tween already gone and stop the very routine that
    // runs here.
    state = State::Sitting;
    if (!PlatformLateCheck()) FrogDeath(object.Position(), DeathCause::Water);
}

// The wait counts steps, as cars drive, so that a hop takes as long at any frame rate. The tween may be a
// frame behind it: ending that here lands the frog exactly in its lane, and leaves nothing that would drag it
// off its log.
Routine Frog::FlyTo(Vec3 target, const Curve* curve) {
    tweenJump = RastelTween::Muovi(object, target, jumpSpeed)->SetCurvaAnimazione(*curve);
    const float step = TheWorld().clock.physicsStep;
    // Comparing with half a step keeps rounding errors from adding a wait: 0.2 seconds at a step
    // of 0.02 makes ten waits, even if a tiny remainder is left.
    for (float left = jumpSpeed; left > step / 2; left -= step) co_await NextPhysicsStep();
    std::exchange(tweenJump, nullptr)->Cancella(false);
    object.SetPosition(target);
}

// ---- Landing ----

bool Frog::PlatformLateCheck() {
    const Vec3 here = object.Position();
    const auto distance = [&](const Collider* collider) {
        return (collider->object.Position() - here).Length();
    };
    const Collider* nearest = nullptr;
    for (const Collider* found :
         physics->InBox(here.xy(), lateDetectionCubeSize, 0, {platformLateCheckLayers, &object})) {
        // A frog underneath is stomped and never counts as footing. The search goes on for what
        // lies below it.
        if (Frog* const other = found->object.Get<Frog>())
            other->FrogDeath(other->object.Position(), DeathCause::Stomp);
        else if (!nearest || distance(found) < distance(nearest))
            nearest = found;
    }
    if (!nearest) return false;

    const std::string& tag = nearest->object.tag;
    if (tag == Tags::Platform || tag == Tags::Grass || tag == Tags::Ground) {
        AttachFrog(nearest->object);
        look->Land();
    } else if (tag == Tags::Hazard) {
        HandleObstacleCollision(*nearest);
    } else if (tag == Tags::Goal) {
        JumpOnGoalRoutine(*nearest);
    } else {
        FailOnUnknownFooting();
    }
    return true;
}

// The effect is placed at the obstacle, not at the frog. A hazard that is neither a known object
// nor a water lane ends as Empty, with the default sound.
void Frog::HandleObstacleCollision(const Collider& obstacle) {
    using enum IdentifierFrogger::TypeOfObject;
    DeathCause cause = DeathCause::Empty;
    if (const auto identifier = obstacle.object.Get<IdentifierFrogger>()) {
        // Logs and turtles are footing, so one tagged as a hazard is a mistake in the track.
        if (identifier->MatchType(LOG) || identifier->MatchType(TURTLE))
            throw std::logic_error("No object was found");
        cause = identifier->MatchType(CROCODILE) ? DeathCause::Crocodile : DeathCause::Car;
    } else if (const auto lane = obstacle.object.Get<LaneIdentifier>()) {
        if (lane->GetLaneType() == LaneIdentifier::LaneType::WATER) cause = DeathCause::Water;
    }
    FrogDeath(obstacle.object.Position(), cause);
}

// Call it only when PlatformLateCheck has just found something, since under[0] needs a collider in
// the box.
void Frog::FailOnUnknownFooting() const {
    Log::Error(Format("Error at Track({0}) at position: {1}! isOnPlatform was {2}.",
                      TheMatch().EnabledTrack().name, PlaceAsText(object), isOnPlatform()));
    const auto under =
        physics->InBox(object.Position().xy(), lateDetectionCubeSize, 0, platformLateCheckLayers);
    Log::Error(Format("There was a {0} under the frog. Collider was enabled? {1}", under[0]->object.name,
                      under[0]->IsEnabled()));
    if (platformObject) Log::Error("My platform was " + platformObject->name + ".");
    throw std::logic_error("Could not find tag/object to jump");
}

void Frog::OnCollisionBegan(const Contact& contact) {
    // Hops switch the collider off, so this concerns a frog that sits, or one on a goal leaf,
    // which FrogDeath spares.
    if (contact.other.object.tag == Tags::Hazard) FrogDeath(object.Position(), DeathCause::Car);
}

// ---- Riding ----

void Frog::AttachFrog(Object& holder) {
    object.SetParent(&holder);
    platformObject = holder;
    // Empty on still ground. Where it is set, the holder keeps track of its frog, and DetachFrog
    // must undo that.
    movingPlatformObject = MovingObjectFrogger::Of(holder);
    if (movingPlatformObject) movingPlatformObject->AttachFrog(*this);
}

void Frog::DetachFrog(bool isAiming) {
    object.SetParent(startParentObject());
    platformObject = nullptr;
    if (movingPlatformObject) movingPlatformObject->RemoveFrog(*this);
    movingPlatformObject = nullptr;
    if (isAiming) object.SetRotation(originalRotation);
}

// ---- Mishaps ----

void Frog::FrogDeath(Vec3 position, DeathCause cause) {
    // Scored and returning frogs are spared. The rest runs through without waiting, so the effect
    // and sound have to start before ResetFrog moves the frog home.
    if (isBlocked()) return;
    TheMatch().BlockPlayerButton(player);
    animator->speed = 1;
    frogLookTarget->SetLocalPosition(originalLookAtPosition);

    PlayDeathEffect(position, cause);
    AudioManagerExtensionMethod::Play(DeathSound(cause));
    look->Suffer(cause);
    SetPresent(false);
    ResetFrog();
}

void Frog::PlayDeathEffect(Vec3 position, DeathCause cause) {
    // Relies on Car being the first cause and Empty the last; a cause added outside that range
    // would throw.
    if (cause < DeathCause::Car || cause > DeathCause::Empty)
        throw std::invalid_argument("Invalid Death Cause..");
    if (cause == DeathCause::Water) {
        waterParticle->At(position).Play();
    } else if (VFXManager::IsCreato()) {
        VFXManager::Instance()->Esplosione(TipoImpatto::Radiale, position, {0, 0, 1}, {0, 1, 0}, {0, 0, 0, 1},
                                           0.2f, 100);
    }
}

const SoundRef& Frog::DeathSound(DeathCause cause) const {
    switch (cause) {
    case DeathCause::Car:
        return carDeathSound;
    // Leaving by the border sounds like drowning, though it shows the explosion rather than the
    // splash.
    case DeathCause::Water:
    case DeathCause::Border:
        return waterDeathSound;
    case DeathCause::Crocodile:
        return crocodileDeathSound;
    case DeathCause::Stomp:
        return stompDeathSound;
    case DeathCause::Empty:
        return defaultDeathSound;
    }
    throw std::invalid_argument("Invalid death cause.");
}

void Frog::SetPresent(bool isPresent) {
    for (const Ref<SpriteRenderer>& sprite : frogSprites) sprite->SetEnabled(isPresent);
    frogCollider->SetEnabled(isPresent);
}

void Frog::ResetFrog() {
    // A bad landing arrives here as Sitting, so its routine goes on and a press in reserve still
    // hops from home. Without the stop, a hop cut short would go on to put the frog at its old
    // target.
    if (state == State::Hopping) { // the border has ended a hop in the air
        std::exchange(tweenJump, nullptr)->Cancella();
        hop_.Stop();
        jumpBuffered = false;
    }
    state = State::Sitting;
    isPerfectJump = false;
    ResetFrogAnimator();
    DetachFrog(true);
    object.SetPosition(respawnPosition->Position());
    SetPresent(true);
    if (isBot) TheMatch().RestartBot();
    defaultRespawnLeaf->PlayEffect();
    // Last, so that the button works again only when the frog is in place.
    TheMatch().ActivatePlayerButton(player);
}

// ---- The goal and the way home ----

void Frog::JumpOnGoalRoutine(const Collider& leaf) {
    // From here on presses and mishaps are ignored. Clearing the reserve keeps JumpRoutine from
    // hopping straight off the leaf.
    state = State::Scored;
    jumpBuffered = false;
    TheMatch().BlockPlayerButton(player);
    const bool isWon = TheMatch().IncreasePlayerScore(player);
    leaf.object.Get<LeafFrogger>()->PlayWinEffect(player);
    look->Cheer();
    // After the winning goal no return is started, so the frog stays on its leaf with its button
    // off.
    if (isWon) return;
    AudioManagerExtensionMethod::Play(scorePointSound);
    Run(NextFrogSequence());
}

// Out over the far edge, and in again over its own.
Routine Frog::NextFrogSequence() {
    co_await Seconds(respawnSpeed);
    state = State::Returning;
    FrogJump();
    const bool leavesAtTop = player == Player::RED || player == Player::YELLOW || player == Player::RED2;
    const Vec2 away(float(TheWorld().random.Int(-5, 5)), leavesAtTop ? 10 : -10);
    object.SetRotation(Quat::UpAlong(away - object.Position().xy()));
    // Takes as long as a single hop, however far away the point is.
    co_await FlyTo(away, &CurvaAnimazione::Lineare());

    object.SetPosition(restartPlayerPosition->Position());
    FrogJump();
    co_await FlyTo(respawnPosition->Position(), &CurvaAnimazione::Lineare());
    // Neither flight checks its landing; this puts the frog on its start, turns it straight, and
    // gives back collider and button.
    ResetFrog();
}

// ---- The animator and the drawing order ----

void Frog::ResetFrogAnimator() {
    animator->speed = 1;
    animator->ResetTrigger("Atterra");
    animator->ResetTrigger("Salta");
}

bool Frog::IsJumpAnimationPlaying() const {
    // Tied to the animation's name: if that changes, AimAtLeaf would go on aiming in the middle of
    // a hop.
    return animator->Current().name == "FrogJump" && animator->Time() < 1;
}

// Sets the order outright, one above the number given: 4 makes 5, however often it is called.
void Frog::IncreaseSpriteOrder(int order) { object.Get<SortingGroup>()->order = order + 1; }

void Frog::RestoreSpriteOrder() { object.Get<SortingGroup>()->order = defaultSpriteOrder_; }

} // namespace Ostrevan::Brisolas::Frogger
