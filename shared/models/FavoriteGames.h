// The games that somebody marked.
#pragma once

#include "shared/models/Container.h"
#include "shared/models/ModelBase.h"

#include <vector>

namespace Ostrevan::Shared::Models {

class FavoriteGames : public ModelBase {
public:
    static constexpr FromContainer<FavoriteGames> instance = {};

    FavoriteGames() { FavoriteGames::Load(); }

    // The same game can be marked twice.
    void AddFavoriteGameID(const std::string& id);
    // Takes away one mark, the first; a game marked twice is still contained after it. An unknown
    // id changes nothing in the list.
    void RemoveFavoriteGameID(const std::string& id);
    bool ContainsFavoriteGameID(const std::string& id) const;
    // The list itself: what a caller changes in it reaches the store with the next Save.
    std::vector<std::string>& GetFavoriteGameIDs() { return favoriteGameIDs_; }

    std::string storageName() const override { return "FavoriteGames"; }
    void Save() override;
    void Load() override;

private:
    std::vector<std::string> favoriteGameIDs_;
};

} // namespace Ostrevan::Shared::Models
