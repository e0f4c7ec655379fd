// Runs routines strictly one after another, in the order in which they were asked for.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"

#include <deque>

namespace Ostrevan::Shared::Views {

class RoutineQueueComponent : public Component {
public:
    // Begins in the next frame at the earliest. One that fails is logged and counts as ended.
    void QueueRoutine(Routine routine);
    // Nothing waits; one may still be running.
    bool IsRoutineQueueEmpty() const { return routinesQueue.empty(); }
    // Stops the one that runs too.
    void Reset();

    void OnEnabled() override;

private:
    Routine ProcessRoutinesQueueCo();

    std::deque<Routine> routinesQueue;
    RoutineHandle processing_;
    bool isInUse_ = false;
};

} // namespace Ostrevan::Shared::Views
