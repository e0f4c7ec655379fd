// The world's time as dates.
#pragma once

#include "runtime/base/DateTime.h"

namespace Ostrevan::Shared::Utils {

DateTime UtcNow();
DateTime LocalNow();
// In the device's time zone. "Never" stays near never instead of leaving the calendar.
DateTime ToLocal(DateTime utc);
// Seconds since the app started, which go on while the game is frozen.
double RealtimeSinceStartup();

} // namespace Ostrevan::Shared::Utils
