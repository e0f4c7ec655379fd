/*
 * Keeps the scenes of the running world by name in loadedScenes_ and brings in further ones one at
 * a time. Names wait in scenesToLoad_; LoadNextSceneCo works them off, copies each template into
 * the world and then switches on its marked objects. OnCreated fills both containers, Initialize
 * adds the event dispatcher and the listener once, and LoadSceneCo wakes the loader, which
 * switches itself off when idle, for scenes asked for later.
 */
#include "shell/loader/SceneLoader.h"

#include "runtime/content/Templates.h"
#include "runtime/object/Describe.h"
#include "runtime/services/WorldServices.h"
#include "runtime/sound/SoundSource.h"
#include "shared/log/Log.h"
#include "shared/utils/ObjectUtil.h"
#include "shell/loader/EventDispatcher.h"

namespace Ostrevan::Shared::Loader {

DESCRIBE(Ostrevan::Shared::Loader::ActivateOnStart, Component) {}
DESCRIBE(Ostrevan::Shared::Loader::SceneLoader, Component) { FIELDS(autoLoad); }

SceneLoader::SceneLoader(std::vector<std::string> gameAllScenes, std::vector<std::string> gameInitialScenes)
    : gameAllScenes_(std::move(gameAllScenes)),
      gameInitialScenes_(std::move(gameInitialScenes)) {}

// ---- Life ----

void SceneLoader::OnCreated() {
    if (*instance) return SetEnabled(false);
    instance = Ref<SceneLoader>(this);

    Object& ownScene = object.Root();
    ownSceneName_ = ownScene.name;
    loadedScenes_[ownSceneName_] = ownScene;
    // Takes over scenes that stand in the world already. Roots not named in gameAllScenes_ don't
    // count as scenes, and try_emplace leaves the loader's own entry as it is.
    for (Object& root : TheWorld().Root().Children())
        if (std::find(gameAllScenes_.begin(), gameAllScenes_.end(), root.name) != gameAllScenes_.end())
            loadedScenes_.try_emplace(root.name, root);
    scenesToLoad_.assign(gameInitialScenes_.begin(), gameInitialScenes_.end());

    if (autoLoad) Load();
}

void SceneLoader::Initialize() {
    if (initialized_) return;
    std::string found;
    for (const EventDispatcher* dispatcher : FindComponentsInScene<EventDispatcher>(ownSceneName_))
        found += (found.empty() ? "" : ", ") + Utils::ObjectUtil::GetPath(&dispatcher->object);
    if (!found.empty())
        throw std::logic_error("Event system found in scene " + ownSceneName_ + " at " + found +
                               " - please remove. It will be added dynamically.");
    initialized_ = true;

    float dpi = 0;
    LogFailure([&] { dpi = services->device->Dpi(); });
    object.Add<EventDispatcher>().ScaleDragThreshold(dpi);
    object.Add<Listener>();
    // Goes over a copy, since an object that is switched on may load or unload scenes and so
    // change the map meanwhile.
    for (const auto& [name, scene] : std::map(loadedScenes_)) ActivateObjectsOnStart(name);
}

void SceneLoader::ActivateObjectsOnStart(const std::string& sceneName) {
    for (const ActivateOnStart* marker : FindComponentsInScene<ActivateOnStart>(sceneName))
        marker->object.SetActive(true);
}

// ---- Loading ----

void SceneLoader::Prepare() const {
    for (const std::string& name : scenesToLoad_) templates->Prepare(name);
}

void SceneLoader::Load() {
    Initialize();
    Run(LoadNextSceneCo());
}

// Goes on until no scene is left to load.
Routine SceneLoader::LoadNextSceneCo() {
    if (!sceneNameCurrentlyLoading_.empty()) co_return;
    while (!scenesToLoad_.empty()) {
        const std::string name = std::move(scenesToLoad_.front());
        scenesToLoad_.pop_front();
        // Drops duplicates and scenes already there: with First as the loader's own scene, the
        // queue First, Second, Second loads Second once.
        if (loadedScenes_.contains(name)) continue;

        // Set before the first wait, so that isLoading stays true while the last scene loads and
        // the queue is already empty.
        sceneNameCurrentlyLoading_ = name;
        Loading loading(name);
        while (!loading.IsDone()) co_await NextFrame();
        if (Object* scene = loading.Result()) {
            loadedScenes_[name] = scene->Copy();
            ActivateObjectsOnStart(name);
        } else {
            Log::Error(templates->Has(name) ? "The scene " + name + " has mistakes"
                                            : "There is no scene " + name);
        }
        sceneNameCurrentlyLoading_.clear();
    }
    AllScenesLoaded();
}

// While it has nothing to do it is switched off.
void SceneLoader::AllScenesLoaded() {
    if (IsEnabled() && !isLoading()) SetEnabled(false);
}

Routine SceneLoader::LoadSceneCo(std::string sceneName) {
    const bool isQueued =
        std::find(scenesToLoad_.begin(), scenesToLoad_.end(), sceneName) != scenesToLoad_.end();
    // A name whose scene is loading at this moment is in neither place and gets queued again;
    // LoadNextSceneCo skips it later.
    if (!isQueued && !loadedScenes_.contains(sceneName)) scenesToLoad_.push_back(sceneName);
    while (isLoading()) {
        // Only a loader that is idle and switched off is started from here. Before Load has been
        // called it is still switched on, so the request waits for that call.
        if (sceneNameCurrentlyLoading_.empty() && !IsEnabled()) {
            SetEnabled(true);
            co_await LoadNextSceneCo();
        } else {
            co_await NextFrame();
        }
    }
    AllScenesLoaded();
}

// A scene still queued or loading is not in the map, so the call returns and the scene comes all
// the same.
Routine SceneLoader::UnloadSceneCo(std::string sceneName) {
    const auto scene = loadedScenes_.find(sceneName);
    if (scene == loadedScenes_.end() || sceneName == ownSceneName_) co_return;
    scene->second->Destroy();
    loadedScenes_.erase(scene);
    co_await NextFrame();
}

} // namespace Ostrevan::Shared::Loader
