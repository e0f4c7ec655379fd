/*
 * Keeps one GameUser for each id, made and read from the store at the first request; the map owns
 * them, so references outlast the call.
 */
#include "shared/models/GameUser.h"

#include "runtime/object/World.h"
#include "shared/utils/DelegateUtil.h"

namespace Ostrevan::Shared::Models {

static PerWorld<std::map<std::string, std::unique_ptr<GameUser>>> users;

GameUser& GameUser::FindOrInitialize(const std::string& gameId) {
    auto& user = (*users)[gameId];
    if (!user) user = std::make_unique<GameUser>(gameId);
    return *user;
}

void GameUser::IncreaseLevelNumber() {
    levelNumber = OneMore(levelNumber);
    Save();
}

// Listeners hear last, when the store has the new number.
void GameUser::Save() {
    SetPrefInt("levelNumber", levelNumber);
    ModelBase::Save();
    Utils::DelegateUtil::Invoke(OnSaved);
}

} // namespace Ostrevan::Shared::Models
