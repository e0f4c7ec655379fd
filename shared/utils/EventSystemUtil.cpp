#include "shared/utils/EventSystemUtil.h"

#include "runtime/object/Layers.h"
#include "runtime/ui/Canvas.h"

bool Ostrevan::Shared::Utils::EventSystemUtil::IsOverUI(std::string_view uiLayerName, Vec2 position) {
    const int layer = LayerNamed(uiLayerName);
    for (Canvas* canvas : Canvas::FrontToBack())
        if (canvas->HitAt(position, layer)) return true;
    return false;
}
