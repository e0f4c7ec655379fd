/*
 * Writes a colour as red, green and blue with three decimals and reads three comma-separated
 * numbers back, without alpha in the text.
 */
#include "util/checks/DebugOptions.h"

#include "runtime/base/Culture.h"
#include "runtime/base/Text.h"
#include "runtime/object/Describe.h"
#include "util/text/StringExtensions.h"

DESCRIBE(Ostrevan::HalvexShared::TestHelper, Component) { FIELDS(testSet, keyCode, onlyUpdateOnKeyPress); }

namespace Ostrevan::HalvexShared {

std::string DebugOptions::ColorToString(Color c) {
    return Format("{0:0.000}, {1:0.000}, {2:0.000}", c.r, c.g, c.b);
}

// On failure the result is all zero, not what it was, so a caller who wants to keep a colour must
// read into another one.
bool DebugOptions::TryGetColorFromString(const std::string& s, Color& result) {
    result = {0, 0, 0, 0};
    const auto pieces = StringExtensions::Split(s, ',');
    if (pieces.size() != 3) return false;
    const auto r = Culture::ReadDouble(pieces[0]), g = Culture::ReadDouble(pieces[1]),
               b = Culture::ReadDouble(pieces[2]);
    if (!r || !g || !b) return false;
    result = {float(*r), float(*g), float(*b)};
    return true;
}

} // namespace Ostrevan::HalvexShared
