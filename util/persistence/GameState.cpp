/*
 * Stores and reloads a game in progress, and gives access to the container's user as a
 * FeskarnUser. The Model is created on first use and then shared by all calls of one loader.
 * Loading hands each stored text to the game's own deserializer.
 */
#include "util/persistence/GameState.h"

namespace Ostrevan::HalvexShared {

Model& StateLoader::InitModel() { return state_ ? *state_ : state_.emplace(modelKey_); }

void StateLoader::ClearState() {
    InitModel().SetString(STATE_KEY, "");
    InitModel().SetString(STATE_KEY2, "");
}

void StateLoader::SaveState(Serialize serializeState, bool gameIsFinished, Serialize serializeState2) {
    Scoped<PrefixedLogWithTimer> log(Prefix("SaveState"));
    log.Info("Saving state...");
    if (gameIsFinished) return ClearState();
    // Both first, so that a serializer that throws leaves no new text beside an old one.
    const std::string first = serializeState(), second = serializeState2();
    InitModel().SetString(STATE_KEY, first);
    if (serializeState2) InitModel().SetString(STATE_KEY2, second);
}

bool StateLoader::LoadState(const std::string& stateKey, Deserialize deserializeState, bool notFoundIsAFail) {
    const PrefixedLog log(Prefix("LoadState"));
    const std::string text = InitModel().GetString(stateKey);
    // An empty text counts as none stored, and the deserializer is not called.
    if (text.empty()) return !notFoundIsAFail;
    try {
        if (deserializeState(text)) return true;
        log.Error("DeserializeState returned false");
    } catch (...) {
        log.Error("Error deserializing state");
        Shared::Log::Exception();
    }
    return false;
}

bool StateLoader::LoadBoth(Deserialize first, Deserialize second, bool needsSecond) {
    Scoped<PrefixedLogWithTimer> log(Prefix("LoadState"));
    // The second text is tried only after the first has loaded, so false can also come when the
    // first deserializer has already done its work.
    return LoadState(STATE_KEY, first, true) && (!second || LoadState(STATE_KEY2, second, needsSecond));
}

FeskarnUser& FeskarnUser::instance() {
    // The pointer form of the cast gives null for another class, which allows the clearer error
    // below in place of std::bad_cast.
    auto* user = dynamic_cast<FeskarnUser*>(&*User::instance);
    if (!user) throw LibraryError(ErrorKind::InvalidCast, "The container's User is no FeskarnUser.");
    return *user;
}

} // namespace Ostrevan::HalvexShared
