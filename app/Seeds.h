// Plays many matches and sums them up in one line: how a game's strength and fairness are measured.
#pragma once

#include "app/DriveOptions.h"

#include <iosfwd>

// Each seed runs in a process of its own, exactly as `--seed` would play it; a crash fails only that seed.
// True when none has failed.
bool DriveSeeds(const DriveOptions& options, std::ostream& out);
