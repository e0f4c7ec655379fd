#include "games/party_two/king_yard/Garden.h"

#include "games/party_two/king_yard/GiocatoreKingYard.h"
#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::KingYard {

DESCRIBE(GardenPlan, Component) {
    REQUIRED(drinkPlaces);
    FIELDS(lawn);
}

DESCRIBE(Garden, Component) {
    REQUIRED(controller, plans, terraces);
    FIELDS(size, seatDepth);
}

void Garden::OnCreated() {
    if (Room().x > Room().y) LayAcross();
    FitCamera();

    const Ref<GardenPlan> plan = RastelFramework::RandomElemento(plans);
    plan->object.SetActive(true);
    controller->positionEnergyDrink = plan->drinkPlaces;
    controller->lawnMowerArea = plan->lawn;
    controller->lawnMower->SetPosition(plan->lawn.verticeTransformUno->Position());
}

Vec2 Garden::Screen() {
    const Vec2 pixels = drawing->ScreenSize();
    return pixels * std::max(1080 / pixels.x, 1920 / pixels.y);
}

// Mirrored along the diagonal from the top left, so that light and shadow stay where they are.
void Garden::LayAcross() {
    object.SetLocalEuler({0, 0, 90});
    object.SetLocalScale({-1, 1, 1});
    terraces->SetActive(true);
    std::swap(size.x, size.y);
    // Everybody still starts in the corner by their own seat.
    for (const Ref<GiocatoreKingYard>& player : controller->playerList) {
        const Vec3 start = player->object.Position();
        player->object.SetPosition({std::copysign(start.y, start.x), std::copysign(start.x, start.y)});
    }
}

void Garden::FitCamera() {
    const Vec2 room = Room();
    controller->cameraObject->halfHeight = Screen().y / 2 * std::max(size.x / room.x, size.y / room.y);
}

} // namespace Ostrevan::Brisolas::KingYard
