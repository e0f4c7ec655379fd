// A game's progress between runs.
#pragma once

#include "shared/models/User.h"
#include "util/checks/PrefixedLog.h"
#include "util/persistence/Files.h"
#include "util/persistence/Model.h"
#include "util/text/DifficultyExtensions.h"
#include "util/text/Language.h"

namespace Ostrevan::HalvexShared {

// A game in progress as one or two texts of the game's own making, and extra information that outlives
// finished games. It never flushes the store.
class StateLoader {
public:
    using Serialize = const Callback<std::string()>&;
    using Deserialize = const Callback<bool(const std::string&)>&;

    static constexpr const char *STATE_KEY = "state", *STATE_KEY2 = "state2", *EXTRA_INFO_KEY = "state_extra";

    explicit StateLoader(std::string modelKey) : modelKey_(std::move(modelKey)) {}

    Model& InitModel();
    // A finished game does not count.
    bool CheckIfAnyPreviousSaveStateExists() { return !InitModel().GetString(STATE_KEY).empty(); }
    void ClearState();

    void SaveState(Serialize serializeState, bool gameIsFinished, Serialize serializeState2 = {});
    template <class T> void SaveState(Serialize serializeState, bool gameIsFinished,
                                      const T& extraPersistentInfo, Serialize serializeState2) {
        SaveState(serializeState, gameIsFinished, serializeState2);
        SaveJustExtraInfo(extraPersistentInfo);
    }
    // None keeps what is stored.
    template <class T> void SaveJustExtraInfo(const T& extraPersistentInfo) {
        Scoped<DisposableTimer> timer(Prefix("SaveJustExtraInfo"));
        if constexpr (Nullable<T>)
            if (!extraPersistentInfo) return;
        InitModel().Set(EXTRA_INFO_KEY, extraPersistentInfo);
    }

    // A deserializer that fails or throws is logged.
    bool LoadState(const std::string& stateKey, Deserialize deserializeState, bool notFoundIsAFail);
    // Here a second text that is asked for must exist ...
    bool LoadState(Deserialize deserializeState, Deserialize deserializeState2 = {}) {
        return LoadBoth(deserializeState, deserializeState2, true);
    }
    // ... and here it need not.
    template <class T>
    bool LoadState(Deserialize deserializeState, T& extraPersistentInfo, Deserialize deserializeState2) {
        const bool loaded = LoadBoth(deserializeState, deserializeState2, false);
        LoadJustExtraInfo(extraPersistentInfo);
        return loaded;
    }
    // T() where none is stored.
    template <class T> void LoadJustExtraInfo(T& extraPersistentInfo) {
        InitModel().TryGet(EXTRA_INFO_KEY, extraPersistentInfo);
    }

private:
    std::string Prefix(const char* operation) const { return operation + ('(' + modelKey_ + ") #STATE"); }
    bool LoadBoth(Deserialize first, Deserialize second, bool needsSecond);

    std::string modelKey_;
    std::optional<Model> state_;
};

// One record for each difficulty, or for each difficulty and language, as JSON.
template <class K> class GameState {
public:
    GameState(std::string gameName, Difficulty difficulty, std::function<K(Difficulty)> createDefault)
        : createDefaultD_(std::move(createDefault)),
          model_(std::move(gameName)) {
        UpdateDifficulty(difficulty);
    }
    GameState(std::string gameName, Difficulty difficulty, Language language,
              std::function<K(Difficulty, Language)> createDefault)
        : createDefaultDL_(std::move(createDefault)),
          model_(std::move(gameName)) {
        UpdateDifficultyAndLang(difficulty, language);
    }

    K CurState{};

    // "hard", "hard_italian"
    static std::string GetKey(Difficulty difficulty) {
        return StringExtensions::ToLowerSafe(PlainText(difficulty));
    }
    static std::string GetKey(Difficulty difficulty, Language language) {
        return GetKey(difficulty) + '_' + StringExtensions::ToLowerSafe(PlainText(language));
    }

    // A change drops what was not saved.
    void UpdateDifficulty(Difficulty difficulty) {
        SwitchTo(GetKey(difficulty), [&] { return createDefaultD_(difficulty); });
    }
    void UpdateDifficultyAndLang(Difficulty difficulty, Language language) {
        SwitchTo(GetKey(difficulty, language), [&] { return createDefaultDL_(difficulty, language); });
    }
    void ResetProgressForCurrentDiff(Difficulty difficulty) { CurState = createDefaultD_(difficulty); }
    void ResetProgressForCurrentDiffAndLang(Difficulty difficulty, Language language) {
        CurState = createDefaultDL_(difficulty, language);
    }

    bool TryLoadState(const PrefixedLogWithTimer& log) {
        try {
            std::optional<K> stored;
            if (!model_.TryGet(key_, stored)) return false;
            if (!stored) {
                log.Error("state null after deserializing?");
                return false;
            }
            CurState = std::move(*stored);
            return true;
        } catch (...) {
            log.Error("error loading state file");
            Shared::Log::Exception();
            return false;
        }
    }
    // False where it took the default.
    bool LoadState(auto&& createDefault) {
        Scoped<PrefixedLogWithTimer> log("LoadState(#LOAD)");
        if (TryLoadState(log)) return true;
        CurState = createDefault();
        return false;
    }
    // Flushes the store.
    void SaveState() {
        Scoped<PrefixedLogWithTimer> log("SaveState()");
        model_.Set(key_, CurState);
        model_.Save();
    }

private:
    void SwitchTo(const std::string& key, auto&& createDefault) {
        if (std::exchange(key_, key) != key) LoadState(createDefault);
    }

    std::string key_;
    std::function<K(Difficulty)> createDefaultD_;
    std::function<K(Difficulty, Language)> createDefaultDL_;
    Model model_;
};

// A cache of numbered data assets: chunk 3 of "Levels" is the template Levels_3. A missing one is cached too.
template <class T> class FileStore {
public:
    Ref<T> GetChunk(const std::string& filename, int key) {
        const auto cached = chunks_.find(key);
        // A chunk ends with its template, when a game does. One that was missing stays so.
        const bool isThere = cached != chunks_.end() && (cached->second || !cached->second.Raw());
        return isThere ? cached->second : LoadChunk(filename, key);
    }
    Ref<T> LoadChunk(const std::string& filename, int key) {
        Ref<T>& chunk = chunks_[key];
        Utils::LoadScriptableAsset(ChunkName(filename, key), chunk);
        return chunk;
    }
    void SaveAll(const std::string& filename) const {
        if (filename.find('.') != filename.npos)
            Shared::Log::Warning("Looks like filename already has an extension?: '" + filename + "'");
        for (const auto& [key, chunk] : chunks_)
            Utils::SaveScriptableAsset(ChunkName(filename, key) + ".asset", chunk);
    }

private:
    static std::string ChunkName(const std::string& filename, int key) {
        return filename + '_' + std::to_string(key);
    }

    std::map<int, Ref<T>> chunks_;
};

// The user of a sibling product.
class FeskarnUser : public Shared::Models::User {
public:
    // Throws unless the container maps User to this class.
    static FeskarnUser& instance();
};

} // namespace Ostrevan::HalvexShared
