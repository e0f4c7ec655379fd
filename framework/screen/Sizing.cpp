/*
 * Derives a scale, a sprite width or a readable distance from where objects stand in the world.
 * The scaling component works on late frames from one coordinate of its object, while the
 * stretcher and the ruler compare the positions of two objects in OnFrame. Both of these do
 * nothing while an end is missing.
 */
#include "framework/screen/Sizing.h"

#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"

DESCRIBE(ScalaInBaseAdAltezza, Component) {
    FIELDS(asse, intervalli);
    OPERATIONS(AggiungiElemento);
}
DESCRIBE(SpriteStretcher, Component) {
    FIELDS(onStart, onUpdate, modificatoreScala, offset);
    MAY_BE_NONE(vincoloA, vincoloB, spriteRenderer);
    OPERATIONS(Allunga);
}
DESCRIBE(Righello, Component) {
    FIELDS(modificatore, cifreDecimali);
    FIELDS(mostraCoordinate, raggioSfere, coloreLinea, coloreSfere);
    MAY_BE_NONE(uno, due);
    OPERATIONS(Inizializza, AggiornaScritta);
}

// ---- By height ----

float ScalaInBaseAdAltezza::PrendiCoordinata() const {
    const Vec3 posizione = object.Position();
    return asse == Asse::X ? posizione.x : asse == Asse::Y ? posizione.y : posizione.z;
}

void ScalaInBaseAdAltezza::OnLateFrame() {
    coordinataAttuale = PrendiCoordinata();
    // The index and the size are looked at afresh on each pass, since a listener can make the list
    // grow and move.
    for (std::size_t i = 0; i < intervalli.size(); ++i) {
        const IntervalloScala& intervallo = intervalli[i];
        const float a = intervallo.coordinataA, b = intervallo.coordinataB;
        if (!RastelFramework::IsCompreso(coordinataAttuale, a, b)) continue;
        // Equal ends would divide by zero. Ends in falling order work too, as the signs cancel:
        // from 9 to 7, a coordinate of 8.5 gives -0.5 / -2 = 0.25.
        const float t = a == b ? 0 : (coordinataAttuale - a) / (b - a);
        // The clamp is on the curve's result, so a curve that overshoots still stays between the
        // two scales. Listeners get t as it was before the curve.
        object.SetLocalScale(
            Lerp(intervallo.scalaA, intervallo.scalaB, Clamp01(intervallo.curvaScala.At(t))));
        EventoWrappedFloat evento = intervallo.eventoOnUpdate; // a listener may add an interval
        evento.Invoke(t);
    }
}

// ---- Between two objects ----

void SpriteStretcher::OnStarted() {
    if (!spriteRenderer) spriteRenderer = object.Get<SpriteRenderer>();
    if (!spriteRenderer)
        PlatformLog(LogLevel::Warning,
                    "SPRITE STRETCHER: Assegna uno sprite renderer all'oggetto " + object.name);
    if (onStart) Allunga();
}

void SpriteStretcher::OnFrame() {
    if (onUpdate) Allunga();
}

// Only the width follows the distance; the height is set to the one now drawn. A distance of 5
// with a factor of 2 and an offset of 1 gives 9.
void SpriteStretcher::Allunga() {
    if (!spriteRenderer || !vincoloA || !vincoloB) return;
    const float distanza = Distance(vincoloA->Position(), vincoloB->Position());
    spriteRenderer->size = {distanza * modificatoreScala - offset, spriteRenderer->DrawnSize().y};
}

void Righello::Inizializza() {
    const auto crea = [&](const char* nome, float x) -> Object& {
        Object& punto = Object::Create(nome, &object);
        punto.SetPosition(object.Position() + Vec3(x, 0));
        return punto;
    };
    // Ends that are already assigned stay, so a second call adds nothing.
    if (!uno) uno = crea("A", 1);
    if (!due) due = crea("B", -1);
}

void Righello::OnFrame() {
    if (!uno || !due) return;
    // The exchange stores the new measure and hands back the old one, so the text is rewritten
    // only on a change. A new cifreDecimali alone shows after a call to AggiornaScritta.
    const float prima = std::exchange(misura, Distance(uno->Position(), due->Position()) * modificatore);
    if (misura != prima) AggiornaScritta();
}

void Righello::AggiornaScritta() {
    char testo[64];
    std::snprintf(testo, sizeof testo, "%.*f", std::clamp(cifreDecimali, 0, 6), misura);
    testoMisura = testo;
}
