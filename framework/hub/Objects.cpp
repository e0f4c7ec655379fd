#include "framework/hub/Objects.h"

#include "runtime/object/Layers.h"

bool RastelFramework::LayerEsiste(std::string_view nomeLayer) { return HasLayer(nomeLayer); }

void RastelFramework::SetDebugAttivo(bool val) {
    constexpr auto nothing = LogLevel(int(LogLevel::Exception) + 1);
    FilterPlatformLog(val ? LogLevel::Debug : nothing);
}
