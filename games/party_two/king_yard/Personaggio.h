// A figure that runs: a direction becomes a force on its body, and it turns and moves its legs to match.
#pragma once

#include "games/party_two/king_yard/ControllerKingYard.h"
#include "runtime/animate/Animator.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::KingYard {

class Personaggio : public Component {
public:
    Ref<ControllerKingYard> controller;
    Player player = Player::RED;
    float speedModifier = 1; // on force and top speed
    float runningSpeed = 800;
    float lerpRotation = 100;
    float maxSpeed = 10;
    float potenzaSpallata = 8000; // the impulse from a trigger tagged "TestaSerpente"
    bool noisySteps = false;
    float stepMaxVolume = 0;
    float currentSpeed = 0;
    bool isRunning = false;
    bool canTap = true; // not while stunned, nor after the victory
    Ref<Body> myRigid;
    Ref<SoundSource> noisyStepSound;
    Ref<Object> mesh; // turns towards `direzione`
    Ref<Animator> animazione;
    std::string animazioneIdle, animazioneCorsa; // states of the animator
    std::vector<Ref<SpriteRenderer>> partiDaColorare;
    Vec2 direzione;
    Vec3 posizioneIniziale;

    // Pushes for one physics step; the direction is up to 1 long.
    void Run(Vec2 direction);
    void Stop() { isRunning = false; }
    void Blocca() { myRigid->velocity = {}; }
    void Displace(Vec3 velocity) { myRigid->velocity = velocity.xy(); }
    void Colora();
    // Away from the seat's edge of the screen. Throws for what is no seat.
    static Vec2 GetPlayerDirectionByColor(Player seat);
    void ImpostaDirezione() { direzione = GetPlayerDirectionByColor(player); }
    void Resetta();

    void OnStarted() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnTriggerEntered(const Contact& contact) override;

private:
    void Animate();
};

} // namespace Ostrevan::Brisolas::KingYard
