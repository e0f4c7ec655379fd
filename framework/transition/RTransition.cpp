/*
 * Makes the English-named transition known to the content and adds what it does beyond renaming.
 * Values read under these names land in the engine's own parts, as the views only refer to them.
 * Sounds are the exception: they are kept in the view and played from here.
 */
#include "framework/transition/RTransition.h"

#include "framework/sound/AudioManager.h"
#include "framework/tween/RastelTween.h"
#include "runtime/base/Text.h"
#include "runtime/object/Describe.h"
#include "shared/utils/CultureInfoUtil.h"

// Adds the three timing fields to each view's own, so that content can write delay, duration and
// curve beside them.
#define ANIMATION_FIELDS(Type, ...)                                                                          \
    RECORD_FIELDS(RTransition::Type, __VA_ARGS__, parameters.delay, parameters.duration, parameters.curve)
ANIMATION_FIELDS(ScaleAnimation, scale)
ANIMATION_FIELDS(RotationAnimation, rotation)
ANIMATION_FIELDS(MovementAnimation, movementType, localCoordinates, movementVector, movementPosition)
ANIMATION_FIELDS(OpacityAnimation, opacity, colorPropertyName, hasMaterial)
#undef ANIMATION_FIELDS
RECORD_FIELDS(RTransition::FullAnimation, SCALE, MOVEMENT, ROTATION, OPACITY, SOUND, scale, movement,
              rotation, opacity, sound, animationStartedEvent, animationFinishedEvent)

// Not described as a Transizione: content knows it by its English names only.
DESCRIBE(RTransition, Component) {
    type.WarnsOf<[](const RTransition& transition) { return transition.Fault(); }>();
    FIELDS(timeIndependent, isStatic, onEnable, onStart, disableOnExit, entryAnimation, exitAnimation,
           disappearDelay);
    // Appear and Disappear have several overloads, so the cast picks the one that content can
    // call.
    type.Operation<static_cast<void (RTransition::*)()>(&RTransition::Appear)>("Appear");
    type.Operation<static_cast<void (RTransition::*)(bool)>(&RTransition::Disappear)>("Disappear");
    OPERATIONS(DisappearWithDelay, Deactivate, AppearButton, DisappearButton);
}

// Naming a part is enough to switch it on: "opacity: {}" sets OPACITY though it gives no value.
// Nothing here switches a part off again.
void RTransition::FullAnimation::WasRead(std::string_view field) {
    if (field == "scale") SCALE = true;
    if (field == "movement") MOVEMENT = true;
    if (field == "rotation") ROTATION = true;
    if (field == "opacity") OPACITY = true;
    if (field == "sound") SOUND = true;
}

void RTransition::Sound(bool isEntry) {
    // Plays nothing while no AudioManager has been created.
    const SoundParameters& s = (isEntry ? entryAnimation : exitAnimation).sound;
    if (AudioManager::IsCreato()) AudioManager::Instance()->Play(s.sound, s.pitch, s.randomPitch, s.volume);
}

void RTransition::DisappearWithDelay(bool deactivate) {
    // Holds a Ref instead of a bare this, because the component may be gone when the delay is
    // over; the call then does nothing.
    const auto disappear = [self = Ref<RTransition>(this), deactivate] {
        if (self) self->Disappear(deactivate);
    };
    RastelTween::DelayedCall(object, disappear, disappearDelay);
}

void RTransition::EnsureCorrectInit(float opacity, Vec3 scale) {
    // Comes first, so that the two values given here are written last and stand. Rotation and
    // position stay as Initialize left them.
    Initialize();
    initialOpacity = opacity;
    initialScale = scale;
}

std::string RTransition::InitialValuesToString() const {
    // Two decimals for each number: a scale of 1 on all axes reads (1.00, 1.00, 1.00). Opacity is
    // written by the current culture instead.
    const auto text = [](Vec3 v) { return Format("({0:0.00}, {1:0.00}, {2:0.00})", v.x, v.y, v.z); };
    return Format("scale:{0}, rot:{1}, pos:{2}, localPos:{3}, ", text(initialScale), text(initialRotation),
                  text(initialPosition), text(initialLocalPosition)) +
           Format("opacity:{0}", Ostrevan::Shared::Utils::CultureInfoUtil::current().Write(initialOpacity));
}
