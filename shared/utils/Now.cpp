/*
 * Reads the world's clock and not the system's, so these calls need a world.
 */
#include "shared/utils/Now.h"

#include "runtime/object/World.h"

namespace Ostrevan::Shared::Utils {

DateTime UtcNow() { return DateTime::FromUnix(TheWorld().clock.UtcMicroseconds()); }
DateTime LocalNow() { return ToLocal(UtcNow()); }
// Dates add seconds: an offset of 120 minutes gives 7200.
DateTime ToLocal(DateTime utc) { return utc + TheWorld().clock.zoneOffsetMinutes * 60.0; }
double RealtimeSinceStartup() { return TheWorld().clock.unscaledNow; }

} // namespace Ostrevan::Shared::Utils
