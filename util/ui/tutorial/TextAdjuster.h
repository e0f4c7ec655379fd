// Names the sequences of a tutorial for two rules of winning. It chooses none: the player's own is shown.
#pragma once

#include "runtime/animate/SequencePlayer.h"

namespace Ostrevan::Tutorials::Ludo {

class TextAdjuster : public Component {
public:
    Ref<SequencePlayer> sequencePlayer;
    Ref<SequenceAsset> sequenceOnePieceToEndToWin, sequenceFourPiecesToEndToWin;
};

} // namespace Ostrevan::Tutorials::Ludo
