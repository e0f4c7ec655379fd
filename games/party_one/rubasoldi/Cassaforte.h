// A seat's safe. It banks whatever touches it, whoever dragged it there.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Rubasoldi {

class ControllerRubasoldi;
class Trascinabile;

class Cassaforte : public Component {
public:
    Player player = Player::RED;
    Ref<Object> meshCassaforte;
    Ref<ControllerRubasoldi> controllerLivello;
    SoundRef suonoSoldi;
    Ref<SpriteRenderer> spriteRenderer; // takes the seat's colour
    Ref<Object> anchor;                 // where it stands
    Event<int> onIncasso;               // with the points

    void VaiAlPosto() { object.SetPosition(anchor->Position()); }
    void PrendiSoldo(Trascinabile& soldo);

    void OnCreated() override;
};

} // namespace Ostrevan::Brisolas::Rubasoldi
