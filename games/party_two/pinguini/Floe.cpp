// The floe takes the shape of the room between the joysticks.
#include "games/common/FieldFit.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Pinguini {

class Floe : public Component {
public:
    Ref<FieldFit> fit;                      // shows it with its bank of snow
    std::vector<Ref<Object>> carried;       // go with their place on it, and keep their shape
    std::map<Player, Ref<Object>> standIns; // fill the corners of empty seats

    void OnCreated() override {
        const Vec2 stretch = fit->TakeShape();
        object.SetLocalScale({stretch.x, stretch.y, 1});
        for (const Ref<Object>& thing : carried) thing->SetPosition(object.PointToWorld(thing->Position()));
    }

    void OnStarted() override {
        for (const auto& [seat, prop] : standIns) prop->SetActive(!GameView::instance->IsPlayerPlaying(seat));
    }
};

DESCRIBE(Floe, Component) {
    FIELDS(fit, standIns);
    NOT_EMPTY(carried);
}

} // namespace Ostrevan::Brisolas::Pinguini
