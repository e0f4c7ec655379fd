// Swaps a whole thing for its broken twin, whose pieces fly on as it moved.
#pragma once

#include "runtime/object/Component.h"

class Body3D;
struct Collisione;

class RompiMesh : public Component {
public:
    Ref<Object> oggettoIntegro, oggettoRotto; // the second is switched off until it breaks
    std::vector<Ref<Object>> pezzi;
    std::vector<Ref<Body3D>> pezziRigidbody;

    void Rompi(bool esplodi); // the flag changes nothing
    void Rompi(const Collisione&) {}
    void RompiInspector() { Rompi(false); }
    void CopiaTransform();

    // ---- For setting it up ----
    // Takes its first two children as the whole and the broken thing.
    void Reset();
    std::vector<Ref<Object>> PrendiChildren() const;
    // Fills the two lists from the children of `oggettoRotto`.
    void PrendiReferences();
    // Takes colliders and bodies off the pieces.
    void PulisciPezzi();
    void SelezionaPezzi() {}
};
