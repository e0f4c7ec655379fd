/*
 * Leads the match from shot to shot, mostly as a chain of tween callbacks. Init draws the winds
 * and starts SetupPlayer, which turns the view and rolls the target; then BringBow puts an arrow
 * on the bow and OpenShot hands over to the person or the computer. EndShot closes the circle,
 * going back to SetupPlayer for the same player or through EndRound to the next one or the end.
 * The counters of shot and round pick the wind and the distance, so they must be right before
 * SetupPlayer runs.
 */
#include "games/board/archery2/ControllerArchery2.h"

#include "games/common/SeatAngle.h"

namespace Ostrevan::NPlayers::Archery2 {

DESCRIBE(ControllerArchery2, LevelController) {
    type.Order(10); // after the touch area, so that a drag steers in its own frame
    FIELDS(_camera, _target, _bow, _bot, _arrowTemplate, _hitParticle, _hitParticleBullseye, _uiCamera,
           _uiContainer, _aim, _touchArea, _touchAreaGraphic, _windDisplay, _scoreText, _botsTurnText,
           _sounds, _onArrowLanded, _missText, _missTextColor);
    FIELDS(_numberOfRounds, _shotsPerRound, _targetMoveTime, _targetMoveTimeCountdown,
           _targetDistancePerRound, _windSpeedMinMax, _aimSpeed);
    FIELDS(_aimDelay, _aimDelayToShowCircle, _maxAimTime, _initialMoveDamping, _initialMoveDampingTime,
           _aimDistanceMultiplier, _aimMaxRadius, _initialAimOffsetMinMax, _bowAimPositionOffset);
    FIELDS(_arrowSpeed, _cameraTravelTimeOffset, _cameraDefaultDistance, _cameraZoomInOffset,
           _cameraAimOffset);
    NOT_EMPTY(_difficultySettings);
    OPERATIONS(OnBeginDragTouchArea, OnEndDragTouchArea);
}

// ---- Tuning by opponent ----

const Archery2DifficultySettings& ControllerArchery2::CurrentDifficultySettings() const {
    return OfDifficulty(gameView()->difficulty(), _difficultySettings);
}

const std::vector<float>& ControllerArchery2::TargetDistancePerRound() const {
    return gameView()->playingAgainstBot() ? CurrentDifficultySettings().TargetDistancePerRound
                                           : _targetDistancePerRound;
}

Vec2 ControllerArchery2::WindSpeedMinMax() const {
    return gameView()->playingAgainstBot() ? CurrentDifficultySettings().WindSpeedMinMax : _windSpeedMinMax;
}

float ControllerArchery2::AimSpeed() const {
    return gameView()->playingAgainstBot() ? CurrentDifficultySettings().AimSpeed : _aimSpeed;
}

// ---- The start ----

void ControllerArchery2::OnStarted() {
    LevelController::OnStarted();
    gameView()->StopCountdown();
    gameView()->ShowPlayerStartSelection({this, &ControllerArchery2::Init});
    _bot->Init(*this);
    // Taken before HideBow first moves the bow, because BowPlace derives each later place from it.
    _bowPosition = _bow->object.Position();
    // Rolls to the first round's distance while the starting player is still being chosen.
    MoveTarget(_targetMoveTimeCountdown);
    PlayAmbientSound();
}

void ControllerArchery2::PlayAmbientSound() {
    // Added once and used again by later calls, so that the ambience does not play twice over.
    if (!_ambientAudioSource) _ambientAudioSource = object.Add<SoundSource>();
    _ambientAudioSource->clip = _sounds.AmbientSounds;
    _ambientAudioSource->volume = _sounds.AmbientSoundVolume;
    _ambientAudioSource->loop = true;
    _ambientAudioSource->Play();
}

void ControllerArchery2::OnDisabled() {
    if (_ambientAudioSource) _ambientAudioSource->Stop();
}

void ControllerArchery2::Init(Player player) {
    _currentPlayer = _firstPlayer = player;
    DrawWinds();
    SetupPlayer();
}

Vec3 ControllerArchery2::RandomizeWindDirection() const {
    const float speed = RastelFramework::Random(WindSpeedMinMax());
    // Direction and speed travel in one vector: (0.6, 0.8) at speed 0.5 becomes (0.6, 0.8, 0.5).
    return {TheWorld().random.OnUnitCircle(), speed};
}

// All players of a round get the same winds.
void ControllerArchery2::DrawWinds() {
    _windDirections.resize(std::size_t(_shotsPerRound));
    for (Vec3& wind : _windDirections) wind = RandomizeWindDirection();
}

// ---- Before a shot: the view turns, the target rolls, the bow comes ----

void ControllerArchery2::SetupPlayer() {
    const Vec3 wind = _windDirections.at(std::size_t(_currentShotInRound));
    _windSpeed = wind.z;
    // Now scaled by the speed: (0.6, 0.8, 0.5) gives a drift of (0.3, 0.4).
    _windDirection = wind.xy() * _windSpeed;

    MoveCamera(CameraHome(), 0.6f);
    HideBow();
    // For the computer the view stays as it is, so the target can roll at once; for a person it
    // rolls after the turn.
    if (IsBotShooting()) return MoveTarget(_targetMoveTime, {this, &ControllerArchery2::BringBow});
    TransizioneExtensionMethod::Scompari(_botsTurnText, true);
    TurnViewToShooter();
}

void ControllerArchery2::TurnViewToShooter() {
    // Only the roll about z changes, while the tilt is kept from the start. The interface turns by
    // the opposite angle in the same step.
    RastelTween::Valore(object, _camera->object.Euler().z, SeatAngle(_currentPlayer), 0.5f)
        ->SetCurvaAnimazione(TipoCurvaAnimazione::Smooth)
        ->SetOnUpdate([this, tilt = _camera->object.Euler().x](float angle) {
            _camera->object.SetEuler({tilt, 0, angle});
            _uiContainer->SetLocalEuler({0, 0, -angle});
        })
        ->SetOnComplete([this] { MoveTarget(_targetMoveTime, {this, &ControllerArchery2::BringBow}); });
}

void ControllerArchery2::MoveTarget(float time, Callback<void()> callback) {
    const std::vector<float>& distances = TargetDistancePerRound();
    const auto round = std::size_t(_currentRound);
    // With the target already in place the callback runs at once, so the later shots of a round do
    // not wait for a roll of no length.
    if (round >= distances.size() || std::abs(_target->object.LocalPosition().z - distances[round]) < 1e-4f)
        return callback();
    RastelTween::MuoviZ(_target->object, distances[round], time)
        ->SetLocalCoordinate()
        ->SetCurvaAnimazione(TipoCurvaAnimazione::Smooth)
        ->SetOnComplete(std::move(callback));
}

void ControllerArchery2::MoveCamera(Vec3 position, float time, float delay, Callback<void()> callback) {
    // Already there, to within 0.00001: the callback then comes at once, without the delay.
    if ((_camera->object.Position() - position).SquaredLength() < 1e-10f) return callback();
    // Otherwise an earlier move would go on pulling the camera to its own goal.
    RastelTween::Cancella(_camera->object, Tween::TipoTween::Muovi);
    position.y = std::max(position.y, 0.0f);
    _cameraTween = RastelTween::Muovi(_camera->object, position, time)
                       ->SetDelay(delay)
                       ->SetCurvaAnimazione(TipoCurvaAnimazione::Smooth)
                       ->SetOnComplete(std::move(callback));
}

// The computer holds the bow on the other side.
Vec3 ControllerArchery2::BowPlace() const {
    // The remembered place is in world space, but the bow is moved in local coordinates.
    Vec3 place = object.PointToLocal(_bowPosition);
    if (IsBotShooting()) place.x = -place.x;
    return place;
}

// Only the depth differs from BowPlace, so the bow comes in straight along z.
void ControllerArchery2::HideBow() { _bow->object.SetLocalPosition({BowPlace().xy(), -10}); }

void ControllerArchery2::BringBow() {
    // The exchange gives back who shot last, so this block runs when the shooter changes and not
    // between the arrows of one series.
    if (std::exchange(_previousPlayer, _currentPlayer) != _currentPlayer) {
        _touchArea->CancellaTuttiTocchi(); // fingers from the turn before
        gameView()->ChangeTurn(_currentPlayer);
        AudioManagerExtensionMethod::Play(_sounds.PlayerTurnStarts);
    }
    NockArrow();

    // The bow starts out with a default player, which may be the one who begins. The comparison
    // below would then see no change, so the match's first shot is told apart by the counters.
    const bool isFirstShot = _currentRound == 0 && _currentShotInRound == 0 && _currentPlayer == _firstPlayer;
    // Must be settled before SetPlayer, after which the bow would match the current player every
    // time.
    const float time = isFirstShot || _bow->CurrentPlayer() != _currentPlayer ? 0.75f : 0.2f;
    _bow->ResetRotation();
    _bow->SetPlayer(_currentPlayer);
    HideBow();
    _bow->object.SetActive(true);
    RastelTween::Muovi(_bow->object, BowPlace(), time)
        ->SetLocalCoordinate()
        ->SetCurvaAnimazione(TipoCurvaAnimazione::Smooth)
        ->SetOnComplete({this, &ControllerArchery2::OpenShot});
}

void ControllerArchery2::NockArrow() {
    // A child of the bow's placeholder, so it comes in together with the bow.
    Object& arrow = _arrowTemplate->object.Copy(&_bow->ArrowPlaceholder());
    arrow.SetActive(true);
    _currentArrow = arrow.Get<Archery2Arrow>();
    _currentArrow->SetColor(PlayerMethods::GetColor(_currentPlayer));
    _currentArrow->Init(*this);
    if (!IsBotShooting()) return;
    // The bow has changed sides for the computer, so the arrow is mirrored across it as well: 0.1
    // to the right becomes 0.1 to the left.
    const Vec3 onBow = _bow->object.PointToLocal(arrow.Position());
    arrow.SetPosition(_bow->object.PointToWorld({-onBow.x, onBow.y, onBow.z}));
}

void ControllerArchery2::OpenShot() {
    _openedAt = TheWorld().clock.unscaledNow;
    if (IsBotShooting()) {
        _bot->Play();
        if (!_botsTurnText->IsActive()) TransizioneExtensionMethod::Appari(_botsTurnText);
    } else {
        // Left out for the computer, so a person's touch cannot draw its bow.
        SetCanTap(true);
    }
    // The dial wants a share of the strongest wind: speed 0.6 with an upper end of 0.8 shows as
    // 0.75. Zero is handled apart, as a range without wind has an upper end of 0 too.
    _windDisplay->SetWind(_windDirections[std::size_t(_currentShotInRound)].xy(),
                          _windSpeed > 0 ? _windSpeed / _windSpeedMinMax.y : 0);
    _windDisplay->SetActive(true);
}

// ---- After a shot ----

void ControllerArchery2::EndShot() { ++_currentShotInRound < _shotsPerRound ? SetupPlayer() : EndRound(); }

// One player's series is over, and with the last player's the round.
void ControllerArchery2::EndRound() {
    // Back to 0 before SetupPlayer uses it as an index into the winds.
    _currentShotInRound = 0;
    // The cycle is back at whoever began. If BLUE began among three, that is after RED, and only
    // then do new winds come.
    if (gameView()->GetNextPlayerInTurnCycle(_currentPlayer) == _firstPlayer) {
        ++_currentRound;
        DrawWinds();
    }
    // Rounds count from 0, so with three of them the match ends when the counter reaches 3.
    _currentRound < _numberOfRounds ? NextPlayer() : EndGame();
}

void ControllerArchery2::NextPlayer() {
    // Arrows stay in the target through a player's own series and are cleared for the next one.
    for (const Ref<Archery2Arrow>& arrow : _arrowsOnTarget) arrow->Hide();
    _arrowsOnTarget.clear();
    _currentPlayer = gameView()->GetNextPlayerInTurnCycle(_currentPlayer);
    SetupPlayer();
}

void ControllerArchery2::EndGame() {
    AudioManagerExtensionMethod::Play(_sounds.Victory);
    GameFinished(0);
}

} // namespace Ostrevan::NPlayers::Archery2
