// A particle system. Bursts and streams of small things: confetti, sparks, smoke, splashes. They live on the
// world's clock and by its random numbers, so a headless run takes the same course.
//
// Ranges are [smallest, largest]; each particle draws its own value from them. Sizes and speeds are in world
// units.
#pragma once

#include "runtime/draw/Gradient.h"
#include "runtime/draw/Renderer.h"

class Particles : public Renderer {
public:
    enum class Source { Point, Circle, Box, Cone };
    enum class Form { Dot, Square, Strip, Star, Ring };

    struct Burst {
        float time = 0;
        int count = 10;
    };

    // When and how many
    bool playOnEnable = true;
    bool loop = false;
    float duration = 1; // of one round, in seconds
    float rate = 0;     // a second
    std::vector<Burst> bursts;
    bool emitting = true; // off, a playing system makes no new ones
    int most = 500;       // at a time

    // Where they come from and where they go: out of the source's middle, or for a cone upwards.
    Source source = Source::Point;
    Vec2 area{1, 1};    // of a box; a circle or cone takes the width
    float spread = 360; // of the directions of a point or cone, in degrees, around the object's up
    Vec2 speed{1, 2};
    Vec2 gravity;        // added to the speed each second, along the object's own axes
    float drag = 0;      // share of the speed lost in a second
    Vec2 drift;          // a steady velocity on top of their own, along the world's axes: wind
    bool inWorld = true; // those that are out don't move with the object

    // How long and how they look
    Vec2 life{0.6f, 1};
    Vec2 size{0.1f, 0.2f};
    Vec2 angle, spin;       // in degrees, and degrees a second
    Gradient startColor;    // each takes a random place on it
    Gradient colorOverLife; // multiplied with it
    Curve sizeOverLife;     // a factor; none is 1
    Form form = Form::Dot;
    std::vector<PictureRef> pictures; // instead of a form; each takes one
    bool alongWay = false;            // turned into its direction, and longer the faster it is
    bool facesCamera = false;         // billboards, for cameras that don't look along z
    bool shining = false;             // additive blending

    // These include all particles on the objects below.
    void Play();
    void Stop();    // no new ones; those that are out live on
    void Clear();   // takes away what is out
    void Restart(); // Clear and Play from the start
    bool IsPlaying();
    // The same for this one alone.
    void PlayAlone();
    void StopAlone();
    void ClearAlone() { particles_.clear(); }
    bool IsPlayingAlone() const { return playing_ || !particles_.empty(); }
    int Count() const { return int(particles_.size()); }
    // Makes some at once, whether it plays or not.
    void Emit(int count);
    // Moves to a place in the world first: sparks->At(contact.point).Emit(5).
    Particles& At(Vec3 place) {
        object.SetPosition(place);
        return *this;
    }

    Bounds LocalBounds() override;
    Bounds WorldBounds() override;
    void Draw(Painter& painter, const Camera& camera) override;
    void Stamp(PaintTexture& paint) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    friend class ParticleCollider;

    struct Particle {
        Vec3 at, speed, gravity;
        float age, life, size, angle, spin;
        Color color;
        int picture;
    };
    template <class F> void EachBelow(F&& call);

    std::vector<Particle> particles_;
    bool playing_ = false;
    float time_ = 0, owed_ = 0;
};
ENUM_NAMES(Particles::Source, Point, Circle, Box, Cone)
ENUM_NAMES(Particles::Form, Dot, Square, Strip, Star, Ring)
RECORD_FIELDS(Particles::Burst, time, count)
