/*
 * Keeps a running average of the real frame time, turns it into texts once per sogliaTimer, and
 * writes those texts into the labels of an overlay. The overlay is copied when the component is
 * enabled and destroyed when it is disabled. OnFrame drives the rest: Aggiorna refreshes the
 * numbers and strings, and Disegna lays out whatever strings are current.
 */
#include "framework/screen/FpsCounter.h"

#include "runtime/base/Culture.h"
#include "runtime/content/Templates.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Label.h"

DESCRIBE(FpsCounter, Component) {
    FIELDS(sogliaTimer, normalizzaFPS, mostraFPS, mostraMillisecondi, percentualeGrandezzaFont,
           eventoAggiornaScritta);
    OPERATIONS(Aggiorna);
}

void FpsCounter::OnEnabled() { overlay_ = templates->Require("FpsOverlay").Copy(); }

void FpsCounter::OnDisabled() {
    if (overlay_) overlay_->Destroy();
}

void FpsCounter::OnFrame() {
    const float delta = TheWorld().clock.unscaledDelta;
    // Zero means no frame has been seen, so the first delta is taken whole. Later ones pull the
    // average a fifth of the way, which evens out single slow frames.
    smoothDelta_ = smoothDelta_ > 0 ? std::lerp(smoothDelta_, delta, 0.2f) : delta;
    timer += delta;
    if (timer >= sogliaTimer) {
        Aggiorna();
        timer = 0;
    }
    if (overlay_) Disegna();
}

void FpsCounter::Aggiorna() {
    // Less a little, or rounding noise would make 63 of 62.
    fps = int(std::clamp(std::ceil(1 / smoothDelta_ - 0.001f), 0.0f, 9999.0f));
    // Only the last digit counts: 59 and 69 go up by one, 61 and 71 down by one, 58 stays.
    if (normalizzaFPS) fpsNormalizzati = fps + (fps % 10 == 9) - (fps % 10 == 1);
    // A hidden rate is still written out if the content listens for it.
    if (mostraFPS || eventoAggiornaScritta.WiredCount() > 0)
        stringaFps = std::to_string(normalizzaFPS ? fpsNormalizzati : fps);
    if (mostraMillisecondi)
        stringaMillisecondi = Culture::Invariant().Write(smoothDelta_ * 1000 - 1, 0) + " ms";
    eventoAggiornaScritta.Invoke(stringaFps);
}

// Children named "Shadow" get the same text, three pixels to the right and down. With the rate
// hidden, the time moves up into its line at full size; otherwise it stands below at three
// quarters.
void FpsCounter::Disegna() {
    Canvas& canvas = *overlay_->Get<Canvas>();
    const float size = std::trunc(percentualeGrandezzaFont * canvas.Size().y),
                shadow = 3 * canvas.UnitsPerPixel();
    const auto write = [&](const char* name, std::string_view text, float letters, float down) {
        for (Object& copy : overlay_->Find(name)->Children()) {
            const float aside = copy.name == "Shadow" ? shadow : 0;
            copy.Get<Label>()->text = text;
            copy.Get<Label>()->size = letters;
            copy.Get<Element>()->SetOffset({aside, -down - aside});
        }
    };
    write("Rate", mostraFPS ? stringaFps : std::string_view(), size, 0);
    write("Time", mostraMillisecondi ? stringaMillisecondi : std::string_view(),
          mostraFPS ? 0.75f * size : size, mostraFPS ? size : 0);
}
