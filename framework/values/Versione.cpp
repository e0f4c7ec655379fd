/*
 * Reads up to three numbers parted by dots, rebuilds the text from them and orders versions by
 * number.
 */
#include "framework/values/Versione.h"

#include "runtime/base/Culture.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/base/Text.h"

#include <tuple>

Versione::Versione(std::string_view testo) {
    std::string_view rest = Trim(testo);
    bool hasMore = true;
    for (int* number : {&majorVersion, &minorVersion, &hotfixVersion}) {
        if (!hasMore) break;
        const std::size_t dot = rest.find('.');
        // Without another dot, `dot` is npos and substr takes all that is left. An unreadable part
        // counts as 0 and reading goes on.
        const auto read = AsNumber<int>(Trim(rest.substr(0, dot)));
        *number = read.value_or(0);
        if (!read)
            PlatformLog(LogLevel::Warning,
                        "VERSIONE: Devi nominare la versione dello script in formato 1.0.0");
        hasMore = dot != rest.npos;
        rest.remove_prefix(hasMore ? dot + 1 : rest.size());
    }
    // Built from the numbers, so " 1 . 2 . 3 " becomes "1.2.3".
    stringaVersione = std::to_string(majorVersion) + "." + std::to_string(minorVersion) + "." +
                      std::to_string(hotfixVersion);
}

void Versione::Stampa() const { PlatformLog(LogLevel::Info, stringaVersione); }

// Compared as numbers, 1.10.0 comes after 1.9.0; as text it would come before.
std::strong_ordering Versione::operator<=>(const Versione& o) const {
    return std::tie(majorVersion, minorVersion, hotfixVersion) <=>
           std::tie(o.majorVersion, o.minorVersion, o.hotfixVersion);
}
