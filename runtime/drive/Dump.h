// The state of a running world as lines like the journal's, to see why something is stuck or out of place.
#pragma once

#include "runtime/drive/Journal.h"

using DumpWriter = std::function<void(std::string_view event, Journal::Values)>;

// An "object" line for each one in the tree: its world pose and the described fields of its components.
// Below an inactive object nothing is told. With a `folder`, only objects that have a component from there.
void DumpObjects(const Object& top, std::string_view folder, const DumpWriter& write);
// A "routine" line for each coroutine that runs in the tree: what it waits for, and at which line.
void DumpRoutines(const Object& top, const DumpWriter& write);
