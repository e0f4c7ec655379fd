// The events of a touch area. Both faces of the touch engine have them, each with its own records.
#pragma once

#include "runtime/object/Event.h"

#include <memory>

// Each names an event of the list below.
enum class FingerEvent {
    Press,
    Enter,
    Keep,
    Exit,
    Release,
    BeginDrag,
    Drag,
    Tap,
    LongPress,
    Swipe,
    DoubleTap,
    Cancel
};

template <class Finger> struct FingerEvents {
    using Type = Event<std::shared_ptr<Finger>>;

    Type onPress;   // a finger lands on the object
    Type onEnter;   // comes onto it, by landing or sliding
    Type onKeep;    // each update of each finger, wherever it is
    Type onExit;    // slides off it
    Type onRelease; // a finger that pressed is lifted
    Type onBeginDrag, onDrag;
    Type onTap, onLongPress, onSwipe;
    Type onDoubleTap; // in place of the second tap
    Type onCancel;

    Type& operator[](FingerEvent event) {
        Type* const all[] = {&onPress, &onEnter, &onKeep,      &onExit,  &onRelease,   &onBeginDrag,
                             &onDrag,  &onTap,   &onLongPress, &onSwipe, &onDoubleTap, &onCancel};
        return *all[int(event)];
    }
};
template <class Finger, class Visit>
void VisitRecord(FingerEvents<Finger>* a, const FingerEvents<Finger>* b, Visit&& visit) {
    FOR_EACH(RECORD_FIELD, onPress, onEnter, onKeep, onExit, onRelease, onBeginDrag, onDrag, onTap,
             onLongPress, onSwipe, onDoubleTap, onCancel)
}

enum class PairEvent {
    Begin,
    Keep,
    PinchBegin,
    PinchChanged,
    PanBegin,
    PanChanged,
    RotateBegin,
    RotateChanged,
    End,
    Cancel
};

template <class Pair> struct PairEvents {
    using Type = Event<std::shared_ptr<Pair>>;

    Type onGestureBegin, onGestureKeep;
    Type onPinchBegin, onPinchChanged, onPanBegin, onPanChanged, onRotateBegin, onRotateChanged;
    Type onGestureEnd, onGestureCancel;

    Type& operator[](PairEvent event) {
        Type* const all[] = {&onGestureBegin, &onGestureKeep,  &onPinchBegin,  &onPinchChanged,
                             &onPanBegin,     &onPanChanged,   &onRotateBegin, &onRotateChanged,
                             &onGestureEnd,   &onGestureCancel};
        return *all[int(event)];
    }
};
template <class Pair, class Visit>
void VisitRecord(PairEvents<Pair>* a, const PairEvents<Pair>* b, Visit&& visit) {
    FOR_EACH(RECORD_FIELD, onGestureBegin, onGestureKeep, onPinchBegin, onPinchChanged, onPanBegin,
             onPanChanged, onRotateBegin, onRotateChanged, onGestureEnd, onGestureCancel)
}

// The others happen only if the content listens too.
constexpr bool IsForAnyListener(FingerEvent event) { return event <= FingerEvent::Exit; }
constexpr bool IsForAnyListener(PairEvent) { return false; }

// For the values that these events hand over, which content cannot write.
template <class Record> struct MadeByFingers {
    static void Read(std::shared_ptr<Record>&, const Node& node, ContentReader& reader) {
        reader.Fail(node, "only fingers make this value; leave the brackets out");
    }
};
