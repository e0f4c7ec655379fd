// What a top shows of its fate: it leans where it is pushed, strains at the rim, strikes sparks, tumbles off
// and cheers. None of it changes an outcome. Its object lies flat, so x and y here are those of the screen.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/party_two/beyblade/Beyblade.h"

namespace Ostrevan::Brisolas::Beyblade {

class TopLook : public Component {
public:
    Ref<Beyblade> top;
    Ref<Face> face;
    Ref<Object> figure, cap, shadow;
    Ref<Object> rimMark;         // lights up where the top went over the edge
    Ref<Particles> sparks, wave; // of a clash
    Ref<Particles> stars, halo;  // of a win and a new turn
    Ref<FloatingTexts> texts;
    Ref<Shaker> shaker;
    SoundRef fallSound, winSound;
    float scaredFrom = 1.7f; // this far from the middle
    float fallingDrag = 6;   // so that it falls beside the arena, and not off the screen

    void Lean(Vec2 push) { push_ = push; }
    void Clash(const Contact3D& contact);
    void Fall();
    void Win();
    void Return();

    void OnStarted() override;
    void OnFrame() override;

private:
    Face::Mood Mood() const;
    Object* NearestRival() const;

    Vec2 push_;
    float drag_ = 0; // in the arena
};

} // namespace Ostrevan::Brisolas::Beyblade
