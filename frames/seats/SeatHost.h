// The part of a game's host that deals with the seats: who plays for a count of players, where left-handed
// players sit, and the labels, buttons, joysticks and turn indicators that each game brings for its seats.
// The app's host view is one of these, and so is the host that tests play games on (frames/TestGame.h).
#pragma once

#include "frames/GameView.h"

#include <map>

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

class GameButtonView;
class GameScoreView;

class SeatHost : public GameView {
public:
    // The one of the running game; none if its host is of another kind.
    static Maybe<SeatHost> Running();

    bool playingTeamMatch() const override { return playersCount() == TEAM_MATCH; }
    bool playingAgainstBot() const override { return playersCount() == 1; }
    // Only one person chooses it; the menus may still hold that choice when several play.
    Difficulty difficulty() const override {
        return playingAgainstBot() ? GameView::difficulty() : Difficulty::Medium;
    }
    bool IsPlayerPlaying(Player player) override;
    bool IsPlayerBot(Player player) override { return playingAgainstBot() && player != Player::RED; }
    // RED and BLUE may sit at the places of RED2 and BLUE2, where nobody else does.
    bool IsLeftHanded(Player player) const;
    Player GetNextStartingPlayer() override;

    // Before a game is made: its count of players; scores, starter, time and gravity as at the beginning; and
    // nothing left of the last game's seats.
    void InitializeGame(int playersCount);
    // Once it stands: labels go where the seats' controls leave them room.
    void UpdateScoreLayout();
    // All buttons, joysticks and the exit, while something else needs the players' eyes.
    void SetGameInteractionActive(bool active);
    // Whether a finger has lain there since before they came on.
    bool LandedBeforeGo(int finger) const;

    void UpdateScore(Player player, double score) override;
    void ShowUIScore(bool show) override;
    void ChangeTurn(Player player) override;
    void ShowCloseButton(bool show) override;
    void SetButtonActive(Player player, bool active) override;
    void SetJoystickActive(Player player, bool active) override;
    Ref<JoystickMobile> GetJoystickMobile(Player player) override;

    // Each view says that it is there, in any order.
    void InitScoreView(GameScoreView& view);
    void InitGameButtonView(GameButtonView& view);
    void InitTurnView(GameTurnView& view) override;
    void InitGameJoystickView(GameJoystickView& view) override;

    // None if the game has no button for that seat.
    Maybe<const GameButtonView> ButtonViewOf(Player player);

protected:
    // Who begins the first game of a new count of players.
    virtual Player DrawStartingPlayer();

    // The view that stands for each seat.
    std::map<Player, Ref<GameScoreView>> scoreViewsByPlayer;
    std::map<Player, Ref<GameButtonView>> buttonViewsByPlayer;
    std::map<Player, Ref<GameTurnView>> turnViewsByPlayer;
    std::map<Player, Ref<GameJoystickView>> joystickViewsByPlayer;
    std::optional<Player> currentTurnPlayer;
    Player nextStartingPlayer = Player::RED;
    int nextStartingPlayerPlayersCount = 0; // for which it was drawn
    bool showScoreViews = true;

private:
    template <class View, class F> void Note(std::map<Player, Ref<View>>& views, View& view, F&& takeOver);
    bool& IsButtonGreyed(Player player) { return greyedButtons_.at(static_cast<std::size_t>(player) - 1); }

    std::array<bool, ALL_PLAYERS.size()> greyedButtons_{}; // by the game
    std::optional<double> interactiveSince_ = 0;           // unscaled time; none while it is off
};

} // namespace Ostrevan::Brisolas::Game
