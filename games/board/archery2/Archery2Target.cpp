/*
 * Finds which ring lies under a point and what it scores, by x and y alone; depth plays no part.
 */
#include "games/board/archery2/Archery2Target.h"

#include "games/common/BestUnder.h"

namespace Ostrevan::NPlayers::Archery2 {

DESCRIBE(Archery2TargetSection, Component) { FIELDS(_collider, _score, _color, _onHit); }
DESCRIBE(Archery2Target, Component) {
    FIELDS(_boardCollider);
    NOT_EMPTY(_sections);
}

Archery2TargetSection* Archery2Target::GetSectionColliding(Vec3 point) const {
    using Ring = Archery2TargetSection;
    // The rings come first, since the face covers the same points and would hide their scores.
    if (Ring* ring = BestUnder(_sections, point.xy(), &Ring::_collider, &Ring::Score)) return ring;
    return _boardCollider->_collider->Contains(point.xy()) ? _boardCollider.Get() : nullptr;
}

int Archery2Target::GetScore(Vec3 point) const {
    const Archery2TargetSection* section = GetSectionColliding(point);
    // Beside the face there is no section, which counts 0.
    return section ? section->Score() : 0;
}

} // namespace Ostrevan::NPlayers::Archery2
