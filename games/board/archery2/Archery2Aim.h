// The sight that a player steers over the target, and the circle around it in which time runs out.
#pragma once

#include "games/common/Game.h"
#include "runtime/ui/Image.h"

namespace Ostrevan::NPlayers::Archery2 {

class Archery2Aim : public Component {
public:
    Ref<Image> _circleImage;
    Ref<Transizione> _transition, _circleTransition;
    Curve _scaleCurve; // of the circle, by its progress

    // The bow has been drawn for long enough to shoot; for so long that time begins to run.
    bool IsDelayCompleted() const { return _isDelayCompleted; }
    bool IsCircleDelayCompleted() const { return _isCircleDelayCompleted; }
    bool IsCircleActive() const { return _circleImage->object.IsActive(); }

    void SetActive(bool active);
    void SetDelay(float seconds);
    void SetCircleDelay(float seconds);
    void SetCircleActive(bool active);
    void SetProgress(float progress);

    void OnDisabled() override { CancelDelays(); }

private:
    void CancelDelays() { RastelTween::Cancella(object, Tween::TipoTween::DelayedCall); }

    bool _isDelayCompleted = false, _isCircleDelayCompleted = false;
};

// A circle on the interface that shows how far an aim may stray.
class AimRadiusDisplay : public Component {
public:
    Ref<Transizione> _transition;

    void SetActive(bool active) { active ? _transition->Appari() : _transition->Scompari(true); }
    void SetPositionAndSize(Vec3 position, float size);
};

} // namespace Ostrevan::NPlayers::Archery2
