// Touch, mouse and keyboard input. Whoever knows of them says so (the window, the driver, a test); games look
// at them:
//
//   input->Press(1, {540, 300});            the finger 1 lands
//   for (const Touch& touch : input->Touches())
//       if (touch.phase == Touch::Phase::Began) ...
//
// Points are pixels from the bottom left.
#pragma once

#include "runtime/input/Key.h"
#include "runtime/math/Vector.h"
#include "runtime/object/World.h"

#include <array>
#include <bitset>
#include <span>
#include <vector>

struct Touch {
    // Ended and Canceled stand for one frame, then the finger is gone.
    enum class Phase { Began, Moved, Resting, Ended, Canceled };

    int finger = 0;
    Phase phase = Phase::Began;
    Vec2 point, moved; // now, and since the last look
    Vec2 pressPoint;   // where it landed, and when
    double pressTime = 0;
    bool isTaken = false; // by a control
    Vec2 velocity;        // pixels a second, through the last tenth of one

    struct Place {
        double time = 0;
        Vec2 point;
    };
    std::array<Place, 4> way; // where it has been, the latest first; a thirtieth of a second lies between

    bool IsDown() const { return phase < Phase::Ended; }
    // The mouse is a finger while one of its buttons is held: -1, -2 and -3.
    bool IsMouse() const { return finger < 0; }
};

// What one reader has seen of the fingers. It never sees a finger begin, move or end twice in one look: who
// taps faster than that is seen in the following ones.
class TouchTrail {
public:
    void Add(int finger, Touch::Phase phase, Vec2 point);
    // From now on this press is a control's.
    void Take(int finger, double pressTime);
    void Look();
    std::span<const Touch> All() const { return all_; }
    // Those that no control has taken. One that is taken later is canceled here.
    std::span<const Touch> Free();

private:
    struct Change {
        int finger;
        Touch::Phase phase;
        Vec2 point;
        double time;
        bool isTaken = false;
    };
    bool Apply(const Change& change);
    static void Measure(Touch& touch);

    std::vector<Change> waiting_;
    std::vector<Touch> all_, free_;
    bool isFreeOld_ = false;
    std::vector<int> late_; // fingers with a change that has to wait for the next look
};

class Input : public WorldPart {
public:
    // ---- What happens ----
    void Press(int finger, Vec2 point);
    void Move(int finger, Vec2 point);
    void Release(int finger);
    // The system took the finger away; no tap comes of it.
    void Cancel(int finger);
    void Press(Key key);
    void Release(Key key);
    // The wheel, in notches; up is positive.
    void Turn(float notches) { turning_ += notches; }
    // The mouse moves without a button.
    void Hover(Vec2 point);
    // The app loses the screen: nobody will tell how fingers and keys go on.
    void CancelAll();
    // A control has taken this finger: until it is lifted, it plays no part in the game below.
    void Take(int finger);
    // Where a finger on the screen has got to, also within this frame.
    std::optional<Vec2> PointOf(int finger) const;
    // How fast it moves, or moved when it was lifted in this frame, in pixels a second.
    Vec2 VelocityOf(int finger);

    // ---- What the running frame sees ----
    // In the order in which they came. Within a physics step these are the step's own, so that each beginning
    // and each end is seen by exactly one step, however steps and frames fall. Fingers on buttons, joysticks
    // and their like are not among them.
    std::span<const Touch> Touches() { return Trail().Free(); }
    const Touch* Find(int finger);
    // With those on controls.
    std::span<const Touch> AllTouches() { return Trail().All(); }
    bool IsDown(int finger) const { return PointOf(finger).has_value(); }

    // On a board that all touch in turn, a move may come from any finger that is lifted, but not from a hand
    // that only rests: one that is still where it landed after seconds, or that lay there already when the
    // turn opened.
    bool Rests(const Touch& touch) const;
    // Whether a finger is no further from where it landed than a hand stirs that only lies there.
    static bool OnlyStirs(Vec2 pressPoint, Vec2 point);
    // A turn opens: no finger that is down makes its move.
    void LetAllRest() { restingSince_ = TheWorld().clock.unscaledNow; }
    // Where a finger or the mouse was last.
    Vec2 PointerPoint() const { return pointer_; }
    // Once a mouse has moved or been pressed.
    bool HasMouse() const { return hasMouse_; }

    bool IsHeld(Key key) const { return held_[std::size_t(key)]; }
    bool WentDown(Key key) const { return wentDown_[std::size_t(key)]; }
    bool WentUp(Key key) const { return wentUp_[std::size_t(key)]; }
    float Wheel() const { return wheel_; }

    void OnInput() override { Look(); }
    void BeforePhysicsSteps() override;
    void OnPhysicsStep(float) override;
    void AfterPhysicsSteps() override { inSteps_ = false; }

private:
    struct Down {
        int finger;
        Vec2 point;
    };
    using Keys = std::bitset<std::size_t(Key::Count)>;

    void Change(int finger, Touch::Phase phase, Vec2 point);
    void End(int finger, Touch::Phase phase);
    void Look();
    void LookInStep();
    TouchTrail& Trail();

    std::vector<Down> down_;
    TouchTrail frames_, steps_;
    std::int64_t lookedIn_ = 0; // frame
    bool inSteps_ = false, stepLooked_ = false;
    Vec2 pointer_;
    double restingSince_ = 0;
    bool hasMouse_ = false;
    Keys held_, wentDown_, wentUp_, toGoDown_, toGoUp_;
    float turning_ = 0, wheel_ = 0;
};

inline PerWorld<Input> input;
