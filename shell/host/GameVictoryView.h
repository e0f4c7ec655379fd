// A seat's panel on the victory screen, turned to whoever sits there. Part of the host's interface
// (shell/templates/VictoryPanel.yaml).
#pragma once

#include "frames/Player.h"
#include "runtime/math/Color.h"
#include "runtime/object/Component.h"

class Element;
class Graphic;
class SoundSource;
struct Anchor;

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

class GameVictoryMedal;

class GameVictoryView : public Component {
public:
    Player player = Player::RED;
    Ref<Element> _victoryCorner;
    Ref<Object> _victoryText, _consolation; // for winners, and for all others
    Ref<Object> _victoryWords, _drawWords;  // what the winners read: whether somebody has lost
    std::vector<Ref<Element>> _words;       // all texts, which stand below the medal
    Ref<Graphic> _victoryBackground;
    Ref<GameVictoryMedal> _victoryMedal;
    Ref<Object> _victoryParticlesContainer;
    std::vector<Ref<Object>> _victoryParticles;
    // All panels share them, so several winners are no louder than one.
    Ref<SoundSource> _confettiSound, _fanfare, _computersFanfare; // the last one for people who have lost
    Color _backgroundColorNotPlaying;

    void Hide();
    void ShowVictoryParticles();
    void ShowVictoryScreen() { ShowBackground(_backgroundColor); }
    // A corner in which nobody sits.
    void ShowNotPlaying() { ShowBackground(_backgroundColorNotPlaying); }
    void ShowVictoryMedal(int position);
    // In a draw all players are winners.
    void ShowVictoryText(bool isDraw = false);

    // The part of the screen that it takes, as its player sees it.
    void SetScreenHalfLayout();
    void SetLeftCornerLayout();
    void SetRightCornerLayout();
    void SetScreenFullLayout();
    void SetParticlesOrientation(bool leftOrientation);

    void OnStarted() override;

private:
    void ShowBackground(Color color);
    void SetLayout(const Anchor& anchor, Vec2 pivot, float medalScale);

    Color _backgroundColor;
    int _currentPosition = 0; // the place that it shows
};

} // namespace Ostrevan::Brisolas::Game
