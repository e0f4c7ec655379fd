// What is only seen and heard. Nothing here changes a score.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/common/PullHint.h"
#include "games/party_two/archery/ArcoArchery.h"

namespace Ostrevan::Brisolas::Archery {

// A station follows its bow: the limbs bend, dots show the aim, and the archer feels along.
class ArcherLook : public Component {
public:
    Ref<ArcoArchery> bow;
    Ref<Character> archer;
    Ref<LineRenderer> sight;
    Ref<PullHint> hint;
    SoundRef nockSound;
    float bend = 16; // degrees of a limb at full draw
    float patience =
        2.5f; // seconds with an arrow on the string, until the archer hops: the others may be waiting

    void Cheer() { cheersFor_ = 0.9f; }
    void OnFrame() override;

private:
    Face::Mood Mood() const;

    float cheersFor_ = 0, idleFor_ = 0;
    bool wasReady_ = false;
};

// The shards of a target take the colour of who broke it, and lie there until the next board.
class YardLook : public Component {
public:
    std::vector<Ref<ArcherLook>> archers; // in the order of Player
    Ref<FloatingTexts> texts;
    Ref<PoolSystem> heaps;
    Ref<Particles> shards, dust;
    SoundRef boardSound, landingSound;

    void ShowNewBoard();
    void ShowHit(Vec3 place, Player player);
    void ShowLanding(Vec3 place);
};

} // namespace Ostrevan::Brisolas::Archery
