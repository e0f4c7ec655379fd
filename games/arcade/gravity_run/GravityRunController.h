// Upside down: all run by themselves, and a tap turns a runner's gravity round. Who drops out of the view is
// out; the last one left wins the round. Runners, camera and track follow the four events of a round.
#pragma once

#include "frames/seats/GameButtonView.h"
#include "games/arcade/gravity_run/GravityRunEntity.h"

#include <set>

namespace Ostrevan::Brisolas::GravityRun {

class GravityRunBot;

class GravityRunController : public LevelController {
public:
    static inline PerWorld<Ref<GravityRunController>> instance;
    // In the order of a round. A draw has no OnRoundWin; the reset happens behind the black panel.
    static inline PerWorld<Event<>> OnRoundStart, OnRoundEnd;
    static inline PerWorld<Event<Player>> OnRoundWin;
    static inline PerWorld<Event<>> OnRoundReset;

    // ---- Set in the template ----
    Ref<GravityRunSettings> settings;
    std::vector<float> playersXOffset; // the seat in front first
    bool ignorePlayerDeath = false;
    LayerMask groundMask;
    std::vector<Ref<GravityRunEntity>> playersEntity;
    Ref<GravityRunBot> gravityRunBot; // BLUE's, against the computer
    Ref<Graphic> blackPanel;
    std::map<Player, Ref<Object>> drawSigns; // one for each side of the table
    std::vector<Ref<GameButtonView>> buttons;
    float drawInterval = 0; // so long the last runner has to outlive the one before

    // ---- The game as it runs ----
    std::set<Player> alivePlayers;
    std::map<Player, float> playersXOffsetDictionary;
    Player playerInFront = Player::RED; // in the next round
    bool gameOver = false;

    float GetPlayerXOffset(Player player) const { return playersXOffsetDictionary.at(player); }
    void AddLivingPlayer(Player player) { alivePlayers.insert(player); }
    void HandlePlayerDeath(Player player);
    // Whoever runs for a seat, once the first round has begun.
    Ref<GravityRunEntity>& RunnerOf(Player player);

    void Initialize() override;
    void OnCreated() override { instance = this; }
    void OnStarted() override;

private:
    static constexpr float countdownOverlayAlpha = 0.5f, fadeInStartDelay = 0.15f;

    void AssignOffsets();
    void SetButtons();
    void HandleButtonsState(bool active);
    void HandleWinOrDraw();
    void StartNewRoundAfterWin(Player winner, bool finishGame);
    void StartNewRoundAfterDraw();
    void ShowDraw();
    Routine NewRoundRoutine(std::optional<Player> winner, bool finishGame);
    Routine FadePanel(float from, float to, float seconds);
    void StartGameAfterCountdown();
};

} // namespace Ostrevan::Brisolas::GravityRun
