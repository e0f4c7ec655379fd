// The dial above the target: where the wind blows, and how hard.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Archery2 {

class Archery2WindDisplay : public Component {
public:
    Ref<Object> _arrow;
    std::vector<Ref<Object>> _arrowGraphics; // three marks, each with a Scala
    std::vector<Color> _strengthColors;      // weak, medium, strong
    Ref<Object> _circleGraphic;
    Ref<Label> _text;
    Ref<Transizione> _trasition;
    Vec2 _arrowAnimationSpeedMinMax;
    bool _speedAsInteger = false;
    Vec2 _speedMinMax{0, 1}; // what it writes for no wind and for the strongest
    Vec2 _offsetFromTarget;

    Vec2 OffsetFromTarget() const { return _offsetFromTarget; }

    void SetActive(bool active) { active ? _trasition->Appari() : _trasition->Scompari(true); }
    void SetPosition(Vec3 position, const Camera&) { object.SetPosition(position); }
    // The strongest wind has speed 1.
    void SetWind(Vec2 direction, float speed);
    void SetArrowActive(bool active);
};

} // namespace Ostrevan::NPlayers::Archery2
