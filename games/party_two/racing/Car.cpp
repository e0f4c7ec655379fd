/*
 * Moves one racing car, steered by a joystick or by the computer along waypoints, and keeps its
 * place in the race. Setup must come first, since it stores the controller and builds the list of
 * checkpoints that ReachCheckpoint walks through. Speed changes in the physics step, while motor
 * sound, trails and dust follow from speed and ground once a frame. The controller's canTap gates
 * both: while it is false, the car only rolls out and its motors fade.
 */
#include "games/party_two/racing/Car.h"

#include "games/party_two/racing/RacingController.h"
#include "games/party_two/racing/Region.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::Racing {

DESCRIBE(Car, Component) {
    FIELDS(myBody, player, regionManager, maxSpeed, acceleration, rotationSpeed, defaultMovingDrag,
           defaultStoppedDrag, myColor);
    FIELDS(particleEngine, particleGrass, particleWater, particleRipples, particleLap, engineMultipler,
           grassMultiplier, waterMultiplier, ripplesMultiplier, timeToChanceColor);
    FIELDS(motorSource1, motorSource2, maxVolumeSource1, maxVolumeSource2, pitchRangeSource1,
           pitchRangeSource2, waterSoundMultiplier, timeToMove);
    NOT_EMPTY(trails);
}

// A push on the joystick that counts.
static constexpr float LEAST_PUSH = 0.01f;

// ---- Before the race ----

void Car::Setup(int checkpoints, int waypoints, int lapsCount, Vec2 initialPosition) {
    controller = *RacingController::instance;
    checkpointCount = checkpoints;
    waypointCount = waypoints;
    checkpointIndex = 0;
    hasPassedLastCheckpoint_ = false;
    checkpointRecord.clear();
    // With 3 checkpoints and 2 laps this gives 0 1 2 0 1 2, and the closing 0 comes after the
    // loop. Index 0 is then the crossing at the start and index 6 the finish.
    for (int i = 0; i < checkpoints * lapsCount; ++i) checkpointRecord.push_back(i % checkpoints);
    checkpointRecord.push_back(0);

    object.SetPosition(initialPosition);
    // Cuts each gradient down to its two ends, the keys that ColorTrails writes to.
    for (const Ref<TrailRenderer>& trail : trails)
        trail->colors = Gradient(trail->colors.First(), trail->colors.Last());
    original_ = previous_ = current_ = TrailsNow();
    for (const Ref<Particles>& effect : {particleEngine, particleGrass, particleWater, particleRipples})
        effect->rate = 0;
    currentWaypoint = 1;
    waypointToFollow = controller->GetWaypoint(currentWaypoint);
}

void Car::SetupBot(int checkpoints, int waypoints, int lapsCount, Vec2 initialPosition, float speed,
                   float push) {
    Setup(checkpoints, waypoints, lapsCount, initialPosition);
    isBot = true;
    maxSpeed = speed;
    acceleration = push;
}

// ---- Progress ----

float Car::Progress() const {
    if (checkpointRecord.empty()) return 0;
    const Object& next = controller->GetCheckpoint(checkpointRecord[std::size_t(checkpointIndex)])->object;
    // The part is 1 at distance 0 and 0.25 at distance 3. It never exceeds 1, so a car cannot
    // overtake, by nearness alone, one that has already passed that checkpoint.
    return float(checkpointIndex) + 1 / (1 + Distance(object.Position().xy(), next.Position().xy()));
}

void Car::ReachCheckpoint(int checkpointInContact) {
    if (!controller->canTap) return;
    const auto isAt = [&](int index) {
        return index >= 0 && index < int(checkpointRecord.size()) &&
               checkpointRecord[std::size_t(index)] == checkpointInContact;
    };
    const int finish = int(checkpointRecord.size()) - 1;
    // Who was pushed back onto the last checkpoint has finished all the same: no later one makes up for it.
    if (hasPassedLastCheckpoint_ && checkpointIndex == finish - 1 && isAt(finish)) checkpointIndex = finish;
    if (isAt(checkpointIndex)) {
        controller->leader->SetActive(true);
        if (checkpointIndex == finish) {
            // The last lap gets its point here, because the return below skips CompleteLap.
            controller->AumentaPunteggioGiocatore(player);
            TryGameOver();
            return;
        }
        ++checkpointIndex;
        if (checkpointInContact == 0) CompleteLap();
    } else if (isAt(checkpointIndex - 1)) { // went back
        --checkpointIndex;
    } else if (isAt(checkpointIndex + 1)) { // missed one
        // With 1 as the next and 2 touched, the car goes on at 3. If it misses the last one before
        // the finish, the finish becomes the next and has to be touched again.
        checkpointIndex = std::min(checkpointIndex + 2, finish);
    }
    hasPassedLastCheckpoint_ |= checkpointIndex == finish;
}

// Also called at the start, and again after going back over the line: neither is a new lap.
void Car::CompleteLap() {
    const auto passed = checkpointRecord.begin() + checkpointIndex;
    // Counts the zeros passed, less the one at the start. In 0 1 2 0 1 2 0, index 4 means 1 lap.
    // Going back to index 3 and crossing again gives 1 once more, so no second lap is reported.
    const auto laps = std::count(checkpointRecord.begin(), passed, 0) - 1;
    if (controller->GetPunteggioGiocatore(player) == laps) return;
    controller->controller->Punto(player, double(laps));
    AudioManagerExtensionMethod::Play(controller->lapSound);
    particleLap->Play();
}

void Car::TryGameOver() {
    if (controller->gameOver) return; // somebody was faster
    controller->canTap = false;
    controller->FinishGame(*this);
    controller->leader->SetPosition(object.Position()); // it may have marked another car until now
    controller->leader->SetParent(&object);
}

// ---- Driving ----

// Asked of the host, since left-handed players sit elsewhere.
Vec2 Car::Steering() const {
    const Ref<JoystickMobile> joystick = GameView::instance->GetJoystickMobile(Seat());
    return joystick ? joystick->direzione : Vec2();
}

void Car::TurnNose(Vec2 direction, float seconds) {
    const Vec2 nose = object.Up().xy();
    // Blends directions instead of angles, so nothing jumps at the half turn. With rotationSpeed 5
    // and 0.02 s, the nose takes a tenth of the way.
    const Vec2 turned = nose + (direction.Normalized() - nose) * Clamp01(rotationSpeed * seconds);
    // Half way between opposite directions no vector is left to take an angle from, so the nose
    // keeps its heading.
    if (turned.Length() > 1e-3f) object.SetEuler({0, 0, SignedAngle({0, 1}, turned)});
}

void Car::Accelerate(Vec2 direction) {
    const Vec2 velocity = myBody->velocity + direction * (acceleration * TheWorld().clock.physicsStep);
    // The limit scales both parts and so keeps the direction: (6, 8) at maxSpeed 5 becomes (3, 4).
    myBody->velocity = velocity.Length() > maxSpeed ? velocity.Normalized() * maxSpeed : velocity;
}

void Car::OnPhysicsStep() {
    if (!controller->canTap) {
        myBody->drag = regionManager->GetStoppedDrag();
        return;
    }
    if (isBot && timeToMove > 0) return;
    FollowWaypoints(); // in each step, or the computer would take its bends later where frames are longer
    if (isBot) {
        const Vec2 direction = (waypointToFollow->Position() - object.Position()).xy().Normalized();
        myBody->drag = regionManager->GetMovingDrag();
        TurnNose(direction, TheWorld().clock.physicsStep);
        Accelerate(direction);
    } else {
        const Vec2 direction = Steering();
        const bool isPushing = direction.Length() > LEAST_PUSH;
        myBody->drag = isPushing ? regionManager->GetMovingDrag() : regionManager->GetStoppedDrag();
        Accelerate(direction);
    }
}

void Car::OnFrame() {
    const float seconds = TheWorld().clock.delta;
    if (!controller->canTap) {
        for (const Ref<SoundSource>& motor : {motorSource1, motorSource2})
            motor->volume = std::max(0.0f, motor->volume - seconds);
        return;
    }
    if (isBot && timeToMove > 0) {
        // Counts down only while canTap is true; OnPhysicsStep holds the computer's car until the
        // wait is used up.
        timeToMove -= seconds;
        return;
    }
    SoundMotors();
    ColorTrails();
    RaiseDust();
    const Vec2 direction = Steering();
    if (!isBot && direction.Length() > LEAST_PUSH) TurnNose(direction, seconds);
}

// A waypoint is behind as soon as the car is beyond the line across the road there.
void Car::FollowWaypoints() {
    const Vec2 way = (object.Position() - waypointToFollow->Position()).xy().Normalized();
    // Positive only on the side that the waypoint's up points to, so each waypoint has to be
    // turned along the road.
    if (Dot(waypointToFollow->Up().xy(), way) <= 0) return;
    currentWaypoint = (currentWaypoint + 1) % waypointCount;
    waypointToFollow = controller->GetWaypoint(currentWaypoint);
}

// ---- What is heard and seen of it ----

void Car::SoundMotors() {
    const float effort = Clamp01(myBody->velocity.Length() / maxSpeed);
    const auto sound = [&](SoundSource& motor, float maxVolume, Vec2 pitchRange) {
        motor.volume = effort * maxVolume;
        motor.pitch = Lerp(pitchRange.x, pitchRange.y, effort);
    };
    sound(*motorSource1, maxVolumeSource1, pitchRangeSource1);
    sound(*motorSource2, maxVolumeSource2, pitchRangeSource2);
}

Car::TrailColors Car::TrailsNow() const { return {trails[0]->colors.First(), trails[0]->colors.Last()}; }

void Car::ChangeTrailColor(Color startColor, Color endColor) {
    // Starts from the colours on show, which may be half way through a change, so that the new one
    // sets in without a jump.
    previous_ = TrailsNow();
    current_ = {startColor, endColor};
    changeColorTimer = 0;
}

void Car::ColorTrails() {
    const Color start = regionManager->GetTrailColorStart(original_.start);
    if (start != current_.start) ChangeTrailColor(start, regionManager->GetTrailColorEnd(original_.end));
    // Read before the timer moves on, so the first frame still shows the old colours. With
    // timeToChanceColor 0.5, the change is half done after 0.25 s.
    const float t = Clamp01(changeColorTimer);
    changeColorTimer += TheWorld().clock.delta / timeToChanceColor;
    for (const Ref<TrailRenderer>& trail : trails) {
        trail->colors.keys.front().color = Lerp(previous_.start, current_.start, t);
        trail->colors.keys.back().color = Lerp(previous_.end, current_.end, t);
    }
}

void Car::RaiseDust() {
    const float speed = myBody->velocity.Length();
    const RegionType ground = regionManager->GetRegionType();
    const auto raise = [&](Particles& effect, RegionType where, float perSpeed) {
        effect.rate = ground == where ? speed * perSpeed : 0;
    };
    raise(*particleEngine, RegionType::TRACK, engineMultipler);
    raise(*particleGrass, RegionType::GRASS, grassMultiplier);
    raise(*particleWater, RegionType::WATER, waterMultiplier);
    raise(*particleRipples, RegionType::WATER, ripplesMultiplier);
    particleGrass->startColor.keys.front().color = current_.start.WithAlpha(1); // dust of what it drives on
    if (ground == RegionType::WATER) EnterWater();
}

void Car::EnterWater() {
    // RaiseDust calls this in each frame on water; the flag keeps it to one Splash at a time.
    if (isInWater) return;
    isInWater = true;
    Run(Splash());
}

Routine Car::Splash() {
    const float pause = controller->delayBetweenWaters;
    // The ground is looked at only between pauses, so a car that leaves the water and returns
    // within one pause stays in the same loop and adds no extra sound.
    while (regionManager->GetRegionType() == RegionType::WATER) {
        controller->PlayWaterSound(myBody->velocity.Length() * waterSoundMultiplier);
        co_await Seconds(pause);
    }
    isInWater = false;
}

// Cars graze each other all the time, so only a crash is loud.
void Car::OnCollisionBegan(const Contact& contact) {
    // Takes only the speed along the normal: sliding along a side gives 0 and is raised to 0.1,
    // while a head-on hit at maxSpeed gives 1.
    const float speed = std::abs(Dot(contact.velocity, contact.normal));
    controller->PlayCollisionSound(std::clamp(speed / maxSpeed, 0.1f, 1.0f));
}

} // namespace Ostrevan::Brisolas::Racing
