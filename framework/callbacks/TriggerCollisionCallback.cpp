/*
 * Turns the contacts that physics reports into the events that content has wired. Each handler
 * pairs its contact with one event and a log text and passes them to one of two shared paths:
 * `Sensore` for triggers, `Urto` for collisions. Both ask `Accetta` about the other object's tag
 * first; `Urto` also applies the speed threshold. The log text is written only for contacts that
 * got through, after the listeners have run.
 */
#include "framework/callbacks/TriggerCollisionCallback.h"

#include "runtime/object/Describe.h"

DESCRIBE(TriggerCollisionCallback, Component) {
    FIELDS(dimensione, debugLog, usaSogliaImpatto, sogliaImpatto, usaTag, compareTag, eventiTrigger3D,
           eventiCollisione3D, eventiTrigger2D, eventiCollisione2D);
}

void TriggerCollisionCallback::Reset() {
    // Either 2D part is enough. An object with neither counts as 3D, even if it has no physics at
    // all.
    const bool isFlat = object.Get<Collider>() || object.Get<Body>();
    dimensione = isFlat ? Dimensioni::Bidimensionale2D : Dimensioni::TreDimensioni3D;
}

void TriggerCollisionCallback::DebugPrint(std::string_view text) const {
    if (debugLog) PlatformLog(LogLevel::Info, text);
}

bool TriggerCollisionCallback::Accetta(const Object& other) const {
    // With `usaTag` on, an empty list matches nothing, so no contact gets through. With it off the
    // list isn't read.
    return !usaTag || std::ranges::count(compareTag.listaTag, other.tag) > 0;
}

// `auto` lets 2D and 3D contacts share this body. Listeners get only the other collider; no speed
// is tested here.
void TriggerCollisionCallback::Sensore(auto& event, const auto& contact, std::string_view kind) {
    if (!Accetta(contact.other.object)) return;
    event.Invoke(contact.other);
    DebugPrint(kind);
}

template <class Value>
void TriggerCollisionCallback::Urto(Event<Value>& event, const auto& contact, std::string_view kind) {
    if (!Accetta(contact.other.object)) return;
    // Strictly slower is dropped: at a threshold of 3 a speed of 2.9 is ignored and 3 passes. This
    // holds for stay and exit too, so an enter that was told may have no exit after it.
    if (usaSogliaImpatto && contact.velocity.Length() < sogliaImpatto) return;
    // The braces fill `Collisione` or `Collisione2D` by position, whichever the event carries, so
    // the order here must match the fields of both.
    event.Invoke({contact.other, contact.point, contact.normal, contact.velocity});
    DebugPrint(kind);
}

// The handlers hold no conditions of their own. A new filter belongs in the shared paths, or 2D
// and 3D would start to differ.
void TriggerCollisionCallback::OnTriggerEntered(const Contact& contact) {
    Sensore(eventiTrigger2D.eventoTriggerEnter2D, contact, "Trigger Enter 2D");
}
void TriggerCollisionCallback::OnTriggerStayed(const Contact& contact) {
    Sensore(eventiTrigger2D.eventoTriggerStay2D, contact, "Trigger Stay 2D");
}
void TriggerCollisionCallback::OnTriggerLeft(const Contact& contact) {
    Sensore(eventiTrigger2D.eventoTriggerExit2D, contact, "Trigger Exit 2D");
}
void TriggerCollisionCallback::OnCollisionBegan(const Contact& contact) {
    Urto(eventiCollisione2D.eventoCollisionEnter2D, contact, "Collision Enter");
}
void TriggerCollisionCallback::OnCollisionStayed(const Contact& contact) {
    Urto(eventiCollisione2D.eventoCollisionStay2D, contact, "Collision Stay");
}
void TriggerCollisionCallback::OnCollisionEnded(const Contact& contact) {
    Urto(eventiCollisione2D.eventoCollisionExit2D, contact, "Collision Exit");
}
void TriggerCollisionCallback::OnTriggerEntered3D(const Contact3D& contact) {
    Sensore(eventiTrigger3D.eventoTriggerEnter, contact, "Trigger Enter");
}
void TriggerCollisionCallback::OnTriggerStayed3D(const Contact3D& contact) {
    Sensore(eventiTrigger3D.eventoTriggerStay, contact, "Trigger Stay");
}
void TriggerCollisionCallback::OnTriggerLeft3D(const Contact3D& contact) {
    Sensore(eventiTrigger3D.eventoTriggerExit, contact, "Trigger Exit");
}
void TriggerCollisionCallback::OnCollisionBegan3D(const Contact3D& contact) {
    Urto(eventiCollisione3D.eventoCollisionEnter, contact, "Collision Enter");
}
void TriggerCollisionCallback::OnCollisionStayed3D(const Contact3D& contact) {
    Urto(eventiCollisione3D.eventoCollisionStay, contact, "Collision Stay");
}
void TriggerCollisionCallback::OnCollisionEnded3D(const Contact3D& contact) {
    Urto(eventiCollisione3D.eventoCollisionExit, contact, "Collision Exit");
}
