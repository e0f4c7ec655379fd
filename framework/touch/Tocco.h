// One finger as a Touchable follows it. Games get it with every event and may keep it for as long as they
// like; after the finger's end it holds its last values.
//
//   void Token::OnKeep(ToccoRef tocco) { object.SetPosition(tocco->posizioneWorld); }
//
// Three measures: pixels; the view of the Touchable's camera, where "Screen" values go from 0 to 1; and the
// world, where the finger moves only as long as it is over the object.
#pragma once

#include "runtime/object/Event.h"

#include <memory>

class Touchable;
class Tocco;
// Equal only to the same finger's.
using ToccoRef = std::shared_ptr<Tocco>;

using EventoTocco = Event<ToccoRef>;

// What a ray meets on an object.
struct InformazioniRaycast {
    Vec3 point, normal;
    float distance = 0;
};

class Tocco {
public:
    enum class TipoTocco { Touch, Mouse, Virtuale };

    int fingerId = 0;
    TipoTocco tipoTocco = TipoTocco::Touch;
    Ref<Touchable> manager;
    Ref<Object> oggetto; // the manager's

    // Now, at the start, and the change in the last update; "smooth" is the mean of the last two changes.
    // The offset leads from the finger to the middle of the object, as it was at the start.
    Vec3 posizioneInizialeWorld, posizioneWorld;
    Vec3 deltaPosizioneWorld, deltaPosizioneWorldSmooth, deltaPosizioneWorldFramePrecedente;
    Vec3 offsetToccoInizialeWorld;
    InformazioniRaycast informazioniRaycast;
    Vec3 posizioneInizialeScreen, posizioneScreen;
    Vec3 deltaPosizioneScreen, deltaPosizioneScreenSmooth, deltaPosizioneScreenFramePrecedente;
    Vec3 offsetToccoInizialeScreen;
    Vec3 posizioneInizialePixel, posizionePixel;
    Vec3 posizioneVirtuale; // of a scripted finger, in pixels and depth

    bool isOnObject = false;
    // It landed on the object, or slid onto it where that counts as a press.
    bool oggettoPremuto = false;
    bool hasDragged = false, hasLongPressed = false;
    bool isDistrutto = false; // lifted
    // In seconds of unscaled time.
    float tempoTocco = 0;
    double tempoInizioTocco = 0, tempoFineTocco = 0;
    // The length of its way, corners included.
    float distanzaPercorsaWorld = 0, distanzaPercorsaScreen = 0;
    Vec3 direzioneSwipeScreen, direzioneSwipeWorld;

    Ref<Touchable> GetTouchable() const { return manager; }
    // Over the interface, which covers what lies in the world. Scripted fingers never are.
    bool isOverUI() const;
    float VelocitaMediaScreen() const { return tempoTocco > 0 ? distanzaPercorsaScreen / tempoTocco : 0; }
    float VelocitaMediaWorld() const { return tempoTocco > 0 ? distanzaPercorsaWorld / tempoTocco : 0; }
    // Moves a scripted finger: to a pixel, or to where the camera sees a place in the world.
    void SetPosizioneVirtuale(Vec3 posizione, bool usaPosizioneWorld);

private:
    friend class Touchable;

    bool inizializzato = false;
    bool finito = false; // lifted or cancelled
};
ENUM_NAMES(Tocco::TipoTocco, Touch, Mouse, Virtuale)

template <> struct FieldCodec<ToccoRef> {
    static void Read(ToccoRef&, const Node& node, ContentReader& reader) {
        reader.Fail(node, "only a finger makes this value; leave the brackets out");
    }
};
