// A manager that is there whenever somebody asks for it: found in the content, or else made.
//
//   class MusicManager : public SingletonIstanziabile<MusicManager> { ... };
//   DESCRIBE(MusicManager, Component) { ... }
//   MusicManager::Instance().Play(...);
//
// A type that does its own set-up in OnCreated calls the base's step too.
#pragma once

#include "framework/Singleton.h"

template <class T> class SingletonIstanziabile : public Component {
public:
    static T& Instance() {
        Ref<T>& found = *instance;
        if (!found) found = TheWorld().Find<T>();
        if (!found) AddSingleton(TypeOf<T>()); // notes itself in `instance`
        return *found;
    }
    static bool IsCreato() { return HasWorld() && *instance; }

    void OnCreated() override { StaySingle(*this, instance); }

private:
    static inline PerWorld<Ref<T>> instance;
};
