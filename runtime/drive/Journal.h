// What happens in the app, told in a line each to whoever drives it: popups, scores, turns, ends of games.
// Nobody listens in a normal run, and then a note costs nothing.
//
//   journal->Note("score", {{"player", NameOf(player)}, {"score", score}});
#pragma once

#include "runtime/object/World.h"

#include <functional>
#include <initializer_list>
#include <variant>

struct JournalValue {
    std::string_view name;
    std::variant<std::string_view, double> value;

    JournalValue(std::string_view name, std::string_view text) : name(name), value(text) {}
    JournalValue(std::string_view name, const std::string& text)
        : name(name),
          value(std::string_view(text)) {}
    JournalValue(std::string_view name, const char* text) : name(name), value(std::string_view(text)) {}
    template <class N>
        requires std::is_arithmetic_v<N>
    JournalValue(std::string_view name, N number) : name(name),
                                                    value(double(number)) {}
};

class Journal {
public:
    using Values = std::span<const JournalValue>;
    std::function<void(std::string_view event, Values)> listener;

    void Note(std::string_view event, Values values) {
        if (listener) listener(event, values);
    }
    void Note(std::string_view event, std::initializer_list<JournalValue> values = {}) {
        Note(event, Values(values.begin(), values.size()));
    }
};

inline PerWorld<Journal> journal;
