// Keeps how far a start-up has come. A step that arrives in the wrong state is refused and logged instead of
// spoiling the start-up.
#pragma once

#include "runtime/base/EnumNames.h"

#include <initializer_list>
#include <mutex>
#include <string>

namespace Ostrevan::Shared {

void WarnOfWrongState(std::string_view machine, std::string_view to, std::string_view current,
                      std::string_view from);

// T is an enumeration with names (ENUM_NAMES). Safe from any thread.
template <class T> class StateMachine {
public:
    StateMachine(std::string name, T initialState) : name_(std::move(name)), state_(initialState) {}

    T state() const {
        std::scoped_lock lock(mutex_);
        return state_;
    }
    template <class... States> bool IsIn(States... states) const {
        [[maybe_unused]] const T current = state();
        return ((current == states) || ...);
    }
    // The only way on: moves to `to` when in `from`, else warns and changes nothing.
    bool Transition(T from, T to) {
        T current;
        {
            std::scoped_lock lock(mutex_);
            current = state_;
            if (current == from) state_ = to;
        }
        if (current != from) WarnOfWrongState(name_, NameOf(to), NameOf(current), NameOf(from));
        return current == from;
    }

private:
    const std::string name_;
    mutable std::mutex mutex_;
    T state_;
};

} // namespace Ostrevan::Shared
