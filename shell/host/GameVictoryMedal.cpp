/*
 * Dresses the medal for a place and then plays its entrance. ConfigureMedal picks one of four sets
 * of colours, scale and pitch that the content supplies and hands them to the setters; Animate
 * starts coin and band together. The caller configures first, so the medal does not appear with
 * the look of an earlier place.
 */
#include "shell/host/GameVictoryMedal.h"

#include "framework/transition/Transizione.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/SoundSource.h"
#include "runtime/ui/Image.h"
#include "runtime/ui/Label.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(GameVictoryMedal, Component) {
    FIELDS(_coinInner, _coinBorder, _positionNumber, _coinAnimation, _bandAnimation, _medalSFX);
    FIELDS(_firstInnerColor, _firstBorderColor, _firstCoinScale, _firstAudioPitch);
    FIELDS(_secondInnerColor, _secondBorderColor, _secondCoinScale, _secondAudioPitch);
    FIELDS(_thirdInnerColor, _thirdBorderColor, _thirdCoinScale, _thirdAudioPitch);
    FIELDS(_fourthInnerColor, _fourthBorderColor, _fourthCoinScale, _fourthAudioPitch);
}

void GameVictoryMedal::ConfigureMedal(int position) {
    const auto look = [this](Color inner, Color border, Vec3 scale, float pitch) {
        SetAudioPitch(pitch);
        SetCoinColors(inner, border);
        SetAnimationScales(scale);
    };
    // For a place outside 1 to 4 no line matches, so colours, scale and pitch stay as the last
    // call left them.
    if (position == 1) look(_firstInnerColor, _firstBorderColor, _firstCoinScale, _firstAudioPitch);
    if (position == 2) look(_secondInnerColor, _secondBorderColor, _secondCoinScale, _secondAudioPitch);
    if (position == 3) look(_thirdInnerColor, _thirdBorderColor, _thirdCoinScale, _thirdAudioPitch);
    if (position == 4) look(_fourthInnerColor, _fourthBorderColor, _fourthCoinScale, _fourthAudioPitch);
    _positionNumber->text = std::to_string(position);
}

void GameVictoryMedal::SetAudioPitch(float pitch) { _medalSFX->pitch = pitch; }

void GameVictoryMedal::SetCoinColors(Color innerColor, Color borderColor) {
    _coinInner->color = innerColor;
    _coinBorder->color = borderColor;
}

void GameVictoryMedal::SetAnimationScales(Vec3 coinScale) {
    _coinBorder->object.SetLocalScale(coinScale);
    // The inner disc is kept at 85 percent, which leaves the border visible as a ring: a coin
    // scale of 1.2 gives 1.02 inside.
    _coinInner->object.SetLocalScale(coinScale * 0.85f);
    _positionNumber->object.SetLocalScale(coinScale);
}

void GameVictoryMedal::Animate() {
    _coinAnimation->Appari();
    _bandAnimation->Appari();
}

} // namespace Ostrevan::Brisolas::Game
