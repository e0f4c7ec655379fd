/*
 * Simulates particles and puts them on the screen or on a paint canvas. In each frame the
 * particles that are out are aged, moved and removed first; then, if the system plays, the clock
 * of the round decides how many Emit makes. Emit settles all random choices of a particle at its
 * birth, so drawing and stamping only work out size and colour from its age. Positions are kept in
 * world space or in the object's own, as inWorld says, and emission, movement, bounds and drawing
 * must all agree on that.
 */
#include "runtime/draw/Particles.h"

#include "runtime/draw/PaintTexture.h"
#include "runtime/draw/Painter.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

DESCRIBE(Particles, Renderer) {
    FIELDS(playOnEnable, loop, duration, rate, bursts, emitting, most);
    FIELDS(source, area, spread, speed, gravity, drag, drift, inWorld);
    FIELDS(life, size, angle, spin, startColor, colorOverLife, sizeOverLife, form, pictures, alongWay,
           shining);
    FIELDS(facesCamera);
    OPERATIONS(Play, Stop, Clear, Restart, PlayAlone, StopAlone, Emit);
}

template <class F> void Particles::EachBelow(F&& call) {
    object.EachInTree([&](Object& below) {
        if (auto particles = below.Get<Particles>()) call(*particles);
    });
}

void Particles::Play() {
    EachBelow([](Particles& p) { p.PlayAlone(); });
}
void Particles::Stop() {
    EachBelow([](Particles& p) { p.StopAlone(); });
}
void Particles::Clear() {
    EachBelow([](Particles& p) { p.ClearAlone(); });
}
void Particles::Restart() {
    EachBelow([](Particles& p) {
        p.ClearAlone();
        // PlayAlone returns at once while the system plays, so without this stop the clock and the
        // owed fraction would run on from the old round.
        p.StopAlone();
        p.PlayAlone();
    });
}
bool Particles::IsPlaying() {
    bool playing = false;
    EachBelow([&](Particles& p) { playing |= p.IsPlayingAlone(); });
    return playing;
}

void Particles::PlayAlone() {
    if (playing_) return;
    playing_ = true;
    time_ = owed_ = 0;
}
void Particles::StopAlone() { playing_ = false; }

void Particles::OnEnabled() {
    Renderer::OnEnabled();
    // A steady stream has about rate times the longest life out at once. With rate 10, a life of
    // up to 0.25 and one burst of 20 this is 23.5, so room for 23. It is only a reservation: the
    // vector may still grow up to most.
    float atOnce = rate * life.y + 1;
    for (const Burst& burst : bursts) atOnce += float(burst.count);
    particles_.reserve(std::size_t(std::clamp(atOnce, 0.0f, float(most))));
    if (playOnEnable) PlayAlone();
}
void Particles::OnDisabled() {
    Renderer::OnDisabled();
    StopAlone();
    ClearAlone();
}

void Particles::OnFrame() {
    const float delta = TheWorld().clock.delta;
    // The exponential makes the loss independent of the frame rate: two frames of 0.01 slow a
    // particle as much as one of 0.02. A drag of 1 leaves about 37% of the speed after a second.
    const float kept = std::exp(-drag * delta);
    // Drift follows the world's axes, but particles that move with the object are kept along its
    // axes, so for them it is turned back first.
    const Vec3 wind = inWorld || drift == Vec2() ? drift : object.ToWorld().Inverse().Direction(drift);
    // New particles are made after this pass, so they stand at their source for the frame in which
    // they appear.
    std::erase_if(particles_, [&](Particle& p) {
        p.age += delta;
        p.speed = (p.speed + p.gravity * delta) * kept;
        p.at += (p.speed + wind) * delta;
        p.angle += p.spin * delta;
        return p.age >= p.life;
    });
    // A stopped system gets this far too, so what is out still moves and dies.
    if (!playing_) return;

    // A long frame may hold several rounds.
    float left = delta;
    do {
        // A step ends at the latest with the round. With a duration of 0.5, a time of 0.4 and a
        // looping frame of 0.25, the first step is 0.1 and the next round gets the other 0.15.
        const float from = time_, step = std::min(left, std::max(duration - time_, 0.0f));
        time_ += step;
        left -= step;
        const bool ends = time_ >= duration;
        if (emitting) {
            // The start of the span counts and its end doesn't, so a burst on the border of two
            // frames fires once. The last step also takes a burst at the very end, which is what
            // lets a round of zero length fire its burst at time 0.
            for (const Burst& burst : bursts)
                if ((burst.time >= from && burst.time < time_) || (ends && burst.time == time_))
                    Emit(burst.count);
            // The fraction is carried over: rate 10 and steps of 0.02 add 0.2 a frame, which gives
            // one particle in about five frames. While emitting is off nothing is owed, so turning
            // it on brings no sudden rush.
            owed_ += rate * step;
            const int due = int(owed_);
            owed_ -= float(due);
            Emit(due);
        }
        if (!ends) break;
        time_ = 0;
        // A round without length uses up no time, so looping it would keep this loop running
        // forever.
        if (!loop || duration <= 0) playing_ = false;
    } while (playing_ && left > 0);
}

void Particles::Emit(int count) {
    Random& random = TheWorld().random;
    // Equal ends take no number from the world's random sequence. Drawing one anyway would shift
    // everything that draws later.
    const auto in = [&](Vec2 range) { return range.x == range.y ? range.x : random.Float(range.x, range.y); };
    const Affine& place = object.ToWorld();
    // World particles aren't scaled by the object when drawn, so its scale goes into their size
    // here, as the geometric mean: 2 by 8 gives 4.
    const float scale = inWorld ? std::sqrt(place.x.Length() * place.y.Length()) : 1;
    const Quat turn = inWorld ? object.Rotation() : Quat();
    // Mirrored objects send them the other way.
    const auto along = [&](Vec2 way) { return inWorld ? place.x * way.x + place.y * way.y : Vec3(way); };
    for (int i = 0; i < count && int(particles_.size()) < most; ++i) {
        Vec2 at, direction = Rotated({0, 1}, spread == 0 ? 0 : random.Float(-spread / 2, spread / 2));
        if (source == Source::Circle) {
            at = random.InUnitCircle() * (area.x / 2);
            // Too near the middle there is no usable direction outwards, so the one drawn from the
            // spread stays.
            if (at.Length() > 1e-4f) direction = at.Normalized();
        } else if (source == Source::Box) {
            at = {random.Float(-area.x / 2, area.x / 2), random.Float(-area.y / 2, area.y / 2)};
        } else if (source == Source::Cone) {
            at = {random.Float(-area.x / 2, area.x / 2), 0};
        }
        Particle p;
        p.at = inWorld ? place.Point(at) : Vec3(at);
        p.speed = along(direction * in(speed));
        // Gravity is turned along the object's axes at birth and kept, so turning the object later
        // doesn't bend the paths of those that are out.
        p.gravity = along(gravity);
        p.age = 0;
        // The lower limit keeps age / life from dividing by zero.
        p.life = std::max(in(life), 0.001f);
        p.size = in(size)*scale;
        p.angle = in(angle) + (inWorld ? SignedAngle({1, 0}, (turn * Vec3(1, 0, 0)).xy()) : 0);
        p.spin = in(spin);
        p.color = startColor.keys.size() > 1 ? startColor.At(random.Value()) : startColor.First();
        p.picture = pictures.size() > 1 ? random.Int(0, int(pictures.size())) : 0;
        particles_.push_back(p);
    }
}

// Each of the two bounds asks the other when the particles are kept in the other space; as both
// test inWorld, only one of them measures and they can't call each other in a circle.
Bounds Particles::LocalBounds() {
    if (inWorld) return WorldBounds().Through(object.ToWorld().Inverse());
    Bounds bounds;
    for (const Particle& p : particles_) bounds.Add(Bounds::Around(p.at, Vec3(2, 2, 2) * p.size));
    return bounds;
}

Bounds Particles::WorldBounds() {
    if (!inWorld) return LocalBounds().Through(object.ToWorld());
    // Starting from the object's position gives a system with nothing out a place in the world.
    Bounds bounds = {object.Position(), object.Position()};
    for (const Particle& p : particles_) bounds.Add(Bounds::Around(p.at, Vec3(2, 2, 2) * p.size));
    return bounds;
}

void Particles::Draw(Painter& painter, const Camera&) {
    const Affine whole = inWorld ? Affine() : object.ToWorld();
    // The plane in which each particle lies.
    const View& view = painter.CurrentView();
    const Affine billboard = Affine{view.right, view.up, Cross(view.right, view.up)}.Scaled(whole.x.Length());
    Affine plane = facesCamera ? billboard : whole;
    // On a billboard the angle of flight must be measured along the camera's axes, so the speed
    // goes into the world and from there into the plane. Otherwise the speed already lies along
    // the plane's axes.
    const Affine intoPlane = facesCamera ? plane.Inverse() * whole : Affine();
    const Color tint = MaterialTint();
    painter.SetShining(shining);
    for (const Particle& p : particles_) {
        const float t = p.age / p.life;
        const float grown = p.size * (sizeOverLife.IsEmpty() ? 1 : sizeOverLife.At(t));
        if (grown <= 0) continue;
        const Color color = p.color * colorOverLife.At(t) * tint;
        float turned = p.angle, stretch = 1;
        if (alongWay && p.speed.SquaredLength() > 0) {
            turned = SignedAngle({1, 0}, intoPlane.Direction(p.speed).xy());
            // A speed of 4 at size 0.2 adds 4 * 0.15 / 0.2 * 0.2 = 0.6, so the particle is 1.6
            // times as long.
            stretch = 1 + p.speed.Length() * 0.15f / std::max(p.size, 0.01f) * 0.2f;
        }
        plane.origin = whole.Point(p.at);
        const Affine place = plane * Affine::At({}, Quat::AroundZ(turned), {grown * stretch, grown, 1});
        // The index was chosen at birth; the remainder keeps it in range if the list has become
        // shorter since. An empty entry draws nothing, not even the form.
        if (!pictures.empty()) {
            // The size is the picture's longer side.
            const PictureRef& picture = pictures[std::size_t(p.picture) % pictures.size()];
            if (picture)
                painter.Draw(*picture, place.Scaled(1 / std::max(picture->size.x, picture->size.y)), color);
            continue;
        }
        switch (form) {
        case Form::Dot:
            painter.Circle(place, 0.5f, color);
            break;
        case Form::Ring:
            painter.Circle(place, 0.5f, color, 0.12f);
            break;
        case Form::Square:
            painter.Box(place, {{-0.5f, -0.5f}, {1, 1}}, 0.15f, color);
            break;
        case Form::Strip:
            painter.Box(place, {{-0.5f, -0.25f}, {1, 0.5f}}, 0.12f, color);
            break;
        case Form::Star:
            painter.Star(place, 0.5f, color);
            break;
        }
    }
    painter.SetShining(false);
}

// Stamps lie in the plane of the object or of the world: form, alongWay and facesCamera have no
// effect here.
void Particles::Stamp(PaintTexture& paint) {
    const Affine whole = inWorld ? Affine() : object.ToWorld();
    for (const Particle& p : particles_) {
        const float t = p.age / p.life, grown = p.size * (sizeOverLife.IsEmpty() ? 1 : sizeOverLife.At(t));
        const Affine place = whole * Affine::At(p.at, Quat::AroundZ(p.angle)).Scaled(grown);
        const Color color = p.color * colorOverLife.At(t) * MaterialTint();
        if (pictures.empty()) {
            paint.Box(place, {{-0.5f, -0.5f}, {1, 1}}, 0.5f, color);
        } else if (const PictureRef& picture = pictures[std::size_t(p.picture) % pictures.size()]) {
            // The longer side becomes 1: a picture of 100 by 50 gets sides of 1 and 0.5, and a
            // pivot in its middle puts the lower left corner at (-0.5, -0.25).
            const Vec2 sides = picture->size / std::max(picture->size.x, picture->size.y);
            paint.Stencil(*picture, place, {-(picture->pivot * sides), sides}, color);
        }
    }
}
