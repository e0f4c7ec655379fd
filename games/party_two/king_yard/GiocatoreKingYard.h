// A player's lot in the garden: the crown and its points, mud, drinks and knocks.
#pragma once

#include "games/party_two/king_yard/Personaggio.h"
#include "games/party_two/king_yard/PersonaggioCPU.h"
#include "games/party_two/king_yard/PowerUpYard.h"

namespace Ostrevan::Brisolas::KingYard {

class GiocatoreKingYard : public Component {
public:
    Player player = Player::RED;
    // Mud and the drink: a factor on the speed, for so many seconds.
    float modificatoreRallentamento = 0.6f, tempoRallentamento = 0;
    float modificatoreVelocita = 1.4f, tempoVelocita = 0;
    float distanzaMassimaPerPrendereEnergyDrinkCPU = 10;
    float maxInvincibilityTimer = 0;   // seconds of a stun
    float lawnMowerDamagePotency = 10; // the speed at which the mower flings
    Ref<PersonaggioCPU> scriptCPU;
    Ref<Particles> particelleStelline, particelleSudore;
    Ref<ControllerKingYard> controller;
    Ref<Personaggio> personaggio;
    Ref<Particles> rightStep, leftStep;
    Ref<Transizione> coronaInTesta;
    SoundRef suonoColpito, suonoCoronaPresa, suonoVelocita, suonoTic;
    std::vector<SoundRef> suoniFango;

    bool isSlowedDown = false;
    float timerSlowDownEffect = 0;
    bool isSpeededUp = false;
    float timerSpeededUpEffect = 0;
    bool hasCrown = false;
    float crownTimer = 0; // towards the next point; a theft leaves it as it is
    bool isTakingDamage = false;

    // For the looks.
    Event<> onPoint;
    Event<Vec2> onCrowned, onKnocked; // where the crown comes from; the knock-back

    void GetCrown();
    void DropCrown();
    void GetMuddied();
    void GetCleanUp();
    void SpeedUpCharacter();
    void FinishSpeedUpCharacter();
    // Stuns, with this velocity as knock-back. False while a stun is running.
    bool TakeDamage(Vec3 direction);

    void OnStarted() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnTriggerEntered(const Contact& contact) override;

private:
    bool IsComputer() const { return GameView::instance->IsPlayerBot(player); }
    void RunEffects(float seconds);
    void EarnPoints(float seconds);
    void Touch(const PowerUpYard& powerUp);
    void LoseCrownTo(GiocatoreKingYard& thief);
    void ShowImpact(const Object& other) const;
    Routine TakeDamageRoutine(Vec3 direction);
};

} // namespace Ostrevan::Brisolas::KingYard
