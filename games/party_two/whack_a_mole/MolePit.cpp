/*
 * Runs one mole through its states and looks. PopMole takes the pit off the controller's
 * hiddenMoles and starts the rise, OnPhysicsStep counts its life while it is out, and either the
 * end of that life or a blow leads to ComeBack, which puts the pit on the list again. GoOver
 * delays each change to Out or Hidden, and in between the mole can't be hit.
 */
#include "games/party_two/whack_a_mole/MolePit.h"

#include "frames/ParticlePlayerWinner.h"
#include "frames/seats/SeatLook.h"
#include "games/common/SeatAngle.h"
#include "games/party_two/whack_a_mole/ControllerWhackAMole.h"

namespace Ostrevan::Brisolas::WhackAMole {

DESCRIBE(MolePit, Component) {
    FIELDS(controller, mesh, occhioSX, occhioDX, bandana, particelle, comebackParticle, hitParticle, head,
           blow, mark, face, velocitaUscita, velocitaEntrata);
}

// The controller starts with an empty hiddenMoles, and this first ComeBack enters the pit there.
// Until then no mole can come out of it.
Routine MolePit::Open() {
    co_await RealSeconds(1);
    ComeBack();
}

void MolePit::PopMole(Giocatore giocatore) {
    std::erase(controller->hiddenMoles, Ref<MolePit>(this));
    moleColor = giocatore;
    Dress();
    // Clears what the last blow left behind: eyes, blow and mood.
    ShowStunned(false);
    particelle->Play();
    GoOver(MolePositionType::Out);
    RastelTween::Scala(mesh, 1, velocitaUscita)
        ->SetFrom(Vec3(0, 1, 1))
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut());
    // From 1.35 to 1.9 seconds at difficulty 0, and from 0.35 to 0.9 at difficulty 1.
    life = 1 - controller->difficulty + TheWorld().random.Float(0.35f, 0.9f);
    lifeTimer = 0;
}

void MolePit::OnPhysicsStep() {
    if (!IsOut()) return;
    if (lifeTimer < life)
        lifeTimer += TheWorld().clock.delta;
    else
        ComeBack();
}

// Doesn't ask whether the mole is out; TapOnScreen gets its pit from Hit, which does. Stunned ends
// IsOut, so a second tap scores nothing and OnPhysicsStep can't call ComeBack besides the delayed
// call.
void MolePit::Struck() {
    const Player owner = GiocatoreMethods::ToPlayer(moleColor);
    ParticleSystemExtension::PlayWithPlayerColor(*hitParticle, owner);
    AudioManagerExtensionMethod::Play(controller->hitSound, GiocatoreMethods::IsRosso(moleColor) ? 1 : 1.1f);
    controller->texts->Show("+1", owner, head->PointToWorld({0, 0.8f}));
    controller->Punto(moleColor);
    molePosition = MolePositionType::Stunned;
    ShowStunned(true);
    ShowBlow();
    bandana->color = transparentColor;
    RastelTween::DelayedCall(object, {this, &MolePit::ComeBack}, 1);
}

void MolePit::ComeBack() {
    // A pit stands in the list once at most, as a second entry would give it two chances in the
    // draw. It may be drawn from here on, while it is still shrinking.
    if (std::ranges::count(controller->hiddenMoles, Ref<MolePit>(this)) == 0)
        controller->hiddenMoles.emplace_back(this);
    comebackParticle->Play();
    GoOver(MolePositionType::Hidden);
    RastelTween::Scala(mesh, {0, 1, 1}, velocitaUscita)
        ->SetCancellaTweenSimili()
        ->SetCurvaAnimazione(CurvaAnimazione::Logaritmica()); // it can't be hit any more: small at once
}

// In Transition the mole neither ages nor takes hits, so its life starts only after
// velocitaEntrata.
void MolePit::GoOver(MolePositionType next) {
    molePosition = MolePositionType::Transition;
    RastelTween::DelayedCall(
        object, [this, next] { molePosition = next; }, velocitaEntrata)
        ->SetRunOnFixedUpdate();
}

// ---- Looks ----

// Seen from above, the mole's rise along x is a head that grows on both axes.
void MolePit::OnLateFrame() {
    const float rise = mesh->LocalScale().x;
    head->SetActive(rise > 0);
    if (rise > 0) head->SetLocalScale({1, rise, 1});
    // It laughs when it is about to get away.
    if (IsOut() && life - lifeTimer < 0.2f) face->mood = Face::Mood::Cheer;
}

void MolePit::ShowBlow() {
    blow->Play("Bonk");
    RastelTween::Scala(face->object, 1, 0.3f)
        ->SetFrom(Vec3(1.25f, 0.65f, 1))
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut());
}

// The order here is that of playerColors, not of the controller's cycle, which has GREEN before
// YELLOW: GREEN takes entry 3. It also brings back the bandana that Struck made transparent.
void MolePit::Dress() {
    static constexpr Giocatore order[] = {Giocatore::RED, Giocatore::BLUE, Giocatore::YELLOW,
                                          Giocatore::GREEN};
    if (const auto* place = std::ranges::find(order, moleColor); place != std::end(order))
        bandana->color = controller->playerColors.at(place - order);
    const Player owner = GiocatoreMethods::ToPlayer(moleColor);
    mark->picture = SeatLook::Of(owner).Picture("mark");
    mesh->SetLocalEuler({0, 0, ReadingAngle(owner)});
}

void MolePit::ShowStunned(bool isStunned) {
    for (const Ref<Object>& eye : {occhioSX, occhioDX}) eye->SetActive(isStunned);
    blow->object.SetActive(isStunned);
    mark->object.SetActive(!isStunned);
    face->mood = isStunned ? Face::Mood::Pout : Face::Mood::Calm;
}

} // namespace Ostrevan::Brisolas::WhackAMole
