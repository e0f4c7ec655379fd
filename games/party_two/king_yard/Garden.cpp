#include "games/party_two/king_yard/Garden.h"

#include "games/party_two/king_yard/GiocatoreKingYard.h"

namespace Ostrevan::Brisolas::KingYard {

DESCRIBE(GardenPlan, Component) {
    FIELDS(lawn);
    NOT_EMPTY(drinkPlaces);
}

DESCRIBE(Garden, Component) {
    FIELDS(controller, terraces, fit);
    NOT_EMPTY(plans);
}

void Garden::OnCreated() {
    if (fit->Room().x > fit->Room().y) LayAcross();

    const Ref<GardenPlan> plan = RastelFramework::RandomElemento(plans);
    plan->object.SetActive(true);
    // What the controller has been given itself holds on every plan.
    if (controller->positionEnergyDrink.empty()) controller->positionEnergyDrink = plan->drinkPlaces;
    controller->lawnMowerArea.Aggiorna();
    if (controller->lawnMowerArea.width() > 0) return;
    controller->lawnMowerArea = plan->lawn;
    controller->lawnMower->SetPosition(plan->lawn.verticeTransformUno->Position());
}

// Mirrored along the diagonal from the top left, so that light and shadow stay where they are.
void Garden::LayAcross() {
    object.SetLocalEuler({0, 0, 90});
    object.SetLocalScale({-1, 1, 1});
    terraces->SetActive(true);
    fit->Show({fit->size.y, fit->size.x});
    // Everybody still starts in the corner by their own seat.
    for (const Ref<GiocatoreKingYard>& player : controller->playerList) {
        const Vec3 start = player->object.Position();
        player->object.SetPosition({std::copysign(start.y, start.x), std::copysign(start.x, start.y)});
    }
}

} // namespace Ostrevan::Brisolas::KingYard
