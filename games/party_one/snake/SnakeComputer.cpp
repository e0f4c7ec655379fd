// The computer steers by RED's head alone. It sees no bodies, not even its own.
#include "games/party_one/snake/Snake.h"

namespace Ostrevan::Brisolas::Snake {

// Runs before UpdateMovement, which turns the head towards the result. Each step covers a tenth of
// what is left to the wanted direction: from (0, 0) towards (1, 0) it gives 0.1, then 0.19.
void Snake::UpdateMovementForCPU(float delta) {
    timerCambioDirezione += delta;
    if (timerCambioDirezione > sogliaSecondiCambioDirezione) Decide();
    direzione = Lerp(direzione, wantedDirezione, 0.1f);
}

void Snake::Decide() {
    timerCambioDirezione = 0;
    const Vec2 noise = TheWorld().random.OnUnitSphere().xy();
    const Object& red = controller->serpentRed->object;
    Vec2 interval;
    switch (controller->impostazioneDifficolta) {
    case Difficolta::Easy:
        // Roughly away from RED, with noise as strong as the aim or weaker.
        wantedDirezione = (noise + (object.Position() - red.Position()).xy().Normalized()).Normalized();
        interval = controller->sogliaAzioneEasy;
        break;
    case Difficolta::Medium:
        // Against RED's heading, blurred by the noise.
        wantedDirezione = (noise - red.Up().xy()).Normalized();
        interval = controller->sogliaAzioneMedium;
        break;
    case Difficolta::Hard:
        // The same without noise: if RED goes (0, 1), this is exactly (0, -1).
        wantedDirezione = (-red.Up().xy()).Normalized();
        interval = controller->sogliaAzioneHard;
        break;
    default:
        break;
    }
    sogliaSecondiCambioDirezione = RastelFramework::Random(interval);
}

} // namespace Ostrevan::Brisolas::Snake
