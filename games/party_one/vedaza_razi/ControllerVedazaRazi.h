// Winged balls race through hoops, a point for each. Every ball falls towards its own player's side of the
// table, and flaps away from it.
#pragma once

#include "games/party_one/vedaza_razi/BallController.h"
#include "games/party_one/vedaza_razi/Hoops.h"
#include "games/party_one/vedaza_razi/Scenery.h"
#include "games/party_one/vedaza_razi/Tuning.h"

namespace Ostrevan::Brisolas::VedazaRazi {

class ControllerVedazaRazi : public LevelController {
public:
    Ref<BallController> _ballTemplate;
    std::map<Player, Vec2> _startPositions; // apart, so that everybody finds their own ball
    BallData _ballConfigs;
    AIData _aiConfigs;
    std::vector<float> _hoopsSize;
    Ref<VedazaRazi::HoopsManager> _hoopsManager;
    Ref<CameraController> _camera;
    Ref<VedazaRaziParticlesManager> _particlesManager;
    GameAudio _audio;
    std::vector<Color> _playerColors; // from RED to BLUE2
    std::vector<Player> _playersSortingOrder{Player::YELLOW, Player::GREEN, Player::BLUE2,
                                             Player::RED2,   Player::BLUE,  Player::RED};
    Event<> OnGameStart, OnGameEnd;

    const std::map<Player, Ref<BallController>>& Players() const { return _players; }
    const BallData& BallConfigs() const { return _ballConfigs; }
    const AIData& AIConfigs() const { return _aiConfigs; }
    VedazaRazi::HoopsManager& HoopsManager() const { return *_hoopsManager; }
    CameraController& Camera() const { return *_camera; }
    VedazaRaziParticlesManager& ParticlesManager() const { return *_particlesManager; }
    const GameAudio& Audio() const { return _audio; }
    const std::vector<Color>& PlayerColors() const { return _playerColors; }
    const std::vector<Player>& PlayersSortingOrder() const { return _playersSortingOrder; }

    Difficulty GetCurrentDifficulty() const { return difficultySetting; }
    float HoopsSize() const { return OfDifficulty(difficultySetting, _hoopsSize); }
    Vec2 GetBallSpeed() const { return OfDifficulty(difficultySetting, BallConfigs().Speed); }
    float GetRandomDelay() const;
    // The stronger the computer, the more often this is its precise aim.
    float GetHeightOffset() const;
    float GetDistanceToStopJumping() const;

    void InputJump(int playerId) { InputJump(Player(playerId)); }
    void InputJump(Player player);
    void PlayAudio(const SoundRef& clip, int channel) const;
    void AddPoint(Player player, int points) { IncreasePlayerScore(player, points); }
    void EndGame() { OnGameEnd.Invoke(); }

    void OnStarted() override;
    void Initialize() override;
    using LevelController::GameFinished;
    void GameFinished(float victoryScreenDelay = 0) override;

private:
    void SetupGame();
    void AddBall(Player player);
    void StartGame();

    std::map<Player, Ref<BallController>> _players;
};

} // namespace Ostrevan::Brisolas::VedazaRazi
