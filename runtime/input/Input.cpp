#include "runtime/input/Input.h"

#include "runtime/draw/Drawing.h"
#include "runtime/input/KeyFingers.h"

#include <algorithm>

// ---- One reader ----

void TouchTrail::Add(int finger, Touch::Phase phase, Vec2 point) {
    // Only the last of several moves counts, so a reader that does not look for long costs nothing.
    for (auto change = waiting_.rbegin(); phase == Touch::Phase::Moved && change != waiting_.rend();
         ++change) {
        if (change->finger != finger) continue;
        if (change->phase != Touch::Phase::Moved) break;
        change->point = point;
        return;
    }
    waiting_.push_back({finger, phase, point, TheWorld().clock.unscaledNow});
}

void TouchTrail::Take(int finger, double pressTime) {
    for (Touch& touch : all_) touch.isTaken |= touch.finger == finger && touch.pressTime == pressTime;
    for (Change& change : waiting_) change.isTaken |= change.finger == finger && change.time == pressTime;
    isFreeOld_ = true;
}

void TouchTrail::Look() {
    isFreeOld_ = true;
    std::erase_if(all_, [](const Touch& touch) { return !touch.IsDown(); });
    for (Touch& touch : all_) {
        touch.phase = Touch::Phase::Resting;
        touch.moved = {};
    }
    late_.clear();
    std::erase_if(waiting_, [&](const Change& change) {
        const bool isLate = std::find(late_.begin(), late_.end(), change.finger) != late_.end();
        if (!isLate && Apply(change)) return true;
        if (!isLate) late_.push_back(change.finger);
        return false;
    });
    for (Touch& touch : all_) Measure(touch);
}

// Frames don't tell when within them a finger landed and was lifted. So a shorter stroke counts as one of a
// tenth of a second, and one that is lifted is at least as fast as it was in the frame before, unless it has
// turned back since.
void TouchTrail::Measure(Touch& touch) {
    constexpr double measured = 0.1, rounding = 0.001;
    const double now = TheWorld().clock.unscaledNow;
    auto& way = touch.way;
    if (touch.phase == Touch::Phase::Began) way.fill({now, touch.point});
    const auto isOldEnough = [&](const Touch::Place& place) {
        return now - place.time > measured - rounding;
    };
    const auto old = std::ranges::find_if(way, isOldEnough);
    const Touch::Place& from = old == way.end() ? way.back() : *old;
    const Vec2 velocity = (touch.point - from.point) / float(std::max(now - from.time, measured));
    const bool hasTurned = Dot(touch.moved, touch.velocity) < 0;
    if (touch.IsDown() || hasTurned || velocity.Length() > touch.velocity.Length()) touch.velocity = velocity;
    if (now - way[0].time < measured / 3 - rounding) return;
    std::shift_right(way.begin(), way.end(), 1);
    way[0] = {now, touch.point};
}

// False when this finger has already begun or ended in this look.
bool TouchTrail::Apply(const Change& change) {
    const auto touch =
        std::find_if(all_.begin(), all_.end(), [&](const Touch& t) { return t.finger == change.finger; });
    if (change.phase == Touch::Phase::Began) {
        if (touch != all_.end()) return false;
        all_.push_back({.finger = change.finger,
                        .point = change.point,
                        .pressPoint = change.point,
                        .pressTime = change.time,
                        .isTaken = change.isTaken});
        return true;
    }
    if (touch == all_.end()) return true;
    if (touch->phase == Touch::Phase::Began || !touch->IsDown()) return false;
    touch->moved += change.point - touch->point;
    touch->point = change.point;
    touch->phase = change.phase;
    return true;
}

std::span<const Touch> TouchTrail::Free() {
    if (!std::exchange(isFreeOld_, false)) return free_;
    const auto isLost = [&](Touch& seen) {
        const auto now = std::ranges::find_if(all_, [&](const Touch& touch) {
            return touch.isTaken && touch.finger == seen.finger && touch.pressTime == seen.pressTime;
        });
        if (!seen.IsDown() || now == all_.end()) return false;
        seen = *now;
        seen.phase = Touch::Phase::Canceled;
        return true;
    };
    std::erase_if(free_, std::not_fn(isLost));
    std::ranges::copy_if(all_, std::back_inserter(free_), std::not_fn(&Touch::isTaken));
    return free_;
}

// ---- What happens ----

void Input::Change(int finger, Touch::Phase phase, Vec2 point) {
    pointer_ = point;
    frames_.Add(finger, phase, point);
    steps_.Add(finger, phase, point);
}

void Input::Hover(Vec2 point) {
    pointer_ = point;
    hasMouse_ = true;
}

void Input::Press(int finger, Vec2 point) {
    hasMouse_ |= finger < 0;
    if (IsDown(finger)) Release(finger);
    down_.push_back({finger, point});
    Change(finger, Touch::Phase::Began, point);
}

void Input::Move(int finger, Vec2 point) {
    for (Down& down : down_) {
        if (down.finger != finger || down.point == point) continue;
        down.point = point;
        Change(finger, Touch::Phase::Moved, point);
    }
}

void Input::End(int finger, Touch::Phase phase) {
    const auto down =
        std::find_if(down_.begin(), down_.end(), [&](const Down& d) { return d.finger == finger; });
    if (down == down_.end()) return;
    Change(finger, phase, down->point);
    down_.erase(down);
}
void Input::Release(int finger) { End(finger, Touch::Phase::Ended); }
void Input::Cancel(int finger) { End(finger, Touch::Phase::Canceled); }

void Input::Take(int finger) {
    for (const Touch& touch : frames_.All())
        if (touch.finger == finger) {
            steps_.Take(finger, touch.pressTime);
            return frames_.Take(finger, touch.pressTime);
        }
}

// A frame sees a key change once. Of what comes on top of a change that still waits, only the outcome counts,
// so that no key stays down which nobody holds.
void Input::Press(Key key) {
    const std::size_t k = std::size_t(key);
    if (held_[k] ^ toGoDown_[k] ^ toGoUp_[k]) return; // it is down
    if (!held_[k] && toGoUp_[k])
        toGoUp_.reset(k);
    else
        toGoDown_.set(k);
    keyFingers->Press(key);
}

void Input::Release(Key key) {
    const std::size_t k = std::size_t(key);
    if (!(held_[k] ^ toGoDown_[k] ^ toGoUp_[k])) return;
    if (held_[k] && toGoDown_[k])
        toGoDown_.reset(k);
    else
        toGoUp_.set(k);
    keyFingers->Release(key);
}

void Input::CancelAll() {
    keyFingers->Forget();
    while (!down_.empty()) Cancel(down_.back().finger);
    toGoDown_ &= ~held_;
    toGoUp_ |= held_ | toGoDown_;
}

// ---- What is seen ----

// Once a frame, for whoever asks first.
void Input::Look() {
    if (std::exchange(lookedIn_, TheWorld().clock.frame) == TheWorld().clock.frame) return;
    frames_.Look();
    // While the game stands still no step looks, and what happens passes it by.
    if (TheWorld().clock.scale == 0) steps_.Look();
    wheel_ = std::exchange(turning_, 0.0f);
    // A key that was pressed and let go within one frame is held for this one.
    wentDown_ = toGoDown_ & ~held_;
    wentUp_ = toGoUp_ & held_;
    held_ = (held_ | wentDown_) & ~wentUp_;
    toGoDown_ &= ~wentDown_;
    toGoUp_ &= ~wentUp_;
}

void Input::BeforePhysicsSteps() {
    inSteps_ = true;
    stepLooked_ = false;
}

void Input::OnPhysicsStep(float) {
    LookInStep(); // also when nobody asked
    stepLooked_ = false;
}

void Input::LookInStep() {
    if (!std::exchange(stepLooked_, true)) steps_.Look();
}

TouchTrail& Input::Trail() {
    inSteps_ ? LookInStep() : Look();
    return inSteps_ ? steps_ : frames_;
}

const Touch* Input::Find(int finger) {
    for (const Touch& touch : Touches())
        if (touch.finger == finger) return &touch;
    return nullptr;
}

std::optional<Vec2> Input::PointOf(int finger) const {
    for (const Down& down : down_)
        if (down.finger == finger) return down.point;
    return {};
}

Vec2 Input::VelocityOf(int finger) {
    for (const Touch& touch : AllTouches())
        if (touch.finger == finger) return touch.velocity;
    return {};
}

bool Input::OnlyStirs(Vec2 pressPoint, Vec2 point) {
    constexpr float widest = 0.035f; // in parts of the screen's shorter side
    const Vec2 screen = drawing->ScreenSize();
    return Distance(point, pressPoint) < widest * std::min(screen.x, screen.y);
}

bool Input::Rests(const Touch& touch) const {
    constexpr float longestTap = 2; // seconds
    const bool hasLainLong = TheWorld().clock.unscaledNow - touch.pressTime > longestTap;
    return (hasLainLong && OnlyStirs(touch.pressPoint, touch.point)) || touch.pressTime < restingSince_;
}
