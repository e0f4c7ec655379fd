// A manager of which the content brings one, and which stays when the content around it goes.
//
//   class AudioManager : public Singleton<AudioManager> { ... };
//   DESCRIBE(AudioManager, Component) { ... }
//   if (AudioManager::IsCreato()) AudioManager::Instance()->Play(...);
//
// A type that does its own set-up in OnCreated calls the base's step too.
#pragma once

#include "runtime/base/PlatformLog.h"
#include "runtime/object/Component.h"
#include "runtime/object/World.h"

// On a new object that has the type's name.
void AddSingleton(const ComponentType& type);

// Moves an object out of the content that brought it, so that it outlives it. What hangs below another moves
// with its parent.
void KeepThroughScenes(Object& object);
// Destroys an object at the root of the world, but for what is kept through scenes.
void DestroyScene(Object& scene);

// The first one stays; each later one takes its whole object with it. It may be known before its own first
// step, when somebody asked for it earlier.
template <class T, class Base> void StaySingle(Base& component, const PerWorld<Ref<T>>& instance) {
    const Ref<T> self = static_cast<T&>(component);
    if (*instance && *instance != self) {
        component.object.Destroy();
        return;
    }
    instance = self;
    KeepThroughScenes(component.object);
}

template <class T> class Singleton : public Component {
public:
    // None, and a warning, where the content has none.
    static Ref<T> Instance() {
        if (!IsCreato()) PlatformLog(LogLevel::Warning, "Singleton not found! I'm continuing anyway.");
        return *instance;
    }
    static bool IsCreato() { return HasWorld() && *instance; }

    void OnCreated() override { StaySingle(*this, instance); }

private:
    static inline PerWorld<Ref<T>> instance;
};
