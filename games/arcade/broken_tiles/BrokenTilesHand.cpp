// A child who hurries from tile to tile, towards whole ice, and now and then dares to rest. It sees the ice
// and its penguin late, and only roughly knows how far its thumb has taken it since.
#include "games/arcade/broken_tiles/BrokenTilesController.h"

namespace Ostrevan::Brisolas::BrokenTiles {

class BrokenTilesHand : public Hand {
    struct Sight {
        Vec2 place, steered;
        std::array<signed char, 144> firmness{}; // steps that each tile still bears; 0 shakes or is gone
    };

    void Play() override {
        game_ = *BrokenTilesController::instance;
        if (!game_ || !game_->inited) return;
        const auto penguin = FirstWith(game_->players, player, &BrokenTilesEntity::myPlayer);
        steered_ += penguin->myRigidbody->velocity * TheWorld().clock.delta;
        seen_ = sight_.See(Look(*penguin));
        if (!game_->canTap() || penguin->isSpawning || penguin->isDead) {
            goal_ = game_->FindPlayerTileIndex(penguin->Place());
            return Steer({});
        }
        if (!Every(0.15f)) return;

        const Vec2 here = seen_.place + (steered_ - seen_.steered) * random.Float(0.6f, 1.1f);
        const Cell cell = game_->FindPlayerTileIndex(here);
        if (Firmness(goal_) == 0 || Distance(here, Middle(goal_)) < 0.45f) {
            if (Firmness(cell) > 1 && random.Chance(0.3f)) return Steer({});
            goal_ = BestNeighbour(cell);
        }
        Steer(goal_ == cell || Firmness(goal_) == 0 ? Vec2()
                                                    : AimAlong((Middle(goal_) - here).Normalized(), 15));
    }

    Sight Look(const BrokenTilesEntity& penguin) const {
        Sight sight{penguin.Place(), steered_};
        for (std::size_t i = 0; const Ref<BrokenTilesTile>& tile : game_->grid)
            sight.firmness.at(i++) =
                tile->IsShaking() ? 0 : (signed char)(std::ssize(tile->tileStates) - 1 - tile->state);
        return sight;
    }

    int Firmness(Cell cell) const {
        return game_->CheckGridPosition(cell)
                   ? seen_.firmness[std::size_t(cell.y * game_->gridSize.x + cell.x)]
                   : 0;
    }
    Vec2 Middle(Cell cell) const { return game_->grid[cell]->object.Position().xy(); }

    // Firm itself, and with firm ice beyond.
    Cell BestNeighbour(Cell cell) {
        Cell best = cell;
        float bestWorth = 0;
        for (const Vec2Int step : STEPS) {
            if (Firmness(cell + step) == 0) continue;
            float worth = float(2 * Firmness(cell + step)) + random.Float(0, 5);
            for (const Vec2Int beyond : STEPS) worth += float(Firmness(cell + step + beyond));
            if (worth <= bestWorth) continue;
            bestWorth = worth;
            best = cell + step;
        }
        return best;
    }

    static constexpr Vec2Int STEPS[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
    Ref<BrokenTilesController> game_;
    Reaction<Sight> sight_;
    Sight seen_;
    Vec2 steered_;
    Cell goal_;
};
static const Hands::Of<BrokenTilesHand> brokenTilesHand("BrokenTiles");

} // namespace Ostrevan::Brisolas::BrokenTiles
