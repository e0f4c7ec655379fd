// What happens to whole trees of objects: switching on and off, copying, destroying. Used inside the runtime
// only.
#pragma once

#include "runtime/object/Component.h"

// Runs a lifecycle callback of a component or another call to it. One that fails is logged and ends only
// itself.
void LogFailedStep(const Component& component, const char* step);
template <class F> void RunStep(Component& component, const char* step, F&& call) {
    try {
        call();
    } catch (...) {
        LogFailedStep(component, step);
    }
}

class ObjectTree {
public:
    // An object that belongs to no world yet, for templates.
    static std::unique_ptr<Object> Make(std::string name);
    static Object& Attach(Object& parent, std::unique_ptr<Object> child);
    static std::unique_ptr<Object> Detach(Object& object);
    // A component without any lifecycle callback run.
    static Component& MakeComponent(Object& object, const ComponentType& type);
    static void SetActiveSelf(Object& object, bool active) { object.activeSelf_ = active; }

    static std::unique_ptr<Object> Copy(Object& source);
    // Makes a tree part of the world below a live parent and runs its first steps.
    static Object& BringToLife(Object& parent, std::unique_ptr<Object> tree);

    // The parent is active and `top` switched on: runs the steps of all that becomes active.
    static void Activate(Object& top);
    static void Deactivate(Object& top);
    static void Create(Component& component);
    static void Enable(Component& component);
    static void Disable(Component& component);

    static void MarkDestroyed(Object& top);
    // Runs the last steps and takes the tree out of the world.
    static std::unique_ptr<Object> Bury(Object& top);
    static void RunDestroyed(Component& component);
    // Its last step has run: whoever still uses it starts nothing any more.
    static bool IsBuried(const Component& component) { return !component.IsAlive() && !component.created_; }

    static Object& UnderConstruction();

private:
    class Gathered;
    static void MarkLive(Object& top, bool live);
    static void MarkActive(Object& top, bool active, Gathered& list);
    static void CopyFields(Object& source);
    static void ForgetTwins(Object& source);
};
