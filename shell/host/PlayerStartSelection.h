// Draws who begins: the circles of the seats pulse in turn, slower and slower, until one stays. Part of the
// host's interface (shell/templates/PlayerStartSelection.yaml).
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"

class Routine;
class SoundSource;
class Transizione;

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

class PlayerStartElement;

class PlayerStartSelection : public Component {
public:
    Ref<PlayerStartElement> _redPlayerStart, _bluePlayerStart, _yellowPlayerStart, _greenPlayerStart,
        _red2PlayerStart, _blue2PlayerStart;
    Ref<Transizione> _backgroundAnimation;
    Ref<SoundSource> _selectionTickAudio, _selectionConfirmedAudio;
    Vec2 _selectionDurationRange{1.5f, 2.5f}; // seconds
    // What a pulse's scale gains in 0.01 s.
    float _scaleAnimationInitialSpeed = 0.05f, _scaleAnimationFinalSpeed = 0.01f;
    float _delayToStartScaleAnimation = 1;
    bool _testSelectionScreen = false; // shows one for four seats, to try the content out

    // Who takes part.
    void ConfigurePlayers(int playersCount, bool playingTeamMatch);
    // One of them, without the show.
    Player GetRandomPlayer() const;
    void StartSelection(Callback<void(Player)> onPlayerSelected);

    // The callback never comes then.
    void Stop();

    void OnFrame() override;
    // A game that is left takes its draw with it.
    void OnDisabled() override { Stop(); }

private:
    Routine SelectionRoutine(Callback<void(Player)> onPlayerSelected);
    Routine SelectPlayerRoutine();

    float _animationTimer = 0; // seconds of spinning
    float _animationStep = 0;  // the part of them that is over
    Ref<PlayerStartElement> _playerSelected;
    bool _startedScaleAnimation = false;
    std::vector<Ref<PlayerStartElement>> _players; // in the order of their pulses
};

} // namespace Ostrevan::Brisolas::Game
