// The ground that the generator works on: lays out its hexagons, makes an island of what has grown, and hands
// touches to the cells.
#pragma once

#include "games/board/dice_wars/DiceWarsTerrainManager.h"
#include "runtime/ui/PointerHandler.h"

namespace Ostrevan::NPlayers::DiceWars {

class DiceWarsField : public Component, public PointerHandler {
public:
    Ref<DiceWarsTerrainManager> terrain;
    Ref<Object> cellModel, beachModel, palmModel;
    std::vector<Ref<Object>> swimmers; // each is put where the sea is widest
    // Takes the place of the settings' grid on screens that are wider than `wideFrom` of their height.
    Vec2Int wideGridSize;
    float wideFrom = 1;
    int neighbourOrder = 0; // seeds the order of each cell's neighbours, the same in every match

    void OnCreated() override;
    void OnStarted() override;
    void OnPointerDown(PointerEvent& event) override;

private:
    void DrawCoast();
    void PlaceSwimmers();
    Ref<DiceWarsCell> CellUnder(Vec2 pixel) const;
};

} // namespace Ostrevan::NPlayers::DiceWars
