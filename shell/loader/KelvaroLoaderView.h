// The loader whose cover comes and goes by a Transizione.
#pragma once

#include "shell/loader/LoaderView.h"

class Transizione;

namespace Ostrevan::Shared::Kelvaro {

class KelvaroLoaderView : public Loader::LoaderView {
public:
    Ref<Transizione> loaderCoverTransizione;

    Routine FadeInCoverCo() override;
    Routine FadeOutCoverCo() override;
};

} // namespace Ostrevan::Shared::Kelvaro
