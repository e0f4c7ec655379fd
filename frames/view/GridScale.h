// Keeps the cells of a grid square, and so many of them in a row, however wide the grid becomes.
#pragma once

#include "runtime/ui/LayoutGroup.h"

namespace Ostrevan::Shared::Views {

class GridScale : public Component {
public:
    Ref<GridLayout> container;
    int cellCount = 3;

    void OnFrame() override;
};

} // namespace Ostrevan::Shared::Views
