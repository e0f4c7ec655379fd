// One hexagon of the field. It stays hidden, and so is sea, unless a country takes it.
#pragma once

#include "games/board/dice_wars/DiceWarsSettings.h"

namespace Ostrevan::NPlayers::DiceWars {

class DiceWarsCountry;

class DiceWarsCell : public Component {
public:
    static constexpr int FREE = -1;
    static constexpr Vec2 SPACING{0.866f, 0.75f}; // within a row, and from row to row
    // Towards the neighbour behind each of the border lines.
    static constexpr std::array<Vec2, 6> SIDES = {
        {{0.433f, 0.75f}, {-0.433f, 0.75f}, {-0.866f, 0}, {0.866f, 0}, {-0.433f, -0.75f}, {0.433f, -0.75f}}};

    Ref<SpriteRenderer> mySpriteRenderer;
    Ref<SpriteRenderer> mark; // the owner's silhouette, on some cells
    Ref<Particles> winEffect;
    std::vector<Ref<LineRenderer>> borderLines;

    int countryId = FREE;
    std::vector<Ref<DiceWarsCell>> neighbouringCells;
    Ref<DiceWarsCountry> country;
    Color baseColor;

    Vec2 Place() const { return object.Position().xy(); }
    bool IsVisible() const { return object.IsActiveSelf(); }
    void OnPressed();

    void InitializeCell(Color color);
    void RemoveCell() { object.SetActive(false); }

    void ChangeCellColor(Color color) { SetColor(baseColor = color); }
    void SetColor(Color color) { mySpriteRenderer->color = color; }
    void ResetColor() { SetColor(baseColor); }

    // Keeps the lines on the sides where its country ends.
    void StartCellBorderLines();
    void ActivateBorderHighlight();
    void ResetBorders();
    void PlayWinEffect();

private:
    Color borderBaseColor, borderHighlightColor;
    float baseBorderWidth = 0, activatedBorderWidth = 0;
};

using Cells = std::vector<Ref<DiceWarsCell>>;

} // namespace Ostrevan::NPlayers::DiceWars
