#pragma once

#include "util/ui/localization/LocalizationManager.h"

namespace Ostrevan::HalvexShared::TextExtensions {

// For a pointer or Ref to a Label or a TextRenderer; none is ignored.
void SetLocalized(const auto& component, const std::string& text) {
    if (component) component->text = LocalizationManager::Instance().GetLocalizedStr(text);
}

} // namespace Ostrevan::HalvexShared::TextExtensions
