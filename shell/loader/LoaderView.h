// Turns a cold start into a running main menu, and owns the cover that others fade in and out.
#pragma once

#include "runtime/object/World.h"
#include "shell/loader/LoaderCover.h"

namespace Ostrevan::Shared::Loader {

class LoaderView : public LoaderCover {
public:
    static inline PerWorld<Ref<LoaderView>> instance;

    void OnCreated() override;
    void OnDestroyed() override;
};

} // namespace Ostrevan::Shared::Loader
