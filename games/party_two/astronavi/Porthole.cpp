// Fits space between the two consoles that the joysticks lie on. It has the same area on every screen, so
// that the ways are about as long, and takes the screen's shape.
#include "games/common/Game.h"
#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::Astronavi {

class Porthole : public Component {
public:
    Ref<Camera> camera;
    Vec2 size;                          // for which the template is laid out
    float leastHeight = 0;              // on wide screens
    float consoleDepth = 0;             // in units of the interface
    std::vector<Ref<Object>> stretched; // their places follow the shape
    std::vector<Ref<Object>> consoles;  // as large as the interface
    std::vector<Ref<Object>> dials;     // in the corners of the consoles, where no joystick is

    void OnCreated() override {
        const Vec2 pixels = drawing->ScreenSize();
        const Vec2 screen = pixels * std::max(1080 / pixels.x, 1920 / pixels.y);
        const Vec2 room(screen.x, screen.y - 2 * consoleDepth);
        const float unit = std::max(std::sqrt(size.x * size.y / (room.x * room.y)), leastHeight / room.y);
        camera->halfHeight = screen.y / 2 * unit;
        for (const Ref<Object>& thing : stretched) {
            const Vec3 place = thing->LocalPosition();
            thing->SetLocalPosition(Vec2(place.x * room.x / size.x, place.y * room.y / size.y) * unit);
        }
        for (const Ref<Object>& console : consoles) console->SetLocalScale(200 * unit);
        for (const Ref<Object>& dial : dials) {
            const Vec3 place = dial->LocalPosition();
            dial->SetLocalPosition(Vec2(place.x + std::copysign((screen.x - 1080) / 400, place.x), place.y));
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
    REQUIRED(camera, stretched, consoles, dials);
    FIELDS(size, leastHeight, consoleDepth);
}

} // namespace Ostrevan::Brisolas::Astronavi
