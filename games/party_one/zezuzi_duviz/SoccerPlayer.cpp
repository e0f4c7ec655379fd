/*
 * Turns a finger's drag into a shot and gives the disc its reactions and looks. TryLock takes
 * hold; from then on OnFrame follows the controller's aimingFinger through Aim, which stores the
 * drag, sets the camera size and draws the arrows. When the finger is gone or lifted, Release
 * either throws the disc and reports to the controller's HandleThrow, or puts the highlights back.
 * The controller instance must exist before OnStarted, since nearly everything here goes through
 * it.
 */
#include "games/party_one/zezuzi_duviz/SoccerPlayer.h"

#include "frames/seats/SeatLook.h"
#include "frames/view/GameScaler.h"
#include "games/common/Jelly.h"
#include "games/party_one/zezuzi_duviz/DiscFace.h"
#include "games/party_one/zezuzi_duviz/SoccerBall.h"
#include "games/party_one/zezuzi_duviz/SoccerController.h"
#include "runtime/input/Input.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

DESCRIBE(SoccerPlayer, Component) {
    FIELDS(player, player2P, player4P, isBottom, radius, distanceIgnore, maxDragDistance, maxThrowForce,
           cameraSizeCurve, myBody, myCollider, bodySprite, mark, highlight, swapMain, swapSecundary, back,
           front, frontTip, circle, weakColor, strongColor, maxFrontLength, maxCircleScale, face, jelly);
}

void SoccerPlayer::OnStarted() {
    soccerController = *SoccerController::instance;
    mainCamera = soccerController->mainCamera;
    initialPosition = position();
    // The content's sizes are those of one screen; every screen begins at its own.
    const auto fitCurve = [this] {
        // Scales the curve so that it starts at the camera's present size: a start of 5 on a
        // screen of 6 gives 1.2, and a key of 7 becomes 8.4. A later fitting measures from the
        // already scaled start, so factors don't pile up. The tangents are scaled too, or the
        // curve would change shape between its keys.
        const float factor = mainCamera->halfHeight / cameraSizeCurve.At(0);
        for (Curve::Key& key : cameraSizeCurve.keys) {
            key.value *= factor;
            key.inTangent *= factor;
            key.outTangent *= factor;
        }
    };
    fitCurve();
    mainCamera->object.Get<Shared::Views::GameScaler>()->onFitted.Add(fitCurve);
    DisableArrows();
}

// ---- Aiming ----

bool SoccerPlayer::CheckTurn(Player currentPlayer) const {
    const GameView& view = *SoccerController::gameView();
    if (view.playingTeamMatch()) return PlayerMethods::Normalize(currentPlayer) == player;
    if (view.playersCount() < 3) return currentPlayer == player;
    // With three or more, two seats share the discs of a side, so the disc's current owner doesn't
    // decide here.
    return currentPlayer == player2P || currentPlayer == player4P;
}

bool SoccerPlayer::TryLock(Vec2 point) {
    if (Distance(position(), point) >= radius) return false;
    isLocked = true;
    // The last shot's drag would otherwise still count in IsAimed until the next Aim.
    drag = {};
    soccerController->SetHighlights(false);
    AudioManagerExtensionMethod::Play(soccerController->pickUpSound);
    jelly->Hit({0, 1}, -0.12f);
    return true;
}

void SoccerPlayer::Unlock() {
    isLocked = false;
    DisableArrows();
}

bool SoccerPlayer::IsAimed() const {
    const Touch* const finger = input->Find(soccerController->aimingFinger);
    return finger && drag.Length() > distanceIgnore && !input->Rests(*finger);
}

void SoccerPlayer::OnFrame() {
    if (!isLocked) return;
    const Touch* const finger = input->Find(soccerController->aimingFinger);
    // Aims before checking for the release, so that the finger's last position counts. A finger
    // that vanishes or stops without the phase Ended lets go of the disc without a shot.
    if (finger) Aim(mainCamera->ScreenToWorld(finger->point).xy());
    if (!finger || !finger->IsDown()) Release(finger && finger->phase == Touch::Phase::Ended);
}

void SoccerPlayer::Aim(Vec2 finger) {
    drag = finger - position();
    const float length = drag.Length();
    if (length > maxDragDistance) drag = drag * (maxDragDistance / length);
    // Takes the finger's full distance, not the shortened drag, so the camera can go on changing
    // after the shot has reached its greatest strength.
    mainCamera->halfHeight =
        cameraSizeCurve.At(RastelFramework::Remappa(length, 0, maxDragDistance + maxFrontLength, 0, 1));
    if (IsAimed())
        ShowArrows(finger, drag.Length() / maxDragDistance);
    else
        DisableArrows();
}

void SoccerPlayer::ShowArrows(Vec2 finger, float strength) {
    // The front arrow points away from the finger and grows with the strength, while the back line
    // reaches the finger itself, even beyond maxDragDistance.
    const Vec2 from = position(), way = (from - finger).Normalized(),
               tip = from + way * strength * maxFrontLength;
    back->points = {from, finger};
    front->points = {from, tip};
    frontTip->SetActive(true);
    frontTip->SetPosition(tip);
    frontTip->SetRotation(Quat::AroundZ(SignedAngle({0, 1}, way)));
    circle->object.SetLocalScale(Lerp(1, maxCircleScale, Clamp01(strength)));
    circle->color = Lerp(weakColor, strongColor, strength);
    jelly->Hold(way, 0.16f * strength);

    // Creaks like a bow, higher and higher.
    const int steps = int(strength * 9);
    // Half strength is step 4 with pitch 1.12, full strength step 9 with 1.52. Slackening lowers
    // the stored step silently, so pulling again sounds again.
    if (steps > stretchSteps)
        AudioManagerExtensionMethod::Play(soccerController->stretchSound,
                                          {.pitch = 0.8f + 0.08f * float(steps)});
    stretchSteps = steps;
}

void SoccerPlayer::DisableArrows() {
    back->points.clear();
    front->points.clear();
    frontTip->SetActive(false);
    circle->object.SetLocalScale(0);
    jelly->LetGo();
    stretchSteps = 0;
}

void SoccerPlayer::Release(bool shoots) {
    // Clears the lock and arrows but leaves drag as it is, which IsAimed and the throw still need.
    Unlock();
    if (shoots && IsAimed()) return Throw(-drag);
    soccerController->SetHighlights(true);
    soccerController->OfferHint();
}

// ---- Shots ----

void SoccerPlayer::Throw(Vec2 direction) {
    // Counts only what exceeds distanceIgnore: with limits of 0.5 and 2, a drag of 1.25 gives 0.75
    // / 1.5 = 0.5. The drag must be longer than distanceIgnore, as IsAimed ensures, or the force
    // would turn negative and kick the other way.
    const float strength = (direction.Length() - distanceIgnore) / (maxDragDistance - distanceIgnore);
    Throw(direction, maxThrowForce * strength);
}

void SoccerPlayer::Throw(Vec2 direction, float force) {
    // Stays set until the first collision of any kind, so the ball particle appears only if the
    // ball is the first thing hit.
    wasThrown = true;
    myBody->Kick(direction.Normalized() * force);
    jelly->Hit(direction, 0.35f * force / maxThrowForce);
    AudioManagerExtensionMethod::Play(soccerController->throwSound,
                                      {.pitch = 0.8f + 0.4f * force / maxThrowForce});
    soccerController->HandleThrow();
}

void SoccerPlayer::OnPhysicsStep() {
    // Below a speed of about 0.7 the spin loses a tenth with each physics step, so a disc that has
    // almost stopped doesn't keep turning.
    if (myBody->velocity.SquaredLength() < 0.5f) myBody->angularVelocity *= 0.9f;
}

void SoccerPlayer::OnCollisionBegan(const Contact& contact) {
    // Both discs get this call for the same hit; comparing addresses lets just one of them play
    // the sound.
    if (contact.Get<SoccerPlayer>() > this) // one of the two is enough
        soccerController->PlayHit(soccerController->playerHitPlayerSound, contact);
    if (const SoccerBall* ball = contact.Get<SoccerBall>(); ball && wasThrown)
        soccerController->PlayHitBallParticle(position() +
                                              (ball->position() - position()).Normalized() * radius);
    wasThrown = false;
    // The dent grows with the speed up to 6: a hit at 4 gives -0.2, and none goes beyond -0.3.
    jelly->Hit(contact.normal, -0.05f * std::min(contact.velocity.Length(), 6.0f));
}

void SoccerPlayer::Stop() { myBody->Stop(); }

void SoccerPlayer::Reset() {
    Stop();
    myCollider->SetEnabled(true); // the goal may have come while the disc was on its way
    face->mood = DiscFace::Mood::Calm;
    Run(OverTime(soccerController->movePlayerDuration, [this, begin = position()](float part) {
        object.SetPosition(Lerp(begin, initialPosition, part));
        // Keeps a raised disc above the others until it has arrived. MoveDown changes nothing if
        // it was not raised.
        if (part == 1) MoveDown();
    }));
}

// ---- Looks ----

void SoccerPlayer::SetPlayer(Player owner) {
    // Stores the owner in any case, but leaves the mark alone when it is the same one.
    if (std::exchange(player, owner) == owner) return;
    const SeatLook& look = SeatLook::Of(player);
    mark->picture = look.Picture("mark");
    mark->color = look.words;
}

Routine SoccerPlayer::ChangeColorRoutine(Color color, float duration) {
    const Color begin = bodySprite->color;
    // A disc that already has the colour plays no bursts.
    if (color == begin) co_return;
    for (const Ref<Particles>& burst : swapMain) {
        burst->startColor = color;
        burst->Play();
    }
    swapSecundary->Play();
    // Waiting here keeps this routine's variables alive, which the lambda uses by reference.
    co_await OverTime(duration, [&](float part) { bodySprite->color = Lerp(begin, color, part); });
}

Color SoccerPlayer::GetColor() const { return bodySprite->color; }

void SoccerPlayer::SetHighlight(bool state) { highlight->object.SetActive(state); }

void SoccerPlayer::OffsetOrderInLayer(int offset) {
    // Inactive sprites are shifted too; the highlight or arrow tip would otherwise reappear at the
    // wrong depth. One offset for all keeps their order among themselves.
    for (SpriteRenderer* sprite : object.AllInChildren<SpriteRenderer>(Include::Inactive))
        sprite->order += offset;
}

static constexpr int ABOVE = 2000;

void SoccerPlayer::MoveUp() { OffsetOrderInLayer(ABOVE); }

void SoccerPlayer::MoveDown() {
    // The order of the first sprite found tells whether the disc is raised, so its normal order
    // must not exceed 1000.
    if (object.GetInChildren<SpriteRenderer>(Include::Inactive)->order > ABOVE / 2)
        OffsetOrderInLayer(-ABOVE);
}

} // namespace Ostrevan::Brisolas::ZezuziDuviz
