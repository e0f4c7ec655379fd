// A view of which one exists at a time. The first one stays; a later one switches itself off.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/World.h"

namespace Ostrevan::Shared::Views {

template <class T> class SingletonBaseView : public Component {
public:
    static inline PerWorld<Ref<T>> instance;

    void OnCreated() override {
        if (*instance)
            SetEnabled(false);
        else
            instance = Ref<T>(static_cast<T*>(this));
    }
};

} // namespace Ostrevan::Shared::Views
