#include "app/RestingFingers.h"

#include "frames/GameView.h"
#include "frames/seats/GameScoreView.h"
#include "framework/button/Bottone.h"
#include "framework/joystick/JoystickMobile.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Element.h"
#include "runtime/ui/ScreenPoint.h"

using Ostrevan::Brisolas::Game::GameScoreView;

// Also where a control only comes later, with the end of the countdown.
static bool IsOnControl(Vec2 point) {
    const auto holds = [&](const Object& area) {
        const auto element = area.Get<Element>();
        return element && element->Area().Contains(element->PointAt(point));
    };
    return std::ranges::any_of(TheWorld().All<JoystickMobile>(),
                               [&](const auto* stick) { return holds(*stick->triggerJoystick); }) ||
           std::ranges::any_of(TheWorld().All<Bottone>(),
                               [&](const auto* button) { return holds(button->object); });
}

bool RestingFingers::Land(Vec2 point) {
    if (IsOnControl(point)) return false;
    input->Press(FIRST_ID + down_++, point);
    return down_ == COUNT;
}

void RestingFingers::Play(bool isInGame) {
    if (!isInGame)
        while (down_ > 0) input->Release(FIRST_ID + --down_);
    if (!isInGame || down_ > 0) return;
    const Vec2 last = drawing->ScreenSize() - Vec2(1, 1);
    std::vector<Vec2> points;
    for (const Vec2 share : {Vec2(0, 0.5f), {1, 0.5f}, {0, 0}, {1, 1}, {1, 0}, {0, 1}})
        points.push_back(last * share);
    for (const GameScoreView* score : TheWorld().All<GameScoreView>())
        points.push_back(ScreenPoint(score->object));
    std::rotate(points.begin(), points.end() - 1, points.end()); // one score at least
    for (const Vec2 point : points)
        if (Land(point)) return;
}
