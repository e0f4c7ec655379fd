// Space takes the shape of the room between the two consoles that the joysticks lie on.
#include "games/common/FieldFit.h"
#include "games/common/Game.h"
#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::Astronavi {

class Porthole : public Component {
public:
    Ref<FieldFit> fit;                  // shows all between the consoles
    std::vector<Ref<Object>> stretched; // their places follow the shape
    std::vector<Ref<Object>> consoles;  // as large as the interface
    std::vector<Ref<Object>> dials;     // in the corners of the consoles, where no joystick is

    void OnCreated() override {
        const Vec2 stretch = fit->TakeShape();
        for (const Ref<Object>& thing : stretched)
            thing->SetLocalPosition(thing->LocalPosition().xy() * stretch);
        for (const Ref<Object>& console : consoles) console->SetLocalScale(200 * fit->Unit());
        for (const Ref<Object>& dial : dials) {
            const Vec3 place = dial->LocalPosition();
            dial->SetLocalPosition(
                Vec2(place.x + std::copysign((fit->Room().x - 1080) / 400, place.x), place.y));
        }
    }

    void OnStarted() override { Run(ShowFreeDials()); }

private:
    Routine ShowFreeDials() {
        co_await NextFrame(); // the left-handed have changed corners
        const Vec2 middle = drawing->ScreenSize() / 2;
        for (const Ref<Object>& dial : dials) dial->SetActive(true);
        for (const Player seat : GameView::instance->GetPlayersPlaying()) {
            if (GameView::instance->IsPlayerBot(seat)) continue;
            const Vec2 corner = ScreenPoint(GameView::instance->GetJoystickMobile(seat)->object) - middle;
            for (const Ref<Object>& dial : dials)
                if (dial->Position().x * corner.x > 0 && dial->Position().y * corner.y > 0)
                    dial->SetActive(false);
        }
    }
};

DESCRIBE(Porthole, Component) {
    FIELDS(fit);
    NOT_EMPTY(stretched, consoles, dials);
}

} // namespace Ostrevan::Brisolas::Astronavi
