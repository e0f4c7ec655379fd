/*
 * Finds the entry of an interface under the lock, makes the shared instance on first request and
 * returns it as that interface.
 */
#include "shared/models/Container.h"

namespace Ostrevan::Shared::Models {

void* Container::Find(std::type_index type) {
    const std::scoped_lock lock(mutex_);
    const auto entry = singletonInterfaces_.find(type);
    if (entry == singletonInterfaces_.end())
        throw std::out_of_range(std::string("Not registered: ") + type.name());
    std::shared_ptr<void>& instance = singletons_.at(entry->second.implementation);
    // If create throws, the slot stays empty and the next request tries again.
    if (!instance) instance = entry->second.create();
    return entry->second.view(instance.get());
}

} // namespace Ostrevan::Shared::Models
