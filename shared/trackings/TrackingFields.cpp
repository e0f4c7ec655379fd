/*
 * Keeps the fields of an event in a plain vector, searched by name from the front, and writes them
 * out as one JSON object in that order.
 */
#include "shared/trackings/TrackingFields.h"

#include "runtime/base/Culture.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace Ostrevan::Shared::Trackings {

TrackingFields& TrackingFields::Set(const std::string& name, Value value) {
    const auto field =
        std::find_if(fields_.begin(), fields_.end(), [&](auto& it) { return it.first == name; });
    if (field == fields_.end())
        fields_.emplace_back(name, std::move(value));
    else
        field->second = std::move(value);
    return *this;
}

std::string TrackingFields::ToJson() const {
    // The ordered kind, since the usual json type sorts its keys. Begun as an object, so that an
    // event without fields gives {} and not null.
    nlohmann::ordered_json json = nlohmann::ordered_json::object();
    for (const auto& [name, value] : fields_)
        std::visit(
            [&](const auto& it) {
                // A float takes a detour through its short text, which is read back as a double;
                // if that fails, the float itself is written.
                if constexpr (std::is_same_v<std::decay_t<decltype(it)>, float>) {
                    // As a double a float would drag digits along that nobody measured: 0.1 and not
                    // 0.10000000149.
                    json[name] = Culture::ReadDouble(Culture::Invariant().Write(it)).value_or(it);
                } else {
                    json[name] = it;
                }
            },
            value);
    // With -1 there are no line breaks. The default error handler would throw on a bad byte.
    return json.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

} // namespace Ostrevan::Shared::Trackings
