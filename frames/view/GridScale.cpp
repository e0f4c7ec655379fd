/*
 * Divides the grid's current width by the cell count, taken as at least 1, in every frame.
 */
#include "frames/view/GridScale.h"

namespace Ostrevan::Shared::Views {

DESCRIBE(GridScale, Component) { FIELDS(container, cellCount); }

void GridScale::OnFrame() {
    const float side = container->object.Get<Element>()->Size().x / float(std::max(cellCount, 1));
    container->cell = {side, side};
}

} // namespace Ostrevan::Shared::Views
