/*
 * Lays copies of one model segment behind the head and moves them all on a single sine wave, each
 * a little later than the one before. The seat decides the heading, which mirrors the layout, the
 * head and the tilt.
 */
#include "games/party_two/fireworks/DragoCinese.h"

namespace Ostrevan::Brisolas::Fireworks {

DESCRIBE(DragoCinese, Component) {
    FIELDS(testa, mascella, segmento, numeroSegmenti, distanzaSegmenti, velocitaVerticale, movimentoVerticale,
           differenzaTempoSegmento, rotazioneTestaInBasso, rotazioneTestaInAlto, risata, velocitaDrago);
    NOT_EMPTY(partiDaColorare);
}

void DragoCinese::Inizializza(const GirandolaRazzi& girandola) {
    // Must be set first, since Heading reads it.
    giocatore = girandola.giocatore;
    testa->SetLocalScale({Heading(), 1, 1});
    for (int n = 1; n <= numeroSegmenti; ++n) {
        // At a spacing of 0.3 the third segment lies at x = -0.9 for red and at 0.9 for others.
        // Each gets a lower drawing order than the one ahead of it.
        const Vec3 place = object.PointToWorld({-Heading() * distanzaSegmenti * n, 0, 0});
        segments_.push_back(segmento->object.Copy(&object, place).Get<SpriteRenderer>());
        segments_.back()->order = segmento->order - n;
    }
    segmento->object.SetActive(false);
}

void DragoCinese::Colora(Color colore) {
    for (const auto* parts : {&partiDaColorare, &segments_})
        for (const Ref<SpriteRenderer>& part : *parts) part->color = colore;
}

void DragoCinese::OnFrame() {
    float phase = float(TheWorld().clock.InGame() * velocitaVerticale);
    Wave(*testa, phase);
    // The lag adds up: at 0.2 radians a segment, the eighth is 1.6 behind the head.
    for (const Ref<SpriteRenderer>& segment : segments_)
        Wave(segment->object, phase -= differenzaTempoSegmento);
}

void DragoCinese::Wave(Object& part, float phase) const {
    part.SetLocalPosition({part.LocalPosition().x, std::sin(phase) * movimentoVerticale, 0});
    // The cosine is the slope of the sine, so a part tilts fully up or down where it moves
    // fastest, and halfway between the two at the crest and in the trough.
    const float angle = Lerp(rotazioneTestaInBasso, rotazioneTestaInAlto, (std::cos(phase) + 1) / 2);
    part.SetLocalEuler({0, 0, angle * Heading()});
}

void DragoCinese::Ridi() {
    if (!laugh_.IsRunning()) laugh_ = Run(Laugh());
}

Routine DragoCinese::Laugh() {
    AudioManagerExtensionMethod::Play(risata);
    RastelTween::RuotaZ(mascella, -30, 0.2f);
    // Slightly longer than the opening turn, so that the jaw is open before it starts to close.
    co_await RealSeconds(0.21f);
    RastelTween::RuotaZ(mascella, 0, 0.2f);
    co_await RealSeconds(0.2f);
}

} // namespace Ostrevan::Brisolas::Fireworks
