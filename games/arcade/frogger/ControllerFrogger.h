// Busy crossing: each press hops a frog one lane on, over roads and rivers to the lily pads on the far side.
// The controller picks the track, knows the edges of the view, and plays the computer's frog (Bot.cpp), which
// sees the track through small overlap queries only (BotProbes.cpp).
#pragma once

#include "games/arcade/frogger/Frog.h"
#include "games/arcade/frogger/LaneObjects.h"

namespace Ostrevan::Brisolas::Frogger {

class FroggerAudioController;
class TurtleFrogger;

class ControllerFrogger : public LevelController {
public:
    static inline PerWorld<Ref<ControllerFrogger>> Instance; // none once it is destroyed

    // ---- Set in the template ----
    bool killOffScreenPlayer = false;
    Ref<FroggerAudioController> audioController;
    float hardModeSpeedMultiplier = 1.25f;
    std::vector<Ref<Frog>> playerFrogs;
    std::vector<Ref<Object>> trackList, easyTrackList;
    std::vector<Ref<Object>> perfectJumpEnabledTracks; // on these the last hop is aimed at a leaf
    Ref<Bottone> redButton, blueButton, greenButton, yellowButton;
    Ref<Camera> mainCamera;
    float objectScalingFactor = 1; // by which lanes are stretched on wide screens
    float cameraXOffset = 0;       // the margin of the play area

    // ---- The match as it runs ----
    float speedMultiplier = 1;
    std::vector<Ref<Frog>> playersInGame; // those of people
    Ref<Object> enabledTrack;
    int selectedLevel = 0;
    bool enablePerfectJumps = false;
    float aspectRatio = 0;
    bool shouldResize = false;
    Vec3 topLeft, topRight, bottomLeft, bottomRight;

    bool KillPlayerOffscreen() const { return killOffScreenPlayer; }
    Object& EnabledTrack() const { return *enabledTrack; }
    Camera& MainCamera() const { return *mainCamera; }
    const std::vector<Ref<Frog>>& GetFrogsInGame() const { return playersInGame; }
    Vec3 GetCameraBorder(bool isLeft) const { return isLeft ? topLeft : topRight; }

    void BlockPlayerButton(Player player);
    void ActivatePlayerButton(Player player);
    void ScaleObjects(const std::vector<Ref<Object>>& objects) const;
    void CalculateScreenSize();
    Event<>& OnScreenFitted() const; // a phone may be folded in a match
    void SlowDownTime();             // a debug toggle

    bool IsObjectInsideGameAreaWithOffset(Vec3 position, float xOffset) const;
    bool IsObjectInsideGameAreaWithOffset(Vec3 position) const;
    bool IsObjectInsideGameAreaWithInvertedOffset(Vec3 position) const;
    bool IsObjectInsideGameAreaNoOffset(Vec3 position) const;
    bool IsObjectInsideGameAreaOnlySides(Vec3 position) const;

    // ---- The computer's frog: set in the template ----
    static constexpr std::string_view difficultyExplained =
        "This bot operates with custom difficulty values. A random number between 0 and 1 is generated.\n"
        "If the random value exceeds the 'Difficulty Custom Interval', the bot will attempt to miss a jump.";
    float easyBotMissJumpThreshold = 0.25f, mediumBotMissJumpThreshold = 0.5f,
          hardBotMissJumpThreshold = 0.75f;
    float missJumpDelay = 0.1f; // from seeing a car to hopping into it
    Ref<Frog> botFrog;
    LayerMask exclusionLayerMask; // what the lane probes ignore
    LayerMask carLayerMask, platformLayerMask, lanesLayerMask;
    float emergencyTimerThreshold = 7; // seconds until the watchdog restarts it
    Ref<Object> botGoalLane;           // it looks no further than this
    float rangeDistance = 0, secondRangeDistance = 0;
    Vec3 detectionSquareSize{1.5f, 0.4f, 0}, secondDetectionSquareSize{1.5f, 0.4f, 0};
    Vec3 platformDetectionSize{0.15f, 0.2f, 0}, harmDetectionSize{0.25f, 0.2f, 0};

    // ---- The computer's frog as it runs ----
    enum class BotState { Idle, Searching, Jumping };
    BotState state = BotState::Searching;
    float customDifficultyInterval = 0; // the miss threshold in use
    Ref<Object> botDetectionOrigin;     // where its next hop lands
    float emergencyTimer = 0;
    Ref<Collider> firstLaneCheck, secondLaneCheck; // what is coming in the next two lanes
    RayHit leftHit, rightHit;
    Ref<Object> detectedCar; // the one that it dodges
    TweenRef tween;
    bool CPU = false, isBotOnScreen = false, isJumpInitiated = false, isDetectionPause = false;

    void InitializeBot();
    void RestartBot();
    void EmergencyRestartBot();
    void PauseDetection() { isDetectionPause = !isDetectionPause; } // a debug toggle

    Routine RollBotState();
    Routine TwoStepJumpRoutine();
    Routine ExecuteJump(LaneIdentifier::LaneType type, Ref<MovingObjectFrogger> laneObject,
                        LaneIdentifier::LaneType nextType);
    Routine HandleWaterObjects(Ref<MovingObjectFrogger> laneObject);
    Routine FlukeJumpRoutine(Ref<MovingObjectFrogger> laneObject = nullptr);
    Routine EmergencyJumpRoutine();

    // Is a car in the next lane, in the one after it, right in front?
    bool FrontFaceCollisionCheck() const;
    bool SecondFrontFaceCollisionCheck() const;
    bool EmergencyFrontFaceCollisionCheck() const;
    // Is there safe footing in the next lane, in the one after it?
    bool FrontPlatformCollisionCheck() const;
    bool SecondFrontPlatformCollisionCheck() const;
    // The collider if it travels in this direction, else none.
    static Collider* GetIncomingDirectionCollider(Collider* collider, int direction);
    static bool TryGetMovingObjectFrogger(const Collider& collider, int direction);
    static bool TryGetCrocodileFrogger(const Collider& collider, int direction);

    static bool GetTurtleWaterBehaviour(const TurtleFrogger& turtle);
    static bool IsTurtle(const MovingObjectFrogger& laneObject) { return laneObject.IsTurtle(); }
    static bool IsFastMovingObject(const MovingObjectFrogger& laneObject) { return laneObject.Speed() >= 3; }
    bool IsOnGrassLane() const;
    bool IsOnStationaryPlatform() const;

    void OnCreated() override;
    void OnStarted() override;
    void OnPhysicsStep() override;
    void OnDestroyed() override;

private:
    // Of values for the computer's three levels the one that is played.
    template <class T> const T& OfLevel(const T& easy, const T& medium, const T& hard) const {
        if (difficultySetting > Difficulty::Hard) throw std::invalid_argument("Difficulty not found");
        return OfDifficulty(difficultySetting, easy, medium, hard);
    }
    void SelectTrack();
    void FitScreen();
    Bottone& ButtonOf(Player player) const;

    void ForgetPlan();
    void DodgeCars();
    void LookForCrossing();
    void WatchForStall();
    bool IsTimeToHop(LaneIdentifier::LaneType type, LaneIdentifier::LaneType nextType) const;

    Vec2 FirstLane() const { return botDetectionOrigin->Position().xy(); }
    Vec2 SecondLane() const { return FirstLane() - object.Up().xy(); }
    const LaneIdentifier* LaneAt(Vec2 place) const;
    MovingObjectFrogger* FloatingIn(Vec2 lane) const;
    Collider* IncomingIn(Vec2 lane, float reach) const;

    float widening_ = 1; // how much of the scaling factor is for a wide window
};

inline ControllerFrogger& TheMatch() { return **ControllerFrogger::Instance; }
// For the log.
std::string PlaceAsText(const Object& object);

} // namespace Ostrevan::Brisolas::Frogger
