// Numbers a checkpoint for whoever looks at the content.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Macchinina {

class CheckpointMacchinina : public Component {
public:
    int numeroCheckPoint = 0;
};

} // namespace Ostrevan::Brisolas::Macchinina
