// Keys that stand in as fingers where there is no touch screen, so that four people can play on a PC. The
// finger lands in the middle of its object and moves from there by what the held keys say, in the object's
// own directions and units:
//
//   KeyFinger: {keys: {Space: [0, 0]}}                                         a button
//   KeyFinger: {keys: {W: [0, 90], A: [-90, 0], S: [0, -90], D: [90, 0]}}      a joystick
#pragma once

#include "runtime/input/Key.h"
#include "runtime/object/Component.h"
#include "runtime/object/World.h"
#include "runtime/ui/PointerHandler.h"

#include <bitset>
#include <map>
#include <vector>

class KeyFinger : public Component, public PointerHandler {
public:
    std::map<Key, Vec2> keys;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerDown(PointerEvent& event) override;

private:
    friend class KeyFingers;
    void Press(Key key);
    void Release(Key key);
    void Release();
    void Follow();

    int finger_ = 0;
    std::vector<Key> held_;
};

class KeyFingers {
public:
    // There is no touch screen, so players are shown their keys.
    bool areNeeded = false;

    // Whether it has worked a control yet.
    bool WasUsed(Key key) const { return used_[std::size_t(key)]; }
    void Press(Key key);
    void Release(Key key);
    // Their fingers were taken away.
    void Forget();

private:
    friend class KeyFinger;
    std::vector<KeyFinger*> active_;
    std::bitset<std::size_t(Key::Count)> used_;
    int nextFinger_ = 1000; // far from those of a touch screen
};

inline PerWorld<KeyFingers> keyFingers;
