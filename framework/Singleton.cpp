#include "framework/Singleton.h"

#include "runtime/object/Describe.h"

void AddSingleton(const ComponentType& type) { Object::Create(type.name).Add(type); }

static PerWorld<std::vector<Ref<Object>>> kept;

// What the world itself holds stays; content hangs below an object of its own and goes with it.
void KeepThroughScenes(Object& object) {
    Object* parent = object.Parent();
    // A parent at the root may be the scene itself, which must still be able to go.
    std::erase(*kept, nullptr);
    kept->push_back(parent && parent->Parent() ? *parent : object);
    (parent ? *parent : object).SetParent(nullptr);
}

void DestroyScene(Object& scene) {
    const auto isKept = [](Object& object) { return std::ranges::count(*kept, Ref<Object>(object)) > 0; };
    if (isKept(scene)) return;
    for (Object& child : scene.Children())
        if (isKept(child)) child.SetParent(nullptr);
    scene.Destroy();
}
