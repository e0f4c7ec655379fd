// Plays a seat for the driver (`drive --monkey`): looks at the game and touches the screen, like a person and
// with nothing else. Where touches at random would never finish a game, the game's folder brings a hand:
//
//   class LightHand : public Hand {
//       void Play() override {
//           if (isGreen_.See(TheWorld().Find<Light>()->isGreen)) Tap(Button());
//       }
//       Reaction<bool> isGreen_;
//   };
//   static const Hands::Of<LightHand> lightHand("Light");
//
// It should play like a bright ten-year-old: late (Reaction), at most five taps a second, a little off
// (AimAt).
#pragma once

#include "frames/Player.h"
#include "runtime/math/Random.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

// How somebody reacts and taps. This is a child.
struct Pace {
    double delay = 0.25; // unscaled seconds from seeing to doing
    float tapsASecond = 5;
};
// Of the hand that is playing.
inline PerWorld<Pace> pace;

// Shows the world late: show it a value in every frame, and it gives back that of one reaction time ago, at
// first T{}.
template <class T> class Reaction {
public:
    T See(const T& value) {
        const Clock& clock = TheWorld().clock;
        // A frame shows what has happened since the one before, so half a frame of the delay is over by then.
        const double seenUntil = clock.unscaledNow + clock.unscaledDelta / 2 - pace->delay;
        for (; first_ < end_ && At(first_).time <= seenUntil; ++first_) seen_ = At(first_);
        // However short frames are, the ring never runs full.
        if (first_ == end_ || clock.unscaledNow - At(end_ - 1).time > LONGEST / SIZE)
            At(end_++) = {clock.unscaledNow, value};
        return seen_.value;
    }
    // How long ago that was, for who knows by experience where things have got to since.
    float Age() const { return float(TheWorld().clock.unscaledNow - seen_.time); }

private:
    static constexpr std::size_t SIZE = 64;
    static constexpr double LONGEST = 0.5; // seconds that it remembers
    struct Sample {
        double time = 0;
        T value{};
    };
    Sample& At(std::size_t index) { return samples_[index % SIZE]; }

    std::array<Sample, SIZE> samples_;
    std::size_t first_ = 0, end_ = 0;
    Sample seen_;
};

class Hand {
public:
    virtual ~Hand() = default;
    // Once a frame while the game runs. This one presses and pulls whatever it may, at random.
    virtual void Play();

protected:
    Player player = Player::RED;
    // A generator of its own, so that what a hand thinks never changes what the game draws.
    Random random;

    // Unscaled seconds.
    static double Now() { return TheWorld().clock.unscaledNow; }
    // True from the frame nearest to a moment on, so that waiting takes no longer where frames do.
    static bool IsTime(double moment) { return Now() + TheWorld().clock.unscaledDelta / 2 >= moment; }
    // True about once in so many seconds, at a person's uneven pace.
    bool Every(float seconds);
    // The seat's own piece of the game, by the field that says whose it is: Own(&Rana::giocatore).
    template <class T, class Seat> Maybe<T> Own(Seat T::* owner) const {
        for (T* piece : TheWorld().All<T>())
            if (int(piece->*owner) == int(player)) return piece;
        return nullptr;
    }
    // The seat's own controls; none while they are not to be used.
    Maybe<Object> Button() const;
    Maybe<Object> Joystick() const;

    // ---- Aiming a little off ----
    // A point near this one. The error is a share of the screen's width; a tablet counts as wide as a phone
    // of its height.
    Vec2 AimAt(Vec2 point, float error = 0.02f);
    Vec2 AimAlong(Vec2 direction, float errorInDegrees = 5);
    // An error to either side: at most this, mostly smaller. A little early or late, say.
    float Slip(float most) { return random.Float(-most / 2, most / 2) + random.Float(-most / 2, most / 2); }

    // ---- Two fingers. Points are pixels; ScreenPoint tells where an object is seen ----
    enum Finger { FirstFinger, SecondFinger };
    // False when nothing came of it: the finger is busy, the last tap was too recent, or there is no object.
    bool Tap(const Object* object, Finger finger = FirstFinger);
    bool Tap(Vec2 point, Finger finger = FirstFinger);
    // Presses, moves there within some seconds, rests a moment and lets go, all by itself. At the edge of the
    // screen it ends early. False when the finger is busy.
    bool Drag(Vec2 from, Vec2 to, float seconds, Finger finger = FirstFinger);
    // Holds the seat's joystick in a direction of the screen; length 1 is all the way, zero lets go.
    void Steer(Vec2 direction, Finger finger = FirstFinger);
    void Press(Vec2 point, Finger finger = FirstFinger);
    void Move(Vec2 point, Finger finger = FirstFinger);
    void Release(Finger finger = FirstFinger);
    bool IsPressing(Finger finger = FirstFinger) const { return fingers_[finger].isDown; }

    float mostTapsASecond = 5; // of both fingers together

private:
    friend class Hands;
    // All times are unscaled.
    struct FingerState {
        bool isDown = false;
        double downAt = 0, liftAt = 0; // no lift is due at 0
        Vec2 from, to;
        float dragSeconds = 0;
    };

    const Object* SomethingToTouch();
    void TapAtOnce(Vec2 point, Finger finger);
    // Takes taps and drags a frame further.
    void Advance();
    void ReleaseAll();

    Pace pace_;
    FingerState fingers_[2];
    double nextAt_ = 0, nextTapAt_ = 0;
};

// The hands of all seats that people play.
class Hands {
public:
    // MIXED ones differ in reaction and pace, as people do: what favours a seat among them is real.
    enum class People { CHILDREN, QUICK, MIXED };
    People people = People::CHILDREN;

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
    Pace DrawPace();
    bool AllBang();

    std::string game_;
    std::vector<std::unique_ptr<Hand>> hands_;
    Random lots_;
    double nextBang_ = 0; // in game time
};

inline PerWorld<Hands> hands;

} // namespace Ostrevan::Brisolas::Game
