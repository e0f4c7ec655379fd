// Turtles swim in packs, stroke by stroke. Some packs dive now and then, and drown whoever rides them. The
// animation sets the pace: its events make the strokes, and take the footing away and give it back.
#pragma once

#include "games/arcade/frogger/LaneObjects.h"

namespace Ostrevan::Brisolas::Frogger {

class TurtlePackFrogger;

class TurtleFrogger : public MovingObjectFrogger {
public:
    Ref<TurtlePackFrogger> turtlePack;
    std::vector<Ref<Animator>> animators;
    // Divers are told by their colours; the lists go index by index.
    std::vector<Ref<Object>> normalShell, turtleCommonBodyColor, underwaterBodyColor, UnderwaterShell;
    float emergeDelay = 1, submergeDelay = 1; // seconds afloat, and under water
    bool IsUnderwater = false;
    TipoCurvaAnimazione curve = TipoCurvaAnimazione::Smooth;
    float dashDistance = 0.5f, dashDuration = 0.5f;
    bool shouldSubmerge = false, isResting = false;
    float timer = 0, dashInterval = 1;

    void CreateTurtle(ObjectSpawnerFrogger& from, float laneSpeed, int direction, bool dives);
    void ResetTurtleColor() { ShowColors(false); }
    void DisableTurtle();

    void TurtleDash();
    void RestTurtle();
    void WakeUpTurtle() { SetResting(false); }
    void ReverseTurtleDashDirection() { dashDistance = -dashDistance; }

    bool IsTurtleSubmerging() const;
    static void KillFrogs(const Object& parent);

    void OnStarted() override;
    void OnFrame() override;

private:
    void SetUpDiving();
    void ShowColors(bool ofDiver);
    void SetUnderwater(bool isUnder);
    void SetResting(bool rests);
    Routine SubmergeRoutine();
};

// What is pooled. It stays where it was spawned, and its turtles swim away from it.
class TurtlePackFrogger : public Component {
public:
    Ref<ObjectSpawnerFrogger> spawner;
    Ref<TurtleFrogger> turtle;
    std::vector<Ref<Object>> turtleArray;
    std::vector<Vec3> turtlePositionArray;
    bool forceSubmergingTurtle = false; // for a pack that is placed before play
    float submergeChance = 0;           // in percent
    int deactivatedChildCount = 0;
    bool shouldSubmerge = false;
    float adjustedSubmergeChance = 0;
    bool stationaryTurtle = false;

    void EnableTurtles(ObjectSpawnerFrogger& from, float speed, int direction);
    void ResetPack();
    // One more of its turtles has reached the lane's end.
    void DisableTurtle();
    void ForceSetSpawner(ObjectSpawnerFrogger& from);

    void OnCreated() override { shouldSubmerge = turtle->shouldSubmerge = forceSubmergingTurtle; }
};

// Hears the events of the animation.
class TurtleAnimBehaviour : public Component {
public:
    Ref<TurtleFrogger> turtle;

    void SubmergeTurtle();
    void EmergeTurtle() { turtle->turtlePlatformBody->SetActive(true); }
    void Dash() { turtle->TurtleDash(); }
};

} // namespace Ostrevan::Brisolas::Frogger
