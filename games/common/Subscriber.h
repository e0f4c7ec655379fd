// A component that hears events for as long as it is enabled, and never has to leave one by hand:
//
//   void Gate::OnEnabled() { Subscribe(*Match::OnRoundEnd, {this, &Gate::Close}); }
//
// A type with an OnDisabled of its own calls the one here too.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Event.h"

namespace Ostrevan::Brisolas::Game {

class Subscriber : public Component {
public:
    void OnDisabled() override;

protected:
    // To be called from OnEnabled. The event may be a destroyed component's by the time that this one leaves:
    // its memory stays until the next game.
    template <class... Args>
    void Subscribe(Event<Args...>& event, const typename Event<Args...>::Listener& listener) {
        event.Add(listener);
        subscriptions_.emplace_back([&event, listener] { event.Remove(listener); });
    }

private:
    std::vector<Callback<void()>> subscriptions_;
};

} // namespace Ostrevan::Brisolas::Game
