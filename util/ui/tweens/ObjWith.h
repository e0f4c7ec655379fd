// Parameters that take an object, a component, or a pointer or reference to either.
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::HalvexShared {

struct ObjWithSceneObject {
    ObjWithSceneObject(Object& object) : sceneObject(object) {}
    ObjWithSceneObject(const Component& component) : sceneObject(component.object) {}
    template <class T> ObjWithSceneObject(T* target) {
        if (target) *this = *target;
    }
    template <class T> ObjWithSceneObject(Ref<T> target) : ObjWithSceneObject(target.Get()) {}
    template <class T> ObjWithSceneObject(Maybe<T> found) : ObjWithSceneObject(Ref<T>(found)) {}

    Ref<Object> sceneObject;
};

// An object is its own transform.
struct ObjWithTransform {
    template <class T>
        requires std::is_convertible_v<T, ObjWithSceneObject>
    ObjWithTransform(T&& source) : transform(ObjWithSceneObject(source).sceneObject) {}

    Ref<Object> transform;
};

} // namespace Ostrevan::HalvexShared
