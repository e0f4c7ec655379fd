#include "framework/values/Versione.h"

#include "runtime/base/Culture.h"
#include "runtime/base/PlatformLog.h"

#include <charconv>
#include <tuple>

Versione::Versione(std::string_view testo) {
    std::string_view rest = Trim(testo);
    bool hasMore = true;
    for (int* number : {&majorVersion, &minorVersion, &hotfixVersion}) {
        if (!hasMore) break;
        const std::size_t dot = rest.find('.');
        const std::string_view piece = Trim(rest.substr(0, dot));
        const auto [end, error] = std::from_chars(piece.data(), piece.data() + piece.size(), *number);
        if (error != std::errc() || end != piece.data() + piece.size()) {
            *number = 0;
            PlatformLog(LogLevel::Warning,
                        "VERSIONE: Devi nominare la versione dello script in formato 1.0.0");
        }
        hasMore = dot != rest.npos;
        rest.remove_prefix(hasMore ? dot + 1 : rest.size());
    }
    stringaVersione = std::to_string(majorVersion) + "." + std::to_string(minorVersion) + "." +
                      std::to_string(hotfixVersion);
}

void Versione::Stampa() const { PlatformLog(LogLevel::Info, stringaVersione); }

std::strong_ordering Versione::operator<=>(const Versione& o) const {
    return std::tie(majorVersion, minorVersion, hotfixVersion) <=>
           std::tie(o.majorVersion, o.minorVersion, o.hotfixVersion);
}
