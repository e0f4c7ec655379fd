// The log in the middle of the world, and the pattern of speeds by which it turns.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::KnifeHit {

struct RotatorInfo {
    float speed = 100;  // degrees a second, counter-clockwise
    float duration = 0; // how long it is held
};
RECORD_FIELDS(RotatorInfo, speed, duration)

struct Rotator {
    std::vector<RotatorInfo> rotator; // played in order, for ever
    float transitionDuration = 0;     // of each change of speed
    float speed = 0;                  // the present one

    Routine RotateRoutine(Ref<Object> turned);
};
RECORD_FIELDS(Rotator, rotator, transitionDuration)

class Trunk : public Component {
public:
    static inline PerWorld<Ref<Trunk>> instance;

    Ref<Object> knifeParent;
    Ref<Object> cam; // trembles when a knife sticks

    // Starts turning.
    void Setup();
    // The knife sticks, and turns along from now on.
    void Parent(Object& knife);
    void Shake();
    Object& GetTransform() const { return *tf; }

    void OnCreated() override;
    void OnStarted() override;

private:
    Routine Tremble();

    Vec3 originalCamPosition;
    Ref<Object> tf;
    RoutineHandle rotateRoutine, shakeRoutine;
};

} // namespace Ostrevan::Brisolas::KnifeHit
