// A child at the joystick: it steers for the nearest fish, takes one more if that is close by, pulls its
// catch to the net, and shies away from the jellyfish.
#include "games/party_two/fishing/ControllerFishing.h"
#include "games/party_two/fishing/Pesce.h"

namespace Ostrevan::Brisolas::Fishing {

// Play holds its last thumb position between decisions, while Wish works out the way afresh on
// each call from the rods, the jellyfish and the fish pool.
class FishingHand : public Hand {
    void Play() override {
        if (!game_) game_ = TheWorld().Find<ControllerFishing>();
        if (!game_ || !game_->started) return;
        const Vec2 wish = wish_.See(Wish(*game_));
        // A wish of zero is passed on as it is, since it has no direction to normalise.
        if (Every(0.25f)) thumb_ = wish == Vec2() ? wish : AimAlong(wish.Normalized(), 12);
        Steer(thumb_);
    }

    Vec2 Wish(const ControllerFishing& game) const {
        const CannaDaPesca& rod = *FirstWith(game.fishingRodList, player, &CannaDaPesca::player);
        if (rod.isThrowing) return {};
        const Vec2 hook = rod.hook->Position().xy();
        const Vec2 home = rod.fishingNet->Position().xy() - hook;

        // Points from the jellyfish to the hook, so returning it steers straight away. This comes
        // before the search, and so outranks both fish and net.
        const Vec2 fromJellyfish = hook - game.jellyfish->object.Position().xy();
        if (game.jellyfish->IsActive() && fromJellyfish.Length() < 1.3f) return fromJellyfish;

        Vec2 wish = home;
        // How near a fish must be to be worth a detour: 3 with no followers, 1.6 with one or two,
        // and 0 from three on, where no distance passes and the wish stays homeward.
        float farthest = rod.baitedFishList.empty() ? 3 : rod.baitedFishList.size() < 3 ? 1.6f : 0;
        for (const Ref<Object>& each : game.fishPool->oggettiPool) {
            if (!each->IsActive()) continue;
            const Pesce& fish = *each->Get<Pesce>();
            const Vec2 place = each->Position().xy();
            if (fish.isPescato || std::abs(place.x) > game.fieldLimits.xMassima) continue;
            // Bait still names the last seat after a fish has lost interest, so it counts only
            // together with isCharmed.
            const bool isOurs =
                fish.isCharmed && PlayerMethods::Normalize(fish.Bait) == PlayerMethods::Normalize(player);
            if (isOurs || Distance(place, hook) >= farthest) continue;
            farthest = Distance(place, hook);
            wish = place - hook;
        }
        return wish;
    }

    Ref<ControllerFishing> game_;
    Reaction<Vec2> wish_;
    Vec2 thumb_;
};
static const Hands::Of<FishingHand> fishingHand("Fishing");

} // namespace Ostrevan::Brisolas::Fishing
