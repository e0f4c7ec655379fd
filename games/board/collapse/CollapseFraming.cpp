// Frames the tray that is in play: the two counters move up to its ends, and wide screens see no more than
// that.
#include "frames/view/GameScaler.h"
#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Collapse {

class CollapseFraming : public Component {
public:
    Ref<Shared::Views::GameScaler> scaler;
    Ref<Object> nearCounter, farCounter;
    float margin = 0; // seen beyond each end of the tray

    void OnStarted() override {
        const float end = object.Get<SpriteRenderer>()->size.y / 2;
        nearCounter->SetLocalPosition({0, -end, 0});
        farCounter->SetLocalPosition({0, end, 0});
        scaler->MaxCameraAspect = scaler->CameraTargetWidth / (2 * (end + margin));
        scaler->FitCamera();
    }
};

DESCRIBE(CollapseFraming, Component) { FIELDS(scaler, nearCounter, farCounter, margin); }

} // namespace Ostrevan::NPlayers::Collapse
