// Shadows that are objects of their own.
#pragma once

#include "runtime/draw/LineRenderer.h"

// Keeps a flat shadow under a target, smaller and farther aside the higher that is.
class OmbraDeformabile : public Component {
public:
    struct ImpostazioniScala {
        float coordinataInBasso = 0, scalaInBasso = 1, coordinataInAlto = 5, scalaInAlto = 0.5f;
    };
    struct ImpostazioniAllontanamento {
        float coordinataInBasso = 0, coordinataInAlto = 5, fattoreAllontamento = 0;
    };

    float coordinataY = 0; // of the ground
    Vec3 offset;
    bool scalaInBaseAdAltezza = false;
    ImpostazioniScala impostazioniScala;
    bool allontanaInBaseAdAltezza = false; // stretches `offset`, also beyond the two heights
    ImpostazioniAllontanamento impostazioniAllontanamento;
    Ref<Object> target, ombra;
    Ref<Renderer> ombraMesh; // shown while the target is active

    void ImpostaTarget() {}
    // Gives an object without children its shadow, and flattens it.
    void Reset();
    void OnLateFrame() override;
};
RECORD_FIELDS(OmbraDeformabile::ImpostazioniScala, coordinataInBasso, scalaInBasso, coordinataInAlto,
              scalaInAlto)
RECORD_FIELDS(OmbraDeformabile::ImpostazioniAllontanamento, coordinataInBasso, coordinataInAlto,
              fattoreAllontamento)

// Makes its own line the shadow or the outline of another.
class OmbraLineRenderer : public Component {
public:
    enum class ModalitaOmbra { Offset, Override };
    struct ComponenteOverride {
        bool attivo = false;
        float valore = 0;
    };

    Ref<LineRenderer> target;
    ModalitaOmbra modalita = ModalitaOmbra::Offset;
    Vec3 offset;
    ComponenteOverride overrideX, overrideY, overrideZ;
    bool usaBordo = false;
    float spessoreBordo = 1; // the line's width then
    Ref<LineRenderer> linea;

    bool IsOffset() const { return modalita == ModalitaOmbra::Offset; }
    bool IsOverride() const { return modalita == ModalitaOmbra::Override; }
    void RicalcolaPosizioni() { linea->points.resize(target->points.size()); }
    void PrendiReference() { linea = object.Get<LineRenderer>(); }
    void OnStarted() override;
    void OnLateFrame() override;
};
ENUM_NAMES(OmbraLineRenderer::ModalitaOmbra, Offset, Override)
RECORD_FIELDS(OmbraLineRenderer::ComponenteOverride, attivo, valore)
