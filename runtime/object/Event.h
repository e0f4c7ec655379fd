// Something that others can listen to: in the content, by wiring an operation to it, or in code. The two
// kinds are counted apart.
//
//   onTap: TrisController.PressPlace(4)        an operation, with a constant if it takes one
//   onTap: [Board:Shaker.Shake, Door:Door.Open]    several; "path:" says on which object
//
// Without a path the component is looked for on the object itself and then upwards.
#pragma once

#include "runtime/base/Callback.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/object/FieldKind.h"

struct Operation;

// One operation that the content wired to an event.
struct Wire {
    Ref<Component> target;
    const Operation* operation = nullptr;
    std::shared_ptr<void> constant;

    // `argument` is what the event hands over, for operations that take it. A failure is logged.
    void Call(const void* argument) const;
    static std::vector<Wire> Read(const Node&, ContentReader&, const FieldKind* argument);
    static std::vector<Wire> Copy(const std::vector<Wire>&);
};

// Args: what the event hands over; one value at most where the content may listen.
template <class... Args> class Event {
public:
    using Listener = Callback<void(Args...)>;

    // One added during a call is called from the next on; one removed is not called any more.
    void Add(Listener listener) { added_.push_back(std::move(listener)); }
    void Remove(const Listener& listener) {
        const auto own = std::ranges::find(added_, listener);
        if (own != added_.end()) *own = nullptr;
        Tidy();
    }
    void Clear() {
        for (Listener& own : added_) own = nullptr;
        Tidy();
    }

    // A listener that fails is logged; the others are called all the same.
    void Invoke(Args... args) {
        const void* argument = nullptr;
        ((argument = &args), ...);
        for (std::size_t i = 0; i < wires_.size(); ++i) wires_[i].Call(argument);
        ++calling_;
        const std::size_t count = added_.size();
        for (std::size_t i = 0; i < count; ++i) {
            if (!added_[i]) continue;
            const Listener listener = added_[i]; // it may remove itself
            Guarded("Listener", [&] { listener(args...); });
        }
        --calling_;
        Tidy();
    }

    int WiredCount() const { return int(wires_.size()); }
    int AddedCount() const {
        return int(std::count_if(added_.begin(), added_.end(), [](const Listener& l) { return bool(l); }));
    }
    bool HasListeners() const { return WiredCount() + AddedCount() > 0; }

private:
    friend struct FieldCodec<Event>;

    // Not during a call, which goes through the list.
    void Tidy() {
        if (calling_ == 0) std::erase_if(added_, [](const Listener& listener) { return !listener; });
    }

    std::vector<Wire> wires_;
    std::vector<Listener> added_;
    int calling_ = 0;
};

template <class... Args> struct FieldCodec<Event<Args...>> {
    static void Read(Event<Args...>& event, const Node& node, ContentReader& reader) {
        static_assert(sizeof...(Args) <= 1);
        const FieldKind* argument = nullptr;
        ((argument = &KindOf<std::remove_cvref_t<Args>>()), ...);
        event.wires_ = Wire::Read(node, reader, argument);
    }
    // Listeners added by code stay with the original.
    static void Copy(Event<Args...>& to, const Event<Args...>& from) { to.wires_ = Wire::Copy(from.wires_); }
};
