// What is seen and heard of a strike. Nothing here changes the outcome.
#pragma once

#include "games/party_one/duell/Items.h"
#include "games/party_one/duell/SaberType.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::Duell {

struct FruitSplashColor {
    FruitType FruitKey = FruitType::Orange;
    Color ColorValue;
};
RECORD_FIELDS(FruitSplashColor, FruitKey, ColorValue)

class EffectsController : public Component {
public:
    Ref<Particles> _saberCutVFX, _saberCutStarsVFX; // the stars lie below the first, and play with it
    Ref<Particles> _saberRedFailVFX, _saberBlueFailVFX, _saberYellowFailVFX, _saberGreenFailVFX;
    Ref<Particles> _fruitSplashVFX;
    Ref<SoundSource> _saberSwooshSFX, _saberCutSFX, _saberFailSFX;
    std::vector<FruitSplashColor> _fruitSplashColors;
    Event<SaberType> onJuice; // who has cut

    void SetFruitSplashColor(FruitType fruitType);
    void PlaySaberCutEffect(SaberType saberType);
    void PlaySaberFailEffect(SaberType saberType);
    void PlaySaberSwoosh() { _saberSwooshSFX->Play(); }
};

class CameraController : public Component {
public:
    void ShakeCamera() { RastelTween::Shake(object, 0.2f, 0.2f, Vec3(0, 0, -10)); }
};

} // namespace Ostrevan::Brisolas::Duell
