// Components that do one job of setting up.
#pragma once

#include "framework/hub/Objects.h"

enum class Piattaforma { Editor = 0, IPhone = 8, Android = 11 };
ENUM_NAMES(Piattaforma, Editor, IPhone, Android)

// At its start, switches its object off on all platforms but one.
class AttivaSePlatform : public Component {
public:
    Piattaforma attivaSe = Piattaforma::Editor;
    void OnStarted() override;
};

// At its start, switches its object off on one platform.
class DisattivaSePlatform : public Component {
public:
    Piattaforma disattivaSe = Piattaforma::IPhone;
    void OnStarted() override;
};

class ApriLinkUrl : public Component {
public:
    std::string url;
    bool diversificaUrl = false; // one of the next two instead
    std::string urlAndroid, urlIOS;

    void ApriLink();
    void OpenUrl(const std::string& link);
};

// Brings the template "CrossPromotion" into the world, and takes it away again.
class IstanziaRisorsa : public Component {
public:
    Ref<Object> istanza;

    void Istanzia();
    void Distruggi();
};

// Sets the frame rate shortly after its start.
class SbloccaFPS : public Component {
public:
    int maxFPS = -1; // follows the screen

    void ApplicaFPS();
    void OnStarted() override { Run(ApplicaDopo()); }

private:
    Routine ApplicaDopo();
};

class GravitySetter : public Component {
public:
    Dimensioni dimensioni = Dimensioni::Dimensione3D;
    Vec3 vettoreGravita;

    void ImpostaGravita();
    void OnStarted() override { ImpostaGravita(); }
};

// Pushes a 3D body in every physics step.
class ApplicaForzaCostante : public Component {
public:
    Vec3 forzaDaAggiungere;
    Ref<Body3D> corpo; // none: its own

    // For a body of mass 1.
    void GravitaNormale() { SetGravita({}); }
    void GravitaDoppia() { SetGravita({0, -9.81f, 0}); }
    void GravitaTripla() { SetGravita({0, -19.62f, 0}); }
    void SetGravita(Vec3 forza) { forzaDaAggiungere = forza; }
    void OnStarted() override;
    void OnPhysicsStep() override;
};

// An author's note in a template.
class ListaTODO : public Component {
public:
    std::string TODO;
};
