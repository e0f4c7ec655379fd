// A joystick on the glass: a knob that follows the thumb within a circle. framework/templates/Joystick.yaml
// is one ready to use.
//
//   joystick->eventoOnKeep->Add({this, &Penguin::Walk});   // void Penguin::Walk(Vec2 direction)
//   body.velocity = joystick->direzione * speed;
//
// Directions are those of the screen, whichever side of the table the joystick is turned to: up is away from
// the lower edge for everybody.
#pragma once

#include "framework/events/EventoWrapped.h"
#include "runtime/object/Component.h"
#include "runtime/ui/PointerHandler.h"

class Canvas;
class Element;

// Joysticks may share their events: `joystick->eventoOnKeep = other->eventoOnKeep`. From then on whoever
// listens to one hears both. A copy of a joystick has its own.
template <class E> struct SharedEvent : std::shared_ptr<E> {
    SharedEvent() : std::shared_ptr<E>(std::make_shared<E>()) {}
};
template <class E> struct FieldCodec<SharedEvent<E>> {
    static void Read(SharedEvent<E>& event, const Node& node, ContentReader& reader) {
        KindOf<E>().read((event = {}).get(), node, reader);
    }
    static void Copy(SharedEvent<E>& to, const SharedEvent<E>& from) {
        KindOf<E>().copy((to = {}).get(), from.get());
    }
};

class JoystickMobile : public Component, public PointerHandler, public DragHandler {
public:
    // A dynamic one appears under the thumb and goes with it.
    enum class TipoJoystick { Statico, Dinamico };

    TipoJoystick tipoJoystick = TipoJoystick::Statico;
    bool onFixedUpdate = false; // reports in the steps of the physics
    bool interactable = true;
    float distanzaMassima = 50; // of the knob from the middle, in units of the interface
    // How quickly the knob follows the thumb and comes back.
    float velocitaLerp = 35, velocitaRitorno = 10;
    float deadzone = 0.05f; // less than this is nothing
    Curve curvaSensibilita; // from how far the knob is out to how strong that is; without keys it is always 0
    Ref<Canvas> canvas;     // found by itself
    Ref<Object> triggerJoystick;            // where thumbs land
    Ref<Object> graficaJoystick;            // the field; its middle is the joystick's
    Ref<Object> inactiveJoystick;           // shown while the joystick is switched off
    Ref<Element> limitatoreDistanzaMassima; // stands as far out as the knob can go
    Ref<Element> manopola;                  // the knob
    SharedEvent<Event<>> eventoOnPress, eventoOnRelease;
    // The first time in a press that it points anywhere, and each update of a press.
    SharedEvent<EventoVector2> eventoOnBeginDrag, eventoOnKeep;

    // ---- What the thumb does ----
    Vec2 direzione;    // up to 1 long; zero while nobody presses
    Vec2 direzioneRaw; // where the knob is, without dead zone and curve
    bool isPremuto = false;
    bool isCancellato = false; // while eventoOnRelease tells of a thumb that was taken away
    float tempoPressione = 0;  // seconds of scaled time
    bool isInDeadzone = true, hasDragged = true;
    float distanzaMassimaWorld = 0;
    Vec2 screenResolution; // in pixels, at the last press

    bool IsInteractable() const { return interactable; }
    bool IsStatico() const { return tipoJoystick == TipoJoystick::Statico; }
    bool IsDinamico() const { return tipoJoystick == TipoJoystick::Dinamico; }
    void SetDirezione(Vec2 valore);
    void SetDirezioneRaw(Vec2 valore);
    // Without z. Templates, so that {x, y} stays a Vec2.
    void SetDirezione(std::same_as<Vec3> auto valore) { SetDirezione(valore.xy()); }
    void SetDirezioneRaw(std::same_as<Vec3> auto valore) { SetDirezioneRaw(valore.xy()); }

    // It calls these itself when it needs them.
    void CalcolaRisoluzione();
    void PrendiCanvas();
    void CalcolaDistanzaMassimaWorld();

    // Shows the joystick ready for use, or its inactive picture.
    void SetJoystickActive(bool isActive);
    // Only whether thumbs reach it.
    void SetInteractable(bool valore);
    void CambiaValoreInteractable() { SetInteractable(interactable); } // after the field was written
    void AttivaInterazione() { SetInteractable(true); }
    void DisattivaInterazione();
    // And shows or hides it.
    void AttivaCompletamente();
    void DisattivaCompletamente();
    void Appari() { Appari(nullptr); }
    void Appari(Callback<void()> callback);
    void Scompari() { Scompari(nullptr); }
    void Scompari(Callback<void()> callback);
    // Forgets the thumb, without an eventoOnRelease.
    void CancellaTocco();

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    bool TakesWaiting(const PointerEvent& event) override;

    void OnStarted() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnDisabled() override;

private:
    void LasciaTocco();
    void Aggiorna();
    void SeguiDito();
    void Riposa();
    Vec3 Centro() const;
    Vec3 PuntoSulCanvas(Vec2 pixel) const;

    int dito_ = 0;
    Vec3 punto_; // where it is, in the world
};
ENUM_NAMES(JoystickMobile::TipoJoystick, Statico, Dinamico)
