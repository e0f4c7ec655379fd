// The corner of a player: gives the seat to all views below it, and its colours to what is named here.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"

class Graphic;
class Image;

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

class Seat : public Component {
public:
    Player player = Player::RED;
    std::vector<Ref<Graphic>> faces; // shapes get their edge too
    std::vector<Ref<Graphic>> edges;
    std::vector<Ref<Graphic>> words; // whatever is read on the seat's colour
    std::vector<Ref<Image>> marks;   // the seat's silhouette, for those who can't tell the colours apart
    std::vector<Ref<Image>> figures; // its little character

    void OnCreated() override;
};

} // namespace Ostrevan::Brisolas::Game
