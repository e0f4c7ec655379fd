/*
 * Finds the culture for a device language and keeps the one in force, separately for each world.
 * GetCultureInfo remembers what it found, and ApplyLanguage makes such a result the current one.
 * Without a world, current() still answers, with the invariant culture.
 */
#include "shared/utils/CultureInfoUtil.h"

#include "runtime/base/Text.h"
#include "runtime/object/World.h"
#include "shared/log/Log.h"

#include <map>

namespace Ostrevan::Shared::Utils {
namespace {
constexpr const char* FALLBACK = "en-US";
const std::map<std::string, const char*> TAGS = {
    {"fr", "fr-FR"}, {"de", "de-DE"}, {"it", "it"}, {"es", "es-ES"}, {"en", "en-US"},
};

struct Cultures {
    const Culture* current = &Culture::Invariant();
    std::map<std::string, const Culture*> cultureInfosBySystemLanguage;
};
PerWorld<Cultures> cultures;
} // namespace

const Culture& CultureInfoUtil::current() { return HasWorld() ? *cultures->current : Culture::Invariant(); }

const Culture& CultureInfoUtil::GetCultureInfo(const std::string& language) {
    // A new language gets an empty slot here, and the reference fills it below. An unsupported one
    // is therefore logged only the first time.
    const Culture*& culture = cultures->cultureInfosBySystemLanguage[language];
    if (culture) return *culture;
    const auto tag = TAGS.find(language);
    if (tag == TAGS.end())
        Log::Info(Format("Unsupported language: {0} - falling back to {1}", language, FALLBACK));
    culture = Culture::Find(tag == TAGS.end() ? FALLBACK : tag->second);
    return *culture;
}

void CultureInfoUtil::ApplyLanguage(const std::string& language) {
    const Culture& culture = GetCultureInfo(language);
    // Refers to the culture itself and not to the pointer, so it still names the old one after the
    // change below.
    const Culture& previous = current();
    if (culture == previous) return;
    cultures->current = &culture;
    Log::Info("Applied CultureInfo " + culture.englishName + " (was: " + previous.englishName + ")");
}

} // namespace Ostrevan::Shared::Utils
