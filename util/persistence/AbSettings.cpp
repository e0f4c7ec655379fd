/*
 * Keeps one chosen value per setting index, with -1 for unset, and saves them all as one text in
 * `model_`. Init loads that text, fills in what is missing and then applies the server's override
 * text. Overrides are parsed entry by entry and end in the same methods that code can call
 * directly: these check the index, decide whether the present value may stay, and otherwise draw a
 * new one and save. Enforce logs a failed check and returns false, so the checks serve as
 * conditions too.
 */
#include "util/persistence/AbSettings.h"

#include "runtime/base/Culture.h"
#include "runtime/base/Text.h"
#include "util/collections/ListExtensions.h"
#include "util/packing/Base64.h"

#include <climits>

namespace Ostrevan::HalvexShared {

using ListExtensions::AsString2;
using Shared::Log;
using StringExtensions::Split;

namespace {
// "values2" is a count and each value + 1 as base64 bit fields; "values" is the JSON list of older versions.
constexpr const char *VALUES_KEY = "values2", *OLD_VALUES_KEY = "values";
// Part of the saved format: with other widths, texts already saved would be misread. 12 bits count
// up to 4095 values.
constexpr int COUNT_BITS = 12, VALUE_BITS = 6;

// Lives outside the AbSettings objects and is not saved, so a second object with the same key goes
// on with the same timer.
PerWorld<std::map<std::string, TimerExcludingAppPauses>> timeSinceLastInc;

int Draw(int min, int maxExclusive) { return TheWorld().random.Int(min, maxExclusive); }
bool Contains(const std::vector<int>& values, int value) { return std::ranges::count(values, value) > 0; }

// A number beyond int, such as 3000000000, gives none instead of wrapping around.
std::optional<int> ReadInt(std::string_view text) {
    const auto number = Culture::ReadInteger(text);
    return number && std::in_range<int>(*number) ? std::optional(int(*number)) : std::nullopt;
}
} // namespace

AbSettings::AbSettings(std::string key, std::string gameId, std::vector<int> ranges, std::set<int> deprecated,
                       bool randomizeIfNothingSaved, std::string serverOverrideString)
    : model_(std::move(key)),
      ranges_(std::move(ranges)),
      deprecated_(std::move(deprecated)),
      gameId_(std::move(gameId)),
      serverOverrides_(std::move(serverOverrideString)) {
    // Comes last, since it uses the ranges, the deprecated indexes and the override text set
    // above.
    Init(randomizeIfNothingSaved);
}

void AbSettings::Init(bool randomizeIfNothingSaved) {
    Scoped<PrefixedLogWithTimer> log("AbSettings.Init()");
    const bool isFresh = !LoadValues();
    if (isFresh) {
        isFirstTime_ = true;
        // A load that failed halfway leaves some values behind; they must not pass for saved ones.
        Values.clear();
    }
    // Taken before the loop, which makes the sizes equal.
    const bool changed = Values.size() < ranges_.size();
    // Settings added since the last save start unset: with 3 saved values and 5 ranges, indexes 3
    // and 4 get -1. Values are drawn just for a fresh start that asks for it, and not for
    // deprecated indexes.
    for (int i = CountOf(Values); i < CountOf(ranges_); ++i)
        Values.push_back(isFresh && randomizeIfNothingSaved && !IsDeprecated(i) ? Draw(0, ranges_[i]) : -1);
    // More saved values than ranges are logged here, but not cut off.
    Enforce::Equal(Values.size(), ranges_.size());
    if (changed) SaveValues();

    // Has to follow the filling, as overrides index both Values and `ranges_`.
    ServerOverridesSucceededOnInit = ApplyAnyServerOverrides();
    Enforce::True(ServerOverridesSucceededOnInit,
                  "AbSettings - Error applying server overrides - str:" + serverOverrides_);
}

bool AbSettings::LoadValues() {
    const std::string text = model_.GetString(VALUES_KEY);
    // The old list counts only while there is no new text. The next save writes the new key, which
    // then goes first.
    if (text.empty()) return model_.TryGet(OLD_VALUES_KEY, Values);
    try {
        Base64Reader reader(text);
        Values.resize(reader.ReadInt(COUNT_BITS));
        for (int& value : Values) value = reader.ReadInt(VALUE_BITS) - 1;
        return true;
    } catch (const LibraryError& error) {
        // An unreadable text counts as nothing saved: Init then starts afresh.
        Log::Error(std::string("ABSettings.Init - Error reading values2 from base64String - ") +
                   error.what());
        Log::Exception();
        return false;
    }
}

void AbSettings::SaveValues() {
    Base64Writer writer(CountOf(Values) + 4);
    writer.Add(Values.size(), COUNT_BITS);
    for (int value : Values) {
        Enforce::InRange(value, -1, 61);
        // Converted before the addition, so -1 wraps to 0; a value of 5 is stored as 6. LoadValues
        // takes the 1 off again.
        writer.Add(std::uint64_t(value) + 1, VALUE_BITS);
    }
    model_.SetString(VALUES_KEY, writer.OutputToString());
    model_.Save();
}

void AbSettings::SaveAnyChanges() {
    Log::Info("ABSettings.SaveAnyChanges() - Saving changed values: " + ToString());
    SaveValues();
}

void AbSettings::ReRandomize() {
    // Both keys must go: if the old one stayed, LoadValues would find its list and Init would draw
    // nothing.
    model_.Remove(OLD_VALUES_KEY);
    model_.Remove(VALUES_KEY);
    model_.Save();
    Init(true);
}

void AbSettings::DisableAllSettings() {
    // Unset, not locked: EnsureAbSettingSet can draw a value again later.
    std::ranges::fill(Values, -1);
    SaveAnyChanges();
}

int AbSettings::GetAbSetting(Index setting) const {
    const int index = setting;
    // An index out of bounds is logged and reads like an unset value.
    return Enforce::GreaterThan(Values.size(), index) && Enforce::GreaterThanOrEqual(index, 0) ? Values[index]
                                                                                               : -1;
}

bool AbSettings::GetBoolean(int index, bool defaultIfNotSet) const {
    int value;
    // Of the values that are set, just 1 means true: 0 or 2 give false, not the default.
    return TryGetAbSetting(index, value) ? value == 1 : defaultIfNotSet;
}

void AbSettings::GetToastVariation(int abValueIndex, int numShows, int& waitExtraNEvents,
                                   bool& applyHardLimit, int& hardLimit) const {
    constexpr int first = 6, never = INT_MAX, usualLimit = 6;
    // The row is the value less `first`: value 7 takes row 1 and waits from show 7 without a
    // limit; value 12 takes row 6, which does not wait and has the limit 5. INT_MIN waits at every
    // show.
    constexpr struct {
        int waitsFromShow, hardLimit; // 0: no limit
    } variations[] = {{9, 0},     {7, 0},       {6, 0},     {INT_MIN, 0},
                      {never, 6}, {INT_MIN, 6}, {never, 5}, {INT_MIN, 5}};
    // 6 + 8 = 14. A new row raises it, and the range given for the setting must then grow with it,
    // or the check below logs an error.
    constexpr int range = first + std::size(variations);

    // Set before the early return, so that values below 6, unset ones and unexpected ones leave
    // usable results.
    waitExtraNEvents = 0;
    applyHardLimit = false;
    hardLimit = usualLimit;
    // An index without a range is skipped here, since GetAbSetting logs it.
    if (abValueIndex >= 0 && abValueIndex < CountOf(ranges_)) Enforce::Equal(ranges_[abValueIndex], range);
    const int value = GetAbSetting(abValueIndex);
    if (value >= range) Enforce::Fail(Format("#TOAST - Unexpected abValue:{0}", value));
    if (value < first || value >= range) return;

    const auto& variation = variations[value - first];
    waitExtraNEvents = numShows >= variation.waitsFromShow;
    applyHardLimit = variation.hardLimit != 0;
    if (applyHardLimit) hardLimit = variation.hardLimit;
}

void AbSettings::OverrideValue(Index setting, int value) {
    const int index = setting;
    // Setting the value it already has ends here, without a log line or a save.
    if (!Enforce::GreaterThanOrEqual(index, 0) || !Enforce::LessThan(index, ranges_.size()) ||
        !Enforce::LessThan(index, Values.size()) || Values[index] == value)
        return;
    Log::Info(Format("ABSettings.OverrideValue() - setting value for {0} to {1}", index, value));
    // -1 is allowed and unsets the setting. The upper end is exclusive: a range of 3 takes -1 to
    // 2.
    if (!Enforce::InRange(value, -1, ranges_[index])) return;
    Values[index] = value;
    SaveAnyChanges();
}

// Its messages start with the caller's name.
bool AbSettings::CanChange(int index, const char* label, Caller caller) const {
    const auto outOfBound = [&](const char* of) {
        return Format("{0} - index out of bound of {1}!", caller.memberName, of);
    };
    // Stops at the first failure, so one error is logged. Once this gives true, callers index
    // Values and `ranges_` without further checks.
    return Enforce::False(IsDeprecated(index),
                          Format("{0} - {1} {2} already deprecated!", caller.memberName, label, index),
                          caller) &&
           Enforce::GreaterThanOrEqual(index, 0, outOfBound("values"), caller) &&
           Enforce::LessThan(index, Values.size(), outOfBound("values"), caller) &&
           Enforce::LessThan(index, ranges_.size(), outOfBound("ranges"), caller);
}

bool AbSettings::AreInRange(int index, const std::vector<int>& values, Caller caller) const {
    const std::string message =
        Format("{0} - index {1} - value should be inside the existing range!", caller.memberName, index);
    // Needs an index that CanChange has passed. Stops at the first value that is too large; an
    // empty list passes.
    return std::ranges::all_of(
        values, [&](int value) { return Enforce::LessThan(value, ranges_[index], message, caller); });
}

// Moves the user's value into the new range if it lies outside; `ranges_` itself stays as it is.
// True means that the request was valid, also when nothing had to change. Reducing to 1 up to but
// not including 3 keeps an old 2, and turns an old 4 into 1 or 2.
bool AbSettings::ReduceRange(int index, int newRangeMin, int newRangeMaxExclusive, UserSet users) {
    if (!CanChange(index)) return false;
    if (IsSpared(users)) return true;
    const int range = ranges_[index], old = Values[index];
    // The new range must lie within the old one and be narrower: for a range of 4, 0 to 4 is
    // refused, while 0 to 3 and 1 to 4 are taken.
    if (!Enforce::LessThanOrEqual(newRangeMaxExclusive, range,
                                  "newRangeMax should be less or equal to the existing range!") ||
        !Enforce::True(newRangeMin > 0 || newRangeMaxExclusive < range,
                       "neither newRangeMin nor newRangeMax constricting the range!") ||
        !Enforce::GreaterThanOrEqual(newRangeMin, 0, "newRangeMin should be >= 0!") ||
        !Enforce::LessThan(newRangeMin, newRangeMaxExclusive, "newRangeMin should be < newRangeMax!"))
        return false;
    // An unset value that may not stay so fails the second test, as newRangeMin is at least 0, and
    // gets a draw.
    if (StaysUnset(index, users) || (old >= newRangeMin && old < newRangeMaxExclusive)) return true;

    const int value = Draw(newRangeMin, newRangeMaxExclusive);
    Log::Info(Format("ABSettings.ReduceRange() - index {0} - value ({1}) outside newRange [{2}-{3}), so "
                     "randomized to new value: {4}",
                     index, old, newRangeMin, newRangeMaxExclusive, value));
    OverrideValue(index, value);
    return true;
}

void AbSettings::ReduceRange(int index, int newRange, UserSet users) {
    if (CanChange(index) && Enforce::LessThan(newRange, ranges_[index],
                                              "ReduceRange - newRange should be less than existing range!"))
        ReduceRange(index, 0, newRange, users);
}

bool AbSettings::ExcludeValues(int index, const std::vector<int>& valuesToExclude, UserSet users) {
    if (!CanChange(index) || !AreInRange(index, valuesToExclude)) return false;
    const int old = Values[index];
    // -1 is not a value to keep here: unless StaysUnset holds, an unset setting goes on to the
    // draw.
    if (IsSpared(users) || StaysUnset(index, users) || (old != -1 && !Contains(valuesToExclude, old)))
        return true;

    int value, draws = 0;
    do {
        value = Draw(0, ranges_[index]);
        const auto message = [&] {
            return Format("ExcludeValues - Error finding new value for index:{0} - valuesToExclude:{1}!",
                          index, AsString2(valuesToExclude));
        };
        // A list that covers the whole range would loop forever. After 1000 rejected draws this
        // gives up with an error, and the old value stays.
        if (!Enforce::LessThan(draws++, 1000, message)) return false;
    } while (Contains(valuesToExclude, value));
    PrefixedLog("ABSettings.ExcludeValues()")
        .Info(Format("index {0} - value ({1}) was in valuesToExclude ({2}), so randomized to new value: {3}",
                     index, old, AsString2(valuesToExclude), value));
    OverrideValue(index, value);
    return true;
}

bool AbSettings::OnlyIncludeValues(int index, const std::vector<int>& valuesToInclude, UserSet users) {
    if (!CanChange(index) || !AreInRange(index, valuesToInclude)) return false;
    const int old = Values[index];
    if (IsSpared(users) || StaysUnset(index, users) || Contains(valuesToInclude, old)) return true;

    const std::string list = AsString2(valuesToInclude);
    // With an empty list there is nothing to draw from.
    if (!Enforce::NotEmpty(
            valuesToInclude,
            Format("OnlyIncludeValues - Error finding new value for index:{0} - valuesToInclude:{1}!", index,
                   list)))
        return false;
    const int value = ListExtensions::GetRandomElement(valuesToInclude);
    PrefixedLog("ABSettings.OnlyIncludeValues()")
        .Info(Format(
            "index {0} - value ({1}) was not in valuesToInclude ({2}), so randomized to new value: {3}",
            index, old, list, value));
    OverrideValue(index, value);
    // OverrideValue returns nothing and can refuse a value, so the outcome is read back.
    return Values[index] == value;
}

bool AbSettings::EnsureAbSettingSet(Index setting, int waitNTimesAfterUpgrade) {
    const int index = setting;
    if (!CanChange(index, "A/B-Setting index")) return false;
    // A value already set returns before the count is touched, and 0 skips the waiting altogether.
    // True also comes back while it still waits, so it does not mean that a value is set.
    if (Values[index] != -1 || (waitNTimesAfterUpgrade != 0 && IsStillWaiting(index, waitNTimesAfterUpgrade)))
        return true;
    Values[index] = Draw(0, ranges_[index]);
    SaveAnyChanges();
    return true;
}

// Counts calls for the index in `model_`, but at most one per 90 seconds of the timer; the first
// call for a key in this world counts at once. For waitNTimes 2, the counts 1 and 2 still wait and
// 3 ends it.
bool AbSettings::IsStillWaiting(int index, int waitNTimes) {
    const std::string waitedKey = Format("timesWaited_{0}", index);
    // Capped so that the increment below cannot overflow.
    int waited = std::min(model_.GetInt(waitedKey), INT_MAX - 1);
    const auto [timer, isNew] = timeSinceLastInc->try_emplace(model_.GetPrefKey(std::to_string(index)));
    if (isNew || timer->second.Seconds() >= 90) {
        timer->second.Reset();
        model_.SetInt(waitedKey, ++waited);
    }
    return waitNTimes >= waited;
}

bool AbSettings::UpdateServerOverrides(std::string text) {
    serverOverrides_ = std::move(text);
    return ApplyAnyServerOverrides();
}

bool AbSettings::ApplyAnyServerOverrides() {
    if (serverOverrides_.empty() || serverOverrides_ == model_.GetString(LAST_SERVER_OVERRIDES_KEY))
        return true;
    // Noted before it is tried, so a text that fails is not tried again until a different one
    // arrives.
    model_.SetString(LAST_SERVER_OVERRIDES_KEY, serverOverrides_);
    try {
        return ApplyServerOverrides(serverOverrides_);
    } catch (const std::exception& error) {
        Log::Exception();
        Log::Error("ApplyAnyServerOverrides() - Error applying server override string: '" + serverOverrides_ +
                   "', msg:" + error.what());
        return false;
    }
}

bool AbSettings::ApplyServerOverrides(const std::string& text) {
    Scoped<PrefixedLogWithTimer> log("ApplyServerOverrides(" + gameId_ + ")");
    log.Info("Applying server overrides - str:" + text);
    // Stops at the first entry that gives false; what earlier entries changed stays changed.
    return std::ranges::all_of(StringExtensions::SplitAndTrim(text, ','),
                               [&](const std::string& line) { return ApplyOverride(line, text, log); });
}

// True also for an entry that is skipped.
bool AbSettings::ApplyOverride(const std::string& line, const std::string& whole,
                               const PrefixedLogWithTimer& log) {
    // `where` begins with the quote that closes the quoted word in the messages below.
    const std::string quoted = Format("line: '{0}' in '{1}'", line, whole), where = "' in " + quoted;
    const std::vector<std::string> fields = StringExtensions::SplitAndTrim(line, ':');
    if (!Enforce::Equal(fields.size(), 4, "Invalid serverOverride " + quoted)) return false;
    const std::string &usersText = fields[1], &indexText = fields[2], &action = fields[3];
    // An entry for another game needs its four fields, but the rest of it is not examined.
    if (fields[0] != gameId_) return true;

    const std::size_t letter = std::string_view("naA").find(usersText); // in the order of UserSet
    // The length matters: find gives 0 for an empty text and for "na" too, which would pass for
    // "n".
    if (usersText.size() != 1 || letter == usersText.npos) {
        log.Error("Invalid users spec of '" + usersText + where);
        return false;
    }
    const auto users = UserSet(letter);
    const std::optional<int> index = ReadInt(indexText);
    if (!index) {
        log.Error("Invalid index (non-int) of '" + indexText + where);
        return false;
    }
    // Reported and skipped, so later entries still apply, whereas an index that is no number stops
    // the whole text.
    if (!SoftEnforce::InRange(*index, 0, ranges_.size(),
                              "Invalid index (out of range) of '" + indexText + where))
        return true;

    if (action == "e") {
        // With 0 there is no waiting: an unset value is drawn at once.
        if (users == UserSet::AllUsers) return EnsureAbSettingSet(*index, 0);
        log.Error(
            Format("EnsureAbSettingSet - index {0} - userSet value {1} doesn't make sense for this action!",
                   *index, NameOf(users)));
        return true;
    }
    // Either way two characters are needed, a verb and some argument, so ApplyAction can read
    // action[0].
    return Enforce::GreaterThan(action.size(), action.empty() ? 0 : 1,
                                "Invalid values (too short) of '" + indexText + where) &&
           ApplyAction(*index, users, action, where, log);
}

// The verb is followed by its values: "r1-3" keeps 1 to 3, "v0+2" keeps only 0 and 2, "x1"
// excludes 1. All numbers are parsed and checked before a setting is changed.
bool AbSettings::ApplyAction(int index, UserSet users, const std::string& action, const std::string& where,
                             const PrefixedLogWithTimer& log) {
    const char verb = action[0];
    if (verb != 'r' && verb != 'v' && verb != 'x') {
        Log::Error("Invalid action of '" + StringExtensions::Truncate(action, 1, "") + where);
        return false;
    }
    const bool isRange = verb == 'r';
    const std::string argument = action.substr(1);
    const std::vector<std::string> texts = Split(argument, isRange ? '-' : '+');
    // The upper end is exclusive, so a list has 1 to 49 values.
    if (isRange ? !Enforce::Equal(texts.size(), 2, "Invalid range values of '" + argument + where)
                : !Enforce::InRange(texts.size(), 1, 50, "Invalid number of values in '" + argument + where))
        return false;

    std::vector<int> values;
    for (const std::string& text : texts) {
        const std::optional<int> value = ReadInt(text);
        if (!value) {
            isRange ? Log::Error("Invalid value (non int) of '" + text + where)
                    : log.Error("Invalid value (non-int) of '" + text + where);
            return false;
        }
        if (!Enforce::InRange(*value, 0, ranges_[index],
                              "Invalid value (out of range) of '" + PlainText(*value) + where))
            return false;
        values.push_back(*value);
    }
    if (!isRange)
        return verb == 'v' ? OnlyIncludeValues(index, values, users) : ExcludeValues(index, values, users);
    // The text names the last value, while ReduceRange takes the end after it: "r1-3" becomes 1
    // and 4, and "r2-2" leaves just 2. substr drops the leading quote of `where`, as no quoted
    // word precedes it here.
    return Enforce::GreaterThanOrEqual(values[1], values[0], "val2 not > val1" + where.substr(1)) &&
           ReduceRange(index, values[0], values[1] + 1, users);
}

} // namespace Ostrevan::HalvexShared
