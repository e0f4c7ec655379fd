// A switch that a tap turns over.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Event.h"
#include "runtime/ui/PointerHandler.h"

class Toggle : public Component, public PointerHandler {
public:
    bool on = false;
    Ref<Object> whenOn, whenOff; // shown in that state
    Event<bool> onChange;

    void Set(bool wanted);
    // Tells nobody.
    void SetSilently(bool wanted);
    void Flip() { Set(!on); }

    void OnPointerClick(PointerEvent&) override { Flip(); }
    void OnCreated() override { SetSilently(on); }
};
