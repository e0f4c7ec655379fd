/*
 * A ring's filled part glides each frame towards score / goal, so 10 points of 40 bring it to a
 * quarter, and a jump in the score becomes a sweep.
 */
#include "games/common/ScoreRing.h"

#include "frames/GameView.h"
#include "frames/seats/GameScoreView.h"
#include "runtime/ui/Shape.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(ScoreRing, Component) { FIELDS(ring, goal); }

void ScoreRing::OnStarted() { score_ = object.GetInParents<GameScoreView>(); }

void ScoreRing::OnFrame() {
    const auto score = float(GameView::instance->scores().GetAsDouble(score_->player));
    ring->amount = Lerp(ring->amount, score / goal, Smoothing(10, TheWorld().clock.delta));
}

} // namespace Ostrevan::Brisolas::Game
