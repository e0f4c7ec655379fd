// Everything there is to tune. Of a pair "for two" is one against one, "for four" two against two.
#pragma once

#include "frames/GameInfo.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Wrestle {

enum class WrestleBodyType { BODY, THIGH, SHIN, ARM };
ENUM_NAMES(WrestleBodyType, BODY, THIGH, SHIN, ARM)

// The pose of one kind of body part, with the button up or down. WrestleRotator tells how angles count.
struct RotationInfo {
    WrestleBodyType type = WrestleBodyType::BODY;
    float targetRotation = 0;
    float rotationForce = 0; // degrees a second, half a turn away from the target
    bool isPressed = false;
};
RECORD_FIELDS(RotationInfo, type, targetRotation, rotationForce, isPressed)

struct WrestleAudioSettings {
    SoundRef clip;
    Vec2 volumeRange{1, 1};
    float soundCooldown = 0;
    float pitch = 1;

    void Play(float speed = 0) const;
};
RECORD_FIELDS(WrestleAudioSettings, clip, volumeRange, soundCooldown, pitch)

// The volume of a hit at some speed.
float HitVolume(Vec2 volumeRange, float speed);

struct CooldownHandler {
    float cooldownDuration = 0;
    double lastTriggerTime = 0;

    // True starts the cooldown anew.
    bool IsOffCooldown();
};

struct WrestleClothTag : SettingsBase {
    int tagID = 0;
};
RECORD_FIELDS(WrestleClothTag, tagID)

struct WrestleArenaInfo {
    Ref<Object> arenaTemplate;
    Color cameraBackgroundColor;
    float wrestlersBodyGravityValue = 1, wrestlersFootGravityValue = 1;
    WrestleClothTag clothTag;
    float floorFrictionValue = 1;
    bool forceThisLevel = false; // every round is fought here
    bool disableWind = false;
};
RECORD_FIELDS(WrestleArenaInfo, arenaTemplate, cameraBackgroundColor, wrestlersBodyGravityValue,
              wrestlersFootGravityValue, clothTag, floorFrictionValue, forceThisLevel, disableWind)

class WrestleSettings : public Component, public SettingsBase {
public:
    // ---- Rounds ----
    std::vector<WrestleArenaInfo> arenas;
    float newRoundDelay = 1; // unscaled seconds
    float slowMotionTimeScale = 0.5f;
    Ref<Object> TwoWrestlersTemplate, TeamWrestlersTemplate;
    Color hitEffectColor;
    float hitEffectSizeMultiplier = 1;
    float ortographicSizeOnZoomIn = 5;
    Curve zoomInAnimationCurve;

    // ---- Wrestlers ----
    // A jump this soon after anybody's last one is weakened: by x for two, by y for four.
    float maxJumpMinCooldown = 0.4f;
    Vec2 simultaneousJumpMultiplier{0, 0.3f};
    float thighAmplitudeOffset = 45;
    std::vector<RotationInfo> bodyRotationsForTwo, bodyRotationsForFour;
    Vec2 positionalJumpForce;
    Vec2 bodyRotationOnJump; // degrees a second, after the weakest and the strongest jump
    float jumpForceForTwo = 0, jumpForceForFour = 0;
    float gravityValueOnRoundEnd = 1;
    int physicsSubSteps = 1;

    // ---- The computer ----
    Vec2 delayRangeToJump, delayRangeToBendLeg;
    float headRaycastRadius = 0.5f;
    Vec3 chanceToStretchLegInDangerEMH;

    // ---- Sounds and hazards ----
    WrestleAudioSettings breathSoundOnJump, legSoundOnButtonPress, soundOnCoconutFall, soundOnPinballMovement,
        headBumpSound;
    std::vector<float> windForces; // weakest first; the index is the number of marks shown
    float pinAngularVelocity = 0;

    float JumpForce(bool isTeamMatch) const { return isTeamMatch ? jumpForceForFour : jumpForceForTwo; }
};

} // namespace Ostrevan::Brisolas::Wrestle
