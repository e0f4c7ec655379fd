/*
 * Plays games by touch as people would, with one hand for each seat that is not a bot. Hands::Play
 * makes new hands when the game's name changes, shuffles them, and lets each one first carry on
 * its running touches in Advance and then decide on new ones in Play. Press, Tap and Drag only
 * begin a touch; its movement and its lifting come from later calls of Advance, by the times kept
 * in fingers_. The shared pace is set to a hand's own before that hand acts, since the waiting
 * times depend on it.
 */
#include "frames/Hand.h"

#include "frames/GameView.h"
#include "frames/seats/GameButtonView.h"
#include "frames/seats/GameCloseButtonView.h"
#include "frames/seats/SeatHost.h"
#include "framework/button/Bottone.h"
#include "framework/joystick/JoystickMobile.h"
#include "framework/touch/Touchable.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Pointers.h"
#include "runtime/ui/ScreenPoint.h"

namespace Ostrevan::Brisolas::Game {

// ---- What it sees ----

// How much faster than a child's the hand taps.
static float Haste() { return pace->tapsASecond / Pace{}.tapsASecond; }

// True about once in the given time: 0.25 seconds become 0.175 to 0.325 at normal haste. All calls
// of a hand share nextAt_, so two different intervals would hold each other up.
bool Hand::Every(float seconds) {
    if (!IsTime(nextAt_)) return false;
    nextAt_ = Now() + seconds * random.Float(0.7f, 1.3f) / Haste();
    return true;
}

Maybe<Object> Hand::Button() const {
    SeatHost* const host = SeatHost::Running();
    const GameButtonView* const view = host ? host->ButtonViewOf(player) : nullptr;
    // A hidden or greyed button counts as none, so callers need a single test to know whether a
    // press can do something.
    return view && view->object.IsActive() && view->bottone->IsInteractable() ? &view->bottone->object
                                                                              : nullptr;
}

Maybe<Object> Hand::Joystick() const {
    if (!*GameView::instance) return nullptr;
    const Ref<JoystickMobile> stick = GameView::instance->GetJoystickMobile(player);
    return stick && stick->IsActive() && stick->IsInteractable() ? &stick->object : nullptr;
}

const Object* Hand::SomethingToTouch() {
    std::vector<const Object*> things;
    for (const Touchable* thing : TheWorld().All<Touchable>()) things.push_back(&thing->object);
    // Seat buttons are left out because they belong to particular players, and the close button
    // because it would end the game.
    for (const Bottone* button : TheWorld().All<Bottone>())
        if (button->IsInteractable() && !button->object.Get<GameButtonView>() &&
            !button->object.Get<GameCloseButtonView>())
            things.push_back(&button->object);
    if (things.empty()) return nullptr;
    const Object* thing = things[std::size_t(random.Int(0, int(things.size())))];
    // Something may lie over it.
    const Object* hit = pointers->HitAt(ScreenPoint(*thing));
    // A hit on a part of the thing counts as well. If something else covers it, the result is
    // null, and no other thing is tried.
    return hit && (hit == thing || hit->IsBelow(*thing)) ? thing : nullptr;
}

// ---- What it does ----

Vec2 Hand::AimAt(Vec2 point, float error) {
    const Vec2 screen = drawing->ScreenSize();
    // The error is a share of the screen's width, but of no more than 9/16 of its height. On 2000
    // by 1600 that is 900, so an error of 0.1 misses by up to 90.
    return point + random.InUnitCircle() * (error * std::min(screen.x, screen.y * 9 / 16));
}
Vec2 Hand::AimAlong(Vec2 direction, float errorInDegrees) {
    return Rotated(direction, random.Float(-errorInDegrees, errorInDegrees));
}

// Seat numbers stay below 10, so no two fingers share an id: finger 1 of seat 2 has 200 + 10 + 2 =
// 212.
static int TouchId(Player player, int finger) { return 200 + 10 * finger + static_cast<int>(player); }

void Hand::Press(Vec2 point, Finger finger) {
    if (!IsPressing(finger)) {
        input->Press(TouchId(player, finger), point);
        fingers_[finger].downAt = Now();
    }
    fingers_[finger].isDown = true;
    // Also for a finger that is already down: a planned lift or drag is called off, and the finger
    // holds until it is released or given a new plan.
    fingers_[finger].liftAt = fingers_[finger].dragSeconds = 0;
}
void Hand::Move(Vec2 point, Finger finger) {
    if (IsPressing(finger)) input->Move(TouchId(player, finger), point);
}
void Hand::Release(Finger finger) {
    if (IsPressing(finger)) input->Release(TouchId(player, finger));
    // Clears the planned times even if the finger was not down, so that nothing old acts on its
    // next touch.
    fingers_[finger] = {};
}
void Hand::ReleaseAll() {
    for (const Finger finger : {FirstFinger, SecondFinger}) Release(finger);
}

bool Hand::Tap(const Object* object, Finger finger) { return object && Tap(ScreenPoint(*object), finger); }
bool Hand::Tap(Vec2 point, Finger finger) {
    // The waiting time is shared by both fingers, so the limit holds for the hand as a whole.
    if (IsPressing(finger) || !IsTime(nextTapAt_)) return false;
    nextTapAt_ = Now() + 1 / (mostTapsASecond * Haste());
    TapAtOnce(point, finger);
    return true;
}
// Heeds no tapping limit, so the caller has to keep the pace. Advance lifts the finger when liftAt
// has come.
void Hand::TapAtOnce(Vec2 point, Finger finger) {
    Press(point, finger);
    fingers_[finger].liftAt = Now() + random.Float(0.05f, 0.1f) / Haste();
}

// The end of as much of a straight way as lies on the screen.
static Vec2 WithinScreen(Vec2 from, Vec2 to) {
    // Shortens the way and keeps its direction, which clamping each coordinate would bend. With
    // last.x at 1000, a way from x 900 to 1100 is cut to (1000 - 900) / 200 = half, and ends at
    // 1000.
    const Vec2 way = to - from, last = drawing->ScreenSize() - Vec2(1, 1);
    float part = 1;
    if (way.x != 0) part = std::min(part, ((way.x > 0 ? last.x : 0) - from.x) / way.x);
    if (way.y != 0) part = std::min(part, ((way.y > 0 ? last.y : 0) - from.y) / way.y);
    return from + way * Clamp01(part);
}

bool Hand::Drag(Vec2 from, Vec2 to, float seconds, Finger finger) {
    // A drag needs a duration above zero, since Advance divides by it and takes zero for no drag.
    // The rest holds the finger still at the end before it lifts.
    constexpr float shortest = 0.01f, rest = 0.1f;
    if (IsPressing(finger)) return false;
    // Has to come before the plan is filled in, because Press clears liftAt and dragSeconds.
    Press(from, finger);
    FingerState& state = fingers_[finger];
    state.from = from;
    state.to = WithinScreen(from, to);
    state.dragSeconds = std::max(seconds, shortest);
    state.liftAt = Now() + state.dragSeconds + rest;
    return true;
}

void Hand::Steer(Vec2 direction, Finger finger) {
    const Object* const joystick = Joystick();
    if (!joystick || direction == Vec2()) return Release(finger);
    const float reach = joystick->Get<JoystickMobile>()->distanzaMassima;
    const Vec2 middle = ScreenPoint(*joystick);
    // Presses only the first time; while the finger is down, later calls just move it from where
    // it is.
    Press(middle, finger);
    // The reach is in the joystick's own units, so the distance between two screen points converts
    // it.
    Move(middle + direction * Distance(middle, ScreenPoint(*joystick, {0, reach})), finger);
}

void Hand::Advance() {
    for (const Finger finger : {FirstFinger, SecondFinger}) {
        // A reference on purpose: after a Release the times below read as zero, and both steps are
        // skipped.
        const FingerState& state = fingers_[finger];
        if (!input->IsDown(TouchId(player, finger))) Release(finger); // the system may take a finger away
        // Moving comes before lifting, so that even after a long frame the finger gets to the end
        // of its way first.
        if (state.dragSeconds > 0)
            Move(Lerp(state.from, state.to, Clamp01(float(Now() - state.downAt) / state.dragSeconds)),
                 finger);
        if (state.liftAt > 0 && IsTime(state.liftAt)) Release(finger);
    }
}

void Hand::Play() {
    if (!Every(0.25f)) return;
    if (const Object* joystick = Joystick(); joystick && random.Chance(0.7f)) {
        Press(ScreenPoint(*joystick));
        Move(ScreenPoint(*joystick, random.OnUnitCircle() * 120));
        return;
    }
    // Lets go of the joystick first; otherwise the tap below would find the finger down and make
    // no new press.
    Release();
    const Object* button = Button();
    const Object* thing = button && random.Chance(0.7f) ? button : SomethingToTouch();
    if (thing) TapAtOnce(ScreenPoint(*thing), FirstFinger);
}

// ---- People who play every game alike ----

namespace {

class IdleHand : public Hand {
    void Play() override {}
};
const Hands::Of<IdleHand> idleHand("idle");

// Bangs on its button seven times a second, as five-year-olds do. Without one it pulls its joystick about, or
// taps and wipes anywhere.
class HammeringHand : public Hand {
public:
    // The shortest gap that Every(1 / 7) leaves is 0.7 / 7 = 0.1 seconds, which is ten taps a
    // second. A lower limit would swallow some.
    HammeringHand() { mostTapsASecond = 10; } // at its fastest

private:
    void Play() override {
        if (!Button() && Joystick()) return Hand::Play();
        // Every is asked last, so that a beat is not used up while the finger is still down.
        if (IsPressing() || !Every(1 / 7.0f)) return;
        if (Button())
            Tap(Button());
        else
            TapOrWipe(RandomPoint());
    }

    Vec2 RandomPoint() { return drawing->ScreenSize() * Vec2(random.Float(0, 1), random.Float(0, 1)); }

    void TapOrWipe(Vec2 point) {
        const Object* const hit = pointers->HitAt(point);
        // A random tap here would leave the game. The hit may be a part of the button, hence the
        // look at its parents.
        if (hit && hit->GetInParents<GameCloseButtonView>()) return;
        random.Chance(0.5f) ? Tap(point) : Drag(point, RandomPoint(), 0.1f);
    }
};
const Hands::Of<HammeringHand> hammeringHand("hammering");

// Presses its button, or pushes its joystick somewhere, and never lets go.
class HoldingHand : public Hand {
    void Play() override {
        // Controls are lit for a moment before the countdown, too. A press would come to nothing then.
        const bool isLit = Button() || Joystick();
        // See stands first, so that it hears of the state on every call, before another test can
        // cut the condition short.
        if (!isLit_.See(isLit) || !isLit || IsPressing()) return;
        if (Button())
            Press(ScreenPoint(*Button()));
        else
            Steer(random.OnUnitCircle());
    }

    Reaction<bool> isLit_;
};
const Hands::Of<HoldingHand> holdingHand("holding");

} // namespace

// ---- All of them ----

std::map<std::string, Hands::Maker, std::less<>>& Hands::Makers() {
    // A local static is made on first use, so it is ready even for objects that other files create
    // at program start.
    static std::map<std::string, Maker, std::less<>> makers;
    return makers;
}

void Hands::Begin(std::string_view game) {
    game_ = game;
    // Hands are about to be destroyed, and a finger still down would have nobody left to lift it.
    for (const auto& hand : hands_) hand->ReleaseAll();
    hands_.clear();
    if (game.empty()) return;
    const auto own = Makers().find(game);
    Random seeds = TheWorld().random; // a copy: the game's random numbers go on as they would without hands
    for (const Player player : GameView::instance->GetPlayersPlaying()) {
        if (GameView::instance->IsPlayerBot(player)) continue;
        auto& hand = hands_.emplace_back(own == Makers().end() ? std::make_unique<Hand>() : own->second());
        hand->player = player;
        // Each hand draws from its own sequence, so what one does never shifts the chances of
        // another.
        hand->random.Seed(seeds.Next());
    }
    lots_.Seed(seeds.Next());
    // Only after lots_ is seeded, because DrawPace may draw from it.
    for (const auto& hand : hands_) hand->pace_ = DrawPace();
    nextBang_ = 0;
}

Pace Hands::DrawPace() {
    if (people == People::QUICK) return {0.1, 9};
    if (people == People::MIXED) return {lots_.Float(0.1f, 0.3f), lots_.Float(5, 9)};
    return {};
}

// Now and then quick people all bang on their buttons at once, for three seconds.
bool Hands::AllBang() {
    const double now = TheWorld().clock.InGame();
    // With nextBang_ at 20, the banging lasts from 20 to 23; then the next start is drawn, between
    // 33 and 47.
    if (now >= nextBang_ + 3) nextBang_ = now + lots_.Float(10, 24);
    return people == People::QUICK && now >= nextBang_;
}

void Hands::Play(std::string_view game) {
    if (game != game_) Begin(game);
    // Touches of one frame count in the order they came, so the hands draw lots. In turns, those that tap at
    // one pace would always meet in the same order.
    for (std::size_t left = hands_.size(); left > 1; --left)
        std::swap(hands_[left - 1], hands_[std::size_t(lots_.Int(0, int(left)))]);
    // Asked once for all hands, so that they bang together.
    const bool bang = AllBang();
    for (const auto& hand : hands_) {
        pace = hand->pace_;
        hand->Advance();
        if (GameView::instance->finished()) {
            hand->ReleaseAll();
        } else if (bang && hand->Button()) {
            // A liftAt of zero means that no end is planned. Tap refuses a finger that is down, so
            // a held one has to be lifted first.
            if (hand->fingers_[0].liftAt == 0) hand->Release(); // it held on
            hand->Tap(hand->Button());
        } else {
            hand->Play();
        }
    }
}

} // namespace Ostrevan::Brisolas::Game
