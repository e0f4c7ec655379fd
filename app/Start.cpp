/*
 * Puts the store, the version and the list of games in place before it copies the Loader scene,
 * which can then rely on them.
 */
#include "app/Start.h"

#include "frames/GameInfo.h"
#include "runtime/content/Templates.h"
#include "runtime/services/WorldServices.h"
#include "shared/Deployment.h"

void StartApp(const std::string& storeFile, const std::string& game) {
    if (!storeFile.empty()) services->store = Store(storeFile);
    services->answers.Know("app.version", Ostrevan::Shared::Deployment::instance->version);
    auto games = Ostrevan::Brisolas::Main::gameCatalogue->Games();
    // Only ever adds: no record loses its place, and an id that no record has changes nothing.
    for (auto& record : games) record.includeInRelease |= record.id == game;
    Ostrevan::Brisolas::Main::gameCatalogue->Use(std::move(games));
    if (!templates->Has("Loader")) throw std::runtime_error("The content is missing: build it with 'make'");
    templates->Require("Loader").Copy();
}
