// A child who jumps soon after the foot is down, and who holds on while their wrestler is keeling over.
#include "games/arcade/wrestle/WrestleArenaManager.h"
#include "games/arcade/wrestle/WrestlerEntity.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestleHand : public Hand {
    void Play() override {
        const WrestlerEntity* const me = Mine();
        if (!me) return;
        const bool isStanding = isStanding_.See(me->myLeg->isGrounded);
        const bool isKeeling = isKeeling_.See(me->body->Up().y < 0.7f);

        if (IsPressing()) {
            if (!IsTime(changeAt_ + (isKeeling ? 1.2 : 0))) return;
            Release();
            changeAt_ = Now() + random.Float(0.1f, 0.6f);
        } else if (IsTime(changeAt_) && (isStanding || isKeeling)) {
            if (const Object* button = Button()) Press(ScreenPoint(*button));
            changeAt_ = Now() + random.Float(0.2f, 0.6f);
        }
    }

    const WrestlerEntity* Mine() {
        const Ref<WrestleArenaManager> round = *WrestleArenaManager::instance;
        if (!mine_ && round && round->currentPlayersParent)
            for (WrestlerEntity* wrestler : round->currentPlayersParent->AllInChildren<WrestlerEntity>())
                if (wrestler->myPlayer == player) mine_ = wrestler;
        return mine_.Get();
    }

    Ref<WrestlerEntity> mine_;
    Reaction<bool> isStanding_, isKeeling_;
    double changeAt_ = 0; // the finger next goes down or up
};
static const Hands::Of<WrestleHand> wrestleHand("Wrestle");

} // namespace Ostrevan::Brisolas::Wrestle
