// What the contact callbacks of a component are told (runtime/object/Component.h).
#pragma once

#include "runtime/physics/Body.h"
#include "runtime/physics/Collider.h"

struct Contact {
    Collider& own;   // the one on the receiver's side
    Collider& other; // may have been destroyed when a contact ends
    // What the other one moves with; none for one that stands or is moved by its object alone.
    Body* otherBody;

    // The first contact point, and the unit normal from there to the receiver.
    Vec2 point, normal;
    // Of the other one, seen from the receiver: when a contact begins, as they met, before any bounce.
    Vec2 velocity;

    // The component on the other collider's object, or else on that of its body.
    template <class T> Maybe<T> Get() const {
        if (T* found = other.object.Get<T>()) return found;
        return otherBody ? otherBody->object.Get<T>() : nullptr;
    }
};
