// The registry of singletons by type. Shared code asks for a base type and gets the app's own subclass.
#pragma once

#include "runtime/object/World.h"

#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <typeindex>

namespace Ostrevan::Shared::Models {

class Container {
public:
    static inline PerWorld<Container> instance;

    // Done once at start-up, before the first request. An interface registered twice throws.
    template <class Interface, class Implementation> void RegisterSingleton() {
        singletons_.try_emplace(typeid(Implementation));
        const Entry entry = {typeid(Implementation), &Create<Implementation>,
                             &View<Interface, Implementation>};
        if (!singletonInterfaces_.emplace(typeid(Interface), entry).second)
            throw std::logic_error(std::string("Registered twice: ") + typeid(Interface).name());
    }

    // The one instance behind an interface, made by the first request, from whatever thread. Interfaces of
    // the same implementation share it. Constructors may ask for further types. An interface that nobody
    // registered throws.
    template <class Interface> Interface& GetInstance() {
        return *static_cast<Interface*>(Find(typeid(Interface)));
    }

private:
    struct Entry {
        std::type_index implementation;
        std::shared_ptr<void> (*create)();
        void* (*view)(void*);
    };
    template <class Implementation> static std::shared_ptr<void> Create() {
        return {new Implementation, [](Implementation* it) { delete it; }};
    }
    template <class Interface, class Implementation> static void* View(void* instance) {
        return static_cast<Interface*>(static_cast<Implementation*>(instance));
    }
    void* Find(std::type_index type);

    std::recursive_mutex mutex_;
    std::map<std::type_index, std::shared_ptr<void>> singletons_;
    std::map<std::type_index, Entry> singletonInterfaces_;
};

// For a type's own access to its instance: `static constexpr FromContainer<User> instance;`
template <class T> struct FromContainer {
    T& operator*() const { return Container::instance->GetInstance<T>(); }
    T* operator->() const { return &**this; }
};

} // namespace Ostrevan::Shared::Models
