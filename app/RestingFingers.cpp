#include "app/RestingFingers.h"

#include "frames/LevelController.h"
#include "frames/seats/GameButtonView.h"
#include "frames/seats/GameScoreView.h"
#include "framework/button/Bottone.h"
#include "framework/joystick/JoystickMobile.h"
#include "framework/touch/Touchable.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/physics/Collider.h"
#include "runtime/ui/Element.h"
#include "runtime/ui/ScreenPoint.h"

using Ostrevan::Brisolas::Game::GameButtonView;
using Ostrevan::Brisolas::Game::GameScoreView;

static constexpr float WIDEST_SHIFT = 2 / 65.0f; // 2 mm on a phone, in parts of the screen's shorter side

// A thumb that has lain on a button since before it was on has not pressed it, unless lifting it is a move.
// Of a button that nobody listens to yet, it isn't known.
static bool MayRestOn(const Bottone& button) {
    const GameButtonView* seat = button.object.Get<GameButtonView>();
    const bool isKnown = seat && (seat->onPress.HasListeners() || !seat->letsThumbsWait);
    return isKnown && !seat->IsHeld() && !button.IsInteractable();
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

// Fingers that land between two turns have landed in neither.
void RestingFingers::Hear(std::string_view event) {
    if (event == "level_begin") opensAt_ = std::numeric_limits<double>::infinity();
    if (event == "play" || event == "turn") opensAt_ = TheWorld().clock.unscaledNow + 0.1;
}

bool RestingFingers::IsOpen() const {
    const auto rules = TheWorld().Find<LevelController>();
    return TheWorld().clock.unscaledNow >= opensAt_ || (rules && rules->canTap());
}

std::optional<Vec2> RestingFingers::PlaceToRest() {
    const bool isOpen = IsOpen();
    const Vec2 screen = drawing->ScreenSize(), last = screen - Vec2(1, 1);
    std::vector<Vec2> places;
    if (isOpen || random_.Chance(0.5f)) {
        for (const Vec2 corner : {Vec2(0, 0), {1, 1}, {1, 0}, {0, 1}}) places.push_back(last * corner);
        for (const GameScoreView* score : TheWorld().All<GameScoreView>())
            places.push_back(ScreenPoint(score->object));
        for (const GameButtonView* button : TheWorld().All<GameButtonView>())
            if (MayRestOn(*button->bottone)) places.push_back(ScreenPoint(button->object));
    } else {
        for (const Vec2 share : {Vec2(0, 0.5f), {1, 0.5f}, {random_.Value(), random_.Value()}})
            places.push_back(last * share);
        for (const Collider* piece : TheWorld().All<Collider>()) places.push_back(ScreenPoint(piece->object));
    }
    const Vec2 place = places[std::size_t(random_.Int(0, int(places.size())))];
    if (!Rect{{0, 0}, screen}.Contains(place) || IsOnControl(place) || (isOpen && IsOnThing(place)))
        return {};
    return place;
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
            const float width = std::min(drawing->ScreenSize().x, drawing->ScreenSize().y);
            input->Move(id, finger.home + random_.InUnitCircle() * (WIDEST_SHIFT * width));
            finger.stirAt = now + random_.Float(0.2f, 2);
        } else if (!isDown && now >= finger.changeAt) {
            const std::optional<Vec2> place = PlaceToRest();
            finger.changeAt = now + (place ? random_.Float(1, 12) : 0.1f);
            if (!place) continue;
            finger.home = *place;
            input->Press(id, *place);
        }
    }
}
