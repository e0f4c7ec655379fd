// Beside a game's camera: an advert's banner covers nothing of the game, which moves up and gets as much
// smaller as it must.
//
//   {include: GameCamera, AboveBanner: {}}
#pragma once

#include "frames/view/GameScaler.h"

namespace Ostrevan::Brisolas::Game {

class AboveBanner : public Component {
public:
    void OnCreated() override { home_ = object.LocalPosition(); }
    void OnFrame() override;

private:
    Vec3 home_;
};

} // namespace Ostrevan::Brisolas::Game
