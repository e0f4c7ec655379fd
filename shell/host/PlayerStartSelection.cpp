/*
 * Runs the draw as nested routines: the outer one shows the screen, waits, lets the inner one
 * spin, and then plays the closing animation and calls back. ConfigurePlayers has to come first,
 * because an empty list makes StartSelection throw. OnFrame adds up the time while the flag is
 * set, and the spin reads that sum both to slow down and to know when to end. The inner routine
 * leaves its result in _playerSelected.
 */
#include "shell/host/PlayerStartSelection.h"

#include "framework/transition/Transizione.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"
#include "runtime/sound/SoundSource.h"
#include "runtime/ui/Graphic.h"
#include "shared/utils/ListUtil.h"
#include "shell/host/PlayerStartElement.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(PlayerStartSelection, Component) {
    FIELDS(_redPlayerStart, _bluePlayerStart, _yellowPlayerStart, _greenPlayerStart, _red2PlayerStart,
           _blue2PlayerStart, _backgroundAnimation, _selectionTickAudio, _selectionConfirmedAudio,
           _selectionDurationRange, _scaleAnimationInitialSpeed, _scaleAnimationFinalSpeed,
           _delayToStartScaleAnimation, _testSelectionScreen);
}

// The order of the list is the order of the pulses. Two seats give red, blue; three give red,
// blue, green; four give red, yellow, blue, green. A count of zero or less leaves the list empty,
// and a team match ignores the count.
void PlayerStartSelection::ConfigurePlayers(int playersCount, bool playingTeamMatch) {
    if (playingTeamMatch) {
        _players = {_redPlayerStart, _red2PlayerStart, _bluePlayerStart, _blue2PlayerStart};
        return;
    }
    _players.clear();
    if (playersCount <= 0) return;
    _players.push_back(_redPlayerStart);
    if (playersCount > 3) _players.push_back(_yellowPlayerStart);
    _players.push_back(_bluePlayerStart);
    if (playersCount >= 3) _players.push_back(_greenPlayerStart);
}

Player PlayerStartSelection::GetRandomPlayer() const {
    return Shared::Utils::ListUtil::GetRandomItem(_players)->GetPlayer();
}

void PlayerStartSelection::StartSelection(Callback<void(Player)> onPlayerSelected) {
    if (_players.empty()) throw std::logic_error("There is nobody to draw from");
    StopRoutines(); // a newer one takes its place
    _animationTimer = _animationStep = 0;
    Run(SelectionRoutine(std::move(onPlayerSelected)));
}

void PlayerStartSelection::OnFrame() {
    // The exchange clears the switch as it reads it, so that one tick in the content gives one
    // draw and not one in each frame.
    if (std::exchange(_testSelectionScreen, false)) {
        ConfigurePlayers(4, false);
        StartSelection({});
    }
    if (_startedScaleAnimation) _animationTimer += TheWorld().clock.delta;
}

void PlayerStartSelection::Stop() {
    // A stopped routine never reaches its own last lines, so what they would have put back, the
    // flag and the screen, is put back here.
    StopRoutines();
    _startedScaleAnimation = false;
    _backgroundAnimation->Disattiva();
    for (const Ref<PlayerStartElement>& circle : _players) circle->_scaleAnimation->Disattiva();
}

Routine PlayerStartSelection::SelectionRoutine(Callback<void(Player)> onPlayerSelected) {
    auto& background = _backgroundAnimation->object.GetOrAdd<CanvasGroup>();
    background.touchable = true;
    _backgroundAnimation->Appari();
    for (const Ref<PlayerStartElement>& circle : _players) {
        circle->PrepareAnimations();
        circle->_scaleAnimation->Appari();
    }
    co_await Seconds(_delayToStartScaleAnimation);

    // OnFrame counts time only while this is set. With a positive duration the spin would never
    // end without it.
    _startedScaleAnimation = true;
    co_await SelectPlayerRoutine();
    _startedScaleAnimation = false;
    co_await _playerSelected->SelectedAnimationRoutine();

    _selectionConfirmedAudio->Play();
    background.touchable = false; // nobody waits for it to fade
    _backgroundAnimation->Scompari(true);
    onPlayerSelected(_playerSelected->GetPlayer());
}

// The speed is fixed when a circle's turn begins, so running out of time does not cut a pulse
// short: the next circle whose turn begins is the one that stays. With a duration of 2 and a timer
// at 1 the step is 0.5 and the speed 0.03, which takes a circle from 1 to 1.3 in about 0.1 s.
Routine PlayerStartSelection::SelectPlayerRoutine() {
    Random& random = TheWorld().random;
    const float duration = random.Float(_selectionDurationRange.x, _selectionDurationRange.y);
    for (std::size_t i = std::size_t(random.Int(0, int(_players.size())));; i = (i + 1) % _players.size()) {
        // A duration of zero would divide by zero; it counts as over, and the circle that starts
        // wins.
        _animationStep = duration > 0 ? Clamp01(_animationTimer / duration) : 1;
        const float speed = Lerp(_scaleAnimationInitialSpeed, _scaleAnimationFinalSpeed, _animationStep);
        const Ref<PlayerStartElement> circle = _players[i];
        // Each step takes a frame, however long that was: the spin ends by the clock.
        do co_await NextFrame();
        while (circle->IncreasingScale(speed));
        _selectionTickAudio->Play();
        // Leaving before the shrinking half keeps the winner at its full scale.
        if (_animationStep >= 1) {
            _playerSelected = circle;
            break;
        }
        do co_await NextFrame();
        while (circle->DecreasingScale(speed));
    }
    // It passes over the others on its way to the middle.
    Object& chosen = _playerSelected->object;
    chosen.SetSiblingIndex(chosen.Parent()->ChildCount() - 1);
    for (const Ref<PlayerStartElement>& circle : _players)
        if (circle != _playerSelected) circle->_scaleAnimation->Scompari(true);
}

} // namespace Ostrevan::Brisolas::Game
