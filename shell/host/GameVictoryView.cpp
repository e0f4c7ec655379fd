/*
 * Shows one player's result in steps that the host times: particles for winners, the background,
 * the medal, then the text. The panel registers with the host when it starts and is hidden there;
 * before a result the host usually gives it a layout, which places the corner, the medal's scale
 * and the words together.
 */
#include "shell/host/GameVictoryView.h"

#include "runtime/object/Describe.h"
#include "runtime/sound/SoundSource.h"
#include "runtime/ui/Graphic.h"
#include "shell/host/DirirudiZozeRiri.h"
#include "shell/host/GameVictoryMedal.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(GameVictoryView, Component) {
    type.Order(-10); // the host knows it when the game's controller starts, which may end the game at once
    FIELDS(player, _victoryCorner, _victoryText, _consolation, _victoryWords, _drawWords, _words,
           _victoryBackground, _victoryMedal, _victoryParticlesContainer, _victoryParticles, _confettiSound,
           _fanfare, _computersFanfare, _backgroundColorNotPlaying);
}

void GameVictoryView::OnStarted() {
    // Kept before anything is shown, because ShowBackground overwrites the graphic's colour, also
    // with the one for an empty corner.
    _backgroundColor = _victoryBackground->color;
    DirirudiZozeRiri::instance->InitVictoryView(*this);
}

// ---- What it shows ----

void GameVictoryView::Hide() {
    _victoryCorner->object.SetActive(false);
    _victoryBackground->object.SetActive(false);
    _victoryMedal->object.SetActive(false);
    _victoryText->SetActive(false);
    _consolation->SetActive(false);
    for (const Ref<Object>& particles : _victoryParticles) particles->SetActive(false);
}

void GameVictoryView::ShowVictoryParticles() {
    // The corner must be on before the background is, as winners' particles come first.
    _victoryCorner->object.SetActive(true);
    for (const Ref<Object>& particles : _victoryParticles) particles->SetActive(true);
    _confettiSound->Play();
}

void GameVictoryView::ShowBackground(Color color) {
    _victoryBackground->color = color;
    _victoryBackground->object.SetActive(true);
    _victoryCorner->object.SetActive(true);
}

void GameVictoryView::ShowVictoryMedal(int position) {
    _currentPosition = position;
    _victoryMedal->ConfigureMedal(position);
    _victoryMedal->object.SetActive(true);
    _victoryMedal->Animate();
    // Everyone below first place gets the consolation; winners get their text later from
    // ShowVictoryText.
    _consolation->SetActive(position > 1);
}

void GameVictoryView::ShowVictoryText(bool isDraw) {
    // Both are set each time, since the panel is used again and may still hold the words of an
    // earlier game.
    _victoryWords->SetActive(!isDraw);
    _drawWords->SetActive(isDraw);
    _victoryText->SetActive(true);
    (!isDraw && DirirudiZozeRiri::instance->IsPlayerBot(player) ? _computersFanfare : _fanfare)->Play();
}

// ---- Where ----

void GameVictoryView::SetLayout(const Anchor& anchor, Vec2 pivot, float medalScale) {
    _victoryCorner->anchor = anchor;
    _victoryCorner->pivot = pivot;
    _victoryCorner->LayOut();
    _victoryMedal->object.SetLocalScale(medalScale);
    // The words move down as the medal grows: a scale of 1 puts them at -285, the full screen's
    // 1.7 at -449.5.
    for (const Ref<Element>& words : _words) words->SetOffset({0, -50 - 235 * medalScale});
}

void GameVictoryView::SetScreenHalfLayout() { SetLayout({{0, 0}, {1, 0.5f}}, {0.5f, 1}, 1); }
void GameVictoryView::SetLeftCornerLayout() { SetLayout({{0, 0}, {0.5f, 0.5f}}, {0, 1}, 1); }
void GameVictoryView::SetRightCornerLayout() { SetLayout({{0.5f, 0}, {1, 0.5f}}, {0, 1}, 1); }
void GameVictoryView::SetScreenFullLayout() { SetLayout({{0, 0}, {1, 1}}, {0.5f, 0.5f}, 1.7f); }

void GameVictoryView::SetParticlesOrientation(bool leftOrientation) {
    // A negative x scale mirrors the particles, so one set serves both sides.
    _victoryParticlesContainer->SetLocalScale({leftOrientation ? -1.0f : 1.0f, 1, 1});
}

} // namespace Ostrevan::Brisolas::Game
