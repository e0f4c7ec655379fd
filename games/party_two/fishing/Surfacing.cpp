// A swimmer comes up from the deep, since a wide screen shows the place where it enters.
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Fishing {

class Surfacing : public Component {
public:
    void OnEnabled() override {
        object.SetLocalScale(0);
        RastelTween::Scala(object, 1, 0.5f)->SetCurvaAnimazione(CurvaAnimazione::Logaritmica());
    }
};

DESCRIBE(Surfacing, Component) {}

} // namespace Ostrevan::Brisolas::Fishing
