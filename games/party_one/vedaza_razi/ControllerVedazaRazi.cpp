/*
 * Sets up a match, starts and ends it, and hands out the tuning that fits the difficulty.
 * OnStarted lays out balls, camera and hoops; the camera stands still until Initialize calls
 * StartGame, and GameFinished raises OnGameEnd. Flaps come in through InputJump, by player, and go
 * to that player's ball.
 */
#include "games/party_one/vedaza_razi/ControllerVedazaRazi.h"

#include "games/party_one/vedaza_razi/AIController.h"

namespace Ostrevan::Brisolas::VedazaRazi {

DESCRIBE(ControllerVedazaRazi, LevelController) {
    FIELDS(_ballTemplate, _hoopsManager, _camera, _particlesManager, _ballConfigs, _aiConfigs, _audio,
           _playersSortingOrder, OnGameStart, OnGameEnd);
    NOT_EMPTY(_startPositions, _hoopsSize, _playerColors);
    type.Operation<static_cast<void (Self::*)(Player)>(&Self::InputJump)>("InputJump");
}

void ControllerVedazaRazi::OnStarted() {
    LevelController::OnStarted();
    SetupGame();
}

void ControllerVedazaRazi::SetupGame() {
    // Comes before the hoops are laid, as their size and spacing depend on difficultySetting.
    // Without a computer opponent the match is always Medium.
    if (!isVsComputer) {
        SetDifficulty(difficultyInvervalMedium.x);
        difficultySetting = Difficulty::Medium;
    }
    // Gives the manager the controller that SpawnHoopBatch reads below.
    _hoopsManager->Init(*this);
    for (const Player player : gameView()->GetPlayersPlaying()) AddBall(player);
    _camera->Init(*this);
    _hoopsManager->SpawnHoopBatch(); // last, so that the computer hears of these hoops
}

void ControllerVedazaRazi::AddBall(Player player) {
    Object& copy = _ballTemplate->object.Copy(&object, _startPositions.at(player));
    copy.name = NameOf(player);
    copy.SetActive(true);
    BallController& ball = *copy.Get<BallController>();
    // The sign makes a ball fall towards its own side: a Gravity of 2 becomes -2 at the top, and
    // Upwards() then gives -1.
    ball.Init(*this, player, _ballConfigs.Gravity * (PlayerMethods::SitsAtTheTop(player) ? -1 : 1));
    if (gameView()->IsPlayerBot(player)) copy.Add<AIController>().Init(*this);
    _players[player] = ball;
}

void ControllerVedazaRazi::Initialize() {
    LevelController::Initialize();
    StartGame();
}

void ControllerVedazaRazi::StartGame() {
    OnGameStart.Invoke();
    _camera->SetSpeed(GetBallSpeed().x);
}

void ControllerVedazaRazi::GameFinished(float victoryScreenDelay) {
    LevelController::GameFinished(victoryScreenDelay);
    EndGame();
}

void ControllerVedazaRazi::InputJump(Player player) {
    // A seat that nobody plays has no ball, and its flap is dropped.
    if (const auto ball = _players.find(player); ball != _players.end()) ball->second->Jump();
}

void ControllerVedazaRazi::PlayAudio(const SoundRef& clip, int channel) const {
    AudioManagerExtensionMethod::Play(clip, {.channel = channel, .playOnEmptyChannel = false});
}

float ControllerVedazaRazi::GetRandomDelay() const {
    return RastelFramework::Random(OfDifficulty(difficultySetting, AIConfigs().DelayBetweenJumps));
}

float ControllerVedazaRazi::GetHeightOffset() const {
    // With the default tuning Medium gives 0 as the precise aim and 0.2 as the loose one, so a
    // loose flap aims at 0.2 or -0.2. At a difficultyCalculated() of 1 the aim is always precise.
    const auto [precise, loose] = OfDifficulty(difficultySetting, AIConfigs().HeightOffset);
    Random& random = TheWorld().random;
    if (random.Float(0, 1) <= difficultyCalculated()) return precise;
    return random.Int(-1, 1) < 0 ? -loose : loose;
}

float ControllerVedazaRazi::GetDistanceToStopJumping() const {
    return OfDifficulty(difficultySetting, AIConfigs().DistanceToStopJumping);
}

} // namespace Ostrevan::Brisolas::VedazaRazi
