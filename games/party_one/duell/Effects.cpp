/*
 * Turns a strike into sounds and particles, coloured by the player who struck or by the fruit. The
 * splash colour is shared state: SetFruitSplashColor writes it, PlaySaberCutEffect shows it, and
 * FencerLook reads it again when onJuice fires. So the colour must be set before the cut effect
 * plays.
 */
#include "games/party_one/duell/Effects.h"

#include "frames/ParticlePlayerWinner.h"

namespace Ostrevan::Brisolas::Duell {

DESCRIBE(EffectsController, Component) {
    FIELDS(_saberCutVFX, _saberCutStarsVFX, _saberRedFailVFX, _saberBlueFailVFX, _saberYellowFailVFX,
           _saberGreenFailVFX, _fruitSplashVFX, _saberSwooshSFX, _saberCutSFX, _saberFailSFX,
           _fruitSplashColors);
}
DESCRIBE(CameraController, Component) {}

void EffectsController::SetFruitSplashColor(FruitType fruitType) {
    const auto found = std::ranges::find(_fruitSplashColors, fruitType, &FruitSplashColor::FruitKey);
    // A fruit missing from the list leaves the splash in its former colour.
    if (found != _fruitSplashColors.end())
        ParticleSystemExtension::SetStartColor(*_fruitSplashVFX, found->ColorValue);
}

void EffectsController::PlaySaberCutEffect(SaberType saberType) {
    const Player player = SaberTypeMethods::ToPlayer(saberType);
    _saberCutSFX->Play();
    ParticleSystemExtension::SetPlayerColor(*_saberCutStarsVFX, player);
    ParticleSystemExtension::PlayWithPlayerColor(*_saberCutVFX, player, 0.35f);
    _fruitSplashVFX->Play();
    // FencerLook answers this by tinting the juice on the other players' faces.
    onJuice.Invoke(saberType);
}

void EffectsController::PlaySaberFailEffect(SaberType saberType) {
    _saberFailSFX->Play();
    // A type of None matches no branch and gives the sound alone.
    if (saberType == SaberType::SaberRed) _saberRedFailVFX->Play();
    if (saberType == SaberType::SaberBlue) _saberBlueFailVFX->Play();
    if (saberType == SaberType::SaberYellow) _saberYellowFailVFX->Play();
    if (saberType == SaberType::SaberGreen) _saberGreenFailVFX->Play();
}

} // namespace Ostrevan::Brisolas::Duell
