#pragma once

#include "runtime/base/EnumNames.h"

namespace Ostrevan::HalvexShared {

// Both the numbers and the names stand in stored keys.
enum class Language { English, German, French, Italian, Spanish, Portuguese };
ENUM_NAMES(Language, English, German, French, Italian, Spanish, Portuguese)

} // namespace Ostrevan::HalvexShared
