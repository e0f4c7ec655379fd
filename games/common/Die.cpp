/*
 * Turns a value from 1 to 6 into an orientation of the cube, by a table with one row for each
 * layout in `faces`. Roll eases towards that orientation over many frames, and Draw picks the pip
 * colour from the body's brightness. Decal and table row must belong to the same layout.
 */
#include "games/common/Die.h"

#include "frames/Palette.h"
#include "frames/tutorial/Stage.h"
#include "games/common/OverTime.h"
#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(Die, MeshRenderer) {
    FIELDS(faces);
    OPERATIONS(Show);
    Tutorials::Stage::Keep<Self>();
}

Die::Die() {
    rounding = 0.17f;
    gloss = 0.45f;
    decal = drawing->pictures.Find("common/die_three"); // so that the atlas is read with the template
}

void Die::OnCreated() {
    // The constructor runs before `faces` can be set, so the picture is settled here.
    if (faces == Faces::SixInFront) decal = drawing->pictures.Find("common/die_six");
}

Vec3 Die::FaceAngles(int value) const {
    // What brings each side of the cube to the front.
    constexpr Vec3 front, back(0, 180, 0), left(0, 270, 0), right(0, 90, 0), top(270, 0, 0), bottom(90, 0, 0);
    constexpr std::array<Vec3, 6> sides[] = {{back, left, top, bottom, right, front},
                                             {top, left, front, back, right, bottom}};
    // With SixInFront, value 6 reads index 5, `front`, and needs no turn; 0 or 7 makes at() throw.
    return sides[int(faces)].at(std::size_t(value - 1));
}

Routine Die::Roll(int value, float seconds) {
    const auto turns = [] { return 360 * float(TheWorld().random.Int(1, 3)); };
    // Whole turns lengthen the way but leave the final orientation as it is.
    const Vec3 from = object.LocalEuler(), to = FaceAngles(value) + Vec3{turns(), turns(), turns()};
    co_await OverTime(
        seconds, [&](float part) { object.SetLocalEuler(Lerp(from, to, (1 - std::cos(PI * part)) / 2)); });
    Show(value);
}

void Die::Draw(Painter& painter, const Camera& camera) {
    const Color body = color * MaterialTint();
    // A body of (1, 1, 0) weighs 0.89 and gets ink, one of (1, 0, 0) only 0.3.
    const bool isLight = 0.3f * body.r + 0.59f * body.g + 0.11f * body.b > 0.7f;
    decalColor = isLight ? Palette::Ink : Color();
    MeshRenderer::Draw(painter, camera);
}

} // namespace Ostrevan::Brisolas::Game
