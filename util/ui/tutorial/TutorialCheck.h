#pragma once

#include "frames/GameInfo.h"

namespace Ostrevan::HalvexShared {

// Where a game's record and its paged tutorial disagree; empty if nowhere. It sets the tutorial up to see.
std::string PagedTutorialMistake(const Brisolas::Main::GameInfo& game);

} // namespace Ostrevan::HalvexShared
