// Named entries in the preference store, under "Model.<storage id>.<name>". Nothing reaches the disk before
// Save.
//
//   Model model("Sudoku");
//   model.SetInt("level", 3);
//   model.Set("board", cells);                      as JSON (text/Json.h)
#pragma once

#include "shared/models/ModelBase.h"
#include "util/text/Json.h"

namespace Ostrevan::HalvexShared {

// The typed pairs pass straight on to ModelBase. Set, Get and TryGet put JSON into the same
// entries as SetString, so a name should keep to one kind of value.
class Model : public Shared::Models::ModelBase {
public:
    using Name = const std::string&;
    using ModelBase::GetPrefKey, ModelBase::ModelBase;

    // Part of the key of each entry, so another name would leave what is already stored out of
    // reach.
    std::string storageName() const override { return "Model"; }

    int GetInt(Name key, int otherwise = 0) const { return GetPrefInt(key, otherwise); }
    void SetInt(Name key, int value) { SetPrefInt(key, value); }
    float GetFloat(Name key, float otherwise = 0) const { return GetPrefFloat(key, otherwise); }
    void SetFloat(Name key, float value) { SetPrefFloat(key, value); }
    std::string GetString(Name key, const std::string& otherwise = {}) const {
        return GetPrefString(key, otherwise);
    }
    void SetString(Name key, const std::string& value) { SetPrefString(key, value); }
    bool GetBool(Name key, bool otherwise = false) const { return GetPrefBool(key, otherwise); }
    std::optional<bool> GetBoolNullable(Name key) const { return GetPrefBoolNull(key); }
    void SetBool(Name key, bool value) { SetPrefBool(key, value); }
    DateTime GetDateTime(Name key, DateTime otherwise = {}) const { return GetPrefDateTime(key, otherwise); }
    void SetDateTime(Name key, DateTime value) { SetPrefDateTime(key, value); }

    template <class T> void Set(Name key, const T& value) { SetString(key, ToJson(value)); }
    // An empty text is no value. One that does not read throws ...
    template <class T> T Get(Name key, T otherwise = T()) const {
        // An absent entry reads as an empty text here, so absent and empty both end in
        // `otherwise`.
        const std::string text = GetString(key);
        return text.empty() ? otherwise : FromJson<T>(text);
    }
    // ... or is logged, and leaves T().
    template <class T> bool TryGet(Name key, T& result) const {
        // Cleared first, so a false result never leaves the caller's earlier value. If FromJson
        // throws, the assignment below does not happen and T() stays.
        result = T();
        return TryRead(key, [&](const std::string& text) { result = FromJson<T>(text); });
    }

    bool HasKey(Name key) const;
    void Remove(Name key);

private:
    // Not a template, so the logging exists once in Model.cpp, and only the parsing in `read`
    // depends on the type.
    bool TryRead(Name key, const std::function<void(const std::string&)>& read) const;
};

// An optional made of two plain fields.
template <class T> struct SerializableNullable {
    // Is T() when made from an empty optional, so hasValue alone tells whether it counts.
    T v{};
    bool hasValue = false;

    SerializableNullable() = default;
    // Keeps `value` even if hasValue is false; Value and the conversion to optional then do not
    // give it out.
    SerializableNullable(bool hasValue, T value) : v(std::move(value)), hasValue(hasValue) {}
    // Implicit, like the constructor from an optional and the conversion back, so plain values and
    // optionals can be assigned directly.
    SerializableNullable(T value) : SerializableNullable(true, std::move(value)) {}
    SerializableNullable(const std::optional<T>& value)
        : SerializableNullable(value.has_value(), value.value_or(T())) {}
    operator std::optional<T>() const { return hasValue ? std::optional(v) : std::nullopt; }

    bool HasValue() const { return hasValue; }
    const T& Value() const {
        // The conversion to optional gives nullopt in this case; callers that cannot be sure of a
        // value should use that or ask HasValue.
        if (!hasValue)
            throw LibraryError(ErrorKind::InvalidOperation,
                               "Serializable nullable object must have a value.");
        return v;
    }

    // What RECORD_FIELDS would write, which takes no templates.
    friend void VisitRecord(std::same_as<SerializableNullable> auto* a, const SerializableNullable* b,
                            auto&& visit) {
        // A field added to the struct is visited only if it is named here too.
        RECORD_FIELD(v) RECORD_FIELD(hasValue)
    }
};

} // namespace Ostrevan::HalvexShared
