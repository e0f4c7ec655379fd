// Values as JSON and back: numbers, texts, enumerations (as numbers), vectors, colours, dates, optionals,
// lists, sets, maps, and records with RECORD_FIELDS.
//
//   const std::string text = ToJson(progress);
//   progress = FromJson<Progress>(text);              throws on what does not fit
//
// The parser's own header is slow to compile, so Json.cpp alone includes it.
#pragma once

#include "runtime/base/DateTime.h"
#include "runtime/object/FieldKind.h"
#include "util/checks/LibraryError.h"
#include "util/text/PlainText.h"

#include <bit>
#include <nlohmann/json_fwd.hpp>

namespace Ostrevan::HalvexShared {

// The types here share one shape, members x and y with an optional z and w, so that EachMember,
// VectorKey and VectorConv handle them alike.
template <class T>
concept JsonVector = OneOf<T, Vec2, Vec3, Vec4, Quat, Vec2Int, Vec3Int>;
template <class T>
concept JsonObject = JsonVector<T> || std::same_as<T, Color> || IsRecord<T>;

// A vector as the key of a map: "[1,2]".
template <JsonVector T> using VectorKey = std::array<decltype(T::x), sizeof(T) / sizeof(T::x)>;

// Calls visit(name, member) in the order of writing.
template <JsonObject T> void EachMember(T& value, auto&& visit) {
    if constexpr (JsonVector<T>) {
        visit("x", value.x), visit("y", value.y);
        // Whether z and w exist is asked at compile time, so this one body serves two, three and
        // four components.
        if constexpr (requires { value.z; }) visit("z", value.z);
        if constexpr (requires { value.w; }) visit("w", value.w);
    } else if constexpr (std::same_as<T, Color>) {
        visit("r", value.r), visit("g", value.g), visit("b", value.b), visit("a", value.a);
    } else {
        // VisitRecord takes two objects and hands over a member pointer of each. The same object
        // is given twice and the second pointer is dropped.
        VisitRecord(&value, &value,
                    [&](std::string_view name, auto* member, auto*) { visit(name, *member); });
    }
}

// Appends to one growing text. Each member or element leaves a comma behind it, and Close takes
// the last one off, so no loop has to know which item is the last.
struct JsonWriter {
    std::string text;
    // Matters to colours alone: true writes the short text without alpha, false an object with r,
    // g, b and a. Read takes both forms. ToJson fills this struct by position, so keep the order
    // of the fields.
    bool usesConverters = true;

    template <class T> void Write(const T& value);
    template <JsonObject T> void WriteMembers(const T& value) {
        text += '{';
        // EachMember takes a mutable reference because reading shares it. The cast is harmless as
        // long as this lambda takes its members as const.
        EachMember(const_cast<T&>(value),
                   [&](std::string_view name, const auto& member) { WriteMember(name, member); });
        Close('}');
    }
    void WriteText(std::string_view value);
    // NaN and the infinities as texts, since JSON has no such numbers.
    void WriteNumber(float value);
    void WriteNumber(double value);

private:
    // JSON names must be texts, so a vector key is written as a small JSON list of its own: a
    // Vec2Int of 1 and 2 becomes "[1,2]". Other keys take their PlainText form, which means that
    // an enumeration is a name as a key but a number as a value. ReadKey has to undo whatever is
    // chosen here.
    template <class Key> static std::string KeyText(const Key& key) {
        if constexpr (JsonVector<Key>) {
            JsonWriter writer;
            writer.Write(std::bit_cast<VectorKey<Key>>(key));
            return std::move(writer.text);
        } else {
            return PlainText(key);
        }
    }
    void WriteMember(std::string_view name, const auto& member) {
        WriteText(name);
        text += ':';
        Write(member);
        text += ',';
    }
    void Close(char bracket) {
        // The last character is either a trailing comma or the opening bracket: "[1,2," becomes
        // "[1,2]", and "[" becomes "[]".
        if (text.back() == ',') text.pop_back();
        text += bracket;
    }
};

// A place in a parsed text. Asking it for another kind of value than it holds throws.
class JsonReader {
public:
    static JsonReader Parse(std::string_view text);
    // Of a text itself, such as an object's key.
    static JsonReader OfText(const std::string& text);

    template <class T> void Read(T& value) const;
    template <class T> T As() const {
        // Starts from the type's defaults, and these are what a record keeps for members that the
        // text lacks.
        T value = T();
        Read(value);
        return value;
    }
    // Members that the text lacks stay as they are, and unknown ones are ignored.
    template <JsonObject T> void ReadMembers(T& value) const {
        // The type's members lead the walk, not those of the text, so their order in the text is
        // of no importance.
        EachMember(value, [&](std::string_view name, auto& member) {
            if (const auto found = Member(name)) found->Read(member);
        });
    }

    bool IsNull() const;
    bool IsObject() const;
    // Also of a text.
    bool Bool() const;
    double Number() const;
    std::int64_t Signed(std::int64_t min, std::int64_t max) const;
    std::uint64_t Unsigned(std::uint64_t max) const;
    // Hands T's own range along, 0 to 255 for a std::uint8_t, since the cast from 64 bits would
    // silently cut a larger number.
    template <std::integral T> T Whole() const {
        using Limits = std::numeric_limits<T>;
        if constexpr (Limits::is_signed)
            return T(Signed(Limits::min(), Limits::max()));
        else
            return T(Unsigned(Limits::max()));
    }
    // Also of a number; empty for null.
    std::string String() const;
    std::vector<JsonReader> Items() const;
    std::vector<std::pair<std::string, JsonReader>> Members() const;
    std::optional<JsonReader> Member(std::string_view name) const;

private:
    explicit JsonReader(std::shared_ptr<const nlohmann::json> node) : node_(std::move(node)) {}
    // Uses the aliasing constructor of shared_ptr: the result points at the child but shares the
    // ownership of the tree, so it stays valid after the reader it came from is gone.
    JsonReader Below(const nlohmann::json& node) const { return JsonReader({node_, &node}); }
    template <class Key> static Key ReadKey(const std::string& name);
    [[noreturn]] static void Expected(const char* what);

    std::shared_ptr<const nlohmann::json> node_; // keeps the whole tree
};

// {"x":1,"y":2.5}
template <class Vector> struct VectorConv {
    template <class T> static constexpr bool CanConvert = std::same_as<T, Vector>;
    static void WriteJson(JsonWriter& writer, Vector value) { writer.WriteMembers(value); }
    static Vector ReadJson(const JsonReader& reader) {
        Vector value;
        // Fills a new vector, so the target's old components are not kept, unlike the members of a
        // nested record.
        reader.ReadMembers(value);
        return value;
    }
};
using Vec2Conv = VectorConv<Vec2>;
using Vec3Conv = VectorConv<Vec3>;
using Vec4Conv = VectorConv<Vec4>;

// "FF8000", without alpha.
struct ColorConv {
    template <class T> static constexpr bool CanConvert = std::same_as<T, Color>;
    static void WriteJson(JsonWriter& writer, Color value);
    // White for a text that is no colour; none, and an error line, for what is no text.
    static std::optional<Color> ReadJson(const JsonReader& reader);
};

// The first branch that fits wins, so the order counts. bool and char must come before the
// integers, or they would be written as numbers. The plus sign in the enumeration branch promotes
// small types to int: an enumeration over char with the value 'A' gives 65 and not a text.
template <class T> void JsonWriter::Write(const T& value) {
    if constexpr (Text<T> || std::same_as<T, char>)
        WriteText(PlainText(value));
    else if constexpr (std::same_as<T, bool>)
        text += value ? "true" : "false";
    else if constexpr (std::integral<T>)
        text += std::to_string(value);
    else if constexpr (std::is_enum_v<T>)
        Write(+std::underlying_type_t<T>(value));
    else if constexpr (std::floating_point<T>)
        WriteNumber(value);
    else if constexpr (std::same_as<T, DateTime>)
        WriteText(value.ToSortable());
    else if constexpr (ColorConv::CanConvert<T>)
        usesConverters ? ColorConv::WriteJson(*this, value) : WriteMembers(value);
    else if constexpr (JsonVector<T>)
        VectorConv<T>::WriteJson(*this, value);
    else if constexpr (JsonObject<T>)
        WriteMembers(value);
    else if constexpr (Nullable<T>)
        value ? Write(*value) : void(text += "null");
    else if constexpr (Dictionary<T>) {
        text += '{';
        for (const auto& [key, member] : value) WriteMember(KeyText(key), member);
        Close('}');
    } else {
        // Whatever fits no earlier branch must be a sequence. A plain struct without RECORD_FIELDS
        // ends here, at compile time.
        static_assert(Sequence<T>, "A record needs RECORD_FIELDS");
        text += '[';
        for (const ElementOf<const T>& element : value) {
            Write(element);
            text += ',';
        }
        Close(']');
    }
}

// Mirrors the branches of Write, so a new kind of value needs a branch in both. Records are filled
// in place and keep what the text lacks, while containers are emptied first. A throw midway leaves
// `value` partly changed; FromJson is not affected, as it fills a new object.
template <class T> void JsonReader::Read(T& value) const {
    if constexpr (std::same_as<T, std::string>)
        value = String();
    else if constexpr (std::same_as<T, char>)
        value = String()[0];
    else if constexpr (std::same_as<T, bool>)
        value = Bool();
    else if constexpr (std::integral<T>)
        value = Whole<T>();
    else if constexpr (std::is_enum_v<T>)
        value = T(Whole<std::underlying_type_t<T>>());
    else if constexpr (std::floating_point<T>)
        value = T(Number());
    else if constexpr (std::same_as<T, DateTime>) {
        const auto date = DateTime::FromSortable(String());
        // Expected does not return, so the date surely holds a value on the next line.
        if (!date) Expected("a date");
        value = *date;
    } else if constexpr (ColorConv::CanConvert<T>) {
        // The object form comes from a writer with usesConverters off. Channels that it lacks keep
        // their old values.
        if (IsObject()) return ReadMembers(value);
        const auto color = ColorConv::ReadJson(*this);
        if (!color) Expected("a colour");
        value = *color;
    } else if constexpr (JsonVector<T>)
        value = VectorConv<T>::ReadJson(*this);
    else if constexpr (JsonObject<T>)
        ReadMembers(value);
    else if constexpr (Nullable<T>) {
        value = {};
        if (IsNull()) return;
        // Smart pointers have an element_type and get a new object; std::optional has none and is
        // filled in place. Either way the content starts from its defaults and not from the old
        // value.
        if constexpr (requires { typename T::element_type; })
            value.reset(new typename T::element_type());
        else
            value.emplace();
        Read(*value);
    } else if constexpr (Dictionary<T>) {
        value.clear();
        // Two names that mean the same key, such as "German" and "1" for a Language, are read into
        // the same entry.
        for (const auto& [name, member] : Members()) member.Read(value[ReadKey<typename T::key_type>(name)]);
    } else if constexpr (requires { value.clear(); }) {
        value.clear();
        // Inserting at a position is a call that both std::vector and std::set offer. For a set
        // the position is only a hint, and duplicates in the text collapse into one.
        for (const JsonReader& item : Items()) value.insert(value.end(), item.As<typename T::value_type>());
    } else if constexpr (requires { value.Clear(); }) {
        value.Clear();
        for (const JsonReader& item : Items()) value.Add(item.As<ElementOf<T>>());
    } else {
        const std::vector<JsonReader> items = Items();
        // Arrays of fixed size can't grow, so the count must match exactly. This also rejects
        // "[1,2,3]" as the key of a Vec2.
        if (items.size() != std::size(value)) Expected("a list of another length");
        for (std::size_t i = 0; i < items.size(); ++i) items[i].Read(value[i]);
    }
}

template <class Key> Key JsonReader::ReadKey(const std::string& name) {
    if constexpr (std::same_as<Key, std::string>) {
        return name;
    } else if constexpr (JsonVector<Key>) {
        return std::bit_cast<Key>(Parse(name).As<VectorKey<Key>>());
    } else {
        static_assert(!IsRecord<Key>, "A record can't be read back from a key");
        // Names come first because KeyText writes them. A name that is unknown goes on to be read
        // as a number, so "1" still finds Language::German.
        if constexpr (requires { NamesOf(Key()); })
            if (const auto named = EnumFromName<Key>(name)) return *named;
        // Whole numbers must be parsed, since the name "12" is a text and not a number. bool, char
        // and dates are read from the text itself.
        constexpr bool isWhole = std::is_enum_v<Key> || (std::integral<Key> && !OneOf<Key, bool, char>);
        return (isWhole ? Parse(name) : OfText(name)).template As<Key>();
    }
}

template <class T> std::string ToJson(const T& value, bool usesConverters = true) {
    JsonWriter writer{{}, usesConverters};
    writer.Write(value);
    // A member of a local variable is not moved on return by itself; without std::move the whole
    // text would be copied.
    return std::move(writer.text);
}

template <class T> T FromJson(std::string_view text) { return JsonReader::Parse(text).As<T>(); }

} // namespace Ostrevan::HalvexShared
