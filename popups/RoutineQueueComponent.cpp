/*
 * A single endless routine drains a deque: QueueRoutine adds to it and starts the drain on first
 * use, OnEnabled starts a stopped drain again, and Reset ends it.
 */
#include "popups/RoutineQueueComponent.h"

#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::Views {

DESCRIBE(Ostrevan::Shared::Views::RoutineQueueComponent, Component) {}

void RoutineQueueComponent::QueueRoutine(Routine routine) {
    routinesQueue.push_back(std::move(routine));
    if (!std::exchange(isInUse_, true)) processing_ = Run(ProcessRoutinesQueueCo());
}

void RoutineQueueComponent::Reset() {
    StopRoutines();
    routinesQueue.clear();
    isInUse_ = false;
}

// Switching the object off has stopped it.
void RoutineQueueComponent::OnEnabled() {
    if (isInUse_ && !processing_.IsRunning()) processing_ = Run(ProcessRoutinesQueueCo());
}

Routine RoutineQueueComponent::ProcessRoutinesQueueCo() {
    while (true) {
        co_await NextFrame();
        while (!routinesQueue.empty()) {
            // Taken out before it is awaited, so the deque holds only those that wait, and a
            // running routine may queue more.
            Routine next = std::move(routinesQueue.front());
            routinesQueue.pop_front();
            co_await std::move(next);
        }
    }
}

} // namespace Ostrevan::Shared::Views
