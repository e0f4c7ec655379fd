/*
 * Deals the balls onto the marked places: white and black first, then copies of each colour's
 * model. Place puts a ball where GetLayoutPosition says, strikes that place off and adds the ball
 * to Billiards, so a place serves one ball and the list keeps the order of dealing.
 */
#include "games/party_two/pool/BilliardLayout.h"

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Pool {

DESCRIBE(BilliardLayoutPosition, Component) { FIELDS(fixedBilliard); }
DESCRIBE(BilliardLayout, Component) {
    FIELDS(_billiardWhite, _billiardBlack, _layoutPositions, _billiardRed, _billiardBlue, _billiardGreen,
           _billiardYellow, _numberOfRedBilliards, _numberOfBlueBilliards, _numberOfGreenBilliards,
           _numberOfYellowBilliards);
    MAY_BE_NONE(_billiardsContainer);
}

void BilliardLayout::ConfigureBilliardsInLayout() {
    Billiards.clear();
    Place(*_billiardWhite);
    Place(*_billiardBlack);
    const std::pair<Ref<Billiard>, int> colors[] = {{_billiardRed, _numberOfRedBilliards},
                                                    {_billiardBlue, _numberOfBlueBilliards},
                                                    {_billiardGreen, _numberOfGreenBilliards},
                                                    {_billiardYellow, _numberOfYellowBilliards}};
    for (const auto& [model, count] : colors)
        for (int i = 0; i < count; ++i) {
            // The model itself is not dealt; a count of 3 makes three copies, each put in its
            // place before it is switched on.
            Object& copy = model->object.Copy(_billiardsContainer.Get());
            Place(*copy.Get<Billiard>());
            copy.SetActive(true);
        }
}

void BilliardLayout::Place(Billiard& billiard) {
    Ref<BilliardLayoutPosition> place;
    billiard.SetPosition(GetLayoutPosition(billiard.type, place));
    std::erase(_layoutPositions, place);
    Billiards.push_back(billiard);
}

Vec3 BilliardLayout::GetLayoutPosition(BilliardType billiardType,
                                       Ref<BilliardLayoutPosition>& positionFound) const {
    std::vector<Ref<BilliardLayoutPosition>> free;
    for (const Ref<BilliardLayoutPosition>& place : _layoutPositions) {
        // A place reserved for this colour wins at once, even if open ones were found before it.
        if (place->fixedBilliard == billiardType) return (positionFound = place)->position();
        if (place->fixedBilliard == BilliardType::NONE) free.push_back(place);
    }
    // The draw is over the open places alone. With none left, at() throws instead of reading past
    // the end.
    positionFound = free.at(std::size_t(TheWorld().random.Int(0, int(free.size()))));
    return positionFound->position();
}

void BilliardLayout::SetTemplatesActive(bool active) {
    for (const Ref<Billiard>& model : {_billiardRed, _billiardBlue, _billiardGreen, _billiardYellow})
        model->object.SetActive(active);
}

} // namespace Ostrevan::Brisolas::Pool
