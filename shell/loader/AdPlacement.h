// Where the app has room for adverts. Ad units are kept by the placement's name.
#pragma once

#include "runtime/base/EnumNames.h"

namespace Ostrevan::Brisolas::Models {

enum class AdPlacement {
    InGame,      // a banner
    GameFinished // full-screen
};
ENUM_NAMES(AdPlacement, InGame, GameFinished)

} // namespace Ostrevan::Brisolas::Models
