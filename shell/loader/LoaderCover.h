// The full-screen cover that hides the screen while scenes and games change behind it. Others reach it as the
// loader's:
//
//   LoaderView::instance->FadeInCover();                       and go on
//   co_await LoaderView::instance->FadeInCoverCo();            and wait until it is there
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"
#include "runtime/object/World.h"

class CanvasGroup;

namespace Ostrevan::Shared::Views {
class RoutineQueueComponent;
}

namespace Ostrevan::Shared::Loader {

class LoaderCover : public Component {
public:
    static inline PerWorld<Ref<LoaderCover>> instance;

    Ref<Object> loaderCover;
    Ref<CanvasGroup> loaderCoverCanvasGroup; // catches touches while the cover is shown
    float fadeDuration = 1;

    // Fades asked for in a row run one after another.
    void FadeInCover();
    void FadeOutCover();
    virtual Routine FadeInCoverCo();
    virtual Routine FadeOutCoverCo();
    // At once.
    void ShowCover(bool visible);

    void OnCreated() override;
    void OnDestroyed() override;

private:
    Ref<Views::RoutineQueueComponent> routineQueueComponent_;
};

} // namespace Ostrevan::Shared::Loader
