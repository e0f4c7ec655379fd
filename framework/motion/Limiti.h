// Small components that hold an object in place, within bounds or below a speed.
#pragma once

#include "framework/hub/Objects.h"

class Body;
class Body3D;

// Keeps coordinates in the world as they were at the start.
class ModificaAsse : public Component {
public:
    bool bloccaX = false, bloccaY = false, bloccaZ = false;

    void OnStarted() override { posizioneIniziale_ = object.Position(); }
    void OnLateFrame() override;

private:
    Vec3 posizioneIniziale_;
};

// Does not turn with its parent.
class BloccaRotazione : public Component {
public:
    void OnStarted() override { rotazioneIniziale_ = object.Rotation(); }
    void OnLateFrame() override { object.SetRotation(rotazioneIniziale_); }

private:
    Quat rotazioneIniziale_;
};

class LimitaPosizione : public Component {
public:
    bool isAttivo = true;
    TipoUpdate tipoUpdate = TipoUpdate::FineFrame;
    // Each bound counts once it is switched on.
    bool limitaMassimaX = false, limitaMinimaX = false;
    float limiteMassimoX = 0, limiteMinimoX = 0;
    bool limitaMassimaY = false, limitaMinimaY = false;
    float limiteMassimoY = 0, limiteMinimoY = 0;
    bool limitaMassimaZ = false, limitaMinimaZ = false;
    float limiteMassimoZ = 0, limiteMinimoZ = 0;

    void Limita();
    void OnFrame() override;
    void OnLateFrame() override;
    void OnPhysicsStep() override;
};

// Axes that are left out keep their speed, as a fall does while a runner is held back.
class LimitaVelocita : public Component {
public:
    float velocitaMassima = 0;
    bool escludiX = false, escludiY = false, escludiZ = false;
    float velocitaAttuale = 0;

    // The kind of body that it found at the start; of both, the 3D one.
    bool is3D() const { return bool(corpo3D_); }
    bool is2D() const { return bool(corpo2D_); }
    bool HasAssiEscluse() const { return escludiX || escludiY || escludiZ; }
    Vec3 GetRigidbodyVelocity() const;
    void SetRigidbodyVelocity(Vec3 velocita);
    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    Ref<Body> corpo2D_;
    Ref<Body3D> corpo3D_;
};
