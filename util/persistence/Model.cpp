/*
 * Asks the preference store about entries, and turns a stored text that does not read into log
 * lines instead of an exception. TryGet parses inside the callback of TryRead, so its errors end
 * here; an empty text gives false without a log.
 */
#include "util/persistence/Model.h"

#include "runtime/base/Text.h"
#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"
#include "util/text/StringExtensions.h"

namespace Ostrevan::HalvexShared {

using Shared::Log;
using StringExtensions::Truncate;

bool Model::HasKey(Name key) const { return services->store.Has(GetPrefKey(key)); }
void Model::Remove(Name key) { services->store.Remove(GetPrefKey(key)); }

bool Model::TryRead(Name key, const std::function<void(const std::string&)>& read) const {
    const std::string text = GetString(key);
    if (text.empty()) return false;
    // This only warns; the long text is still read.
    if (const int length = StringExtensions::Length(text); length > 4000)
        Log::Warning(Format(
            "TryGet - Fetched key {0}, has very large string of len:{1} that will now de-serialize: '{2}'",
            key, length, Truncate(text, 400)));
    try {
        read(text);
        return true;
    } catch (...) {
        Log::Error("TryGet - exception thrown trying to de-serialize: '" + Truncate(text, 3000) + "'");
        Log::Exception();
        return false;
    }
}

} // namespace Ostrevan::HalvexShared
