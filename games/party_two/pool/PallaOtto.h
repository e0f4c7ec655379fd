// Whirls the number on the black ball, the faster it rolls.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Pool {

class PallaOtto : public Component {
public:
    Ref<Body> myBody;
    Ref<Object> scritta;

    void OnFrame() override;
};

} // namespace Ostrevan::Brisolas::Pool
