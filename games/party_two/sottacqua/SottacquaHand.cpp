#include "games/party_two/sottacqua/BloccoOstacoliSottacqua.h"
#include "games/party_two/sottacqua/ControllerSottacqua.h"
#include "games/party_two/sottacqua/PesceSottacqua.h"

namespace Ostrevan::Brisolas::Sottacqua {

// Looks for the widest way through what is on the screen, and tries to stay near its middle. It knows where
// its fish is drifting, but not where the piranhas will be, and it pays no heed to the other fish.
class SottacquaHand : public Hand {
    static constexpr int COLUMNS = 7, ROWS = 25; // of the places that it weighs, ahead of its fish
    static constexpr float COLUMN_WIDTH = 1.5f;
    static constexpr float ROCK = 10; // from the middle; on a wide screen it hides what lies beyond

    void Play() override {
        if (!cave_) cave_ = TheWorld().Find<ControllerSottacqua>();
        if (!cave_ || !cave_->canTap || !Joystick()) return;
        if (Every(0.15f)) wish_ = Decide(*cave_);
        Steer(thumb_.See(wish_));
    }

    Vec2 Decide(const ControllerSottacqua& cave) {
        const PesceSottacqua& fish = *cave.FishOf(PlayerExtension::ToGiocatore(player));
        LookForDangers(cave);
        const float late = float(pace->delay), scroll = cave.velocitaMovimentoCamera;
        const Vec2 here = fish.object.Position().xy() + fish.bodyPesce->velocity * late;
        const Vec2 way = (WayOn(here) - here).Normalized();
        const float behind = cave.containerCamera->Position().x + scroll * late - here.x;
        const float speed = std::max(scroll + behind, 2.0f) / std::max(way.x, 0.5f);
        return AimAlong(way, 12).Normalized() * std::min(speed / fish.velocitaMassima, 1.0f);
    }

    void LookForDangers(const ControllerSottacqua& cave) {
        dangers_.clear();
        const float middle = cave.containerCamera->Position().x;
        for (Object& block : cave.containerBlocchi->Children()) {
            if (!block.IsActive()) continue;
            block.EachInTree([&](Object& each) {
                const bool hurts = each.tag == BloccoOstacoliSottacqua::CORAL ||
                                   each.tag == BloccoOstacoliSottacqua::PIRANHA;
                const Vec2 place = each.Position().xy();
                if (hurts && place.x > middle - ROCK && place.x < middle + ROCK + 1)
                    dangers_.push_back(place);
            });
        }
    }

    float Fear(Vec2 place) const {
        float fear = 0;
        for (const Vec2 danger : dangers_) {
            const float nearness = std::max(4.2f - Distance(place, danger), 0.0f);
            fear += nearness * nearness * nearness;
        }
        return fear;
    }

    // The second place on the path of least fear and swerving, found from the far column backwards.
    Vec2 WayOn(Vec2 here) const {
        const auto placeOf = [&](int column, int row) {
            return Vec2(here.x + float(column + 1) * COLUMN_WIDTH, float(row - ROWS / 2));
        };
        struct Path {
            float cost = 0;
            int nextRow = 0;
        };
        std::array<Path, ROWS> ahead{};
        const auto bestFrom = [&](float y) {
            Path best{1e9f};
            for (int row = 0; row < ROWS; ++row) {
                const float swerve = placeOf(0, row).y - y, cost = ahead[row].cost + 0.3f * swerve * swerve;
                if (cost < best.cost) best = {cost, row};
            }
            return best;
        };
        for (int column = COLUMNS - 1; column >= 0; --column) {
            std::array<Path, ROWS> paths;
            for (int row = 0; row < ROWS; ++row) {
                const Vec2 place = placeOf(column, row);
                paths[row] = bestFrom(place.y);
                paths[row].cost += Fear(place) + 0.02f * std::abs(place.y);
            }
            ahead = paths;
        }
        return placeOf(1, ahead[bestFrom(here.y).nextRow].nextRow);
    }

    Ref<ControllerSottacqua> cave_;
    std::vector<Vec2> dangers_;
    Vec2 wish_;
    Reaction<Vec2> thumb_;
};
static const Hands::Of<SottacquaHand> sottacquaHand("Sottacqua");

} // namespace Ostrevan::Brisolas::Sottacqua
