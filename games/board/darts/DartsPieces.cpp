/*
 * Turns a point on the board into a score, moves the aiming knob, flies the dart and shows the
 * note for a throw worth too much. The target gathers its active fields in Init; score, multiplier
 * and text for a point then go through one lookup of the field under it. Slider and dart take
 * sounds and flight time from the controller handed to their Init, so that call has to come before
 * they move.
 */
#include "games/board/darts/ControllerDarts.h"
#include "games/common/BestUnder.h"

namespace Ostrevan::NPlayers::Darts {

DESCRIBE(DartsTargetSlice, Component) { FIELDS(_score); }
DESCRIBE(DartsTargetCollider, Component) {
    FIELDS(_graphics, _scoreMultiplier);
    MAY_BE_NONE(_onHitAnimation, _highlightAnimation);
}
DESCRIBE(DartsTarget, Component) { FIELDS(_highlightColor, _highlightCurve); }
DESCRIBE(DartsSlider, Component) {
    FIELDS(_background, _knob, _hitPlace, _pressEffect, _disabledColor, halfWidth);
}
DESCRIBE(VoidNote, Component) { FIELDS(words, sum, tooMany, sound); }
DESCRIBE(Dart, Component) {
    FIELDS(_graphics, _trailRenderer, _speedParticles, _transition);
    NOT_EMPTY(_coloredGraphics);
}

void DartsTargetCollider::Init() {
    _slice = object.GetInParents<DartsTargetSlice>();
    // Both start as the sprite's own colour, so asking for that colour first starts no fade.
    _defaultColor = _wantedColor = _graphics->color;
}

std::string DartsTargetCollider::GetScoreText() const {
    const std::string score = std::to_string(GetScore());
    // Without a slice or with a multiplier of 1 there is no product to spell out. A multiplier of
    // 3 in a slice of 20 gives 60, with 3, a small x and 20 on the line below.
    if (!_slice || _scoreMultiplier == 1) return score;
    return "<line-height=50%>" + score + "\n<size=50%><color=\"white\">" + std::to_string(_scoreMultiplier) +
           "<voffset=0.25><size=25%>x</size></voffset>" + std::to_string(_slice->Score());
}

void DartsTargetCollider::SetColor(Color color) {
    // The comparison is with the colour last asked for, not with the one shown in mid-fade, so
    // repeating a request doesn't start the fade again.
    if (std::exchange(_wantedColor, color) == color) return;
    RastelTween::Colore(Ref<Object>(&_graphics->object), color, 0.5f)
        ->SetCurvaAnimazione(TipoCurvaAnimazione::Smooth);
}

// Goes down the tree depth first. A child that is switched off is left out together with
// everything beneath it.
void DartsTarget::Collect(Object& below) {
    if (auto field = below.Get<DartsTargetCollider>()) {
        field->Init();
        _colliders.emplace_back(field);
    }
    for (Object& child : below.Children())
        if (child.IsActiveSelf()) Collect(child);
}

// The callers below take null as a miss.
DartsTargetCollider* DartsTarget::GetTargetColliding(Vec3 point) const {
    using Field = DartsTargetCollider;
    return BestUnder(_colliders, point.xy(), &Field::Collider, &Field::GetScore);
}

int DartsTarget::GetScore(Vec3 point, bool animate) const {
    DartsTargetCollider* field = GetTargetColliding(point);
    if (field && animate) field->PlayOnHitAnimation();
    return field ? field->GetScore() : 0;
}

int DartsTarget::GetScoreMultiplier(Vec3 point) const {
    const DartsTargetCollider* field = GetTargetColliding(point);
    // A miss gives -1 here, while the score and the text give 0.
    return field ? field->GetMultiplier() : -1;
}

std::string DartsTarget::GetScoreText(Vec3 point) const {
    const DartsTargetCollider* field = GetTargetColliding(point);
    return field ? field->GetScoreText() : "0";
}

void DartsSlider::Init(ControllerDarts& controller) {
    _controller = &controller;
    // SetEnabled fades back to this colour, so it has to be read before the slider is first
    // disabled.
    _enabledColor = _background->color;
}

void DartsSlider::Show() {
    object.Get<Transizione>()->Appari();
    _hitPlace->SetActive(false);
}

void DartsSlider::SetEnabled(bool isEnabled) {
    RastelTween::Colore(Ref<Object>(&_background->object), isEnabled ? _enabledColor : _disabledColor, 0.2f);
    _knob->SetActive(isEnabled);
}

void DartsSlider::PlayPressEffect() {
    _hitPlace->SetLocalPosition(_knob->LocalPosition());
    _hitPlace->SetActive(true);
    _pressEffect->Play();
    RastelTween::Punch(_knob, 1.4f, 1, 0.15f);
}

void DartsSlider::SetValue(float value) {
    _value = value;
    _knob->SetLocalPosition(Vec3(value * halfWidth, 0, 0));
}

void DartsSlider::OnPhysicsStep() {
    if (!_isPlaying) return;
    const float step = TheWorld().clock.delta;
    SetValue(_value + step * _speed * float(_direction));
    // The direction is set by the side the knob is on, not flipped. A knob at 1.2 thus keeps
    // heading back until it is inside, where flipping would turn it round on each step out there.
    if (std::abs(_value) >= 1) _direction = _value > 0 ? -1 : 1;
    // Spaces out the ticks. The knob has already moved above, so the early return skips the sound
    // and nothing else.
    if (_soundTimer > 0) {
        _soundTimer -= step;
        return;
    }
    const DartsSounds& sounds = _controller->Sounds();
    _soundTimer = sounds.ReticleAimingDelay;
    AudioManagerExtensionMethod::Play(sounds.ReticleAiming,
                                      {.pitch = sounds.ReticleAimingPitch, .volume = 0.3f});
}

void VoidNote::Show(Vec3 place, int score, int remaining) {
    words->text = tooMany.GetStringaTradotta();
    sum->text = std::to_string(score) + " > " + std::to_string(remaining);
    object.SetPosition(place);
    TransizioneExtensionMethod::Appari(&object);
    AudioManagerExtensionMethod::Play(sound);
    Run(ShakeAndGo(place));
}

Routine VoidNote::ShakeAndGo(Vec3 place) {
    // The sine makes three full swings while 1 - part shrinks their width of 0.07 to nothing, so
    // the note comes to rest at its place.
    co_await OverTime(0.5f, [&](float part) {
        object.SetPosition(place + Vec3(0.07f * (1 - part) * std::sin(part * 6 * PI), 0, 0));
    });
    co_await Seconds(0.7f);
    object.SetActive(false);
}

void Dart::Init(ControllerDarts& controller) {
    _controller = &controller;
    _trailRenderer->emitting = false;
    _graphics->SetLocalScale(Vec3(1, 1, 1));
}

void Dart::SetColor(Color color) {
    for (const auto& part : _coloredGraphics) part->color = color;
}

void Dart::Hide() {
    _transition->Scompari([this] { object.Destroy(); });
}

void Dart::ThrowAnimation(Vec3 target, const Curve& curve, Callback<void()> callback) {
    object.SetRotation(Quat());
    Run(Fly(target, curve, std::move(callback)));
}

// The curve is taken by value: the coroutine goes on after ThrowAnimation has returned, when the
// caller's curve may be gone.
Routine Dart::Fly(Vec3 target, Curve curve, Callback<void()> callback) {
    const Vec3 start = object.Position();
    _trailRenderer->emitting = true;
    _speedParticles->Play();
    co_await OverTime(_controller->DartThrowTime(), [&](float part) {
        object.SetPosition(Lerp(start, target, part));
        // The object flies straight while the graphics inside it rise along the curve. At the end
        // the height is set to 0, so the dart meets the target whatever the curve's last value is.
        _graphics->SetLocalPosition(Vec3(0, part < 1 ? curve.At(part) : 0, 0));
    });
    _speedParticles->Stop();
    if (callback) callback();
    _trailRenderer->emitting = false;
    _trailRenderer->object.SetActive(false);
}

} // namespace Ostrevan::NPlayers::Darts
