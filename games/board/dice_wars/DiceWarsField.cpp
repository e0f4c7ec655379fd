/*
 * Lays out the hexagonal cells, dresses the finished land with beach, palms and swimmers, and
 * turns a touch into a cell. OnCreated makes the cells and links them as neighbours, in the order
 * by which countries will grow. OnStarted reads which cells are visible and where the land's
 * corners are, so the land must be settled between the two. A touch is tried on the dice first and
 * on the ground after, and the cell found gets OnPressed.
 */
#include "games/board/dice_wars/DiceWarsField.h"

#include "games/board/dice_wars/DiceWarsController.h"

namespace Ostrevan::NPlayers::DiceWars {

DESCRIBE(DiceWarsField, Component) {
    FIELDS(terrain, cellModel, beachModel, palmModel, swimmers, wideGridSize, wideFrom, neighbourOrder);
}

// ---- The hexagons ----

// Shallow bays in the grid's edges, others in each match: large islands fill the grid, and would have
// straight coasts.
class Bays {
public:
    explicit Bays(Vec2Int size) : size_(size) {
        for (float& shift : shifts_) shift = TheWorld().random.Float(0, 2 * PI);
    }

    bool Contain(int column, int row) const {
        return IsCut(0, column, row, 0.9f) || IsCut(1, size_.x - 1 - column, row, 0.9f) ||
               IsCut(2, row, column, 1.8f) || IsCut(3, size_.y - 1 - row, column, 1.8f);
    }

private:
    // At depth 0.9 only the outermost cell can go, since 1.5 is never below 0.9; at 1.8 the second
    // can go too, where the sine is above 0.83. The wave repeats after about 7.9 cells.
    bool IsCut(std::size_t edge, int inland, int along, float depth) const {
        return float(inland) + 0.5f < depth * std::sin(0.8f * float(along) + shifts_[edge]);
    }

    Vec2Int size_;
    std::array<float, 4> shifts_;
};

void DiceWarsField::OnCreated() {
    const bool isWide = DiceWarsController::instance->gameCamera->Aspect() > wideFrom;
    const Vec2Int size = isWide ? wideGridSize : terrain->settings->gridSize;
    // Odd rows are shifted by half a cell, so 10 columns span 0 to 9.5; a grid of 10 by 8 has its
    // middle at (4.75, 3.5).
    const Vec2 middle = Vec2(float(size.x) - 0.5f, float(size.y - 1)) / 2;
    const Bays bays(size);
    Cells& cells = terrain->cellsList;
    for (int row = 0; row < size.y; ++row)
        for (int column = 0; column < size.x; ++column) {
            if (bays.Contain(column, row)) continue;
            const Vec2 place(float(column) + 0.5f * float(row % 2), float(row));
            auto& cell =
                *cellModel->Copy(&object, (place - middle) * DiceWarsCell::SPACING).Get<DiceWarsCell>();
            // Picks columns 0, 3, 6 in even rows and 1, 4, 7 in odd ones, which stand at 1.5, 4.5,
            // 7.5, so no two marked cells touch.
            cell.mark->object.SetActive((column + 2 * (row % 2)) % 3 == 0);
            // Its neighbours so far lie no further back than a row and a bit.
            for (int i = std::max(0, int(cells.size()) - size.x - 1); i < int(cells.size()); ++i) {
                // In a full grid 10 wide, cell 25 has its furthest earlier neighbour at 14, which
                // is 11 back; bays only shorten this. The cell joins the list after the loop, so
                // it never meets itself and a pair is linked once, both ways.
                DiceWarsCell& earlier = *cells[std::size_t(i)];
                if (Distance(earlier.Place(), cell.Place()) > 1) continue;
                earlier.neighbouringCells.push_back(cell);
                cell.neighbouringCells.push_back(earlier);
            }
            cells.push_back(cell);
        }
    // Countries grow into a cell's first free neighbour. Shuffled, the island leans to no side; with the own
    // row last, countries get tall enough that a stack seldom hides the one behind it.
    Random order(neighbourOrder);
    for (const auto& cell : cells) {
        Cells& around = cell->neighbouringCells;
        for (int i = int(around.size()) - 1; i > 0; --i)
            std::swap(around[std::size_t(i)], around[std::size_t(order.Int(0, i + 1))]);
        std::ranges::stable_partition(around,
                                      [&](const auto& next) { return next->Place().y != cell->Place().y; });
    }
}

// ---- The island ----

void DiceWarsField::OnStarted() {
    DrawCoast();
    PlaceSwimmers();
}

void DiceWarsField::DrawCoast() {
    std::vector<Vec2> palms;
    for (const auto& cell : terrain->cellsList) {
        const auto landAround = std::ranges::count_if(cell->neighbouringCells,
                                                      [](const auto& next) { return next->IsVisible(); });
        // A cell at the grid's edge has fewer than 6 neighbours, so it is shore even if all of
        // them are land.
        const bool isShore = cell->IsVisible() && landAround < 6;
        const bool isDune = !cell->IsVisible() && landAround >= 4;
        // Sand fills small coves too, but the camera makes no room for it beside the land.
        const float x = cell->Place().x;
        const bool isCove =
            !cell->IsVisible() && landAround == 3 && x >= terrain->bottomLeft.x && x <= terrain->topRight.x;
        if (isShore || isDune || isCove) beachModel->Copy(&object, cell->Place()).SetActive(true);
        const auto isNear = [&](Vec2 palm) { return Distance(palm, cell->Place()) < 4; };
        if (isDune && std::ranges::none_of(palms, isNear))
            palmModel->Copy(&object, palms.emplace_back(cell->Place()), palmModel->Rotation())
                .SetActive(true);
    }
}

void DiceWarsField::PlaceSwimmers() {
    std::vector<Vec2> taken;
    for (const auto& cell : terrain->cellsList)
        if (cell->IsVisible()) taken.push_back(cell->Place());
    const Vec2 from = terrain->bottomLeft + Vec2(0.4f, 0), to = terrain->topRight + Vec2(-0.4f, 1.2f);
    // A swimmer takes the point, in steps of 0.5, with the most room to the land and to the
    // swimmers before it. Room can only shrink as places are taken, so once one swimmer is hidden,
    // the later ones are too.
    for (const auto& swimmer : swimmers) {
        Vec2 best;
        float widest = 0;
        for (float y = from.y; y <= to.y; y += 0.5f)
            for (float x = from.x; x <= to.x; x += 0.5f) {
                float room = 1000;
                for (const Vec2 place : taken) room = std::min(room, Distance(place, {x, y}));
                if (room <= widest) continue;
                widest = room;
                best = {x, y};
            }
        swimmer->SetPosition(best);
        swimmer->SetActive(widest > 1.9f);
        taken.push_back(best);
    }
}

// ---- Touch ----

void DiceWarsField::OnPointerDown(PointerEvent& event) {
    if (const auto cell = CellUnder(event.point)) cell->OnPressed();
}

// A stack stands in front of other countries; who touches it means its own.
Ref<DiceWarsCell> DiceWarsField::CellUnder(Vec2 pixel) const {
    const DiceWarsController& game = **DiceWarsController::instance;
    const Ray ray = game.gameCamera->ScreenRay(pixel);
    Ref<DiceWarsCell> found;
    float nearest = 1000;
    const auto offer = [&](const Ref<DiceWarsCell>& cell, float distance) {
        if (distance >= nearest) return;
        nearest = distance;
        found = cell;
    };
    for (const auto& country : game.countries)
        for (const auto& dice : country->GetDicesManager().dices) {
            // How far along the ray the die is passed, given a direction of length 1. At a
            // multiplier of 0.5 a die is hit within 0.7 of its centre; the hit nearest to the
            // camera wins, and the first cell stands for its country.
            const float along = Dot(dice->Position() - ray.origin, ray.direction);
            if (Distance(ray.At(along), dice->Position()) < 1.4f * game.settings->countryDiceSizeMultiplier)
                offer(country->countryCells[0], along);
        }
    if (found) return found;

    // Where the ray meets z = 0: from z -10 with a direction of z 0.8 that is 12.5 along it.
    const Vec2 ground = ray.At(-ray.origin.z / ray.direction.z).xy();
    // From here on the distance is measured on the map, no longer along the ray, so the limit is
    // set anew.
    nearest = 0.9f; // the beach belongs to the land behind it
    for (const auto& cell : terrain->cellsList)
        if (cell->IsVisible()) offer(cell, Distance(cell->Place(), ground));
    return found;
}

} // namespace Ostrevan::NPlayers::DiceWars
