// Against the computer nobody sits at the top, so one tall stage takes the place of the two.
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::MathMagic {

struct Placing {
    Ref<Object> thing;
    Vec2 at;
    Vec2 stretch{1, 1};
};
RECORD_FIELDS(Placing, thing, at, stretch)

class SoloStage : public Component {
public:
    std::vector<Ref<Object>> hidden, shown;
    std::vector<Placing> placings;

    void OnCreated() override {
        if (!GameView::instance->playingAgainstBot()) return;
        for (const Ref<Object>& thing : hidden) thing->SetActive(false);
        for (const Ref<Object>& thing : shown) thing->SetActive(true);
        for (const auto& [thing, at, stretch] : placings) {
            const Vec3 scale = thing->LocalScale();
            thing->SetLocalPosition(at);
            thing->SetLocalScale(Vec3(scale.x * stretch.x, scale.y * stretch.y, scale.z));
        }
    }
};

DESCRIBE(SoloStage, Component) { FIELDS(hidden, shown, placings); }

} // namespace Ostrevan::Brisolas::MathMagic
