// The contacts of 2D and 3D physics as events, filtered by the other's tag and by the impact.
//
//   TriggerCollisionCallback:
//     usaSogliaImpatto: true
//     sogliaImpatto: 3
//     eventiCollisione2D: {eventoCollisionEnter2D: Punch.Play}
#pragma once

#include "runtime/object/Event.h"
#include "runtime/physics/Contact.h"
#include "runtime/physics3d/Contact3D.h"

// What a contact tells, as a value that an event can hand over.
struct Collisione {
    // The collider on the far side of the contact, not this object's own.
    Ref<Collider3D> other;
    // `Urto` fills these by position, after `other`. Two of them swapped would still compile,
    // since all three have the same type.
    Vec3 point, normal, velocity;
};
RECORD_FIELDS(Collisione, other, point, normal, velocity)
struct Collisione2D {
    // Keeps the field order of `Collisione`, because one template builds both.
    Ref<Collider> other;
    Vec2 point, normal, velocity;
};
RECORD_FIELDS(Collisione2D, other, point, normal, velocity)

using EventoSensore = Event<Ref<Collider3D>>;
using EventoCollisione = Event<Collisione>;
using EventoSensore2D = Event<Ref<Collider>>;
using EventoCollisione2D = Event<Collisione2D>;

// A contact goes through the tag filter, then, if it is a collision, through the speed threshold,
// and ends in the event for its phase. The 2D and 3D events are separate sets, so a listener wired
// to one hears nothing of the other.
class TriggerCollisionCallback : public Component, public ContactListener3D {
public:
    enum class Dimensioni { TreDimensioni3D, Bidimensionale2D };
    struct TagDaComparare {
        // One exact match is enough to pass. Order and duplicates make no difference.
        std::vector<std::string> listaTag;
        void AggiungiElemento() { listaTag.emplace_back(); }
    };
    struct EventiTrigger3D {
        // Trigger events hand over just the other collider; the collision events carry point,
        // normal and velocity as well.
        EventoSensore eventoTriggerEnter, eventoTriggerStay, eventoTriggerExit;
    };
    struct EventiCollisione3D {
        EventoCollisione eventoCollisionEnter, eventoCollisionStay, eventoCollisionExit;
    };
    struct EventiTrigger2D {
        EventoSensore2D eventoTriggerEnter2D, eventoTriggerStay2D, eventoTriggerExit2D;
    };
    struct EventiCollisione2D {
        EventoCollisione2D eventoCollisionEnter2D, eventoCollisionStay2D, eventoCollisionExit2D;
    };

    Dimensioni dimensione = Dimensioni::TreDimensioni3D; // only a note: both kinds are heard
    // Logs the contacts that pass the filters. Rejected ones leave no trace, which matters when a
    // missing event is being traced.
    bool debugLog = false;
    bool usaSogliaImpatto = false; // collisions slower than the threshold don't count
    // Compared with the length of the contact's velocity, so its direction doesn't matter. Zero
    // lets every speed through.
    float sogliaImpatto = 0;
    // Applies to triggers and collisions alike. When it is off, `compareTag` is ignored.
    bool usaTag = false;
    TagDaComparare compareTag;
    EventiTrigger3D eventiTrigger3D;
    EventiCollisione3D eventiCollisione3D;
    EventiTrigger2D eventiTrigger2D;
    EventiCollisione2D eventiCollisione2D;

    // Answers from the noted value alone; it doesn't look at the object's colliders.
    bool Is3D() const { return dimensione == Dimensioni::TreDimensioni3D; }
    bool Is2D() const { return dimensione == Dimensioni::Bidimensionale2D; }
    void DebugPrint(std::string_view text) const;
    // Takes `dimensione` from what its object has.
    void Reset();

    void OnTriggerEntered(const Contact& contact) override;
    void OnTriggerStayed(const Contact& contact) override;
    void OnTriggerLeft(const Contact& contact) override;
    void OnCollisionBegan(const Contact& contact) override;
    void OnCollisionStayed(const Contact& contact) override;
    void OnCollisionEnded(const Contact& contact) override;
    void OnTriggerEntered3D(const Contact3D& contact) override;
    void OnTriggerStayed3D(const Contact3D& contact) override;
    void OnTriggerLeft3D(const Contact3D& contact) override;
    void OnCollisionBegan3D(const Contact3D& contact) override;
    void OnCollisionStayed3D(const Contact3D& contact) override;
    void OnCollisionEnded3D(const Contact3D& contact) override;

private:
    bool Accetta(const Object& other) const;
    // The bodies of these two templates are in the .cpp file, so they can be used only there,
    // where the handlers are.
    void Sensore(auto& event, const auto& contact, std::string_view kind);
    // `Value` is deduced from the event, so a 2D contact given to a 3D event doesn't compile.
    template <class Value> void Urto(Event<Value>& event, const auto& contact, std::string_view kind);
};
ENUM_NAMES(TriggerCollisionCallback::Dimensioni, TreDimensioni3D, Bidimensionale2D)
RECORD_FIELDS(TriggerCollisionCallback::TagDaComparare, listaTag)
RECORD_FIELDS(TriggerCollisionCallback::EventiTrigger3D, eventoTriggerEnter, eventoTriggerStay,
              eventoTriggerExit)
RECORD_FIELDS(TriggerCollisionCallback::EventiCollisione3D, eventoCollisionEnter, eventoCollisionStay,
              eventoCollisionExit)
RECORD_FIELDS(TriggerCollisionCallback::EventiTrigger2D, eventoTriggerEnter2D, eventoTriggerStay2D,
              eventoTriggerExit2D)
RECORD_FIELDS(TriggerCollisionCallback::EventiCollisione2D, eventoCollisionEnter2D, eventoCollisionStay2D,
              eventoCollisionExit2D)
