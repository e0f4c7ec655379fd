/*
 * Answers what a touch is over, either from the object that the pointers report at its point or by
 * testing each listed object alone, which ignores whatever covers it, and writes touches as text.
 */
#include "util/ui/input/TouchExtensions.h"

#include "runtime/base/Text.h"
#include "runtime/ui/HitTest.h"
#include "runtime/ui/Pointers.h"
#include "util/text/PlainText.h"

namespace Ostrevan::HalvexShared::TouchExtensions {

bool IsOverUI(const Touch& touch) { return pointers->InterfaceAt(touch.point); }

bool IsOver(const Touch& touch, Objects objects) {
    return std::ranges::any_of(objects, [&](const ObjWithSceneObject& each) {
        return each.sceneObject && IsUnderPoint(*each.sceneObject, touch.point);
    });
}

bool IsHittingFirstly(const Touch& touch, Objects objects) {
    const Object* hit = pointers->InterfaceAt(touch.point);
    // With nothing at the point there is no hit, whatever the list holds. Empty references are
    // passed over, and a hit on a descendant counts for its listed ancestor.
    return hit && std::ranges::any_of(objects, [&](const ObjWithSceneObject& each) {
               return each.sceneObject && (hit == each.sceneObject.Get() || hit->IsBelow(*each.sceneObject));
           });
}

std::string AsString(const Touch& touch) {
    static constexpr const char* phases[] = {"Began", "Moved", "Stationary", "Ended", "Canceled"};
    return Format("[finger:{0}, pos:{1}, phase:{2}]", touch.finger, PlainText(touch.point),
                  phases[int(touch.phase)]);
}

std::string AsString(std::span<const Touch> touches) {
    return ListExtensions::Join(touches, [](const Touch& touch) { return AsString(touch); }, ", ");
}

} // namespace Ostrevan::HalvexShared::TouchExtensions
