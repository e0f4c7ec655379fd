// Waits until several routines have ended that run at the same time:
//
//   ParallelRoutine flights;
//   for (Card* card : cards) flights.Add(Run(card->FlyHome()));
//   co_await flights.WaitForAll();
#pragma once

#include "runtime/object/Routine.h"

namespace Ostrevan::Shared::Views {

class ParallelRoutine {
public:
    void Add(RoutineHandle routine) { routines.push_back(routine); }
    Routine WaitForAll() {
        for (const RoutineHandle routine : routines) co_await routine;
    }

private:
    std::vector<RoutineHandle> routines;
};

} // namespace Ostrevan::Shared::Views
