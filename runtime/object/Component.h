// A piece of behaviour or look on an object. Components are made by Object::Add or by a template, never by
// hand.
//
// The lifecycle callbacks, in order; those of one object's children follow their parent's:
//   OnCreated      at once, when the tree it belongs to has been made; for an inactive object when it becomes
//                  active for the first time
//   OnEnabled      whenever it becomes active: switched on itself, on an object active in the tree
//   OnStarted      once, before the first frame in which it is active
//   OnPhysicsStep, OnFrame, OnLateFrame
//   OnDisabled     the counterpart of OnEnabled
//   OnDestroyed    only if it was created
#pragma once

#include "runtime/base/Callback.h"
#include "runtime/object/Object.h"

class Routine;
class RoutineHandle;
struct Contact;

class Component : public Referable {
public:
    Component();
    ~Component() override;

    Object& object;

    const ComponentType& Type() const { return *type_; }
    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    // Switched on, and the object active in the tree.
    bool IsActive() const { return enabled_ && object.IsActive(); }

    // Takes effect at the end of the frame; references say "none" from now on.
    void Destroy();

    // Runs a coroutine at once up to its first wait, then whenever what it waits for has come. It ends when
    // the object is switched off or destroyed; switching off only the component keeps it.
    RoutineHandle Run(Routine routine);
    void StopRoutines();

    // Calls back after some scaled seconds, routines or not. Only destruction and CancelCalls stop it.
    void CallLater(float seconds, Callback<void()> call);
    void CancelCalls(const Callback<void()>& call);
    void CancelCalls();
    bool IsCallPending(const Callback<void()>& call) const;

    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {}
    virtual void OnPhysicsStep() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}
    // The app goes to the background and comes back; it ends.
    virtual void OnAppPaused(bool) {}
    virtual void OnAppQuits() {}
    // Two colliders collide, one of them at this object or at the body it moves with (runtime/physics).
    virtual void OnCollisionBegan(const Contact&) {}
    virtual void OnCollisionStayed(const Contact&) {}
    virtual void OnCollisionEnded(const Contact&) {}
    // The same where at least one of the two is a trigger, which lets the other pass.
    virtual void OnTriggerEntered(const Contact&) {}
    virtual void OnTriggerStayed(const Contact&) {}
    virtual void OnTriggerLeft(const Contact&) {}

private:
    friend class Object;
    friend class World;
    friend class ObjectTree;
    friend struct TreeCopy;

    const ComponentType* type_ = nullptr;
    Component* twin_ = nullptr;    // only while a tree is copied
    int places_[3] = {-1, -1, -1}; // in the world's lists of steps
    bool enabled_ = true;
    bool created_ = false, active_ = false, started_ = false;
};
