/*
 * Leaves the hit test to `pointers`, which takes the position first.
 */
#include "shared/utils/EventSystemUtil.h"

#include "runtime/ui/Pointers.h"

bool Ostrevan::Shared::Utils::EventSystemUtil::IsOverUI(std::string_view uiLayerName, Vec2 position) {
    return pointers->InterfaceAt(position, uiLayerName);
}
