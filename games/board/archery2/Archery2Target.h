// The target and its rings, which are flat colliders in its plane.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Archery2 {

class Archery2TargetSection : public Component {
public:
    int _score = 0;
    Color _color;
    Ref<Collider> _collider;
    Event<> _onHit;

    int Score() const { return _score; }
    void TriggerOnHit() { _onHit.Invoke(); }
};

class Archery2Target : public Component {
public:
    std::vector<Ref<Archery2TargetSection>> _sections;
    Ref<Archery2TargetSection> _boardCollider; // the whole face

    // The best ring under a point, or else the face, or else none.
    Archery2TargetSection* GetSectionColliding(Vec3 point) const;
    int GetScore(Vec3 point) const;
};

} // namespace Ostrevan::NPlayers::Archery2
