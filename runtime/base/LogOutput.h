// How much of the platform log comes out, for whoever runs the app.
#pragma once

#include "runtime/base/PlatformLog.h"

// Drops all lines, whatever the filter lets pass.
void MutePlatformLog(bool isMuted);

// Keeps lines below this level off standard error; whoever listens or watches still hears them.
void KeepTerminalQuiet(LogLevel least);
