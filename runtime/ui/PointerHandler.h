// What components hear of the fingers on their object or below it. Each step goes to the nearest object,
// upwards from what the finger hits, that has a handler for it; all handlers on that object hear it.
//
// A finger's steps on a button: enter, down, up, click, exit; when the system takes the finger away: enter,
// down, exit, up. A press ends in the same way when its object, or what that lies in, no longer takes
// touches, as a popup that is closing; the finger then waits for a control that takes it (`TakesWaiting`).
// Drags belong to the nearest DragHandler: a press on a button inside a list becomes the list's drag, and the
// button hears "up" and no click. A button that handles drags itself hands them on: `list->OnDrag(event)`.
#pragma once

#include "runtime/object/Object.h"

struct PointerEvent {
    int finger = 0;
    Vec2 point, moved, pressPoint; // in pixels: now, since the last event, and where the finger landed
    Vec2 beyond;                   // how far it was past where a drag begins, when it was first seen there
    Ref<Object> over;              // what the finger hits now
    Ref<Object> pressed, dragged;  // who heard "down", and who hears of drags
    bool isDragging = false;
    // Set in OnPotentialDrag, they begin the drag with the first movement, however small, or without one.
    bool dragsAtOnce = false, dragsUnmoved = false;
    // Nobody has taken the press yet. A control sets it in OnPointerDown while it is off.
    bool isWaiting = false;
    // It was taken away: "up" comes, but nobody has let go.
    bool isCanceled = false;
    // Until another finger on the same object has clicked.
    bool mayClick = true;
};

struct PointerHandler {
    virtual void OnPointerEnter(PointerEvent&) {}
    virtual void OnPointerDown(PointerEvent&) {}
    // The finger is lifted, wherever it is by now, or its press has become somebody else's drag.
    virtual void OnPointerUp(PointerEvent&) {}
    // Lifted over the object that was pressed, without a drag. Several fingers on it click once.
    virtual void OnPointerClick(PointerEvent&) {}
    virtual void OnPointerExit(PointerEvent&) {}
    // Asked in each frame while a waiting finger rests where it landed, and this is there now. With true the
    // finger lands anew: for controls that are held, and come on under a thumb that is already there.
    virtual bool TakesWaiting(const PointerEvent&) { return false; }

protected:
    ~PointerHandler() = default;
};

struct DragHandler {
    // With every press, before anybody knows whether the finger will move.
    virtual void OnPotentialDrag(PointerEvent&) {}
    virtual void OnBeginDrag(PointerEvent&) {}
    virtual void OnDrag(PointerEvent&) {}
    virtual void OnEndDrag(PointerEvent&) {}

protected:
    ~DragHandler() = default;
};

// The wheel of a mouse turns over an object.
struct WheelHandler {
    virtual void OnWheel(float notches) = 0;

protected:
    ~WheelHandler() = default;
};
