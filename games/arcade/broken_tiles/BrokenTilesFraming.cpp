// Wide screens show the ice between the joysticks with the same rows, and have room for more columns.
#include "frames/view/GameScaler.h"
#include "games/arcade/broken_tiles/BrokenTilesController.h"

namespace Ostrevan::Brisolas::BrokenTiles {

class BrokenTilesFraming : public Component {
public:
    Ref<Shared::Views::GameScaler> scaler;
    int columns = 0;
    float margin = 0; // seen beside them

    void OnStarted() override {
        const float width = float(columns) + margin * 2;
        if (scaler->CameraWidth() < width) return;
        object.Get<BrokenTilesController>()->gridSize.x = columns;
        // If the screen gets narrower during the match, it goes on showing them all.
        scaler->MaxCameraAspect *= width / scaler->CameraTargetWidth;
        scaler->CameraTargetWidth = width;
    }
};

DESCRIBE(BrokenTilesFraming, Component) {
    FIELDS(scaler, columns, margin);
    type.Order(-6); // before the controller lays the ice
}

} // namespace Ostrevan::Brisolas::BrokenTiles
