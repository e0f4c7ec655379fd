// Small components that content places.
#pragma once

#include "runtime/draw/SpriteRenderer.h"
#include "runtime/ui/Label.h"
#include "util/text/DifficultyExtensions.h"
#include "util/ui/localization/LocalizationManager.h"

namespace Ostrevan::HalvexShared {

// Fills the safe area of the screen, whatever anchor the content gave its element, but for its margins.
class KeepInSafeAreaTight : public Component {
public:
    Rect lastSafeArea; // in pixels

    void OnCreated() override { OnFrame(); }
    void OnFrame() override;

private:
    Vec2 lastScreen_;
};

// The labels of the level and of its difficulty.
class GameLevel : public Component {
public:
    Ref<Label> difficultyText, levelText;
    Ref<Object> newLevelEffect; // plays whenever it is switched on
    LocalizedString levelTextString = "Level {0}";

    void SetTextColor(Color c);
    // To the one before the first tint.
    void ResetTextColor();
    void SetDifficulty(Difficulty difficulty);
    void SetLevel(int level, bool doLevelUpAnimation);
    void TriggerLevelUpAnimation();
    void ClearLevelText();

private:
    std::optional<Color> originalTextColor;
};

// Keeps a shadow turned like what casts it.
class ShadowPositioner : public Component {
public:
    Ref<Object> _parentTransform;

    void OnCreated() override { UpdateShadowPosition(); }
    void OnFrame() override { UpdateShadowPosition(); }

private:
    void UpdateShadowPosition();
};

// All sprites below an object as one. Unlike SpriteGroup's, its alpha multiplies each sprite's own.
class SpriteGroup2 : public Component {
public:
    float alpha = 1;
    Color color;
    // Where the content names none, all that are there when it is first seen; until then it colours nothing.
    std::vector<Ref<SpriteRenderer>> spriteRendererList;
    std::vector<Color> initialColors;

    void FetchChildren();
    void SaveInitialValues();
    void ResetInitialValues();
    void SetAlpha(float alfa);
    void SetColore(Color colore);
    void FadeOut(float duration);
    // Apply the fields.
    void SetAlfaEditor() { SetAlpha(alpha); }
    void SetColoreEditor() { SetColore(color); }
    void Reset();

    void OnCreated() override;
};

} // namespace Ostrevan::HalvexShared
