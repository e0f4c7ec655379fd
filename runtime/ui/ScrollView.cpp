#include "runtime/ui/ScrollView.h"

#include "runtime/input/Input.h"
#include "runtime/object/World.h"
#include "runtime/ui/Graphic.h"

DESCRIBE(ScrollView, Component) {
    type.Needs<TouchArea>(); // between the things in the list too
    type.Needs<Mask>();
    FIELDS(horizontal, vertical, inertia, slowing, elastic, wheelStep, onScroll);
    MAY_BE_NONE(content, scrollbar);
    OPERATIONS(SetVertical, Stop);
}
DESCRIBE(Scrollbar, Component) {
    type.Needs<TouchArea>();
    FIELDS(upright, value, seen, onChange);
    MAY_BE_NONE(handle);
}

// ---- The list ----

void ScrollView::OnCreated() {
    if (!content && object.ChildCount() > 0) content = object.Child(0).Get<Element>();
    if (scrollbar)
        scrollbar->onChange.Add([this](float at) {
            Stop();
            SetPosition(scrollbar->upright ? Vec2(Position().x, at) : Vec2(at, Position().y));
        });
}

ScrollView::Room ScrollView::Left() const {
    const Rect view = object.Get<Element>()->Area();
    Rect all = content->Area();
    all.min += content->object.LocalPosition().xy();
    Room room = {view.Max() - all.Max(), view.min - all.min};
    // What needs less than the window stands at its beginning.
    if (all.size.x <= view.size.x) room.least.x = room.most.x;
    if (all.size.y <= view.size.y) room.most.y = room.least.y;
    return room;
}

Vec2 ScrollView::Position() const {
    if (!content) return {0, 1};
    const Room room = Left();
    const Vec2 length = room.most - room.least;
    return {length.x > 0 ? Clamp01(room.most.x / length.x) : 0,
            length.y > 0 ? Clamp01(room.most.y / length.y) : 1};
}

void ScrollView::SetPosition(Vec2 position) {
    if (!content) return;
    Stop();
    const Room room = Left();
    Move(room.most - position * (room.most - room.least));
}

void ScrollView::Show(const Object& inside) {
    if (!content) return;
    Move(object.Get<Element>()->Area().Center() - object.PointToLocal(inside.Position()).xy());
    SetPosition(Position());
}

void ScrollView::Move(Vec2 way) {
    if (!horizontal) way.x = 0;
    if (!vertical) way.y = 0;
    if (way.x != 0 || way.y != 0) content->object.SetLocalPosition(content->object.LocalPosition() + way);
}

// Who touches a list that a finger moves or has set gliding means to stop it, and nothing that lies in it. So
// does a second finger that lands with the one that stops it.
void ScrollView::OnPotentialDrag(PointerEvent& event) {
    constexpr double together = 0.3; // seconds
    const bool hasJustBeenStopped = IsDragged() && TheWorld().clock.unscaledNow - stoppedAt_ < together;
    if (IsDragged()) TakeSpeedOfFinger();
    event.dragsUnmoved |= (hasJustBeenStopped || (isPushed_ && IsMoving())) && content && event.over &&
                          event.over->IsBelow(content->object);
    Stop();
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
    // A finger that was there before the list began to glide doesn't end that.
    if (IsDragged() || IsMoving() || !content || !IsActive()) return;
    if (event.dragsUnmoved) stoppedAt_ = TheWorld().clock.unscaledNow;
    Grip(event.finger, event.point - event.beyond);
}

// How far something is beyond one of its ends; the way back.
static float Beyond(float least, float most) { return least > 0 ? least : most < 0 ? most : 0; }

// Beyond an end the content follows a finger less and less.
static constexpr float GIVING = 0.55f;

void ScrollView::Grip(int finger, Vec2 point) {
    finger_ = finger;
    gripPoint_ = object.Get<Element>()->PointAt(point);
    // Where it would be if it gave way to the finger wholly, or it would jump when caught beyond an end.
    const auto pulled = [&](float least, float most, float length) {
        if (!elastic || length <= 0) return 0.0f;
        const float beyond = Beyond(least, most), rest = std::max(1 - std::abs(beyond) / length, 0.01f);
        return beyond - beyond / (GIVING * rest);
    };
    const Room room = Left();
    const Vec2 view = object.Get<Element>()->Area().size;
    grip_ = content->object.LocalPosition().xy() +
            Vec2(pulled(room.least.x, room.most.x, view.x), pulled(room.least.y, room.most.y, view.y));
    last_.reset();
}

void ScrollView::OnDrag(PointerEvent& event) {
    if (!content || !IsActive()) return;
    // The list follows one finger, and the next one when that is lifted. A hand that only rests there and
    // slips a little keeps it from nobody, even if it has stopped the list.
    const bool onlyStirs = input->OnlyStirs(event.pressPoint, event.point);
    if (event.finger != finger_) {
        const bool takesOver =
            IsDragged() ? isOnlyStirred_ && !onlyStirs : !onlyStirs || (event.dragsUnmoved && !IsMoving());
        if (!takesOver) return;
        Grip(event.finger, event.point - event.moved);
    }
    isOnlyStirred_ = onlyStirs;
    const Vec2 target = grip_ + object.Get<Element>()->PointAt(event.point) - gripPoint_;
    Move(target - content->object.LocalPosition().xy());
    const Room room = Left();
    const Vec2 view = object.Get<Element>()->Area().size;
    const auto back = [&](float least, float most, float length) {
        const float beyond = Beyond(least, most);
        if (!elastic || length <= 0) return beyond;
        return beyond - GIVING * beyond / (1 + GIVING * std::abs(beyond) / length);
    };
    Move({back(room.least.x, room.most.x, view.x), back(room.least.y, room.most.y, view.y)});
}

void ScrollView::OnEndDrag(PointerEvent& event) {
    if (event.finger != finger_) return;
    TakeSpeedOfFinger();
    finger_ = NO_FINGER;
}

void ScrollView::TakeSpeedOfFinger() {
    const Element& view = *object.Get<Element>();
    const Vec2 velocity = view.PointAt(input->VelocityOf(finger_)) - view.PointAt({});
    velocity_ = {horizontal ? velocity.x : 0, vertical ? velocity.y : 0};
    isPushed_ = true;
}

// While a finger holds the list, a wobble hardly gives it speed. Only who lets go flings it.
void ScrollView::FollowFinger(float seconds) {
    const Vec2 place = content->object.LocalPosition().xy();
    if (last_ && seconds > 0) velocity_ = Lerp(velocity_, (place - *last_) / seconds, Clamp01(seconds * 15));
    last_ = place;
}

void ScrollView::OnDisabled() {
    finger_ = NO_FINGER;
    Stop();
}

void ScrollView::OnWheel(float notches) {
    if (!content) return;
    // Quick enough to glide one step.
    const float speed = notches * wheelStep * -std::log(slowing);
    velocity_ += vertical ? Vec2(0, -speed) : Vec2(speed, 0);
    isPushed_ = false;
}

void ScrollView::Glide(float seconds) {
    const Room room = Left();
    const auto glide = [&](float least, float most, float& speed) {
        const float beyond = Beyond(least, most);
        if (std::abs(beyond) >= 0.5f) {
            speed *= std::exp(-20 * seconds);
            return elastic ? beyond * (1 - std::exp(-12 * seconds)) + speed * seconds : beyond;
        }
        speed = inertia ? speed * std::pow(slowing, seconds) : 0;
        if (std::abs(speed) < 1) speed = 0;
        // What is that near to an end is at the end, and free to leave it.
        const float way = beyond + speed * seconds;
        return elastic ? way : std::clamp(way, least, most);
    };
    Move({glide(room.least.x, room.most.x, velocity_.x), glide(room.least.y, room.most.y, velocity_.y)});
}

// In unscaled time: lists also scroll while a game stands still.
void ScrollView::OnLateFrame() {
    if (!content) return;
    const float seconds = TheWorld().clock.unscaledDelta;
    IsDragged() ? FollowFinger(seconds) : Glide(seconds);
    const Vec2 position = Position();
    if (scrollbar) {
        const Vec2 view = object.Get<Element>()->Area().size, all = content->Area().size;
        scrollbar->value = scrollbar->upright ? position.y : position.x;
        scrollbar->seen =
            scrollbar->upright ? view.y / std::max(all.y, 1.0f) : view.x / std::max(all.x, 1.0f);
        scrollbar->Show();
    }
    if (!(told_ == position)) onScroll.Invoke(told_ = position);
}

// ---- The bar ----

void Scrollbar::Show() {
    if (!handle) return;
    handle->object.SetActive(seen < 1); // nothing to scroll, nothing to pull
    const float length = std::clamp(seen, 0.08f, 1.0f), from = Clamp01(value) * (1 - length);
    handle->anchor = upright ? Anchor({0, from}, {1, from + length}) : Anchor({from, 0}, {from + length, 1});
}

// Where the middle of the handle would be under a finger, from 0 to 1.
float Scrollbar::PartAt(Vec2 pixel) const {
    const auto element = object.Get<Element>();
    const Rect area = element->Area();
    const Vec2 way = element->PointAt(pixel) - area.min;
    const float length = std::clamp(seen, 0.08f, 1.0f), all = upright ? area.size.y : area.size.x;
    if (length >= 1 || all <= 0) return value;
    return ((upright ? way.y : way.x) / all - length / 2) / (1 - length);
}

// A finger on the handle takes it where it is; beside it, the handle comes to the finger.
void Scrollbar::OnPointerDown(PointerEvent& event) {
    grip_ = PartAt(event.point) - value;
    const float length = std::clamp(seen, 0.08f, 1.0f);
    if (std::abs(grip_) * (1 - length) > length / 2) {
        grip_ = 0;
        OnDrag(event);
    }
}

void Scrollbar::OnDrag(PointerEvent& event) {
    value = Clamp01(PartAt(event.point) - grip_);
    onChange.Invoke(value);
}
