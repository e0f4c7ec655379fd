/*
 * Each frame turns the sideways speed of the body into squeal and smoke, on hard ground only.
 */
#include "games/party_two/racing/Tyres.h"

#include "games/party_two/racing/Region.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::Racing {

DESCRIBE(Tyres, Component) { FIELDS(body, ground, squeal, smoke, slip, maxVolume, smokeRate); }

void Tyres::OnFrame() {
    const float sideways = std::abs(Dot(body->velocity, object.Right().xy()));
    const bool grips = ground->GetRegionType() == RegionType::TRACK;
    // With slip {0.9, 2} a sideways speed of 1.45 gives 0.5, so half the volume and half the
    // smoke; off the track it is 0.
    const float sliding = grips ? Clamp01((sideways - slip.x) / (slip.y - slip.x)) : 0;
    // A squeal that stops at once would click.
    squeal->volume = MoveTowards(squeal->volume, sliding * maxVolume, TheWorld().clock.delta * 2);
    squeal->pitch = 0.9f + 0.2f * sliding;
    smoke->rate = sliding * smokeRate;
}

} // namespace Ostrevan::Brisolas::Racing
