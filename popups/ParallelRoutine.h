// Waits until several routines have ended that run at the same time:
//
//   ParallelRoutine flights;
//   for (Card* card : cards) flights.Add(Run(card->FlyHome()));
//   co_await flights.WaitForAll();                    and for those that are added meanwhile
#pragma once

#include "runtime/object/Routine.h"

#include <deque>

namespace Ostrevan::Shared::Views {

class ParallelRoutine {
public:
    void Add(RoutineHandle routine) { routines.push_back(routine); }
    Routine WaitForAll() {
        while (!routines.empty()) {
            const RoutineHandle next = routines.front();
            routines.pop_front();
            co_await next;
        }
    }

private:
    std::deque<RoutineHandle> routines;
};

} // namespace Ostrevan::Shared::Views
