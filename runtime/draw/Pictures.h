// All pictures by name: "OWNER/PICTURE", the owner being the folder of a game or of a module. An owner's
// pictures are read together when the first is asked for, and dropped together when nobody holds one any
// more; only a game's icon comes and goes alone.
#pragma once

#include "runtime/draw/Picture.h"
#include "runtime/object/FieldKind.h"

#include <string_view>
#include <unordered_map>
#include <vector>

using PictureRef = std::shared_ptr<const Picture>;

// In content its name, or "none".
FIELD_CODEC(PictureRef)

class Pictures {
public:
    // The folder with the atlases and their indexes, as the build writes them.
    explicit Pictures(std::string folder) : folder_(std::move(folder)) {}

    // Who draws in a window sets it: the atlases of all pictures that are asked for are read on other threads
    // at once, and not when they are first drawn.
    bool readsAhead = false;
    // An atlas that was read ahead, each once; none while there is nothing new.
    std::shared_ptr<Texture> TakeRead();
    // Whether there are atlases that nobody has taken yet.
    bool AreReading();

    // Whether a late picture can be drawn without a wait. If not, it is read from now on.
    bool IsReady(const Picture& picture);

    // None when there is no such picture.
    PictureRef Find(std::string_view name);
    // Every picture name of an owner, for messages that say what there is.
    std::vector<std::string> NamesOf(const std::string& owner);

private:
    using Owned = std::vector<Picture>;
    std::shared_ptr<const Owned> Load(const std::string& owner);

    std::string folder_;
    std::unordered_map<std::string, std::weak_ptr<const Owned>> owners_;
    std::unordered_map<std::string, std::weak_ptr<Texture>> sheets_; // by their files
    std::vector<std::weak_ptr<Texture>> ahead_;
};
