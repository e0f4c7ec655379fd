// A hole and its mole, which comes out in a seat's bandana and goes back by itself unless it is struck.
#pragma once

#include "games/common/Game.h"
#include "runtime/animate/Animator.h"

namespace Ostrevan::Brisolas::WhackAMole {

class ControllerWhackAMole;

class MolePit : public Component {
public:
    enum class MolePositionType { Hidden, Out, Stunned, Transition };

    Ref<ControllerWhackAMole> controller;
    float velocitaUscita = 0;  // seconds in which it grows or shrinks
    float velocitaEntrata = 0; // seconds until it counts as out, or as hidden
    Ref<Object> mesh, occhioSX, occhioDX;
    Ref<SpriteRenderer> bandana;
    Ref<Particles> particelle, comebackParticle, hitParticle;
    Color transparentColor{0, 0, 0, 0}; // of a struck mole's bandana

    // Its looks alone.
    Ref<Object> head;
    Ref<Animator> blow;
    Ref<SpriteRenderer> mark;
    Ref<Face> face;

    Giocatore moleColor = Giocatore::RED;
    MolePositionType molePosition = MolePositionType::Hidden;
    float lifeTimer = 0, life = 0;

    bool IsOut() const { return molePosition == MolePositionType::Out; }
    bool IsHidden() const { return molePosition == MolePositionType::Hidden; }
    void PopMole(Giocatore giocatore);
    void Struck();
    void ComeBack();

    void OnStarted() override { Run(Open()); }
    void OnPhysicsStep() override;
    void OnLateFrame() override;

private:
    Routine Open();
    void GoOver(MolePositionType next);
    void Dress();
    void ShowBlow();
    void ShowStunned(bool isStunned);
};

} // namespace Ostrevan::Brisolas::WhackAMole
