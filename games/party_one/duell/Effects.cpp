#include "games/party_one/duell/Effects.h"

#include "frames/ParticlePlayerWinner.h"

namespace Ostrevan::Brisolas::Duell {

DESCRIBE(EffectsController, Component) {
    REQUIRED(_saberCutVFX, _saberCutStarsVFX, _saberRedFailVFX, _saberBlueFailVFX, _saberYellowFailVFX,
             _saberGreenFailVFX, _fruitSplashVFX, _saberSwooshSFX, _saberCutSFX, _saberFailSFX);
    FIELDS(_fruitSplashColors);
}
DESCRIBE(CameraController, Component) {}
DESCRIBE(FencerLook, Component) { REQUIRED(saber, figure, texts, pointPlace); }

void EffectsController::SetFruitSplashColor(FruitType fruitType) {
    const auto found = std::ranges::find(_fruitSplashColors, fruitType, &FruitSplashColor::FruitKey);
    if (found != _fruitSplashColors.end())
        ParticleSystemExtension::SetStartColor(*_fruitSplashVFX, found->ColorValue);
}

void EffectsController::PlaySaberCutEffect(SaberType saberType) {
    const Player player = SaberTypeMethods::ToPlayer(saberType);
    _saberCutSFX->Play();
    ParticleSystemExtension::SetPlayerColor(*_saberCutStarsVFX, player);
    ParticleSystemExtension::PlayWithPlayerColor(*_saberCutVFX, player, 0.35f);
    _fruitSplashVFX->Play();
}

void EffectsController::PlaySaberFailEffect(SaberType saberType) {
    _saberFailSFX->Play();
    if (saberType == SaberType::SaberRed) _saberRedFailVFX->Play();
    if (saberType == SaberType::SaberBlue) _saberBlueFailVFX->Play();
    if (saberType == SaberType::SaberYellow) _saberYellowFailVFX->Play();
    if (saberType == SaberType::SaberGreen) _saberGreenFailVFX->Play();
}

void FencerLook::OnStarted() { saber->Blade().OnCutTriggered.Add({this, &FencerLook::OnCut}); }

void FencerLook::OnCut(SaberType) {
    hasCut_ = true;
    texts->Show("+1", figure->player, pointPlace->Position());
}

void FencerLook::OnFrame() {
    using enum Face::Mood;
    if (!saber->IsAnimating()) hasCut_ = false;
    figure->isDizzy = saber->_saberFailResetAnimation.IsRunning();
    figure->face->mood = hasCut_                          ? Cheer
                         : saber->_saberTrail->IsActive() ? Strain
                         : saber->IsAnimating()           ? Pout
                                                          : Calm;
}

} // namespace Ostrevan::Brisolas::Duell
