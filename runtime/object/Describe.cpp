#include "runtime/object/Describe.h"

#include <algorithm>

static std::vector<const ComponentType*>& Registry() {
    static std::vector<const ComponentType*> types;
    return types;
}

void ComponentType::Register(std::string_view writtenName) {
    fullName = writtenName;
    for (std::size_t at; (at = fullName.find("::")) != std::string::npos;) fullName.replace(at, 2, ".");
    name = fullName.substr(fullName.rfind('.') + 1);
    Registry().push_back(this);
}

bool ComponentType::Is(const ComponentType& other) const {
    for (const ComponentType* type = this; type; type = type->base)
        if (type == &other) return true;
    return false;
}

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

const ComponentType* ComponentType::Find(std::string_view wanted) {
    const ComponentType* found = nullptr;
    for (const ComponentType* type : Registry()) {
        if (type->fullName == wanted) return type;
        if (type->name == wanted) {
            if (found) return nullptr;
            found = type;
        }
    }
    return found;
}

std::vector<const ComponentType*> ComponentType::All() {
    std::vector<const ComponentType*> all = Registry();
    std::sort(all.begin(), all.end(), [](auto* a, auto* b) { return a->fullName < b->fullName; });
    return all;
}
