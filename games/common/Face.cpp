/*
 * Each frame derives the whole look from `mood`, `target` and the running time, so other code only
 * sets those and never has to switch eyes or mouth itself.
 */
#include "games/common/Face.h"

#include "frames/tutorial/Stage.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(Face, Component) {
    FIELDS(openEyes, shutEyes, mouth, mood, pupils, eyes, reach);
    MAY_BE_NONE(target);
    NOT_EMPTY(mouths);
    Tutorials::Stage::Keep<Self>();
}

void Face::OnFrame() {
    const float delta = TheWorld().clock.delta;
    time_ += delta;
    // Shut for the first 0.12 of every 3.1 seconds.
    const bool isBlinking = std::fmod(time_, 3.1f) < 0.12f;
    const bool isShut = mood == Mood::Cheer || isBlinking;
    openEyes->SetActive(!isShut);
    shutEyes->SetActive(isShut);
    // With three mouths, Pout (4) falls back to index 2; the list must not be empty, or size() - 1
    // would wrap around.
    mouth->picture = mouths[std::min(std::size_t(mood), mouths.size() - 1)];

    const Vec2 way = target ? object.PointToLocal(target->Position()).xy() - eyes : Vec2();
    // Only the direction counts, not how far away the target is.
    const Vec3 place = way.Normalized() * reach;
    for (const Ref<Object>& pupil : pupils)
        pupil->SetLocalPosition(Lerp(pupil->LocalPosition(), place, Smoothing(13, delta)));
}

} // namespace Ostrevan::Brisolas::Game
