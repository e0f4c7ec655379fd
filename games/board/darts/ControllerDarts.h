// 301: two presses aim a dart, and who first is at exactly zero wins. A dart that is worth too much is void.
#pragma once

#include "frames/seats/GameButtonView.h"
#include "games/board/darts/DartsPieces.h"

namespace Ostrevan::NPlayers::Darts {

// Stops the sliders as people do, by a map of the board's scores.
class DartsBot : public Component {
public:
    // Seconds before it watches each slider, the largest error before difficulty scales it, and
    // the spacing of the map. A step of 0.05 makes about 40 by 40 points.
    float _delay = 1, _variance = 0.1f, _step = 0.05f;

    // Must come before Play: it sets _controller and fills the map, and both are used without a
    // test.
    void Init(ControllerDarts& controller);
    // Starts the routine and returns; the presses come frames later.
    void Play(int currentScore) { Run(PlayRoutine(currentScore)); }
    Routine PlayRoutine(int currentScore);
    // The best single field that isn't worth more than currentScore, or the largest int if there
    // is none.
    int GetTargetScore(int currentScore) const;
    Vec2 GetPoint(int currentScore) const;
    // The height to stop at when x is already fixed.
    float GetBestY(float x, int currentScore) const;

private:
    Routine StopAt(Ref<DartsSlider> slider, float value);
    float WithError(float value) const;
    // Not owned; set by Init.
    ControllerDarts* _controller = nullptr;
    // Points in slider values, with -1 as the score beside the fields.
    std::vector<std::pair<Vec2, int>> _scoreByPoint;
};

// Holds the rules, the turn and the view in one component. The public fields are set by the
// template; the state of a turn is private at the end, and the bot gets at it through the methods
// and the two sliders.
class ControllerDarts : public LevelController {
public:
    Ref<Camera> _camera;
    Ref<DartsTarget> _target;
    Ref<Object> _dartTemplate, _dartSpawnPoint, _botDartSpawnPoint, _aimHelper, _dartShadow, _botsTurnText,
        _zoomInButton, _openMark, _closeMark;
    Ref<SpriteRenderer> _backgroundRenderer;
    Ref<DartsBot> _bot;
    DartsSounds _sounds;
    Ref<DartsSlider> _horizontalSlider, _verticalSlider;
    Ref<Transizione> _hintsContainer;
    std::vector<Ref<DartsTargetCollider>> _detailedModeHighlightedColliders;
    // By default the turn passes after a single dart, and two darts stay on the board.
    int _targetScore = 301, _dartsPerPlayer = 1, _maxDartsOnBoard = 2;
    // The radius turns slider values into places on the target. The throw time also decides when
    // the score is counted.
    float _targetRadius = 1, _dartThrowTime = 0.5f, _delayAfterThrow = 1.5f, _slidersSpeed = 1;
    Curve _verticalThrowCurve;
    // The first shifts the camera's goal sideways to the dart and has an effect only with the
    // second.
    bool _focusOnDart = false, _followDart = true;
    // The angles are widened for tall screens before use.
    float _focusDistance = 4, _aimingFov = 40, _throwFOV = 60, _preThrowFOV = 60;
    Color _targetHighlightColor{1, 1, 1, 1}, _invalidScoreColor{1, 0, 0, 1};
    Ref<TextRenderer> _multiplierText, _scoreText;
    Ref<VoidNote> _voidNote;
    Ref<Particles> _hitParticle1x, _hitParticle2x, _hitParticle3x, _hitParticleBullseye, _hitParticleMiss,
        _hitParticleWin;

    // ---- A template may set these, but nothing reads them ----
    Ref<Object> _slidersContainer;
    std::vector<Ref<GameButtonView>> _buttons;
    Vec3 _zoomOffset{0.5f, 0, -7.5f};

    void Press(Player player) { OnInputDirection(player); } // for the template, which can't name an overload
    void OnStarted() override;
    void OnFrame() override;
    void Init(Player starter);
    void OnInputDirection(Player player);
    // For input that doesn't say whose it is: it counts for the current player, but not while a
    // bot is aiming.
    void OnInputDirection() {
        if (!IsBotsTurn()) OnInputDirection(_currentPlayer);
    }
    // Skips that test, so it is for the bot's own presses.
    void OnInputDirectionBot() { OnInputDirection(_currentPlayer); }
    void ZoomButtonClicked() { _zoomedIn ? ZoomOutButtonClicked() : ZoomInButtonClicked(); }
    void ZoomInButtonClicked();
    void ZoomOutButtonClicked();
    Vec3 GetTargetPoint(float x, float y) const;
    // Where the dart will land, once both sliders are stopped.
    Vec3 GetTargetPoint() const { return GetTargetPoint(_x.value(), _y.value()); }
    int GetScore(Vec3 point) const { return _target->GetScore(point); }
    // Takes slider values, while GetScore takes a point in the world.
    int GetColliderScore(float x, float y) const;
    Player CurrentPlayer() const { return _currentPlayer; }
    DartsTarget& Target() const { return *_target; }
    Object& AimHelper() const { return *_aimHelper; }
    float DartThrowTime() const { return _dartThrowTime; }
    const DartsSounds& Sounds() const { return _sounds; }
    float GetHorizontalValue() const { return _horizontalSlider->Value(); }
    float GetVerticalValue() const { return _verticalSlider->Value(); }
    void SetHorizontalValue(float value) { _horizontalSlider->SetValue(value); }
    void SetVerticalValue(float value) { _verticalSlider->SetValue(value); }
    int GetHorizontalDirection() const { return _horizontalSlider->Direction(); }
    int GetVerticalDirection() const { return _verticalSlider->Direction(); }

    // ---- The steps of a turn ----
    void ChangePlayer();
    void NextPlayer();
    void SetupNewDart();
    void ReadyDart();
    void ThrowDart();

    // ---- What is seen ----
    void MoveCamera(Vec3 point, float duration = 0.5f, float delay = 0, Callback<void()> callback = {},
                    TipoCurvaAnimazione easing = TipoCurvaAnimazione::Smooth);
    void SetCameraFOV(float fov, float time, TipoCurvaAnimazione easing = TipoCurvaAnimazione::Smooth,
                      float delay = 0, Callback<void()> callback = {});
    void ShowHitEffect(int multiplier, int score, Vec3 point);
    // The score is a text, because the target words it; the colour also decides whether a word
    // such as "DOUBLE!" comes first.
    void ShowScoreText(Vec3 point, int multiplier, std::string score, Color color);
    void HighlightPlays();
    void StopHighlights();

private:
    void BeginAiming();
    void SetZoomedIn(bool isOpen);
    Routine Lock(bool isLast);
    void Land(Vec3 point);
    void ShowVoid(Vec3 point, int score);
    void Win(Vec3 point);
    bool IsBotsTurn() const { return gameView()->IsPlayerBot(_currentPlayer); }
    // Asks for the current player's score afresh, so after DecreasePlayerScore it is the new rest.
    int Remaining() const { return int(GetPlayerScore(_currentPlayer)); }
    // The slider that the next press stops.
    DartsSlider& OpenSlider() const { return _x ? *_verticalSlider : *_horizontalSlider; }

    // Both empty: aiming across. _x alone: aiming up and down. Both set: the dart is about to fly
    // or has flown.
    std::optional<float> _x, _y;
    // Set from ReadyDart to ThrowDart; _darts holds the same dart for longer.
    Ref<Dart> _currentDart;
    std::vector<Ref<Dart>> _darts; // oldest first
    // In this turn, void darts and misses included.
    int _dartsThrownCount = 0;
    float _aspect = 0; // of the screen
    Player _currentPlayer = Player::RED;
    bool _firstPlayer = true, _zoomedIn = false;
};

} // namespace Ostrevan::NPlayers::Darts
