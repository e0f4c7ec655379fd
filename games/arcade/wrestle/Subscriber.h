// A component that listens to the game's events for as long as it is enabled.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Wrestle {

class Subscriber : public Component {
public:
    void OnDisabled() override {
        for (const auto& unsubscribe : std::exchange(subscriptions_, {})) unsubscribe();
    }

protected:
    // To be called from OnEnabled.
    template <class... Args>
    void Subscribe(Event<Args...>& event, const typename Event<Args...>::Listener& listener) {
        event.Add(listener);
        subscriptions_.emplace_back([&event, listener] { event.Remove(listener); });
    }

private:
    std::vector<Callback<void()>> subscriptions_;
};

} // namespace Ostrevan::Brisolas::Wrestle
