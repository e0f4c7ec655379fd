// Shows how many more hits a car can take, and for how long the traffic can't hurt it.
#include "games/party_two/traffico/MacchininaTraffico.h"

namespace Ostrevan::Brisolas::Traffico {

class CarLook : public Component {
public:
    Ref<MacchininaTraffico> car;
    Ref<Object> figure, shield;
    std::vector<Ref<Object>> hearts; // one more than its lives: the last hit is the wreck

    void OnStarted() override { heartsLeft_ = int(hearts.size()); }

    void OnLateFrame() override {
        const int left = car->IsDead() ? 0 : car->vite + 1;
        if (left < heartsLeft_) RastelTween::Punch(figure, {1.25f, 0.8f, 1}, 0.25f);
        while (heartsLeft_ > left)
            RastelTween::Scala(hearts[--heartsLeft_], 0, 0.4f)->SetCurvaAnimazione(CurvaAnimazione::BackIn());

        const float safeFor = car->tempoInvincibile - car->timerInivincibile;
        const bool flickersOff = safeFor < 0.8f && std::fmod(safeFor, 0.2f) < 0.1f;
        shield->SetActive(car->invincibile && car->canMove && !car->IsDead() && !flickersOff);
    }

private:
    int heartsLeft_ = 0;
};

DESCRIBE(CarLook, Component) {
    FIELDS(car, figure, shield);
    NOT_EMPTY(hearts);
}

} // namespace Ostrevan::Brisolas::Traffico
