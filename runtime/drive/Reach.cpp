/*
 * Finds out by hit tests whether a finger would get to an object, and drags with a simulated
 * finger until it does. The drags are coroutines that go on frame by frame, so the object may
 * vanish between two steps and is held by a Ref.
 */
#include "runtime/drive/Reach.h"

#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Pointers.h"
#include "runtime/ui/ScreenPoint.h"
#include "runtime/ui/ScrollView.h"
#include "runtime/ui/TouchGuard.h"

bool IsReachable(const Object& object) {
    const Object* hit = pointers->HitAt(ScreenPoint(object));
    return hit && (hit == &object || hit->IsBelow(object));
}

bool IsScreenGuarded() {
    const Object* front = pointers->InterfaceAt(drawing->ScreenSize() / 2);
    return front && front->Get<TouchGuard>();
}

Routine PullTowardsMiddle(Ref<Object> object, int finger) {
    const Vec2 screen = drawing->ScreenSize();
    // An object in the lower half is pulled up, from 0.3 to 0.6 of the height, any other down.
    const Vec2 low = screen * Vec2(0.3f, 0.3f), high = screen * Vec2(0.3f, 0.6f);
    const bool isBelow = ScreenPoint(*object).y < screen.y / 2;
    const Vec2 from = isBelow ? low : high, to = isBelow ? high : low;
    input->Press(finger, from);
    for (int i = 1; i <= 10; ++i) {
        co_await NextFrame();
        input->Move(finger, Lerp(from, to, float(i) / 10));
    }
    for (int i = 0; i < 10; ++i) co_await NextFrame(); // a finger at rest gives the list hardly any swing
    input->Release(finger);
    co_await NextFrame();
    // The next touch is meant for what lies in it, not to stop it.
    if (const auto list = object ? object->GetInParents<ScrollView>() : nullptr) list->Stop();
}

Routine ScrollTo(Ref<Object> object, int finger) {
    // Tested again before each pull, so an object already in reach gets none.
    for (int pulls = 0; pulls < 100 && object && !IsReachable(*object); ++pulls)
        co_await PullTowardsMiddle(object, finger);
}
