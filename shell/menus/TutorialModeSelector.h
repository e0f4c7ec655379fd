// Chooses a paged tutorial's sequence by the number of players (docs/tutorials.md).
#pragma once

#include "runtime/animate/SequencePlayer.h"

namespace Ostrevan::Tutorials::Battleship {

class TutorialModeSelector : public Component {
public:
    Ref<SequencePlayer> sequencePlayer;
    Ref<SequenceAsset> sequence2p; // for one or two
    Ref<SequenceAsset> sequence4p; // for more, and for teams

    void OnCreated() override;
};

} // namespace Ostrevan::Tutorials::Battleship
