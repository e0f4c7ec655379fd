/*
 * Turns starting, enabling, key presses, changes of visibility and a delay into actions that
 * content can wire up. The DESCRIBE blocks publish fields and operations under the names that
 * templates use, and the handlers below decide when to act. EventoTrigger and VisibileCallback
 * raise their events through a shared helper that skips an event nobody has wired.
 */
#include "framework/callbacks/Callbacks.h"

#include "framework/hub/NamedValues.h"
#include "runtime/draw/Renderer.h"
#include "runtime/input/Input.h"

DESCRIBE(EventoTrigger, Component) {
    FIELDS(onStart, onEnable, usaSendMessage, sendMessage, evento);
    OPERATIONS(ChiamaEvento);
}
DESCRIBE(InputFromKeyboard, Component) { FIELDS(tasto, callback); }
DESCRIBE(VisibileCallback, Component) { FIELDS(eventoOnVisible, eventoOnInvisible); }
DESCRIBE(DelayedEffect, Component) {
    FIELDS(effectObject, delay);
    OPERATIONS(ActivateEffect);
}
DESCRIBE(DebugCallback, Component) { OPERATIONS(ZZZ_DebugTest); }

static void InvokeIfWired(Event<>& event) {
    if (event.WiredCount() > 0) event.Invoke();
}

void EventoTrigger::ChiamaEvento() {
    if (usaSendMessage) RastelFramework::SendMessage(sendMessage);
    InvokeIfWired(evento);
}

void EventoTrigger::OnEnabled() {
    if (onEnable) ChiamaEvento();
}

void EventoTrigger::OnStarted() {
    if (onStart) ChiamaEvento();
}

void InputFromKeyboard::OnFrame() {
    if (input->WentDown(tasto)) callback.Invoke();
}

void VisibileCallback::Guarda() {
    const auto renderer = object.Get<Renderer>();
    const bool isVisible = renderer && renderer->IsVisible();
    // The exchange stores the new state and yields the old one, so only a change raises an event.
    // The state starts as false, so an object that was never seen raises none.
    if (std::exchange(eraVisibile_, isVisible) != isVisible)
        InvokeIfWired(isVisible ? eventoOnVisible : eventoOnInvisible);
}

void VisibileCallback::OnDisabled() {
    if (IsAlive()) Guarda();
}

void DelayedEffect::OnStarted() {
    effectObject->SetActive(false);
    CallLater(delay, {this, &DelayedEffect::ActivateEffect});
}

void DelayedEffect::ActivateEffect() {
    if (effectObject) effectObject->SetActive(true);
}
