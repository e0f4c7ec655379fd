#include "frames/Hand.h"

#include "frames/GameView.h"
#include "frames/seats/GameButtonView.h"
#include "frames/seats/GameCloseButtonView.h"
#include "frames/seats/GameJoystickView.h"
#include "framework/button/Bottone.h"
#include "framework/joystick/JoystickMobile.h"
#include "framework/touch/Touchable.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Pointers.h"
#include "runtime/ui/ScreenPoint.h"

namespace Ostrevan::Brisolas::Game {

static double Now() { return TheWorld().clock.unscaledNow; }

// ---- What it sees ----

bool Hand::Every(float seconds) {
    if (Now() < nextAt_) return false;
    nextAt_ = Now() + seconds * random.Float(0.7f, 1.3f);
    return true;
}

Object* Hand::Button() const {
    for (const GameButtonView* view : TheWorld().All<GameButtonView>())
        if (view->player == player && view->bottone->IsInteractable()) return &view->bottone->object;
    return nullptr;
}

Object* Hand::Joystick() const {
    for (const GameJoystickView* view : TheWorld().All<GameJoystickView>())
        if (view->player == player && view->joystickMobile->IsInteractable())
            return &view->joystickMobile->object;
    return nullptr;
}

const Object* Hand::SomethingToTouch() {
    std::vector<const Object*> things;
    for (const Touchable* thing : TheWorld().All<Touchable>()) things.push_back(&thing->object);
    for (const Bottone* button : TheWorld().All<Bottone>())
        if (button->IsInteractable() && !button->object.Get<GameButtonView>() &&
            !button->object.Get<GameCloseButtonView>())
            things.push_back(&button->object);
    if (things.empty()) return nullptr;
    const Object* thing = things[std::size_t(random.Int(0, int(things.size())))];
    // Something may lie over it.
    const Object* hit = pointers->HitAt(ScreenPoint(*thing));
    return hit && (hit == thing || hit->IsBelow(*thing)) ? thing : nullptr;
}

// ---- What it does ----

static int FingerOf(Player player) { return 200 + static_cast<int>(player); }

void Hand::Tap(const Object* object) {
    if (object) Tap(ScreenPoint(*object));
}
void Hand::Tap(Vec2 point) {
    if (isPressing_) return;
    Press(point);
    liftAt_ = Now() + random.Float(0.05f, 0.1f);
}
void Hand::Press(Vec2 point) {
    if (!isPressing_) input->Press(FingerOf(player), point);
    isPressing_ = true;
    liftAt_ = 0;
}
void Hand::Move(Vec2 point) {
    if (isPressing_) input->Move(FingerOf(player), point);
}
void Hand::Release() {
    if (isPressing_) input->Release(FingerOf(player));
    isPressing_ = false;
    liftAt_ = 0;
}

void Hand::Play() {
    if (!Every(0.25f)) return;
    if (const Object* joystick = Joystick(); joystick && random.Chance(0.7f)) {
        Press(ScreenPoint(*joystick));
        Move(ScreenPoint(*joystick, random.OnUnitCircle() * 120));
        return;
    }
    Release();
    const Object* button = Button();
    Tap(button && random.Chance(0.7f) ? button : SomethingToTouch());
}

// ---- All of them ----

std::map<std::string, Hands::Maker, std::less<>>& Hands::Makers() {
    static std::map<std::string, Maker, std::less<>> makers;
    return makers;
}

void Hands::Begin(std::string_view game) {
    game_ = game;
    for (const auto& hand : hands_) hand->Release();
    hands_.clear();
    if (game.empty()) return;
    const auto own = Makers().find(game);
    Random seeds = TheWorld().random; // a copy: the game's chance goes on as it would without hands
    for (const Player player : GameView::instance->GetPlayersPlaying()) {
        if (GameView::instance->IsPlayerBot(player)) continue;
        auto& hand = hands_.emplace_back(own == Makers().end() ? std::make_unique<Hand>() : own->second());
        hand->player = player;
        hand->random.Seed(seeds.Next());
    }
}

void Hands::Play(std::string_view game) {
    if (game != game_) Begin(game);
    for (const auto& hand : hands_) {
        if (hand->liftAt_ > 0 && Now() >= hand->liftAt_) hand->Release();
        if (GameView::instance->finished())
            hand->Release();
        else
            hand->Play();
    }
}

} // namespace Ostrevan::Brisolas::Game
