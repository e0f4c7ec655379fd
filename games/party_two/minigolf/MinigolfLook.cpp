/*
 * Turns the events of a turn into tweens, sounds, moods and floating points. BeginTurn dresses the
 * scene for one seat, moves the tee to the ball and stores `shooter_`, which Strike, Holed and
 * ShowPoints read later, so it has to come first. During the shot the controller calls TakeHold,
 * Aim, Strike and Bounce, and closes with Holed or Missed. The putter and dots hang below `aim`,
 * so turning that one object turns them together.
 */
#include "games/party_two/minigolf/MinigolfLook.h"

#include "games/common/SeatAngle.h"

namespace Ostrevan::Brisolas::Minigolf {

DESCRIBE(MinigolfLook, Component) {
    FIELDS(ball, face, jelly, trail, tee, aim, putter, dots, flag, sparks, confetti, texts, hint, holdSound,
           strikeSound, bounceSound, missSound);
    NOT_EMPTY(inSeatColor, facingSeat, bounceMarks, roundLamps, golfers);
}

void MinigolfLook::BeginTurn(Player shooter, int round, bool isComputer) {
    shooter_ = shooter;
    for (const Ref<Object>& part : inSeatColor) {
        Color& color = *part->Get<Renderer>()->OwnColor();
        // Takes the seat's colour but keeps the part's own transparency.
        color = RastelFramework::SetAlpha(PlayerMethods::GetColor(shooter), color.a);
    }
    for (const Ref<Object>& part : facingSeat) part->SetLocalEuler({0, 0, SeatAngle(shooter)});
    // The numbers on the marks are turned to whoever reads them; when the computer shoots, that is
    // RED.
    const Player reader = isComputer ? Player::RED : shooter;
    for (const Ref<Object>& mark : bounceMarks) mark->SetLocalEuler({0, 0, SeatAngle(reader)});
    // In round 2, lamps 0 to 2 are inked and lamp 2 grows to 1.5, while the others go to 1.
    for (int i = 0; const Ref<ShapeRenderer>& lamp : roundLamps) {
        if (i <= round) lamp->color = Palette::Ink;
        RastelTween::Scala(lamp->object, i++ == round ? 1.5f : 1, 0.3f);
    }
    Character::ShowTurn(object, shooter);
    face->mood = Face::Mood::Calm;
    // Drops the streak of the previous shot before a new one is drawn.
    trail->Clear();
    trail->emitting = true;

    const Vec2 place = ball->object.Position().xy();
    tee->SetPosition(place);
    TransizioneExtensionMethod::Appari(tee);
    aim->SetLocalEuler({});
    DrawBack(0.15f);
    if (!isComputer) hint->Offer(shooter, place, place.Normalized() * 1.2f);
}

// ---- Aiming ----

void MinigolfLook::TakeHold() {
    hint->Withdraw();
    face->mood = Face::Mood::Strain;
    AudioManagerExtensionMethod::Play(holdSound);
}

// A shot of 1.4 draws the putter back by 0.63.
void MinigolfLook::DrawBack(float length) { putter->SetLocalPosition({0, -0.45f * length}); }

void MinigolfLook::Aim(Vec2 shot) {
    dots->SetEnabled(shot != Vec2());
    // A zero shot has no direction to turn to, so `aim` keeps its last one and only the dots
    // vanish.
    if (shot == Vec2()) return;
    aim->SetRotation(Quat::UpAlong(shot));
    dots->points.resize(2);
    // The point lies in the space of `aim`, so only its length is set here: 2.24 for a shot of
    // 1.4.
    dots->points[1].y = 1.6f * shot.Length();
    DrawBack(shot.Length());
}

void MinigolfLook::TakePracticeSwings(Vec2 shot) {
    const float angle = SignedAngle(tee->Up().xy(), shot), length = shot.Length();
    practice_ = RastelTween::Valore(object, 0, 1, 1.7f);
    practice_->SetOnUpdate([=, this](float part) {
        // The turn is complete after a third of the time; the rest is swinging.
        aim->SetLocalEuler({0, 0, angle * std::min(3 * part, 1.0f)});
        // The sine is zero at 0, 0.4 and 0.8 of the time and full at 0.2, 0.6 and 1. That makes
        // three swings, each longer than the last, and the third ends fully drawn back.
        DrawBack(Lerp(0.15f, length, part * std::abs(std::sin(2.5f * PI * part))));
    });
}

// ---- The shot ----

void MinigolfLook::Strike(Vec2 shot) {
    // A practice still running would go on turning `aim` and moving the putter after the strike.
    if (practice_) practice_->Cancella();
    Aim(shot);
    // Aim has just switched the dots on for any shot with a direction.
    dots->SetEnabled(false);
    hint->Learned(shooter_);
    RastelTween::Muovi(putter, {0, 0.3f, 0}, 0.06f)->SetLocalCoordinate()->SetOnComplete([this] {
        TransizioneExtensionMethod::Scompari(tee);
    });
    face->mood = Face::Mood::Eager;
    jelly->Hit(shot.Normalized(), 0.18f);
    AudioManagerExtensionMethod::Play(strikeSound, {.randomPitch = 0.05f});
}

void MinigolfLook::Bounce(int count) {
    jelly->Hit(ball->velocity.Normalized(), -0.18f);
    sparks->At(ball->Position()).Emit(8);
    // The pitch falls with each bounce: 1.15, 1, 0.85, then 0.7 from the fourth on.
    AudioManagerExtensionMethod::Play(bounceSound, {.pitch = std::max(1.3f - 0.15f * float(count), 0.7f)});
    // Bounces beyond the last mark are still heard and throw sparks. `count` begins at 1, hence
    // the index below.
    if (count > std::ssize(bounceMarks)) return;
    const Ref<Object>& mark = bounceMarks[std::size_t(count - 1)];
    mark->SetPosition(ball->Position());
    TransizioneExtensionMethod::Appari(mark);
    if (mark == bounceMarks.back()) face->mood = Face::Mood::Strain;
}

// ---- What came of it ----

void MinigolfLook::Holed() {
    face->mood = Face::Mood::Cheer;
    RastelTween::Punch(flag, 1.5f, 1, 0.45f);
    confetti->At(flag->Position()).Play();
    texts->Show("+1", shooter_, flag->Position() * 0.6f);
    ShowPoints(true);
}

void MinigolfLook::Missed() {
    face->mood = Face::Mood::Pout;
    AudioManagerExtensionMethod::Play(missSound);
    ShowPoints(false);
}

void MinigolfLook::ShowPoints(bool forShooter) {
    trail->emitting = false;
    for (const Ref<Character>& golfer : golfers) {
        if (!golfer->IsActive()) continue;
        // Compares teams, not seats. If RED2 misses, RED and RED2 pout while BLUE and BLUE2 cheer,
        // and a single "+1" rises over BLUE. After a hole Holed has already shown it at the flag.
        const bool isWithShooter =
            PlayerMethods::Normalize(golfer->player) == PlayerMethods::Normalize(shooter_);
        const bool scores = isWithShooter == forShooter;
        golfer->mood = scores ? Face::Mood::Cheer : Face::Mood::Pout;
        // Partners share one point.
        if (scores && !forShooter && !PlayerMethods::IsSecond(golfer->player))
            texts->Show("+1", golfer->player, golfer->object.PointToWorld({0, 1.9f}));
    }
}

void MinigolfLook::EndTurn() {
    for (const Ref<Object>& mark : bounceMarks) TransizioneExtensionMethod::Scompari(mark);
}

} // namespace Ostrevan::Brisolas::Minigolf
