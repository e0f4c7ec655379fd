// The computer steers by RED's head, and goes round the bodies that it sees in its way.
#include "games/party_one/snake/Snake.h"

#include <ranges>

namespace Ostrevan::Brisolas::Snake {

void Snake::UpdateMovementForCPU(float delta) {
    timerCambioDirezione += delta;
    if (const Vec2 heading = controller->serpentRed->object.Up().xy(); Dot(heading, redsHeading) < 0.99f) {
        redsHeading = heading;
        secondsRedGoesStraight = 0;
    }
    secondsRedGoesStraight += delta;
    if (timerCambioDirezione > sogliaSecondiCambioDirezione) Decide();
    direzione = Lerp(direzione, WayRoundBodies(wantedDirezione), 0.1f);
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

    // Side by side with somebody who never turns, it would never score.
    constexpr float tooLong = 2;
    if (secondsRedGoesStraight > tooLong) wantedDirezione = WayAcrossRed();
}

// To the first place on RED's way that it reaches well before RED.
Vec2 Snake::WayAcrossRed() const {
    constexpr float headStart = 3, farthest = 40;
    const Vec2 red = controller->serpentRed->object.Position().xy();
    Vec2 way;
    for (float ahead = headStart; ahead < farthest; ++ahead) {
        way = WayTo(red + redsHeading * ahead);
        if (way.Length() < ahead - headStart) break;
    }
    return way.Normalized();
}

// Over an edge, if that is shorter.
Vec2 Snake::WayTo(Vec2 place) const {
    const Vec2 way = place - object.Position().xy(), field = controller->WrapArea().size;
    return {std::remainder(way.x, field.x), std::remainder(way.y, field.y)};
}

Vec2 Snake::WayRoundBodies(Vec2 wanted) const {
    for (const float turn : {0.0f, 40.0f, -40.0f, 80.0f, -80.0f, 120.0f, -120.0f})
        if (const Vec2 way = Rotated(wanted, turn); !LeadsIntoABody(way)) return way;
    return wanted;
}

bool Snake::LeadsIntoABody(Vec2 way) const {
    constexpr float step = 0.1f, tooNear = 1.6f;
    const float foresight = controller->computersForesight.GetValue(controller->difficultySetting);
    Vec2 ahead, heading = object.Up().xy();
    const auto isHit = [&](const Ref<Object>& piece) {
        return Distance(WayTo(piece->Position().xy()), ahead) < tooNear;
    };
    for (float seconds = 0; seconds < foresight; seconds += step) {
        heading = Lerp(heading, way, step * velocitaLerp).Normalized();
        ahead += heading * (step * modificatoreVelocita);
        if (std::ranges::any_of(listaPezziAggiunti | std::views::drop(1), isHit) || // not its neck
            std::ranges::any_of(controller->serpentRed->listaPezziAggiunti, isHit))
            return true;
    }
    return false;
}

} // namespace Ostrevan::Brisolas::Snake
