/*
 * Passes a component's switching, destruction, coroutines and delayed calls on to the object tree
 * and the world's routines. Once IsBuried holds, it is no longer switched and starts nothing new.
 */
#include "runtime/object/Component.h"

#include "runtime/object/ObjectTree.h"
#include "runtime/object/Routine.h"
#include "runtime/object/World.h"

// A reference can't be bound again, so the tree must know the object under construction before its
// component is made.
Component::Component() : object(ObjectTree::UnderConstruction()) {}
Component::~Component() = default;

void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled || ObjectTree::IsBuried(*this)) return;
    enabled_ = enabled;
    enabled ? ObjectTree::Enable(*this) : ObjectTree::Disable(*this);
}

void Component::Destroy() {
    if (!IsAlive()) return;
    MarkDestroyed();
    // Marked at once, but only queued here, and only for a live object.
    if (object.isLive_) TheWorld().doomed_.push_back({{}, *this});
}

RoutineHandle Component::Run(Routine routine) {
    if (ObjectTree::IsBuried(*this)) return {};
    return TheWorld().AllRoutines().Start(*this, std::move(routine));
}
void Component::StopRoutines() { TheWorld().AllRoutines().StopAllOf(*this); }

void Component::CallLater(float seconds, Callback<void()> call) {
    if (!ObjectTree::IsBuried(*this)) TheWorld().AllRoutines().CallLater(*this, seconds, std::move(call));
}
void Component::CancelCalls(const Callback<void()>& call) {
    TheWorld().AllRoutines().CancelCalls(*this, &call);
}
// Null instead of a call means all calls of this component.
void Component::CancelCalls() { TheWorld().AllRoutines().CancelCalls(*this, nullptr); }
bool Component::IsCallPending(const Callback<void()>& call) const {
    return TheWorld().AllRoutines().IsCallPending(*this, call);
}
