/*
 * Seats, colours and moves a group of spectators. OnStarted notes each fan's seat, phase and face,
 * and OnFrame places the fans anew from these and one running beat, so no error builds up. Dress
 * runs again only when the goal's colour or the disc's mood has changed.
 */
#include "games/party_one/zezuzi_duviz/Crowd.h"

#include "games/party_one/zezuzi_duviz/DiscFace.h"
#include "games/party_one/zezuzi_duviz/SoccerGoal.h"
#include "games/party_one/zezuzi_duviz/SoccerPlayer.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

DESCRIBE(Crowd, Component) {
    FIELDS(disc, goal);
    NOT_EMPTY(bodies, flags, shirts, faces);
}

// No random numbers: who watches must not change the match.
void Crowd::OnStarted() {
    for (const Ref<SpriteRenderer>& body : bodies) {
        const std::size_t n = fans_.size();
        // With seven shirts, fan 7 takes shirt 1 and not 0 again, because n / 7 shifts the
        // sequence.
        body->color = shirts[(n + n / 7) % shirts.size()];
        // The last test holds for n = 1, 4, 6, 9 and so on: two fans in five wear the side's
        // colour.
        fans_.push_back({body, body->object.Find("Face")->Get<SpriteRenderer>(),
                         body->object.LocalPosition().xy(), float(n) * 2.4f, n * n % 5 == 1});
    }
    Dress(goal->GetColor(), Face::Mood::Calm);
}

void Crowd::OnFrame() {
    const Face::Mood mood = disc->face->mood;
    if (const Color color = goal->GetColor(); color != color_ || mood != mood_) Dress(color, mood);

    const float delta = TheWorld().clock.delta;
    const bool cheers = mood == Face::Mood::Cheer;
    beat_ += delta * (cheers ? 9.0f : 3.0f);
    hop_ = Lerp(hop_, cheers ? 0.2f : mood == Face::Mood::Pout ? 0.0f : 0.035f, Smoothing(10, delta));
    for (const Fan& fan : fans_)
        fan.body->object.SetLocalPosition(fan.seat + Vec2(0, hop_ * std::abs(std::sin(beat_ + fan.phase))));
    // Each flag is two radians ahead of the one before, so they don't wave in step.
    float phase = beat_;
    for (const Ref<SpriteRenderer>& flag : flags)
        flag->object.SetLocalRotation(Quat::AroundZ((3 + 100 * hop_) * std::sin(phase += 2)));
}

void Crowd::Dress(Color color, Face::Mood mood) {
    color_ = color;
    mood_ = mood;
    for (const Fan& fan : fans_) {
        if (fan.wearsColor) fan.body->color = color;
        fan.face->picture = faces[std::size_t(mood)];
    }
    for (const Ref<SpriteRenderer>& flag : flags) flag->color = color;
}

} // namespace Ostrevan::Brisolas::ZezuziDuviz
