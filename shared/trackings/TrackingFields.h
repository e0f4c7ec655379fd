// One event for the metrics endpoint: named values, which keep the order in which they were put in.
#pragma once

#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace Ostrevan::Shared::Trackings {

class TrackingFields {
public:
    using Value = std::variant<std::string, int, float, double>;

    // A name that is there already keeps its place and gets the new value.
    TrackingFields& Set(const std::string& name, Value value);
    // Compact JSON. Bytes that are no UTF-8 are replaced, so that no text can spoil the event.
    std::string ToJson() const;

private:
    std::vector<std::pair<std::string, Value>> fields_;
};

} // namespace Ostrevan::Shared::Trackings
