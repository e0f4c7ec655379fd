// All easing curves side by side, each in motion. A tap chooses one, and the figures above show how it moves,
// grows, turns and fades things.
#pragma once

#include "framework/tween/CurvaAnimazione.h"
#include "games/common/Game.h"

namespace Ostrevan::Samples {

class CurveGraph;

class CurvePage : public Component {
public:
    Ref<Object> card; // the model for the cards beside it
    Ref<Object> mover, grower, turner, fader;
    Ref<Label> words; // what to write into a template

    void Choose(TipoCurvaAnimazione curve);
    void SetSeconds(float seconds);

    void OnCreated() override;
    void OnEnabled() override { Begin(); }

private:
    struct Card {
        Ref<CurveGraph> graph;
        Ref<Object> mark; // shown when it is chosen
    };
    void Begin();
    Routine Play();

    std::vector<Card> cards_; // by their curve
    TipoCurvaAnimazione chosen_ = TipoCurvaAnimazione::BackOut;
    float seconds_ = 0.8f;
};

} // namespace Ostrevan::Samples
