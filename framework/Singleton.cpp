#include "framework/Singleton.h"

#include "runtime/object/Describe.h"

void AddSingleton(const ComponentType& type) { Object::Create(type.name).Add(type); }

// What the world itself holds stays; content hangs below an object of its own and goes with it.
void KeepThroughScenes(Object& object) {
    Object* parent = object.Parent();
    (parent ? *parent : object).SetParent(nullptr);
}
