// All that a lane shows and that decides nothing: the bird's colours and moods, the flavours of the cake, the
// arrow that announces it, and the sky.
#pragma once

#include "games/arcade/stack_jump/StackJump.h"
#include "games/common/FloatingTexts.h"
#include "games/common/Jelly.h"

namespace Ostrevan::Brisolas::CakeTower {

class LaneLook : public Component {
public:
    Ref<Jelly> jelly;
    Ref<Object> figure; // tumbles
    Ref<SpriteRenderer> body;
    Ref<Face> face;
    Ref<Particles> feathers, crumbs;
    Ref<FloatingTexts> texts;
    Ref<Object> arrow;
    std::vector<PictureRef> flavours; // taken in turn
    SoundRef landSound, missSound, returnSound;
    // The parallax: the sky goes along with the camera by this share. Its props repeat after a height.
    Ref<Object> sky, skyProps;
    float skyFollows = 0.5f, skyRepeatsAfter = 20;

    void Dress(StackJump& lane);
    void Serve(BrickStackJump& brick);
    void ShowJump();
    void ShowTouchdown();
    void ShowScore(BrickStackJump& brick);
    void ShowMiss(BrickStackJump& brick);
    void ShowKnock(float side);
    void ShowReturn();

    void OnLateFrame() override;

private:
    void Feel(Face::Mood mood, float seconds);
    Face::Mood RestingMood() const;
    void PointAtComingBrick();
    void MoveSky();

    Ref<StackJump> lane_;
    std::size_t served_ = 0;
    float moodLeft_ = 0;
};

} // namespace Ostrevan::Brisolas::CakeTower
