// How the balls lie when a game begins: marked places, some for one colour, the others for whichever ball
// a random draw puts there.
#pragma once

#include "games/party_two/pool/Billiard.h"

namespace Ostrevan::Brisolas::Pool {

class BilliardLayoutPosition : public Component {
public:
    BilliardType fixedBilliard = BilliardType::NONE;

    Vec3 position() const { return object.Position(); }
};

class BilliardLayout : public Component {
public:
    Ref<Billiard> _billiardWhite, _billiardBlack; // they lie on the table already
    Ref<Object> _billiardsContainer;
    // At least one for each ball. Whatever is taken leaves the list.
    std::vector<Ref<BilliardLayoutPosition>> _layoutPositions;
    Ref<Billiard> _billiardRed, _billiardBlue, _billiardGreen, _billiardYellow; // to be copied
    int _numberOfRedBilliards = 0, _numberOfBlueBilliards = 0, _numberOfGreenBilliards = 0,
        _numberOfYellowBilliards = 0;

    std::vector<Ref<Billiard>> Billiards; // white, black, then by colour

    void ConfigureBilliardsInLayout();
    void CreateLayout() { ConfigureBilliardsInLayout(); }
    void SetTemplatesActive(bool active);
    // The first place for this colour alone, or else any free one at random.
    Vec3 GetLayoutPosition(BilliardType billiardType, Ref<BilliardLayoutPosition>& positionFound) const;

private:
    void Place(Billiard& billiard);
};

} // namespace Ostrevan::Brisolas::Pool
