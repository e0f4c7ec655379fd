/*
 * Empties the list before unsubscribing, so that each subscription is undone once and the next
 * OnEnabled starts afresh.
 */
#include "games/common/Subscriber.h"

#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(Subscriber, Component) {}

void Subscriber::OnDisabled() {
    for (const auto& unsubscribe : std::exchange(subscriptions_, {})) unsubscribe();
}

} // namespace Ostrevan::Brisolas::Game
