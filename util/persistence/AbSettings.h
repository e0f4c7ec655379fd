// A game's A/B test variants. Each setting has a range of values and, for this install, one of them or -1 for
// none. Values are drawn at first use; every change is saved and flushed at once.
//
// A server narrows them with entries "game id:users:index:action", separated by commas:
//   users    n  new installs       a  all that have a value      A  all
//   action   r1-4  within 1 to 4   v2+5  only these              x0+3  not these      e  draw if unset (A only)
#pragma once

#include "util/checks/PrefixedLog.h"
#include "util/persistence/Model.h"

#include <set>

namespace Ostrevan::HalvexShared {

class DebugOptions;

enum class UserSet { OnlyNewUsers, AllUsersWithValueSet, AllUsers };
ENUM_NAMES(UserSet, OnlyNewUsers, AllUsersWithValueSet, AllUsers)

class AbSettings {
public:
    // A setting's number, or a value of the game's own enumeration of them.
    struct Index {
        template <class T>
            requires(std::integral<T> || std::is_enum_v<T>)
        Index(T index) : value(int(index)) {}
        operator int() const { return value; }
        int value;
    };
    static constexpr const char* LAST_SERVER_OVERRIDES_KEY = "last_server_overrides";

    AbSettings(std::string key, std::string gameId, std::vector<int> ranges, std::set<int> deprecated,
               bool randomizeIfNothingSaved, std::string serverOverrideString);

    std::vector<int> Values;
    bool ServerOverridesSucceededOnInit = false;

    void Init(bool randomizeIfNothingSaved);
    void SaveValues();
    void SaveAnyChanges();
    void ReRandomize();
    void DisableAllSettings();

    int GetAbSetting(Index index) const;
    bool TryGetAbSetting(int index, int& value) const { return (value = GetAbSetting(index)) != -1; }
    static int GetAbSetting(const AbSettings* settings, Index index) {
        return Enforce::NotNull(settings) ? settings->GetAbSetting(index) : -1;
    }
    static bool TryGetAbSetting(const AbSettings* settings, int index, int& value) {
        return (value = GetAbSetting(settings, index)) != -1;
    }
    bool GetBoolean(int index, bool defaultIfNotSet) const;
    bool IsDeprecated(int index) const { return deprecated_.contains(index); }
    // For a setting of 14 values.
    void GetToastVariation(int abValueIndex, int numShows, int& waitExtraNEvents, bool& applyHardLimit,
                           int& hardLimit) const;

    void OverrideValue(Index index, int value);
    // A value that is no longer allowed is drawn again. False, and logged, for a request that makes no sense.
    bool ReduceRange(int index, int newRangeMin, int newRangeMaxExclusive, UserSet users);
    void ReduceRange(int index, int newRange, UserSet users);
    bool ExcludeValues(int index, const std::vector<int>& valuesToExclude, UserSet users);
    bool ExcludeValue(int index, int value, UserSet users) { return ExcludeValues(index, {value}, users); }
    bool OnlyIncludeValues(int index, const std::vector<int>& valuesToInclude, UserSet users);
    bool OnlyIncludeValue(int index, int value, UserSet users) {
        return OnlyIncludeValues(index, {value}, users);
    }
    // Draws an unset value, after so many calls that lie at least 90 active seconds apart.
    bool EnsureAbSettingSet(Index index, int waitNTimesAfterUpgrade);

    bool UpdateServerOverrides(std::string text);
    // Tries each text once, also one that fails.
    bool ApplyAnyServerOverrides();
    // Stops at the first entry that fails; those before it stay applied.
    bool ApplyServerOverrides(const std::string& text);

    // Fields for analytics.
    void AddToExtraInf(Dictionary auto& extraInf, bool isGlobal) const {
        for (int i = 0; i < CountOf(Values); ++i) {
            if (IsDeprecated(i) && Values[i] == -1) continue;
            auto& field = extraInf[(isGlobal ? "gab_" : "ab_var_") + std::to_string(i)];
            if constexpr (Text<std::decay_t<decltype(field)>>)
                field = std::to_string(Values[i]);
            else
                field = Values[i];
        }
    }
    std::string ToString() const { return ListExtensions::AsString2(Values); }
    // There is no debug panel, whatever comes along to describe the settings.
    void AddToDebugOptions(DebugOptions&, const auto&...) {}

private:
    bool LoadValues();
    bool CanChange(int index, const char* label = "index", Caller caller = {}) const;
    bool AreInRange(int index, const std::vector<int>& values, Caller caller = {}) const;
    bool IsSpared(UserSet users) const { return users == UserSet::OnlyNewUsers && !isFirstTime_; }
    bool StaysUnset(int index, UserSet users) const {
        return Values[index] == -1 && users != UserSet::AllUsers;
    }
    bool IsStillWaiting(int index, int waitNTimes);
    bool ApplyOverride(const std::string& line, const std::string& whole, const PrefixedLogWithTimer& log);
    bool ApplyAction(int index, UserSet users, const std::string& action, const std::string& where,
                     const PrefixedLogWithTimer& log);

    Model model_;
    std::vector<int> ranges_;
    std::set<int> deprecated_;
    bool isFirstTime_ = false;
    std::string gameId_, serverOverrides_;
};

} // namespace Ostrevan::HalvexShared
