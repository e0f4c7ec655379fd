/*
 * Carries the dark mode setting over to the scene. A toggler switches its objects and recolours
 * its images, sprites, texts and cameras for the present mode, and remembers which mode it applied
 * last. A reapplier runs a set of togglers again, but only when the setting differs from the mode
 * it noted itself. So the mode is remembered twice, per toggler and per reapplier, and a call does
 * next to nothing while both are up to date. The component and the popup each own a reapplier; the
 * popup runs it after every Open.
 */
#include "util/ui/dark_mode/DarkMode.h"

#include "runtime/draw/TextRenderer.h"
#include "runtime/ui/Label.h"
#include "util/checks/PrefixedLog.h"
#include "util/ui/dark_mode/HalvexSharedUserSettings.h"

namespace Ostrevan::HalvexShared {

DESCRIBE(Ostrevan::HalvexShared::DarkModeToggler, Component) {
    FIELDS(lightObjects, darkObjects, imageColorAdjustments, spriteColorAdjustments, textColorAdjustments,
           cameraColorAdjustments);
}
DESCRIBE(Ostrevan::HalvexShared::DarkModeReapplierComponent, Component) {
    FIELDS(noteAppliedOnAwake, useHardcodedDarkModeTogglersList, darkModeTogglersList);
    OPERATIONS(Reapply);
}
DESCRIBE(Ostrevan::HalvexShared::DarkModeSupportingPopupView, Shared::Kelvaro::KelvaroPopupView) {}

static bool IsDark() { return HalvexSharedUserSettings::Instance().DarkModeEnabled(); }

// A Label wins over a TextRenderer. A null object, or one with neither, gives nullptr, which Apply
// then reports as a null "txt".
static Color* TextColorOf(Ref<Object> text) {
    if (auto label = text ? text->Get<Label>() : nullptr) return &label->color;
    auto renderer = text ? text->Get<TextRenderer>() : nullptr;
    return renderer ? &renderer->color : nullptr;
}

void DarkModeToggler::Apply() {
    const bool isDark = IsDark();
    // The optional starts empty and so equals neither mode: the first call goes through even in
    // light mode. The new mode is stored before the work, so an entry found null is not tried
    // again until the mode changes.
    if (std::exchange(lastTimeAppliedWasDarkMode, isDark) == isDark) return;
    const auto isThere = [&, caller = Caller()](const auto& entry, const char* what) {
        return Enforce::True(
            bool(entry), [&] { return "DarkModeToggler(" + object.name + ") - " + what + " is null"; },
            caller);
    };
    for (const Ref<Object>& each : lightObjects)
        if (isThere(each, "lightObject")) each->SetActive(!isDark);
    for (const Ref<Object>& each : darkObjects)
        if (isThere(each, "darkObject")) each->SetActive(isDark);
    for (const ImageColorAdjustment& record : imageColorAdjustments)
        if (isThere(record.image, "image")) record.image->color = record.For(isDark);
    for (const SpriteColorAdjustment& record : spriteColorAdjustments) {
        // May be none by design, so unlike the entries of the list it is passed over without a
        // report.
        if (record.sprite) record.sprite->color = record.For(isDark);
        for (const Ref<SpriteRenderer>& sprite : record.sprites)
            if (isThere(sprite, "sprite")) sprite->color = record.For(isDark);
    }
    for (const TextColorAdjustment& record : textColorAdjustments)
        for (const Ref<Object>& text : record.texts)
            if (Color* color = TextColorOf(text); isThere(color, "txt")) *color = record.For(isDark);
    for (const CameraColorAdjustment& record : cameraColorAdjustments)
        if (isThere(record.camera, "camera")) record.camera->background = record.For(isDark);
}

void DarkModeReapplier::OnAwake() { lastDarkModeAppliedVal = IsDark(); }

void DarkModeReapplier::SetDarkModeTogglers(Togglers togglers) {
    // Expects that no list is there yet, be it a given one or one that Reapply has found.
    Enforce::Null(darkModeTogglers);
    darkModeTogglers = std::move(togglers);
}

void DarkModeReapplier::Reapply(const Object& parent) {
    Scoped<PrefixedLogWithTimer> log("DarkModeReapplier.Reapply()");
    // After OnAwake this returns until the setting changes. Without it the optional is empty, and
    // the first call reaches the togglers.
    if (lastDarkModeAppliedVal == IsDark()) return;
    if (!darkModeTogglers) {
        // The result is kept, so a later call with another parent still works on these togglers.
        const std::vector<DarkModeToggler*> found = parent.AllInChildren<DarkModeToggler>();
        darkModeTogglers.emplace(found.begin(), found.end());
    }
    for (const Ref<DarkModeToggler>& toggler : *darkModeTogglers)
        if (toggler) toggler->Apply();
    lastDarkModeAppliedVal = IsDark();
}

void DarkModeReapplierComponent::OnCreated() {
    // Even an empty list counts as given and keeps Reapply from searching.
    if (useHardcodedDarkModeTogglersList) darkModeReapplier.SetDarkModeTogglers(darkModeTogglersList);
    if (noteAppliedOnAwake) darkModeReapplier.OnAwake();
}

void DarkModeSupportingPopupView::OnCreated() {
    KelvaroPopupView::OnCreated();
    if (AvoidFirstReapplyIfNotNecessary())
        darkModeReapplier.OnAwake(); // togglers apply themselves at their start
}

void DarkModeSupportingPopupView::Open() {
    KelvaroPopupView::Open();
    ReapplyDarkModeSetting();
}

} // namespace Ostrevan::HalvexShared
