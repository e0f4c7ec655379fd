/*
 * Keeps a short log of events on screen and turns an object on or off. Tell counts a repeat of the
 * latest event on its own line and rewrites the whole text each time.
 */
#include "games/samples/showcase/ButtonPage.h"

namespace Ostrevan::Samples {

DESCRIBE(ButtonPage, Component) {
    FIELDS(events, switched);
    OPERATIONS(Tell, Switch);
}

void ButtonPage::Tell(std::string event) {
    constexpr std::size_t lines = 6;
    if (!told_.empty() && told_.back().event == event)
        ++told_.back().times;
    else
        told_.push_back({std::move(event)});
    // A call adds one line at most, so dropping the oldest is enough.
    if (told_.size() > lines) told_.erase(told_.begin());

    events->text.clear();
    for (const Told& told : told_) {
        if (!events->text.empty()) events->text += '\n';
        events->text += told.event;
        if (told.times > 1) events->text += " × " + std::to_string(told.times);
    }
}

void ButtonPage::Switch(bool on) { on ? switched->Attiva() : switched->Disattiva(); }

} // namespace Ostrevan::Samples
