// Fits the floe between the joysticks. It takes the shape of that room and keeps its area, so that a match on
// a tablet is as crowded as on a phone.
#include "games/common/Game.h"
#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::Pinguini {

class Floe : public Component {
public:
    Ref<Camera> camera;
    Vec2 size;                        // unstretched, with its bank of snow
    float seatDepth = 0;              // of each end of the screen that the joysticks take, in interface units
    std::vector<Ref<Object>> carried; // go with their place on it, and keep their shape
    std::map<Player, Ref<Object>> standIns; // fill the corners of empty seats

    void OnCreated() override {
        const float stretch = std::sqrt(Room().x / Room().y * size.y / size.x);
        object.SetLocalScale({stretch, 1 / stretch, 1});
        size = {size.x * stretch, size.y / stretch};
        for (const Ref<Object>& thing : carried) thing->SetPosition(object.PointToWorld(thing->Position()));
        OnFrame();
    }

    void OnStarted() override {
        for (const auto& [seat, prop] : standIns) prop->SetActive(!GameView::instance->IsPlayerPlaying(seat));
    }

    void OnFrame() override {
        camera->halfHeight = Screen().y / 2 * std::max(size.x / Room().x, size.y / Room().y);
    }

private:
    static Vec2 Screen() {
        const Vec2 pixels = drawing->ScreenSize();
        return pixels / std::min(pixels.x / 1080, pixels.y / 1920);
    }
    Vec2 Room() const { return {Screen().x, Screen().y - 2 * seatDepth}; }
};

DESCRIBE(Floe, Component) {
    REQUIRED(camera, carried);
    FIELDS(size, seatDepth, standIns);
}

} // namespace Ostrevan::Brisolas::Pinguini
