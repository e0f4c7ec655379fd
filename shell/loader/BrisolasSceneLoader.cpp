/*
 * Gives the scene loader the names of SceneName for both of its lists, so a scene added to that
 * enum and its ENUM_NAMES line is in both.
 */
#include "shell/loader/BrisolasSceneLoader.h"

#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Loader {

DESCRIBE(Ostrevan::Brisolas::Loader::BrisolasSceneLoader, Shared::Loader::SceneLoader) {}

const std::vector<std::string> BrisolasSceneLoader::GAME_ALL_SCENES = [] {
    std::vector<std::string> names;
    for (const EnumName& scene : NamesOf(SceneName())) names.emplace_back(scene.name);
    return names;
}();

BrisolasSceneLoader::BrisolasSceneLoader() : SceneLoader(GAME_ALL_SCENES, GAME_ALL_SCENES) {}

} // namespace Ostrevan::Brisolas::Loader
