/*
 * Decides what happens to one player: what they touch, whether they wear the crown, and how fast
 * they may run. Contacts lead to mud, drink, crown or a stun; OnFrame then counts the effects down
 * and turns time under the crown into points. The wearer is recorded twice, in hasCrown here and
 * in the controller's playerWithCrown, and GetCrown sets both. A seat driven by the computer also
 * switches between chasing and running away as the crown changes hands.
 */
#include "games/party_two/king_yard/GiocatoreKingYard.h"

namespace Ostrevan::Brisolas::KingYard {

DESCRIBE(PowerUpYard, Component) { FIELDS(tipoPowerUp); }

DESCRIBE(GiocatoreKingYard, Component) {
    FIELDS(scriptCPU, particelleStelline, particelleSudore, controller, personaggio, rightStep, leftStep,
           coronaInTesta, player, modificatoreRallentamento, tempoRallentamento, modificatoreVelocita,
           tempoVelocita, distanzaMassimaPerPrendereEnergyDrinkCPU, maxInvincibilityTimer,
           lawnMowerDamagePotency, suonoColpito, suonoCoronaPresa, suonoVelocita, suonoTic, suoniFango);
    OPERATIONS(GetCrown, DropCrown, GetMuddied, GetCleanUp, SpeedUpCharacter, FinishSpeedUpCharacter);
}

void GiocatoreKingYard::OnStarted() {
    // This leaves empty entries in the controller's playerList, which is why BlockPlayers checks
    // each one.
    if (!GameView::instance->IsPlayerPlaying(player)) object.Destroy();
}

void GiocatoreKingYard::OnFrame() {
    const float seconds = TheWorld().clock.delta;
    RunEffects(seconds);
    if (hasCrown && !controller->gameWon()) EarnPoints(seconds);
}

void GiocatoreKingYard::OnPhysicsStep() {
    if (!IsComputer() || !controller->canTap()) return;
    Object& drink = controller->energyDrink->object;
    const bool isDrinkNear =
        controller->isEnergyDrinkActive && RastelFramework::Distanza2D(object.Position(), drink.Position()) <
                                               distanzaMassimaPerPrendereEnergyDrinkCPU;
    // Chosen anew in each step, so the computer turns back to the red player as soon as the drink
    // is taken or too far off.
    scriptCPU->chaseTarget = isDrinkNear ? drink : controller->redPlayer->object;
    scriptCPU->accuracyPercentage = controller->difficultyCalculated();
    // The difficulty scales the run as well as the accuracy: at 0.5 the computer runs with half
    // the input.
    personaggio->Run(scriptCPU->UpdateCharacter() * controller->difficultyCalculated());
}

// ---- Contacts ----

// Both players hear of one contact. The stun, which begins at once, keeps the second of them from handing the
// crown straight back.
void GiocatoreKingYard::OnTriggerEntered(const Contact& contact) {
    const Object& other = contact.other.object;
    if (const auto powerUp = other.Get<PowerUpYard>()) Touch(*powerUp);
    // Only the wearer's side hands the crown over. If red wears it and is heard first, blue has it
    // by the time blue's own contact comes; that one gets past this line but stops at the next
    // check, as red is stunned.
    if (!hasCrown || controller->gameWon() || other.tag != "Player") return;
    const auto thief = contact.Get<GiocatoreKingYard>();
    if (thief && !thief->isTakingDamage) LoseCrownTo(*thief);
}

// The drink and the crown are still there while they fade, but only for the first to have.
void GiocatoreKingYard::Touch(const PowerUpYard& powerUp) {
    switch (powerUp.tipoPowerUp) {
    case TipoPowerUp::Mud:
        GetMuddied();
        break;
    case TipoPowerUp::EnergyDrink:
        if (!controller->isEnergyDrinkActive) break;
        SpeedUpCharacter();
        controller->GetEnergyDrink();
        break;
    case TipoPowerUp::Crown:
        // playerWithCrown is never emptied again, so the crown in the garden can be picked up only
        // once.
        if (!controller->playerWithCrown) GetCrown();
        break;
    case TipoPowerUp::LawnMower: // pulls its victim in and throws it out on the other side
        // The push points towards the mower. A player already stunned gets neither a new push nor
        // another impact effect.
        if (TakeDamage((powerUp.object.Position() - object.Position()).Normalized() * lawnMowerDamagePotency))
            ShowImpact(powerUp.object);
        break;
    }
}

void GiocatoreKingYard::ShowImpact(const Object& other) const {
    const Vec3 between = Lerp(object.Position(), other.Position(), 0.5f);
    VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, between, Color{0, 0, 0, 1}, 1, 100);
}

// ---- The crown ----

void GiocatoreKingYard::GetCrown() {
    if (IsComputer()) scriptCPU->ChangeState(PersonaggioCPU::State::Runaway);
    AudioManagerExtensionMethod::Play(suonoCoronaPresa);
    // Must be read before playerWithCrown is overwritten below, or the crown would seem to come
    // from its new wearer. The first time it comes from the garden, later from the player who lost
    // it.
    const Object& source =
        controller->playerWithCrown ? controller->playerWithCrown->object : controller->crown->object;
    controller->crown->Scompari(true);
    coronaInTesta->Appari();
    hasCrown = true;
    controller->playerWithCrown = this;
    onCrowned.Invoke(source.Position().xy());
}

void GiocatoreKingYard::DropCrown() {
    if (IsComputer()) scriptCPU->ChangeState(PersonaggioCPU::State::Chase);
    // The controller's playerWithCrown stays as it is, since GetCrown still needs the loser's
    // position.
    hasCrown = false;
    coronaInTesta->Scompari(true);
}

void GiocatoreKingYard::LoseCrownTo(GiocatoreKingYard& thief) {
    constexpr float knockBack = 5;
    // Pushes the loser straight away from the thief. The result is ignored on purpose: somebody
    // already stunned by the mower isn't pushed again, but still loses the crown.
    TakeDamage((object.Position() - thief.object.Position()).Normalized() * knockBack);
    DropCrown();
    thief.GetCrown();
    ShowImpact(thief.object);
}

void GiocatoreKingYard::EarnPoints(float seconds) {
    constexpr float victoryScreenDelay = 1.3f;
    crownTimer += seconds;
    // DropCrown leaves crownTimer alone, so 0.6 seconds under the crown still count the next time
    // it is worn.
    if (crownTimer <= 1) return;
    const float pitch = PlayerMethods::SitsAtTheTop(player) ? 0.9f : 1;
    AudioManagerExtensionMethod::Play(suonoTic, {.pitch = pitch, .volume = 0.3f});
    if (controller->IncreasePlayerScore(player, 1.0, true, {}, victoryScreenDelay))
        controller->BlockPlayers();
    // Starts from 0, not from the remainder: with frames of 0.3 seconds the point comes at 1.2 and
    // the 0.2 is dropped.
    crownTimer = 0;
    onPoint.Invoke();
}

// ---- Mud and drink: each ends the other ----

void GiocatoreKingYard::RunEffects(float seconds) {
    // Set afresh every frame, so the methods that end an effect needn't restore the speed; it is
    // back to 1 in the frame after the timer runs out.
    personaggio->speedModifier = 1;
    if (isSpeededUp) {
        personaggio->speedModifier = modificatoreVelocita;
        timerSpeededUpEffect -= seconds;
        if (timerSpeededUpEffect <= 0) FinishSpeedUpCharacter();
    } else if (isSlowedDown) {
        personaggio->speedModifier = modificatoreRallentamento;
        timerSlowDownEffect -= seconds;
        if (timerSlowDownEffect <= 0) GetCleanUp();
    }
}

void GiocatoreKingYard::GetMuddied() {
    AudioManagerExtensionMethod::Play(suoniFango);
    FinishSpeedUpCharacter();
    isSlowedDown = true;
    // Fresh mud restarts the time and doesn't add to it: with 3 seconds set and 1 left, it is 3
    // again, not 4.
    timerSlowDownEffect = tempoRallentamento;
    rightStep->Play();
    leftStep->Play();
}

void GiocatoreKingYard::GetCleanUp() {
    rightStep->Stop();
    leftStep->Stop();
    isSlowedDown = false;
}

void GiocatoreKingYard::SpeedUpCharacter() {
    particelleSudore->Play();
    AudioManagerExtensionMethod::Play(suonoVelocita);
    isSpeededUp = true;
    timerSpeededUpEffect = tempoVelocita;
    GetCleanUp();
}

void GiocatoreKingYard::FinishSpeedUpCharacter() {
    particelleSudore->Stop();
    isSpeededUp = false;
}

// ---- The stun ----

bool GiocatoreKingYard::TakeDamage(Vec3 direction) {
    // Also protects the saved speed: a second routine during the first would take 40 for the
    // player's normal maxSpeed and leave it at that.
    if (isTakingDamage) return false;
    Run(TakeDamageRoutine(direction));
    return true;
}

Routine GiocatoreKingYard::TakeDamageRoutine(Vec3 direction) {
    constexpr float flungMaxSpeed = 40; // leaves the knock-back uncut
    isTakingDamage = true;
    const float maxSpeed = std::exchange(personaggio->maxSpeed, flungMaxSpeed);
    personaggio->canTap = personaggio->isRunning = false;
    personaggio->Blocca();
    personaggio->Displace(direction);
    AudioManagerExtensionMethod::Play(suonoColpito);
    particelleStelline->Play();
    onKnocked.Invoke(direction.xy());

    // One time serves for both: the player can't move and can't be hit again until it is over.
    co_await Seconds(maxInvincibilityTimer);
    particelleStelline->Stop();
    personaggio->canTap = true;
    personaggio->maxSpeed = maxSpeed;
    isTakingDamage = false;
}

} // namespace Ostrevan::Brisolas::KingYard
