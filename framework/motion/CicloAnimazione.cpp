/*
 * Drives a value through a curve, round after round. Avanza waits out the pause, adds to the
 * progress, fires the points it has passed, then reads the curve and hands the value to Applica,
 * or to Concludi when a one-shot ends.
 */
#include "framework/motion/CicloAnimazione.h"

#include "runtime/object/Describe.h"

DESCRIBE(CicloAnimazione, Component) {
    FIELDS(isPlaying, velocita, timeIndipendent, curva, pausaTraAnimazioni, offsetAnimazione,
           percentualeProgresso, eventiAnimazione);
    OPERATIONS(SetIsPlaying, PlayOneShot, BottonePlayOneShot);
}

static const bool NAMED = NamedCurves()
                              .emplace("Onda", Curve{{{0, 0, 7.305895f, 7.305895f},
                                                      {0.25f, 1},
                                                      {0.5f, 0, -6.919f, -6.919f},
                                                      {0.75f, -1},
                                                      {1, 0, 7.27f, 7.27f}}})
                              .second;

Curve CurvaAndataRitorno() { return {{{0, 0}, {0.5f, 1}, {1, 0}}}; }

// The offset can push the progress below 0: 0.1 - 0.25 = -0.15 then reads the curve at 0.85.
void CicloAnimazione::OnStarted() { curva.before = curva.after = Curve::Beyond::Loop; }

void CicloAnimazione::OnFrame() {
    if (isPlaying) Avanza(DeltaTime());
}

float CicloAnimazione::DeltaTime() const {
    const Clock& clock = TheWorld().clock;
    return timeIndipendent ? clock.unscaledDelta : clock.delta;
}

void CicloAnimazione::PlayOneShot() {
    isOneShot_ = isPlaying = true;
    valoreParametro = percentualeProgresso = 0;
    // Left as it was, it would silence earlier points: after a stop at 0.6, one at 0.2 would be
    // skipped.
    oldPercentualeProgresso = -1;
}

void CicloAnimazione::Avanza(float deltaTime) {
    if (timerPausaTraAnimazioni < pausaTraAnimazioni) {
        timerPausaTraAnimazioni += deltaTime;
        return;
    }
    percentualeProgresso += deltaTime * velocita;
    for (std::size_t i = 0; i < eventiAnimazione.size(); ++i) {
        const EventoAnimazione& punto = eventiAnimazione[i];
        // A step from 0.4 to 0.5 fires points at 0.4 and 0.45; one at 0.5 waits for the next step,
        // so it does not fire twice.
        if (punto.percentualeProgresso >= percentualeProgresso ||
            punto.percentualeProgresso < oldPercentualeProgresso || punto.evento.WiredCount() == 0)
            continue;
        Event<> evento = punto.evento; // a listener may add a point, which moves all others in memory
        evento.Invoke();
    }
    const bool isOver = percentualeProgresso > 1;
    // What goes beyond 1 is dropped, and the zeroed timer starts the next pause.
    if (isOver) percentualeProgresso = timerPausaTraAnimazioni = 0;
    oldPercentualeProgresso = percentualeProgresso;

    // The flag is cleared only once a round is over; the one-shot then rests on the curve's value
    // at 0, without the offset.
    if (isOver && std::exchange(isOneShot_, false)) {
        isPlaying = false;
        valoreParametro = curva.At(0);
        Concludi(valoreParametro);
        return;
    }
    valoreParametro = curva.At(percentualeProgresso - offsetAnimazione);
    Applica(valoreParametro);
}
