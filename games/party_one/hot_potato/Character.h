// A figure of the ring. Its front is its down: it faces the potato, and turns while holding it.
#pragma once

#include "games/common/Game.h"
#include "games/common/WalkerLook.h"

namespace Ostrevan::Brisolas::HotPotato {

class Character : public Component {
public:
    Giocatore color = Giocatore::RED;
    Vec3 aimingEulerAngle; // towards the next of the ring
    Ref<Object> ballPivot;
    Ref<Collider> circleCollider; // catches
    Ref<Bottone> button;
    Ref<Object> armsActive, armsInactive;
    Ref<Object> aim, reach; // shown while it holds, and while it may catch
    Ref<WalkerLook> figure;

    bool hasBall = false, isCPU = false;
    bool isFirst = false; // opens the round, and does not turn
    float totalRotated = 0, maxRotation = 0, rotationSpeed = 0;
    Vec3 botThrowAngle;

    Giocatore GetColor() const { return color; }
    Player Seat() const { return GiocatoreMethods::ToPlayer(color); }
    Vec2 Front() const { return -object.Up().xy(); }
    // From 0 to 360.
    static float ClampAngle(float angle);

    void CatchBall(Object& ball, bool first);
    void ThrowBall();
    // It has held on for too long.
    void LoseBall();
    void SetColliderState(bool on);
    void Feel(Face::Mood mood);

    void OnStarted() override;
    void OnFrame() override;
    void OnTriggerEntered(const Contact& contact) override { CatchBall(contact.other.object, false); }

private:
    void ChooseBotAngle();
    Vec2 ThrowDirection() const;
};

} // namespace Ostrevan::Brisolas::HotPotato
