// The circle that stands for a seat during the random draw of who begins.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"

class Routine;
class Transizione;

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

class PlayerStartElement : public Component {
public:
    Player _player = Player::RED;
    float _fullScale = 1.3f, _normalScale = 1; // at the top and at the bottom of a pulse
    float _delayToShowTextAfterCircleCentering = 0.55f;
    float _durationToShowTextBeforeDisabling = 1;
    // The circle itself, its way to the middle of the screen (which is how that one disappears), and its
    // text.
    Ref<Transizione> _scaleAnimation, _circleMovementAnimation, _textShowAnimation;

    Player GetPlayer() const { return _player; }
    // One frame of a pulse, with the scale that it gains in 0.01 s; false when that half is over.
    bool IncreasingScale(float rate);
    bool DecreasingScale(float rate);
    void PrepareAnimations();
    // To the middle, and its text.
    Routine SelectedAnimationRoutine();

    void OnCreated() override;
};

} // namespace Ostrevan::Brisolas::Game
