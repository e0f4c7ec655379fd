// The board with its fields, the two aiming sliders, the dart and the sounds.
#pragma once

#include "framework/text/StringaTradotta.h"
#include "games/common/Game.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/draw/MeshRenderer.h"

namespace Ostrevan::NPlayers::Darts {

// Declaring it is enough, since the pieces here hold no more than a pointer or a reference to it.
class ControllerDarts;

struct DartsSounds {
    SoundRef PlayerTurnStarts, ReticleAiming, ReticleLockIn, DartTravel;
    std::vector<SoundRef> DartLaunch, BoardHit, WallHit;
    SoundRef ScoringNormal, ScoringDouble, ScoringTriple, ScoringBull, Victory;
    // The delay is the time between two ticks of a moving slider. It is counted down in physics
    // steps, so a tick falls on the first step after it has run out.
    float ReticleAimingDelay = 0.1f, ReticleAimingPitch = 0.5f;
};
RECORD_FIELDS(DartsSounds, PlayerTurnStarts, ReticleAiming, ReticleLockIn, DartTravel, DartLaunch, BoardHit,
              WallHit, ScoringNormal, ScoringDouble, ScoringTriple, ScoringBull, Victory, ReticleAimingDelay,
              ReticleAimingPitch)

class DartsTargetSlice : public Component {
public:
    // The number of the slice, which the fields inside it multiply.
    int _score = 0;
    int Score() const { return _score; }
};

class DartsTargetCollider : public Component {
public:
    int _scoreMultiplier = 1; // the bulls lie in no slice and have their score here
    Ref<SpriteRenderer> _graphics;
    Ref<Transizione> _onHitAnimation, _highlightAnimation;

    void Init();
    // A multiplier of 3 in a slice of 20 makes 60. Without a slice the second factor is 1, so the
    // multiplier is the whole score, such as 50.
    int GetScore() const { return _scoreMultiplier * (_slice ? _slice->Score() : 1); }
    // For a field in no slice this is its full score, so it doesn't tell single, double or triple
    // there.
    int GetMultiplier() const { return _scoreMultiplier; }
    ::Collider* Collider() const { return object.Get<::Collider>(); }
    SpriteRenderer& Graphics() const { return *_graphics; }
    std::string GetScoreText() const;
    void SetColor(Color color);
    // Goes back to the colour the sprite had at Init, so Init must have run.
    void ResetColor() { SetColor(_defaultColor); }
    void PlayHighlight() {
        if (_highlightAnimation) _highlightAnimation->Appari();
    }
    void StopHighlight() {
        if (_highlightAnimation) _highlightAnimation->Disattiva();
    }
    void PlayOnHitAnimation() {
        if (_onHitAnimation) _onHitAnimation->Appari();
    }

private:
    // The second is where the latest fade is heading, which SetColor checks to skip repeats.
    Color _defaultColor, _wantedColor;
    // Found by Init among the parents; null for a field that lies in no slice.
    Ref<DartsTargetSlice> _slice;
};

class DartsTarget : public Component {
public:
    Color _highlightColor;
    Curve _highlightCurve;

    // To be called once: Collect adds to the list without clearing it, so a second call would list
    // the fields twice.
    void Init() { Collect(object); }
    Color HighlightColor() const { return _highlightColor; }
    const Curve& HighlightCurve() const { return _highlightCurve; }
    const std::vector<Ref<DartsTargetCollider>>& Colliders() const { return _colliders; }
    DartsTargetCollider* GetTargetColliding(Vec3 point) const;
    // By default the field that is hit also plays its animation. Pass false to ask what a point is
    // worth without showing a hit.
    int GetScore(Vec3 point, bool animate = true) const;
    int GetScoreMultiplier(Vec3 point) const;
    std::string GetScoreText(Vec3 point) const;

private:
    void Collect(Object& below);
    std::vector<Ref<DartsTargetCollider>> _colliders;
};

class DartsSlider : public Component {
public:
    Ref<SpriteRenderer> _background;
    Ref<Object> _knob, _hitPlace;
    Ref<Particles> _pressEffect;
    Color _disabledColor{0.5f, 0.5f, 0.5f, 1};
    // Distance from the middle to either end. With a halfWidth of 2, a value of 0.5 puts the knob
    // at 1.
    float halfWidth = 1;

    void Init(ControllerDarts& controller);
    void Show();
    void Hide() { object.Get<Transizione>()->Scompari(true); }
    void ResetSlider() { SetValue(0); }
    void SetEnabled(bool isEnabled);
    void PlayPressEffect();
    // Value and direction are kept, so the knob goes on from where it stands.
    void StartMoving() { _isPlaying = true; }
    void StopMoving() { _isPlaying = false; }
    // Change of the value per unit of clock time: at a speed of 1, the way from -1 to 1 takes 2.
    void SetSpeed(float speed) { _speed = speed; }
    // Expects 1 or -1. The number is multiplied into the step, so 0 would hold the knob still.
    void SetDirection(int direction) { _direction = direction; }
    void SetValue(float value);
    bool IsPlaying() const { return _isPlaying; }
    float Value() const { return _value; }
    int Direction() const { return _direction; }
    void OnPhysicsStep() override;

private:
    Color _enabledColor;
    bool _isPlaying = false;
    // With the timer at 0 the first step of movement ticks at once.
    float _value = 0, _speed = 1, _soundTimer = 0;
    int _direction = 1;
    // Not owned. OnPhysicsStep reads it without a test, so Init has to precede StartMoving.
    ControllerDarts* _controller = nullptr;
};

// Says why a dart counts nothing: it is worth more than is left.
class VoidNote : public Component {
public:
    Ref<TextRenderer> words, sum;
    StringaTradotta tooMany;
    SoundRef sound;

    // Needs no call to hide it: the note shakes for 0.5 seconds, stays for 0.7 and switches itself
    // off.
    void Show(Vec3 place, int score, int remaining);

private:
    Routine ShakeAndGo(Vec3 place);
};

class Dart : public Component {
public:
    Ref<Object> _graphics; // rises along the arc
    std::vector<Ref<MeshRenderer>> _coloredGraphics;
    Ref<TrailRenderer> _trailRenderer;
    Ref<Particles> _speedParticles;
    Ref<Transizione> _transition;

    void Init(ControllerDarts& controller);
    void SetColor(Color color);
    void Hide();
    // The callback may be left empty; it runs once the dart has reached the target.
    void ThrowAnimation(Vec3 target, const Curve& curve, Callback<void()> callback = {});

private:
    Routine Fly(Vec3 target, Curve curve, Callback<void()> callback);
    // Not owned. It is asked for the flight time at the start of a flight, so Init must come
    // first.
    ControllerDarts* _controller = nullptr;
};

} // namespace Ostrevan::NPlayers::Darts
