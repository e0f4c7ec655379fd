// What a pawn shows without changing the game: its mood, where the die would take it, and why it can't go
// home yet. It only watches its Piece.
#pragma once

#include "games/board/ludo/Piece.h"

namespace Ostrevan::NPlayers::Ludo {

class PieceLook : public Component {
public:
    Ref<Piece> piece;
    Ref<Character> character;
    Ref<Object> tumbler; // spins on the way back to the yard
    Ref<Object> landing; // marks the slot that the die would take it to
    Ref<Object> wish;    // a bubble with a six in it; one pawn of a seat has it
    Ref<Particles> dust;
    SoundRef rattleSound; // of the padlock that it has to pass by

    void OnStarted() override;
    void OnLateFrame() override;

private:
    bool IsSentBack() const;
    bool IsStuck() const;
    bool IsThreatened() const;
    Face::Mood Mood() const;
    void ShowLanding();
    void ShowHop();

    Ref<Slot> lastSlot_;
    float sentBackFor_ = 0, stuckFor_ = 0; // seconds
};

} // namespace Ostrevan::NPlayers::Ludo
