// What looks different in dark mode, and who applies it anew after the setting has changed.
//
//   DarkModeToggler:
//     darkObjects: [Moon]
//     imageColorAdjustments: [{image: Card, lightColor: White, darkColor: Ink}]
#pragma once

#include "popups/KelvaroPopupView.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/ui/Graphic.h"

namespace Ostrevan::HalvexShared {

struct ColorAdjustment {
    Color lightColor, darkColor;

    Color For(bool isDark) const { return isDark ? darkColor : lightColor; }
};
struct ImageColorAdjustment : ColorAdjustment {
    Ref<Graphic> image; // or a Shape
};
struct SpriteColorAdjustment : ColorAdjustment {
    Ref<SpriteRenderer> sprite; // may be none
    std::vector<Ref<SpriteRenderer>> sprites;
};
struct TextColorAdjustment : ColorAdjustment {
    std::vector<Ref<Object>> texts; // each with a Label or a TextRenderer
};
struct CameraColorAdjustment : ColorAdjustment {
    Ref<Camera> camera;
};
RECORD_FIELDS(ImageColorAdjustment, image, lightColor, darkColor)
RECORD_FIELDS(SpriteColorAdjustment, sprite, sprites, lightColor, darkColor)
RECORD_FIELDS(TextColorAdjustment, texts, lightColor, darkColor)
RECORD_FIELDS(CameraColorAdjustment, camera, lightColor, darkColor)

class DarkModeToggler : public Component {
public:
    std::vector<Ref<Object>> lightObjects, darkObjects;
    std::vector<ImageColorAdjustment> imageColorAdjustments;
    std::vector<SpriteColorAdjustment> spriteColorAdjustments;
    std::vector<TextColorAdjustment> textColorAdjustments;
    std::vector<CameraColorAdjustment> cameraColorAdjustments;

    // Nothing, if the mode is the one that it applied last.
    void Apply();
    void OnStarted() override { Apply(); }

private:
    std::optional<bool> lastTimeAppliedWasDarkMode;
};

class DarkModeReapplier {
public:
    using Togglers = std::vector<Ref<DarkModeToggler>>;

    // Counts the present mode as applied.
    void OnAwake();
    void SetDarkModeTogglers(Togglers togglers);
    // Without given togglers it takes, once and for all, those that are active on and below the parent.
    void Reapply(const Object& parent);

private:
    std::optional<bool> lastDarkModeAppliedVal;
    std::optional<Togglers> darkModeTogglers;
};

class DarkModeReapplierComponent : public Component {
public:
    bool noteAppliedOnAwake = false;
    bool useHardcodedDarkModeTogglersList = false;
    DarkModeReapplier::Togglers darkModeTogglersList;

    void Reapply(Ref<Object> parent) { darkModeReapplier.Reapply(*parent); }
    void OnCreated() override;

private:
    DarkModeReapplier darkModeReapplier;
};

// A popup that catches up with the setting whenever it opens.
class DarkModeSupportingPopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    virtual bool AvoidFirstReapplyIfNotNecessary() const { return true; }
    void ReapplyDarkModeSetting() { darkModeReapplier.Reapply(object); }

    void OnCreated() override;
    void Open() override;

private:
    DarkModeReapplier darkModeReapplier;
};

} // namespace Ostrevan::HalvexShared
