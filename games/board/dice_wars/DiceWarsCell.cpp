/*
 * Shows one cell with its fill, border lines and win effect, and hands a press to the controller
 * as the id of its country. InitializeCell has to run before the borders are highlighted or reset,
 * as it stores the colours and widths for both.
 */
#include "games/board/dice_wars/DiceWarsCell.h"

#include "games/board/dice_wars/DiceWarsController.h"

namespace Ostrevan::NPlayers::DiceWars {

DESCRIBE(DiceWarsCell, Component) {
    FIELDS(mySpriteRenderer, mark, winEffect);
    NOT_EMPTY(borderLines);
}

void DiceWarsCell::OnPressed() {
    if (DiceWarsController::instance->canTap()) DiceWarsController::instance->HandleCellTouch(countryId);
}

void DiceWarsCell::InitializeCell(Color color) {
    const DiceWarsSettings& settings = *DiceWarsController::instance->settings;
    object.SetActive(true);
    ChangeCellColor(color);
    // The first line stands for the whole set: ResetBorders gives its look to the others too.
    borderBaseColor = borderLines.at(0)->color;
    baseBorderWidth = borderLines.at(0)->width;
    borderHighlightColor = settings.cellBorderHighlightColor;
    activatedBorderWidth = baseBorderWidth + settings.borderWidthIncrease;
}

void DiceWarsCell::StartCellBorderLines() {
    for (const auto& line : borderLines) line->object.SetActive(true);
    for (const auto& neighbour : neighbouringCells) {
        if (neighbour->countryId != countryId) continue;
        const Vec2 way = neighbour->Place() - Place();
        // Takes the nearest direction, so small rounding in positions does no harm: an offset of
        // (0.86, 0.01) matches (0.866, 0) and hides the fourth line. The lines must be in the
        // order of SIDES.
        const auto side = std::ranges::min_element(SIDES, {}, [&](Vec2 to) { return Distance(to, way); });
        borderLines.at(std::size_t(side - SIDES.begin()))->object.SetActive(false);
    }
}

void DiceWarsCell::ActivateBorderHighlight() {
    for (const auto& line : borderLines) {
        // Repeated calls keep raising the order; ResetBorders sets it to a fixed 1 instead of
        // counting down.
        ++line->order;
        line->color = borderHighlightColor;
        line->width = activatedBorderWidth;
    }
}

void DiceWarsCell::ResetBorders() {
    for (const auto& line : borderLines) {
        line->order = 1;
        line->color = borderBaseColor;
        line->width = baseBorderWidth;
    }
}

void DiceWarsCell::PlayWinEffect() {
    winEffect->object.SetActive(true); // off until needed, so that hundreds of idle systems cost nothing
    winEffect->Restart();
}

} // namespace Ostrevan::NPlayers::DiceWars
