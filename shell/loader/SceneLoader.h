// Adds the app's scenes to the running world, one after another. A scene is a template; its objects stand
// beside those of the other scenes. Views that must wait until all of their scene is there carry
// ActivateOnStart and are switched off in the content.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"
#include "runtime/object/World.h"

#include <deque>
#include <map>

namespace Ostrevan::Shared::Loader {

// Marks an object that the scene loader switches on once the scene has been loaded.
class ActivateOnStart : public Component {};

class SceneLoader : public Component {
public:
    static inline PerWorld<Ref<SceneLoader>> instance;

    explicit SceneLoader(std::vector<std::string> gameAllScenes = {},
                         std::vector<std::string> gameInitialScenes = {});

    bool autoLoad = false; // begins by itself

    // Makes what the world needs once, however many scenes it has: a dispatcher of events and a listener.
    void Initialize();
    // Loads the initial scenes.
    void Load();
    // Reads the scenes that Load will load, while nothing else is to be done.
    void Prepare() const;
    bool isLoading() const { return !scenesToLoad_.empty() || !sceneNameCurrentlyLoading_.empty(); }
    Routine LoadSceneCo(std::string sceneName);
    // The one in which the loader stands stays.
    Routine UnloadSceneCo(std::string sceneName);

    void PostProcessScene(const std::string& sceneName) { ActivateObjectsOnStart(sceneName); }
    void ActivateObjectsOnStart(const std::string& sceneName);

    // Switched off or not, by scene and then depth first.
    template <class T> std::vector<T*> FindComponents() const {
        std::vector<T*> all;
        for (const auto& [name, scene] : loadedScenes_)
            for (T* each : FindComponentsInScene<T>(name)) all.push_back(each);
        return all;
    }
    template <class T> std::vector<T*> FindComponentsInScene(const std::string& sceneName) const {
        const auto scene = loadedScenes_.find(sceneName);
        if (scene == loadedScenes_.end() || !scene->second) return {};
        return scene->second->template AllInChildren<T>(Include::Inactive);
    }

    void OnCreated() override;

private:
    Routine LoadNextSceneCo();
    void AllScenesLoaded();

    const std::vector<std::string> gameAllScenes_, gameInitialScenes_;
    std::deque<std::string> scenesToLoad_;
    std::string sceneNameCurrentlyLoading_; // empty for none
    std::map<std::string, Ref<Object>> loadedScenes_;
    std::string ownSceneName_;
    bool initialized_ = false;
};

} // namespace Ostrevan::Shared::Loader
