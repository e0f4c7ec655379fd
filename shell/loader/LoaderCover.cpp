/*
 * Shows and hides the cover, either by fades or at once. The plain methods queue a fade and
 * return; the routines behind them can also be awaited directly, and then they do not pass through
 * the queue.
 */
#include "shell/loader/LoaderCover.h"

#include "popups/RoutineQueueComponent.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Graphic.h"
#include "shared/utils/ObjectUtil.h"

namespace Ostrevan::Shared::Loader {

using Utils::ObjectUtil;

DESCRIBE(Ostrevan::Shared::Loader::LoaderCover, Component) {
    FIELDS(loaderCover, loaderCoverCanvasGroup, fadeDuration);
    type.Needs<Views::RoutineQueueComponent>();
}

void LoaderCover::OnCreated() {
    instance = Ref<LoaderCover>(this);
    routineQueueComponent_ = object.Get<Views::RoutineQueueComponent>();
}

void LoaderCover::OnDestroyed() {
    // If a newer cover has already taken the place, its entry has to stay.
    if (*instance == this) instance = nullptr;
}

void LoaderCover::FadeInCover() { routineQueueComponent_->QueueRoutine(FadeInCoverCo()); }
void LoaderCover::FadeOutCover() { routineQueueComponent_->QueueRoutine(FadeOutCoverCo()); }

Routine LoaderCover::FadeInCoverCo() {
    loaderCoverCanvasGroup->touchable = true;
    loaderCover->SetActive(true);
    co_await ObjectUtil::CrossFadeAlphaCo(*loaderCover, 0, 1, fadeDuration);
}

Routine LoaderCover::FadeOutCoverCo() {
    loaderCoverCanvasGroup->touchable = false;
    co_await ObjectUtil::CrossFadeAlphaCo(*loaderCover, 1, 0, fadeDuration);
    // Switched off only after the fade, which could not be seen on an inactive object.
    loaderCover->SetActive(false);
}

void LoaderCover::ShowCover(bool visible) {
    loaderCover->SetActive(visible);
    loaderCoverCanvasGroup->touchable = visible;
    // An active cover with an alpha of 0 would not be seen.
    loaderCoverCanvasGroup->alpha = visible ? 1 : 0;
}

} // namespace Ostrevan::Shared::Loader
