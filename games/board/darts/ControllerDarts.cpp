/*
 * Runs a game of darts as a chain of steps, each of which starts the next by a tween's end or a
 * timer. ChangePlayer leads to SetupNewDart, ReadyDart and BeginAiming; two presses then go
 * through OnInputDirection to Lock, which stores _x, then _y, and throws. Land takes the score
 * off, then wins, sets up another dart or passes the turn. People and the bot share this path.
 * What a press means follows from _x, _y and _currentDart, so they must be cleared and set in this
 * order.
 */
#include "games/board/darts/ControllerDarts.h"
#include "games/common/Character.h"
#include "games/common/SeatAngle.h"

namespace Ostrevan::NPlayers::Darts {

DESCRIBE(ControllerDarts, LevelController) {
    FIELDS(_camera, _target, _dartTemplate, _dartSpawnPoint, _botDartSpawnPoint, _aimHelper, _dartShadow,
           _botsTurnText, _zoomInButton, _openMark, _closeMark, _backgroundRenderer, _bot, _voidNote,
           _horizontalSlider, _verticalSlider, _hintsContainer, _multiplierText, _scoreText, _hitParticle1x,
           _hitParticle2x, _hitParticle3x, _hitParticleBullseye, _hitParticleMiss, _hitParticleWin, _sounds,
           _detailedModeHighlightedColliders, _targetScore, _dartsPerPlayer, _maxDartsOnBoard, _targetRadius,
           _dartThrowTime, _delayAfterThrow, _slidersSpeed, _verticalThrowCurve);
    FIELDS(_focusOnDart, _followDart, _focusDistance, _aimingFov, _throwFOV, _preThrowFOV,
           _targetHighlightColor, _invalidScoreColor, _buttons, _zoomOffset);
    MAY_BE_NONE(_slidersContainer);
    OPERATIONS(Press, ZoomButtonClicked);
}

using Audio = AudioManagerExtensionMethod;

constexpr int WINNING_MULTIPLIER = 100; // no field has it: it asks for the winner's effect

// A screen taller than the one that an angle is meant for opens it, to see the same width.
constexpr float AIMING_ASPECT = 0.5625f, CLOSE_UP_ASPECT = 0.46f;
// At an aspect of 0.45 the factor is 0.5625 / 0.45 = 1.25, and 40 degrees become 50. A wider
// screen keeps the angle, as the factor doesn't fall below 1.
static float Widened(float fov, const Camera& camera, float aspect = AIMING_ASPECT) {
    return fov * std::max(1.f, aspect / camera.Aspect());
}

// Start and direction are drawn anew, so that a press can't be timed by habit.
static void Swing(DartsSlider& slider) {
    slider.SetValue(TheWorld().random.Float(-1, 1));
    slider.SetDirection(TheWorld().random.Chance(0.5f) ? 1 : -1);
}

static void SetRunning(DartsSlider& slider, bool runs) {
    slider.SetEnabled(runs);
    runs ? slider.StartMoving() : slider.StopMoving();
}

// Beside the dart, and so far in that long words stay on the screen.
static Vec3 LabelPlace(Vec3 dart) {
    // The label goes above a dart at up to 0.3 and below a higher one. A dart at (0.5, 0.8) has it
    // at x 0.2 and y 0.6 - 0.36 = 0.24.
    return {std::clamp(dart.x, -0.2f, 0.2f), dart.y * 0.75f + (dart.y > 0.3f ? -0.36f : 0.36f), dart.z};
}

// Takes label and text by value, as the routine still needs them after its caller has returned.
static Routine Flash(Ref<TextRenderer> label, std::string text, Vec3 point, Color color, float delay = 0) {
    if (delay > 0) co_await Seconds(delay);
    label->text = text;
    label->color = color;
    label->object.SetPosition(point);
    TransizioneExtensionMethod::Appari(&label->object);
    // The plate hides no more of the board than the text needs.
    label->object.GetInChildren<ShapeRenderer>()->size.x = label->LocalBounds().Size().x + 0.2f;
    co_await Seconds(0.95f);
    label->object.SetActive(false);
}

// The sliders are initialised before anybody can aim. The bot comes after the target, because its
// Init reads the target's fields to build the map. The game itself waits until a starter is
// chosen, which calls Init.
void ControllerDarts::OnStarted() {
    LevelController::OnStarted();
    for (const auto& slider : {_horizontalSlider, _verticalSlider}) {
        slider->Init(*this);
        slider->SetSpeed(_slidersSpeed);
        slider->object.SetActive(false);
    }
    gameView()->StopCountdown();
    gameView()->ShowPlayerStartSelection({this, &ControllerDarts::Init});
    _camera->fieldOfView = Widened(_aimingFov, *_camera);
    _target->Init();
    _bot->Init(*this);
}

// Everybody counts down from _targetScore. The scores have to be there before ChangePlayer, since
// the turn it starts reads Remaining().
void ControllerDarts::Init(Player starter) {
    _currentPlayer = starter;
    for (const Player seat : gameView()->GetPlayersPlaying()) UpdatePlayerScore(seat, _targetScore, false);
    ChangePlayer();
}

void ControllerDarts::ChangePlayer() {
    SetCanTap(false);
    // Does nothing unless the close-up is open.
    ZoomOutButtonClicked();
    gameView()->ChangeTurn(_currentPlayer);
    Character::ShowTurn(object, _currentPlayer);
    // The view stays where it was for a bot, so it doesn't turn away from the people.
    if (!IsBotsTurn()) TurnToSeat(_camera->object, _currentPlayer, 0.5f);
    RastelTween::Colore(Ref<Object>(&_backgroundRenderer->object),
                        PlayerMethods::GetBackgroundColor(_currentPlayer), 0.5f);
    for (const Player seat : gameView()->GetPlayersPlaying())
        gameView()->SetButtonActive(seat, seat == _currentPlayer);
    SetupNewDart();
}

// The count goes back to zero here, before the next seat's first dart. SetupNewDart leaves it
// alone, because the same seat may have darts left.
void ControllerDarts::NextPlayer() {
    _dartsThrownCount = 0;
    _currentPlayer = gameView()->GetNextPlayerInTurnCycle(_currentPlayer);
    ChangePlayer();
}

void ControllerDarts::SetupNewDart() {
    // With _x empty, OpenSlider() is the horizontal one again.
    _x = _y = std::nullopt;
    SetCameraFOV(Widened(_aimingFov, *_camera), 0.5f);
    _horizontalSlider->ResetSlider();
    _verticalSlider->ResetSlider();
    // Makes room before the new dart is added: with a limit of 2 and two darts on the board, the
    // older one goes. The test for empty protects front() when the limit is 0.
    if (!_darts.empty() && std::ssize(_darts) >= _maxDartsOnBoard) {
        _darts.front()->Hide();
        _darts.erase(_darts.begin());
        _dartShadow->SetActive(false);
    }
    // If the camera is already home, ReadyDart runs at once, otherwise after the move.
    MoveCamera(object.Position(), 0.5f, 0, {this, &ControllerDarts::ReadyDart});
}

void ControllerDarts::ReadyDart() {
    // The very first dart of the game comes without this sound.
    if (!std::exchange(_firstPlayer, false)) Audio::Play(_sounds.PlayerTurnStarts);
    const Vec3 waiting = (IsBotsTurn() ? _botDartSpawnPoint : _dartSpawnPoint)->Position();
    // It starts at the camera's depth and glides to its waiting place.
    Object& dart = _dartTemplate->Copy(&object, Vec3(waiting.x, waiting.y, _camera->object.Position().z));
    dart.SetActive(true);
    _currentDart = dart.Get<Dart>();
    _currentDart->Init(*this);
    _currentDart->SetColor(PlayerMethods::GetColor(_currentPlayer));
    _darts.push_back(_currentDart);
    const TweenRef arrival = RastelTween::Muovi(&dart, waiting, 0.5f);
    arrival->SetCurvaAnimazione(TipoCurvaAnimazione::Logaritmica);
    // Taps stay off until the dart has arrived, for BeginAiming turns them on.
    arrival->SetOnComplete([this] { BeginAiming(); });
    _aimHelper->SetActive(true);
    _botsTurnText->SetActive(IsBotsTurn());
    Swing(*_horizontalSlider);
}

// The horizontal slider runs first while the vertical one is shown but stands still. That matters
// to OnInputDirection, which takes a press only when the open slider is playing.
void ControllerDarts::BeginAiming() {
    const bool isMirrored = _currentPlayer == Player::RED || _currentPlayer == Player::BLUE;
    _verticalSlider->object.Parent()->Parent()->SetLocalScale(Vec3(isMirrored ? -1.f : 1.f, 1, 1));
    _horizontalSlider->Show();
    _verticalSlider->Show();
    SetRunning(*_horizontalSlider, true);
    SetRunning(*_verticalSlider, false);
    // A bot's turn keeps taps off; its presses come through OnInputDirectionBot.
    SetCanTap(!IsBotsTurn());
    _zoomInButton->SetActive(!IsBotsTurn());
    if (IsBotsTurn()) _bot->Play(Remaining());
    HighlightPlays();
}

// _aspect starts at 0, so the first frame also sets the angle.
void ControllerDarts::OnFrame() {
    // A phone may be folded while somebody aims.
    if (std::exchange(_aspect, _camera->Aspect()) != _camera->Aspect())
        SetCameraFOV(Widened(_aimingFov, *_camera), 0.5f);
    // A stopped slider keeps its value, so after the first press the mark moves along one axis.
    const Vec3 mark = GetTargetPoint(_horizontalSlider->Value(), _verticalSlider->Value());
    AimHelper().SetPosition(mark);
    // There is none from the throw until the next ReadyDart; a flying dart is turned no more from
    // here.
    if (!_currentDart) return;
    Object& dart = _currentDart->object;
    const Vec3 way = mark - dart.Position();
    const Quat aimed = Quat::Looking(way);
    dart.SetRotation(
        Nlerp(dart.Rotation(), aimed, Smoothing(1.83f, TheWorld().clock.delta))); // 3 % in 1/60 s
}

void ControllerDarts::OnInputDirection(Player player) {
    // A bot may press although canTap() is false. The close-up blocks both kinds of player, and a
    // press for a seat whose turn it isn't is dropped.
    if ((!canTap() && !IsBotsTurn()) || _zoomedIn || !_currentDart || player != _currentPlayer) return;
    // During the pause in Lock, _x is set but the vertical slider doesn't run yet, so a quick
    // second press is lost instead of locking a still knob.
    if (OpenSlider().IsPlaying()) Run(Lock(_x.has_value()));
}

Routine ControllerDarts::Lock(bool isLast) {
    // Taken before _x is stored: from then on OpenSlider() would return the vertical slider, and
    // the rest of this routine would work on the wrong one.
    DartsSlider& slider = OpenSlider();
    Audio::Play(_sounds.ReticleLockIn);
    // Stopped first, so that the stored value is the one that stays on show.
    slider.StopMoving();
    (isLast ? _y : _x) = slider.Value();
    slider.PlayPressEffect();
    // Also keeps the close-up from being opened during the pause, as ZoomInButtonClicked asks
    // canTap().
    SetCanTap(false);
    co_await Seconds(0.15f);
    slider.SetEnabled(false);
    if (!isLast) {
        Swing(*_verticalSlider);
        SetRunning(*_verticalSlider, true);
        SetCanTap(!IsBotsTurn());
        co_return;
    }
    // From here it takes another 0.2 s, so the dart leaves 0.35 s after the second press.
    SetCameraFOV(Widened(_preThrowFOV, *_camera), 0.15f, TipoCurvaAnimazione::Logaritmica);
    co_await Seconds(0.2f);
    _horizontalSlider->Hide();
    _verticalSlider->Hide();
    ThrowDart();
}

void ControllerDarts::ThrowDart() {
    ZoomOutButtonClicked();
    for (const auto& shown : {_aimHelper, _botsTurnText, _zoomInButton}) shown->SetActive(false);
    // Needs both _x and _y; without one of them value() throws.
    const Vec3 point = GetTargetPoint();
    _currentDart->ThrowAnimation(point, _verticalThrowCurve);
    SetCameraFOV(Widened(_throwFOV, *_camera, CLOSE_UP_ASPECT), _dartThrowTime,
                 TipoCurvaAnimazione::Logaritmica);
    Audio::Play(RastelFramework::RandomElemento(_sounds.DartLaunch), {.volume = 0.7f});
    Audio::Play(_sounds.DartTravel);
    // The dart stays in _darts, which SetupNewDart later shortens. Clearing this reference ends
    // its turning in OnFrame and makes further presses void.
    _currentDart = {};
    ++_dartsThrownCount;
    StopHighlights();
    _dartShadow->SetPosition(point);
    _dartShadow->SetActive(true);

    Vec3 focus = _target->object.Position();
    if (_focusOnDart) focus.x = point.x;
    // The point is captured by value, as it is needed after this method has returned.
    const auto land = [this, point] { Land(point); };
    // Either the camera's move or a plain timer calls Land, so the score is counted when the
    // flight time is over.
    if (_followDart)
        MoveCamera(focus - Vec3(0, 0, _focusDistance), _dartThrowTime, 0, land);
    else
        CallLater(_dartThrowTime, land);
}

void ControllerDarts::Land(Vec3 point) {
    const int score = GetScore(point), multiplier = _target->GetScoreMultiplier(point);
    // With 40 left, a triple 20 is worth 60 and void, while a double 20 makes exactly 0 and wins.
    // A void dart leaves the score as it was but still uses up a throw.
    const bool counts = score <= Remaining();
    if (counts) {
        DecreasePlayerScore(_currentPlayer, score);
        ShowHitEffect(multiplier, score, point);
        // The last branch takes what is left, so an outer bull of 25 sounds like a double.
        if (score > 0)
            Audio::Play(multiplier == 1    ? _sounds.ScoringNormal
                        : multiplier == 3  ? _sounds.ScoringTriple
                        : multiplier == 50 ? _sounds.ScoringBull
                                           : _sounds.ScoringDouble,
                        {.channel = 1});
    }
    // Goes by where the dart hit, so a void dart in a field still sounds like the board.
    Audio::Play(RastelFramework::RandomElemento(score > 0 ? _sounds.BoardHit : _sounds.WallHit));
    if (score < 1)
        _hitParticleMiss->At(point).Play();
    else
        ShowScoreText(point - Vec3(0, 0, 1), multiplier, _target->GetScoreText(point),
                      counts ? PlayerMethods::GetColor(_currentPlayer) : _invalidScoreColor);
    if (!counts) ShowVoid(point, score);
    // Returns before the timer below is set, so no new dart follows a win.
    if (Remaining() == 0) return Win(point);
    // A field with a word shows its score a second later and gets that second here: 1.5 + 1 = 2.5
    // s with the default delay.
    CallLater(_delayAfterThrow + (counts && multiplier >= 2 ? 1.f : 0.f), [this] {
        if (!gameWon()) _dartsThrownCount < _dartsPerPlayer ? SetupNewDart() : NextPlayer();
    });
}

// The note goes on the far side of the label, away from the dart. For a dart at y 0 the label is
// at 0.36 and the note at 0.8; at y 0.5 they are at 0.015 and -0.425.
void ControllerDarts::ShowVoid(Vec3 point, int score) {
    const Vec3 label = LabelPlace(point - Vec3(0, 0, 1));
    _voidNote->Show(label + Vec3(0, label.y > point.y ? 0.44f : -0.44f, 0), score, Remaining());
    Character::Each(object, [&](Character& onlooker) {
        if (onlooker.player == _currentPlayer) onlooker.mood = Face::Mood::Pout;
    });
}

// The medals go by the points made, not by those left.
void ControllerDarts::Win(Vec3 point) {
    // Expects the thrower to have 0 left. From 301 the winner then gets 301 and somebody with 40
    // left gets 261.
    Audio::Play(_sounds.Victory);
    Character::ShowWinner(object, _currentPlayer);
    ShowHitEffect(WINNING_MULTIPLIER, _targetScore, point);
    for (const Player seat : gameView()->GetPlayersPlaying())
        scores().Set(seat, double(_targetScore - GetPlayerScore(seat)));
    GameFinished(1.f);
}

// Slider values from -1 to 1 span a square around the target, so (0.9, 0.9) lies 1.27 radii from
// the middle.
Vec3 ControllerDarts::GetTargetPoint(float x, float y) const {
    return _target->object.PointToWorld(Vec3(x, y, 0) * _targetRadius);
}

// -1 marks a place outside the fields, which no wanted score of the bot equals.
int ControllerDarts::GetColliderScore(float x, float y) const {
    const DartsTargetCollider* field = _target->GetTargetColliding(GetTargetPoint(x, y));
    return field ? field->GetScore() : -1;
}

void ControllerDarts::MoveCamera(Vec3 point, float duration, float delay, Callback<void()> callback,
                                 TipoCurvaAnimazione easing) {
    const Vec3 way = point - _camera->object.Position();
    // Within 0.00001 of the goal there is no tween. The callback must still run, since the next
    // step of the turn hangs on it; duration and delay are skipped.
    if (Dot(way, way) < 1e-10f) {
        if (callback) callback();
        return;
    }
    const TweenRef move = RastelTween::Muovi(&_camera->object, point, duration);
    move->SetCurvaAnimazione(easing);
    move->SetDelay(delay);
    move->SetOnComplete(std::move(callback));
}

void ControllerDarts::SetCameraFOV(float fov, float time, TipoCurvaAnimazione easing, float delay,
                                   Callback<void()> callback) {
    // Starts from the present angle, so a change in the middle of another one doesn't jump.
    const TweenRef zoom = RastelTween::Valore(&object, _camera->fieldOfView, fov, time);
    zoom->SetCurvaAnimazione(easing);
    zoom->SetDelay(delay);
    zoom->SetOnComplete(std::move(callback));
    zoom->SetOnUpdate([this](float value) { _camera->fieldOfView = value; });
}

void ControllerDarts::ShowHitEffect(int multiplier, int score, Vec3 point) {
    // WINNING_MULTIPLIER passes this test because Win hands in the whole _targetScore.
    if (score <= 0) return;
    switch (multiplier) {
    case 1:
    case 25:
        return _hitParticle1x->At(point).Play();
    case 2:
        return _hitParticle2x->At(point).Play();
    case 3:
        return _hitParticle3x->At(point).Play();
    case 50:
        return _hitParticleBullseye->At(point).Play();
    case WINNING_MULTIPLIER:
        return _hitParticleWin->At(point).Play();
    default:
        return _hitParticleMiss->At(point).Play();
    }
}

// The colour tells whether the dart counts. If it does, a word comes first for 0.95 s and the
// score follows after 1 s, at the same place. A void dart or a plain field shows its score at
// once.
void ControllerDarts::ShowScoreText(Vec3 point, int multiplier, std::string score, Color color) {
    point = LabelPlace(point);
    const std::string word = multiplier == 2    ? "DOUBLE!"
                             : multiplier == 3  ? "TRIPLE!"
                             : multiplier == 25 ? "BULL!"
                             : multiplier == 50 ? "BULLSEYE!"
                                                : "";
    // A dart that counts nothing has another colour.
    const bool hasWord = !word.empty() && color == PlayerMethods::GetColor(_currentPlayer);
    if (hasWord) Run(Flash(_multiplierText, word, point, color));
    Run(Flash(_scoreText, std::move(score), point, color, hasWord ? 1 : 0));
}

// Lights the fields that would win with this dart: with 40 left, those worth exactly 40.
void ControllerDarts::HighlightPlays() {
    for (const auto& field : _target->Colliders()) {
        if (field->GetScore() != Remaining()) continue;
        field->PlayHighlight();
        field->SetColor(_targetHighlightColor);
    }
}

// Goes over the whole board, not just the lit fields, so it may be called at any time.
void ControllerDarts::StopHighlights() {
    for (const auto& field : _target->Colliders()) {
        field->StopHighlight();
        field->ResetColor();
    }
}

// Anybody may have opened it: the marks tell the thrower why the aim stands still, and how to go on.
void ControllerDarts::SetZoomedIn(bool isOpen) {
    _zoomedIn = isOpen;
    // While _y is empty the aim is still open, and its slider stops or goes on from where it was.
    // Once _y is set there is nothing left to run.
    if (!_y) SetRunning(OpenSlider(), !isOpen);
    gameView()->SetButtonActive(_currentPlayer, !isOpen);
    _aimHelper->SetActive(!isOpen);
    _openMark->SetActive(!isOpen);
    _closeMark->SetActive(isOpen);
}

void ControllerDarts::ZoomInButtonClicked() {
    // Once a knob is locked or a dart flies, the view can't be opened.
    if (!canTap() || IsBotsTurn()) return;
    SetZoomedIn(true);
    _hintsContainer->Appari();
    // Comes before the colouring below, for it resets the colour of the same fields.
    StopHighlights();
    for (const auto& field : _detailedModeHighlightedColliders) field->SetColor(_targetHighlightColor);
}

void ControllerDarts::ZoomOutButtonClicked() {
    // Lets the steps of a turn call this without asking whether the view is open.
    if (!_zoomedIn) return;
    SetZoomedIn(false);
    _hintsContainer->Scompari(true);
    for (const auto& field : _detailedModeHighlightedColliders) field->ResetColor();
    // Comes last, because a field in the detailed list may also be one that wins, and ResetColor
    // has just taken its colour.
    HighlightPlays();
}

} // namespace Ostrevan::NPlayers::Darts
