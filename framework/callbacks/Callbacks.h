// Components that turn what happens into events, which the content wires.
#pragma once

#include "runtime/input/Key.h"
#include "runtime/object/Component.h"
#include "runtime/object/Event.h"

// When it starts, whenever it is enabled, or both.
class EventoTrigger : public Component {
public:
    bool onStart = true, onEnable = false;
    bool usaSendMessage = false;
    std::string sendMessage; // "Type.Operation" (framework/hub/NamedValues.h)
    Event<> evento;          // only if the content listens

    void ChiamaEvento();
    void OnEnabled() override;
    void OnStarted() override;
};

// When a key goes down. Escape is also a phone's back button.
class InputFromKeyboard : public Component {
public:
    Key tasto = Key::Escape;
    Event<> callback;

    void OnFrame() override;
};

// When the first camera sees the object's renderer, and when the last one loses it or it is switched off;
// only if the content listens.
class VisibileCallback : public Component {
public:
    Event<> eventoOnVisible, eventoOnInvisible;

    void OnLateFrame() override { Guarda(); }
    void OnDisabled() override;

private:
    void Guarda();

    bool eraVisibile_ = false;
};

// Keeps an object switched off for the first `delay` seconds of scaled time.
class DelayedEffect : public Component {
public:
    float delay = 0.5f;
    Ref<Object> effectObject;

    void ActivateEffect();
    void OnStarted() override;
};

// Something to wire an event to while trying things out.
class DebugCallback : public Component {
public:
    void ZZZ_DebugTest(const std::string&) {}
};
