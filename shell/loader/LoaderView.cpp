#include "shell/loader/LoaderView.h"

#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::Loader {

DESCRIBE(Ostrevan::Shared::Loader::LoaderView, LoaderCover) {}

void LoaderView::OnCreated() {
    LoaderCover::OnCreated();
    instance = Ref<LoaderView>(this);
}

void LoaderView::OnDestroyed() {
    if (*instance == this) instance = nullptr;
}

} // namespace Ostrevan::Shared::Loader
