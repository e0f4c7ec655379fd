// The names of an enumeration's members, taken from the compiler, so that nobody lists them twice.
//   enum class State { Blank, Ready };
//   EnumName(State::Ready)        "Ready"
//   EnumFrom<State>("Ready")      State::Ready
// Members from -4 to 123 are known.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

struct EnumMember {
    int value;
    std::string name;
};

namespace EnumKit {
constexpr int FIRST = -4, COUNT = 128;

// Reads the members out of the compiler's own spelling of a function that lists every value.
std::vector<EnumMember> Read(std::string_view signature);
std::string Name(const std::vector<EnumMember>& members, long long value);
const EnumMember* Find(const std::vector<EnumMember>& members, std::string_view nameOrNumber);

template <class E, E... VALUES> std::string_view Signature() { return __PRETTY_FUNCTION__; }
template <class E, int... I> std::string_view SignatureOf(std::integer_sequence<int, I...>) {
    return Signature<E, static_cast<E>(I + FIRST)...>();
}
} // namespace EnumKit

// In ascending order of their numbers.
template <class E>
requires std::is_enum_v<E>
const std::vector<EnumMember>& EnumMembers() {
    static const auto members =
        EnumKit::Read(EnumKit::SignatureOf<E>(std::make_integer_sequence<int, EnumKit::COUNT>()));
    return members;
}

// A value without a member gives its number.
template <class E>
requires std::is_enum_v<E> std::string EnumName(E value) {
    return EnumKit::Name(EnumMembers<E>(), static_cast<long long>(value));
}

// The member of that exact name or number, if there is one.
template <class E>
requires std::is_enum_v<E> std::optional<E> EnumFrom(std::string_view nameOrNumber) {
    const EnumMember* member = EnumKit::Find(EnumMembers<E>(), nameOrNumber);
    return member ? std::optional(static_cast<E>(member->value)) : std::nullopt;
}
