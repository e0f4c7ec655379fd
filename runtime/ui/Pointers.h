// Hit testing: brings pointer events to what lies under the finger: first the interface, from the front to
// the back, then the things of the game that have colliders. Works the same when headless.
#pragma once

#include "runtime/object/World.h"
#include "runtime/ui/PointerHandler.h"

#include <vector>

class Pointers : public WorldPart {
public:
    // How far a finger moves before it drags, in parts of the screen's shorter side.
    float dragThreshold = 0.02f;

    // What a finger would hit here; none where nothing is. Points are pixels.
    Object* HitAt(Vec2 point);
    // Only the interface, and only on one layer if it is named.
    Object* InterfaceAt(Vec2 point, std::string_view layer = {});
    // Whether this finger, while it is down, is over the interface.
    bool IsOverInterface(int finger);
    // Its control has gone off and let go of it: the next one that comes on there may take it.
    void LetWait(int finger);
    // All drags of an object go on with another one.
    void HandOver(Object& from, Object& heir);

    void OnInput() override;

private:
    void Press(PointerEvent& event);
    void OfferWaiting(PointerEvent& event);
    void Drag(PointerEvent& event);
    void Lift(PointerEvent& event);
    void SetOver(PointerEvent& event, Object* over);

    std::vector<PointerEvent> events_; // one a finger
};

extern PerWorld<Pointers> pointers;
