// What a slide draws over its game: hands, the seats' buttons and joysticks, words. They are as large on
// every slide, whatever its camera shows, and are worked out from the time alone.
#pragma once

#include "frames/Player.h"
#include "runtime/draw/Pictures.h"
#include "runtime/draw/TextLayout.h"

#include <functional>

class Camera;
class Painter;

namespace Ostrevan::Brisolas::Tutorials {

class Cues {
public:
    using Player = Shared::NPlayers::Player;
    enum class On { Field, Button, Joystick };
    struct Touch {
        Player seat;
        On on;
        float start, end;
        // By the seconds since its start: a point of the world, or how the joystick is pushed.
        std::function<Vec3(float)> at;
        bool aims = false; // pulls something back
    };

    // How long a hand is on its way before it touches.
    static constexpr float APPROACH = 0.45f;

    Cues();
    void Add(Touch touch);
    void AddPop(const std::string& text, Player seat, Vec3 point, float start);
    void AddCaption(const std::string& text, float start, float end);
    // In place of the seat's mark.
    void SetButtonText(const std::string& text);

    void Draw(Painter& painter, const Affine& place, const Rect& area, const Camera& camera,
              float time) const;

private:
    struct Hand {
        Player seat;
        On on;
        std::vector<Touch> touches;
        PictureRef mark;
    };
    struct Words {
        TextLayout text;
        float start = 0, end = 0;
        Player seat = Player::RED;
        Vec3 point;
    };
    struct Pass;

    std::vector<Hand> hands_;
    std::vector<Words> pops_, captions_;
    TextLayout buttonText_;
    PictureRef hand_, joystick_;
};

} // namespace Ostrevan::Brisolas::Tutorials
