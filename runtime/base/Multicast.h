// A list of callbacks that are called together.
#pragma once

#include "runtime/base/Callback.h"

#include <algorithm>
#include <mutex>
#include <vector>

// Subscribing is safe from any thread and while the list is being called: whoever calls it goes through the
// list as it stood when the call began. Callbacks are removed by equality (see Callback):
//   heights += {this, &HostView::OnBannerHeight};
//   heights -= {this, &HostView::OnBannerHeight};
template <class... Args> class Multicast {
public:
    using Subscriber = Callback<void(Args...)>;
    using List = std::vector<Subscriber>;

    Multicast& operator+=(Subscriber subscriber) {
        Change([&](List& list) { list.push_back(std::move(subscriber)); });
        return *this;
    }
    // Removes the newest equal subscriber.
    Multicast& operator-=(const Subscriber& subscriber) {
        Change([&](List& list) {
            const auto found = std::find(list.rbegin(), list.rend(), subscriber);
            if (found != list.rend()) list.erase(std::next(found).base());
        });
        return *this;
    }

    // Visits the subscribers, oldest first.
    template <class F> void Each(F&& visit) const {
        const std::shared_ptr<const List> list = Now(); // held until the last one has been visited
        for (const Subscriber& subscriber : *list) visit(subscriber);
    }
    // Calls them all. What one throws comes out here, and the rest is not called.
    void operator()(Args... args) const {
        Each([&](const Subscriber& subscriber) { subscriber(args...); });
    }
    bool IsEmpty() const { return Now()->empty(); }
    // Empties the list and hands over who was in it.
    List Take() {
        const std::scoped_lock lock(mutex_);
        return *std::exchange(list_, Nobody());
    }

private:
    static std::shared_ptr<const List> Nobody() {
        static const auto nobody = std::make_shared<const List>();
        return nobody;
    }
    std::shared_ptr<const List> Now() const {
        const std::scoped_lock lock(mutex_);
        return list_;
    }
    void Change(auto change) {
        const std::scoped_lock lock(mutex_);
        auto changed = std::make_shared<List>(*list_);
        change(*changed);
        list_ = std::move(changed);
    }

    mutable std::mutex mutex_;
    std::shared_ptr<const List> list_ = Nobody();
};
