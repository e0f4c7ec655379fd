// A seat's rod. It casts by itself and reels the hook back in; the joystick, or the computer, steers it on
// its way. Back at the tip it casts again, as soon as no fish follows.
#pragma once

#include "framework/tween/CurvaBezier.h"
#include "games/common/Game.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::Fishing {

class ControllerFishing;
class Pesce;

class CannaDaPesca : public Component {
public:
    Player player = Player::RED;
    Ref<ControllerFishing> controller;

    // ---- Casting ----
    Ref<Object> hook, anchor, throwLineAim; // the anchor is where the hook comes home to
    Ref<Collider> hookCollider;
    Ref<Object> fishingNet;
    Curve throwingAnimationCurve;
    float throwingSpeed = 0; // seconds of a cast
    float distanceToLaunchHook = 0;

    // ---- Reeling ----
    // Their product is how far from the anchor the joystick moves the point that the hook heads for.
    float retrievalPower = 0, sideMovementModifier = 0;
    float retrievalSpeed = 0;               // the hook goes twice as many units a second
    float untouchedMultiplierAmongFour = 1; // for a hook that nobody steers
    float slowedRetrievalMultiplier = 0.5f, acceleratedRetrievalMultipler = 1.2f;

    // ---- The computer ----
    float CPUThreshold = 0; // seconds between two decisions
    // How it pulls while it is after RED's catch: 1 is home, -1 out to sea.
    Vec2 easyModeRangeBotPull{-1, 1}, mediumModeRangeBotPull{-0.5f, 1}, hardModeRangeBotPull{0.4f, 1};
    float patienceBesideNet = 3.5f; // seconds of steering about there, before it pulls its catch straight in

    // ---- What is seen and heard ----
    Ref<SpriteRenderer> hookSpriteRenderer;
    Ref<LineRenderer> lineRenderer;
    Ref<Object> initialBezierPoint, initialBezierManiglia, finalBezierPoint, finalBezierManiglia;
    Ref<Particles> splashParticleSystem, reelParticleSystem, shockParticle;
    Ref<SoundSource> reelAudioSource;
    float reelSoundLerpSpeed = 10;
    std::vector<SoundRef> throwingSounds, splashSounds;
    SoundRef shockSound;

    // ---- As it runs ----
    bool isCPU = false;
    bool isShocking = false, isThrowing = false, isRitirando = false, canRetrieveLine = false;
    std::vector<Ref<Pesce>> baitedFishList; // those that follow its hook; they enter and leave it themselves
    Vec3 joystickDirection;
    float originalRetrievalSpeedValue = 0, timerCPU = 0, secondsBesideNet = 0;
    Vec2 currentDifficultyPullRange;
    CurvaBezier fishingLineCurve;

    void ThrowHook();
    // Stops reeling and casts.
    void SetUpHook();
    void LancioQuasiCompletato();
    void LancioCompletato();

    void OnJoystickKeep(Vec2 direction) { joystickDirection = direction; }
    void OnReleaseJoystick();
    void MoveHook();
    void JoystickRetrievalSpeedModifier(Vec3 joystickValue);

    void CheckHookedFishAvailability();
    void Punto();
    void EletricShockEffect();

    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    float DistanceFromHome() const { return Distance(hook->Position().xy(), anchor->Position().xy()); }
    bool IsCatchBesideNet() const;
    Vec3 ComputersChoice() const;
    void FadeReelSound();
};

} // namespace Ostrevan::Brisolas::Fishing
