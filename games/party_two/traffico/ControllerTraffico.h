// Scrolls the road and its traffic along x, and runs the match until one car or none is left.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/party_two/traffico/MacchininaTraffico.h"
#include "games/party_two/traffico/OstacoloTraffico.h"

namespace Ostrevan::Brisolas::Traffico {

class ControllerTraffico : public ControllerLivello {
public:
    Ref<Object> strada, posizioneCorsiaSinistra;
    std::vector<Ref<Object>> ponti; // one of them is the road of this match
    float velocitaCorsa = 0;
    float sogliaResetStrada = 0, sogliaResetOstacoli = 0; // beyond these x they wrap
    std::vector<Ref<OstacoloTraffico>> ostacoli;

    std::vector<Ref<MacchininaTraffico>> macchinine; // RED, BLUE, GREEN, YELLOW
    std::vector<Ref<Object>> positions2, positions3, positions4;
    // How fast a car flies off from a bump, by the number of cars; and over the bump's time.
    float collisionForce2 = 0, collisionForce3 = 0, collisionForce4 = 0;
    Curve collisionCurve;
    // The computer's car.
    float easySpeed = 0, mediumSpeed = 0, hardSpeed = 0;
    float easyCollisionForce = 0, mediumCollisionForce = 0, hardCollisionForce = 0;
    Ref<FloatingTexts> scritte;

    std::vector<Vec2> GetPositions() const;
    float GetCollisionForce() const;
    bool IsGameOver() const;
    void BloccaTempo();
    void CarLostMatch(const MacchininaTraffico& carLoser);

    void Inizializza() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    template <class T> static const T& ByCount(const T& two, const T& three, const T& four) {
        const int count = GameView::instance->playersCount();
        return count <= 2 ? two : count == 3 ? three : four;
    }
};

} // namespace Ostrevan::Brisolas::Traffico
