// The onlookers of one side. They wear its colour, wave its flags, and jump or sulk with its discs.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

class SoccerGoal;
class SoccerPlayer;

class Crowd : public Component {
public:
    Ref<SoccerPlayer> disc;                  // whose feelings they share
    Ref<SoccerGoal> goal;                    // whose colour they wear
    std::vector<Ref<SpriteRenderer>> bodies; // of the fans, each with a child Face
    std::vector<Ref<SpriteRenderer>> flags;  // each turns around the foot of its pole
    std::vector<Color> shirts;               // of those who don't wear the side's colour
    std::vector<PictureRef> faces;           // for each mood

    void OnStarted() override;
    void OnFrame() override;

private:
    struct Fan {
        Ref<SpriteRenderer> body, face;
        Vec2 seat;
        float phase = 0;
        bool wearsColor = false;
    };

    void Dress(Color color, Face::Mood mood);

    std::vector<Fan> fans_;
    Color color_;
    Face::Mood mood_ = Face::Mood::Calm;
    float beat_ = 0, hop_ = 0;
};

} // namespace Ostrevan::Brisolas::ZezuziDuviz
