/*
 * Writes values as JSON text and reads them back through readers that each stand for one node of a
 * parsed tree. The typed getters check the node's kind first and throw a LibraryError when it does
 * not fit, so callers meet one error type and not the JSON library's own. The colour converter
 * builds on both sides and catches that error itself.
 */
#include "util/text/Json.h"

#include "runtime/base/Culture.h"
#include "runtime/base/Text.h"
#include "shared/log/Log.h"
#include "util/scene/VectorExtensions.h"

#include <charconv>
#include <nlohmann/json.hpp>

namespace Ostrevan::HalvexShared {

using nlohmann::json;

void JsonWriter::WriteText(std::string_view value) {
    // Bytes that are not valid UTF-8 become replacement characters; by default dump would throw.
    text += json(value).dump(-1, ' ', false, json::error_handler_t::replace);
}

void JsonWriter::WriteNumber(float value) {
    // Finite floats are not widened, since 0.1f as a double is 0.10000000149011612.
    if (!std::isfinite(value)) return WriteNumber(double(value));
    text += Culture::Invariant().Write(value);
}

void JsonWriter::WriteNumber(double value) {
    if (!std::isfinite(value))
        return WriteText(std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity");
    text += Culture::Invariant().Write(value);
}

JsonReader JsonReader::Parse(std::string_view text) {
    try {
        return JsonReader(std::make_shared<json>(json::parse(text)));
    } catch (const json::exception& error) {
        throw LibraryError(ErrorKind::InvalidData, error.what());
    }
}

// The text becomes a string node without being parsed. For "12", Number gives 12 but Signed
// throws.
JsonReader JsonReader::OfText(const std::string& text) { return JsonReader(std::make_shared<json>(text)); }

void JsonReader::Expected(const char* what) {
    // Does not return, so the getters can go on as if their check had held.
    throw LibraryError(ErrorKind::InvalidData, Format("Expected {0} in the JSON text.", what));
}

bool JsonReader::IsNull() const { return node_->is_null(); }
bool JsonReader::IsObject() const { return node_->is_object(); }

bool JsonReader::Bool() const {
    if (node_->is_boolean()) return node_->get<bool>();
    if (*node_ != "True" && *node_ != "False") Expected("true or false");
    return *node_ == "True";
}

double JsonReader::Number() const {
    if (node_->is_number()) return node_->get<double>();
    const auto number = node_->is_string() ? Culture::ReadDouble(String()) : std::nullopt;
    if (!number) Expected("a number");
    return *number;
}

std::int64_t JsonReader::Signed(std::int64_t min, std::int64_t max) const {
    // The parser stores whole numbers from 0 up as unsigned, so only negative ones reach the next
    // line. That is why max is checked here and min there, and why min must not be above 0 nor max
    // below it. For -128 to 127, 200 fails here and -200 below.
    if (node_->is_number_unsigned()) return std::int64_t(Unsigned(max));
    if (!node_->is_number_integer() || node_->get<std::int64_t>() < min) Expected("a whole number in range");
    return node_->get<std::int64_t>();
}

std::uint64_t JsonReader::Unsigned(std::uint64_t max) const {
    if (!node_->is_number_unsigned() || node_->get<std::uint64_t>() > max)
        Expected("a whole number in range");
    return node_->get<std::uint64_t>();
}

std::string JsonReader::String() const {
    if (node_->is_structured()) Expected("a text");
    // Null reads as an empty text, and numbers and booleans as their JSON form, such as 12 or
    // true.
    return node_->is_string() ? node_->get<std::string>() : IsNull() ? "" : node_->dump();
}

std::vector<JsonReader> JsonReader::Items() const {
    if (!node_->is_array()) Expected("a list");
    std::vector<JsonReader> items;
    for (const json& item : *node_) items.push_back(Below(item));
    return items;
}

std::vector<std::pair<std::string, JsonReader>> JsonReader::Members() const {
    if (!IsObject()) Expected("an object");
    std::vector<std::pair<std::string, JsonReader>> members;
    // The library keeps members sorted by key, so this is not the order of the text.
    for (auto at = node_->begin(); at != node_->end(); ++at) members.emplace_back(at.key(), Below(*at));
    return members;
}

std::optional<JsonReader> JsonReader::Member(std::string_view name) const {
    if (!IsObject()) Expected("an object");
    const auto found = node_->find(name);
    // A member that is present but null still gives a reader; only an absent one gives nullopt.
    return found == node_->end() ? std::nullopt : std::optional(Below(*found));
}

void ColorConv::WriteJson(JsonWriter& writer, Color value) {
    // Alpha is not written, so ReadJson gives 1 for it. Clamping keeps each part within two
    // digits, and substr drops the leading sign, which ReadJson would not take as a digit.
    writer.WriteText(
        ColorExtensions::ToHexString({Clamp01(value.r), Clamp01(value.g), Clamp01(value.b)}).substr(1));
}

std::optional<Color> ColorConv::ReadJson(const JsonReader& reader) {
    try {
        // RGB and RGBA are short for RRGGBB and RRGGBBAA.
        const std::string text = reader.String();
        std::string digits;
        // Up to four characters are doubled: F80 becomes FF8800, then FF8800FF with full alpha.
        for (char digit : text) digits.append(text.size() <= 4 ? 2 : 1, digit);
        if (digits.size() == 6) digits += "FF";
        std::uint32_t rgba = 0;
        const char* end = digits.data() + digits.size();
        // A wrong length or a character that is no hex digit gives the default colour; nullopt is
        // left for nodes that are no text at all, such as lists.
        if (digits.size() != 8 || std::from_chars(digits.data(), end, rgba, 16).ptr != end) return Color();
        return Color::Hex(rgba >> 8, float(rgba & 255) / 255);
    } catch (const LibraryError& error) {
        Shared::Log::Error(Format("Failed to parse color {0} : {1}", TypeName<Color>(), error.what()));
        return std::nullopt;
    }
}

} // namespace Ostrevan::HalvexShared
