/*
 * Draws a ship's state anew in each late frame: the flame, the pilot's mood, and up to three
 * copies of the ship one field size away while it is near an edge. Events arrive through the Show
 * methods and OnCollisionBegan, which start short effects or set the end times moodEnds_ and
 * pullEnds_. OnLateFrame compares these with the clock, so nothing has to switch them off. Knocks,
 * pulls and punches go to the ship's own rocket, the first in the list.
 */
#include "frames/seats/GameScoreView.h"
#include "games/party_two/astronavi/ControllerAstronavi.h"

namespace Ostrevan::Brisolas::Astronavi {

DESCRIBE(Rocket, Component) { FIELDS(hull, flame, pilot, jelly); }

DESCRIBE(ShipLook, Component) {
    FIELDS(sparks, ripple, beacon, prize, texts, bumpSound, wrapSound);
    NOT_EMPTY(rockets);
    type.Needs<Astronave>();
}

void ShipLook::OnCreated() { ship_ = object.Get<Astronave>(); }

void ShipLook::OnLateFrame() {
    const Clock& clock = TheWorld().clock;
    if (ship_->IsThrusting()) beacon->SetActive(false);
    flame_ = Lerp(flame_, ship_->direzione.Length(), Smoothing(25, clock.delta));
    const float flicker = 1 + 0.12f * float(std::sin(clock.InGame() * 47));

    const bool isPulled = clock.now < pullEnds_;
    // Runs in every frame without a pull, so a lasting pull must call ShowPull again within 0.1
    // seconds to keep its hold.
    if (!isPulled) rockets.at(0)->jelly->LetGo();
    Object* const star = NearestStar();
    // The first match wins: a timed mood hides the strain of a pull, and that hides the interest
    // in a star.
    const Face::Mood mood = clock.now < moodEnds_ ? mood_
                            : isPulled            ? Face::Mood::Strain
                            : star                ? Face::Mood::Eager
                                                  : Face::Mood::Calm;
    // Comes before the loop, so that an image that appears in this frame gets its rotation, flame
    // and face at once.
    PlaceImages();
    for (const Ref<Rocket>& rocket : rockets) {
        if (!rocket->object.IsActive()) continue;
        rocket->hull->SetLocalRotation(ship_->mesh->LocalRotation());
        // The root keeps a small flame broad: at 0.25 it is half as wide but a quarter as long as
        // at 1.
        rocket->flame->SetLocalScale({std::sqrt(flame_), flame_ * flicker, 1});
        rocket->pilot->mood = mood;
        rocket->pilot->target = star;
    }
}

void ShipLook::PlaceImages() {
    constexpr float REACH = 1.6f; // from the middle to the tip of the flame
    const ControllerAstronavi& game = *ship_->controller;
    const Vec2 low = game.limiteBassoSx->Position().xy(), high = game.limiteAltoDx->Position().xy();
    const Vec2 here = object.Position().xy();
    // Gives the shift to the opposite edge, or 0 away from both. In a field from -5 to 5, a ship
    // at -4 is below -3.4, so its image is shifted by 10 to 6, and a flame tip there reaches in to
    // 4.4.
    const auto across = [](float at, float from, float to) {
        return at < from + REACH ? to - from : at > to - REACH ? from - to : 0;
    };
    const Vec2 far(across(here.x, low.x, high.x), across(here.y, low.y, high.y));
    const auto show = [](Object& image, bool shows, Vec2 offset) {
        image.SetActive(shows);
        if (shows) image.SetLocalPosition(offset);
    };
    show(rockets.at(1)->object, far.x != 0, {far.x, 0});
    show(rockets.at(2)->object, far.y != 0, {0, far.y});
    show(rockets.at(3)->object, far.x != 0 && far.y != 0, far);
}

Object* ShipLook::NearestStar() const {
    Object* nearest = nullptr;
    const Vec3 here = object.Position();
    // A tie keeps star1, and with neither star active the result is null, which OnLateFrame takes
    // as no star to look at.
    for (const Ref<Object>& star : {ship_->controller->star1, ship_->controller->star2})
        if (star->IsActive() &&
            (!nearest || Distance(here, star->Position()) < Distance(here, nearest->Position())))
            nearest = star.Get();
    return nearest;
}

void ShipLook::Feel(Face::Mood mood, float seconds) {
    mood_ = mood;
    moodEnds_ = TheWorld().clock.now + seconds;
}

void ShipLook::ShowStarTaken(Vec3 place, bool isMine) {
    Feel(isMine ? Face::Mood::Cheer : Face::Mood::Pout, 1.2f);
    if (!isMine) return;
    RastelTween::Punch(rockets.at(0)->object, 1.3f, 1, 0.35f);
    // Flights share the one prize, so an earlier one must end before the next begins.
    StopRoutines();
    Run(FlyToScore(place));
}

// Looked up, since the left-handed have their score in another seat's corner.
Object* ShipLook::ScoreOnScreen() const {
    for (const GameScoreView* score : TheWorld().All<GameScoreView>())
        if (score->player == ship_->Seat()) return score->object.Find("ScoreRing");
    return nullptr;
}

Routine ShipLook::FlyToScore(Vec3 from) {
    const Ref<Object> score = ScoreOnScreen();
    if (!score) co_return;
    const Vec2 to = Camera::Main()->ScreenToWorld(ScreenPoint(*score)).xy();
    prize->SetPosition(from);
    prize->SetActive(true);
    // Squaring makes the star speed up: after half the time it has gone a quarter of the way.
    co_await OverTime(0.55f, [&](float part) { prize->SetPosition(Lerp(from.xy(), to, part * part)); });
    prize->SetActive(false);
    RastelTween::Punch(score, 1.25f, 1, 0.25f);
    // At the rim of the window, and not at the star, where it would hide the ship that caught it.
    const float rim = std::copysign(ship_->controller->limiteAltoDx->Position().y - 0.5f, to.y);
    texts->Show("+1", ship_->Seat(), Vec2(to.x, rim));
}

void ShipLook::ShowWrap() {
    ripple->Emit(1);
    AudioManagerExtensionMethod::Play(wrapSound, {.randomPitch = 0.1f, .playOnEmptyChannel = true});
}

void ShipLook::ShowPull(Vec2 force) {
    pullEnds_ = TheWorld().clock.now + 0.1;
    rockets.at(0)->jelly->Hold(force, 0.2f * force.Length() / ship_->potenzaMotori);
}

void ShipLook::OnCollisionBegan(const Contact& contact) {
    const auto other = contact.Get<Astronave>();
    // Between ships the speed along the normal counts, so a glancing touch is weak: 3 gives 0.5
    // and 4 sparks, and below 1.2 nothing shows. Whatever is no ship counts as a full knock.
    const float force = other ? Clamp01(std::abs(Dot(contact.velocity, contact.normal)) / 6) : 1;
    if (force < 0.2f) return;
    rockets.at(0)->jelly->Hit(contact.normal, -0.25f * force);
    sparks->At(contact.point).Emit(int(8 * force));
    if (!other) {
        Feel(Face::Mood::Strain, 0.7f);
        if (Jelly* rock = contact.other.object.GetInChildren<Jelly>()) rock->Hit(contact.normal, -0.12f);
    } else if (ship_->giocatore < other->giocatore) { // one sound for the two
        AudioManagerExtensionMethod::Play(
            bumpSound, {.randomPitch = 0.15f, .volume = force, .playOnEmptyChannel = true});
    }
}

} // namespace Ostrevan::Brisolas::Astronavi
