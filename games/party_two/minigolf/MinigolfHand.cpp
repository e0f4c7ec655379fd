/*
 * Plays the computer's shot through the same touches a person makes: press on the ball, pull back,
 * release. Play runs in two phases, told apart by IsPressing: first it waits and picks a way, then
 * Pull draws the finger back and chooses the moment to let go. Both phases rely on WouldHole,
 * which steps the ball forward through wind and bounces. FindWay lets it see walls only, while
 * Pull adds the obstacles, whose position matters just at the release.
 */
#include "games/party_two/minigolf/ControllerMinigolf.h"
#include "games/party_two/minigolf/VentoMinigolf.h"

namespace Ostrevan::Brisolas::Minigolf {

// Pictures where the ball would bounce, takes the way with the fewest bounces, pulls back a little
// beside it, and waits for what moves to make way. The wind it only guesses.
class MinigolfHand : public Hand {
    void Play() override {
        game_ = TheWorld().Find<ControllerMinigolf>();
        if (IsPressing()) return Pull();
        const bool mayShoot =
            game_->touchablePallina->IsEnabled() && GiocatoreMethods::ToPlayer(game_->turno) == player;
        // Starts again from zero whenever the ball may not be taken, so LOOKING is counted from
        // the moment it may.
        time_ = mayShoot ? time_ + TheWorld().clock.delta : 0;
        if (time_ < LOOKING) return;
        // Drawn once for each shot, so the search and the later checks in Pull err by the same
        // factor.
        windGuess_ = random.Float(0.75f, 1.25f);
        // Tries no bounce, then one, then two, and stops at the first success. If all fail, `way_`
        // is left pointing straight at the hole.
        for (bounces_ = 0; !FindWay() && bounces_ < 2;) ++bounces_;
        pull_ = AimAlong(way_, ERROR + ERROR_OF_A_BOUNCE * float(bounces_)) * -game_->potenzaMassima;
        time_ = 0;
        // Makes Pull wait for a change: a way that is open from the start must close and open
        // again before it counts as opened.
        wasOpen_ = true;
        Press(ScreenPointOf({}));
    }

    void Pull() {
        time_ += TheWorld().clock.delta;
        Move(ScreenPointOf(pull_ * std::min(time_ / PULLING, 1.0f)));
        const bool isOpen = isOpen_.See(WouldHole(way_, LayerMask::Of({"Wall", "Obstacle"})));
        const bool hasOpened = isOpen && !wasOpen_;
        wasOpen_ = isOpen;
        const bool isStill = !TheWorld().Find<Turntable>();
        // Releases after one second at the earliest. Without a Turntable that is enough; with one
        // it takes the frame in which the way opens, or gives up after PATIENCE.
        if (time_ > PULLING + 0.3f && (isStill || hasOpened || time_ > PATIENCE)) Release();
    }

    // The middle of the widest fan of directions that lead into the hole, if any does.
    bool FindWay() {
        const Vec2 ahead = (game_->buca->Position().xy() - Tee()).Normalized();
        way_ = ahead;
        int widest = 0;
        // A fan is a run of neighbouring degrees that all hole the ball. If 10 to 14 do, `fan`
        // reaches 5 at 14 and the way becomes 14 - 2 = 12. Of equally wide fans the first one
        // stays.
        for (int degrees = -70, fan = 0; degrees <= 70; ++degrees) {
            fan = WouldHole(Rotated(ahead, float(degrees)), LayerMask::Of({"Wall"})) ? fan + 1 : 0;
            if (fan <= widest) continue;
            widest = fan;
            way_ = Rotated(ahead, float(degrees) - float(fan - 1) / 2);
        }
        return widest > 0;
    }

    bool WouldHole(Vec2 way, LayerMask inTheWay) const {
        constexpr float glance = 0.05f; // seconds of the ball's way
        const float radius = game_->pallinaTrans->Get<CircleCollider>()->radius;
        const float reach = radius + game_->buca->Get<CircleCollider>()->radius;
        const std::vector<WindZone*> zones = TheWorld().All<WindZone>();
        Vec2 place = Tee(), velocity = way * (game_->potenzaMassima * game_->modificatorePotenza);
        // Looks at most 50 * 0.05 = 2.5 seconds ahead.
        for (int step = 0, bounces = 0; step < 50 && bounces <= bounces_; ++step) {
            for (const WindZone* zone : zones)
                if (zone->object.Get<Collider>()->Contains(place))
                    velocity += zone->Acceleration() * (windGuess_ * glance);
            const Vec2 direction = velocity.Normalized();
            const float length = velocity.Length() * glance;
            if (const RayHit hit = physics->CastCircle(place, radius, direction, length, inTheWay)) {
                // Stays 0.02 off the surface, so the next cast does not begin in contact with it.
                // The rest of this step's length is dropped.
                place += direction * hit.distance + hit.normal * 0.02f;
                // Mirrors the velocity at the surface: (3, -4) on a floor with normal (0, 1)
                // becomes (3, 4).
                velocity -= hit.normal * (2 * Dot(velocity, hit.normal));
                ++bounces;
            } else {
                place += direction * length;
            }
            if (Distance(place, game_->buca->Position().xy()) < reach) return true;
        }
        return false;
    }

    Vec2 Tee() const { return game_->pallinaTrans->Position().xy(); }
    Vec2 ScreenPointOf(Vec2 fromTee) const { return Camera::Main()->WorldToScreen(Tee() + fromTee).xy(); }

    static constexpr float ERROR = 5, ERROR_OF_A_BOUNCE = 1.5f;          // degrees
    static constexpr float LOOKING = 1.2f, PULLING = 0.7f, PATIENCE = 5; // seconds
    Ref<ControllerMinigolf> game_;
    Vec2 way_, pull_;
    int bounces_ = 0; // that the way may take
    float time_ = 0, windGuess_ = 1;
    Reaction<bool> isOpen_;
    bool wasOpen_ = true;
};
static const Hands::Of<MinigolfHand> hand("Minigolf");

} // namespace Ostrevan::Brisolas::Minigolf
