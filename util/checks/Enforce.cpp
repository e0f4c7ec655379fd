/*
 * Builds the single log line of a failed check and sends it out as a warning for SoftEnforce,
 * otherwise as an error.
 */
#include "util/checks/Enforce.h"

#include "runtime/base/Text.h"

namespace Ostrevan::HalvexShared {

void LogFailedCheck(CheckFamily family, std::string_view finding, const LazyMessage& message, Caller caller) {
    constexpr const char* names[] = {"Enforce", "SoftEnforce", "MAssert"};
    // A function template's name comes with its arguments.
    std::string_view member = caller.memberName;
    // An operator keeps its whole name, since operator< would lose its sign at the cut.
    if (!member.starts_with("operator")) member = member.substr(0, member.find('<'));

    const auto write = family == CheckFamily::SoftEnforce ? Shared::Log::Warning : Shared::Log::Error;
    write(Format("{0} failed{1}: {2}, caller:{3}:{4}", names[int(family)], finding, message.Make(), member,
                 caller.lineNumber));
}

} // namespace Ostrevan::HalvexShared
