// Around a seat's score: a ring that is full at the score that wins.
//
//   Seats/*/Score/Value: {children: [{include: ScoreRing, ScoreRing: {goal: 40}}]}
#pragma once

#include "runtime/object/Component.h"

class Shape;

namespace Ostrevan::Brisolas::Game {

class GameScoreView;

class ScoreRing : public Component {
public:
    float goal = 1;
    Ref<Shape> ring;

    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<GameScoreView> score_;
};

} // namespace Ostrevan::Brisolas::Game
