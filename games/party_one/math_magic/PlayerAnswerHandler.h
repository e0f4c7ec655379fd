// One seat's answer: "that is true". It lies on the seat's button, where its effects play.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::MathMagic {

class AnimationHandler;
class MathHandler;
class MathMagicController;

class PlayerAnswerHandler : public Component {
public:
    Giocatore player = Giocatore::ROSSO;
    Ref<MathMagicController> mathMagicController;
    Ref<MathHandler> mathHandler;
    Ref<AnimationHandler> animationHandler;

    void SelectAnswer();

    void OnStarted() override;

private:
    Routine FollowButton();
};

} // namespace Ostrevan::Brisolas::MathMagic
