/*
 * Reports the ball's arrival in a goal to the controller, and shows or hides decoration as modes
 * are selected. A goal hands over its side, its particles and its current colour, so the
 * controller need not look up which goal was hit. The net bottom goes inactive when the ball comes
 * in and returns when the goal is next enabled.
 */
#include "games/arcade/soccer_physics/SoccerPhysicsGoal.h"

#include "games/arcade/soccer_physics/SoccerPhysicsBall.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

DESCRIBE(SoccerPhysicsGoal, Component) {
    FIELDS(isLeftGoal, isBasketGoal, colorsSprites, colorsLines, sprites, lines, particles);
    MAY_BE_NONE(netBottom);
}

void SoccerPhysicsGoal::ChangeGoalColor(Color color) {
    if (colorsSprites)
        for (const Ref<SpriteRenderer>& sprite : sprites) sprite->color = color;
    if (colorsLines)
        for (const Ref<LineRenderer>& line : lines) line->color = color;
    // A goal that colours nothing keeps its former currentColor, and that is what HandleGoal
    // receives.
    if (colorsSprites || colorsLines) currentColor = color;
}

void SoccerPhysicsGoal::OnEnabled() {
    if (netBottom) netBottom->SetActive(true);
}

void SoccerPhysicsGoal::OnTriggerEntered(const Contact& contact) {
    SoccerPhysicsController& controller = **SoccerPhysicsController::instance;
    // Kickers can enter the trigger as well, so only the very object of the current ball counts.
    if (!controller.ball || &contact.other.object != &controller.ball->object) return;
    if (isBasketGoal) controller.ball->EnterNet();
    if (netBottom) netBottom->SetActive(false);
    controller.HandleGoal(isLeftGoal, particles, currentColor);
}

DESCRIBE(SoccerPhysicsModeSpecific, Component) {
    FIELDS(usedOnBasketBall, usedOnFootball, usedOnSoccer, usedOnVolley, usedOnSquare);
    type.Needs<SpriteRenderer>();
}

void SoccerPhysicsModeSpecific::OnCreated() {
    // Stays hidden until a mode is announced, whatever the template has enabled.
    Show(false);
    SoccerPhysicsController::onModeSelected->Add({this, &SoccerPhysicsModeSpecific::LoadMode});
}

void SoccerPhysicsModeSpecific::LoadMode(SoccerPhysicsMode mode) {
    switch (mode) {
    case SoccerPhysicsMode::BASKET:
        return Show(usedOnBasketBall);
    case SoccerPhysicsMode::FOOTBALL:
        return Show(usedOnFootball);
    case SoccerPhysicsMode::SOCCER:
        return Show(usedOnSoccer);
    case SoccerPhysicsMode::VOLLEY:
        return Show(usedOnVolley);
    case SoccerPhysicsMode::SQUARE:
        return Show(usedOnSquare);
    }
}

} // namespace Ostrevan::Brisolas::SoccerPhysics
