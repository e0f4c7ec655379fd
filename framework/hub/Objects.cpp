#include "framework/hub/Objects.h"

#include "runtime/object/Layers.h"
#include "runtime/physics/Body.h"
#include "runtime/services/WorldServices.h"

void RastelFramework::Blocca(Body& rigidbody, bool rimuoviVelocita, bool rimuoviVelocitaAngolare,
                             bool ripristinaRotazioneOriginale) {
    if (rimuoviVelocita) rigidbody.velocity = {};
    if (rimuoviVelocitaAngolare) rigidbody.angularVelocity = 0;
    if (ripristinaRotazioneOriginale) rigidbody.object.SetRotation({});
}

bool RastelFramework::LayerEsiste(std::string_view nomeLayer) { return HasLayer(nomeLayer); }

bool RastelFramework::ControllaSeAppInstallata(const std::string& bundleId) {
    bool isThere = false;
    Guarded("ControllaSeAppInstallata", [&] { isThere = services->links->HasApp(bundleId); });
    return isThere;
}

void RastelFramework::SetDebugAttivo(bool val) {
    constexpr auto nothing = LogLevel(int(LogLevel::Exception) + 1);
    FilterPlatformLog(val ? LogLevel::Debug : nothing);
}
