#pragma once

#include "runtime/base/Callback.h"
#include "runtime/base/EnumNames.h"
#include "runtime/object/Object.h"

namespace Ostrevan::HalvexShared {

// Which way the finger points at its target.
enum class PointDir { DownRight, UpLeft, UpRight, DownLeft };
ENUM_NAMES(PointDir, DownRight, UpLeft, UpRight, DownLeft)

// For one showing of a hint.
struct ToastOptions {
    float extendHeight = 0, yOffset = 0; // in units of the canvas
    Ref<Object> pointAt;
    PointDir pointAtDir = PointDir::DownRight;
    Callback<void()> onHide;
    int minTimeBeforeCanCloseWithTouchMs = 330;
    bool landscape = false;
    bool userHidingDisabled = false;
    float opacity = 1; // ToastHint does not apply it
    bool preventAutoTranslate = false;
    bool limitYOffsetToNotBeTooHigh = false; // keeps its top near the close button

    std::string ToString() const;
};

} // namespace Ostrevan::HalvexShared
