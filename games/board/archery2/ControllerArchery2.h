// Archery in turns: three rounds of three arrows each, at a target that rolls further away, in the wind. A
// drag draws the bow and steers the sight like a joystick; letting go shoots.
//
// ControllerArchery2.cpp has the turns, Aiming.cpp the drawn bow, Shot.cpp the arrow's way to its score.
#pragma once

#include "framework/text/StringaTradotta.h"
#include "games/board/archery2/Archery2Aim.h"
#include "games/board/archery2/Archery2Arrow.h"
#include "games/board/archery2/Archery2Bot.h"
#include "games/board/archery2/Archery2Bow.h"
#include "games/board/archery2/Archery2Target.h"
#include "games/board/archery2/Archery2WindDisplay.h"

namespace Ostrevan::NPlayers::Archery2 {

struct Archery2DifficultySettings {
    std::vector<float> TargetDistancePerRound;
    Vec2 WindSpeedMinMax{0, 1};
    float AimSpeed = 1;
};
RECORD_FIELDS(Archery2DifficultySettings, TargetDistancePerRound, WindSpeedMinMax, AimSpeed)

struct Archery2Sounds {
    SoundRef AmbientSounds, PlayerTurnStarts, ArrowPrepare, ArrowTravel, Miss, Victory;
    std::vector<SoundRef> ArrowLaunch, BoardHit, WoodHit;
    std::vector<SoundRef> Scoring; // from one point up
    float AmbientSoundVolume = 0.5f;
};
RECORD_FIELDS(Archery2Sounds, AmbientSounds, PlayerTurnStarts, ArrowPrepare, ArrowTravel, Miss, Victory,
              ArrowLaunch, BoardHit, WoodHit, Scoring, AmbientSoundVolume)

class ControllerArchery2 : public LevelController {
public:
    // ---- The range ----
    Ref<Camera> _camera;
    Ref<Archery2Target> _target;
    Ref<Archery2Bow> _bow;
    Ref<Archery2Bot> _bot;
    Ref<Archery2Arrow> _arrowTemplate;
    Ref<Particles> _hitParticle, _hitParticleBullseye;
    Archery2Sounds _sounds;
    Event<int> _onArrowLanded; // with its score

    // ---- The interface ----
    Ref<Camera> _uiCamera;
    Ref<Object> _uiContainer; // turns with the seat
    Ref<Archery2Aim> _aim;
    Ref<Touchable> _touchArea;
    Ref<Element> _touchAreaGraphic; // where a drag may begin
    Ref<Archery2WindDisplay> _windDisplay;
    Ref<Label> _scoreText;
    StringaTradotta _missText;
    Color _missTextColor;
    Ref<Object> _botsTurnText;

    // ---- The match ----
    int _numberOfRounds = 3, _shotsPerRound = 3;
    float _targetMoveTime = 2, _targetMoveTimeCountdown = 1;
    // Among people. Against the computer the difficulty's record holds in place of these three.
    std::vector<float> _targetDistancePerRound;
    Vec2 _windSpeedMinMax{0, 1}; // its upper end is always that of the dial
    float _aimSpeed = 1;         // the share of the steering vector that the aim moves in 1/60 s
    std::vector<Archery2DifficultySettings> _difficultySettings;

    // ---- Aiming ----
    float _aimDelay = 0.5f; // an earlier release undoes the draw
    float _aimDelayToShowCircle = 2, _maxAimTime = 2;
    float _initialMoveDamping = 0.9f, _initialMoveDampingTime = 0.5f;
    float _aimDistanceMultiplier = 1;
    float _aimMaxRadius = 1; // at distance 15
    Vec2 _initialAimOffsetMinMax{0.2f, 1.2f};
    float _bowAimPositionOffset = 0;

    // ---- Flight and camera ----
    float _arrowSpeed = 10;
    float _cameraTravelTimeOffset = 1.1f;
    float _cameraDefaultDistance = 10, _cameraZoomInOffset = 7, _cameraAimOffset = 1;

    Archery2Aim& Aim() const { return *_aim; }
    Archery2Target& Target() const { return *_target; }
    const Archery2Sounds& Sounds() const { return _sounds; }
    Player CurrentPlayer() const { return _currentPlayer; }
    bool IsBotShooting() const { return gameView()->IsPlayerBot(_currentPlayer); }
    int CurrentRound() const { return _currentRound; }
    int CurrentShotInRound() const { return _currentShotInRound; }
    const ToccoRef& CurrentTouch() const { return _currentTouch; }
    const std::optional<Vec3>& AimPosition() const { return _aimPosition; }
    std::optional<Vec3>& TouchDirection() { return _touchDirection; }
    // How far the wind carries this shot.
    Vec3 WindDirection() const { return _windDirection; }

    const Archery2DifficultySettings& CurrentDifficultySettings() const;
    const std::vector<float>& TargetDistancePerRound() const;
    Vec2 WindSpeedMinMax() const;
    float AimSpeed() const;

    void Init(Player player);
    void OnBeginDragTouchArea(ToccoRef touch);
    void OnEndDragTouchArea(ToccoRef touch);
    void PullArrow();
    void ReleaseArrow(bool isLetGo = true);
    void ShootArrow() { Run(Shot()); }
    void ArrowCollidedWithGround(Archery2Arrow& arrow);

    Vec3 GetTargetPoint(float x, float y) const { return _target->object.PointToWorld({x, y, 0}); }
    Vec3 GetTargetPoint(Vec2 point) const { return GetTargetPoint(point.x, point.y); }
    static Vec3 LissajousCurve(float time, float a, float b);
    static Vec2 RandomPointInsideAnnulus(Vec2 point, float minRadius, float maxRadius);

    void MoveCamera(Vec3 position, float time, float delay = 0, Callback<void()> callback = {});
    void MoveTarget(float time, Callback<void()> callback = {});
    void SetAimPosition(Vec3 position);
    void ShowScoreText(Vec3 position, std::string score, Color color);
    void ShowHitEffect(Archery2TargetSection& section, Vec3 targetPoint);
    void PlayHitSound(int score);
    void PlayAmbientSound();

    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Vec3 RandomizeWindDirection() const;
    void DrawWinds();
    void SetupPlayer();
    void TurnViewToShooter();
    void NockArrow();
    void BringBow();
    void OpenShot();
    void EndShot();
    void EndRound();
    void NextPlayer();
    void EndGame();

    bool IsAtRest(const Tocco& finger) const;
    void MoveAim();
    void RunAimTime();
    void UndoDraw();
    Routine Shot();

    Vec3 CameraHome() const { return object.Position() - Vec3(0, 0, _cameraDefaultDistance); }
    Vec3 BowPlace() const;
    void HideBow();
    void SlideBow(float offset, float time);
    // The place on the interface that lies over a point of the range.
    Vec3 OnInterface(Vec3 point) const;

    Player _currentPlayer = Player{}, _previousPlayer = Player{}, _firstPlayer = Player{};
    int _currentShotInRound = 0, _currentRound = 0;
    std::vector<Vec3> _windDirections; // for each shot of the round: the direction in x and y, the speed in z
    Vec3 _windDirection;
    float _windSpeed = 0;

    double _openedAt = 0; // when the shot was, in unscaled time
    ToccoRef _currentTouch;
    std::optional<Vec3> _aimPosition, _touchDirection;
    float _aimTime = 0, _moveDampingElapsedTime = 0;

    Ref<Archery2Arrow> _currentArrow;
    std::vector<Ref<Archery2Arrow>> _arrowsOnTarget;
    Vec3 _bowPosition;
    TweenRef _cameraTween;
    Ref<SoundSource> _ambientAudioSource;
};

} // namespace Ostrevan::NPlayers::Archery2
