// RastelFramework: texts, dates as people write them, Base64, and values kept as text under a key.
#pragma once

#include "framework/hub/Lists.h"
#include "runtime/base/DateTime.h"
#include "runtime/math/Curve.h"
#include "runtime/object/FieldKind.h"

#include <cstdint>
#include <string>
#include <string_view>

// In JSON these are records; content writes them as short lists.
RECORD_FIELDS(Vec2, x, y)
RECORD_FIELDS(Vec3, x, y, z)
RECORD_FIELDS(Vec2Int, x, y)
RECORD_FIELDS(Vec3Int, x, y, z)
RECORD_FIELDS(Quat, x, y, z, w)
RECORD_FIELDS(Color, r, g, b, a)

namespace RastelFramework {

// ---- Texts ----

// Joins what stands between the separators; several in a row count as one: "a,,b" becomes "a-b".
std::string Replace(std::string_view s, std::string_view separators, std::string_view newVal);
// The ordinal kinds compare code points. For the cultures, which agree here, "é" is also "e" with a combining
// accent, and soft hyphens and zero-width characters don't count.
enum class TipoComparazione {
    CurrentCulture,
    CurrentCultureIgnoreCase,
    InvariantCulture,
    InvariantCultureIgnoreCase,
    Ordinal,
    OrdinalIgnoreCase
};
// A missing text contains nothing.
bool Contains(std::optional<std::string_view> source, std::string_view parolaDaTrovare,
              TipoComparazione tipoComparazione = TipoComparazione::Ordinal);

// In safe mode the text can be a file's name. What is no Base64 throws std::invalid_argument.
std::string ToBase64(std::string_view stringa, bool safeMode = false);
std::string FromBase64(std::string_view stringa, bool safeMode = false);

std::string StampaKeyframe(const Curve::Key& key);
inline std::string StampaCurvaAnimazione(const Curve&) { return {}; }

// ---- Dates: "05/03/2024 14:07:09", or the day alone ----

std::string ToStringa(DateTime dateTime, bool orario = true);
inline std::string ConvertiDateTimeInStringa(DateTime dateTime, bool orario = true) {
    return ToStringa(dateTime, orario);
}
// Throws std::invalid_argument unless it is written exactly so.
DateTime ToDateTime(std::string_view dateTime);
inline DateTime ConvertiStringaInDateTime(std::string_view dateTime) { return ToDateTime(dateTime); }

// A date that fits into JSON: tenths of microseconds since the year 1601, universal time.
struct JsonDateTime {
    long long value = 0;

    JsonDateTime() = default;
    JsonDateTime(DateTime universal);
    operator DateTime() const;
};
RECORD_FIELDS(JsonDateTime, value)

// ---- Values under a key: {"chiave":"score","valore":12} ----

// Numbers, texts, flags, vectors, colours, and records of them (RECORD_FIELDS).
namespace Json {
std::string Text(bool value);
std::string Text(float value);
std::string Text(double value);
std::string Text(std::string_view value);
template <std::integral N> std::string Text(N value) { return std::to_string(value); }
inline std::string Text(const char* value) { return Text(std::string_view(value)); }
inline std::string Text(const std::string& value) { return Text(std::string_view(value)); }
template <IsRecord T> std::string Text(const T& record) {
    std::string text = "{";
    VisitRecord(const_cast<T*>(&record), &record, [&](std::string_view name, const auto* field, const auto*) {
        text += (text.size() > 1 ? "," : "") + Text(name) + ":" + Text(*field);
    });
    return text + "}";
}

// What stands under a name in an object, as text; empty where there is nothing, also in an empty text. Throws
// on what is no JSON.
std::string Member(std::string_view object, std::string_view name);
void Read(std::string_view text, bool& value);
void Read(std::string_view text, long long& value);
void Read(std::string_view text, unsigned long long& value);
void Read(std::string_view text, float& value);
void Read(std::string_view text, double& value);
void Read(std::string_view text, std::string& value);
// Fractions are cut off; what does not fit throws.
template <std::integral N> void Read(std::string_view text, N& value) {
    std::conditional_t<std::is_signed_v<N>, long long, unsigned long long> whole = 0;
    Read(text, whole);
    if (!std::in_range<N>(whole)) throw std::out_of_range("This number does not fit: " + std::string(text));
    value = N(whole);
}
template <IsRecord T> void Read(std::string_view text, T& record) {
    VisitRecord(&record, &record, [&](std::string_view name, auto* field, const auto*) {
        if (const std::string part = Member(text, name); !part.empty()) Read(part, *field);
    });
}
} // namespace Json

template <class T> struct PacchettoSalvataggio {
    std::string chiave;
    T valore{};
};

// `criptato` turns it into Base64.
template <class T>
std::string ConvertiInStringa(std::string_view chiave, const T& valore, bool criptato = true) {
    const std::string json =
        R"({"chiave":)" + Json::Text(chiave) + R"(,"valore":)" + Json::Text(valore) + "}";
    return criptato ? ToBase64(json) : json;
}
// From the JSON itself, not from Base64.
template <class T> T ConvertiInOggetto(std::string_view stringa) {
    T value = Nothing<T>();
    if (const std::string text = Json::Member(stringa, "valore"); !text.empty()) Json::Read(text, value);
    return value;
}

} // namespace RastelFramework
