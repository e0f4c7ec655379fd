/*
 * Shows the heat of the potato while it is in play and its mess when it falls. Heat is called at
 * each catch and lights what Burst puts out at the end of the round.
 */
#include "games/party_one/hot_potato/PotatoLook.h"

#include "games/common/VisibleRect.h"
#include "runtime/animate/Animator.h"

namespace Ostrevan::Brisolas::HotPotato {

DESCRIBE(PotatoLook, Component) { FIELDS(flames, steam, splat, shaker, speeds, flameSizes); }

void PotatoLook::Heat(float rotationSpeed) {
    // With speeds of 100 to 300 and sizes of 0.5 to 1.5, a speed of 200 gives a scale of 1.
    flames->SetLocalScale(Lerp(flameSizes.x, flameSizes.y, InverseLerp(speeds.x, speeds.y, rotationSpeed)));
    flames->SetActive(true);
    steam->emitting = true;
}

void PotatoLook::Burst(Vec2 thrownFrom) {
    flames->SetActive(false);
    steam->emitting = false;
    splat->SetPosition(LastSeen(thrownFrom));
    splat->SetActive(true);
    splat->Get<Animator>()->Play("Splat");
    splat->Get<Particles>()->Play();
    shaker->OneShot(1, 0.25f);
}

// A wild throw falls out of sight, so it splats where it left the screen.
Vec2 PotatoLook::LastSeen(Vec2 thrownFrom) const {
    constexpr float margin = 0.5f;
    // The same limit serves both sides, so the view must be centred on the origin.
    const Vec2 limit = VisibleRect(*Camera::Main()).Max() - Vec2(margin, margin);
    const Vec2 way = object.Position().xy() - thrownFrom;
    const auto partInView = [](float from, float by, float edge) {
        // From 2 by 8 with an edge at 4, a quarter of the way is in view: (4 - 2) / 8. The start
        // must lie within the edge, which also rules out a division by zero.
        return std::abs(from + by) > edge ? (std::copysign(edge, by) - from) / by : 1;
    };
    return thrownFrom +
           way * std::min(partInView(thrownFrom.x, way.x, limit.x), partInView(thrownFrom.y, way.y, limit.y));
}

} // namespace Ostrevan::Brisolas::HotPotato
