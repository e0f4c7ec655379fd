// One step of a tutorial slide as a template writes it: a verb, and what tells more about it.
// docs/tutorials.md has them all with examples.
#pragma once

#include "frames/Player.h"
#include "runtime/object/FieldKind.h"

namespace Ostrevan::Brisolas::Tutorials {

// An object by its path, or copies by the name that `put` gave them: "+pawn", "+pawn/Eyes".
struct Actor {
    Ref<Object> object;
    std::string name;
};
RECORD_FIELDS(Actor, object, name)

// A point of the game's world, or wherever an actor is when the step begins.
struct Place {
    Actor actor;
    Vec3 point;
    bool hasDepth = false;
};
RECORD_FIELDS(Place, actor, point, hasDepth)

// In content one, or a list.
struct Actors : std::vector<Actor> {};
struct Places : std::vector<Place> {};

// New values for fields of components. They stay text until it is known whose they are.
struct FieldValues {
    Node node;
    std::string file;
};

// In content degrees about z, or [x, y, z].
struct Degrees {
    Vec3 about;
};

struct SlideStep {
    enum class Verb {
        none,
        tap,
        hold,
        drag,
        press,
        steer,
        move,
        turn,
        scale,
        pulse,
        show,
        hide,
        put,
        change,
        burst,
        pop,
        wait
    };

    // ---- Verbs ----
    Places tap, hold, drag;
    int press = 0;
    std::vector<Vec2> steer;
    Actors move, turn, scale, pulse, show, hide, put, change, burst;
    std::string pop;
    float wait = 0;

    // ---- When ----
    bool with = false; // begins together with the step before it
    float delay = 0;
    float seconds = -1; // negative: as long as the step it goes with, or what suits the verb
    Curve ease;

    // ---- What else ----
    Shared::NPlayers::Player seat = Shared::NPlayers::Player::RED;
    Places at, to;
    Vec3 by;
    Degrees angle;
    float size = 1;
    bool facing = false, steered = false, aim = false;
    Actors carry;
    std::string as;
    FieldValues fields;

    Verb verb = Verb::none;
    int verbCount = 0;

    void WasRead(std::string_view field);
    // What is wrong with it, or nothing.
    std::string_view Fault() const;
};
RECORD_FIELDS(SlideStep, tap, hold, drag, press, steer, move, turn, scale, pulse, show, hide, put, change,
              burst, pop, wait, with, delay, seconds, ease, seat, at, to, by, angle, size, facing, steered,
              aim, carry, as, fields)

} // namespace Ostrevan::Brisolas::Tutorials

#define SLIDE_LIST_CODEC(List, Item)                                                                         \
    template <> struct FieldCodec<List> : FieldCodec<std::vector<Item>> {                                    \
        static void Read(List& list, const Node& node, ContentReader& reader);                               \
    };
SLIDE_LIST_CODEC(Ostrevan::Brisolas::Tutorials::Actors, Ostrevan::Brisolas::Tutorials::Actor)
SLIDE_LIST_CODEC(Ostrevan::Brisolas::Tutorials::Places, Ostrevan::Brisolas::Tutorials::Place)
#undef SLIDE_LIST_CODEC
FIELD_CODEC(Ostrevan::Brisolas::Tutorials::FieldValues)
FIELD_CODEC(Ostrevan::Brisolas::Tutorials::Degrees)
