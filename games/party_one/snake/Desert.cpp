#include "games/common/VisibleRect.h"
#include "games/party_one/snake/ControllerSnake.h"

namespace Ostrevan::Brisolas::Snake {

// Makes the field all the room there is: from side to side of the screen, between the ledges on which the
// seats lie. No snake is ever under a thumb.
class Desert : public Component {
public:
    Ref<ControllerSnake> controller;
    Ref<Object> topOfRoom, bottomOfRoom; // in the interface
    Ref<Object> starts;
    float outermostStart = 1; // how far from the middle

    void OnLateFrame() override {
        const Rect seen = VisibleRect(*controller->gameCamera);
        controller->limiteSinistro->SetPosition(Vec2(seen.min.x, 0));
        controller->limiteDestro->SetPosition(Vec2(seen.Max().x, 0));
        PutLedge(*controller->limiteAlto, *topOfRoom);
        PutLedge(*controller->limiteBasso, *bottomOfRoom);

        // Nobody's hole is cut off by an edge.
        constexpr float halfHole = 1.2f;
        starts->SetLocalScale({std::min(1.0f, (seen.Max().x - halfHole) / outermostStart), 1, 1});
    }

private:
    // A ledge is as large as the interface on it, however much the camera sees.
    void PutLedge(Object& ledge, const Object& mark) const {
        const auto inWorld = [&](Vec2 offset) {
            return controller->gameCamera->ScreenToWorld(ScreenPoint(mark, offset)).xy();
        };
        ledge.SetPosition(inWorld({0, 0}));
        ledge.SetLocalScale(Distance(inWorld({0, 0}), inWorld({UNITS_PER_WORLD_UNIT, 0})));
    }
};

DESCRIBE(Desert, Component) { FIELDS(controller, topOfRoom, bottomOfRoom, starts, outermostStart); }

} // namespace Ostrevan::Brisolas::Snake
