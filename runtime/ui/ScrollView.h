// A window onto something larger, which a finger pushes about. It glides on when let go and gives way a
// little at its ends. Buttons inside that handle drags themselves hand them on to OnBeginDrag and its kin.
//
//   ScrollView: {scrollbar: '@/Bar'}
//   children:
//   - object: Games
//     Element: {anchor: fillTop, size: [0, auto]}
//     ColumnLayout: {spacing: 20}
#pragma once

#include "runtime/object/Event.h"
#include "runtime/ui/Element.h"
#include "runtime/ui/PointerHandler.h"

class Scrollbar;

class ScrollView : public Component, public DragHandler, public WheelHandler {
public:
    Ref<Element> content; // none: the first child
    bool horizontal = false, vertical = true;
    bool inertia = true;
    float slowing = 0.135f; // the part of its speed that is left after a second
    bool elastic = true;    // otherwise it stops dead at its ends
    float wheelStep = 160;  // units for a notch of the wheel
    Ref<Scrollbar> scrollbar;
    Event<Vec2> onScroll;

    // From 0 to 1; (0, 1) is the beginning, at the top left.
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    void SetVertical(float position) { SetPosition({Position().x, position}); }
    // Brings something inside to the middle, or as near as the ends let it.
    void Show(const Object& inside);
    // In units a second.
    Vec2 Velocity() const { return velocity_; }
    // So fast that people see it.
    bool IsMoving() const { return velocity_.Length() > 40.5f; }
    void Stop() { velocity_ = {}; }
    bool IsDragged() const { return finger_ != NO_FINGER; }

    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnWheel(float notches) override;

    void OnCreated() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    static constexpr int NO_FINGER = -1000000;

    // How far the content may still move: to its least and its greatest place.
    struct Room {
        Vec2 least, most;
    };
    Room Left() const;
    void Move(Vec2 way);
    void Grip(int finger, Vec2 point);
    void FollowFinger(float seconds);
    void TakeSpeedOfFinger();
    void Glide(float seconds);

    int finger_ = NO_FINGER;
    double stoppedAt_ = -1;
    Vec2 grip_;      // the content's place and the finger's, when the drag began
    Vec2 gripPoint_; //
    Vec2 velocity_;
    std::optional<Vec2> last_;   // the content's place in the frame before, once it is in the finger's hold
    bool isPushed_ = false;      // by a finger, and not by the wheel
    bool isOnlyStirred_ = false; // by a hand that just lies there
    Vec2 told_{-1, -1};
};

// Shows how far a list is and how much of it is seen; a finger can pull it.
class Scrollbar : public Component, public PointerHandler, public DragHandler {
public:
    Ref<Element> handle;
    bool upright = true;
    float value = 1;       // 1 is the top, or the right
    float seen = 1;        // the part of the list in view
    Event<float> onChange; // by a finger

    void OnPointerDown(PointerEvent& event) override;
    void OnPotentialDrag(PointerEvent& event) override { event.dragsAtOnce = true; }
    void OnDrag(PointerEvent& event) override;
    void Show();

private:
    float PartAt(Vec2 pixel) const;
    float grip_ = 0; // from the handle's middle to the finger
};
