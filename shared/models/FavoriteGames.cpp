/*
 * Keeps the marked games in memory as a list and in the store as one text. Both changing methods
 * write the whole list anew, and Load takes the text apart again.
 */
#include "shared/models/FavoriteGames.h"

#include "shared/utils/Split.h"

#include <algorithm>

namespace Ostrevan::Shared::Models {

void FavoriteGames::AddFavoriteGameID(const std::string& id) {
    favoriteGameIDs_.push_back(id);
    Save();
}
void FavoriteGames::RemoveFavoriteGameID(const std::string& id) {
    const auto found = std::find(favoriteGameIDs_.begin(), favoriteGameIDs_.end(), id);
    if (found != favoriteGameIDs_.end()) favoriteGameIDs_.erase(found);
    Save();
}
bool FavoriteGames::ContainsFavoriteGameID(const std::string& id) const {
    return std::find(favoriteGameIDs_.begin(), favoriteGameIDs_.end(), id) != favoriteGameIDs_.end();
}

void FavoriteGames::Save() {
    std::string text;
    // The first item is known by its address, not its value: "7" marked twice gives "7, 7".
    for (const std::string& id : favoriteGameIDs_)
        text += (&id == &favoriteGameIDs_.front() ? "" : ", ") + id;
    SetPrefString("FavoriteGameIDs", text);
    ModelBase::Save();
}
void FavoriteGames::Load() { favoriteGameIDs_ = Utils::SplitAtCommas(GetPrefString("FavoriteGameIDs")); }

} // namespace Ostrevan::Shared::Models
