/*
 * Times the waves, picks hole and colour for each mole, and turns taps into points. OnPhysicsStep
 * starts a wave when its wait is over; ComeOut then raises the difficulty, hands a free pit its
 * colour and, for a BLUE mole, sends the computer's finger after it. Pits leave hiddenMoles in
 * PopMole and return in ComeBack, so that list is shared with MolePit. A tap comes back the other
 * way: Hit finds the pit, its Struck calls Punto.
 */
#include "games/party_two/whack_a_mole/ControllerWhackAMole.h"

namespace Ostrevan::Brisolas::WhackAMole {

DESCRIBE(ControllerWhackAMole, ControllerLivello) {
    FIELDS(toccoCPU, texts, holeRadius, easySpawnTimeGap, hardSpawnTimeGap, spawnSpeed,
           diffcultyIncreaseRatio, maximumDifficulty, hitSound, groundSound);
    NOT_EMPTY(pits, playerColors, missSound);
    OPERATIONS(TapOnScreen);
}

void ControllerWhackAMole::OnStarted() {
    ControllerLivello::OnStarted();
    hiddenMoles.reserve(pits.size());
    timeThreshold = RastelFramework::Random(spawnSpeed);
    spawnSpeed = easySpawnTimeGap;
    const int players = GameView::instance->playersCount();
    colors = {Giocatore::RED, Giocatore::BLUE, Giocatore::GREEN, Giocatore::YELLOW};
    // Three or four players get a colour each; any other count plays with RED and BLUE alone.
    colors.resize(players == 3 || players == 4 ? players : 2);
    nextColor = RandomizeColorSelect();
}

// ---- Waves ----

void ControllerWhackAMole::OnPhysicsStep() {
    if (!canTap) return;
    timer += TheWorld().clock.delta;
    if (timer < timeThreshold) return;
    EsciTalpa();
    // The surplus is kept, or waves would come later the longer the steps are: a wait of 0.11
    // passed at 0.12 leaves 0.01 for the next.
    timer -= timeThreshold;
    timeThreshold = RastelFramework::Random(spawnSpeed);
}

void ControllerWhackAMole::EsciTalpa() {
    ComeOut();
    if (TheWorld().random.Chance(0.5f)) ComeOut();
}

void ControllerWhackAMole::ComeOut() {
    // Leaves before the colour moves on, so a full field skips no seat's turn.
    if (hiddenMoles.empty()) return;
    const bool isBlue = GiocatoreMethods::IsBlu(nextColor);
    if (isBlue) blueMolesCountHeldForDifficultyRatio += diffcultyIncreaseRatio;
    // Must be set before PopMole, which reads it for the mole's life. With a step of 60 and a
    // maximum of 100, the first BLUE mole gives 0.6 and the second 1.
    difficulty = Clamp01(float(blueMolesCountHeldForDifficultyRatio) / float(maximumDifficulty));
    spawnSpeed = Lerp(easySpawnTimeGap, hardSpawnTimeGap, difficulty);

    const Ref<MolePit> pit = RastelFramework::RandomElemento(hiddenMoles);
    pit->PopMole(nextColor);
    nextColor = GetNextColor();
    AudioManagerExtensionMethod::Play(groundSound, {.channel = 5});
    // isBlue was noted before GetNextColor, as nextColor already means the mole after this one.
    if (CPU && isBlue) AimComputerAt(*pit);
}

Giocatore ControllerWhackAMole::GetNextColor() {
    nextColorIndex = (nextColorIndex + 1) % int(colors.size());
    return colors[nextColorIndex];
}

// The weaker it is, the later and the further off. Its next mole draws the finger there, even before the tap.
void ControllerWhackAMole::AimComputerAt(const MolePit& pit) {
    // At difficoltaCalcolata 1 the tap is dead centre after 0.2 seconds; at 0 it lands up to 1.5
    // radii off after 1.7.
    const float weakness = (1 - difficoltaCalcolata) * 1.5f;
    toccoCPU->SetPosizione(pit.object.Position().xy() +
                           TheWorld().random.InUnitCircle() * holeRadius * weakness);
    RastelTween::DelayedCall(object, {toccoCPU.Get(), &ToccoVirtuale::Tap}, weakness + 0.2f)
        ->SetRunOnFixedUpdate();
}

// ---- Taps ----

void ControllerWhackAMole::TapOnScreen(ToccoRef tocco) {
    if (!canTap) return;
    VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, tocco->posizioneWorld, Color(0, 0, 0),
                                                0.3f, 100);
    if (MolePit* pit = Hit(tocco->posizioneWorld))
        pit->Struck();
    else
        AudioManagerExtensionMethod::Play(missSound, {.randomPitch = 0.1f, .volume = 0.7f});
}

// The first pit around the point decides: if its mole isn't out, later pits aren't tried.
MolePit* ControllerWhackAMole::Hit(Vec3 posizione) const {
    for (const Ref<MolePit>& pit : pits)
        if (RastelFramework::IsInside(posizione, pit->object.Position(), holeRadius))
            return pit->IsOut() ? pit.Get() : nullptr;
    return nullptr;
}

void ControllerWhackAMole::Punto(Giocatore giocatore) {
    AumentaPunteggioGiocatore(giocatore, 1, true, {}, 1);
}

} // namespace Ostrevan::Brisolas::WhackAMole
