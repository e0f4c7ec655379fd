#include "runtime/base/Enum.h"

namespace EnumKit {
// The signature ends in "{State::Blank, (State)1, ...}]"; what has no member is written as a cast.
std::vector<EnumMember> Read(std::string_view signature) {
    std::vector<EnumMember> members;
    const auto open = signature.rfind('{'), close = signature.rfind('}');
    std::string_view rest = signature.substr(open + 1, close - open - 1);
    for (int value = FIRST; value < FIRST + COUNT; ++value) {
        // A cast's type may be a template with commas of its own, but a member's name never holds one.
        std::string_view item = rest;
        int depth = 0;
        for (size_t i = 0; i < rest.size(); ++i) {
            if (rest[i] == '(' || rest[i] == '<') ++depth;
            if (rest[i] == ')' || rest[i] == '>') --depth;
            if (rest[i] == ',' && depth == 0) {
                item = rest.substr(0, i);
                break;
            }
        }
        rest.remove_prefix(std::min(rest.size(), item.size() + 2));
        if (item.empty() || item.front() == '(') continue;
        const auto colon = item.rfind(':');
        members.push_back({value, std::string(colon == item.npos ? item : item.substr(colon + 1))});
    }
    return members;
}

std::string Name(const std::vector<EnumMember>& members, long long value) {
    for (const EnumMember& member : members)
        if (member.value == value) return member.name;
    return std::to_string(value);
}

const EnumMember* Find(const std::vector<EnumMember>& members, std::string_view nameOrNumber) {
    for (const EnumMember& member : members)
        if (member.name == nameOrNumber || std::to_string(member.value) == nameOrNumber) return &member;
    return nullptr;
}
} // namespace EnumKit
