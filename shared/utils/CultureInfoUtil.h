// The culture in which numbers are kept as text.
#pragma once

#include "runtime/base/Culture.h"

namespace Ostrevan::Shared::Utils {

struct CultureInfoUtil {
    // The one in force; the invariant one until a language was applied.
    static const Culture& current();

    // `language` is the device's, in two letters as in "de". Those we don't speak get American English.
    static const Culture& GetCultureInfo(const std::string& language);
    static void ApplyLanguage(const std::string& language);
};

} // namespace Ostrevan::Shared::Utils
