// The computer steers by RED's head alone. It sees no bodies, not even its own.
#include "games/party_one/snake/Snake.h"

namespace Ostrevan::Brisolas::Snake {

void Snake::UpdateMovementForCPU(float delta) {
    timerCambioDirezione += delta;
    if (timerCambioDirezione > sogliaSecondiCambioDirezione) Decide();
    const Vec2 way = GameView::instance->IsMatchStalled(300) ? WayAcrossRed() : wantedDirezione;
    direzione = Lerp(direzione, way, 0.1f);
}

void Snake::Decide() {
    timerCambioDirezione = 0;
    const Vec2 noise = TheWorld().random.OnUnitSphere().xy();
    const Object& red = controller->serpentRed->object;
    Vec2 interval;
    switch (controller->impostazioneDifficolta) {
    case Difficolta::Easy:
        wantedDirezione = (noise + (object.Position() - red.Position()).xy().Normalized()).Normalized();
        interval = controller->sogliaAzioneEasy;
        break;
    case Difficolta::Medium:
        wantedDirezione = (noise - red.Up().xy()).Normalized();
        interval = controller->sogliaAzioneMedium;
        break;
    case Difficolta::Hard:
        wantedDirezione = (-red.Up().xy()).Normalized();
        interval = controller->sogliaAzioneHard;
        break;
    default:
        break;
    }
    sogliaSecondiCambioDirezione = RastelFramework::Random(interval);
}

// Side by side with a snake that nobody turns, it would never score. So it goes to the first place on RED's
// way that it reaches well before RED, over an edge if that is shorter, but not head-on. Where one head start
// leads to the same crash in each round, the other does not.
Vec2 Snake::WayAcrossRed() const {
    constexpr float farthest = 40;
    const float headStart = std::fmod(TheWorld().clock.InGame(), 30) < 20 ? 3 : 8;
    const Object& red = controller->serpentRed->object;
    const Vec2 field = controller->WrapArea().size;
    Vec2 way;
    for (float ahead = headStart; ahead < farthest; ++ahead) {
        way = (red.Position() + red.Up() * ahead - object.Position()).xy();
        way = {std::remainder(way.x, field.x), std::remainder(way.y, field.y)};
        if (way.Length() < ahead - headStart && Dot(way, red.Up().xy()) >= 0) break;
    }
    return way.Normalized();
}

} // namespace Ostrevan::Brisolas::Snake
