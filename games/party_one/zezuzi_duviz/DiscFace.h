// The face of a disc, turned to its player. It looks at the ball and blinks, hits make it spin, and it shakes
// itself upright again.
#pragma once

#include "runtime/draw/Pictures.h"
#include "runtime/object/Component.h"

class SpriteRenderer;

namespace Ostrevan::Brisolas::ZezuziDuviz {

class SoccerPlayer;

class DiscFace : public Component {
public:
    enum class Mood { Calm, Happy, Sad };

    Mood mood = Mood::Calm;
    Ref<SoccerPlayer> disc;
    Ref<Object> openEyes, shutEyes;
    std::vector<Ref<Object>> pupils;
    Ref<SpriteRenderer> mouth;
    PictureRef smile, strain, laugh, pout;

    void OnStarted() override;
    void OnFrame() override;

private:
    void Turn();
    void Look();
    void Hop();

    float time_ = 0, angle_ = 0;
};

} // namespace Ostrevan::Brisolas::ZezuziDuviz
