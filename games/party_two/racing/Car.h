// A car seen from above. It is pushed where its driver's thumb points, while its nose only follows, so that
// it slides through bends; how much it slides is the drag of what it drives on (Region.h).
#pragma once

#include "games/common/Game.h"

class SoundSource;
class TrailRenderer;

namespace Ostrevan::Brisolas::Racing {

class RacingController;
class RegionManager;

class Car : public Component {
public:
    // ---- Set in the template ----
    Giocatore player = Giocatore::ROSSO;
    Ref<Body> myBody;
    Ref<RegionManager> regionManager;
    float maxSpeed = 0, acceleration = 0;
    float rotationSpeed = 0; // the share of a turn that the nose makes in a second
    float defaultMovingDrag = 0, defaultStoppedDrag = 0;
    Color myColor;
    // Exhaust on the track, dirt on grass, spray and ripples in water; so many a second for each unit of
    // speed.
    Ref<Particles> particleEngine, particleGrass, particleWater, particleRipples, particleLap;
    float engineMultipler = 0, grassMultiplier = 0, waterMultiplier = 0, ripplesMultiplier = 0;
    std::vector<Ref<TrailRenderer>> trails; // all in the colours of the first
    float timeToChanceColor = 0;            // seconds in which they take on another colour
    Ref<SoundSource> motorSource1, motorSource2;
    float maxVolumeSource1 = 0, maxVolumeSource2 = 0;
    Vec2 pitchRangeSource1, pitchRangeSource2; // standing, and at full speed
    float waterSoundMultiplier = 0;
    float timeToMove = 0.3f; // the computer's car reacts so late to the start

    // ---- The race so far ----
    Ref<RacingController> controller;
    bool isBot = false;
    int checkpointCount = 0, waypointCount = 0;
    std::vector<int> checkpointRecord; // the checkpoints of the whole race, in order
    int checkpointIndex = 0;           // the place in it of the next one
    int currentWaypoint = 0;
    Ref<Object> waypointToFollow;

    Player Seat() const { return GiocatoreMethods::ToPlayer(player); }
    void Setup(int checkpointCount, int waypointCount, int lapsCount, Vec2 initialPosition);
    void SetupBot(int checkpointCount, int waypointCount, int lapsCount, Vec2 initialPosition, float maxSpeed,
                  float acceleration);
    // The checkpoints passed, and a part of one by how near the next is. 0 for who takes no part.
    float Progress() const;
    void ReachCheckpoint(int checkpointInContact);
    void TryGameOver();

    void ChangeTrailColor(Color startColor, Color endColor);
    void EnterWater();

    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    struct TrailColors {
        Color start, end;
    };

    void CompleteLap();
    Vec2 Steering() const;
    void TurnNose(Vec2 direction, float seconds);
    void Accelerate(Vec2 direction);
    void FollowWaypoints();
    void SoundMotors();
    void ColorTrails();
    void RaiseDust();
    Routine Splash();

    TrailColors TrailsNow() const;
    TrailColors original_, previous_, current_;
    float changeColorTimer = 1; // 0 to 1 while the trails change their colour
    bool isInWater = false;     // the splashing goes on
    bool hasPassedLastCheckpoint_ = false;
};

} // namespace Ostrevan::Brisolas::Racing
