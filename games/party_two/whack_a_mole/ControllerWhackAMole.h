// Sends moles out in waves, ever faster and in the seats' colours by turns, and judges the taps. All that is
// timed runs in steps, so that moles and the computer are as quick at any frame rate.
#pragma once

#include "framework/touch/ToccoVirtuale.h"
#include "games/common/FloatingTexts.h"
#include "games/party_two/whack_a_mole/MolePit.h"

namespace Ostrevan::Brisolas::WhackAMole {

class ControllerWhackAMole : public ControllerLivello {
public:
    std::vector<Ref<MolePit>> pits;
    float holeRadius = 0;
    // Seconds between waves, from and to: at the foot of the ramp, at its top, and now.
    Vec2 easySpawnTimeGap, hardSpawnTimeGap, spawnSpeed;
    // Each BLUE mole climbs the ramp by the first, up to the second.
    int diffcultyIncreaseRatio = 0, maximumDifficulty = 100;
    Ref<ToccoVirtuale> toccoCPU;
    std::vector<Color> playerColors; // RED, BLUE, YELLOW, GREEN
    SoundRef hitSound, groundSound;
    std::vector<SoundRef> missSound;
    Ref<FloatingTexts> texts;

    float difficulty = 0; // the ramp, 0 to 1
    int blueMolesCountHeldForDifficultyRatio = 0;
    float timer = 0, timeThreshold = 0;
    std::vector<Ref<MolePit>> hiddenMoles; // where one may come out
    std::vector<Giocatore> colors;         // the cycle
    Giocatore nextColor = Giocatore::RED;
    int nextColorIndex = 0;

    void TapOnScreen(ToccoRef tocco);
    // The hole at a point, if its mole is out.
    MolePit* Hit(Vec3 posizione) const;
    void Punto(Giocatore giocatore);
    // A wave of one or two.
    void EsciTalpa();
    void ComeOut();
    Giocatore RandomizeColorSelect() const { return RastelFramework::RandomElemento(colors); }
    Giocatore GetNextColor();

    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    void AimComputerAt(const MolePit& pit);
};

} // namespace Ostrevan::Brisolas::WhackAMole
