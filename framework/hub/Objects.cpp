/*
 * Carries out the shared helpers that need the running game: stopping bodies, exchanging scenes,
 * asking for installed apps and silencing the log. Scenes are children of the world's root and are
 * told apart by name alone, so CaricaScena and UnloadScena depend on the same naming.
 */
#include "framework/hub/Objects.h"

#include "framework/Singleton.h"
#include "runtime/base/LogOutput.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/object/Layers.h"
#include "runtime/physics/Body.h"
#include "runtime/physics3d/Body3D.h"
#include "runtime/services/WorldServices.h"

// One template serves both kinds of body, since {} is zero for whatever type their velocities
// have. The rotation is reset on the object, not on the body.
static void Stop(auto& body, bool velocity, bool spin, bool rotation) {
    if (velocity) body.velocity = {};
    if (spin) body.angularVelocity = {};
    if (rotation) body.object.SetRotation({});
}
void RastelFramework::Blocca(Body& rigidbody, bool rimuoviVelocita, bool rimuoviVelocitaAngolare,
                             bool ripristinaRotazioneOriginale) {
    Stop(rigidbody, rimuoviVelocita, rimuoviVelocitaAngolare, ripristinaRotazioneOriginale);
}
void RastelFramework::Blocca(Body3D& rigidbody, bool rimuoviVelocita, bool rimuoviVelocitaAngolare,
                             bool ripristinaRotazioneOriginale) {
    Stop(rigidbody, rimuoviVelocita, rimuoviVelocitaAngolare, ripristinaRotazioneOriginale);
}

bool RastelFramework::LayerEsiste(std::string_view nomeLayer) { return HasLayer(nomeLayer); }

void RastelFramework::CaricaScena(const std::string& nomeScena, bool additiva) {
    // Loaded before anything is destroyed, so a wrong name leaves the world as it is.
    Object* scene = templates->Load(nomeScena);
    if (!scene) return PlatformLog(LogLevel::Error, "There is no scene " + nomeScena);
    for (Object& other : TheWorld().Root().Children())
        if (!additiva && templates->Has(other.name)) DestroyScene(other);
    // Copied after the loop, which would otherwise destroy the new scene as well; loading a scene
    // that is already there thus replaces it. The name is what UnloadScena looks for.
    scene->Copy().name = nomeScena;
}

void RastelFramework::UnloadScena(std::string_view nomeScena) {
    // A scene already destroyed may still be listed, so it is passed over. Only the first match
    // goes, even if the scene was added twice.
    for (Object& scene : TheWorld().Root().Children())
        if (scene.name == nomeScena && scene.IsAlive()) return DestroyScene(scene);
    PlatformLog(LogLevel::Warning,
                "Non si può rimuovere la scena " + std::string(nomeScena) + ", perché non è caricata");
}

bool RastelFramework::ControllaSeAppInstallata(const std::string& bundleId, bool) {
    // Stays the answer if the guarded call doesn't get as far as setting it.
    bool isThere = false;
    Guarded("ControllaSeAppInstallata", [&] { isThere = services->links->HasApp(bundleId); });
    return isThere;
}

Drawing& RastelFramework::PrendiPipelineAsset() { return *drawing; }

// Lasts as long as the world.
struct Muting {
    void Set(bool isMuted) { MutePlatformLog(isMuted); }
    // Muting ends with its world, so the next one starts with a log that speaks.
    ~Muting() { Set(false); }
};
static const PerWorld<Muting> muting;
void RastelFramework::SetDebugAttivo(bool val) { muting->Set(!val); }
