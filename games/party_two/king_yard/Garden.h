// Lays out the garden for a match: draws one of its plans, and fits it between the joysticks, upright on a
// phone and across on a tablet.
#pragma once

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
    Vec2 size;                          // upright, with its hedge
    float seatDepth = 0; // of each end of the screen that the joysticks take, in interface units

    void OnCreated() override;
    void OnFrame() override { FitCamera(); }

private:
    // The screen in interface units, and the part of it that is the garden's.
    static Vec2 Screen();
    Vec2 Room() const { return Screen() - Vec2(0, 2 * seatDepth); }
    void LayAcross();
    void FitCamera();
};

} // namespace Ostrevan::Brisolas::KingYard
