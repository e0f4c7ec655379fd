// The two side walls: columns of slots, each a spike or a gap. The left one scrolls up, and the right one is
// the same turned about, so both ends of the screen see the same game.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::HappyBirds {

class SpikeController : public Component {
public:
    using Slots = std::vector<Ref<Object>>; // the oldest first

    static inline PerWorld<Ref<SpikeController>> instance;

    Ref<PoolSystem> spikeTemplate, spaceTemplate;
    Ref<Object> leftSpawn, rightSpawn; // both below the arena; the right column starts at the mirrored height
    Vec3 speed, spikeDistance;         // for Easy, Medium and Hard

    Slots spikesLeft, spikesRight, spacesLeft, spacesRight;
    float moveSpeed = 0, spikeVerticalDistance = 0;
    bool isRunning = false;

    void Begin();
    void Stop();

    // The slot that is nearest in height; none on a wall that has none of the kind.
    Object* GetSpike(bool left, Vec2 position) const;
    Object* GetSpace(bool left, Vec2 position) const;
    static Object* GetClosestTransform(const Slots& list, Vec2 position);

    void OnCreated() override { instance = Ref<SpikeController>(*this); }
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override { Stop(); }

private:
    Routine GameRoutine();
    Routine Wave(bool ofSpikes, int count);
    void AddPair(bool ofSpikes, int slotsAhead);
    void Scroll(Slots& slots, const Object& spawn, float direction);
};

} // namespace Ostrevan::Brisolas::HappyBirds
