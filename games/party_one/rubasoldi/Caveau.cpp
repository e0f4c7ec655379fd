// Fits the vault to the screen: a wall at each end, with the places of its safes.
#include "frames/view/GameScaler.h"
#include "games/common/Game.h"
#include "games/common/VisibleRect.h"

namespace Ostrevan::Brisolas::Rubasoldi {

class Caveau : public Component {
public:
    Ref<Camera> telecamera;
    std::vector<Ref<Object>> pareti, posti;

    void OnCreated() override {
        MuoviPareti();
        telecamera->object.Get<Shared::Views::GameScaler>()->onFitted.Add({this, &Caveau::MuoviPareti});
        // Where a safe has a wall to itself, the middle suits either hand. Among three RED's has.
        const int giocatori = GameView::instance->playersCount();
        for (const Ref<Object>& posto : posti)
            if (const float y = posto->Position().y; giocatori < 3 || (giocatori == 3 && y < 0))
                posto->SetPosition({0, y});
    }

private:
    void MuoviPareti() {
        const float bordo = VisibleRect(*telecamera).Max().y;
        for (const Ref<Object>& parete : pareti)
            parete->SetPosition({0, std::copysign(bordo, parete->Position().y)});
    }
};

DESCRIBE(Caveau, Component) {
    FIELDS(telecamera);
    NOT_EMPTY(pareti, posti);
}

} // namespace Ostrevan::Brisolas::Rubasoldi
