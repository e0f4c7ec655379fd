#include "games/common/RollingMarks.h"

#include "frames/tutorial/Stage.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(RollingMarks, Component) {
    FIELDS(radius);
    Tutorials::Stage::Keep<Self>();
}

void RollingMarks::OnCreated() {
    for (Object& place : object.Children()) {
        const Vec3 out = place.LocalPosition().Normalized();
        const Vec3 side = Cross(std::abs(out.y) > 0.9f ? Vec3(0, 0, 1) : Vec3(0, 1, 0), out).Normalized();
        prints_.push_back({place, place.Child(0), out, Cross(out, side)});
        Show(prints_.back());
    }
}

// Being put where a game begins is no rolling.
void RollingMarks::OnStarted() { position_ = object.Parent()->LocalPosition(); }

void RollingMarks::OnLateFrame() {
    // Seen from the table, which carries its balls along when it turns.
    const Object& ball = *object.Parent();
    const Vec3 way = ball.LocalPosition() - position_;
    const float size = ball.LocalScale().x;
    if (way == Vec3() || size <= 0) return;
    position_ += way;
    // In the prints' own directions and size.
    Roll(((ball.LocalRotation() * object.LocalRotation()).Inverse() * way).xy() / size);
}

// The front of a ball that rolls over the table goes the same way as the ball.
void RollingMarks::Roll(Vec2 way) {
    const Vec3 ahead = way.Normalized(), front(0, 0, -1);
    const float angle = way.Length() / radius, c = std::cos(angle), s = std::sin(angle);
    const auto turned = [&](Vec3 v) {
        const float a = Dot(v, ahead), f = Dot(v, front);
        return (v + ahead * (a * c + f * s - a) + front * (f * c - a * s - f)).Normalized();
    };
    for (Print& print : prints_) {
        print.out = turned(print.out);
        print.up = turned(print.up);
        Show(print);
    }
}

// Towards the rim a print is seen from the side: it gets narrower along the line to the middle.
void RollingMarks::Show(const Print& print) const {
    const bool isInFront = print.out.z < -0.05f;
    print.place->SetActive(isInFront);
    if (!isInFront) return;
    const float depth = -print.out.z;
    const Vec3 outward = print.out.xy().Normalized() == Vec2() ? Vec2(1, 0) : print.out.xy().Normalized();
    const Vec3 across(-outward.y, outward.x);
    // The surface falls away from the eye along this direction.
    const Vec3 downhill = outward * depth + Vec3(0, 0, print.out.xy().Length());
    print.place->SetLocalPosition(Vec3(print.out.xy() * radius * 0.85f));
    print.place->SetLocalRotation(Quat::AroundZ(std::atan2(outward.y, outward.x) * RADIANS_TO_DEGREES));
    print.place->SetLocalScale({depth, 1, 1});
    print.picture->SetLocalRotation(
        Quat::AroundZ(std::atan2(-Dot(print.up, downhill), Dot(print.up, across)) * RADIANS_TO_DEGREES));
}

} // namespace Ostrevan::Brisolas::Game
