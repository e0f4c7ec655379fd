// A contact sheet: a whole match, or a tutorial, in one picture.
#pragma once

#include "app/DriveOptions.h"

#include <iosfwd>

// Runs are deterministic, so it plays once to learn when things happen, and again to draw only the frames
// that it keeps. Prints the lines of the first run; a run that fails still gets its sheet.
bool DriveSheet(const DriveOptions& options, std::ostream& out);
