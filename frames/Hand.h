// Plays a seat for the driver (`drive --monkey`): looks at the game and touches the screen, like a person and
// with nothing else. Where touches at random would never finish a game, the game's folder brings a hand:
//
//   class RopeHand : public Hand {
//       void Play() override {
//           if (Every(0.15f)) Tap(Button());
//       }
//   };
//   static const Hands::Of<RopeHand> ropeHand("PullTheRope");
#pragma once

#include "frames/Player.h"
#include "runtime/math/Random.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

class Hand {
public:
    virtual ~Hand() = default;
    // Once a frame while the game runs. This one presses and pulls whatever it may, at random.
    virtual void Play();

protected:
    Player player = Player::RED;
    // A source of its own, so that what a hand thinks never changes what the game draws.
    Random random;

    // True about once in so many seconds, at a person's uneven pace.
    bool Every(float seconds);
    // The seat's own controls; none while they are not to be used.
    Object* Button() const;
    Object* Joystick() const;

    // It has one finger. Points are pixels; ScreenPoint tells where an object is seen.
    void Tap(const Object* object); // does nothing for none
    void Tap(Vec2 point);
    void Press(Vec2 point);
    void Move(Vec2 point);
    void Release();
    bool IsPressing() const { return isPressing_; }

private:
    friend class Hands;
    const Object* SomethingToTouch();

    bool isPressing_ = false;
    double liftAt_ = 0, nextAt_ = 0; // in plain time; no lift is due at 0
};

// The hands of all seats that people play.
class Hands {
public:
    // Once a frame with the id of the running game, or with none between games.
    void Play(std::string_view game);

    template <class T> struct Of {
        explicit Of(std::string game) {
            Makers()[std::move(game)] = []() -> std::unique_ptr<Hand> { return std::make_unique<T>(); };
        }
    };

private:
    using Maker = std::unique_ptr<Hand> (*)();
    static std::map<std::string, Maker, std::less<>>& Makers();
    void Begin(std::string_view game);

    std::string game_;
    std::vector<std::unique_ptr<Hand>> hands_;
};

inline PerWorld<Hands> hands;

} // namespace Ostrevan::Brisolas::Game
