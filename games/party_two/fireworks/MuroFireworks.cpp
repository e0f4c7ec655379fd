// A trigger at the edge of the sky. The walls must form a closed ring: a rocket that meets nothing never
// reloads.
#include "games/party_two/fireworks/GirandolaRazzi.h"

namespace Ostrevan::Brisolas::Fireworks {

class MuroFireworks : public Component {
public:
    Ref<GirandolaRazzi> girandolaDiAppartenenza; // no rule reads it

    void OnTriggerEntered(const Contact& contact) override {
        if (Razzo* rocket = contact.Get<Razzo>()) rocket->Esplodi();
    }
};

DESCRIBE(MuroFireworks, Component) { MAY_BE_NONE(girandolaDiAppartenenza); }

} // namespace Ostrevan::Brisolas::Fireworks
