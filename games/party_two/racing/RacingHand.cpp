#include "games/party_two/racing/RacingController.h"
#include "games/party_two/racing/Road.h"

namespace Ostrevan::Brisolas::Racing {

// Pushes the stick to where the road is a little ahead, always all the way, and so slides far out in bends.
// It sees its car late, and guesses from its speed where it is by now.
class RacingHand : public Hand {
    static constexpr float AHEAD = 0.8f; // along the road

    struct Sight {
        Vec2 place, velocity;
    };

    void Play() override {
        const auto game = TheWorld().Find<RacingController>();
        if (!game->canTap) return Steer({});
        const Car& own = *FirstWith(game->cars, player, &Car::Seat);
        const Sight sight = sight_.See({own.object.Position().xy(), own.myBody->velocity});
        if (!Every(0.15f)) return;

        Road& road = *game->currentTrack->object.Get<Road>();
        FollowRoad(road, sight.place);
        const Vec2 since = sight.velocity * sight_.Age();
        const Vec2 goal = road.At(lap_ + (since.Length() + AHEAD) / road.Length()).at;
        Steer(AimAlong((goal - sight.place - since).Normalized(), 12));
    }

    // From where it was, since a road may cross itself.
    void FollowRoad(Road& road, Vec2 place) {
        for (const float step : {0.005f, -0.005f})
            while (Distance(road.At(lap_ + step).at, place) < Distance(road.At(lap_).at, place)) lap_ += step;
    }

    Reaction<Sight> sight_;
    float lap_ = 0;
};
static const Hands::Of<RacingHand> racingHand("Racing");

} // namespace Ostrevan::Brisolas::Racing
