// What lives longer than a run: records whose fields lie in the preference store, one entry each.
#pragma once

#include "runtime/base/DateTime.h"

#include <cstdint>
#include <limits>
#include <optional>
#include <string>

namespace Ostrevan::Shared::Models {

// A stored counter may hold anything; at the largest number it stays.
inline int OneMore(int counter) { return counter < std::numeric_limits<int>::max() ? counter + 1 : counter; }

// A field's key is the storage name, the storage id if there is one, and the field's fixed name, joined by
// points: "GameUser.Chess.levelNumber".
//
// Models read their fields in their constructor, or the first change would overwrite what was stored. A
// base's constructor cannot see what a subclass overrides: one with another name or other defaults loads
// again.
class ModelBase {
public:
    explicit ModelBase(std::optional<std::string> storageId = {}) : storageId(std::move(storageId)) {}
    virtual ~ModelBase() = default;

    std::optional<std::string> storageId;

    // In every stored file: it stays as it is, whatever becomes of the class's name.
    virtual std::string storageName() const = 0;
    // Writes all fields and then, here, the store itself.
    virtual void Save();
    virtual void Load() {}

protected:
    std::string GetStoragePrefix() const;
    std::string GetPrefKey(const std::string& field) const { return GetStoragePrefix() + "." + field; }

    int GetPrefInt(const std::string& field, int otherwise = 0) const;
    void SetPrefInt(const std::string& field, int value);
    float GetPrefFloat(const std::string& field, float otherwise = 0) const;
    void SetPrefFloat(const std::string& field, float value);
    std::string GetPrefString(const std::string& field, const std::string& otherwise = {}) const;
    void SetPrefString(const std::string& field, const std::string& value);
    // Stored as 1 and 0; any other number is false, or no value.
    bool GetPrefBool(const std::string& field, bool otherwise = false) const;
    std::optional<bool> GetPrefBoolNull(const std::string& field) const;
    void SetPrefBool(const std::string& field, bool value);

    // Stored as text in the culture of the device's language; read whatever the language was then.
    std::int64_t GetPrefLong(const std::string& field, std::int64_t otherwise = 0) const;
    void SetPrefLong(const std::string& field, std::int64_t value);
    // These two also know entries from the time when the field was a whole number.
    std::int64_t GetPrefLongWithIntFallback(const std::string& field, std::int64_t otherwise = 0) const;
    double GetPrefDoubleWithIntFallback(const std::string& field, double otherwise = 0) const;
    void SetPrefDouble(const std::string& field, double value);

    // The fields of the date as they stand, whatever its time zone.
    DateTime GetPrefDateTime(const std::string& field, DateTime otherwise = {}) const;
    void SetPrefDateTime(const std::string& field, DateTime value);
};

} // namespace Ostrevan::Shared::Models
