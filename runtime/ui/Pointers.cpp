#include "runtime/ui/Pointers.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/physics/Collider.h"
#include "runtime/physics/Physics.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Graphic.h"

#include <algorithm>

PerWorld<Pointers> pointers;

// ---- Handlers ----

// Calls all handlers of a kind on an object that are switched on. They may destroy the object or each other.
template <class Handler, class F> static void Tell(Object* object, F&& call) {
    if (!object || !object->IsActive()) return;
    for (std::size_t i = 0; i < object->Components().size(); ++i) {
        Component& component = *object->Components()[i];
        auto* handler = component.IsActive() ? dynamic_cast<Handler*>(&component) : nullptr;
        if (handler) Guarded("Pointer handler", [&] { call(*handler); });
    }
}

template <class Handler> static Object* Nearest(Object* object) {
    for (; object; object = object->Parent())
        for (const auto& component : object->Components())
            if (component->IsActive() && dynamic_cast<Handler*>(component.get())) return object;
    return nullptr;
}

// ---- What is hit ----

Object* Pointers::InterfaceAt(Vec2 point, std::string_view layer) {
    const int wanted = layer.empty() ? -1 : LayerNamed(layer);
    for (Canvas* canvas : Canvas::FrontToBack())
        if (Object* hit = canvas->HitAt(point, wanted)) return hit;
    return nullptr;
}

// Whether a camera shows the place of an object; a ray would go on behind its farthest point.
static bool Shows(const Camera& camera, const Object& object) {
    const float distance = Dot(object.Position() - camera.object.Position(), camera.object.Forward());
    return camera.layers.Has(object.Layer()) && distance >= camera.nearest && distance <= camera.farthest;
}

Object* Pointers::HitAt(Vec2 point) {
    if (Object* hit = InterfaceAt(point)) return hit;
    const std::vector<Camera*>& cameras = drawing->Cameras();
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
        if ((*camera)->target || !(*camera)->Pixels().Contains(point)) continue;
        const Ray ray = (*camera)->ScreenRay(point);
        for (const Collider* collider : physics->Under(ray.origin, ray.direction))
            if (Shows(**camera, collider->object)) return &collider->object;
    }
    return nullptr;
}

bool Pointers::IsOverInterface(int finger) {
    const Touch* touch = input->Find(finger);
    return touch && InterfaceAt(touch->point);
}

// ---- A finger's way ----

void Pointers::SetOver(PointerEvent& event, Object* over) {
    Object* const before = event.over.Get();
    if (before == over) return;
    event.over = over;
    const auto holds = [](Object* inner, Object* outer) {
        return inner && (inner == outer || inner->IsBelow(*outer));
    };
    for (Object* object = before; object; object = object->Parent())
        if (!holds(over, object)) Tell<PointerHandler>(object, [&](auto& h) { h.OnPointerExit(event); });
    for (Object* object = over; object; object = object->Parent())
        if (!holds(before, object)) Tell<PointerHandler>(object, [&](auto& h) { h.OnPointerEnter(event); });
}

void Pointers::Press(PointerEvent& event) {
    SetOver(event, HitAt(event.point));
    event.pressed = Nearest<PointerHandler>(event.over.Get());
    event.dragged = Nearest<DragHandler>(event.over.Get());
    event.isWaiting = !event.pressed && !event.dragged;
    // Things of the game hear of presses too, and don't keep them from it.
    if (!event.isWaiting && Canvas::Of(*event.over)) input->Take(event.finger);
    Tell<PointerHandler>(event.pressed.Get(), [&](auto& h) { h.OnPointerDown(event); });
    Tell<DragHandler>(event.dragged.Get(), [&](auto& h) { h.OnPotentialDrag(event); });
    if (event.dragsUnmoved) Drag(event);
}

// A control that has come on takes the finger that already waits on it.
void Pointers::OfferWaiting(PointerEvent& event) {
    Object* const control = Nearest<PointerHandler>(event.over.Get());
    bool isTaken = false;
    Tell<PointerHandler>(control, [&](auto& h) { isTaken = isTaken || h.TakesWaiting(event); });
    if (!isTaken || Nearest<PointerHandler>(HitAt(event.pressPoint)) != control) return;
    event.pressPoint = event.point;
    Press(event);
}

void Pointers::LetWait(int finger) {
    for (PointerEvent& event : events_) event.isWaiting |= event.finger == finger;
}

void Pointers::HandOver(Object& from, Object& heir) {
    // By its address, as it may be destroyed by now, and so may what other fingers drag.
    for (PointerEvent& event : events_)
        if (event.isDragging && event.dragged.IsHeld() && event.dragged.Raw() == &from) event.dragged = heir;
}

// Whether the object that hears of a finger next has stopped taking touches. One that is destroyed is none.
static bool HasLost(const PointerEvent& event) {
    const Object* const object = (event.isDragging || !event.pressed ? event.dragged : event.pressed).Get();
    if (!object) return false;
    for (const Object* above = object; above; above = above->Parent())
        if (!CanvasGroup::LetsTouch(*above)) return true;
    return !object->IsActive();
}

void Pointers::Drag(PointerEvent& event) {
    if (!event.dragged) return;
    if (!event.isDragging) {
        const Vec2 screen = drawing->ScreenSize();
        const float threshold = event.dragsAtOnce ? 0 : dragThreshold * std::min(screen.x, screen.y);
        if (!event.dragsUnmoved && Distance(event.point, event.pressPoint) <= threshold) return;
        event.isDragging = true;
        event.beyond = event.point - MoveTowards(event.pressPoint, event.point, threshold);
        if (!(event.pressed == event.dragged))
            Tell<PointerHandler>(std::exchange(event.pressed, nullptr).Get(),
                                 [&](auto& h) { h.OnPointerUp(event); });
        Tell<DragHandler>(event.dragged.Get(), [&](auto& h) { h.OnBeginDrag(event); });
    }
    Tell<DragHandler>(event.dragged.Get(), [&](auto& h) { h.OnDrag(event); });
}

void Pointers::Lift(PointerEvent& event) {
    const bool clicks = event.mayClick && !event.isCanceled && !event.isDragging && event.pressed &&
                        event.pressed == Ref<Object>(Nearest<PointerHandler>(HitAt(event.point)));
    if (clicks)
        for (PointerEvent& other : events_)
            if (other.pressed == event.pressed) other.mayClick = false;
    // A finger that was taken away has not been lifted over anything.
    if (event.isCanceled) SetOver(event, nullptr);
    Tell<PointerHandler>(event.pressed.Get(), [&](auto& h) { h.OnPointerUp(event); });
    if (clicks) Tell<PointerHandler>(event.pressed.Get(), [&](auto& h) { h.OnPointerClick(event); });
    if (event.isDragging) Tell<DragHandler>(event.dragged.Get(), [&](auto& h) { h.OnEndDrag(event); });
    SetOver(event, nullptr);
}

void Pointers::OnInput() {
    for (const Touch& touch : input->AllTouches()) {
        if (touch.phase == Touch::Phase::Began) {
            events_.push_back({.finger = touch.finger, .point = touch.point, .pressPoint = touch.point});
            Press(events_.back());
            continue;
        }
        const auto own = std::find_if(events_.begin(), events_.end(),
                                      [&](const PointerEvent& e) { return e.finger == touch.finger; });
        if (own == events_.end()) continue;
        own->moved = touch.point - own->point;
        own->point = touch.point;
        const bool isLost = HasLost(*own);
        if (!isLost) {
            // Things also move under a finger that rests. Where one is lifted it enters and leaves nothing
            // before "up": a thumb that rolls off a button with its last movement has tapped it.
            if (touch.phase != Touch::Phase::Ended) SetOver(*own, HitAt(touch.point));
            if (own->isWaiting && touch.IsDown()) OfferWaiting(*own);
            if (own->moved.x != 0 || own->moved.y != 0) Drag(*own);
            if (touch.IsDown()) continue;
        }
        PointerEvent event = *own;
        events_.erase(own);
        event.isCanceled = isLost || touch.phase == Touch::Phase::Canceled;
        Lift(event);
        if (touch.IsDown())
            events_.push_back({.finger = event.finger,
                               .point = event.point,
                               .pressPoint = event.pressPoint,
                               .isWaiting = true});
    }
    if (input->Wheel() != 0)
        Tell<WheelHandler>(Nearest<WheelHandler>(HitAt(input->PointerPoint())),
                           [](auto& h) { h.OnWheel(input->Wheel()); });
}
