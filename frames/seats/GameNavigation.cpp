#include "frames/seats/GameNavigation.h"

#include "frames/seats/GameCloseButtonView.h"
#include "frames/seats/GameScoreLayout.h"
#include "framework/transition/Transizione.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Canvas.h"
#include "shared/ads/AdsManager.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(GameNavigation, Component) {
    FIELDS(_gameUI, _adsUI, _closeButton, _scoreLayout);
    MAY_BE_NONE(_gameButtons, _gameJoysticks);
    type.Order(-998); // right after the safe area, so that a game's own frame sees the room that it has
}

void GameNavigation::OnBannerHeight(float height) {
    _adsContainerHeight = Shared::Ads::AdsManager::ComputeLocalBannerHeight(Canvas::Of(object), height);
    _adsUI->object.SetActive(height > 0);
}

float GameNavigation::BannerHeight() const { return _adsUI->object.IsActiveSelf() ? _adsContainerHeight : 0; }

float GameNavigation::BannerPart() const { return BannerHeight() / Canvas::Of(object)->Size().y; }

void GameNavigation::OnFrame() {
    // The game stands above the banner, which covers the unsafe area at the bottom, too.
    const float height = BannerHeight();
    _gameUI->margin.bottom = std::max(_gameUI->margin.bottom, height);
    if (_adsUI->Size().y != height) _adsUI->SetSize({_adsUI->Size().x, height});
}

bool GameNavigation::ButtonsOrJoysticksAreActive() const {
    return (_gameButtons && _gameButtons->IsActive()) || (_gameJoysticks && _gameJoysticks->IsActive());
}

void GameNavigation::SetCloseGameButtonActive(bool active) {
    if (active) {
        TransizioneExtensionMethod::Appari(_closeButton);
        return;
    }
    // At once, not when it has faded.
    if (auto button = _closeButton->Get<GameCloseButtonView>()) button->CancelExit();
    TransizioneExtensionMethod::Scompari(_closeButton, true);
}

void GameNavigation::OnScoreLayoutUpdate(bool scoreLayoutForCPU) {
    _scoreLayout->UpdateScoreLayout(scoreLayoutForCPU);
}

} // namespace Ostrevan::Brisolas::Game
