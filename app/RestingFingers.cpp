#include "app/RestingFingers.h"

#include "frames/LevelController.h"
#include "frames/seats/GameButtonView.h"
#include "frames/seats/GameScoreView.h"
#include "framework/button/Bottone.h"
#include "framework/joystick/JoystickMobile.h"
#include "framework/touch/Touchable.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/drive/Journal.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Collider.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/PointerHandler.h"
#include "runtime/ui/ScreenPoint.h"

using Ostrevan::Brisolas::Game::GameButtonView;
using Ostrevan::Brisolas::Game::GameScoreView;
using Ostrevan::Shared::NPlayers::LevelController;

static constexpr float WIDEST_SHIFT = 2 / 65.0f; // 2 mm on a phone, in parts of the screen's shorter side

// A thumb that has lain on a button since before it was on has not pressed it, unless lifting it is a move.
// Of one whose view nobody listens to, it isn't known.
static bool MayRestOn(const Bottone& button) {
    const GameButtonView* seat = button.object.Get<GameButtonView>();
    return seat && seat->onPress.HasListeners() && !seat->IsHeld() && !button.IsInteractable();
}

// Also where a control only comes later, with the end of the countdown.
static bool IsOnControl(Vec2 point) {
    const auto holds = [&](const Object& area) {
        const auto element = area.Get<Element>();
        return element && element->Area().Contains(element->PointAt(point));
    };
    return std::ranges::any_of(TheWorld().All<JoystickMobile>(),
                               [&](const auto* stick) { return holds(*stick->triggerJoystick); }) ||
           std::ranges::any_of(TheWorld().All<Bottone>(), [&](const auto* button) {
               return !MayRestOn(*button) && holds(button->object);
           });
}

// Whoever lands there in mid-match has touched it.
static bool IsOnThing(Vec2 point) {
    return std::ranges::any_of(TheWorld().All<Touchable>(), [&](const auto* thing) {
        const auto shape = thing->object.template Get<Collider>();
        const Camera& camera = thing->telecamera ? *thing->telecamera : *Camera::Main();
        return shape && shape->Contains(camera.ScreenToWorld(point).xy());
    });
}

namespace {
// Lies over everything where one finger lands, and is gone with the frame.
struct Control : TouchArea, PointerHandler {
    Vec2 place;
    bool Catches(Vec2 point, const Rect&) override { return Distance(point, place) < 1; }
    void OnFrame() override { object.Destroy(); }
};
DESCRIBE(Control, TouchArea) {}
} // namespace

static void CoverWithControl(Vec2 pixel) {
    Object& object = Object::Create("Control");
    object.Add<Canvas>().order = 1000;
    object.Get<Element>()->LayOut();
    object.Add<Control>().place = Canvas::PointIn(object, pixel).value_or(Vec2());
}

// Fingers that land between two turns have landed in neither.
void RestingFingers::Hear(std::string_view event) {
    if (event == "level_begin") opensAt_ = std::numeric_limits<double>::infinity();
    if (event == "play" || event == "turn") opensAt_ = TheWorld().clock.unscaledNow + 0.1;
}

bool RestingFingers::IsOpen() const {
    const auto rules = TheWorld().Find<LevelController>();
    return TheWorld().clock.unscaledNow >= opensAt_ || (rules && rules->canTap());
}

Vec2 RestingFingers::Shift() {
    const Vec2 screen = drawing->ScreenSize();
    return random_.InUnitCircle() * (WIDEST_SHIFT * std::min(screen.x, screen.y));
}

// Where it would play, a control covers the game.
void RestingFingers::Land(int id, Finger& finger) {
    const bool isOpen = IsOpen(), isOnBoard = random_.Chance(0.5f);
    const Vec2 last = drawing->ScreenSize() - Vec2(1, 1);
    std::vector<Vec2> places;
    if (isOnBoard) {
        for (const Vec2 share : {Vec2(0, 0.5f), {1, 0.5f}, {random_.Value(), random_.Value()}})
            places.push_back(last * share);
        for (const Collider* piece : TheWorld().All<Collider>())
            places.push_back(ScreenPoint(piece->object) + Shift());
    } else {
        for (const Vec2 corner : {Vec2(0, 0), {1, 1}, {1, 0}, {0, 1}}) places.push_back(last * corner);
        for (const GameScoreView* score : TheWorld().All<GameScoreView>())
            places.push_back(ScreenPoint(score->object));
        for (const GameButtonView* button : TheWorld().All<GameButtonView>())
            if (MayRestOn(*button->bottone)) places.push_back(ScreenPoint(button->object));
    }
    // By rounding, a control may not reach the outermost pixels.
    Vec2 place = places[std::size_t(random_.Int(0, int(places.size())))];
    place = {std::clamp(place.x, 1.0f, last.x), std::clamp(place.y, 1.0f, last.y)};
    const bool isCovered = IsOnControl(place) || (isOpen && (isOnBoard || IsOnThing(place)));
    if (isCovered) CoverWithControl(place);
    input->Press(id, place);
    journal->Note("hand", {{"x", place.x}, {"y", place.y}});
    finger.home = place;
    finger.changeAt =
        TheWorld().clock.unscaledNow + (isCovered ? random_.Float(0, 0.5f) : random_.Float(1, 12));
}

void RestingFingers::Play(bool isInGame) {
    const double now = TheWorld().clock.unscaledNow;
    int id = FIRST_ID;
    for (Finger& finger : fingers_) {
        const bool isDown = input->IsDown(++id);
        if (!isInGame) {
            input->Release(id);
            finger.changeAt = now + random_.Float(0, 2); // before the countdown is over
        } else if (isDown && now >= finger.changeAt) {
            input->Release(id);
            finger.changeAt = now + random_.Float(0.2f, 2);
        } else if (isDown && now >= finger.stirAt) {
            input->Move(id, finger.home + Shift());
            finger.stirAt = now + random_.Float(0.2f, 2);
        } else if (!isDown && now >= finger.changeAt) {
            Land(id, finger);
        }
    }
}
