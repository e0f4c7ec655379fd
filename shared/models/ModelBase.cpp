/*
 * Turns typed fields into entries of the preference store, each under the key that GetPrefKey
 * builds. Ints, floats and texts go to the store directly; flags travel as int, and longs, doubles
 * and dates as text. The readers answer text they cannot parse with another value and a line in
 * the log. Setters alone do not flush: a subclass sets its fields and then calls ModelBase::Save.
 */
#include "shared/models/ModelBase.h"

#include "runtime/base/Text.h"
#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"
#include "shared/utils/CultureInfoUtil.h"

namespace Ostrevan::Shared::Models {

void ModelBase::Save() { services->store.Flush(); }

// An id that is there but empty still counts, and gives two points in a row: "Record..rated".
std::string ModelBase::GetStoragePrefix() const {
    return storageId ? storageName() + "." + *storageId : storageName();
}

int ModelBase::GetPrefInt(const std::string& field, int otherwise) const {
    return services->store.GetInt(GetPrefKey(field), otherwise);
}
void ModelBase::SetPrefInt(const std::string& field, int value) {
    services->store.SetInt(GetPrefKey(field), value);
}

float ModelBase::GetPrefFloat(const std::string& field, float otherwise) const {
    return services->store.GetFloat(GetPrefKey(field), otherwise);
}
void ModelBase::SetPrefFloat(const std::string& field, float value) {
    services->store.SetFloat(GetPrefKey(field), value);
}

std::string ModelBase::GetPrefString(const std::string& field, const std::string& otherwise) const {
    return services->store.GetText(GetPrefKey(field), otherwise);
}
void ModelBase::SetPrefString(const std::string& field, const std::string& value) {
    services->store.SetText(GetPrefKey(field), value);
}

bool ModelBase::GetPrefBool(const std::string& field, bool otherwise) const {
    // The default becomes 1 or 0 on its way through int, so a missing entry gives it back
    // unchanged.
    return GetPrefInt(field, otherwise) == 1;
}
std::optional<bool> ModelBase::GetPrefBoolNull(const std::string& field) const {
    // -1 stands for a missing entry, as SetPrefBool writes only 1 and 0.
    const int value = GetPrefInt(field, -1);
    return value == 1 || value == 0 ? std::optional(value == 1) : std::nullopt;
}
void ModelBase::SetPrefBool(const std::string& field, bool value) { SetPrefInt(field, value); }

std::int64_t ModelBase::GetPrefLong(const std::string& field, std::int64_t otherwise) const {
    // The default goes in as text and is parsed like an entry, so a missing one gives no error.
    const std::string text = GetPrefString(field, std::to_string(otherwise));
    if (const auto value = Culture::ReadInteger(text)) return *value;
    Log::Error(
        Format("GetPrefLong({0}, {1}) - Error parsing string '{2}' to long, so returning defaultValue:{1}",
               field, otherwise, text));
    return otherwise;
}
void ModelBase::SetPrefLong(const std::string& field, std::int64_t value) {
    SetPrefString(field, Utils::CultureInfoUtil::current().Write(value));
}

std::int64_t ModelBase::GetPrefLongWithIntFallback(const std::string& field, std::int64_t otherwise) const {
    // A missing text is empty and does not parse, so it takes the way through the int as well,
    // warning included; with no int either, a default of 7 comes back as 7.
    const std::string text = GetPrefString(field);
    if (const auto value = Culture::ReadInteger(text)) return *value;
    const int number = GetPrefInt(field, static_cast<int>(otherwise));
    Log::Warning(Format("GetPrefLongWithIntFallback({0}, {1}) - Error parsing string '{2}' to long (or got "
                        "defaultValue), so fell-back to fetching as an int, and got: {3}",
                        field, otherwise, text, number));
    return number;
}

double ModelBase::GetPrefDoubleWithIntFallback(const std::string& field, double otherwise) const {
    const std::string text = GetPrefString(field);
    if (const auto value = Culture::ReadDouble(text)) return *value;
    const int number = GetPrefInt(field, static_cast<int>(otherwise));
    Log::Warning(
        Format("GetPrefDoubleWithIntFallback({0}, {1}) - Error parsing string '{2}' to double (or got "
               "defaultValue), so fell-back to fetching as an int, and got: {3}",
               field, otherwise, text, number));
    return number;
}
void ModelBase::SetPrefDouble(const std::string& field, double value) {
    SetPrefString(field, Utils::CultureInfoUtil::current().Write(value));
}

DateTime ModelBase::GetPrefDateTime(const std::string& field, DateTime otherwise) const {
    const std::string text = GetPrefString(field);
    // Nothing stored is no error, unlike text that neither form can read.
    if (text.empty()) return otherwise;
    if (const auto date = DateTime::FromSortable(text)) return *date;
    // Tried second: "05/03/2024 14:07:09" is the 5th of March.
    if (const auto date = DateTime::FromDayFirst(text)) return *date;
    Log::Error("Couldn't parse " + text);
    return otherwise;
}
void ModelBase::SetPrefDateTime(const std::string& field, DateTime value) {
    SetPrefString(field, value.ToSortable());
}

} // namespace Ostrevan::Shared::Models
