/*
 * Writes a seat's score into its label and can make the label swell. It reports to the running
 * SeatHost on start, if there is one.
 */
#include "frames/seats/GameScoreView.h"

#include "frames/seats/SeatHost.h"
#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Label.h"
#include "shared/utils/CultureInfoUtil.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(GameScoreView, Component) {
    type.Order(-10); // the host knows it when the game's controller starts
    FIELDS(valueText, player);
}

void GameScoreView::OnStarted() {
    if (SeatHost* host = SeatHost::Running()) host->InitScoreView(*this);
}

void GameScoreView::SetValue(double score, bool animateText) {
    const double rounded = std::round(score * 1e6) / 1e6; // tenths add up to 0.30000000000000004
    valueText->text = Shared::Utils::CultureInfoUtil::current().Write(rounded);
    if (!animateText) return;
    const Ref<Object> text = valueText->object;
    // Scores can follow within the 0.25 s of a swell. The old one is stopped and the new one
    // starts from 1, not from the size just reached.
    RastelTween::Cancella(text);
    RastelTween::Scala(text, 1.35f, 0.25f)
        ->SetFrom(Vec3(1, 1, 1))
        ->SetCurvaAnimazione(TipoCurvaAnimazione::Pulse);
}

} // namespace Ostrevan::Brisolas::Game
