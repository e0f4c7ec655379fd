/*
 * Collects a garment's sprites and, if it is bound to cloth tags, hides them at creation. Its
 * owner compares clothIDs with the arena's tag and calls EnableSpriteRenderer on a match. Painting
 * is a separate step that works on hidden sprites too.
 */
#include "games/arcade/wrestle/WrestlerCloth.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(WrestlerCloth, Component) { FIELDS(usesPlayerColor, isUsingClothTag, clothTag, mySpriteRenderers); }

void WrestlerCloth::OnCreated() {
    // The list must be filled before the loop below, or a tagged cloth without a list would stay
    // visible.
    if (mySpriteRenderers.empty()) mySpriteRenderers = GetSpriteRenderersIncludingChildren();
    if (isUsingClothTag)
        for (const Ref<SpriteRenderer>& sprite : mySpriteRenderers) sprite->SetEnabled(false);
}

std::vector<int> WrestlerCloth::clothIDs() const {
    std::vector<int> ids;
    for (const WrestleClothTag& tag : clothTag) ids.push_back(tag.tagID);
    return ids;
}

std::vector<Ref<SpriteRenderer>> WrestlerCloth::GetSpriteRenderersIncludingChildren() const {
    const std::vector<SpriteRenderer*> sprites = object.AllInChildren<SpriteRenderer>();
    return {sprites.begin(), sprites.end()};
}

void WrestlerCloth::EnableSpriteRenderer() {
    for (const Ref<SpriteRenderer>& sprite : mySpriteRenderers) sprite->SetEnabled(true);
}

void WrestlerCloth::TryToPaintCloth(Color color) {
    if (!usesPlayerColor) return;
    for (const Ref<SpriteRenderer>& sprite : mySpriteRenderers) sprite->color = color;
}

} // namespace Ostrevan::Brisolas::Wrestle
