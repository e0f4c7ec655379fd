// Lays out the garden for a match: draws one of its plans, and lays it upright on a phone and across on a
// tablet.
#pragma once

#include "games/common/FieldFit.h"
#include "games/party_two/king_yard/ControllerKingYard.h"

namespace Ostrevan::Brisolas::KingYard {

// On the object that holds one plan's obstacles and mud.
class GardenPlan : public Component {
public:
    Box lawn; // where the mower drives; it would go through any obstacle there
    std::vector<Ref<Object>> drinkPlaces;
};

class Garden : public Component {
public:
    Ref<ControllerKingYard> controller;
    std::vector<Ref<GardenPlan>> plans; // switched off
    Ref<Object> terraces;               // likewise; shown beside a garden that lies across
    Ref<FieldFit> fit;                  // shows it with its hedge

    void OnCreated() override;

private:
    void LayAcross();
};

} // namespace Ostrevan::Brisolas::KingYard
