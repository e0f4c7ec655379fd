// How far the people of this install have come in one game.
#pragma once

#include "runtime/base/Multicast.h"
#include "shared/models/ModelBase.h"

namespace Ostrevan::Shared::Models {

class GameUser : public ModelBase {
public:
    // One record a game.
    static GameUser& FindOrInitialize(const std::string& gameId);

    explicit GameUser(const std::string& gameId) : ModelBase(gameId) { GameUser::Load(); }

    const std::string& gameId() const { return *storageId; }
    int levelNumber = 0;
    void IncreaseLevelNumber();
    Multicast<> OnSaved;

    std::string storageName() const override { return "GameUser"; }
    void Save() override;
    void Load() override { levelNumber = GetPrefInt("levelNumber"); }
};

} // namespace Ostrevan::Shared::Models
