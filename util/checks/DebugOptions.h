// Hooks for a debug panel and for test levels. This app has neither, so nothing handed in is ever called.
#pragma once

#include "runtime/input/Key.h"
#include "runtime/object/Component.h"
#include "runtime/object/FieldKind.h"

namespace Ostrevan::HalvexShared {

class DebugOptions {
public:
    using Name = std::string_view;
    using Names = std::vector<std::string>;
    // A getter, setter or callback of any type.
    struct Hook {
        Hook() = default;
        Hook(const auto&) {}
    };

    struct Category {
        Category(Name /*category*/, DebugOptions&) {}
        void Add(Name, Hook /*getter*/, Hook /*setter*/ = {}) {}
        void AddWithSetLog(Name, Hook /*getter*/, Hook /*setter*/) {}
        void AddFromMethod(Name, Hook /*callback*/) {}
        void AddColorAsRGBFloats(Name, Hook /*getter*/, Hook /*setter*/ = {}) {}
        void AddColorAsRGBHexString(Name, Hook /*getter*/, Hook /*setter*/ = {}) {}
        void PinOptions(const Names&) {}
        void PinPersistentOptions(Name /*key*/, const Names&) {}
    };

    void SetUIScale(float) {}
    void PinOptions(const Names&) {}
    void ActuallyRegisterMe() {}
    void RemoveOptions() {}
    void Add(Name, Hook /*getter*/, Hook /*setter*/ = {}, Name /*category*/ = "Default") {}
    void AddFromMethod(Name, Hook /*callback*/, Name /*category*/ = "Default") {}
    void AddColorAsRGBFloats(Name, Hook /*getter*/, Hook /*setter*/ = {}, Name /*category*/ = "Default") {}
    void AddColorAsRGBHexString(Name, Hook /*getter*/, Hook /*setter*/ = {}, Name /*category*/ = "Default") {}
    Category CreateCategory(Name category) { return {category, *this}; }
    static void ShowBugReportSheet(bool /*takeScreenshot*/ = true, Name /*descriptionContent*/ = {}) {}
    static bool IsDebugPanelVisible() { return false; }

    // "1.000, 0.500, 0.000", and back.
    static std::string ColorToString(Color c);
    static bool TryGetColorFromString(const std::string& s, Color& result);
};

struct TestHelperSet {
    std::vector<Ref<Object>> testsData; // each holds the settings of one test level
};
RECORD_FIELDS(TestHelperSet, testsData)

class TestHelper : public Component {
public:
    Callback<void(Object&)> OnTestLevelSelectedChanged;
    int currentTestIndex = -1;
    TestHelperSet testSet;
    Key keyCode{};
    bool onlyUpdateOnKeyPress = false;

    void Initialize(DebugOptions&, Callback<void(Object&)> /*onTestLevelSelectedChanged*/,
                    Key /*hookToKeyCode*/ = {}, bool /*pin*/ = true, bool /*onlyUpdateOnKeyPress*/ = false) {}
    template <class T> bool TryGetCurrentTestData(T*& testData) const {
        testData = nullptr;
        return false;
    }
};

} // namespace Ostrevan::HalvexShared
