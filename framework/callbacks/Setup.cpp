/*
 * Implements small components that prepare a scene, mostly in their OnStarted. Some switch their
 * own object on or off by platform, while others set the world's gravity or frame rate. Opening
 * links and bringing in the template wait until an event or other code calls their operations.
 * ApplicaForzaCostante goes on working after its start, in each physics step.
 */
#include "framework/callbacks/Setup.h"

#include "runtime/content/Templates.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Physics.h"
#include "runtime/physics3d/Body3D.h"
#include "runtime/physics3d/Physics3D.h"
#include "shared/utils/ApplicationUtil.h"

DESCRIBE(AttivaSePlatform, Component) { FIELDS(attivaSe); }
DESCRIBE(DisattivaSePlatform, Component) { FIELDS(disattivaSe); }
DESCRIBE(ApriLinkUrl, Component) {
    FIELDS(url, diversificaUrl, urlAndroid, urlIOS);
    OPERATIONS(ApriLink, OpenUrl);
}
DESCRIBE(IstanziaRisorsa, Component) { OPERATIONS(Istanzia, Distruggi); }
DESCRIBE(SbloccaFPS, Component) {
    FIELDS(maxFPS);
    OPERATIONS(ApplicaFPS);
}
DESCRIBE(GravitySetter, Component) {
    FIELDS(dimensioni, vettoreGravita);
    OPERATIONS(ImpostaGravita);
}
DESCRIBE(ApplicaForzaCostante, Component) {
    FIELDS(forzaDaAggiungere);
    MAY_BE_NONE(corpo);
    OPERATIONS(GravitaNormale, GravitaDoppia, GravitaTripla, SetGravita);
}
DESCRIBE(ListaTODO, Component) { FIELDS(TODO); }

// Settled while compiling. Whatever is neither Android nor iOS counts as Editor.
static constexpr Piattaforma RUNNING = RastelFramework::IsAndroid() ? Piattaforma::Android
                                       : RastelFramework::IsIOS()   ? Piattaforma::IPhone
                                                                    : Piattaforma::Editor;

// Also switches the object on when the platform matches, unlike DisattivaSePlatform, which leaves
// it as it was.
void AttivaSePlatform::OnStarted() { object.SetActive(attivaSe == RUNNING); }

void DisattivaSePlatform::OnStarted() {
    if (disattivaSe == RUNNING) object.SetActive(false);
}

void ApriLinkUrl::ApriLink() {
    OpenUrl(!diversificaUrl ? url : RUNNING == Piattaforma::Android ? urlAndroid : urlIOS);
}
void ApriLinkUrl::OpenUrl(const std::string& link) {
    Ostrevan::Shared::Utils::ApplicationUtil::OpenURL(link);
}

void IstanziaRisorsa::Istanzia() { istanza = templates->Require("CrossPromotion").Copy(nullptr, {}); }

void IstanziaRisorsa::Distruggi() {
    if (istanza) RastelFramework::Destroy(*istanza);
    istanza = nullptr;
}

// Negative values become 0, so the default of -1 sets a target of 0.
void SbloccaFPS::ApplicaFPS() { TheWorld().clock.targetFrameRate = std::max(maxFPS, 0); }

Routine SbloccaFPS::ApplicaDopo() {
    // Real time, so a slowed or paused game does not hold this up.
    co_await RealSeconds(0.1f);
    ApplicaFPS();
}

void GravitySetter::ImpostaGravita() {
    // Gravity belongs to the whole world, so the last component to set it wins. In 2D the z part
    // is dropped.
    if (dimensioni == Dimensioni::Dimensione2D)
        physics->gravity = {vettoreGravita.x, vettoreGravita.y};
    else
        physics3D->gravity = vettoreGravita;
}

void ApplicaForzaCostante::OnStarted() {
    // A body chosen in the content takes precedence over the object's own.
    if (!corpo) corpo = object.Get<Body3D>();
}

void ApplicaForzaCostante::OnPhysicsStep() {
    // There may be no body at all, if none was wired and the object has no Body3D.
    if (corpo) corpo->Push(forzaDaAggiungere);
}
