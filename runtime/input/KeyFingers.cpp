/*
 * Turns held keys into a finger that the rest of the input treats like a real one. The first known
 * key lands it on the object, further ones move it, and letting go of the last lifts it. Input
 * reports the key changes, and KeyFingers passes them to the controls that are enabled.
 */
#include "runtime/input/KeyFingers.h"

#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/ScreenPoint.h"

#include <algorithm>

DESCRIBE(KeyFinger, Component) { FIELDS(keys); }

void KeyFinger::OnEnabled() {
    finger_ = keyFingers->nextFinger_++;
    keyFingers->active_.push_back(this);
}

void KeyFinger::OnDisabled() {
    Release();
    std::erase(keyFingers->active_, this);
}

void KeyFinger::Press(Key key) {
    if (!keys.contains(key)) return;
    held_.push_back(key);
    if (held_.size() == 1) input->Press(finger_, ScreenPoint(object));
    Follow();
}

// Nothing comes of it while the control is off.
void KeyFinger::OnPointerDown(PointerEvent& event) {
    if (event.finger != finger_ || event.isWaiting) return;
    for (const auto& [key, way] : keys) keyFingers->used_.set(std::size_t(key));
}

void KeyFinger::Release(Key key) {
    if (std::erase(held_, key) == 0) return;
    if (held_.empty())
        Release();
    else
        Follow();
}

void KeyFinger::Release() {
    held_.clear();
    input->Release(finger_);
}

// Opposite keys cancel each other out, which puts the finger back on the object.
void KeyFinger::Follow() {
    Vec2 way;
    for (const Key key : held_) way += keys.at(key);
    input->Move(finger_, ScreenPoint(object, way));
}

void KeyFingers::Press(Key key) {
    for (std::size_t i = 0; i < active_.size(); ++i) active_[i]->Press(key);
}
void KeyFingers::Release(Key key) {
    for (std::size_t i = 0; i < active_.size(); ++i) active_[i]->Release(key);
}
// Lifts no finger: Input::CancelAll cancels them itself right after, so that they don't end like a
// tap.
void KeyFingers::Forget() {
    for (KeyFinger* finger : active_) finger->held_.clear();
}
