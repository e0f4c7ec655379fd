/*
 * Turns the press of one finger into a direction and a knob that trails it. A press stores the
 * finger and its place in the world; from then on Aggiorna, run either per frame or per physics
 * step, reads the direction off the knob and then moves the knob towards the finger. Letting go
 * clears the press, after which Riposa eases the knob back. Places are kept in world coordinates,
 * so the canvas must be fetched before a finger's pixel is converted.
 */
#include "framework/joystick/JoystickMobile.h"

#include "framework/transition/Transizione.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Pointers.h"

DESCRIBE(JoystickMobile, Component) {
    FIELDS(tipoJoystick, onFixedUpdate, interactable, distanzaMassima, velocitaLerp, velocitaRitorno,
           deadzone, curvaSensibilita, triggerJoystick, graficaJoystick, limitatoreDistanzaMassima, manopola,
           eventoOnPress, eventoOnRelease, eventoOnBeginDrag, eventoOnKeep);
    MAY_BE_NONE(inactiveJoystick);
    OPERATIONS(SetJoystickActive, SetInteractable, AttivaInterazione, DisattivaInterazione,
               AttivaCompletamente, DisattivaCompletamente, CancellaTocco);
    type.WarnsOf<[](const JoystickMobile& joystick) {
        return joystick.curvaSensibilita.IsEmpty() ? "without a curvaSensibilita it points nowhere" : "";
    }>();
    type.Operation<static_cast<void (JoystickMobile::*)()>(&JoystickMobile::Appari)>("Appari");
    type.Operation<static_cast<void (JoystickMobile::*)()>(&JoystickMobile::Scompari)>("Scompari");
}

// What is no number points nowhere.
static Vec3 AtMost(Vec3 v, float length) {
    // An infinite or NaN component makes the length not finite, so both end as zero. {0, 3} with a
    // limit of 1 becomes {0, 1}.
    const float own = v.Length();
    if (!std::isfinite(own)) return {};
    return own > length ? v.Normalized() * length : v;
}

void JoystickMobile::SetDirezione(Vec2 valore) { direzione = AtMost(valore, 1).xy(); }
void JoystickMobile::SetDirezioneRaw(Vec2 valore) { direzioneRaw = AtMost(valore, 1).xy(); }

// ---- On and off ----

void JoystickMobile::CalcolaRisoluzione() { screenResolution = drawing->ScreenSize(); }
void JoystickMobile::PrendiCanvas() { canvas = Canvas::Of(object); }

void JoystickMobile::OnStarted() {
    CalcolaRisoluzione();
    PrendiCanvas();
    if (!interactable) CambiaValoreInteractable();
    if (IsDinamico()) graficaJoystick->SetActive(false);
}

void JoystickMobile::SetInteractable(bool valore) {
    interactable = valore;
    triggerJoystick->SetActive(valore);
}

void JoystickMobile::SetJoystickActive(bool isActive) {
    // A dynamic one stays hidden until the next press.
    graficaJoystick->SetActive(isActive && (IsStatico() || isPremuto));
    triggerJoystick->SetActive(isActive);
    if (inactiveJoystick) inactiveJoystick->SetActive(!isActive);
}

// SetInteractable leaves isPremuto alone, so the thumb has to be let go here.
void JoystickMobile::DisattivaInterazione() {
    LasciaTocco();
    SetInteractable(false);
}

void JoystickMobile::AttivaCompletamente() {
    SetInteractable(true);
    if (IsStatico()) Appari();
}

void JoystickMobile::DisattivaCompletamente() {
    DisattivaInterazione();
    Scompari();
}

void JoystickMobile::Appari(Callback<void()> callback) {
    TransizioneExtensionMethod::Appari(graficaJoystick, std::move(callback));
}
void JoystickMobile::Scompari(Callback<void()> callback) {
    TransizioneExtensionMethod::Scompari(graficaJoystick, std::move(callback));
}

// ---- The thumb ----

void JoystickMobile::OnPointerDown(PointerEvent& event) {
    // A second finger, or the palm, changes nothing.
    if (isPremuto || !triggerJoystick->IsActive()) return;
    CalcolaRisoluzione();
    PrendiCanvas();
    dito_ = event.finger;
    isPremuto = true;
    tempoPressione = 0;
    hasDragged = false;
    punto_ = PuntoSulCanvas(event.point);
    if (IsDinamico()) {
        Appari();
        graficaJoystick->SetPosition(punto_);
        manopola->SetOffset({});
    } else {
        // SeguiDito keeps the knob within this distance, and Aggiorna has not measured it yet for
        // this press.
        CalcolaDistanzaMassimaWorld();
        SeguiDito();
    }
    eventoOnPress->Invoke();
}

// The area around the field also reaches to the rim, where palms lie that steer nothing.
bool JoystickMobile::TakesWaiting(const PointerEvent& event) {
    // What counts is where the press began, not where the finger is now, and only inside a circle
    // as wide as the field: one 220 wide takes what is less than 110 from the middle.
    const auto field = graficaJoystick->Get<Element>();
    return Distance(field->PointAt(event.pressPoint), field->Area().Center()) < field->Area().size.x / 2;
}

void JoystickMobile::OnPointerUp(PointerEvent& event) {
    if (!isPremuto || event.finger != dito_) return;
    // Listeners can still read isCancellato, direzione and tempoPressione, since CancellaTocco
    // wipes them only afterwards.
    isCancellato = event.isCanceled;
    eventoOnRelease->Invoke();
    CancellaTocco();
}

void JoystickMobile::CancellaTocco() {
    if (IsDinamico()) Scompari();
    isPremuto = isCancellato = hasDragged = false;
    tempoPressione = 0;
    direzione = {};
}

// A thumb that stays holds it again as soon as it is on.
void JoystickMobile::LasciaTocco() {
    // Must come first, because CancellaTocco clears isPremuto.
    if (isPremuto) pointers->LetWait(dito_);
    CancellaTocco();
}

void JoystickMobile::OnDisabled() {
    LasciaTocco();
    // Where nobody sees it, the field ends no transition, and would be there when the joystick comes back.
    if (IsDinamico() && !object.IsActive()) graficaJoystick->SetActive(false);
}

// ---- Each update ----

void JoystickMobile::OnFrame() {
    if (!onFixedUpdate) Aggiorna();
}
void JoystickMobile::OnPhysicsStep() {
    if (onFixedUpdate) Aggiorna();
}

void JoystickMobile::Aggiorna() {
    if (!isPremuto) return Riposa();
    tempoPressione += TheWorld().clock.delta;
    CalcolaDistanzaMassimaWorld();
    // Measured before SeguiDito moves the knob, so the direction reported is that of the knob as
    // it stood when this update began.
    const Vec3 offset = AtMost(manopola->object.Position() - Centro(), distanzaMassimaWorld);
    direzioneRaw = distanzaMassimaWorld > 0 ? offset.xy() / distanzaMassimaWorld : Vec2();
    // If the finger is not among the touches, punto_ keeps its last place.
    for (const Touch& touch : input->AllTouches())
        if (touch.finger == dito_) punto_ = PuntoSulCanvas(touch.point);
    SeguiDito();

    const float length = direzioneRaw.Length();
    isInDeadzone = length < deadzone;
    direzione = {};
    if (!isInDeadzone) {
        // Stretches what lies beyond the dead zone to 0 to 1, so the curve is entered at 0 on its
        // edge: with 0.05, a length of 0.525 asks the curve at 0.475 / 0.95 = 0.5.
        direzione = direzioneRaw.Normalized() * curvaSensibilita.At((length - deadzone) / (1 - deadzone));
        if (!std::exchange(hasDragged, true)) eventoOnBeginDrag->Invoke(direzione);
    }
    eventoOnKeep->Invoke(direzione);
}

void JoystickMobile::CalcolaDistanzaMassimaWorld() {
    distanzaMassimaWorld = Distance(Centro(), limitatoreDistanzaMassima->object.Position());
}

Vec3 JoystickMobile::Centro() const {
    return graficaJoystick->PointToWorld(graficaJoystick->Get<Element>()->Area().Center());
}

// The place in the world under a finger, whichever way the joystick is turned.
Vec3 JoystickMobile::PuntoSulCanvas(Vec2 pixel) const {
    // Where the pixel meets no point of the canvas, the last place is used, taken to the canvas's
    // own coordinates and back.
    const Object& plane = canvas->object;
    return plane.PointToWorld(Canvas::PointIn(plane, pixel).value_or(plane.PointToLocal(punto_).xy()));
}

void JoystickMobile::SeguiDito() {
    // At 35 and 0.01 s the knob covers 0.35 of what is left; at 0.05 s the 1.75 is cut to 1, so it
    // cannot overshoot.
    const float factor = Clamp01(velocitaLerp * TheWorld().clock.unscaledDelta);
    const Vec3 target = Centro() + AtMost(punto_ - Centro(), distanzaMassimaWorld);
    Object& knob = manopola->object;
    knob.SetPosition(Lerp(knob.Position(), target, factor));
}

// Back to the middle, or to where code points it.
void JoystickMobile::Riposa() {
    // direzione is in world directions, the knob's offset in those of its parent, so the parent's
    // turn is undone: turned by 180 degrees, {0, 1} with 50 becomes {0, -50}.
    const Quat turned = manopola->object.Parent()->Rotation();
    const Vec2 target = (turned.Inverse() * Vec3(AtMost(direzione, 1) * distanzaMassima)).xy();
    const Vec2 now = manopola->Offset();
    if (now == target) return;
    manopola->SetOffset(Lerp(now, target, Clamp01(velocitaRitorno * TheWorld().clock.unscaledDelta)));
}
