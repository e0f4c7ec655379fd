// Components that place or size things by what a camera sees. Without `telecamera` it is the main one.
#pragma once

#include "framework/events/EventoWrapped.h"
#include "runtime/draw/Camera.h"

class SpriteRenderer;

// Pins its object to an edge or a corner of the view, at the depth that it has.
class AncoraAiBordi : public Component {
public:
    Ref<Camera> telecamera;
    bool onStart = true, onUpdate = false;
    bool up = false, down = false, right = false, left = false; // left and down win
    Vec3 offset;
    EventoTrasformazione callbackPosizionato; // after `onStart`, and only if the content listens

    void Posiziona();
    void OnEnabled() override;
    void OnFrame() override;

private:
    bool isCreato_ = false;
    Vec3 offsetApplicato_, posto_; // as of the last time
};

// Sizes an orthographic camera so that a sprite just fits into the view. Both are looked for on its own
// object first.
class AspectRatioFitter3D : public Component {
public:
    bool onStart = true, onUpdate = false;
    Ref<SpriteRenderer> quadratoDaTenereNellaVista;
    Ref<Camera> telecamera;

    bool IsSpriteRendererAssegnato() const;
    bool IsTelecameraAssegnata() const { return bool(telecamera); }
    void Regola();
    void OnStarted() override;
    void OnFrame() override;
};

// Makes a child of a perspective camera, 2 units wide and high, cover the view just behind the near clip
// plane.
class AspectRatioScala : public Component {
public:
    bool attivo = true;
    bool rapportoQuadrato = false; // stays square, and reaches beyond the view's shorter side
    float distanzaDaNearClipPlane = 0.001f;
    Ref<Camera> telecamera;

    // As of the last fit; `altezza` is half the view's height there.
    float aspectRatio = 0, fov = 0, nearPlane = 0, altezza = 0;

    void Scala();
    // Fits again if the view or the distance has changed.
    void Aggiorna();
    void OnStarted() override;
    void OnLateFrame() override { Aggiorna(); }

private:
    float ultimaDistanza_ = 0;
};
