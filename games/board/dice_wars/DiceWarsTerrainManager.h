// The map generator: grows countries on the field, each from the shore of an earlier one, and deals them and
// their dice to the seats.
#pragma once

#include "games/board/dice_wars/DiceWarsCountry.h"

namespace Ostrevan::NPlayers::DiceWars {

class DiceWarsTerrainManager : public Component {
public:
    Ref<DiceWarsSettings> settings;
    Ref<Object> diceWarsCountryTemplate;

    Cells cellsList;
    Ref<Object> countriesParent;
    Vec2 bottomLeft{1000, 1000}, topRight{-1000, -1000}; // of the visible cells' centres

    void GenerateCountries();
    // Empty when it ran out of room; what it had claimed then stays a lake.
    Cells TryGenerateCountry(Ref<DiceWarsCell> originCell, int countryId);

    float GetWorldXCenter() const { return (bottomLeft.x + topRight.x) / 2; }
    float GetWorldYCenter() const { return (bottomLeft.y + topRight.y) / 2; }

private:
    void Clear();
    void Deal();
    std::vector<int> DrawStartDices(int countries) const;
    bool GrowCountries();
    Ref<DiceWarsCell> FindFreeStart(Ref<DiceWarsCell> origin);
    void Found(const Cells& land, int countryId);

    static constexpr std::array playerOrder = {Player::RED, Player::BLUE, Player::GREEN, Player::YELLOW};
    Cells cells;             // still free
    Cells globalBorderCells; // from which new countries may start
    std::map<int, Player> countriesOfPlayers;
    std::map<int, int> dicesPerCountry;
    int countriesAmount = 0;
};

} // namespace Ostrevan::NPlayers::DiceWars
