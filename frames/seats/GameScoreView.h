// The score of a seat. It swells when the score changes.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"

class Label;

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

class GameScoreView : public Component {
public:
    Ref<Label> valueText;
    Player player = Player::RED;

    void SetValue(double score, bool animateText);

    void OnStarted() override;
};

} // namespace Ostrevan::Brisolas::Game
