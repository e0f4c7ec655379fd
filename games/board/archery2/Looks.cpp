/*
 * Turns the state of an archery match into what is seen. RangeLook, AimZoom and ShooterHud poll
 * the controller frame by frame, while OnArrowLanded only leaves a mark or a delayed call that
 * later frames act on. AimZoom also writes to the controller, since the bow's aim offset has to
 * follow the zoom. BowLook works from its own transforms alone.
 */
#include "games/board/archery2/Looks.h"

namespace Ostrevan::NPlayers::Archery2 {

DESCRIBE(BowLook, Component) { FIELDS(limbs, upperTip, lowerTip, nock, string, yaw, cant); }
DESCRIBE(RangeLook, Component) {
    FIELDS(game, leaves);
    NOT_EMPTY(pennants);
    OPERATIONS(OnArrowLanded);
}
DESCRIBE(AimZoom, Component) {
    FIELDS(game, scaler, onlookers, halfWidth, lookBelow, bowShare);
    OPERATIONS(OnArrowLanded);
}
DESCRIBE(ShooterHud, Component) {
    FIELDS(game, pad, stick, knob, round);
    NOT_EMPTY(arrows, tinted);
    OPERATIONS(OnArrowLanded);
}

void BowLook::OnLateFrame() {
    const float side = object.LocalPosition().x < 0 ? -1 : 1;
    // Both angles are mirrored. With yaw 50 and cant 12, a bow on the right gets 50 and -12
    // degrees, one on the left 130 and 12; an x of 0 counts as right.
    limbs->SetLocalRotation(Quat::AroundZ(-cant * side) * Quat::FromEuler({0, 90 + (yaw - 90) * side, 0}));
    string->points = {upperTip->Position(), nock->Position(), lowerTip->Position()};
}

// ---- The range ----

void RangeLook::OnArrowLanded(int score) {
    score_ = score;
    // As long as Shot still waits after it invokes _onArrowLanded, 0.2 and 1.5 seconds.
    landedUntil_ = TheWorld().clock.now + 1.7;
}

void RangeLook::OnFrame() {
    // Comes before the return, so that the wind still blows once the game is won, while the moods
    // stay as they were.
    BlowWind();
    using enum Face::Mood;
    if (game->gameWon()) return;
    const bool hasLanded = TheWorld().clock.now < landedUntil_;
    Character::Each(object, [&](Character& onlooker) {
        if (onlooker.player != game->CurrentPlayer())
            onlooker.mood = hasLanded && score_ == 10 ? Pout : Calm;
        else if (hasLanded)
            onlooker.mood = score_ >= 8 ? Cheer : score_ >= 5 ? Calm : Pout;
        else
            onlooker.mood = game->TouchDirection() ? Strain : Eager;
    });
}

void RangeLook::BlowWind() {
    wind_ = Lerp(wind_, game->WindDirection().xy(), Smoothing(4, TheWorld().clock.delta));
    leaves->drift = wind_ * 3.5f;
    // The small downward pull lets a pennant hang at -90 degrees in still air; a wind of (0.15, 0)
    // lifts it to -45.
    const float hanging = SignedAngle({1, 0}, wind_ + Vec2(0, -0.15f));
    auto phase = float(TheWorld().clock.InGame() * 11);
    for (const Ref<Object>& pennant : pennants) {
        pennant->SetLocalEuler({0, 0, hanging + std::sin(phase) * (2 + 6 * wind_.Length())});
        phase += 2;
    }
}

// ---- The zoom ----

void AimZoom::OnStarted() {
    restPitch_ = scaler->object.Euler().x;
    restingBow_ = game->_bow->object.Position().z;
    bowOffset_ = game->_bowAimPositionOffset;
}

void AimZoom::OnArrowLanded(int) {
    RastelTween::DelayedCall(object, [this] { isWanted_ = false; }, 1.6f);
}

void AimZoom::OnLateFrame() {
    const Vec3 middle = game->GetTargetPoint(0, 0);
    const float eye = game->object.Position().z - game->_cameraDefaultDistance - game->_cameraAimOffset;
    // Starts from the values kept by OnStarted, as adding to the current offset would pile up
    // frame by frame. With the eye at -10, the target at 10 and a share of 0.4 the bow belongs at
    // -2; had it rested at -5, 3 is added.
    game->_bowAimPositionOffset = bowOffset_ + Lerp(eye, middle.z, bowShare) - restingBow_;

    const std::optional<Vec3>& sight = game->AimPosition();
    // Without a sight both values stay as they are, so the zoom can outlast the aim until
    // OnArrowLanded's delayed call ends it.
    if (sight) {
        isWanted_ = game->TouchDirection().has_value();
        sightReach_ = Distance(*sight, middle);
    }
    zoom_ = Clamp01(zoom_ + (isWanted_ ? 1 : -1) * TheWorld().clock.delta / 0.6f);
    // Eases both ends: a zoom_ of 0.25 gives about 0.16. A turn halfway makes no jump, as blend
    // depends on zoom_ alone.
    const float blend = zoom_ * zoom_ * (3 - 2 * zoom_);

    // A sight that strays off the rings widens the view, and so stays on the screen.
    Camera& camera = scaler->Camera();
    const Vec3 way = middle - Vec3(0, lookBelow, 0) - camera.object.Position();
    // The aspect turns half a width into half a height: 2.2 at an aspect of 0.5 gives 4.4.
    const float halfHeight =
        std::max(halfWidth, sightReach_ + 0.2f) / std::min(camera.Aspect(), scaler->MaxCameraAspect);
    scaler->FitCamera();
    camera.fieldOfView =
        Lerp(camera.fieldOfView, 2 * std::atan2(halfHeight, way.z) * RADIANS_TO_DEGREES, blend);
    // They duck below the wind's dial and the scores, also below a notch.
    const float overhead = 0.72f * halfHeight - onlookers->LocalPosition().y;
    onlookers->SetLocalScale(Lerp(1.0f, std::clamp(overhead / 0.9f, 0.4f, 1.0f), blend));
    const float pitch = Lerp(restPitch_, std::atan2(-way.y, way.z) * RADIANS_TO_DEGREES, blend);
    camera.object.SetEuler({pitch, 0, camera.object.Euler().z});
    if (sight) game->SetAimPosition(*sight);
}

// ---- The shooter's interface ----

void ShooterHud::OnArrowLanded(int) { hasShot_.at(std::size_t(game->CurrentPlayer())) = true; }

void ShooterHud::OnFrame() {
    const Player shooter = game->CurrentPlayer();
    if (shooter == Player{} || game->gameWon()) return;

    // After a player's first arrow only a stray drag brings the pad back.
    if (!game->canTap() || game->CurrentTouch())
        pad->Scompari(true);
    else if (!hasShot_.at(std::size_t(shooter)))
        pad->object.SetActive(true);
    ShowStick();

    const Color color = PlayerMethods::GetColor(shooter);
    for (const Ref<Graphic>& graphic : tinted) graphic->color = color;
    for (int i = 0; const Ref<Graphic>& arrow : arrows)
        arrow->color = i++ < game->CurrentShotInRound() ? Palette::Ink.WithAlpha(0.15f) : color;
    // Stores the round and compares the one shown before, so text and punch come once a round. The
    // initial -1 makes round 0 count as new, shown as "1/3" of three.
    if (std::exchange(shownRound_, game->CurrentRound()) == game->CurrentRound()) return;
    round->text = std::to_string(shownRound_ + 1) + "/" + std::to_string(game->_numberOfRounds);
    RastelTween::Punch(round->object, 1.4f, 1, 0.4f);
}

// The zoom would push the wind's dial off the screen.
void ShooterHud::OnLateFrame() {
    Object& dial = game->_windDisplay->object;
    // An area 1800 high gives 800, one of 2400 stops at 980. The dial is only ever lowered here.
    const float highest = std::min(object.Get<Element>()->Area().size.y / 2 - 100, 980.0f);
    dial.SetLocalPosition({dial.LocalPosition().x, std::min(dial.LocalPosition().y, highest), 0});
}

// It shows from the press on, although only a drag draws the bow.
void ShooterHud::ShowStick() {
    const std::vector<ToccoRef>& fingers = game->_touchArea->listaTocchi;
    const Tocco* finger = game->CurrentTouch().get();
    if (!finger && game->canTap() && !fingers.empty() && !fingers[0]->hasDragged) finger = fingers[0].get();
    stick->SetActive(finger);
    if (!finger) return;
    const Vec2 start = finger->posizioneInizialeWorld.xy();
    const float depth = object.Position().z;
    stick->SetPosition({start, depth});
    // The knob follows the finger up to 0.75 from the start: a drag of (3, 4) puts it at (0.45,
    // 0.6).
    knob->SetPosition({start + ClampLength(finger->posizioneWorld.xy() - start, 0.75f), depth});
}

} // namespace Ostrevan::NPlayers::Archery2
