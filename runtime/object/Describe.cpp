/*
 * Keeps the registry of component types and answers lookups in it. Register enters a type into a
 * plain list and into an index by name; Find picks one type from the index, using the template's
 * file to decide between equal names. Both tables are filled while static objects are constructed,
 * so lookups belong after that.
 */
#include "runtime/object/Describe.h"

#include <algorithm>
#include <unordered_map>

// Made on first use, since descriptions in other .cpp files may register before this file's own
// statics would exist.
static std::vector<const ComponentType*>& Registry() {
    static std::vector<const ComponentType*> types;
    return types;
}

// By their short and their full names; games may share the short ones.
static std::unordered_map<std::string_view, std::vector<const ComponentType*>>& TypesByName() {
    static std::unordered_map<std::string_view, std::vector<const ComponentType*>> types;
    return types;
}

ComponentType& NewComponentType(std::string_view name) {
    auto& type = *new ComponentType; // for as long as the process, like the types themselves
    type.name = name;
    return type;
}

void ComponentType::Register(std::string_view writtenName, std::string_view describedIn) {
    file = describedIn;
    fullName = writtenName;
    // "A::B::C" becomes "A.B.C", with the short name "C". Without a dot, rfind gives npos, and
    // adding 1 wraps to 0, which keeps the whole name.
    for (std::size_t at; (at = fullName.find("::")) != std::string::npos;) fullName.replace(at, 2, ".");
    name = fullName.substr(fullName.rfind('.') + 1);
    Registry().push_back(this);
    // The keys are views into the type's own strings, so neither name may change after this.
    TypesByName()[name].push_back(this);
    // A second entry under the same key would make the type look ambiguous to Find.
    if (fullName != name) TypesByName()[fullName].push_back(this);
}

bool ComponentType::Is(const ComponentType& other) const {
    for (const ComponentType* type = this; type; type = type->base)
        if (type == &other) return true;
    return false;
}

// Goes from the derived type to its bases, so a field hides one of the same name further down.
const Field* ComponentType::FindField(std::string_view wanted) const {
    for (const ComponentType* type = this; type; type = type->base)
        for (const Field& field : type->fields)
            if (field.name == wanted) return &field;
    return nullptr;
}

const Operation* ComponentType::FindOperation(std::string_view wanted) const {
    for (const ComponentType* type = this; type; type = type->base)
        for (const Operation& operation : type->operations)
            if (operation.name == wanted) return &operation;
    return nullptr;
}

// "games/board/tris/" for all that lies below it, in the checkout or in an installed copy; none for what
// games share.
static std::string_view GameOf(std::string_view file) {
    const std::size_t begin = file.rfind("games/");
    if (begin == file.npos || file.substr(begin).starts_with("games/common/")) return "";
    // For "x/games/board/tris/T.cpp", `set` is where "board" starts and `game` where "tris" does;
    // the cut ends after the next slash.
    const std::size_t set = file.find('/', begin) + 1, game = file.find('/', set) + 1;
    return file.substr(begin, file.find('/', game) + 1 - begin);
}

const ComponentType* ComponentType::Find(std::string_view wanted, std::string_view templateFile) {
    const auto named = TypesByName().find(wanted);
    if (named == TypesByName().end()) return nullptr;
    const std::vector<const ComponentType*>& found = named->second;
    if (found.size() == 1) return found[0];

    // Several matches count as none, so that the next rule decides instead of the order of
    // registration.
    const auto only = [&](auto&& fits) {
        const auto first = std::ranges::find_if(found, fits);
        return first != found.end() && std::ranges::count_if(found, fits) == 1 ? *first : nullptr;
    };
    const auto ofGame = [&](std::string_view game) {
        return only([&](auto* type) { return GameOf(type->file) == game; });
    };
    if (const ComponentType* own = ofGame(GameOf(templateFile))) return own;
    if (const ComponentType* exact = only([&](auto* type) { return type->fullName == wanted; })) return exact;
    return ofGame(""); // a game may hide a shared name, but only from itself
}

std::vector<const ComponentType*> ComponentType::All() {
    std::vector<const ComponentType*> all = Registry();
    // Registration order depends on how the program is linked; sorting the copy by full name
    // removes that.
    std::sort(all.begin(), all.end(), [](auto* a, auto* b) { return a->fullName < b->fullName; });
    return all;
}
