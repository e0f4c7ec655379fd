// The medal on a victory panel: a coin with the place on it, on its ribbon.
#pragma once

#include "runtime/math/Color.h"
#include "runtime/object/Component.h"

class Image;
class Label;
class SoundSource;
class Transizione;

namespace Ostrevan::Brisolas::Game {

class GameVictoryMedal : public Component {
public:
    Ref<Image> _coinInner, _coinBorder;
    Ref<Label> _positionNumber;
    Ref<Transizione> _coinAnimation, _bandAnimation;
    Ref<SoundSource> _medalSFX; // the content plays it when the coin lands

    // How each place looks and sounds.
    Color _firstInnerColor, _firstBorderColor, _secondInnerColor, _secondBorderColor;
    Color _thirdInnerColor, _thirdBorderColor, _fourthInnerColor, _fourthBorderColor;
    Vec3 _firstCoinScale{1, 1, 1}, _secondCoinScale{1, 1, 1}, _thirdCoinScale{1, 1, 1},
        _fourthCoinScale{1, 1, 1};
    float _firstAudioPitch = 1, _secondAudioPitch = 1, _thirdAudioPitch = 1, _fourthAudioPitch = 1;

    // A place beyond the fourth only gets its number.
    void ConfigureMedal(int position);
    void SetAudioPitch(float pitch);
    void SetCoinColors(Color innerColor, Color borderColor);
    void SetAnimationScales(Vec3 coinScale);
    void Animate();
};

} // namespace Ostrevan::Brisolas::Game
