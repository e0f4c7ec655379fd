#pragma once

#include <string>
#include <vector>

namespace Ostrevan::Shared::Utils {

// The pieces between commas, empty ones too, without white space at their ends. An empty text has none.
std::vector<std::string> SplitAtCommas(const std::string& text);

} // namespace Ostrevan::Shared::Utils
