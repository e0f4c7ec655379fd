// The contact callbacks of 3D physics. A component hears them by also being a ContactListener3D:
//
//   struct Arena : Component, ContactListener3D {
//       void OnTriggerLeft3D(const Contact3D& contact) override { if (Top* top = contact.Get<Top>()) ... }
//   };
#pragma once

#include "runtime/physics3d/Body3D.h"
#include "runtime/physics3d/Collider3D.h"

struct Contact3D {
    Collider3D& own;   // the one on the receiver's side
    Collider3D& other; // may have been destroyed when a contact ends
    // What the other one moves with; none for one that stands or is moved by its object alone.
    Body3D* otherBody;

    // The deepest contact point, and the unit normal from there to the receiver.
    Vec3 point, normal;
    // Of the other one, seen from the receiver, before any bounce.
    Vec3 velocity;

    // The component on the other collider's object, or else on that of its body.
    template <class T> Maybe<T> Get() const {
        if (T* found = other.object.Get<T>()) return found;
        return otherBody ? otherBody->object.Get<T>() : nullptr;
    }
};

class ContactListener3D {
public:
    virtual void OnCollisionBegan3D(const Contact3D&) {}
    virtual void OnCollisionStayed3D(const Contact3D&) {}
    virtual void OnCollisionEnded3D(const Contact3D&) {}
    // The same where at least one of the two is a trigger, which lets the other pass.
    virtual void OnTriggerEntered3D(const Contact3D&) {}
    virtual void OnTriggerStayed3D(const Contact3D&) {}
    virtual void OnTriggerLeft3D(const Contact3D&) {}

protected:
    ~ContactListener3D() = default;
};
