// Fits the vault to the screen: a wall at each end, with the places of its safes.
#include "games/common/Game.h"
#include "games/common/VisibleRect.h"

namespace Ostrevan::Brisolas::Rubasoldi {

class Caveau : public Component {
public:
    Ref<Camera> telecamera;
    std::vector<Ref<Object>> pareti, posti;
    float margine = 3; // from the side of the screen to a safe that shares its wall

    void OnCreated() override {
        const Vec2 angolo = VisibleRect(*telecamera).Max();
        for (const Ref<Object>& parete : pareti)
            parete->SetPosition({0, std::copysign(angolo.y, parete->Position().y)});
        // One against one, each safe has a wall to itself, and the middle suits either hand.
        const float x = GameView::instance->playersCount() < 3 ? 0 : angolo.x - margine;
        for (const Ref<Object>& posto : posti)
            posto->SetPosition({std::copysign(x, posto->Position().x), posto->Position().y});
    }
};

DESCRIBE(Caveau, Component) {
    FIELDS(margine);
    REQUIRED(telecamera, pareti, posti);
}

} // namespace Ostrevan::Brisolas::Rubasoldi
