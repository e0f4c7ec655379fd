// What a mode brings beside its ball: goals and decoration.
#pragma once

#include "games/arcade/soccer_physics/SoccerPhysicsController.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

// A trigger, in the colour of whoever would score in it.
class SoccerPhysicsGoal : public Component {
public:
    bool isLeftGoal = false, isBasketGoal = false;
    bool colorsSprites = true, colorsLines = false;
    std::vector<Ref<SpriteRenderer>> sprites;
    std::vector<Ref<LineRenderer>> lines;
    std::vector<Ref<Particles>> particles;
    Ref<Object> netBottom; // of a basket: keeps out balls from below, and opens for one from above

    Color currentColor;

    void ChangeGoalColor(Color color);

    void OnEnabled() override;
    void OnTriggerEntered(const Contact& contact) override;
};

// A sprite that shows in some modes only.
class SoccerPhysicsModeSpecific : public Component {
public:
    bool usedOnBasketBall = false, usedOnFootball = false, usedOnSoccer = false, usedOnVolley = false,
         usedOnSquare = false;

    void LoadMode(SoccerPhysicsMode mode);

    void OnCreated() override;

private:
    void Show(bool isShown) { object.Get<SpriteRenderer>()->SetEnabled(isShown); }
};

} // namespace Ostrevan::Brisolas::SoccerPhysics
