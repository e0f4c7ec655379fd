// Plays written actions on a running world: taps, moving fingers, keys, pauses, answers of services. One
// action a line, at a time in seconds of unscaled time:
//
//   0.5 tap Home/TwoPlayers          a place is an object's path, with an offset if need be,
//   1 tap 0.5 0.25 for 0.3           or fractions of the screen from the bottom left
//   1 press 2 Seats/RED/Joystick
//   1.1 move 2 Seats/RED/Joystick +0.05 0 over 0.2
//   2 release 2
//   2 key Escape
//   3 pause                          the app goes to the background
//   60 resume
//   61 size 904 2316                 a phone is folded, or a window pulled to another size
//   0 answer consent.update never
//   wait popup Home                  seconds count from its end
//   expect score RED 3
//
// A tap on an object waits until its screen takes presses, and scrolls to it in a list. It fails where the
// finger would hit nothing, or the object is covered. `press`, and a tap at fractions, wait for nothing: they
// are hands that don't look, and games that read fingers anywhere on the screen.
//
// Conditions: popup NAME, object PATH, label PATH TEXT, score PLAYER POINTS, event NAME (since the last
// wait); with `no` before them the contrary.
#pragma once

#include "runtime/drive/Journal.h"
#include "runtime/object/Routine.h"

#include <set>

class Script {
public:
    explicit Script(const std::string& text);

    // What is due by now. Throws std::runtime_error on a mistake or a failed `expect`, naming the line.
    void Play();
    bool HasEnded() const { return next_ == actions_.size(); }
    // The line that is to come; 0 at the end.
    int NextLine() const { return HasEnded() ? 0 : actions_[next_].line; }
    // Between `pause` and `resume`, when an app gets no frames.
    bool IsAsleep() const { return isAsleep_; }
    // Keeps in mind what the conditions ask for.
    void Hear(std::string_view event, Journal::Values values);

    // The screen point of "x y" or of an object with an offset; none while there is no such active object.
    static std::optional<Vec2> Place(std::span<const std::string> words);

private:
    struct Action {
        int line = 0;
        float at = 0;
        std::vector<std::string> words;
    };
    struct Gliding {
        int finger;
        Vec2 from, to;
        double begins, ends;
        bool releases;
    };

    void Do(const Action& action);
    bool IsWaitingToTap(const Action& action);
    bool IsScrollingTo(Object& object);
    bool Holds(std::span<const std::string> condition) const;
    void MoveFingers();

    std::vector<Action> actions_;
    std::size_t next_ = 0;
    double start_ = -1;
    bool isAsleep_ = false;
    Routine scrolling_;
    std::vector<Gliding> gliding_;
    std::set<std::string, std::less<>> openPopups_, events_;
    std::map<std::string, double, std::less<>> scores_;
};
