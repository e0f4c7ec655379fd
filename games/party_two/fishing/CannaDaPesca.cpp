/*
 * Runs a seat's line in a cycle: ThrowHook tweens the hook out, LancioCompletato hands it to
 * OnFrame, MoveHook reels it in, and near the anchor SetUpHook casts again. The flags isThrowing,
 * isRitirando and canRetrieveLine decide whether the tween or the reeling moves the hook. Joystick
 * and computer both write joystickDirection, which shifts the point the hook heads for and changes
 * retrievalSpeed. Nothing runs per frame until the controller is inited.
 */
#include "games/party_two/fishing/CannaDaPesca.h"

#include "games/party_two/fishing/ControllerFishing.h"
#include "games/party_two/fishing/Pesce.h"

namespace Ostrevan::Brisolas::Fishing {

DESCRIBE(CannaDaPesca, Component) {
    FIELDS(controller, hook, anchor, throwLineAim, hookCollider, fishingNet, hookSpriteRenderer, lineRenderer,
           initialBezierPoint, initialBezierManiglia, finalBezierPoint, finalBezierManiglia,
           splashParticleSystem, reelParticleSystem, shockParticle, reelAudioSource, player,
           throwingAnimationCurve, throwingSpeed, distanceToLaunchHook, retrievalPower, sideMovementModifier,
           retrievalSpeed, untouchedMultiplierAmongFour, slowedRetrievalMultiplier,
           acceleratedRetrievalMultipler, CPUThreshold, easyModeRangeBotPull, mediumModeRangeBotPull,
           hardModeRangeBotPull, patienceBesideNet, reelSoundLerpSpeed, throwingSounds, splashSounds,
           shockSound);
    OPERATIONS(OnJoystickKeep, OnReleaseJoystick);
}

void CannaDaPesca::OnStarted() {
    if (!GameView::instance->IsPlayerPlaying(player)) return object.Destroy();
    hookSpriteRenderer->color = PlayerMethods::GetColor(player);
    reelParticleSystem->emitting = false;
    fishingLineCurve.AssegnaTransform(initialBezierPoint, initialBezierManiglia, finalBezierManiglia,
                                      finalBezierPoint);
    // The multipliers apply to this value, not to the current speed, so they do not compound from
    // frame to frame.
    originalRetrievalSpeedValue = retrievalSpeed;
    baitedFishList.reserve(std::size_t(controller->fishPool->numeroOggetti));
    currentDifficultyPullRange =
        OfDifficulty(controller->difficultySetting, easyModeRangeBotPull, mediumModeRangeBotPull,
                     hardModeRangeBotPull, currentDifficultyPullRange);
}

void CannaDaPesca::OnFrame() {
    if (!controller->inited) return;
    if (controller->gameWon()) isRitirando = canRetrieveLine = false; // the hooks stay where they are
    // Comes before the test for a new cast below, so that a fish lost to another rod no longer
    // holds the hook back.
    CheckHookedFishAvailability();
    if (isCPU && controller->canTap()) {
        timerCPU += TheWorld().clock.delta;
        secondsBesideNet = IsCatchBesideNet() ? secondsBesideNet + TheWorld().clock.delta : 0;
        // Only a decision resets timerCPU. After a cast longer than CPUThreshold, the first choice
        // therefore comes as soon as reeling has begun.
        if (timerCPU > CPUThreshold && isRitirando) {
            joystickDirection = ComputersChoice();
            timerCPU = 0;
        }
    }
    hook->SetPosition(controller->fieldLimits.Clampa(hook->Position()));
    FadeReelSound();
    reelParticleSystem->emitting = isRitirando;
    if (canRetrieveLine) {
        isRitirando = true;
        MoveHook();
    }
    JoystickRetrievalSpeedModifier(joystickDirection);
    // With fish still in tow, the hook waits at home until the list is empty.
    if (DistanceFromHome() < distanceToLaunchHook && controller->started && !controller->gameWon() &&
        baitedFishList.empty()) {
        // Off for the flight, so the hook meets nothing on its way out; LancioCompletato turns it
        // on again.
        hookCollider->SetEnabled(false);
        SetUpHook();
    }
}

// After the tweens, or the line would lag behind a flying hook.
void CannaDaPesca::OnLateFrame() {
    if (controller->inited) fishingLineCurve.Disegna(*lineRenderer, 30);
}

// ---- Casting ----

void CannaDaPesca::SetUpHook() {
    // Must be cleared first, since ThrowHook refuses to cast while isRitirando is set.
    isRitirando = canRetrieveLine = false;
    ThrowHook();
}

void CannaDaPesca::ThrowHook() {
    if (isThrowing || isRitirando) return;
    isThrowing = true;
    AudioManagerExtensionMethod::Play(throwingSounds, {.randomPitch = 0.1f});
    // The splash comes 0.02 s before the landing: at 0.48 s for a cast of 0.5 s.
    CallLater(throwingSpeed - 0.02f, {this, &CannaDaPesca::LancioQuasiCompletato});
    RastelTween::Punch(hookSpriteRenderer->object, 2, 1.5f, throwingSpeed);
    RastelTween::Cancella(hook, Tween::TipoTween::Muovi); // a shock's shake would snatch the hook back
    RastelTween::Muovi(hook, controller->fieldLimits.Clampa(throwLineAim->Position()), throwingSpeed)
        ->SetCurvaAnimazione(throwingAnimationCurve)
        ->SetOnComplete({this, &CannaDaPesca::LancioCompletato});
}

void CannaDaPesca::LancioQuasiCompletato() {
    splashParticleSystem->Play();
    AudioManagerExtensionMethod::Play(splashSounds, {.randomPitch = 0.1f});
}

void CannaDaPesca::LancioCompletato() {
    hookCollider->SetEnabled(true);
    isThrowing = false;
    canRetrieveLine = true;
}

// ---- Reeling ----

void CannaDaPesca::OnReleaseJoystick() {
    joystickDirection = {};
    retrievalSpeed = originalRetrievalSpeedValue;
}

void CannaDaPesca::MoveHook() {
    // Only the joystick's direction counts, not how far it is pushed. With a retrievalPower of 2
    // and a modifier of 1.5, the target lies 3 units from the anchor on that side.
    const Vec3 target =
        anchor->Position() + joystickDirection.Normalized() * (retrievalPower * sideMovementModifier);
    // Holds only with exactly four rods in play. A retrievalSpeed of 1.5 gives 3 units a second,
    // and 2.4 with a multiplier of 0.8.
    const bool isSlower = joystickDirection == Vec3() && controller->fishingRodList.size() == 4;
    const float speed = 2 * retrievalSpeed * (isSlower ? untouchedMultiplierAmongFour : 1);
    hook->SetPosition(MoveTowards(hook->Position(), target, speed * TheWorld().clock.delta));
}

// Home is up for the seats at the top and down for the others, hence the sign. Within the dead
// zone the speed stays as it is: at the top, y = 0.1 changes nothing, while y = 0.5 draws it
// towards the accelerated value. It speeds up at five times the rate at which it slows down.
void CannaDaPesca::JoystickRetrievalSpeedModifier(Vec3 joystickValue) {
    const bool isAtTheTop = PlayerMethods::SitsAtTheTop(player);
    const float homewards = isAtTheTop ? joystickValue.y : -joystickValue.y;
    const float deadZone = isAtTheTop ? 0.2f : 0;
    const auto approach = [this](float multiplier, float rate) {
        retrievalSpeed = Lerp(retrievalSpeed, originalRetrievalSpeedValue * multiplier,
                              Clamp01(rate * TheWorld().clock.delta));
    };
    if (homewards < -deadZone) approach(slowedRetrievalMultiplier, 1);
    if (homewards > deadZone) approach(acceleratedRetrievalMultipler, 5);
}

// It dies away as the hook comes level with the tip, by so much in each sixtieth of a second.
void CannaDaPesca::FadeReelSound() {
    const float delta = TheWorld().clock.delta;
    const float lineOut = std::min(std::abs(hook->Position().y - anchor->Position().y), 1.0f);
    float& volume = reelAudioSource->volume;
    // From one unit of line on, the power is 1 and changes nothing. At half a unit the volume
    // halves in each sixtieth of a second, and at zero it is silent.
    volume = std::pow(lineOut, delta * 60) *
             Lerp(volume, isRitirando ? 1.0f : 0.0f, Clamp01(delta * reelSoundLerpSpeed));
}

bool CannaDaPesca::IsCatchBesideNet() const {
    // Half as far again as the point to which MoveHook leads a steered hook, so a catch held at
    // that point counts as beside the net.
    return !baitedFishList.empty() && DistanceFromHome() < 1.5f * retrievalPower * sideMovementModifier;
}

// It sits at the top: up is home.
Vec3 CannaDaPesca::ComputersChoice() const {
    // To the side it could lead its catch past the net for ever.
    if (secondsBesideNet > patienceBesideNet) return {0, 1, 0};

    Random& random = TheWorld().random;
    const CannaDaPesca& red = *controller->redRod;
    const Vec3 fromRed = hook->Position() - red.hook->Position();
    const float strength = controller->difficultyCalculated();

    // The chance equals strength: at 0.3, about three decisions in ten.
    const bool isTempted = random.Value() < strength;
    if (isTempted && !red.baitedFishList.empty()) {
        const float across = fromRed.x + 20 * controller->difficultyCalculatedInverse();
        // MoveHook normalises the result, so near home a negative pull reverses the whole
        // direction, while its size matters only for whether y passes the dead zone. Farther out,
        // pull is y itself and sets the slant against across.
        const float pull = RastelFramework::Random(currentDifficultyPullRange);
        if (DistanceFromHome() < 1.35f * distanceToLaunchHook)
            return Vec3(across, fromRed.y, fromRed.z) * pull;
        return {std::clamp(across, -1.0f, 1.0f), pull, 0};
    }
    // With three fish or more it tends towards the side where RED's hook is: at strength 0.5, a
    // random x of 0.3 and a normalised x of 0.8 give 20 * 0.5 * -0.5 = -5. Since y is at most 1,
    // the hook then goes mostly sideways.
    const float across = baitedFishList.size() >= 3
                             ? 20 * strength * (random.InUnitSphere().x - fromRed.Normalized().x)
                             : random.Float(-0.5f, 0.1f);
    return {across, random.Float(0.5f, 1), 0};
}

// ---- What bites, and what stings ----

void CannaDaPesca::CheckHookedFishAvailability() {
    std::erase_if(baitedFishList, [this](const Ref<Pesce>& fish) { return fish->Bait != player; });
}

void CannaDaPesca::Punto() { controller->Punto(player); }

void CannaDaPesca::EletricShockEffect() {
    if (isThrowing) return;
    shockParticle->Play();
    AudioManagerExtensionMethod::Play(shockSound);
    isShocking = true;
    RastelTween::Shake(hook, 1.0f, 0.5f, std::nullopt, Vec3(1, 1, 0));
    // The two seconds of immunity in Scossa outlast this, so one shock's call cannot clear the
    // flag of the next.
    CallLater(1.01f, [this] { isShocking = false; });
}

} // namespace Ostrevan::Brisolas::Fishing
