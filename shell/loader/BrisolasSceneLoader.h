// The scenes of this app: the loader's, which stays for the whole run, and the one with menus and games.
#pragma once

#include "runtime/base/EnumNames.h"
#include "shell/loader/SceneLoader.h"

namespace Ostrevan::Brisolas::Loader {

enum class SceneName { Loader, Main };
ENUM_NAMES(SceneName, Loader, Main)

class BrisolasSceneLoader : public Shared::Loader::SceneLoader {
public:
    static const std::vector<std::string> GAME_ALL_SCENES;

    BrisolasSceneLoader();
};

} // namespace Ostrevan::Brisolas::Loader
