#include "shell/loader/BrisolasSceneLoader.h"

#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Loader {

DESCRIBE(Ostrevan::Brisolas::Loader::BrisolasSceneLoader, Shared::Loader::SceneLoader) {}

static std::vector<std::string> AllScenes() {
    std::vector<std::string> names;
    for (const EnumName& scene : NamesOf(SceneName())) names.emplace_back(scene.name);
    return names;
}

BrisolasSceneLoader::BrisolasSceneLoader() : SceneLoader(AllScenes(), AllScenes()) {}

} // namespace Ostrevan::Brisolas::Loader
