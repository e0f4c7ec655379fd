// Changes over time that can be shown at any moment, in any order: what a slider needs.
#pragma once

#include "runtime/math/Vector.h"

#include <functional>
#include <ranges>
#include <vector>

namespace Ostrevan::Brisolas::Tutorials {

class Timeline {
public:
    // The part that a change is shown with before it has begun: it puts back what it found.
    static constexpr float BEFORE = -1;

    // The change is made at once, so that the next one finds things as this one leaves them.
    void Add(float start, float seconds, std::function<void(float part)> show) {
        show(1);
        changes_.push_back({start, seconds, std::move(show), 1});
    }

    // Only changes that have moved on or back are asked.
    void Show(float time) {
        for (Change& change : std::views::reverse(changes_))
            if (change.PartAt(time) < change.shown) change.show(change.shown = change.PartAt(time));
        for (Change& change : changes_)
            if (change.PartAt(time) > change.shown) change.show(change.shown = change.PartAt(time));
    }

private:
    struct Change {
        float start, seconds;
        std::function<void(float)> show;
        float shown;

        float PartAt(float time) const {
            return time < start ? BEFORE : seconds > 0 ? Clamp01((time - start) / seconds) : 1;
        }
    };
    std::vector<Change> changes_;
};

} // namespace Ostrevan::Brisolas::Tutorials
