/*
 * Builds a card for each preset from one model and shows the chosen curve on four figures.
 * Choosing a curve, setting the seconds or enabling the page all lead to Begin, which hands the
 * motion to the Showcase, where the panels' page reads it, and starts the endless Play routine
 * anew.
 */
#include "games/samples/showcase/CurvePage.h"

#include "games/samples/showcase/CurveGraph.h"
#include "games/samples/showcase/Showcase.h"
#include "runtime/base/Text.h"

namespace Ostrevan::Samples {

DESCRIBE(CurvePage, Component) {
    FIELDS(card, mover, grower, turner, fader, words);
    OPERATIONS(SetSeconds);
}

void CurvePage::OnCreated() {
    constexpr int columns = 3;
    const auto presets = NamesOf(TipoCurvaAnimazione());
    // Rounds up, so 10 presets in 3 columns get (10 + 2) / 3 = 4 rows.
    const int rows = (int(presets.size()) + columns - 1) / columns;
    for (const EnumName& preset : presets) {
        const auto curve = TipoCurvaAnimazione(preset.value);
        const Vec2 cell(1.0f / columns, 1.0f / float(rows));
        // Anchors count upwards, hence the reversed row: of 4 rows, preset 4 gets column 1 and a
        // corner at (1/3, 2/4).
        const Vec2 corner =
            Vec2(float(preset.value % columns), float(rows - 1 - preset.value / columns)) * cell;
        Object& made = card->Copy(card->Parent());
        made.name = preset.name;
        made.Get<Element>()->anchor = {corner, corner + cell};
        made.SetActive(true);
        made.Find("Face/Name")->Get<Label>()->text = preset.name;
        made.Get<Bottone>()->callback.onTap.AddRuntimeListener([this, curve] { Choose(curve); });
        Ref<CurveGraph> graph = made.Find("Face/Graph")->Get<CurveGraph>();
        graph->curve = CurvaAnimazione::TipoCurva(curve);
        cards_.push_back({graph, made.Find("Face/Mark")});
    }
}

void CurvePage::Choose(TipoCurvaAnimazione curve) {
    chosen_ = curve;
    Begin();
}

void CurvePage::SetSeconds(float seconds) {
    seconds_ = seconds;
    Begin();
}

void CurvePage::Begin() {
    object.GetInParents<Showcase>()->motion = {0, seconds_, CurvaAnimazione::TipoCurva(chosen_)};
    words->text = Format("{{durata: {0:0.0}, curva: {1}}}", seconds_, NameOf(chosen_));
    // The index stands for the curve's value, so cards_ must keep the presets in order of value,
    // from 0 without gaps.
    for (std::size_t i = 0; i < cards_.size(); ++i) cards_[i].mark->SetActive(i == std::size_t(chosen_));
    // Without this, an earlier Play would go on beside the new one and both would drive the same
    // figures.
    StopRoutines();
    Run(Play());
}

Routine CurvePage::Play() {
    const float seconds = seconds_;
    const auto ease = [&](const TweenRef& tween) {
        tween->SetCurvaAnimazione(chosen_)->SetCancellaTweenSimili();
    };
    while (true) {
        for (const Card& card : cards_)
            RastelTween::Valore(card.graph->object, 0, 1, seconds)
                ->SetOnUpdate(Callback<void(float)>(card.graph.Get(), &CurveGraph::SetTime))
                ->SetCancellaTweenSimili();
        const Vec3 side(mover->Parent()->Get<Element>()->Size().x * 0.3f, 0); // room to overshoot
        ease(RastelTween::Muovi(mover, side, seconds)->SetLocalCoordinate()->SetFrom(-side));
        ease(RastelTween::Scala(grower, 1, seconds)->SetFrom(Vec3(0.4f, 0.4f, 1)));
        ease(RastelTween::RuotaZ(turner, -120, seconds)->SetFrom(Quat()));
        ease(RastelTween::Alpha(fader, 1, seconds)->SetFrom(0.0f));
        // At 0.8 seconds a round takes 1.5, with a rest at the end.
        co_await Seconds(seconds + 0.7f);
    }
}

} // namespace Ostrevan::Samples
