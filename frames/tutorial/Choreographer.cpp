/*
 * Turns slide steps into closures on the timeline, which change objects on the stage, and into
 * touches and pops for the cues to draw. Add walks the steps in order and sets start_, seconds_,
 * lead_ and ease_ for each; Play then hands the step to the methods for its verb, which read those
 * fields. The next step overwrites them, so closures that run later carry copies. Objects put on
 * the stage are remembered by name in copies_, where later steps find them.
 */
#include "frames/tutorial/Choreographer.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/draw/Particles.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Tutorials {

using enum SlideStep::Verb;

static constexpr float TAP_SECONDS = 0.15f, LINGER = 0.25f; // a dragging finger rests before it lets go

// A Catmull-Rom spline through points, walked at an even pace.
class Choreographer::Path {
public:
    // Takes twelve samples from each point to the next and notes the length walked up to each,
    // which At needs for its even pace. Indices are clamped, so an end point serves as its own
    // neighbour. A single point still gives thirteen samples, with lengths of zero.
    explicit Path(const std::vector<Vec3>& through) {
        constexpr int stepsBetween = 12;
        const int last = int(through.size()) - 1;
        const auto at = [&](int i) { return through[std::size_t(std::clamp(i, 0, last))]; };
        for (int step = 0; step <= std::max(last, 1) * stepsBetween; ++step) {
            const int i = step / stepsBetween;
            const float t = float(step % stepsBetween) / stepsBetween;
            const Vec3 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
            const Vec3 point =
                b + ((c - a) + ((a * 2 - b * 5 + c * 4 - d) + (b * 3 - a - c * 3 + d) * t) * t) * (t / 2);
            lengths_.push_back(step == 0 ? 0 : lengths_.back() + Distance(points_.back(), point));
            points_.push_back(point);
        }
    }

    // Beyond its ends it goes straight on, for eases that overshoot.
    Vec3 At(float part) const {
        // The search leaves out the first and last samples, so i always has a sample before it,
        // even for a part below 0 or above 1. With lengths 0, 2 and 6, a part of 0.5 gives way 3,
        // i 2 and a blend of 0.25.
        const float way = part * lengths_.back();
        const auto i =
            std::size_t(std::upper_bound(lengths_.begin() + 1, lengths_.end() - 1, way) - lengths_.begin());
        const float step = lengths_[i] - lengths_[i - 1];
        return Lerp(points_[i - 1], points_[i], step > 0 ? (way - lengths_[i - 1]) / step : 0);
    }
    Vec2 Ahead(float part) const { return (At(part + 0.02f) - At(part - 0.02f)).xy().Normalized(); }

private:
    std::vector<Vec3> points_;
    std::vector<float> lengths_;
};

// ---- Who and where ----

std::vector<Object*> Choreographer::Find(const Actor& actor) const {
    // An object given directly wins over a name. In a name, the part before the first slash picks
    // every copy put under it, and the rest is looked up inside each. The result is never empty,
    // as finding nothing throws.
    if (actor.object) return {actor.object.Get()};
    const std::size_t slash = actor.name.find('/');
    std::vector<Object*> found;
    if (const auto copies = copies_.find(actor.name.substr(0, slash)); copies != copies_.end())
        for (Object* copy : copies->second)
            if (Object* part =
                    slash == std::string::npos ? Maybe(copy) : copy->Find(actor.name.substr(slash + 1)))
                found.push_back(part);
    if (found.empty()) {
        const std::string what = actor.name.empty() ? "a part of the game's interface" : actor.name;
        throw std::runtime_error("a step names " + what + ", which is not on the stage");
    }
    return found;
}

std::vector<Object*> Choreographer::Find(const Actors& actors) const {
    std::vector<Object*> found;
    for (const Actor& actor : actors) std::ranges::copy(Find(actor), std::back_inserter(found));
    return found;
}

// A place that names an actor gives a point for each object found, so there may be more points
// than places. Positions are read while steps are added, not when the timeline runs.
std::vector<Vec3> Choreographer::Find(const Places& places, float depth) const {
    std::vector<Vec3> points;
    for (const Place& place : places)
        if (place.actor.object.IsHeld() || !place.actor.name.empty())
            for (const Object* object : Find(place.actor)) points.push_back(object->Position());
        else
            points.push_back(place.hasDepth ? place.point : Vec3(place.point.xy(), depth));
    return points;
}

// ---- When ----

float Choreographer::Add(const std::vector<SlideStep>& steps, float start) {
    // A step without `with` starts when all before it have ended; a companion shares that start
    // and adds its own delay. From 0, a move of 0.6 seconds with delay 0.2 ends at 0.8; a
    // companion move with delay 0.1 and no length of its own runs from 0.3 to 0.9, where the next
    // step begins.
    float end = start, together = start;
    for (const SlideStep& step : steps) {
        if (const std::string_view fault = step.Fault(); !fault.empty())
            throw std::runtime_error(std::string(fault));
        // This test and the one for lead_ depend on the order of the verbs in their enum: moving
        // one changes which steps leave time for the hand to arrive and which lend companions
        // their length.
        const bool needsHand = step.verb <= steer || step.steered;
        if (!step.with) together = end + (needsHand ? Cues::APPROACH : 0) + step.delay;
        start_ = together + (step.with ? step.delay : 0);
        seconds_ = SecondsOf(step);
        if (!step.with) lead_ = step.verb >= hold && step.verb <= scale ? seconds_ : 0;
        ease_ = step.ease.IsEmpty() ? Curve::Smooth(0, 0, 1, 1) : step.ease;
        end = std::max(end, start_ + Play(step));
    }
    return end;
}

float Choreographer::SecondsOf(const SlideStep& step) const {
    if (step.seconds >= 0) return step.seconds;
    switch (step.verb) {
    case tap:
        return Cues::APPROACH * float(step.tap.size() - 1) + TAP_SECONDS;
    case press:
        // Presses and the pauses between them are equally long: three take 0.75 seconds, which Tap
        // splits into touches at 0, 0.3 and 0.6.
        return 2 * TAP_SECONDS * float(step.press - 1) + TAP_SECONDS;
    case hold:
    case steer:
        return step.with && lead_ > 0 ? lead_ : 1;
    case drag:
    case move:
    case turn:
    case scale:
        return step.with && lead_ > 0 ? lead_ : 0.6f;
    case pulse:
    case show:
    case hide:
    case put:
        return 0.3f;
    case pop:
        return 0.5f;
    case wait:
        return step.wait;
    default:
        return 0;
    }
}

float Choreographer::Play(const SlideStep& step) {
    if (step.verb == drag) return Drag(step);
    if (step.verb == tap) Tap(step, Cues::On::Field, Find(step.tap));
    if (step.verb == hold) Tap(step, Cues::On::Field, Find(step.hold));
    // Only the number of points matters, since the cues draw a button's touch at the button and
    // never ask for its point.
    if (step.verb == press)
        Tap(step, Cues::On::Button, std::vector<Vec3>(std::size_t(std::max(step.press, 0))));
    if (step.verb == steer) Steer(step);
    if (step.verb == pop)
        for (const Vec3 point : Find(step.at)) cues_.AddPop(step.pop, step.seat, point, start_);

    // Of these lists only the verb's own has anything in it.
    for (Object* object : Find(step.move)) {
        std::vector<Vec3> points = Find(step.to, object->Position().z);
        if (points.empty()) points.push_back(object->Position() + step.by);
        points.insert(points.begin(), object->Position());
        Move(step, *object, Path(points));
    }
    for (Object* object : Find(step.turn)) Turn(step, *object);
    for (Object* object : Find(step.scale))
        Scale(*object,
              [size = step.size, ease = ease_](float part) { return Lerp(1.0f, size, ease.At(part)); });
    for (Object* object : Find(step.pulse)) {
        // A size of 1 would show nothing, so it stands for a swell of a quarter. The sine is 0 at
        // both ends, which brings the old size back.
        const float swell = step.size == 1 ? 0.25f : step.size - 1;
        Scale(*object, [swell](float part) { return 1 + swell * std::sin(part * PI); });
    }
    for (Object* object : Find(step.show)) {
        Jump(*object, step.at);
        Appear(*object);
    }
    for (Object* object : Find(step.hide)) {
        // The factor returns to 1 at the end, when the object is switched off, so that it is not
        // left shrunk to nothing for a later show.
        Scale(*object, [](float part) { return part < 1 ? 1 - part * part : 1; });
        Switch(*object, false, start_ + seconds_);
    }
    for (Object* object : Find(step.put)) Put(step, *object);
    for (Object* object : Find(step.change)) Change(step, *object, seconds_);
    for (Object* object : Find(step.burst)) {
        Jump(*object, step.at);
        Burst(*object);
    }
    return seconds_;
}

// ---- Fingers ----

// A single touch lasts the whole step; several are spread over it.
void Choreographer::Tap(const SlideStep& step, Cues::On on, const std::vector<Vec3>& points) {
    // Dividing by 2 * count - 1 makes room for a pause as long as a touch between each two. Three
    // points in 0.3 seconds get touches of 0.06 that start 0.12 apart.
    const float count = float(points.size());
    const float each = count > 1 ? std::min(TAP_SECONDS, seconds_ / (2 * count - 1)) : seconds_;
    float start = start_;
    for (const Vec3 point : points) {
        cues_.Add({step.seat, on, start, start + each, [point](float) { return point; }});
        start += (seconds_ - each) / std::max(count - 1, 1.0f);
    }
}

float Choreographer::Drag(const SlideStep& step) {
    std::vector<Vec3> points = Find(step.drag);
    std::ranges::copy(Find(step.to, points[0].z), std::back_inserter(points));
    if (points.size() == 1) points.push_back(points[0] + step.by);
    const auto at = [path = Path(points), ease = ease_, seconds = seconds_](float time) {
        return path.At(ease.At(InverseLerp(0, seconds, time)));
    };
    cues_.Add({step.seat, Cues::On::Field, start_, start_ + seconds_ + LINGER, at, step.aim});
    for (Object* object : Find(step.carry)) {
        std::vector<Vec3> beside = points;
        // Shifts the whole path by the object's distance from the finger's first point. With the
        // finger at x 1 and the object at x 3, each point moves by 2.
        for (Vec3& point : beside) point += object->Position() - points[0];
        Move(step, *object, Path(beside));
    }
    return seconds_ + LINGER;
}

// The knob leaves the middle quickly, and then glides from direction to direction.
static float Pushed(float time) { return Clamp01(time / 0.15f); }

void Choreographer::Steer(const SlideStep& step) {
    // Time is spread evenly over the gaps between directions: with three over 2 seconds, 1.5
    // seconds falls halfway between the second and third. At the very end the min keeps the
    // neighbour in range.
    const auto at = [ways = step.steer, seconds = seconds_](float time) {
        const float along = InverseLerp(0, seconds, time) * float(ways.size() - 1);
        const auto i = std::size_t(along);
        return Vec3(Lerp(ways[i], ways[std::min(i + 1, ways.size() - 1)], along - float(i)) * Pushed(time));
    };
    cues_.Add({step.seat, Cues::On::Joystick, start_, start_ + seconds_, at});
}

// ---- Things ----

void Choreographer::Move(const SlideStep& step, Object& object, const Path& path) {
    // Paths are in world space and the object needs a parent, whose transform is taken once, here.
    // BEFORE asks for the state ahead of the step, so the old position and rotation are kept too.
    const Affine toParent = object.Parent()->ToWorld().Inverse();
    const Vec3 position = object.LocalPosition();
    const Quat rotation = object.LocalRotation();
    timeline_.Add(start_, seconds_, [=, &object, ease = ease_, facing = step.facing](float part) {
        const bool hasBegun = part != Timeline::BEFORE;
        object.SetLocalPosition(hasBegun ? toParent.Point(path.At(ease.At(part))) : position);
        if (!facing) return;
        const Vec2 ahead = toParent.Direction(path.Ahead(ease.At(part))).xy();
        object.SetLocalRotation(hasBegun ? Quat::UpAlong(ahead) : rotation);
    });
    if (!step.steered) return;
    // The thumb is a little ahead of what it steers.
    const auto at = [path, ease = ease_, seconds = seconds_](float time) {
        return Vec3(path.Ahead(ease.At(InverseLerp(0, seconds, time + 0.12f))) * Pushed(time));
    };
    cues_.Add({step.seat, Cues::On::Joystick, start_, start_ + seconds_, at});
}

// Scales the angles before they become a rotation, so a whole turn passes through a half turn at
// an eased 0.5 instead of cancelling out.
void Choreographer::Turn(const SlideStep& step, Object& object) {
    timeline_.Add(start_, seconds_,
                  [&object, from = object.LocalRotation(), by = step.angle.about, ease = ease_](float part) {
                      object.SetLocalRotation(Quat::FromEuler(by * ease.At(std::max(part, 0.0f))) * from);
                  });
}

void Choreographer::Scale(Object& object, std::function<float(float)> factor) {
    timeline_.Add(start_, seconds_, [&object, from = object.LocalScale(), factor](float part) {
        object.SetLocalScale(part == Timeline::BEFORE ? from : from * factor(part));
    });
}

void Choreographer::Switch(Object& object, bool active, float when) {
    timeline_.Add(when, 0, [&object, active, was = object.IsActiveSelf()](float part) {
        object.SetActive(part == Timeline::BEFORE ? was : active);
    });
}

void Choreographer::Appear(Object& object) {
    Switch(object, true, start_);
    Scale(object, [](float part) { // swells a little beyond its size
        // Grows from 0 to about 1.1 near part 0.58, then settles at exactly 1.
        const float left = 1 - part;
        return 1 + left * left * (1.7f - 2.7f * left);
    });
}

void Choreographer::Jump(Object& object, const Places& places) {
    if (places.empty()) return;
    const Vec3 to = object.Parent()->PointToLocal(Find(places, object.Position().z)[0]);
    timeline_.Add(start_, 0, [&object, to, from = object.LocalPosition()](float part) {
        object.SetLocalPosition(part == Timeline::BEFORE ? from : to);
    });
}

void Choreographer::Put(const SlideStep& step, Object& model) {
    for (const Vec3 point :
         step.at.empty() ? std::vector{model.Position()} : Find(step.at, model.Position().z)) {
        Object& copy = stage_.Copy(model);
        copy.SetLocalPosition(point);
        copy.SetLocalRotation(Quat::FromEuler(step.angle.about) * copy.LocalRotation());
        // Must come before Appear, which takes the scale it finds as the full size. Copies for
        // several points share one name, so later steps act on them together.
        copy.SetLocalScale(copy.LocalScale() * step.size);
        Change(step, copy, 0);
        Appear(copy);
        if (!step.as.empty()) copies_[step.as].push_back(&copy);
    }
}

template <class T>
static bool Blend(const Field& field, Component& into, Component& from, Component& to, float part) {
    if (field.kind != &KindOf<T>()) return false;
    const auto in = [&](Component& component) -> T& { return *static_cast<T*>(field.in(component)); };
    in(into) = Lerp(in(from), in(to), part);
    return true;
}

// "color" is a field of the first component that has one, "Face/Eyes.picture" one of an object below.
static std::pair<Component*, const Field*> FieldAt(Object& object, std::string_view key) {
    // Without a dot this is npos, and npos + 1 wraps to 0, so the whole key is the field's name.
    const std::size_t dot = key.rfind('.');
    if (const Object* owner = dot == key.npos ? Maybe(&object) : object.Find(key.substr(0, dot)))
        for (const auto& component : owner->Components())
            if (const Field* field = component->Type().FindField(key.substr(dot + 1));
                field && component->IsAlive())
                return {component.get(), field};
    throw std::runtime_error("'" + object.name + "' has no field '" + std::string(key) + "' on the stage");
}

void Choreographer::Change(const SlideStep& step, Object& object, float seconds) {
    for (const NodeEntry& entry : step.fields.node.entries) {
        const auto found = FieldAt(object, entry.key);
        Component& component = *found.first;
        const Field& field = *found.second;
        // The two spares hold just this field's value from before and after the step. Both begin
        // with the present value, and the reader then writes the entry's over `to`.
        Component &from = stage_.Spare(component.Type()), &to = stage_.Spare(component.Type());
        field.kind->copy(field.in(from), field.in(component));
        field.kind->copy(field.in(to), field.in(component));
        std::vector<ContentError> errors;
        ContentReader reader(step.fields.file, stage_.object, errors);
        reader.current = &object;
        field.kind->read(field.in(to), entry.value, reader);
        if (!errors.empty()) throw std::runtime_error(errors[0].Message());

        // The names captured by reference are themselves references, to components and a field
        // that must outlast this call. Plain locals such as `found` or `reader` would be gone when
        // the timeline runs this.
        timeline_.Add(start_, seconds, [&, ease = ease_](float part) {
            const float eased = ease.At(std::max(part, 0.0f));
            if (Blend<float>(field, component, from, to, eased) ||
                Blend<Vec2>(field, component, from, to, eased) ||
                Blend<Vec3>(field, component, from, to, eased) ||
                Blend<Color>(field, component, from, to, eased))
                return;
            // Other kinds cannot blend, so they change in one go at the start, however long the
            // step is.
            field.kind->copy(field.in(component), field.in(part == Timeline::BEFORE ? from : to));
        });
    }
}

void Choreographer::Burst(Object& object) {
    auto particles = object.Get<Particles>();
    if (!particles) throw std::runtime_error("'" + object.name + "' has no Particles to burst");
    Switch(object, true, start_);
    timeline_.Add(start_, 0, [particles](float part) {
        if (part == Timeline::BEFORE)
            particles->Stop();
        else
            particles->Restart();
    });
}

} // namespace Ostrevan::Brisolas::Tutorials
